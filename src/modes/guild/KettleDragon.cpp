#include "battle/projectiles/Arrow.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "modes/guild/BossGuildEntity.h"
#include "modes/guild/DangerLane.h"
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
        HideLanes();
        BossGuildEntity::Init();
    }

    void Death(bool isForce) override {
        HideLanes();
        BossGuildEntity::Death(isForce);
    }

private:
    static constexpr float _patternFireWallCoolMax = 5;
    static constexpr int SinglesBeforeVolley = 4;
    static constexpr float VolleyAngles[] = {0, 15, -15, -15};
    static constexpr float BallSpeed = 19;
    static constexpr Vector3 FlightHeight{0, 0.8F, 0};
    static constexpr float LaneWidth = 1.7F;
    static constexpr float LaneSeconds = 0.56F;  // until he spits
    static constexpr int MoreFires = 4;
    static constexpr double SecondsBetweenFires = 0.5;
    static constexpr float Spread = 9;

    bool UpdatePattern(float seconds) override {
        if (_isSettingFire) return true;
        _patternFireWallCool += seconds;
        if (_patternFireWallCool < _patternFireWallCoolMax) return false;
        _isSettingFire = true;
        HideLanes();
        _patternFireWallCool = 0;
        Play("PatternFireWall");
        return true;
    }

    void BossGuildPattern(int step) override {
        if (IsDeath() || !_target) return;
        if (step == 0) return Spit();
        CanMove = false;
        UpdateTargetLook();
        step == 1 ? SetFire() : TakeAim();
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

    // Where he looks now is where he spits in a moment, wherever his target goes.
    void TakeAim() {
        _isVolley = _fireBallCnt >= SinglesBeforeVolley;
        _fireBallCnt = _isVolley ? 1 : _fireBallCnt + 1;
        const Vector2 way = Flat(_target->GetCenterPos() - _tsAtkPos->WorldPosition());
        _aim = IsZero(way) ? Vector2{1, 0} : Normalized(way);
        HideLanes();
        for (const float angle : Angles()) {
            const Vector3 way = WithZ(Turned(_aim, angle));
            DangerLane* lane =
                DangerLane::Show(Muzzle() - FlightHeight, way, LaneWidth, LaneSeconds);
            if (!lane) continue;
            Aimed::Along(&lane->GetGameObject(), *this, way);
            _lanes.push_back(lane);
        }
    }

    void Spit() {
        const HitInfo hit = GetPatternHit();
        const float distance = Length(Flat(_target->GetCenterPos() - Muzzle()));
        for (const float angle : Angles())
            Utils::CreateArrow("BossGuild3_FireBall", Turned(_aim, angle) * distance, this, hit,
                               Muzzle(), BallSpeed);
        Sound::Play("pet_dragon_1");
        HideLanes();
    }

    void HideLanes() {
        for (const Ref<DangerLane>& lane : _lanes) {
            if (lane) lane->Return();
        }
        _lanes.clear();
    }

    static Vector2 Turned(Vector2 way, float degrees) { return Matrix::Turn(degrees) * way; }

    std::span<const float> Angles() const { return {VolleyAngles, _isVolley ? 4U : 1U}; }
    Vector3 Muzzle() const { return _tsAtkPos->WorldPosition(); }

    FIELD(Ref<GameObject>, _tsAtkPos);
    float _patternFireWallCool = 0;
    int _fireBallCnt = 0;  // since the last volley
    Vector2 _aim;
    Recycled::Vector<Ref<DangerLane>> _lanes;  // until he spits
    bool _isVolley = false;
    bool _isSettingFire = false;
};
COMPONENT(BossGuild3);

}  // namespace game
