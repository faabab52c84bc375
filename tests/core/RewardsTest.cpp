#include "core/rewards/Rewards.h"

#include <set>

#include "CoreTest.h"
#include "playerdata/AddItem.h"
#include "playerdata/collection/CardUserData.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

using namespace Utils;
using RewardTexts = CoreTest;
using enum eItemType;

TEST_F(RewardTexts, NameTheirKindByTheFirstRuleThatFits) {
    const std::pair<const char*, eItemType> cases[] = {
        {"vip", vipPoint},
        {"Gold", none},
        {"", none},
        {"eqOverD", none},
        {"ticket_card", ticket_card},
        {"card_random_a_1", card},
        {"skill_exchange_a", skill_exchange_a},
        {"skill_a_random", skill},
        {"essence_piece", essence_piece},
        {"light_essence_random_a", light_essence},
        {"altar_EQMAT_BOW", altar_eqMat_bow},
        {"ALTAR_eqMat_bow", none},
        {"event_100_draw", event_draw},
        {"event_200_draw", event_200_draw},
        {"event_7_special_exchange", event_special_exchange},
        {"event_7_special_ticket", none},
        {"special_7_ticket", special_ticket}};
    for (const auto& [text, kind] : cases)
        EXPECT_EQ(ToName(ReplaceItemType(text)), ToName(kind)) << text;
}

TEST_F(RewardTexts, CarryIdsCountsAndKeys) {
    const struct {
        const char* Text;
        const char* Key;
        int Id;
        double Count;
        int Etc;
        int IsRandom;
    } cases[] = {
        {"gem", "minusCnt", 0, -7, 0, 0},          {"wing", "", 7, 1, 0, 0},
        {"equip_remove", "12", 0, 7, 12, 0},       {"equipment_40_select", "3", 40, 7, 3, 0},
        {"equipment_40_select", "-", 40, 7, 0, 0}, {"equipment_d_2_bow", "", 38, 7, 0, 0},
        {"skill_2_select", "", 2, 7, 0, 0},        {"pet_char_101", "", 101, 7, 0, 0},
        {"pet_char_random_a", "", 0, 7, 0, 1}};
    for (const auto& [text, key, id, count, etc, isRandom] : cases) {
        const RewardData reward = ReplaceRewardData(text, 7, key).value();
        EXPECT_EQ(std::tie(reward._id, reward._cnt, reward._etc, reward._isRandom),
                  std::tie(id, count, etc, isRandom))
            << text;
    }
    EXPECT_EQ(ReplaceRewardData("shop", 1, "pack_1")->_productKey, "pack_1");
    EXPECT_EQ(ReplaceRewardData("pet_char_random_a", 1)->_subText, "a");
    const WingEssenceSpecData& any =
        *ReplaceRewardData("light_essence_random_ss", 1)->_wingEssenceSpecData;
    EXPECT_EQ(Format("{0} {1} {2}", ToName(any.group_item_type), any.grade, any.essence_type),
              "light_essence SS random");
}

TEST_F(RewardTexts, BrokenOnesGiveNothingAndOneReport) {
    SignInAndLoad();
    for (const char* text :
         {"equipment", "equipment_9999_select", "equipment_x_select", "equipment_d_9_all",
          "equipment_d_1_hat", "card", "card_select_9999", "card_random_x_1", "skill_a",
          "skill_0_select", "essence", "essence_id_9999", "essence_random_x", "pet_char",
          "pet_char_9999", "pet_char_random_x", "pet_char_random_sss_60", "wing", "costume"}) {
        EXPECT_FALSE(ReplaceRewardData(text, 9999)) << text;
    }
    EXPECT_EQ(LogsOf("BugLog").size(), 1u);
}

TEST_F(RewardTexts, AKindThatNothingKeepsIsReportedWhenGranted) {
    SignInAndLoad();
    EXPECT_TRUE(KxUserData::AddItem(*ReplaceRewardData("add_exp_buff", 1)));
    EXPECT_TRUE(LogsOf("BugLog").empty());
    EXPECT_TRUE(KxUserData::AddItem(*ReplaceRewardData("skillDice", 1)));
    EXPECT_EQ(LogsOf("BugLog").size(), 1u);
}

TEST_F(RewardTexts, RandomOnesAreDrawnAnewFromAllThatFit) {
    LoadTable<CardSpecData>(
        "Card", {{"rNo", "grade", "star"}, {"1", "a", "1"}, {"2", "a", "2"}, {"3", "b", "1"}});
    const auto drawn = [](const char* text, auto describe) {
        RewardData offer = ReplaceRewardData(text, 2).value();
        offer._dungeonRewardRandPer = 30;
        std::set<decltype(describe(offer))> seen;
        for (int i = 0; i < 100; ++i) {
            const RewardData reward = RandomRewardDataConvert(offer);
            EXPECT_TRUE(reward._isRandom == 0 && reward._cnt == 2 &&
                        reward._dungeonRewardRandPer == 30);
            seen.insert(describe(reward));
        }
        return seen;
    };
    EXPECT_EQ(drawn("equipment_d_1_all", [](auto& r) { return r._id; }),
              (std::set{1, 37, 73, 109}));
    EXPECT_EQ(drawn("skill_a_bow", [](auto& r) { return r._skillSpecData->weapon_type; }),
              std::set<std::string>{"bow"});
    EXPECT_EQ(drawn("card_random_a_2", [](auto& r) { return r._cardUserData; }),
              std::set{&KxUserData::GetCard(2)});
    EXPECT_EQ(drawn("eqMatSSS_random", [](auto& r) { return r._itemType; }),
              (std::set<std::string>{"eqMatSSS_1", "eqMatSSS_2", "eqMatSSS_3", "eqMatSSS_4"}));
}

TEST_F(RewardTexts, AnIndexWithoutWeightIsNeverDrawn) {
    const int weights[] = {0, 1, 0, 3};
    int counts[4] = {};
    for (int i = 0; i < 4000; ++i) ++counts[GetRandomIdx(weights)];
    EXPECT_EQ(counts[0] + counts[2], 0);
    EXPECT_NEAR(counts[1], 1000, 100);
    EXPECT_EQ(GetRandomIdx({}), 0);
}

}  // namespace
}  // namespace game
