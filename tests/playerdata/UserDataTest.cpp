/*
 * Puts JSON into player records and reads it back, to check what is kept, repaired, bounded or
 * refused. LoadPlayer fills the player's own record behind Mine(), DecodeSave and DecodeArena
 * return separate ones, and UserDataEntity::OfOpponent builds another player's from a compressed
 * text. ToJson is the common yardstick: equal texts before and after mean that nothing was lost or
 * touched. Some tests set gameState.StageType, which decides the preset that a look-up uses.
 */
#include <cmath>

#include "GameTest.h"
#include "core/enums/GearEnums.h"
#include "core/enums/ItemType.h"
#include "core/enums/StageType.h"
#include "core/enums/SummonType.h"
#include "core/text/SaveText.h"
#include "engine/base/Codecs.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/JsonValue.h"
#include "game/GameState.h"
#include "playerdata/PlayerRecords.h"
#include "tables/collection/SummonTables.h"

namespace game {
namespace {

using namespace KxUserData;
using UserDataTest = GameTest;

// The same document, with one more member in each object.
JsonValue WithNews(const JsonValue& value) {
    // Lists and objects are rebuilt from the inside out, while plain values return as they are.
    // Existing members keep their order and the new ones go last, which matters because the test
    // compares whole texts.
    if (value.Kind() == JsonValue::eKind::List) {
        JsonValue list = JsonValue::List();
        for (const JsonValue& element : value.Elements()) list.Add(WithNews(element));
        return list;
    }
    if (value.Kind() != JsonValue::eKind::Object) return value;
    JsonValue object = JsonValue::Object();
    for (const auto& member : value.Members()) object.Set(member.Key, WithNews(member.Value));
    // The quotes in the key and the brace inside the string catch a reader that copies keys
    // without escaping them or finds the end of an unknown value by counting brackets.
    object.Set("new \"one\"", JsonValue::Parse(R"({"a":[1,"}"]})"));
    object.Set("_newer", 2);
    return object;
}

TEST_F(UserDataTest, MembersOfALaterVersionSurviveAtEveryDepth) {
    // An empty list would give WithNews no object to extend, so each nested list gets an element
    // before the record is written.
    Mine().Pets()._inventory.emplace_back()._diceStats.resize(1);
    Mine().Wing()._essenceInvenList.emplace_back()._optionList.resize(1);
    GetLocalPosts().emplace_back().items.resize(1);
    const std::string save = WithNews(JsonValue::Parse(ToJson(Mine().Data()))).ToJson();
    EXPECT_EQ(ToJson(*DecodeSave(Utils::CompressString(save))), save);
    const std::string arena = WithNews(JsonValue::Parse(ToJson(Mine().Arena()))).ToJson();
    EXPECT_EQ(ToJson(*DecodeArena(arena)), arena);
}

TEST_F(UserDataTest, AnOldRecordIsBroughtIntoShape) {
    // Each value is out of shape in its own way. Stage 57 lifts the best stage from 40, three
    // summon levels are filled up to five with 1, preset 99 becomes 4, and the seventh pet is cut.
    // The essences name no kind, so their place decides: the first is the dagger's 5 and the third
    // the bow's 7. NaN and -Infinity must not stop the reading.
    LoadPlayer(R"({"_presetIdx":99,"_monsterKillCnt":NaN,
        "_profile":{"_stage":57,"_bestStage":40,"_summonLv":[4,5,6],"_exp":-Infinity},
        "_currency":{"_altarEssenceList":[{"_cnt":5},{"_cnt":0},{"_cnt":7}]},
        "_keyValue":{"_list":[{"key":"x","valueInt":1},{"key":"x","valueInt":2}]},
        "_petUserData":{"_equipPetData":[{"_petIds":[1,2,3,4,5,6,7]}]}})");
    EXPECT_EQ(GetBestStage(), 57);
    EXPECT_EQ(Mine().Profile()._summonLv, (std::vector{4, 5, 6, 1, 1}));
    EXPECT_EQ(Mine().GetPresetIdx(), 4);
    EXPECT_EQ(Mine().Currency().GetAltarEssenceAmount(eItemType::altar_eqMat_dagger), 5);
    EXPECT_EQ(Mine().Currency().GetAltarEssenceAmount(eItemType::altar_eqMat_bow), 7);
    EXPECT_EQ(Mine().Pets().GetPetEquipData(0)._petIds, (PetSlots{1, 2, 3, 4, 5, 6}));
    // Of the two entries for "x" the first wins. Asking for the absent "y" stores its default of
    // 7, so the later default of 9 has no effect.
    EXPECT_EQ(GetKeyValue("x", 9).valueInt, 1);
    EXPECT_EQ(GetKeyValue("y", 7).valueInt, 7);
    EXPECT_EQ(GetKeyValue("y", 9).valueInt, 7);

