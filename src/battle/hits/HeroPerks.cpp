#include "battle/hits/HeroPerks.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "battle/projectiles/ChainShot.h"
#include "battle/view/Aimed.h"
#include "core/KxEventHandler.h"
#include "core/scene/Effects.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/sound/Sound.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "skills/effects/FX_DemonAttack.h"
#include "stats/SkillStatData.h"
#include "stats/sources/CardStats.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/Masteries.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

constexpr int LowHpSkill = 28;
constexpr int HighHpSkill = 29;
constexpr int StunnedArenaSkill = 34;
constexpr int ChainLength = 6;

const SkillStatData* Passive(const HitInfo& hit, int skill) {
    const HeroEntity* hero = hit._heroEntity.Get();
    return hero ? hero->_heroStats.GetSkillStatData(skill) : nullptr;
}

}  // namespace

HeroEntity* KxEntity::GetHeroEntity() { return dynamic_cast<HeroEntity*>(GetHero()); }

Entity* HeroPerks::HeroOf(const HitInfo& hit) { return hit._heroEntity.Get(); }

double HeroPerks::Mastery(const HitInfo& hit, int id) {
    const Entity* hero = HeroOf(hit);
    return hero ? hero->GetUserData()->GetMastery(id).GetStatValue() : 0;
}

double HeroPerks::ValueOf(const SkillStatData& skill) { return skill.GetValue0(); }

// The layers of the damage increase only multiply the plain stat: without that they give nothing.
void HeroPerks::AddStats(HitInfo& hit, const Stat& stats, double increaseFactor) {
    hit._monsterKillHpPer += stats.kill_monster_hp_per_and_boss_cri_dmg * 0.01;
    hit._monsterKillHpPer += stats.kill_monster_hp_per * 0.01;
    hit._transcendMonsterKillHpPer += stats.transcend_dungeon_kill_monster_hp_per * 0.01;
    hit._monsterDmgPer = stats.monster_damage_per * 0.01;
    hit._bossDmgPer = stats.boss_damage_per * 0.01;

    static constexpr eStat Layers[] = {
        eStat::hyper_damage_increase,    eStat::super_damage_increase,
        eStat::ultra_damage_increase,    eStat::core_damage_increase,
        eStat::fighting_damage_increase, eStat::epic_damage_increase,
        eStat::ultimate_damage_increase, eStat::mastery_damage_increase,
        eStat::card_damage_increase,     eStat::title_damage_increase,
        eStat::legend_damage_increase};
    hit._damageIncrease = stats.PercentProduct(Layers, stats.damage_increase) *
                          stats.GetCostumeDamageIncreasePer() * increaseFactor;
    if (IsMode(eStageType::Pvp))
        hit._damageIncrease *= 1 + stats.pvp_damage_increase_multiply / 100;
}

double HeroPerks::RollWingFactor(const HitInfo& hit, int optionType) {
    const HeroEntity* hero = hit._heroEntity.Get();
    const WingLevelSpecData* wing = hero ? hero->GetWingLevelSpecData(optionType) : nullptr;
    return wing && wing->value2 >= Random::Range(1, 101) ? wing->value1 : 1;
}

// The source of the cards has added as much to the stats already: the synergy counts twice.
double HeroPerks::CardCriticalRate(const HitInfo& hit) {
    const HeroEntity* hero = hit._heroEntity.Get();
    if (!hero || hit._weaponType == NoWeapon) return 0;
    const double perLevel =
        hero->_heroStats.GetCardSynergyValue0(CardStats::SwiftSynergy(hit._weaponType), 4);
    if (perLevel == 0) return 0;
    const EquipmentUserData* weapon = hero->GetUserData()->GetEquippedWeapon(hit._weaponType);
    return weapon ? perLevel * weapon->_level : 0;
}

double HeroPerks::LowHpBonus(const HitInfo& hit, const Entity& target) {
    const SkillStatData* skill = Passive(hit, LowHpSkill);
    return skill && skill->_spec->value_1 * 0.01 > target.GetHpRate() ? skill->GetValue0() * 0.01
                                                                      : 0;
}

double HeroPerks::HighHpCriticalPower(const HitInfo& hit) {
    const SkillStatData* skill = Passive(hit, HighHpSkill);
    return skill && skill->_spec->value_1 * 0.01 < HeroOf(hit)->GetHpRate() ? skill->GetValue0()
                                                                            : 0;
}

double HeroPerks::StrikeStunned(const HitInfo& hit) {
    HeroEntity* hero = hit._heroEntity.Get();
    if (!hero) return 1;
    const double bonus = Mastery(hit, Masteries::StunnedTarget);
    const OptionSpecData* option = bonus > 0 ? KxSpecData::GetOption("mastery_73_option") : nullptr;
    if (option) {
        KxEventHandler::CallAddBuffNesting(hero, "mastery_73", "mastery73_enhance_attack_damage",
                                           bonus, static_cast<float>(option->value_0),
                                           Truncate<int>(option->value_1), nullptr);
    }
    if (!IsMode(eStageType::Pvp)) return 1;
    const CostumeLevelSpecData* skill = hero->FindPvpSkill(StunnedArenaSkill);
    hero->GetSkillEntity()->PvpSkill39();
    return skill ? skill->special_stat_value_01 : 1;
}

void HeroPerks::CountKill(const HitInfo& hit, const Entity& target) {
    HeroEntity* hero = hit._heroEntity.Get();
    const eUnitType unit = target.GetUnitType();
    if (!hero || target.GetTeamType() != eTeamType::Enemy) return;
    if (unit == eUnitType::Hero || unit == eUnitType::Boss) return;
    if (hero->GetUserData()->GetMastery(Masteries::Streak)._level < 1) return;
    const OptionSpecData* option = KxSpecData::GetOption("mastery_74_option");
    if (!option) return;
    hero->AddNormalMonsterKillCnt(1, static_cast<float>(Truncate<int>(option->value_1)));
    const double needed = option->value_0 - Truncate<int>(Mastery(hit, Masteries::QuickerStreak));
    if (needed > hero->GetNormalMonsterKillCnt()) return;
    KxEventHandler::CallAddBuffNesting(
        hero, "mastery_74", "mastery74_end_damage",
        Mastery(hit, Masteries::Streak) + Mastery(hit, Masteries::StrongerStreak),
        static_cast<float>(option->value_2 + Mastery(hit, Masteries::LongerStreak)),
        Truncate<int>(option->value_3), nullptr);
    hero->ResetNormalMonsterKillCnt();
}

void HeroPerks::StartChain(const HitInfo& hit, Entity& first) {
    ChainShot::CreateChainShot(first.GetCenterPos(), hit._entity.Get(), &first, hit, {},
                               ChainLength);
}

void HeroPerks::BurstDemon(const HitInfo& hit, Vector3 place, Vector3 shownPlace) {
    Sound::Play("demonBoom");
    auto* burst = CreateEffect<FX_DemonAttack>("FX_DemonAttack", place);
    if (!burst) return;
    Aimed::At(&burst->GetGameObject(), shownPlace);
    burst->Init(hit);
}

}  // namespace game
