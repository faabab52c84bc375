// What arena skills and masteries add to the use of skills.

#include <cmath>

#include "battle/hero/HeroEntity.h"
#include "core/enums/StageType.h"
#include "game/GameState.h"
#include "playerdata/UserDataEntity.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillCast.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/Masteries.h"

namespace game {
namespace {

using ArenaSkill = const CostumeLevelSpecData*;

// Null outside the arena as well as for a hero without the skill, so callers have one check to
// make.
ArenaSkill FindInArena(const HeroEntity& hero, int type) {
    return gameState.StageType == eStageType::Pvp ? hero.FindPvpSkill(type) : nullptr;
}

// Its first value is the duration, its second the amount.
void BuffBy(ArenaSkill skill, HeroEntity& hero, std::string_view id, std::string_view stat) {
    if (!skill) return;
    const auto seconds = static_cast<float>(skill->special_stat_value_01);
    AddBuff(hero, id, stat, skill->special_stat_value_02, seconds);
}

// Its second value, on every use whose number is a multiple of the first.
double BonusOfUse(ArenaSkill skill, std::int64_t useCount) {
    const int period = skill ? Truncate<int>(skill->special_stat_value_01) : 0;
    const bool isDue = period != 0 && useCount != 0 && useCount % period == 0;
    return isDue ? skill->special_stat_value_02 : 0;
}

// Takes a share of the time that remains, not of the whole: at 8 of 20 seconds, 50 percent adds 6
// and leads to 14. Skills that are full or beyond are passed over.
void HastenActiveSkills(const HeroSkillEntity::SkillList& skills, double percent) {
    for (SkillData* skill : skills) {
        const double remaining = skill->_maxCool - skill->_curCool;
        if (skill->IsActive() && remaining > 0) skill->_curCool += remaining * percent / 100;
    }
}

}  // namespace

void HeroSkillEntity::InitPvpSkill() {
    // Looked up once and kept, because UpdateSwapCool needs it every frame.
    _pvpSkill11 = _heroEntity->FindPvpSkill(11);
    // Goes to the hero directly and not through the swap of this class, so no cooldown is asked
    // for and none begins.
    _heroEntity->SetWeapon(static_cast<int>(_heroEntity->GetUserData()->GetPvpWeaponType()), false);
    if (_heroEntity->GetTeamType() == eTeamType::My) CallBackSkillButtons();
}

// Here the duration is that of the buff skill, handed in by SkillCast::Linger, and the first value
// is the amount.
void HeroSkillEntity::PvpSkill7(float duration) {
    const ArenaSkill skill = FindInArena(*_heroEntity, 7);
    if (!skill) return;
    AddBuff(*_heroEntity, "PvpSkill_7", "pvp_buff_skill_damage_per", skill->special_stat_value_01,
            duration);
}

void HeroSkillEntity::PvpSkill37() {
    BuffBy(FindInArena(*_heroEntity, 37), *_heroEntity, "PVPSkill37", "damage_reduction");
}

void HeroSkillEntity::PvpSkill38() {
    const ArenaSkill skill = FindInArena(*_heroEntity, 38);
    Entity* target = _heroEntity->GetTarget();
    // The first value is a chance in percent and the second the seconds of the stun. The draw
    // comes last, so it is made only when there is a skill and a target.
    if (!skill || !target || skill->special_stat_value_01 < DrawPercent()) return;
    AddBuff(*target, "PVPSkill38", "force_stun", 1,
            static_cast<float>(skill->special_stat_value_02));
}

void HeroSkillEntity::PvpSkill39() {
    BuffBy(FindInArena(*_heroEntity, 39), *_heroEntity, "PVPSkill39", "pvp_buff_skill_damage_per");
}

void HeroSkillEntity::PvpSkill40() {
    BuffBy(FindInArena(*_heroEntity, 40), *_heroEntity, "PVPSkill40", "ultimate_all_stat_per");
}

// The answer depends on the count alone and stays the same until another enhanced attack is
// counted.
double HeroSkillEntity::GetPvpSkill33Mul() const {
    return BonusOfUse(FindInArena(*_heroEntity, 33), _enhanceAttackUseCount);
}

// The one arena skill that works in every mode.
double HeroSkillEntity::GetPvpSkill35Mul() const {
    return BonusOfUse(_heroEntity->FindPvpSkill(35), _activeSkillUseCount);
}

// The two masteries are independent: each has its own buff id, and a value of 0 adds no buff. Both
// last as long as the buff skill that calls them.
void HeroSkillEntity::ApplyMastery82(float duration) {
    if (const double value = _heroEntity->GetMasteryValue(Masteries::Guard); value != 0) {
        AddBuff(*_heroEntity, "Mastery82", "damage_reduction", value, duration);
    }
    if (const double value = _heroEntity->GetMasteryValue(Masteries::MonsterGuard); value != 0) {
        AddBuff(*_heroEntity, "Mastery81", "mastery_all_monster_damage_down_per", value, duration);
    }
}

void HeroSkillEntity::ApplyMastery83() {
    const double period = _heroEntity->GetMasteryValue(Masteries::Rhythm);
    // With a period of 4 this goes on at uses 4, 8 and 12. A count of 0 would pass as well, so the
    // use has to be counted before the call.
    if (period == 0 || std::fmod(_activeSkillUseCount, period) != 0) return;

    const double healed = KxSpecData::GetOptionValue("mastery_83_option") +
                          _heroEntity->GetMasteryValue(Masteries::RhythmHealing);
    if (healed != 0) _heroEntity->HealShare(healed);

    // A chance in percent; when it succeeds, only active skills of the weapon in hand gain time.
    if (_heroEntity->GetMasteryValue(Masteries::RhythmRecovery) >= DrawPercent()) {
        HastenActiveSkills(GetCurrentSkillList(), KxSpecData::GetOptionValue("mastery_85_option"));
    }

    const double damage = _heroEntity->GetMasteryValue(Masteries::RhythmDamage);
    const OptionSpecData* buff = KxSpecData::GetOption("mastery_86_option");
    if (damage == 0 || !buff) return;
    // The option row gives the seconds first and then the greatest number of stacks.
    AddBuff(*_heroEntity, "Mastery86", "end_skill_damage_per", damage,
            static_cast<float>(buff->value_0), Truncate<int>(buff->value_1));
}

}  // namespace game
