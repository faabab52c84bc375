/*
 * Checks what a summon draws, what it costs and how the popup of finds repeats it. The rules are
 * tested by running Summon directly: it picks a price, may refuse, and on success fills its finds
 * and moves the counters and the wallet. The tests of the popup start the game and let time run,
 * because the finds arrive and the chain goes on over several frames. SetFirstSummon marks the
 * free first draw of a type as used, which a test needs before it can pay for that type.
 */
#include "collection/summon/CellSummon.h"
#include "engine/ui/input/Reach.h"
#include "game/PowerCutTest.h"
#include "game/dev/Finger.h"
#include "playerdata/UserData.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/progress/HeroProgress.h"
#include "shell/cells/RewardLook.h"
#include "tables/collection/SummonTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

using enum eSummonType;

double GemsLeft() { return Wallet::Count(eItemType::gem); }
void Receive(const char* kind, double count) { Grant({*Utils::ReplaceRewardData(kind, count)}); }

class SummonTest : public PlayTest {
protected:
    // The mission level is set before the game starts. A failed assertion leaves only this helper,
    // not the test that called it.
    static void OpenSummons() {
        KxUserData::GetMission()._missionLv = 26;
        StartGame();
        ASSERT_TRUE(Finger::Go(ePopup::PopupShop));
    }
};

TEST_F(SummonTest, ManyDrawsAgreeWithTheOddsShown) {
    constexpr int Draws = 20'000, Level = 12;
    const auto expectShare = [](int count, double share) {
        // Allows four standard deviations of a count of independent draws. A share of 0.5 expects
        // 10000 and accepts about 283 either way, while a share of 0 accepts no draw at all.
        EXPECT_NEAR(count, share * Draws, 4 * std::sqrt(share * (1 - share) * Draws));
    };
    for (const eSummonType type : {equipment, skill, card, pet_char, altar}) {
        SCOPED_TRACE(ToName(type));
        std::map<std::string, int> grades;
        std::array<int, SummonDraws::Stars> stars{};
        for (int draw = 0; draw < Draws; ++draw) {
            RewardData item = SummonDraws::Draw(type, Level);
            // The look of a card is read from the player's own record, so it is attached before
            // the grade is asked for.
            if (type == card) item._cardUserData = &KxUserData::GetCard(item._id);
            ++grades[type == altar ? item._itemType : ToLower(RewardLook::Of(item).Item.Grade)];
            // Stars count from 1 and the array from 0. The checked access throws if a star lies
            // outside the range.
            if (type == equipment) ++stars.at(item._eqSpecData->star - 1);
        }
        double sum = 0;
        // The percents are used as weights and need not add up to 100: rows of 5 and 1 would give
        // shares of 5/6 and 1/6.
        for (const auto* row : KxSpecData::GetSummonPercent(Level, type)) sum += row->percent;
        for (const auto* row : KxSpecData::GetSummonPercent(Level, type)) {
            expectShare(grades[row->grade], row->percent / sum);
        }
        for (int star = 0; type == equipment && star < SummonDraws::Stars; ++star) {
            expectShare(stars[star], SummonDraws::StarWeights()[star] / 100.0);
        }
        for (int level = 1; level <= KxSpecData::GetSummonMaxLevel(type); ++level) {
            EXPECT_TRUE(SummonDraws::CanDraw(type, level)) << level;
        }
    }
}

TEST_F(SummonTest, TheFirstIsFreeFollowsItsListAndKeepsThePaidOnesWaiting) {
    SetOptions({{"first_summon_card_list", 0, "11,1,11"}});
    Receive("gem", 1000);
    EXPECT_EQ(Summon(card, Summon::Button1).Refusal(), "first_free_desc");
    Summon first(card, Summon::First);
    ASSERT_TRUE(first.Run());
    EXPECT_EQ(first.Finds()[0].Reward._id, 11);
    // Card 11 is listed twice and its copies share one find, which is why card 1 comes second. The
    // count may be higher, as the list names three cards and the summon makes five draws.
    EXPECT_GE(first.Finds()[0].Reward._cnt, 2);
    EXPECT_TRUE(first.Finds()[0].IsNew);
    EXPECT_EQ(first.Finds()[1].Reward._id, 1);
    EXPECT_EQ(KxUserData::GetSummonCount(), 5);
    EXPECT_EQ(KxUserData::GetSummonAdsCnt(card), 3);
    EXPECT_EQ(GemsLeft(), 1000);
    EXPECT_FALSE(first.Run());

    // Uses up the three adverts of this type, after which its free first draw is refused as well.
    KxUserData::AddSummonAdsCnt(skill, -3);
    EXPECT_EQ(Summon(skill, Summon::First).Refusal(), "summon_max_cnt_desc");
}

