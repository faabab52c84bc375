#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/view/BossScene.h"
#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"

namespace game {

// The spot of a stage's map on which its boss enters. The fight begins wherever the hero stands, so
// it lies behind and beside him, towards the middle of the field.
class BossPlace : public Component {
public:
    DESCRIBE(BossPlace);

private:
    static constexpr float FarthestBack = 3;

    void OnEnable() override {
        KxEventHandler::CallStageChange.Add(this, &BossPlace::FollowMode, eSpan::Enabled);
    }

    void FollowMode(eStageType type) {
        if (type != eStageType::StageBoss || !KxEntity::GetHero()) return;
        const Vector3 hero = KxEntity::GetHero()->GetPosition();
        GetGameObject().SetWorldPosition({hero.X + (hero.X > 0 ? -1 : 1) * BossScene::Apart.X,
                                          std::min(hero.Y + BossScene::Apart.Y, FarthestBack), 0});
    }
};

COMPONENT(BossPlace);

}  // namespace game