    // A number that JSON cannot express must still give a save that can be decoded.
    Mine().Data()._monsterKillCnt = NAN;
    EXPECT_TRUE(DecodeSave(GetUserDataString()));
}

TEST_F(UserDataTest, RolledOptionsFollowTheirStats) {
    // The saved options hold a stat name but no value, so a value above 0 shows that the name led
    // to one. Decoding also renames a stat, as the last check shows.
    const auto save = DecodeSave(Utils::CompressString(R"({
        "_wing":{"_essenceInvenList":[{"_essenceId":401,"_optionList":[
            {"_statName":"hyper_skill_damage"},{"_statName":"ultra_skill_damage"},
            {"_statName":"hyper_hit_per"},
            {"_statName":"ultra_critical_damage"},{"_statName":"ultra_damage_increase"}]}]},
        "_petUserData":{"_inventory":[{"_diceStats3":[{"_stat":"fighting_skill_damage"}]}]}})"));
    for (const auto& option : save->_wing._essenceInvenList[0]._optionList) {
        EXPECT_GT(option.GetStatValue("D"), 0) << option._statName;
    }
    EXPECT_EQ(save->_petUserData._inventory.front()._diceStats3[0]._stat,
              "fighting_active_skill_damage");
}

TEST_F(UserDataTest, HostileTextsAreNoRecords) {
    // One "{}" and 600,000 more make a list of about 1.8 million characters, which is tiny once
    // compressed.
    std::string endless = R"({"_localPost":[{})";
    for (int i = 0; i < 600'000; ++i) endless += ",{}";
    // In turn: no text, null, a list in place of the record, a number in place of an object, the
    // endless list, 5,000 open brackets, which could exhaust a recursive reader's stack, and a
    // single string of 9 MiB.
    for (const std::string& json : Lines{"", "null", "[]", R"({"_profile":3})", endless + "]}",
                                         "{\"a\":" + std::string(5000, '['),
                                         "{\"a\":\"" + std::string(9 << 20, 'x') + "\"}"}) {
        EXPECT_FALSE(UserDataEntity::OfOpponent(Utils::CompressString(json), ""))
            << json.substr(0, 20);
    }
}

TEST_F(UserDataTest, AnOpponentIsCheckedOnceAndReadWithoutATrace) {
    const std::string mine = ToJson(Mine().Data());
    // Good and bad values stand side by side. Preset -7 becomes 0 and weapon type 9 the dagger,
    // while the arena's own weapon type 1 stays the bow. Equipment 99999 and costume 99 are
    // unknown, so their places read as empty without spoiling the valid dagger and costume beside
    // them.
    const auto opponent = UserDataEntity::OfOpponent(
        Utils::CompressString(R"({"_pvpPresetIdx":-7,"_weaponType":9,"_pvp":{"_lastWeaponType":1},
            "_equipments":{"_list":[{"_equipId":2,"_level":3},{"_equipId":99999,"_level":1}],
                           "_equipList":[{"_eqDaggerId":2,"_eqBowId":99999}]},
            "_costume":{"_daggerPreset":[{"_equipId":1},{"_presetIdx":1,"_equipId":99}]}})"),
        "");
    ASSERT_TRUE(opponent);
    EXPECT_EQ(opponent->GetPVPPresetIdx(), 0);
    EXPECT_EQ(opponent->GetWeaponType(), eWeaponType::dagger);
    EXPECT_EQ(opponent->GetPvpWeaponType(), eWeaponType::bow);
    EXPECT_EQ(opponent->GetEquippedWeapon(eWeaponType::dagger)->_level, 3);
    EXPECT_FALSE(opponent->GetEquippedWeapon(eWeaponType::bow));
    EXPECT_EQ(opponent->GetEquipCostumeId(eWeaponType::dagger, 0), 1);
    EXPECT_EQ(opponent->GetEquipCostumeId(eWeaponType::dagger, 1), 0);
    EXPECT_FALSE(opponent->IsOnPVPItem(1));
    EXPECT_TRUE(opponent->KeyValues()._list.empty());
    // Building and reading the opponent must not have written into the player's own record.
    EXPECT_EQ(ToJson(Mine().Data()), mine);
}

