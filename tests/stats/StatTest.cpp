/*
 * Checks how a Stat takes values by text key, merges with another Stat, reports totals and names
 * for display, and is weighed into a single power number. GoogleTest builds the fixture anew for
 * each test, so stat starts fresh and nothing set in one test reaches the next. No hero is set up
 * here, which is why readings that depend on one are expected to be 0.
 */
#include "stats/Stat.h"

#include <cmath>
#include <limits>

#include "GameTest.h"
#include "core/text/Extensions.h"
#include "stats/HeroPower.h"

namespace game {
namespace {

class StatTest : public GameTest {
protected:
    Stat stat;
};

TEST_F(StatTest, BigStatsTakeTheWholePartOfFiniteValues) {
    stat.SetAddValueByKey("hp", 2.9).SetAddValueByKey("attack_damage", -2.9);
    // NaN and infinity must leave the sum alone, so hp keeps the 2 taken from 2.9. The fraction is
    // cut toward zero, which makes -2.9 into -2 rather than -3.
    stat.SetAddValueByKey("hp", std::nan("")).SetAddValueByKey("hp", HUGE_VAL);
    EXPECT_EQ(stat.hp, 2);
    EXPECT_EQ(stat.attack_damage, -2);
    stat.ResetValue();
    EXPECT_EQ(stat.hp, 0);
}

TEST_F(StatTest, SomeKeysAddAndReadUnderOtherNames) {
    const struct {
        const char* Added;
        const char* Read;
        double Value;
    } cases[] = {
        {"HP", "hp", 0},
        {"", "", 0},
        {"evasion", "evasion", 7},
        {"passive_enhance_attck_damage_per", "passive_enhance_attck_damage_per", 0},
        {"transcend_dungeon_add_all_skill_level", "transcend_dugeon_add_all_skill_level", 0},
        {"transcend_dugeon_add_all_skill_level", "transcend_dugeon_add_all_skill_level", 7},
        {"dagger_buff_skill_cooltime_speed", "dagger_buff_skill_cooltime_speed", 0},
        {"transcend_dungeon_damage_reduction", "transcend_dungeon_damage_reduction", 0},
        {"transcend_dungeon_damage_reduction", "transcend_dungeon_buff_damage_deduction", 7}};
    // A new Stat per case keeps one key's 7 out of the next. An expected 0 means the 7 did not
    // arrive under the key being read; keys are case-sensitive, so HP never reaches hp.
    for (const auto& [added, read, value] : cases) {
        EXPECT_EQ(Stat().SetAddValueByKey(added, 7).GetStatValue(read), value)
            << added << " " << read;
    }
}

TEST_F(StatTest, ASumKeepsTheLargerCap) {
    Stat other;
    stat.transcend_dungeon_max_attack_speed_lock = stat.attack_speed = 30;
    other.transcend_dungeon_max_attack_speed_lock = other.attack_speed = 20;
    other.hp = BigInt::PowerOfTen(40) + 1;
    // Sum writes into its first argument. Plain stats add up (30 + 20 = 50), but the lock keeps
    // the larger 30. The last digit of 10^40 + 1 would be lost if hp passed through a double.
    Stat::Sum(stat, other);
    EXPECT_EQ(stat.transcend_dungeon_max_attack_speed_lock, 30);
    EXPECT_EQ(stat.attack_speed, 50);
    EXPECT_EQ(stat.hp, other.hp);
}

TEST_F(StatTest, ScreensSeeTotalsAndCaps) {
    stat.damage_reduction = 120;
    stat.costume_hp_per = stat.costume_hp_perper1 = 10;
    stat.costume_damage_increase = 0.5;
    stat.hp = 900;
    stat.add_armor_hp = 100;
    stat.hp_per = 50;
    stat.pvp_hp_multiply = 100;
    stat.hit = 100;
    stat.hit_per = stat.epic_hit_per = 100;

    // Layers multiply: 1.1 × 1.1 gives 121 percent. Shown hp is 900 doubled by the pvp 100
    // percent, without add_armor_hp or hp_per. The two hit percentages are added before use: 100 ×
    // (1 + 1 + 1) = 300, not 400.
    const std::pair<const char*, double> shown[] = {{"damage_reduction", 90},
                                                    {"costume_hp_per", 121},
                                                    {"costume_hp_perper1", 10},
                                                    {"costume_damage_increase", 0},
                                                    {"hp", 1800},
                                                    {"calculate_hit", 300},
                                                    // These two need a hero.
                                                    {"calculate_hp", 0},
                                                    {"calculate_attack_damage", 0}};
    for (const auto& [key, value] : shown) EXPECT_NEAR(stat.GetStatValue(key), value, 1e-9) << key;
}

TEST_F(StatTest, LayersShareTheLineOfTheirStat) {
    const std::string line = ToLocalizedString("costume_attack_speed_perper");
    EXPECT_EQ(Stat::GetStatName("costume_attack_speed_perper2", 5),
              Format(line, "<color=green>5</color>"));
    EXPECT_EQ(Stat::GetStatName("costume_attack_speed_perper2", Stat::WithoutValue),
              Format(line, ""));
}

TEST_F(StatTest, PowerWeighsTheStatsAndStopsAtTheEndOfNumbers) {
    EXPECT_EQ(Utils::GetHeroPower(), 0);

    stat.hp = 5000;
    stat.attack_damage = 25;
    stat.critical_rate = 10;
    stat.critical_power = 150;
    stat.attack_speed = 50;
    EXPECT_EQ(Utils::GetHeroPower(stat), 4145);
    stat.skill_damage = 140;
    EXPECT_EQ(Utils::GetHeroPower(stat), 8291);
    stat.hyper_attack_damage_per = 100;
    EXPECT_EQ(Utils::GetHeroPower(stat), 8332);

    // 10^400 does not fit in a double, whose limit is near 1.8 × 10^308. The power stops at that
    // limit instead of becoming infinity.
    stat.hp = BigInt::PowerOfTen(400);
    EXPECT_EQ(Utils::GetHeroPower(stat), BigInt::FromDouble(std::numeric_limits<double>::max()));
}

}  // namespace
}  // namespace game
