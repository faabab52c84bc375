#include "game/dev/worth/Fight.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "skills/SkillData.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

class Fight : Object {
public:
    Yields Run() {
        Random::SetSeed(1);
        CountEvents();
        for (const double health : {1.0, 0.4}) Watch(health);
        Enemy* boss = Enemy::Spawn(KxGame::ins->_curMap->_bossNames.front(),
                                   *KxSpecData::GetStageMonster(), {2, 0, 0});
        _boss = boss;
        for (const double health : {1.0, 0.4}) Watch(health);
        for (auto& [name, value] : _sums) value /= _samples;
        _sums.merge(_counts);
        return _sums;
    }

private:
    static constexpr int SecondsOfPart = 10;

    void Count(const std::string& what, double amount = 1) {
        _counts[PartMark + what + CountMark] += amount;
    }

    void CountEvents() {
        gameState.AddDamageData.Add(
            this, [this](int idx, const BigInt&) { Count("hits of " + ToText(idx)); });
        KxEventHandler::CallUseSkill.Add(this, [this](Entity*, const SkillData* skill) {
            Count("uses of skill " + ToText(skill->_skillIdx));
        });
        KxEventHandler::CallHeroEnhanceAttack.Add(
            this, [this](Entity*, Entity*, eWeaponType) { Count("power attacks"); });
        KxEventHandler::CallEnemyDeath.Add(this, [this](Enemy*, bool isForced) {
            if (!isForced) Count("kills");
        });
    }

    // He is brought back to that health in each frame, so that all his healing shows.
    void Watch(double health) {
        Entity& hero = *KxEntity::GetHero();
        const double end = Time::RealNow() + SecondsOfPart;
        for (double next = Time::RealNow() + 1; Time::RealNow() < end;) {
            const BigInt hp = ScaledByPercent(hero.GetMaxHp(), health * 100);
            if (hero.GetHp() > hp) Count("healing", ShareOf(hero.GetHp() - hp, hero.GetMaxHp()));
            hero.SetHp(hp);
            if (_boss) _boss->SetHp(_boss->GetMaxHp() * BigInt::PowerOfTen(30));
            Script::RunFrame();
            if (Time::RealNow() < next) continue;
            next += 1;
            Sample();
        }
    }

    static double ShareOf(const BigInt& part, const BigInt& whole) {
        return part.ToDouble() / whole.ToDouble();
    }

    void Sample() {
        ++_samples;
        for (const auto& [name, value] : MeasureHero()) _sums[name] += value;
        int ailing = 0;
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) ailing += enemy->IsCCState();
        Count("ailing monsters", ailing);
    }

    Yields _sums;
    Yields _counts;
    int _samples = 0;
    Ref<Entity> _boss;
};

}  // namespace

Yields MeasureFight() { return Fight().Run(); }

}  // namespace game
