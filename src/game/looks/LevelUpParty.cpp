#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "engine/text/WorldText.h"
#include "playerdata/ProfileUserData.h"

namespace game {

// Light, sparks and the new level around the hero. It follows him without being his child, which
// would mirror the text.
class LevelUpParty : public Component {
public:
    DESCRIBE(LevelUpParty);

private:
    FIELD(Ref<GameObject>, _party);
    FIELD(Ref<WorldText>, _txtLevel);

    void OnCreate() override {
        KxEventHandler::CallHeroLevelUp.Add(this, &LevelUpParty::Celebrate);
    }

    void Celebrate() {
        if (Application::IsHeadless) return;
        _txtLevel->Value =
            ToLocalizedString("btn_level_up") + "  " + ToText(KxUserData::GetHeroLevel());
        _txtLevel->Alpha = 1;
        GameObject& text = _txtLevel->GetGameObject();
        text.Scale = Vector3();
        _party->SetActive(false);
        _party->SetActive(true);
        FollowHero();

        Tween::Kill("", this);
        Tween::Start(this)
            .To(&text, &Transform::Scale, {1, 1, 1}, 0.3, eEase::OutBack)
            .Wait(1)
            .To(_txtLevel, &WorldText::Alpha, 0, 0.3)
            .Call([this] { _party->SetActive(false); })
            .OnUpdate([this] { FollowHero(); });
    }

    void FollowHero() {
        const GameObject& hero = KxEntity::GetHero()->GetGameObject();
        _party->SetWorldPosition(hero.WorldPosition() + WithZ(hero.Lag(), 0));
    }
};

COMPONENT(LevelUpParty);

}  // namespace game
