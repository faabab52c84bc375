#include "Prelude.h"
#include "core/KxEventHandler.h"
#include "engine/figure/Battlefield.h"
#include "engine/figure/Effect.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"

namespace game {

// Dims its field for the boss, and holds a beam of light on his place until his entrance is over.
class BossSpotlight : public Component {
public:
    DESCRIBE(BossSpotlight);

private:
    FIELD(Ref<Battlefield>, _field);
    FIELD(Ref<Effect>, _beam);
    FIELD(Color, _entranceTint);
    FIELD(Color, _fightTint);
    FIELD(float, _beamDelay) = 1;

    void OnEnable() override {
        Tween::Kill("", this);
        _field->Tint = White;
        _beam->GetGameObject().SetActive(false);
        KxEventHandler::CallStageChange.Add(this, &BossSpotlight::FollowMode, eSpan::Enabled);
    }

    void FollowMode(eStageType type) {
        StopAllRoutines();
        if (type == eStageType::StageBoss) StartRoutine(LightEntrance());
    }

    Routine LightEntrance() {
        Sound::Play("bossEntrance");
        TintField(_entranceTint);
        co_await Seconds(_beamDelay);
        _beam->Alpha = 1;
        _beam->GetGameObject().SetActive(true);
        while (gameState.IsAllEntityStop) co_await NextFrame();
        co_await Seconds(0.4);
        TintField(_fightTint);
        Tween::Start(this).To(_beam, &Effect::Alpha, 0, 0.6).Call([this] {
            _beam->GetGameObject().SetActive(false);
        });
    }

    void TintField(Color to) {
        Tween::Start(this).Animate(0, 1, 0.6, [this, to, from = *_field->Tint](double share) {
            _field->Tint = Mix(from, to, static_cast<float>(share));
        });
    }
};

COMPONENT(BossSpotlight);

}  // namespace game
