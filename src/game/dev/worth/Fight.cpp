#include "game/dev/worth/Fight.h"

#include <set>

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
#include "shell/KxUi.h"
#include "skills/HeroSkillEntity.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

// What a thing asks for is there some of the time: a hero or an enemy who is hale, or hardly, or
// monsters that fall at a blow.
struct Health {
    double OfHero;
    double OfEnemies;
};
constexpr Health Healths[] = {{1, 1}, {0.25, 0.25}, {0.25, 0.04}, {0.25, 0}};

class Fight : Object {
public:
    explicit Fight(int seed) : _seed(seed) {
        Random::SetSeed(seed);
        CountEvents();
    }

    Yields Run() {
        KxGame::ins->_curMap->Stop();
        MeetForever("EnemyWheelSnail", 8);
        Watch();
        MeetForever("BossDandelionLion", 1);
        Watch();
        WakeAgain();
        for (auto& [name, value] : _means) value /= _samples;
        for (const auto& [name, blows] : _blows) _means[name] = blows.Damage / blows.Count;
        for (const auto& [skill, uses] : _uses)
            _means[PartMark + ("blows of a use of skill " + ToText(skill))] = _hits[skill] / uses;
        _means[PartMark + std::string("blows of an attack")] = _normalBlows / _attacks;
        _means[PartMark + std::string("mana of an attack")] = _mana / _attacks;
        _means.merge(_counts);
        return _means;
    }

private:
    struct Blows {
        double Damage = 0;
        int Count = 0;
    };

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

    // In short turns, and with other luck in another order, so that all skills meet all of it.
    void Watch() {
        constexpr int Turns = 8, SecondsOfTurn = 2;
        _hero.GetSkillEntity()->MakeSkillsReady();
        for (int turn = 0; turn < Turns; ++turn) {
            const Health& health = Healths[(turn + _seed) % std::size(Healths)];
            for (int second = 0; second < SecondsOfTurn; ++second) WatchSecond(health);
        }
    }

    void WatchSecond(const Health& health) {
        const double end = Time::RealNow() + 1;
        while (Time::RealNow() < end) RunFrame(health);
        ++_samples;
        for (const auto& [name, value] : MeasureHero()) _means[name] += value;
    }

    // All are brought back to their health before each frame, so that every healing shows.
    void RunFrame(const Health& health) {
        _hero.SetHp(ScaledByPercent(_hero.GetMaxHp(), health.OfHero * 100));
        KeepOpponents(health.OfEnemies);
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) Follow(*enemy);
        const BigInt hp = _hero.GetHp();
        const int mana = _hero._mpBar->GetMpCnt();
        const std::map<std::string, double> cooling = Cooling();
        if (Time::IsPaused()) KxUi::AllClosePopup();  // somebody offers him something
        Script::RunFrame();

        if (_hero.GetHp() > hp)
            Count(health.OfEnemies > 0 ? "healing" : "healing where monsters fall",
                  (_hero.GetHp() - hp).ToDouble() / _hero.GetMaxHp().ToDouble());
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

    void KeepOpponents(double health) {
        static const BigInt endless = BigInt::PowerOfTen(200);
        for (int i = static_cast<int>(KxEntity::GetEnemyList().size()); i < _opponentCount; ++i) {
            const Vector3 place{i % 2 == 0 ? 1.5F : -1.5F, 0.6F * static_cast<float>(i / 2 - 1), 0};
            Enemy* enemy = Enemy::Spawn(_opponent, *KxSpecData::GetStageMonster(), place);
            if (enemy) enemy->SetStatHp(endless);
        }
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList())
            enemy->SetHp(std::max(ScaledByPercent(enemy->GetMaxHp(), health * 100), BigInt(1)));
    }

    void Follow(Entity& enemy) {
        if (!_followed.insert({&enemy, enemy.GetLife()}).second) return;
        enemy.CallBackBeHit.Add(this, [this](Entity* target, const HitInfo* hit) {
            if (hit->_entity && hit->_entity->GetTeamType() == eTeamType::My)
                NoteHit(*hit, *target);
        });
    }

    // Whether it was critical is chance, so it counts as the mean of both.
    void NoteHit(const HitInfo& hit, const Entity& target) {
        const double critical = hit._entity->GetCriticalDamagePer(hit);
        const double chance = std::clamp(hit._criticalPer / 100, 0.0, 1.0);
        const double damage = hit._damage.ToDouble() / (hit._isCritical ? critical : 1) *
                              (1 + chance * (critical - 1));
        const bool isDot = hit._subAttackType == eSubAttackType::Dot;
        const std::string number = ToText(hit._idx) + (isDot ? " over time" : "");
        Blows& blows = _blows[PartMark + ("blow " + number) +
                              (target.GetUnitType() == eUnitType::Boss ? " on bosses" : "") +
                              (target.IsCCState() ? " that ail" : "")];
        blows.Damage += damage;
        ++blows.Count;
        Count("damage by " + number, damage);
        _counts["all damage"] += damage;
        _normalBlows += hit._attackType == eAttackType::NormalAttack;
        ++_hits[hit._idx];
    }

    // He falls many times, each time in a life of its own.
    void WakeAgain() {
        constexpr int Lives = 200;
        for (int life = 0; life < Lives; ++life) {
            _hero.Init();
            _hero.GetSkillEntity()->AllSkillCoolReset();
            for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
                for (SkillData* skill : _hero.GetSkillEntity()->GetSkillList(weapon))
                    skill->_curCool = 0;
            }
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
    std::set<std::pair<const Entity*, int>> _followed;  // and which of their lives
    std::map<std::string, Blows> _blows;
    Yields _means;
    Yields _counts;
    int _samples = 0;
    std::map<int, double> _uses;  // by the skill
    std::map<int, double> _hits;  // by the number that they bear
    double _attacks = 1;
    double _normalBlows = 0;
    double _mana = 0;
};

}  // namespace

Yields MeasureFight(int seed) { return Fight(seed).Run(); }

}  // namespace game
