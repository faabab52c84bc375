/*
 * Works out the changing numbers of one owned skill: its cooldown, its damage in percent and the
 * levels that stats add to it. `InitData` has to come first, as it links the design row, the
 * player's data and the hero, and turns the row's words into flags. Damage and levels then read
 * through these links unchecked, while the cooldown does without a hero and the rune look-up
 * without the player's data. Results are worked out at each call, so a change of stats, runes or
 * mode counts from the next call on.
 */
#include "skills/SkillData.h"

#include <algorithm>
#include <array>
#include <utility>

#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "skills/HeroSkillEntity.h"
#include "stats/HeroStats.h"
#include "stats/Stat.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

// In seconds. It replaces the whole calculation while active skills are free, so neither stats nor
// runes change it.
constexpr double FreeCoolTime = 1;
constexpr double LeastCoolTime = 0.5;
constexpr int CoolDownPassive = 35;

// By skill, the rune that shortens its cooldown; 0 where there is none.
constexpr auto CoolRunes = [] {
    constexpr std::pair<int, int> Pairs[] = {
        {1, 5},    {2, 16},   {3, 25},   {4, 36},   {5, 46},   {6, 54},   {7, 63},   {8, 73},
        {9, 86},   {10, 95},  {11, 105}, {12, 115}, {13, 125}, {14, 135}, {15, 145}, {16, 155},
        {17, 164}, {18, 174}, {19, 184}, {20, 195}, {21, 205}, {22, 214}, {23, 226}, {24, 231},
        {37, 364}, {38, 376}, {39, 385}, {40, 394}, {42, 421}, {44, 441}, {45, 451}};
    // The size must exceed the highest skill id in the pairs, now 45. The table is built at
    // compile time, so an id beyond it stops the build. Skills without a pair, such as 41, keep 0.
    std::array<int, 46> runes{};
    for (const auto& [skill, rune] : Pairs) runes[skill] = rune;
    return runes;
}();

int CoolRuneOf(int skill) {
    return skill > 0 && skill < std::ssize(CoolRunes) ? CoolRunes[skill] : 0;
}

}  // namespace

// Keeps plain pointers, so the row, the player's data and the hero must outlive this object. The
// controller is not set here, and until it is, `IsAvailable` answers false.
void SkillData::InitData(const SkillSpecData& row, SkillUserData& owned, HeroEntity& hero) {
    _skillSpecData = &row;
    _skillUserData = &owned;
    _heroEntity = &hero;
    _skillIdx = row.rNo;
    _maxCool = row.cooltime;
    _isActive = row.skill_type == "active";
    _isBuff = row.skill_type == "buff";
    _isDagger = row.weapon_type == "dagger";
    _isBow = row.weapon_type == "bow";
}

bool SkillData::IsFor(eWeaponType weapon) const {
    return weapon == eWeaponType::dagger ? _isDagger : weapon == eWeaponType::bow && _isBow;
}

// Goes through all the checks of a real use, including the behaviour's own, but starts nothing.
bool SkillData::IsAvailable() { return _heroSkillEntity && _heroSkillEntity->UseSkill(this, true); }

double SkillData::GetSkillCoolPer() const {
    // The divisor is never below 0.5, so this cannot divide by zero. A counter below 0 shows as 0.
    return std::clamp(_curCool / GetMaxCoolTime(), 0.0, 1.0);
}

// The passive and the rune shorten the cooldown of every kind of skill, the stat only that of
// active ones. A base of 20 with a passive of 2, a stat of 1 and a rune of 3 gives 14 seconds; a
// base of 5 would give -1 and is raised to 0.5.
double SkillData::GetMaxCoolTime() const {
    double seconds = _maxCool;
    if (_heroEntity) {
        if (_isActive && _heroEntity->_isActiveSkillFree) return FreeCoolTime;
        const Stat& stats = _heroEntity->GetStats();
        if (const auto* passive = _heroEntity->_heroStats.GetSkillStatData(CoolDownPassive)) {
            seconds -= passive->GetValue0();
        }
        if (_isActive) seconds -= stats.active_skill_cool_down_sec;
        if (IsMode(eStageType::DungeonTranscend)) {
            seconds += stats.transcend_dungeon_add_skill_cool_time_up;
        }
    }
    return std::max(seconds - GetSkillRuneValue(CoolRuneOf(_skillIdx)), LeastCoolTime);
}

double SkillData::GetSkillRuneValue(int runeId) const {
    if (!_skillUserData || runeId == 0) return 0;
    const SkillRuneUserData* rune = _skillUserData->GetSkillRuneUserData(runeId);
    return rune ? rune->GetRuneValue() : 0;
}

// The bonuses multiply each other. With a damage of 200, 50 extra percent and an end bonus of 10
// it is 1.5 * 200 * 1.1 = 330; a mastery of 20 whose effect is raised by 50 percent makes that 330
// * 1.3 = 429, before the rune factor.
double SkillData::GetSkillValue(double extraPer) const {
    const Stat& stats = _heroEntity->GetStats();
    const double masterPer =
        KxSpecData::GetSkillMasterSSSInfo(_heroEntity->GetUserData()->Data()).Value;
    const double damage = _skillSpecData->GetSkillDamage(GetBonusLevels() + _skillUserData->_level);

    const double value = _heroEntity->_heroStats.GetSSRuneFactor(*_skillSpecData) *
                         ((1 + extraPer / 100) * damage * (1 + stats.end_skill_damage_per / 100)) *
                         (1 + masterPer / 100 * (1 + stats.add_skill_master_effect_per / 100));
    // A factor of 0 counts as not set and leaves the value alone, instead of wiping out the
    // damage.
    const double arenaFactor = stats.pvp_buff_skill_end_damage_multiply;
    return IsMode(eStageType::Pvp) && _isBuff && arenaFactor != 0 ? value * arenaFactor : value;
}

int BonusLevelsOf(const SkillSpecData& row, const Stat& hero) {
    const auto ofWeapon = [&](double dagger, double bow) {
        return Truncate<int>(row.weapon_type == "dagger" ? dagger
                             : row.weapon_type == "bow"  ? bow
                                                         : 0);
    };
    if (row.skill_type == "active")
        return ofWeapon(hero.dagger_active_skill_level, hero.bow_active_skill_level);
    if (row.skill_type != "buff") return 0;
    // Each part is cut to whole levels by itself: 1.6 and 1.6 add 2 levels, not 3.
    return ofWeapon(hero.dagger_buff_skill_level, hero.bow_buff_skill_level) +
           Truncate<int>(hero.buff_skill_add_level);
}

int SkillData::GetBonusLevels() const {
    const Stat& stats = _heroEntity->GetStats();
    int levels = BonusLevelsOf(*_skillSpecData, stats);
    if (IsMode(eStageType::DungeonTranscend))
        levels += Truncate<int>(stats.transcend_dungeon_add_all_skill_level);
    if (!IsMode(eStageType::Pvp)) return levels;

    // Only the bonus levels are multiplied, since `GetSkillValue` adds the owned level afterwards.
    // With a factor of 0.5, 7 levels become 3. A skill that is neither active nor buff gets 0 and
    // keeps its levels.
    const double factor = _isActive ? stats.pvp_active_skill_level_multiply
                          : _isBuff ? stats.pvp_buff_skill_level_multiply
                                    : 0;
    return factor == 0 ? levels : Truncate<int>(levels * factor);
}

}  // namespace game
