// The two gifts of the transcend dungeon that fight by themselves. They stand on its map.

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "engine/figure/Effect.h"
#include "modes/transcend/run/Augments.h"
#include "tables/modes/TranscendTables.h"

namespace game {

// Idle until its row is chosen; from then on it runs until the map closes.
class TranscendDungeonSkill : public Component {
public:
    DESCRIBE(TranscendDungeonSkill);

protected:
    // Started once _skillData is set, so overrides may read it without a check.
    virtual Routine Run() { co_return; }

    // Builds the blow from the hero's values at the moment of impact, so later changes to his
    // stats count at once. The hero must exist. Effect and sound are the gift's own.
    void Hit(Entity& target, double damagePer) const {
        constexpr int AttackIndex = 10000;
        HeroEntity& hero = *KxEntity::GetHeroEntity();
        HitInfo hit = hero.GetHitInfo(AttackIndex, hero.GetWeaponType(), eAttackType::NormalAttack,
                                      damagePer);
        hit._hitFx = _hitFx;
        Sound::Play(_hitSound);
        target.BeHit(hit);
    }

    FIELD(Ref<GameObject>, _fxRoot);
    // Null while idle; it doubles as the mark that Run() has been started.
    const TranscendenceDungeonAugmentationSpecData* _skillData = nullptr;

private:
    FIELD(int, _rNo) = 0;
    FIELD(std::string, _hitFx);
    FIELD(std::string, _hitSound);

    // Back to idle on each enabling, so that a new run starts fresh. The direct refresh catches a
    // gift that was chosen before the listener was added.
    void OnEnable() override {
        _skillData = nullptr;
        _fxRoot->SetActive(false);
        KxEventHandler::CallDungeonTranscendStatsRefresh.Add(
            this, &TranscendDungeonSkill::RefreshSkill, eSpan::Enabled);
        RefreshSkill();
    }

    // The event comes with every change of the list, so the first test keeps a second Run() from
    // starting beside the first. The gift has to be in the list under exactly this row number.
    void RefreshSkill() {
        if (_skillData || std::ranges::count(Augments::Chosen(), _rNo) == 0) return;
        _skillData = KxSpecData::GetAugmentation(_rNo);
        if (_skillData) StartRoutine(Run());
    }
};
COMPONENT(TranscendDungeonSkill);

// A wall of water crosses the whole ground.
class TranscendDungeonSkill_WaterWave : public TranscendDungeonSkill {
public:
    DESCRIBE(TranscendDungeonSkill_WaterWave, TranscendDungeonSkill);

private:
    // The wave travels from -16.26 to 16.26, which is 32.52 units in 6 seconds, or 5.42 a second.
    static constexpr float HalfWay = 16.26F;
    static constexpr double SecondsOfASweep = 6;

    FIELD(Ref<AtkColl>, _atkColl);

    void OnCreate() override {
        // Hooked up once for the component's life, so contacts while the gift is idle have to be
        // turned away here.
        _atkColl->CallEnter.Add(this, [this](Entity* actor) {
            if (_skillData && actor && !actor->IsDeath()) Hit(*actor, _skillData->option_value1);
        });
    }

    // The wait runs from the start of one sweep to the start of the next, as the sweep is not
    // awaited. With an option_value0 of 10 the water crosses for 6 seconds and is gone for 4.
    Routine Run() override {
        while (true) {
            co_await Seconds(_skillData->option_value0);
            _fxRoot->Position = Vector3{-HalfWay, 0, 0};
            _fxRoot->SetActive(true);
            _atkColl->Init(KxEntity::GetHero());
            // If the interval is shorter than a sweep, the old tween would still drag the wave
            // along and then hide the new one.
            Tween::Kill("Sweep", this);
            Tween::Start(this)
                .Id("Sweep")
                .MoveX(*_fxRoot, HalfWay, SecondsOfASweep, eEase::Linear)
                .Call([this] { _fxRoot->SetActive(false); });
        }
    }
};
COMPONENT(TranscendDungeonSkill_WaterWave);

// A dragon comes to stand behind the hero and breathes past him, once a second.
class TranscendDungeonSkill_FireWave : public TranscendDungeonSkill {
public:
    DESCRIBE(TranscendDungeonSkill_FireWave, TranscendDungeonSkill);

private:
    static constexpr float BehindHero = 4;
    static constexpr double FadeSeconds = 0.5;

