#include "CoreTest.h"
#include "core/online/MyGuildData.h"
#include "core/online/RankItemData.h"
#include "core/rules/ArenaRules.h"
#include "core/rules/Country.h"
#include "core/rules/DungeonRules.h"
#include "core/rules/PlayRules.h"
#include "core/text/Names.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "tables/collection/TitleTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/VipTables.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

using namespace Utils;
using Rules = CoreTest;

TEST_F(Rules, ALevelOpensWhenReachedAndAMissionWhenLeftBehind) {
    using enum eButtonUnlockType;
    LoadTable<ContentsUnlockSpecData>("ContentsUnlock",
                                      {{"button", "unlock_codition", "unlock_codition_cnt"},
                                       {"slot_skill_1", "hero_level", "5"},
                                       {"slot_skill_2", "mission", "5"},
                                       {"slot_skill_3", "None", "0"}});
    for (const auto& [progress, slots] : {std::pair{4, 0}, {5, 1}, {6, 2}}) {
        KxUserData::Mine().Profile()._level = KxUserData::GetMission()._missionLv = progress;
        EXPECT_EQ(IsContentLock(slot_skill_1), slots < 1);
        EXPECT_EQ(IsContentLock(slot_skill_2), slots < 2);
        EXPECT_EQ(GetMaxSkillSlot(), slots);
    }
    EXPECT_FALSE(IsContentLock(slot_skill_3) || IsContentLock(btn_pvp));
}

TEST_F(Rules, AMissingVipBuffAddsNothing) {
    LoadTable<VipSpecData>(
        "Vip", {{"level", "buff_type_01", "buff_value_01", "buff_type_02", "buff_value_02"},
                {"1", "gold_add_key", "2", "add_item_per", "5"},
                {"2", "card_add_key", "1", "add_game_speed", "50"}});
    SetOptions({{"hero_item_drop_per", 20}});
    EXPECT_EQ(GetDungeonAdsMaxCnt(eStageType::DungeonGold), 4);
    EXPECT_EQ(GetDungeonAdsMaxCnt(eStageType::DungeonCard), 2);
    EXPECT_EQ(GetDungeonAdsMaxCnt(eStageType::DungeonTranscend), 1);
    EXPECT_DOUBLE_EQ(GetItemDropPer(), 0.25);
    EXPECT_EQ(GetTrainingDiscountPer(), 0);
    EXPECT_EQ(GetAddGameSpeed(), 1);
    KxUserData::Mine().Profile()._vipLv = GetVipUnlockLevel(eVipBuffType::add_game_speed);
    EXPECT_FLOAT_EQ(GetAddGameSpeed(), 1.5f);
}

TEST_F(Rules, PresetsCoolDownInGameTime) {
    SetTexts({{"preset_cool_desc", "wait {0}"}});
    EXPECT_TRUE(IsCanPresetChange());
    Run(1.5);
    Token pause = Time::Pause();
    Run(10);
    EXPECT_FALSE(IsCanPresetChange());
    EXPECT_EQ(Alerts, Lines{"wait 3.0"});
    pause.Release();
    Run(3.125);
    EXPECT_TRUE(IsCanPresetChange());
}

TEST_F(Rules, ATierBeginsAtItsScore) {
    for (int tier = 1; tier <= 30; ++tier)
        SetOptions({{Format("pvp_tier_need_score_{0}", ToName(eTier{tier})), tier * 100.0}});
    EXPECT_EQ(GetPVPTier(99), eTier::none);
    EXPECT_EQ(GetPVPTier(GetNeedTierScore(eTier::gold3)), eTier::gold3);
    EXPECT_EQ(GetPVPTier(1e9), eTier::challenger1);
}

TEST_F(Rules, OpponentsAreDrawnByWeightOrElseEvenly) {
    std::vector<RankItemData> rows(2);
    const auto shareOfFirst = [&] {
        int count = 0;
        for (int i = 0; i < 2000; ++i) count += GetPvpLevelPointToTarget(rows) == &rows[0];
        return count / 2000.0;
    };
    EXPECT_NEAR(shareOfFirst(), 0.5, 0.05);
    rows[1].levelPoint = 4;
    EXPECT_NEAR(shareOfFirst(), 0.1, 0.03);
    EXPECT_FALSE(GetPvpLevelPointToTarget({}));
}

TEST_F(Rules, GuildDungeonsTakeTurns) {
    using enum eStageType;
    SetOptions({{"guild_dungeon_rotation", 0, "GuildDungeonEnhance#10#nonsense#GuildDungeonBuff"}});
    for (const auto& [week, dungeon] : {std::pair{4, GuildDungeonEnhance},
                                        {1, GuildDungeonActive},
                                        {2, None},
                                        {-1, GuildDungeonBuff}}) {
        EXPECT_EQ(GetGuildDungeonWeekType(week), dungeon) << week;
    }
    EXPECT_EQ(GetGuildDungeonTotalWeakDamageBonusMul(), 0);
    MyGuildData::Get().Position = GuildPosition::member;
    MyGuildData::Get().DungeonAllWeakMul = 2;
    EXPECT_EQ(GetGuildDungeonTotalWeakDamageBonusMul(), 2);
}

TEST_F(Rules, KillsBeyondAllWavesShowTheLast) {
    LoadTable<DungeonRewardSpecData>("DungeonReward",
                                     {{"dungeon_type", "need_power", "weakness_type"},
                                      {"DungeonTranscend", "10", "None"},
                                      {"DungeonTranscend", "20", "None"},
                                      {"DungeonTranscend", "30", "None"}});
    for (const auto& [kills, wave] : {std::pair{9, 1}, {10, 2}, {29, 2}, {30, 3}, {999, 3}}) {
        EXPECT_EQ(ToTranscendDungeonWave(kills), wave) << kills;
    }
}

TEST_F(Rules, APlaceDecidesTheCountryGroupBeforeTheLanguage) {
    Device::SetSystemLanguage(eSystemLanguage::Portuguese);
    const char* const places[][2] = {
        {"Republic of Korea", "KR"}, {"United States", "US"}, {"Portugal", "RU"}};
    for (const auto& [place, group] : places) EXPECT_EQ(GetCountryCodeOfPlace(place), group);
    EXPECT_EQ(GetIsoCurrencyCode(), "Portuguese");
    EXPECT_EQ(GetCountryCode("twd"), "CN");
    EXPECT_EQ(GetCountryCode("EUR"), "SA");
}

TEST_F(Rules, TitlesTakeTheColourOfTheirGrade) {
    LoadTable<TitleSpecData>(
        "Title", {{"rNo", "title_key", "grade"}, {"1", "Owl", "sss"}, {"2", "Lark", "sss_1"}});
    EXPECT_EQ(GetTitleName(1, true, true), "<color=#FF534F>[Owl]</color>\n");
    EXPECT_EQ(GetTitleName(2, false, false), "<color=#FFFFFF>Lark</color>");
    EXPECT_EQ(GetTitleName(3, true, true), "");
}

}  // namespace
}  // namespace game
