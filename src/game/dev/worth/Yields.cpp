#include "game/dev/worth/Yields.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "battle/KxEntity.h"
#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Accuracy.h"
#include "battle/monsters/Enemy.h"
#include "core/rewards/Grants.h"
#include "core/rules/PlayRules.h"
#include "game/stage/Kills.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/collection/CostumeUserData.h"
#include "skills/HeroSkillEntity.h"
#include "tables/OptionSpecData.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

// So large that no formula cuts off what a small step adds.
const BigInt& Finely() {
    static const BigInt scale = BigInt::PowerOfTen(9);
    return scale;
}

struct Blow {
    std::string Name;
    eWeaponType Weapon;
    eAttackType Kind;
    double Weight;  // in a fight
    SkillData* Skill = nullptr;
};

// Of eight attacks one is powerful and deals so much more; meanwhile each skill deals as much as so
// many.
std::vector<Blow> AllBlows(HeroEntity& hero) {
    constexpr double Attacks = 7, PowerAttacks = 3, SkillHits = 5;
    std::vector<Blow> blows;
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        const std::string name(ToName(weapon));
        blows.push_back({name + " attack", weapon, eAttackType::NormalAttack, Attacks});
        blows.push_back({name + " power attack", weapon, eAttackType::EnhanceAttack, PowerAttacks});
        for (SkillData* skill : hero.GetSkillEntity()->GetSkillList(weapon)) {
            if (skill->_skillIdx == 0) continue;
            blows.push_back({"skill " + ToText(skill->_skillIdx), weapon, eAttackType::Skill,
                             SkillHits, skill});
        }
    }
    return blows;
}

HitInfo Strike(HeroEntity& hero, const Blow& blow) {
    const int usual =
        blow.Weapon == eWeaponType::bow ? HitInfo::BowAttackIdx : HitInfo::NormalAttackIdx;
    const int idx = blow.Skill ? blow.Skill->_skillIdx : usual;
    const double damage = blow.Skill ? blow.Skill->GetSkillDamagePer() : -1;
    HitInfo hit = hero.GetHitInfo(idx, blow.Weapon, blow.Kind, damage, blow.Skill);
    hit._damage *= Finely();
    return hit;
}

double HitChance(const Entity& hero, const Entity& target, eAttackType kind) {
    static const double easy = KxSpecData::GetOptionValue("const_hit");
    const double lead = target.GetStats().evasion - EffectiveHit(hero.GetStats(), kind);
    return lead <= 0 ? 1 : easy / (lead + easy);
}

// A mean, with all that chance decides counted in.
struct Dealt {
    double Damage;
    double CriticalChance;
    double CriticalDamage;  // a factor
};

Dealt Deal(HeroEntity& hero, const Blow& blow, Entity& target) {
    HitInfo hit = Strike(hero, blow);
    hit._target = &target;
    // What dies with some hp left need not be dealt that.
    const double hushed = target.GetUnitType() == eUnitType::Boss
                              ? 0
                              : std::max(hit._monsterKillHpPer, hit._transcendMonsterKillHpPer);
    const double chance = std::clamp(hit._criticalPer / 100, 0.0, 1.0);
    const double critical = hero.GetCriticalDamagePer(hit);
    target.BeHitDamage(hit);
    const double damage = hit._damage.ToDouble() * (1 + chance * (critical - 1)) *
                          HitChance(hero, target, blow.Kind) / (1 - std::min(hushed, 0.99));
    return {damage, chance, critical};
}

void AddBlows(Yields& yields, HeroEntity& hero, Entity& target, const std::string& against) {
    for (const Blow& blow : AllBlows(hero)) {
        const Dealt dealt = Deal(hero, blow, target);
        yields[PartMark + blow.Name + " on " + against] = dealt.Damage;
        yields["damage to " + against] += blow.Weight * dealt.Damage;
        yields["critical blows"] += dealt.CriticalChance;
        yields["critical damage"] += dealt.CriticalDamage;
    }
    HitInfo wound = target.GetHitInfo(0, NoWeapon, eAttackType::NormalAttack);
    wound._damage *= Finely();
    hero.BeHitDamage(wound);
    yields["blows of " + against + " survived"] =
        hero.GetMaxHp().ToDouble() / std::max(wound._damage.ToDouble(), 1.0);
}

void AddPace(Yields& yields, const HeroEntity& hero) {
    yields["attack speed"] = hero.GetAttackSpeed();
    yields["walking speed"] = hero.GetMoveSpeed();
    yields[PartMark + std::string("power attacks for the same mana")] =
        1.0 / hero._mpBar->GetMaxMp();
    yields["weapon swaps"] = 1 / hero.GetSkillEntity()->GetSwapCoolMax();
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        for (const SkillData* skill : hero.GetSkillEntity()->GetSkillList(weapon)) {
            if (skill->_skillIdx == 0) continue;
            yields[PartMark + ("uses of skill " + ToText(skill->_skillIdx))] =
                1 / skill->GetMaxCoolTime();
        }
    }
}