TEST_F(SummonTest, NothingIsPaidForADrawThatCannotBeMade) {
    Receive("gem", 1000);
    // The second entry names no equipment that exists, so the free draw fails as a whole.
    SetOptions({{"first_summon_eq_list", 0, "1,99999"}});
    EXPECT_FALSE(Summon(equipment, Summon::First).Run());
    KxUserData::SetFirstSummon(equipment);
    EXPECT_TRUE(Summon(equipment, Summon::Button1).IsAllowed()) << "the list matters no longer";

    KxUserData::SetFirstSummon(skill);
    // Each type fails in its own way: equipment has no weight above zero, skill has one usable row
    // beside a grade it cannot draw, and the others have only a row that leads to nothing. One bad
    // row is enough to refuse the summon before payment.
    LoadTable<SummonPercentSpecData>("SummonPercent", {{"type", "level", "grade", "percent"},
                                                       {"equipment", "1", "d", "0"},
                                                       {"skill", "1", "d", "5"},
                                                       {"skill", "1", "sss_9", "1"},
                                                       {"pet_char", "1", "shiny", "1"},
                                                       {"altar", "1", "no_such_thing", "1"}});
    for (const eSummonType type : {equipment, skill, pet_char, altar}) {
        EXPECT_FALSE(Summon(type, Summon::Button1).Run()) << ToName(type);
    }
    EXPECT_EQ(GemsLeft(), 1000);
}

TEST_F(SummonTest, TicketsPayBeforeGemsAndVipLowersThePrice) {
    KxUserData::AddHeroLevel(120);
    Receive("pet_summon_ticket", 12);
    // The 12 tickets cover the 10 of the first button, but the second button still asks for gems.
    // After one summon 2 tickets are left and the badge goes out.
    EXPECT_EQ(Summon(pet_char, Summon::Button1).Prices().front(),
              (Price{eItemType::pet_summon_ticket, 10}));
    EXPECT_EQ(Summon(pet_char, Summon::Button2).Prices().front().Kind, eItemType::gem);
    EXPECT_TRUE(KxNoti::IsShow("tab_shop/subtab_shop/btn_pet_char1"));
    EXPECT_TRUE(Summon(pet_char, Summon::Button1).Run());
    EXPECT_FALSE(KxNoti::IsShow("tab_shop/subtab_shop/btn_pet_char1"));

    KxUserData::Mine().Profile()._vipLv = 11;  // 10 % off, and two more draws for an advert
    // The fraction is dropped: 125 less a tenth is 112.5, which costs 112.
    for (const auto& [listed, price] : {std::pair{300, 270}, {125, 112}}) {
        SetOptions({{"summon_need_price_equipment", 1.0 * listed}});
        EXPECT_EQ(Summon::GemsOfDraw(equipment), price);
    }
    EXPECT_EQ(Summon(equipment, Summon::Advert).Count(), 7);
}

TEST_F(SummonTest, EachLevelPaysItsGiftOnce) {
    EXPECT_FALSE(SummonLevelReward(skill).Run());
    KxUserData::Mine().Profile()._summonLv[static_cast<int>(skill)] = 3;
    for (const char* grade : {"c", "b"}) {
        // Made anew in each pass, so it looks up the next gift that is due. Level 3 holds two of
        // them, and the third attempt is refused.
        SummonLevelReward gift(skill);
        ASSERT_TRUE(gift.Run());
        EXPECT_EQ(ToLower(RewardLook::Of(gift.Rewards().at(0)).Item.Grade), grade);
    }
    EXPECT_FALSE(SummonLevelReward(skill).Run());
}