TEST_F(UserDataTest, NoLookUpChangesAnOpponentOrDrawsANumber) {
    const auto opponent = UserDataEntity::OfOpponent(
        Utils::CompressString(R"({"_pvpPresetIdx":2,"_mastery":{"_list":[{"_id":1,"_level":2}]},
            "_equipments":{"_list":[{"_equipId":2,"_level":3}],"_eqDaggerId":2},
            "_skills":{"_list":[{"_skillId":1,"_level":1}]}})"),
        "");
    ASSERT_TRUE(opponent);
    UserDataEntity& him = *opponent;
    const auto all = [&] { return ToJson(him.Data()) + ToJson(him.Arena()) + ToJson(him.Guild()); };
    const std::string before = all();
    // The first draw after seeding is remembered and the seed set again. The last check gets the
    // same number only if no look-up in between has drawn one.
    Random::SetSeed(3);
    const int draw = Random::Range(0, 1 << 30);
    Random::SetSeed(3);

    EXPECT_EQ(him.GetMastery(1)._level, 2);
    // In this mode the look-ups use arena preset 2, which the text never describes. The dagger is
    // named only by the plain _eqDaggerId and must be found all the same.
    gameState.StageType = eStageType::Pvp;
    EXPECT_TRUE(him.GetEquippedWeapon(eWeaponType::dagger)->GetDiceStat().empty());
    EXPECT_TRUE(him.GetSkill(1).GetSkillRuneList().empty());
    EXPECT_EQ(him.GetSkill(2)._level, 0);
    EXPECT_TRUE(him.GetCostume(CostumeUserData::DefaultBowId)->_isHave);
    EXPECT_EQ(him.GetKeyValue("missing", 7).valueInt, 7);
    // The results are dropped because only side effects matter here. A look-up that adds a default
    // entry for something the record lacks would show in the comparison of all three texts below.
    him.GetEquipSkills(eSkillType::bow);
    him.GetEquipCards();
    him.GetMastery(1);
    him.GetWingEquipId();
    him.GetMyCostumeSpecData(eWeaponType::bow);
    him.GetPvpSkillPresetData();
    him.Card().GetCardUserData(40);
    him.Wing().GetWingUserData(1);
    him.Crystal().GetCrystalUserData(1);
    him.Quest()._questValueDatas.GetQuestValueData(1);
    him.Title().GetProgressData({});
    him.Dungeon().GetDungeonRecordData(eStageType::DungeonGold);
    him.Guild().GetRuneUserData({});
    EXPECT_EQ(all(), before);
    EXPECT_EQ(Random::Range(0, 1 << 30), draw);
}

