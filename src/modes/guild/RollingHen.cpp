// The Rolling Hen bounces from wall to wall, and lays eggs that must be hushed before they hatch.

#include <algorithm>

#include "battle/Walls.h"
#include "core/scene/Effects.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "modes/guild/BossGuildEntity.h"
#include "modes/guild/DangerLane.h"
#include "tables/modes/StageTables.h"

namespace game {

class BossGuild1 : public BossGuildEntity {
public:
    DESCRIBE(BossGuild1, BossGuildEntity);

    void Init() override {
        HideLane();
        _curPatternType = ePattern::None;
        _direction = {};
        _waited = 0;
        _bounceCnt = 0;
        _hasStruck = false;
        BossGuildEntity::Init();
        KeepPlace(false);
    }

    void Death(bool isForce) override {
        HideLane();
        BossGuildEntity::Death(isForce);
    }

private:
    enum class ePattern { None, RollStart, Rolling };

    static constexpr float SecondsOnFoot = 1;
    static constexpr float SecondsBeforeRoll = 1.3F;  // as long as the clip "lay"
    static constexpr float Acceleration = 3;
    static constexpr float MostAdded = 25;
    static constexpr float BouncesAbove = 1;  // of the added speed, so that she leaves the wall
    static constexpr float LongestStep = 1;
    static constexpr float TooNearToAim = 1.8F;
    static constexpr int BouncesInARow = 20;
    static constexpr int EggsInARow = 6;
    static constexpr float LaneWidth = 3.5F;  // twice her reach

    FIELD(float, _rollingSpeed) = 3;

    bool UpdatePattern(float seconds) override {
        if (_curPatternType == ePattern::None) {
            if (!_target || (_waited += seconds) < SecondsOnFoot) return false;
            _direction = WayToTarget();
            StartRoll();
        } else if (_curPatternType == ePattern::Rolling) {
            Roll(seconds);
        }
        return true;
    }

    // To the right when she stands on him, for she must go somewhere.
    Vector3 WayToTarget() const {
        const Vector2 way = Flat(_target->GetCenterPos() - GetCenterPos());
        return IsZero(way) ? Vector3{1, 0, 0} : WithZ(Normalized(way));
    }

    void StartRoll() {
        _rollingAddSpeed = 0;
        _curPatternType = ePattern::RollStart;
        SetDirection(_direction.X > 0 ? 1 : -1);
        ShowLane(SecondsBeforeRoll);
        KeepPlace(true);
        Play("PatternRoll");
    }

    void BossGuildPattern(int step) override {
        if (step == 0 && _curPatternType == ePattern::RollStart)
            _curPatternType = ePattern::Rolling;
    }

    void Roll(float seconds) {
        _rollingAddSpeed = std::min(_rollingAddSpeed + Acceleration * seconds, MostAdded);
        const float step = std::min(seconds * (_rollingSpeed + _rollingAddSpeed), LongestStep);
        if (_rollingAddSpeed > BouncesAbove) {
            const auto wall = FindWall(GetCircleCollPos(), GetCircleCollSize(), _direction, step);
            if (wall) return Bounce(WithZ(wall->Normal));
        }
        _rigidbody->MovePosition(Flat(GetPosition() + _direction * step));
        if (_hasStruck || !IsAttack()) return;
        _hasStruck = true;
        _target->BeHit(GetPatternHit());
    }

    void Bounce(Vector3 normal) {
        _hasStruck = false;
        const bool reflects =
            !_target || DistanceToTarget() < TooNearToAim || Random::Range(0, 2) == 1;
        const Vector3 aimed = reflects ? Vector3() : WayToTarget();
        const Vector3 reflected = _direction - normal * (2 * Dot(_direction, normal));
        _direction = Dot(aimed, normal) > 0 ? aimed : Normalized(reflected);
        SetDirection(_direction.X > 0 ? 1 : -1);

        if (_bounceCnt >= BouncesInARow) _bounceCnt = 0;
        Sound::Play("heroDown");
        if (_bounceCnt++ >= EggsInARow) {
            Quake(0.1F, 0.08125F);
            return ShowLane(0.2F);
        }
        Quake(0.15F, 0.125F);
        Enemy::Spawn("GuildEgg", *GetMonsterSpecData(), GetPosition());
        StartRoll();
    }

    void ShowLane(float seconds) {
        HideLane();
        _lane = DangerLane::Show(GetPosition(), _direction, LaneWidth, seconds);
    }

    void HideLane() {
        if (DangerLane* lane = std::exchange(_lane, {}).Get()) lane->Return();
    }

    ePattern _curPatternType = ePattern::None;
    Ref<DangerLane> _lane;
    Vector3 _direction;
    float _waited = 0;
    float _rollingAddSpeed = 0;
    int _bounceCnt = 0;
    bool _hasStruck = false;  // once between two bounces
};
COMPONENT(BossGuild1);

// Lies where it was laid, and hatches unless it is hushed first.
class GuildEgg : public Enemy {
public:
    DESCRIBE(GuildEgg, Enemy);

    void Init() override {
        constexpr int SharePercent = 25;  // of a monster's hp
        SetStatHp(GetMonsterSpecData()->monster_hp * SharePercent / 100);
        _timer = 0;
        _goTimer->SetActive(true);
        _tsTimer->Amount = 1;
        Enemy::Init();
    }

    void EntityUpdate() override {
        if (gameState.IsAllEntityStop || IsDeath()) return;
        _timer += static_cast<float>(Time::FixedDelta);
        _tsTimer->Amount = std::max(1 - _timer / HatchSeconds, 0.0F);
        if (_timer >= HatchSeconds) Hatch();
    }

    void Death(bool isForce) override {
        _goTimer->SetActive(false);
        Enemy::Death(isForce);
    }

private:
    static constexpr float HatchSeconds = 7;

    void Hatch() {
        const Vector3 place = GetPosition();
        ForceDeath();
        Enemy::Spawn("GuildBaby1", *GetMonsterSpecData(), place);
    }

    FIELD(Ref<Sprite>, _tsTimer);
    FIELD(Ref<GameObject>, _goTimer);
    float _timer = 0;
};
COMPONENT(GuildEgg);

class GuildBaby : public Enemy {
public:
    DESCRIBE(GuildBaby, Enemy);

    void Init() override {
        _stats->move_speed = 3.5;
        Enemy::Init();
    }
};
COMPONENT(GuildBaby);

}  // namespace game