TEST_F(SummonTest, AutoRepeatsThePressedButtonUntilTheGemsRunOut) {
    SetOptions({{"summon_need_price_equipment", 1000}});  // beyond what the field brings meanwhile
    OpenSummons();
    Finger::Tap("btnFree");
    ASSERT_EQ(Finger::TopPopup(), ePopup::PopupSummonReward);
    const double price = Summon(equipment, Summon::Button1).Prices().front().Amount;
    // Pays for three summons and half of a fourth. The free 5 and three times 10 make the 35
    // expected below, where the chain stops with the alert.
    Receive("gem", 3.5 * price);
    Finger::Tap("btnAutoSummon");
    Tap("btnSummon1");
    Tap("btnSummon1");
    EXPECT_EQ(KxUserData::GetSummonCount(), 15) << "a tap while the finds arrive is passed over";
    Run(2);
    EXPECT_EQ(KxUserData::GetSummonCount(), 35);
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("need_currency_desc")});

    // More than enough for the chain to go on, so only the close can be what ends it at 45.
    Receive("gem", 10 * price);
    Tap("btnSummon1");
    KxUi::CloseTopPopup();
    Run(2);
    EXPECT_EQ(KxUserData::GetSummonCount(), 45) << "a close ends the chain";

    // This summon runs outside the popup and brings the count to 55. No button has been pressed in
    // the new popup, so turning on auto has nothing to repeat.
    Summon later(equipment, Summon::Button1);
    later.Run();
    KxUi::Open<PopupSummonReward>(later.Finds(), equipment);
    Finger::Tap("btnAutoSummon");
    Run(2);
    EXPECT_EQ(KxUserData::GetSummonCount(), 55) << "and its button is forgotten";
}

TEST_F(SummonTest, AChainGoesOnWithGemsWhenTheTicketsAreSpent) {
    KxUserData::SetFirstSummon(pet_char);
    StartGame();
    Receive("gem", 5000);
    // Enough for two summons of 10 tickets: the direct one below takes the first half, the chain
    // the second, and after that it must pay with gems.
    Receive("pet_summon_ticket", 20);
    const double gems = GemsLeft();
    Summon first(pet_char, Summon::Button1);
    first.Run();
    KxUi::Open<PopupSummonReward>(first.Finds(), pet_char);
    Run(2);
    Finger::Tap("btnAutoSummon");
    Tap("btnSummon1");
    Run(5);
    EXPECT_EQ(Wallet::Count(eItemType::pet_summon_ticket), 0);
    EXPECT_LT(GemsLeft(), gems);
}

TEST_F(SummonTest, AnAdvertPaysWhenItEndsEvenIfTheShopHasClosed) {
    KxUserData::SetFirstSummon(equipment);
    OpenSummons();
    Finger::Tap("btnAdsSummon");
    // Closes the shop while the advert is still running. The count stays at 3 until the advert
    // ends, and only then is one used and the draw made.
    KxUi::AllClosePopup();
    EXPECT_EQ(KxUserData::GetSummonAdsCnt(equipment), 3);
    Run(6);
    EXPECT_EQ(KxUserData::GetSummonAdsCnt(equipment), 2);
    EXPECT_EQ(KxUserData::GetSummonCount(), 5);
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupSummonReward));
}

TEST_F(PowerCutTest, ASummonIsThereWholeOrNotAtAll) {
    KxUserData::SetFirstSummon(skill);
    Receive("gem", 1000);
    StartGame();
    const auto summon = [] {
        Summon(skill, Summon::Button2).Run();
        Run(5.5);  // until it is uploaded
    };
    ExpectOnce(summon, [] {
        double copies = 0;
        // A copy of a skill may be in its level or still in the wallet, so both are added up.
        for (const SkillUserData& owned : KxUserData::Mine().Skills()._list) {
            copies += owned._level + Wallet::Count(eItemType::skill, owned._skillId);
        }
        // Gems are compared in whole hundreds, so that a few earned in the field meanwhile do not
        // count as a difference: 738 and 745 both give 7.
        return Goods{copies, 1.0 * KxUserData::GetSummonCount(), std::floor(GemsLeft() / 100)};
    });
}

}  // namespace
}  // namespace game
