#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "engine/device/Application.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/text/WorldText.h"
#include "playerdata/ProfileUserData.h"

namespace game {

// Light, sparks and the new level around the hero. It follows him without being his child, which
// would mirror the text.
class LevelUpParty : public Component {
public:
    DESCRIBE(LevelUpParty);

private:
    // In canvas units from the middle of the screen.
    static constexpr float HalfTextWidth = 150;
    static constexpr float LowestAboveButtons = -220;
    static constexpr float LowestAboveSheet = 150;

    FIELD(Ref<GameObject>, _party);
    FIELD(Ref<WorldText>, _txtLevel);

    void OnCreate() override {
        KxEventHandler::CallHeroLevelUp.Add(this, &LevelUpParty::Celebrate);
    }

    void Celebrate() {
        if (Application::IsHeadless) return;
        _txtLevel->Value = "Lv." + ToText(KxUserData::GetHeroLevel());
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
        if (Camera::ins) KeepTextInView(*Camera::ins);
    }

    // Under the hero's feet, but within the screen and above a sheet that has lifted the view.
    void KeepTextInView(const Camera& camera) {
        const float side = Screen::Units().X / 2 - HalfTextWidth;
        const float lowest = camera.Lift > 0.0F ? LowestAboveSheet : LowestAboveButtons;
        const Vector2 wanted = camera.ToCanvas(_party->WorldPosition() + Vector3{0, -1.2F, 0});
        const Vector2 shown{std::clamp(wanted.X, -side, side), std::max(wanted.Y, lowest)};
        _txtLevel->GetGameObject().SetWorldPosition(camera.ToWorld(shown));
    }
};

COMPONENT(LevelUpParty);

}  // namespace game
