#include "game/dev/worth/Fight.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/time/Time.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/worth/Blows.h"
#include "shell/KxUi.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"

namespace game {
namespace {

// What a thing asks for is there some of the time: a hero or an enemy who is hale, or hardly, or
// monsters that fall at a blow, but not all, or what flies at them would miss its aim.
struct Health {
    double OfHero;
    double OfEnemies;
    bool DoSomeFall = false;
};
constexpr Health Healths[] = {{1, 1}, {0.25, 0.25}, {0.25, 0.04}, {0.25, 0.04, true}};

class Fight : Object {
public:
    explicit Fight(int seed) : _seed(seed) {
        Random::SetSeed(seed);
        CountEvents();
    }

    Yields Run() {
        KxGame::ins->_curMap->Stop();
        for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
            MeetForever("EnemyWheelSnail", 8);
            Watch(weapon);
            MeetForever("BossDandelionLion", 1);
            Watch(weapon);
        }
        WakeAgain();
        for (auto& [name, value] : _means) value /= _samples;
        for (const auto& [skill, uses] : _uses)
            _means[PartMark + ("blows of a use of skill " + ToText(skill))] =
                _blows.CountOf(skill) / uses;
        _means[PartMark + std::string("blows of an attack")] = _blows.CountNormal() / _attacks;
        _means[PartMark + std::string("mana of an attack")] = _mana / _attacks;
        _means.merge(_blows.Tell());
        _means.merge(_counts);
        _means.merge(_best);
        return _means;
    }

private:
    void Count(const std::string& what, double amount = 1) { _counts[PartMark + what] += amount; }

    void CountEvents() {
        KxEventHandler::CallUseSkill.Add(this, [this](Entity*, const SkillData* skill) {
            Count("uses of skill " + ToText(skill->_skillIdx) + " in a fight");
            ++_uses[skill->_skillIdx];
        });
        KxEventHandler::CallHeroAttack.Add(this,
                                           [this](Entity*, Entity*, eWeaponType) { ++_attacks; });
        KxEventHandler::CallHeroEnhanceAttack.Add(
            this, [this](Entity*, Entity*, eWeaponType) { Count("power attacks"); });
        KxEventHandler::CallKillActiveSkill.Add(this, [this](Entity*, const HitInfo* hit, Entity*) {
            Count("kills by skill " + ToText(hit->_idx));
        });
        KxEventHandler::CallEnemyDeath.Add(this, [this](Enemy*, bool isForced) {
            if (!isForced) Count("kills");
        });
    }

    // In place of whoever is there.
    void MeetForever(const std::string& name, int count) {
        _opponent = name;
        _opponentCount = count;
        for (const EntityList all = KxEntity::GetEnemyList(); const Ref<Entity>& enemy : all)
            enemy->ForceDeath();
    }

    // In turns, and with other luck in another order, so that all skills meet all of it. He
    // holds on to the weapon, since what a skill gives it may last for longer than he would.
    void Watch(eWeaponType weapon) {
        constexpr int SecondsOfTurn = 4;
        constexpr float Apart = 6.5;
        SetCool(0, 0);
        RunFrame(Healths[0]);  // they come
        _hero.SetWeapon(static_cast<int>(weapon), true);
        for (std::size_t turn = 0; turn < std::size(Healths); ++turn) {
            SetCool(1, turn == 0 ? 1 : 0);  // a second buff would hide how long the first one lasts
            if (turn == 2) KxEventHandler::CallWeaponSwap(&_hero);  // it would be time for it
            const Health& health = Healths[(turn + _seed) % std::size(Healths)];
            for (int second = 0; second < SecondsOfTurn; ++second) {
                // He has to walk up to them, and soon again, for what adds up each time.
                if (turn == 1 && second % 2 == 0) _hero.SetPosition({-Apart, 0, 0});
                WatchSecond(health);
            }
        }
    }

    void SetCool(double ofActives, double ofBuffs) {
        for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
            for (SkillData* skill : _hero.GetSkillEntity()->GetSkillList(weapon))
                skill->_curCool =
                    (skill->IsActive() ? ofActives : ofBuffs) * skill->GetMaxCoolTime();
        }
    }

    void WatchSecond(const Health& health) {
        const double end = Time::RealNow() + 1;
        _doAllAil = !_doAllAil;
        while (Time::RealNow() < end) RunFrame(health);
        ++_samples;
        for (const auto& [name, value] : MeasureHero()) {
            _means[name] += value;
            double& best = _best[name + " at best"];  // for what holds only for seconds
            best = std::max(best, value);
        }
    }

