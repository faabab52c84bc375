#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/BigInt.h"
#include "stats/StatList.h"

namespace game {

#define STAT_NAME(name) name,
enum class eStat { EACH_STAT(STAT_NAME, STAT_NAME) Count };
#undef STAT_NAME

// The one record in which growth sources, buffs and actors keep their numbers.
struct Stat {
#define STAT_NUMBER(name) double name = 0;
#define STAT_BIG(name) engine::BigInt name;
#define STAT_NONE(name)
    EACH_STAT(STAT_NUMBER, STAT_NONE)
    EACH_STAT(STAT_NONE, STAT_BIG)
#undef STAT_NUMBER
#undef STAT_BIG
#undef STAT_NONE

    // The stat that a key of a table or buff adds to. Letter case counts.
    static std::optional<eStat> FindAddKey(std::string_view key);
    static std::string_view NameOf(eStat stat);

    // `hp` and `attack_damage` take the whole part of a value, and read as doubles.
    double Get(eStat stat) const;
    Stat& Add(eStat stat, double value);
    void Set(eStat stat, double value);

    Stat& SetAddValueByKey(std::string_view key, double value);  // an unknown key changes nothing
    double GetPlainValue(std::string_view key) const;            // 0 for an unknown key
    void ResetValue();
    // Of the three caps of the transcend dungeon the larger one counts.
    static void Sum(Stat& target, const Stat& source);

    // `start` times (1 + stat / 100) for each of the stats, from left to right.
    double PercentProduct(std::span<const eStat> stats, double start = 1) const;

    // The factors that costumes give.
    double GetCostumeAttackDamagePer() const;
    double GetCostumeHpPer() const;
    double GetCostumeAttackSpeedPer() const;
    double GetCostumeCriticalDamagePer() const;
    double GetCostumeActiveSkillDamagePer() const;
    double GetCostumeBuffSkillDamagePer() const;
    double GetCostumeEnhanceAttackDamagePer() const;
    double GetCostumeActiveSkillCriticalDamagePer() const;
    double GetCostumeBuffSkillCriticalDamagePer() const;
    double GetCostumeEnhanceAttackCriticalDamagePer() const;
    double GetCostumeMonsterDamagePer() const;
    double GetCostumeBossDamagePer() const;
    double GetCostumeDamageIncreasePer() const;

    // What the stat screens show: totals and capped values where the key asks for them.
    double GetStatValue(std::string_view key) const;

    // The line that tells of a stat, in the player's language.
    static constexpr double WithoutValue = -999;
    static std::string GetStatName(std::string_view key, double value);
    static std::string GetStatName(std::string_view key, const std::string& value, bool onColor);
};

}  // namespace game
