#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "engine/device/Application.h"
#include "engine/figure/Effect.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

namespace game {

// On a hero's figure: when he swaps his weapon he twirls out of a puff of feathers. His state goes
// on unseen meanwhile, so no blow comes later for it.
class QuickChange : public Component {
public:
    DESCRIBE(QuickChange);

private:
    static constexpr float BurstSeconds = 0.2F;

    void OnCreate() override {
        if (Application::IsHeadless) return;
        _figure = GetGameObject().GetComponent<Figure>();
        _hero = GetGameObject().GetComponentInParent<Entity>();
        KxEventHandler::CallWeaponSwap.Add(this, [this](const Entity* hero) {
            if (hero == _hero.Get() && IsActiveAndEnabled()) Begin();
        });
    }

    void Begin() {
        const bool isBow = _hero->GetWeaponType() == eWeaponType::bow;
        _feathers->ModelName = isBow ? "FeatherPuff_dark" : "FeatherPuff";
        _feathers->GetGameObject().SetActive(false);
        _feathers->GetGameObject().SetActive(true);
        _feathers->Seek(BurstSeconds);  // he has changed already
        Sound::Play("swap");
        _share = 0;
    }

    // Late, to have the last word over a flinch. A skill or a fall cuts the twirl short.
    void OnLateUpdate() override {
        if (_share >= 1) return;
        _share += static_cast<float>(Time::Delta()) / _figure->LengthOf("swap");
        const eState state = _hero->GetState();
        if (state != eState::Idle && state != eState::Move && state != eState::Attack) _share = 1;
        _figure->ShowInstead(_share < 1 ? "swap" : "", _share);
    }

    FIELD(Ref<Effect>, _feathers);
    Ref<Figure> _figure;
    Ref<Entity> _hero;
    float _share = 1;  // of the clip
};

COMPONENT(QuickChange);

}  // namespace game
