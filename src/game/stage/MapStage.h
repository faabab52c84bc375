#pragma once

#include <vector>

#include "game/Map.h"

namespace game {

class EnemySummonGroup;

// A field whose monsters sleep in camps. No region is one: its kills do not fill the boss gauge.
class MapStage : public Map {
public:
    DESCRIBE(MapStage, Map);

    Vector3 GetRandomSummonPos() const;
    Vector3 GetBossPos(Vector3 hero) const;  // the summon point nearest to him

private:
    void OnCreate() override;
    void OnEnable() override;
    void StopSummon(bool);
    void RestartSummon(float delay);

    std::vector<Ref<EnemySummonGroup>> _enemyGroupList;
    std::vector<Vector3> _tsSummonPos;
};

}  // namespace game