TEST_F(UserDataTest, TheCountsAndTextsOfAnOpponentAreBounded) {
    UserData hostile;
    hostile._profile._level = std::numeric_limits<int>::max();
    // As JSON, 20,000 titles need at least two characters each, so a text below 20,000 proves that
    // the list was cut.
    hostile._titleUserData._haveTitleList.assign(20'000, 1);
    // This character takes three bytes in UTF-8, so a cut at an arbitrary byte could split one.
    // The IsUtf8 check below demands a cut between characters.
    for (int i = 0; i < 20'000; ++i) hostile._isoCurrencyCodeNew2 += "해";
    const auto opponent = UserDataEntity::OfOpponent(Utils::CompressString(ToJson(hostile)), "");
    ASSERT_TRUE(opponent);
    EXPECT_LT(opponent->GetHeroLevel(), std::numeric_limits<int>::max());
    EXPECT_LT(ToJson(opponent->Data()).size(), 20'000u);
    EXPECT_TRUE(IsUtf8(opponent->Data()._isoCurrencyCodeNew2));
}

TEST_F(UserDataTest, TheViewFollowsModeStarsAndDefaults) {
    LoadPlayer(R"({"_presetIdx":1,"_pvpPresetIdx":2,"_guildDungeonPresetIdx":3,
        "_equipments":{"_list":[{"_equipId":26,"_level":1},{"_equipId":28,"_level":1}]}})");
    using enum eStageType;
    // The first three modes have a preset index of their own; PvpPet has none and falls back to
    // the plain index, 1.
    for (const auto& [mode, preset] :
         {std::pair{Stage, 1}, {Pvp, 2}, {GuildDungeonBuff, 3}, {PvpPet, 1}}) {
        gameState.StageType = mode;
        EXPECT_EQ(Mine().GetPresetIdx(), preset) << ToName(mode);
    }
    // The record holds 26 and 28. Asked for 25 with true, the look-up answers with 28, while 29,
    // which is not owned, answers as itself.
    EXPECT_EQ(Mine().GetEquipmentUserData(25, true)->_equipId, 28);
    EXPECT_EQ(Mine().GetEquipmentUserData(29, true)->_equipId, 29);
    EXPECT_EQ(Mine().GetEquipCostumeId(eWeaponType::bow), 1000);
    EXPECT_EQ(Mine().GetEquipCostumeId(eWeaponType::dagger), 0);
}

TEST_F(UserDataTest, SummonExperienceClimbsLevelsAndThenCountsLaps) {
    LoadTable<SummonPercentSpecData>("SummonPercent", {{"rNo", "type", "level"},
                                                       {"1", "card", "1"},
                                                       {"2", "card", "2"},
                                                       {"3", "card", "3"},
                                                       {"4", "skill", "1"}});
    LoadTable<SummonRewardSpecData>("SummonReward", {{"rNo", "type", "level", "need_exp"},
                                                     {"1", "card", "1", "10"},
                                                     {"2", "card", "2", "20"},
                                                     {"3", "card", "3", "30"},
                                                     {"4", "skill", "1", "0"}});
    ProfileUserData& profile = Mine().Profile();
    // Level 1 takes 10 and level 2 takes 20, so 35 reaches level 3 with 5 left of the 30 needed
    // there.
    profile.AddSuumonExp(eSummonType::card, 35);
    EXPECT_EQ(profile.GetSummonLevel(eSummonType::card), 3);
    EXPECT_EQ(profile.GetSummonExpText(eSummonType::card), "5/30");
    // Now 5 + 60 = 65 holds two laps of 30 at the last level. With one reward taken at levels 1
    // and 3, the counts must read 0, 1 and 2.
    profile.AddSuumonExp(eSummonType::card, 60);
    for (const int reward : {1, 3}) profile.SetSummonReward(eSummonType::card, reward);
    EXPECT_EQ(profile.GetSummonRewardedCnt(eSummonType::card, 1), 0);
    EXPECT_EQ(profile.GetSummonRewardedCnt(eSummonType::card, 2), 1);
    EXPECT_EQ(profile.GetSummonRewardedCnt(eSummonType::card, 3), 2);

    // Skill needs 0 experience, so a loop that climbs by subtracting the need would never end, and
    // altar has no rows at all. Both must stay at level 1.
    for (const eSummonType broken : {eSummonType::skill, eSummonType::altar}) {
        profile.AddSuumonExp(broken, 5);
        EXPECT_EQ(profile.GetSummonLevel(broken), 1);
    }
}

TEST_F(UserDataTest, TheFirstPurchaseBonusReturnsOnceForEachDate) {
    ProfileUserData& profile = Mine().Profile();
    EXPECT_TRUE(profile.IsFirstBuyProduct("gems"));
    for (const char* date : {"2026-01-01 00:00:00", "2027-01-01 00:00:00"}) {
        // The product is marked as bought before the date changes, so only the new date can bring
        // the bonus back. After the second purchase the same date must not do so again.
        profile.BuyProduct("gems").isFirstPayment = 1;
        SetOptions({{"firstpayment_reset_date", 0, date}});
        EXPECT_TRUE(profile.IsFirstBuyProduct("gems"));
        profile.BuyProduct("gems").isFirstPayment = 1;
        EXPECT_FALSE(profile.IsFirstBuyProduct("gems"));
    }
}

}  // namespace
}  // namespace game
