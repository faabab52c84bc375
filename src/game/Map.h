#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/StageType.h"
#include "engine/base/Color.h"

namespace game {

// The field of one battle mode, with its places and monsters. Its template is called "Map" and the
// mode, for the stage followed by the region's `bg_idx`: "MapStage_3". It is hidden: a map is
// active only while it is open, but hears every change of mode from its first opening on.
class Map : public Component {
public:
    DESCRIBE(Map);

    FIELD(Color, _camColor);
    FIELD(Ref<GameObject>, _tsHeroPos);
    FIELD(Ref<GameObject>, _tsBossPos);
    FIELD(std::vector<TemplateName>, _enemyNames, eRule::Optional);
    FIELD(std::vector<TemplateName>, _bossNames, eRule::Optional);

    virtual Vector3 GetHeroPos() const;
    virtual const std::string& GetEnemyName() const;
    virtual void OpenMap();
    virtual void CloseMap();
    virtual void Stop() {}        // a switch has begun
    virtual void StartStage() {}  // the hero has made his entrance

    static std::string NameOf(eStageType type);  // of the template, for our player's stage

    // One of the first `chapter` names, or of all if there are fewer.
    const std::string& GetEnemyName(int chapter) const;
    const std::string& GetBossName() const;

protected:
    void OnCreate() override;
    virtual void CallBackStageChange(eStageType) {}
};

}  // namespace game
