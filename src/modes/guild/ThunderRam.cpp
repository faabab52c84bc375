#include "engine/base/Random.h"
#include "modes/guild/BossGuildEntity.h"
#include "modes/guild/DelayAttack.h"

namespace game {

// The Thunder Ram butts from afar, and every few seconds stands still to call down a storm.
class BossGuild2 : public BossGuildEntity {
public:
    DESCRIBE(BossGuild2, BossGuildEntity);

    void Init() override {
        _isThundering = false;
        _patternThnderCool = _thunderDelay = 0;
        BossGuildEntity::Init();
    }

private:
    static constexpr float _patternThnderCoolMax = 10;
    static constexpr float SecondsOfAVolley = 0.5F;
    static constexpr int Volleys = 20;
    static constexpr int MostStrikes = 3;
    static constexpr double SecondsBetweenStrikes = 0.1;
    static constexpr float Spread = 2;

    bool UpdatePattern(float seconds) override {
        if (!_isThundering) {
            _patternThnderCool += seconds;
            if (_patternThnderCool < _patternThnderCoolMax) return false;
            _isThundering = true;
            _patternThnderCool = 0;
            _thunderCnt = 0;
            Play("PatternThunder");
        }
        _thunderDelay += seconds;
        if (_thunderDelay < SecondsOfAVolley) return true;
        _thunderDelay = 0;
        SendVolley();
        if (++_thunderCnt < Volleys) return true;
        _isThundering = false;
        SetAnimation(eState::Idle, true);
        return false;
    }

    void SendVolley() {
        for (int strike = 0; strike < Random::Range(0, MostStrikes); ++strike) {
            Tween::After(strike * SecondsBetweenStrikes, this, [this] {
                if (!_target || IsDeath()) return;
                DelayAttack::Strike("BossGuild2_Skill1", *this,
                                    PlaceNear(_target->GetPosition(), Spread));
            });
        }
    }

    void BossGuildPattern(int step) override {
        if (step == 0 && _target)
            DelayAttack::Strike("BossGuild2_Skill2", *this, _target->GetPosition());
    }

    float _patternThnderCool = 0;  // seconds since the last storm
    float _thunderDelay = 0;       // seconds since the last volley
    int _thunderCnt = 0;
    bool _isThundering = false;
};
COMPONENT(BossGuild2);

}  // namespace game