    FIELD(Ref<Figure>, _spChar);
    FIELD(Ref<Effect>, _fxFiewWave);
    FIELD(Vector2, _reach);  // of the fire: forwards from the dragon's feet, and to each side

    Routine Run() override {
        co_await Seconds(_skillData->option_value0);
        while (true) {
            _fxFiewWave->GetGameObject().SetActive(false);
            _spChar->Alpha = 0;
            // Jumps into place while still transparent, so the move is not seen.
            TakePlace(0);
            _fxRoot->SetActive(true);
            Tween::Start(this).To(_spChar, &Figure::Alpha, 1, FadeSeconds);
            // The count includes zero: a value of 3 gives 3, 2, 1, 0 and so four bursts, and a
            // value of 0 still gives one.
            for (double left = _skillData->option_value1; left >= 0; --left) co_await Burst();
            _spChar->Play("idle");
            Tween::Start(this).To(_spChar, &Figure::Alpha, 0, FadeSeconds).Call([this] {
                _fxRoot->SetActive(false);
            });
            // Values of 20 and 5 leave a pause of 15 seconds. The minimum of 1 second outlasts the
            // fade, so the hiding at its end cannot hit the next visit.
            co_await Seconds(std::max(1.0, _skillData->option_value0 - _skillData->option_value1));
        }
    }

    // He faces the side on which more monsters are.
    void TakePlace(double seconds) {
        const Vector3 hero = KxEntity::GetHero()->GetPosition();
        // Each monster to the left counts -1, any other +1. Three on the left and one on the right
        // give -2, which turns a dragon facing right. At 0 the product is 0 and he keeps his side,
        // so a tie does not make him flip.
        int lean = 0;
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList())
            lean += enemy->GetPosition().X < hero.X ? -1 : 1;
        if (static_cast<float>(lean) * _facing < 0) {
            _facing = -_facing;
            _fxFiewWave->GetGameObject().SetActive(false);  // the last flame must not turn with him
        }
        _fxRoot->Scale = Vector3{_facing, 1, 1};
        // Behind depends on the facing: with the hero at 10 he stands at 6 when looking right and
        // at 14 when looking left.
        const Vector3 place = hero - Vector3{_facing * BehindHero, 0, 0};
        if (seconds == 0) _fxRoot->Position = place;
        if (seconds > 0) Tween::Start(this).MoveInWorld(*_fxRoot, place, seconds);
    }

    // Lasts one second: 0.4 until the flame, then four checks 0.15 apart. The move of 0.3 seconds
    // is over before the flame starts, and the repeated checks catch monsters that walk into the
    // fire.
    Routine Burst() {
        TakePlace(0.3);
        _spChar->Play("fire");
        co_await Seconds(0.4);
        _fxFiewWave->GetGameObject().SetActive(true);
        _fxFiewWave->Play();
        _burnt.clear();
        for (int step = 0; step < 4; ++step) {
            co_await Seconds(0.15);
            Burn();
        }
    }

    // Each monster once a burst.
    void Burn() {
        // A copy, because a hit may kill and so change the list while it is being walked.
        const EntityList enemies = KxEntity::GetEnemyList();
        for (const Ref<Entity>& enemy : enemies) {
            if (!enemy || enemy->IsDeath() || std::ranges::count(_burnt, enemy) > 0) continue;
            const Vector3 way = enemy->GetPosition() - _fxRoot->WorldPosition();
            // Multiplying by the facing makes forwards positive on both sides: looking left, a
            // monster 3 units to the left gives -3 * -1 = 3. Negative values lie behind him.
            const float ahead = way.X * _facing;
            if (ahead < 0 || ahead > _reach.X || std::abs(way.Y) > _reach.Y) continue;
            _burnt.push_back(enemy);
            Hit(*enemy, _skillData->option_value2);
        }
    }

    // 1 looks right, -1 left; it also serves as the mirror scale of the root.
    float _facing = 1;
    EntityList _burnt;
};
COMPONENT(TranscendDungeonSkill_FireWave);

}  // namespace game