void AddIncome(Yields& yields, const HeroEntity& hero) {
    yields["coins of a wave"] = 1 + hero.GetStats().transcend_dungeon_wave_clear_random_reward;
    yields["experience"] = 1 + hero.GetStats().exp_add_per / 100;
    yields["drops"] = GetDropPercent();
    yields["income while away"] = 1 + Utils::GetOfflineRewardAddPer();
    yields["crystal dungeon"] = 1 + Utils::GetCrystalDungeonRewardAddPer();
    yields["training for the same gold"] = 1 / (1 - Utils::GetTrainingDiscountPer());
    // Prices, rewards and bags ask for these.
    for (const auto& [stat, value] : KxUserData::Mine().Costume()._newStatDic) {
        if (BonusOfSpecialStat(stat)) yields["what costume stat " + ToText(stat) + " raises"] = 1;
    }
    std::vector<StageDropSpecData> drops;
    std::vector<int> weights;
    KxSpecData::GetRandomDropItemData(drops, weights, KxUserData::GetBestStage());
    for (std::size_t i = 0; i < drops.size(); ++i)
        yields["drops of " + drops[i].drop_item_type] = weights[i] * drops[i].GetCnt();
}

// The stage gives anybody his numbers, so their names do not matter.
Enemy& Meet(const std::string& name) {
    Enemy* enemy = Enemy::Spawn(name, GetMonsterAhead(), {4, 0, 0});
    if (!enemy) throw DataError("there is no " + name);
    return *enemy;
}

}  // namespace

const StageMonsterSpecData& GetMonsterAhead() {
    constexpr int Stages = 20;  // a beginner passes them while he still spends what he has
    return *KxSpecData::GetStageMonster(KxUserData::GetBestStage() + Stages);
}

Yields MeasureHero() {
    HeroEntity& hero = *KxEntity::GetHeroEntity();
    Yields yields;
    for (const auto& [against, name] :
         {std::pair{"monsters", "EnemyDewSlime"}, std::pair{"bosses", "BossSlimeKing"}}) {
        Enemy& enemy = Meet(name);
        AddBlows(yields, hero, enemy, against);
        enemy.ForceDeath();
        enemy.DeathEnd();
    }
    AddPace(yields, hero);
    AddIncome(yields, hero);
    return yields;
}

static double ValueIn(const Yields& yields, const std::string& name) {
    const auto found = yields.find(name);
    return found == yields.end() ? 0 : found->second;
}

// Of each pair in which there was anything of it. What only one of two fights shows is luck, unless
// it is new.
static std::vector<double> SharesOfGrowth(const std::vector<Yields>& before,
                                          const std::vector<Yields>& after, const std::string& name,
                                          bool isNew) {
    std::vector<double> shares;
    for (std::size_t i = 0; i < after.size(); ++i) {
        const double had = ValueIn(before[i], name);
        const double has = ValueIn(after[i], name);
        if (has != 0 && (had != 0 || isNew)) shares.push_back(isNew ? 1 : has / had - 1);
    }
    return shares;
}

// The least that a mean of these is sure to be. Luck that stayed the same gives an exact 0: there
// was no occasion for the thing. Of many others the wildest on either side are left out.
static double SureMean(std::vector<double> shares, bool isVague) {
    constexpr std::size_t Many = 6;
    const std::size_t pairs = shares.size();
    std::erase(shares, 0);
    const double occasions = static_cast<double>(shares.size());
    if (shares.empty() || (pairs > 1 && shares.size() < std::max<std::size_t>(pairs / 4, 2)))
        return 0;
    std::ranges::sort(shares);
    if (shares.size() >= Many) shares = {shares.begin() + 1, shares.end() - 1};

    const double count = static_cast<double>(shares.size());
    const double others = std::max(count - 1, 1.0);
    // Standard errors. There are many yields, and a few shares may agree by luck.
    const double certain = isVague ? 2 + 4 / others : 3 + 14 / others;
    double mean = 0;
    for (const double share : shares) mean += share / count;
    double squares = 0;
    for (const double share : shares) squares += (share - mean) * (share - mean);
    const double sure = mean - certain * std::sqrt(squares / others / count);
    return sure * occasions / static_cast<double>(pairs);
}

std::vector<Change> FindGrowth(const std::vector<Yields>& before, const std::vector<Yields>& after,
                               bool takesParts, bool isVague) {
    std::set<std::string> names;
    for (const Yields& yields : after) {
        for (const auto& [name, value] : yields) names.insert(name);
    }
    std::vector<Change> grown;
    for (const std::string& name : names) {
        if (name.starts_with(PartMark) && !takesParts) continue;
        const bool isNew = std::ranges::all_of(
            before, [&](const Yields& yields) { return ValueIn(yields, name) == 0; });
        const std::vector<double> shares = SharesOfGrowth(before, after, name, isNew);
        // It comes by luck, unless it is often there, or always where it never was.
        if (shares.size() * (isNew ? 1 : 2) < after.size()) continue;
        if (const double share = SureMean(shares, isVague); share > 0)
            grown.push_back({name, share});
    }
    std::ranges::stable_sort(grown, std::greater(), &Change::Share);
    return grown;
}

}  // namespace game
