/*
 * Checks how a reward ends up in the player's record: as a counter, a mail, a pet, a piece of
 * equipment or the contents of a shop product. Simple kinds go in through AddItem with nothing but
 * their text, as a mail would send them, while Utils::ReplaceRewardData first turns a text into a
 * reward with its details. Grant returns the lines to show, which have to match what was really
 * added. Amounts that are broken, too large or without a target must leave the record as it was.
 */
#include "playerdata/AddItem.h"

#include <climits>
#include <cmath>

#include "GameTest.h"
#include "core/enums/StageType.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "engine/data/Json.h"
#include "engine/dev/Commands.h"
#include "game/GameState.h"
#include "playerdata/PlayerRecords.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/live/EventTables.h"

namespace game {
namespace {

using namespace KxUserData;

class AddItemTest : public GameTest {
protected:
    // With the text alone, as mails give it.
    static bool Add(const std::string& itemType, double count) {
        RewardData reward;
        reward._itemType = itemType;
        reward._cnt = count;
        return AddItem(reward);
    }

    // The first saved field of that name, in the three records.
    static double Saved(const std::string& field) {
        const std::string json =
            ToJson(Mine().Arena()) + ToJson(Mine().Guild()) + ToJson(Mine().Data());
        // Skips the name, its two quotes and the colon: "_gold" has 5 letters, so the number
        // begins 8 characters after the match. The quotes keep _dice from matching a longer name,
        // and stod stops at the first character that is no part of a number.
        return std::stod(json.substr(json.find('"' + field + "\":") + field.size() + 3));
    }
};

TEST_F(AddItemTest, EachKindReachesItsCounterInItsForm) {
    // The same 3.5 shows three ways of counting: kept as it is, rounded to 4, or cut to 3.
    constexpr double Count = 3.5, Whole = 4, Truncated = 3;
    const struct {
        const char *Kind, *Field;
        double Gain;
    } cases[] = {
        {"gold", "_gold", Count},
        {"gem", "_gem", Whole},
        {"dice", "_dice", Count},
        {"eqStone", "_equipStone", Count},
        {"eqOverStone", "_equipOverStone", Whole},
        {"masteryPoint", "_allPoint", Whole},
        {"ticketSpin", "_spinTicket", Whole},
        {"nick_change", "_nick_change_ticket", Truncated},
        {"equipChangeCurrency", "_equipChangeCurrency", Truncated},
        {"ticket_crystal", "_ticketDungeonCrystal", Whole},
        {"ticket_gold", "_ticketDungeonGold", Whole},
        {"ticket_eq", "_ticketDungeonEq", Whole},
        {"ticket_card", "_ticketDungeonCard", Whole},
        {"ticket_skill", "_ticketDungeonSkill", Whole},
        {"ticket_trans", "_ticketTranscendDungeon", Whole},
        {"ticket_pvp", "_ticketPVP", Whole},
        {"ticket_pvp_pet", "_ticketPVPPet", Whole},
        {"pvp_score", "_myPVPScore", Truncated},
        {"pvp_pet_score", "_score", Truncated},
        {"pvp_exchange", "_pvpExchangeCurrency", Whole},
        {"pvp_pet_exchange", "_pvpPetExchangeCurrency", Whole},
        {"cardVoucherSSS", "_cardVoucherSSS", Whole},
        {"essence_piece", "_essencePiece", Count},
        {"guild_dungeon_exchange", "_guildExchangeCurrency", Count},
        {"guild_buff_core_rune_piece", "_guildCoreRunePiece", Count},
        {"pet_levelup_mat_water", "_petLevelUpMatWater", Count},
        {"pet_summon_ticket", "_petSummonTicket", Whole},
        {"boost_ticket_2", "_boostTicket2Cnt", Whole},
        {"trans_upgrade_mat", "_transUpgradeMatCnt", Whole},
    };
    // These modes hand out their first tickets along with the first gain. Doing it beforehand
    // keeps them out of the difference measured below.
    for (const eStageType mode : {eStageType::PvpPet, eStageType::DungeonTranscend})
        GrantFirstTickets(mode);
    for (const auto& c : cases) {
        // A difference is checked and not a total, so it does not matter what the player starts
        // with.
        const double before = Saved(c.Field);
        EXPECT_TRUE(Add(c.Kind, Count));
        EXPECT_EQ(Saved(c.Field) - before, c.Gain) << c.Kind;
    }
    // The number at the end of the kind chooses which of the SSS materials is counted.
    Add("eqMatSSS_4", 2);
    EXPECT_EQ(Mine().Currency().GetEquipMaterialSSSCnt(4), 2);
}

TEST_F(AddItemTest, ATicketForAModeThatIsStillShutComesOnTopOfTheFirstOnes) {
    SetOptions({{"pvp_pet_free_ticket", 5}, {"transcendence_dungeon_ticket", 2}});
    Add("ticket_pvp_pet", 1);
    Add("ticket_trans", 1);
    // The five first tickets and the new one. Were the gain to count as the start, the player
    // would lose the free ones.
    EXPECT_EQ(GetTicketCnt(eStageType::PvpPet), 6);
    EXPECT_EQ(GetTicketCnt(eStageType::DungeonTranscend), 3);
}

TEST_F(AddItemTest, CountersNeitherWrapNorTakeWhatIsNoNumber) {
    // 10.5 becomes 10 while 3.5 became 4 above, because halves are rounded to the even number. 3e9
    // does not fit an int and adds nothing, and neither does NAN.
    for (const double count : {10.5, 3e9, double{NAN}}) Add("gem", count);
    EXPECT_EQ(GetGem(), 10);
    AddGem(INT_MAX, "test");
    // 10 + INT_MAX would wrap to a negative number, so the counter stops at the top.
    EXPECT_EQ(GetGem(), INT_MAX);

    // One NAN or INFINITY in the sum would stay there for good, so such amounts are passed over
    // and 20 is left.
    for (const double amount : {20.0, double{NAN}, double{INFINITY}}) AddGold(amount);
    UseGold(NAN);
    EXPECT_EQ(GetGold(), 20);
    // Spending more than there is ends at 0 and leaves no debt.
    UseGold(30);
    EXPECT_EQ(GetGold(), 0);
    AddGold(-100);
    AddGold(50);
    // A negative gain does go below zero, and the 50 after it does not lift the sum: it stays at
    // -100 and does not become -50.
    EXPECT_EQ(GetGold(), -100);
}

TEST_F(AddItemTest, WhatNamesNothingChangesNothing) {
    SetOptions({{"backend_log", 1}});
    gameState.OfflineRewardInPost.Add(nullptr, [this](double) { Log.push_back("offline"); });
    const std::string before = ToJson(Mine().Data());
    // Kinds that need more than their text, such as which skill or card, and one that does not
    // exist. They count as handled, yet the record stays the same to the letter.
    for (const char* kind : {"nonsense", "skill", "card", "essence", "guild_exp", "skillDice",
                             "offline_reward_1_hour"}) {
        EXPECT_TRUE(Add(kind, 1)) << kind;
    }
    EXPECT_EQ(ToJson(Mine().Data()), before);
    EXPECT_EQ(Log, Lines());
    // The same text works once it is replaced by a full reward, and it reaches the listener
    // exactly once.
    AddItem(*Utils::ReplaceRewardData("offline_reward_1_hour", 1));
    EXPECT_EQ(Log, Lines{"offline"});
}

TEST_F(AddItemTest, VouchersAreMails) {
    Add("equipment_sss_exchange", 4);
    Add("skill_exchange_a", 2);
    // Four mails for the equipment, one a piece, but a single mail for the skill that carries the
    // amount of 2.
    EXPECT_EQ(GetLocalPosts().size(), 5u);
    EXPECT_EQ(GetLocalPosts().back().items.at(0).itemCount, 2);
    // Negative counts take mails back. Together the two calls bring five down to two, although -2
    // and -5 add up to more than five, so the counts are not simply subtracted.
    Add("equipment_sss_exchange", -2);
    Add("equip_exchange_remove", -5);
    EXPECT_EQ(GetLocalPosts().size(), 2u);
    EXPECT_EQ(Alerts.size(), 2u);
}

TEST_F(AddItemTest, PetsShareAnEntryAcrossStarsAndARandomOneIsSettled) {
    // A small table in which ids 2 and 3 are two stars of one S pet and id 1 is the same owl in
    // grade A.
    LoadTable<PetSpecData>("Pet", {{"pet_id", "pet_key", "grade", "star", "need_upgrade_count",
                                    "atk_target", "skill_target", "hp", "atk"},
                                   {"1", "owl", "a", "0", "0", "near", "near", "1", "1"},
                                   {"2", "owl", "s", "1", "3", "near", "near", "1", "1"},
                                   {"3", "owl", "s", "2", "3", "near", "near", "1", "1"}});
    PetUserData& pets = Mine().Pets();
    pets.AddPet(3, 2);
    pets.AddPet(2, 1);
    pets.AddPet(99, 1);
    ASSERT_EQ(pets._inventory.size(), 1u);
    // Asking for star 2 gives the entry under the id of star 1. Three copies came in, one of them
    // is the pet itself and two are spares, which is one short of the 3 that the next star needs.
    // Id 99 has no row and leaves no entry.
    EXPECT_EQ(pets.GetPet(3)->_petId, 2);
    EXPECT_EQ(pets.GetPet(3)->_count, 2);
    EXPECT_FALSE(pets.CanMergeAndNoti());

    RewardData reward;
    reward._eItemType = eItemType::pet_char;
    // A grade in place of an id asks for a random pet of that grade, and here id 1 is the only
    // one.
    reward._subText = "a";
    reward._cnt = 4;
    AddItem(reward);
    // The choice is written back into the reward and the grade is cleared, so whoever shows or
    // adds it later does not draw again. Four copies leave the three spares that a merge needs.
    EXPECT_EQ(reward._id, 1);
    EXPECT_EQ(reward._subText, "");
    EXPECT_TRUE(pets.CanMergeAndNoti());

    // 2 and 3 are the same pet, so both slots are emptied. 1 is another grade with its own entry
    // and keeps its place.
    pets._equipPetData[0]._petIds = {2, 1, 3};
    pets.CheckEquipedSamePet();
    EXPECT_EQ(pets.GetPetEquipData()._petIds, (PetSlots{0, 1}));
}

TEST_F(AddItemTest, WhatIsShownIsWhatCame) {
    const int room = 10;
    // Fills the essences up to 10 below the limit, so that the 35 that follow are cut to 10 and
    // the last one brings no line at all.
    Grant({*Utils::ReplaceRewardData("essence_random_b",
                                     Utils::GetWingEssenceInventorySize() - room)});
    const std::vector<RewardData> essences =
        Grant({*Utils::ReplaceRewardData("essence_random_b", 35)});
    ASSERT_EQ(essences.size(), 1U);
    EXPECT_EQ(essences.front()._cnt, room);
    EXPECT_TRUE(Grant({*Utils::ReplaceRewardData("essence_random_b", 1)}).empty());

    std::map<int, double> shown;
    // A pet may come on more than one line, so the counts are added up by id before they are
    // compared.
    for (const RewardData& line : Grant({*Utils::ReplaceRewardData("pet_char_random_c", 30)}))
        shown[line._id] += line._cnt;
    EXPECT_GT(shown.size(), 1U);
    // The first copy is the pet itself and not a spare, hence the 1.
    for (const auto& [pet, count] : shown) EXPECT_EQ(Mine().Pets().FindPet(pet)->_count + 1, count);

    RewardData pack;
    pack._eItemType = eItemType::shop;
    pack._productKey = "pack_day_skill";
    double copies = 0;
    for (const RewardData& line : Grant({pack})) {
        // The pack may hold other goods too. What matters is that the skills on show are the ones
        // that were drawn into the record.
        if (line._eItemType != eItemType::skill) continue;
        copies += line._cnt;
        EXPECT_TRUE(Mine().Skills()._list.Find(line._skillSpecData->rNo));
    }
    EXPECT_EQ(copies, 2);
}

TEST_F(AddItemTest, ADeveloperCanGive) {
    Routines::Start(Commands::Run("give gem 500; give equipment_12_select 2"));
    // The commands run as a routine, so they need some time to pass before their gifts can be
    // seen.
    Run(1);
    EXPECT_EQ(GetGem(), 500);
    // Two pieces were given and one is the equipment itself, so one spare is counted.
    EXPECT_EQ(Mine().GetEquipmentUserData(12)->_cnt, 1);
}

TEST_F(AddItemTest, AProductThatCannotBeGivenIsRefusedAndEachEventShopGivesItsOwn) {
    const auto give = [](const char* key) {
        RewardData reward;
        reward._eItemType = eItemType::shop;
        reward._productKey = key;
        return AddItem(reward);
    };
    EXPECT_FALSE(give("no_such_pack"));
    // A date on which no event is running, so the products of the event shops have nothing to
    // belong to.
    SetNow("2000-01-01 12:00:00");
    EXPECT_FALSE(give("event_iap_1"));
    EXPECT_FALSE(give("special_iap_1"));
    EXPECT_EQ(GetGem(), 0);

    const auto festival =
        std::ranges::find(KxSpecData::GetEvents(), "special", &EventSpecData::event_type);
    // One day into the first event of the special type, so that its shop is open.
    SetNow(ToText(AddDays(festival->start_date, 1)).c_str());
    EXPECT_TRUE(give("special_iap_1"));
    const int tickets = GetSpecialEventExchangeTicketCnt();
    EXPECT_GT(tickets, 0);
    EXPECT_TRUE(give("event_iap_1"));
    // The product of the other event shop is given as well, but it must not pay out in the special
    // event's tickets.
    EXPECT_EQ(GetSpecialEventExchangeTicketCnt(), tickets);
}

}  // namespace
}  // namespace game
