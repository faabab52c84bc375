#include "battle/projectiles/Arrow.h"
#include "engine/sound/Sound.h"
#include "modes/guild/BossGuildEntity.h"
#include "modes/guild/DelayAttack.h"

namespace game {

// The Kettle Dragon spits boiling tea from afar, and every few seconds sets the floor on fire.
class BossGuild3 : public BossGuildEntity {
public:
    DESCRIBE(BossGuild3, BossGuildEntity);

    void Init() override {
        _isSettingFire = false;
        _patternFireWallCool = 0;
        _fireBallCnt = 0;
        BossGuildEntity::Init();
    }

private:
    static constexpr float _patternFireWallCoolMax = 5;
    static constexpr int SinglesBeforeVolley = 4;
    static constexpr float VolleyAngles[] = {0, 15, -15, -15};
    static constexpr float BallSpeed = 19;
    static constexpr int MoreFires = 4;
    static constexpr double SecondsBetweenFires = 0.5;
    static constexpr float Spread = 9;

    bool UpdatePattern(float seconds) override {
        if (_isSettingFire) return true;
        _patternFireWallCool += seconds;
        if (_patternFireWallCool < _patternFireWallCoolMax) return false;
        _isSettingFire = true;
        _patternFireWallCool = 0;
        Play("PatternFireWall");
        return true;
    }

    void BossGuildPattern(int step) override {
        if (IsDeath() || !_target) return;
        UpdateTargetLook();
        step == 1 ? SetFire() : Spit();
    }

    void BossGuildPatternEnd(int step) override {
        if (step == 1) _isSettingFire = false;
        SetAnimation(eState::Idle, true);
    }

    void SetFire() {
        BurnAt(_target->GetPosition());
        for (int fire = 0; fire < MoreFires; ++fire) {
            Tween::After(fire * SecondsBetweenFires, this, [this] {
                if (!IsDeath()) BurnAt(PlaceNear(GetPosition(), Spread));
            });
        }
    }

    void BurnAt(Vector3 place) { DelayAttack::Burn("BossGuild3_Skill1", *this, place, 0.25F, 2); }

    void Spit() {
        const bool isVolley = _fireBallCnt >= SinglesBeforeVolley;
        _fireBallCnt = isVolley ? 1 : _fireBallCnt + 1;
        const HitInfo hit = GetPatternHit();
        const Vector3 muzzle = _tsAtkPos->WorldPosition();
        const Vector2 way = Flat(_target->GetCenterPos() - muzzle);
        for (const float angle : std::span(VolleyAngles).first(isVolley ? 4 : 1))
            Utils::CreateArrow("BossGuild3_FireBall", Matrix::Turn(angle) * way, this, hit, muzzle,
                               BallSpeed);
        Sound::Play("pet_dragon_1");
    }

    FIELD(Ref<GameObject>, _tsAtkPos);
    float _patternFireWallCool = 0;
    int _fireBallCnt = 0;  // since the last volley
    bool _isSettingFire = false;
};
COMPONENT(BossGuild3);

}  // namespace game
