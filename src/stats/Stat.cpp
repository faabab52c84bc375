/*
 * Gives access to the fields of Stat by enum value or by text key, and combines whole records.
 * Names and Fields are generated from the same list as eStat, so the value of a stat is its index
 * in both. Text keys go through a hash map to an eStat, and from there through Get or Add to the
 * field. The costume getters at the end turn percent points into factors that are ready to
 * multiply with.
 */
#include "stats/Stat.h"

#include <algorithm>
#include <unordered_map>

namespace game {

using engine::BigInt;

#define STAT_TEXT(name) #name,
#define STAT_FIELD(name) &Stat::name,
// A pointer to a double member cannot name a big integer, so hp and attack_damage get null here.
// Get, Add and Set take null to mean one of these two; a third big stat would be treated as
// attack_damage until they are extended.
#define STAT_NO_FIELD(name) nullptr,
static constexpr std::string_view Names[] = {EACH_STAT(STAT_TEXT, STAT_TEXT)};
static constexpr double Stat::*Fields[] = {EACH_STAT(STAT_FIELD, STAT_NO_FIELD)};
// Adding or removing a stat stops the build here until the number is adjusted.
static_assert(std::size(Names) == 373);

using Keys = std::unordered_map<std::string_view, eStat>;

// The names of the fields, but for some, and one that tables spell otherwise.
static Keys KeysWithout(std::initializer_list<eStat> hidden) {
    // The other spelling is a key of its own beside the field's name. Hiding the stat erases only
    // the field's name, so the other spelling still works.
    Keys keys{
        {"transcend_dugeon_add_all_skill_level", eStat::transcend_dungeon_add_all_skill_level}};
    for (int i = 0; i < static_cast<int>(eStat::Count); ++i) keys.emplace(Names[i], eStat{i});
    for (const eStat stat : hidden) keys.erase(Stat::NameOf(stat));
    return keys;
}

static std::optional<eStat> Find(const Keys& keys, std::string_view key) {
    const auto found = keys.find(key);
    return found == keys.end() ? std::nullopt : std::optional(found->second);
}

std::optional<eStat> Stat::FindAddKey(std::string_view key) {
    // Built once, at the first call. The all-skill level can be added to only by its other
    // spelling, while GetPlainValue reads it by both.
    static const Keys keys = KeysWithout(
        {eStat::passive_enhance_attck_damage_per, eStat::transcend_dungeon_add_all_skill_level});
    return Find(keys, key);
}

std::string_view Stat::NameOf(eStat stat) { return Names[static_cast<int>(stat)]; }

double Stat::Get(eStat stat) const {
    if (const auto field = Fields[static_cast<int>(stat)]) return this->*field;
    return (stat == eStat::hp ? hp : attack_damage).ToDouble();
}

// For the two big stats each call converts its value on its own, so fractions do not gather over
// several calls.
Stat& Stat::Add(eStat stat, double value) {
    if (const auto field = Fields[static_cast<int>(stat)]) {
        this->*field += value;
    } else {
        (stat == eStat::hp ? hp : attack_damage) += BigInt::FromDouble(value);
    }
    return *this;
}

void Stat::Set(eStat stat, double value) {
    if (const auto field = Fields[static_cast<int>(stat)]) {
        this->*field = value;
    } else {
        (stat == eStat::hp ? hp : attack_damage) = BigInt::FromDouble(value);
    }
}

Stat& Stat::SetAddValueByKey(std::string_view key, double value) {
    const std::optional<eStat> stat = FindAddKey(key);
    return stat ? Add(*stat, value) : *this;
}

double Stat::GetPlainValue(std::string_view key) const {
    // The hidden stats read as 0 under their own names. The damage reduction is reached by the key
    // tested below instead.
    static const Keys keys = KeysWithout(
        {eStat::dagger_buff_skill_cooltime_speed, eStat::transcend_dungeon_damage_reduction});
    if (key == "transcend_dungeon_buff_damage_deduction") return transcend_dungeon_damage_reduction;
    const std::optional<eStat> stat = Find(keys, key);
    return stat ? Get(*stat) : 0;
}

void Stat::ResetValue() {
    static const Stat zero;
    *this = zero;
}

void Stat::Sum(Stat& target, const Stat& source) {
    static constexpr double Stat::*Caps[] = {&Stat::transcend_dungeon_max_attack_speed_lock,
                                             &Stat::transcend_dungeon_damage_reduction_lock,
                                             &Stat::transcend_dungeon_critical_rate_lock};
    // Taken before the summing, which adds the caps like any other field, and written back after
    // it. Caps of 30 and 50 thus give 50; compared afterwards, the target would already hold 80.
    double larger[std::size(Caps)];
    for (std::size_t i = 0; i < std::size(Caps); ++i) {
        larger[i] = std::max(target.*Caps[i], source.*Caps[i]);
    }
#define STAT_SUM(name) target.name += source.name;
    EACH_STAT(STAT_SUM, STAT_SUM)
    for (std::size_t i = 0; i < std::size(Caps); ++i) target.*Caps[i] = larger[i];
}

// The percents compound: 100 with stats of 20 and 50 gives 100 * 1.2 * 1.5 = 180, not 170. A stat
// of -100 makes the result 0.
double Stat::PercentProduct(std::span<const eStat> stats, double start) const {
    for (const eStat stat : stats) start *= 1 + Get(stat) / 100;
    return start;
}

// Multiplies one factor for each argument, so 10 and 20 give 1.1 * 1.2 = 1.32. It needs at least
// one argument, as an empty product does not compile.
template <class... Percents>
static double Factor(Percents... percents) {
    return (... * (1 + percents / 100));
}

// Returns a factor and not percent points, so it is 1 when all five stats are 0. Each perper stat
// is a layer that multiplies the rest: 100 and a first layer of 50 give 2 * 1.5 = 3.
double Stat::GetCostumeAttackDamagePer() const {
    return Factor(costume_attack_damage_per, costume_attack_damage_perper1,
                  costume_attack_damage_perper2, costume_attack_damage_perper3,
                  costume_attack_damage_perper4);
}

double Stat::GetCostumeHpPer() const {
    return Factor(costume_hp_per, costume_hp_perper1, costume_hp_perper2, costume_hp_perper3,
                  costume_hp_perper4);
}

double Stat::GetCostumeAttackSpeedPer() const {
    return Factor(costume_attack_speed_per, costume_attack_speed_perper1,
                  costume_attack_speed_perper2, costume_attack_speed_perper3,
                  costume_attack_speed_perper4);
}

double Stat::GetCostumeCriticalDamagePer() const {
    return Factor(costume_critical_damage, costume_critical_damage_perper1);
}

// The list has no perper stat for this one, so 30 simply gives 1.3.
double Stat::GetCostumeActiveSkillDamagePer() const { return Factor(costume_active_skill_damage); }

double Stat::GetCostumeBuffSkillDamagePer() const {
    return Factor(costume_buff_skill_damage, costume_buff_skill_damage_perper1);
}

double Stat::GetCostumeEnhanceAttackDamagePer() const {
    return Factor(costume_enhance_attack_damage, costume_enhance_attack_damage_perper1);
}

double Stat::GetCostumeActiveSkillCriticalDamagePer() const {
    return Factor(costume_active_skill_critical_damage,
                  costume_active_skill_critical_damage_perper1);
}

double Stat::GetCostumeBuffSkillCriticalDamagePer() const {
    return Factor(costume_buff_skill_critical_damage, costume_buff_skill_critical_damage_perper1);
}

double Stat::GetCostumeEnhanceAttackCriticalDamagePer() const {
    return Factor(costume_enhance_attack_critical_damage,
                  costume_enhance_attack_critical_damage_perper1,
                  costume_enhance_attack_critical_damage_perper2);
}

double Stat::GetCostumeMonsterDamagePer() const {
    return Factor(costume_monster_damage_per, costume_monster_damage_perper1,
                  costume_monster_damage_perper2);
}

double Stat::GetCostumeBossDamagePer() const {
    return Factor(costume_boss_damage_per, costume_boss_damage_perper1,
                  costume_boss_damage_perper2);
}

// The stat counts as percent points though its name lacks the ending: 25 with a layer of 20 gives
// 1.25 * 1.2 = 1.5.
double Stat::GetCostumeDamageIncreasePer() const {
    return Factor(costume_damage_increase, costume_damage_increase_perper1);
}

}  // namespace game
