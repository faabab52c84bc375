#pragma once

#include <memory>

#include "battle/hero/HeroEntity.h"
#include "game/Map.h"

namespace game {

class Duel;
class UserDataEntity;

// The ring of the heroes: our own, and a copy of the opponent's.
class MapPvp : public Map {
public:
    DESCRIBE(MapPvp, Map);

    HeroEntity* GetTarget() const { return _pvpEntity1.Get(); }  // null without an opponent

    void OpenMap() override;
    void StartStage() override;  // the opponent appears
    void Begin();                // both are let loose
    void StopPvp();
    void Stop() override;
    void CloseMap() override;

private:
    FIELD(TemplateName, _temp);
    FIELD(Ref<Duel>, _duel);

    void CreateTarget(std::shared_ptr<UserDataEntity> record);

    Ref<HeroEntity> _pvpEntity1;
    std::shared_ptr<UserDataEntity> _record;  // outlives him
};

}  // namespace game