    // All are brought back to their health before each frame, so that every healing shows.
    void RunFrame(const Health& health) {
        _hero.GetSkillEntity()->ResetSwapCool();
        _hero.SetHp(ScaledByPercent(_hero.GetMaxHp(), health.OfHero * 100));
        if (_doAllAil) MakeAil(_hero);
        KeepOpponents(health);
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) _blows.Follow(*enemy);
        const BigInt hp = _hero.GetHp();
        const int mana = _hero._mpBar->GetMpCnt();
        const std::map<std::string, double> cooling = Cooling();
        if (Time::IsPaused()) KxUi::AllClosePopup();  // somebody offers him something
        Script::RunFrame();

        if (_hero.GetHp() > hp)
            Count(health.DoSomeFall ? "healing where monsters fall" : "healing",
                  (_hero.GetHp() - hp).ToDouble() / _hero.GetMaxHp().ToDouble());
        if (const Entity* target = _hero.GetTarget();
            target && Distance(target->GetPosition(), _hero.GetPosition()) < 3)
            Count("time beside his target");
        if (_hero.GetStats().invincible > 0) Count("safe time");
        const int gained = _hero._mpBar->GetMpCnt() - mana;
        _mana += std::max(gained, 0);
        if (gained > 1) Count("gifts of mana");
        for (const auto& [skill, share] : Cooling())
            Count("recovery of " + skill, std::max(share - cooling.at(skill), 0.0));
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) CountAilments(enemy->GetStats());
    }

    void CountAilments(const Stat& enemy) {
        for (const eStat ailment :
             {eStat::stun, eStat::blind, eStat::weakening, eStat::dot, eStat::slow}) {
            if (enemy.Get(ailment) != 0)
                Count("enemies with " + std::string(Stat::NameOf(ailment)), enemy.Get(ailment));
        }
    }

    std::map<std::string, double> Cooling() const {
        std::map<std::string, double> shares;
        for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
            for (const SkillData* skill : _hero.GetSkillEntity()->GetSkillList(weapon))
                shares["skill " + ToText(skill->_skillIdx)] = skill->GetSkillCoolPer();
        }
        return shares;
    }

    void KeepOpponents(const Health& health) {
        static const BigInt endless = BigInt::PowerOfTen(200);
        for (int i = static_cast<int>(KxEntity::GetEnemyList().size()); i < _opponentCount; ++i) {
            const Vector3 place{i % 2 == 0 ? 1.5F : -1.5F, 0.6F * static_cast<float>(i / 2 - 1), 0};
            Enemy* enemy = Enemy::Spawn(_opponent, GetMonsterAhead(), place);
            if (enemy) enemy->SetStatHp(endless);
        }
        bool falls = false;
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
            const BigInt left = ScaledByPercent(enemy->GetMaxHp(), health.OfEnemies * 100);
            falls = health.DoSomeFall && !falls;
            enemy->SetHp(falls ? BigInt(1) : left);
            if (_doAllAil) MakeAil(*enemy);
        }
    }

    // So slightly that it cannot be told from what his skills do to them.
    static void MakeAil(Entity& who) { AddBuff(who, "worth", "slow", 1e-9, 0.1F); }

    // He falls many times, each time in a life of its own.
    void WakeAgain() {
        constexpr int Lives = 200;
        for (int life = 0; life < Lives; ++life) {
            _hero.Init();
            _hero.GetSkillEntity()->AllSkillCoolReset();
            SetCool(0, 0);
            if (!_hero.IsResurrection()) continue;
            Count("wakings");
            if (_hero.GetSkillEntity()->IsAllCoolDown()) continue;
            Count("wakings with skills ready");
        }
        const Stat& stats = _hero.GetStats();
        Count("safe seconds after waking", stats.mastery_resurrection_invincible_sec);
    }

    int _seed;
    HeroEntity& _hero = *KxEntity::GetHeroEntity();
    std::string _opponent;
    int _opponentCount = 0;
    bool _doAllAil = _seed % 2 == 0;  // every other second
    Blows _blows;
    Yields _means;
    Yields _best;
    Yields _counts;
    int _samples = 0;
    std::map<int, double> _uses;  // by the skill
    double _attacks = 1;
    double _mana = 0;
};

}  // namespace

Yields MeasureFight(int seed) { return Fight(seed).Run(); }

}  // namespace game
