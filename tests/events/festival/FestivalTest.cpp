#include "events/festival/Festival.h"

#include "collection/costumes/CostumeActions.h"
#include "core/clock/KxTimer.h"
#include "engine/time/Clock.h"
#include "events/festival/FestivalPopup.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "playerdata/AddItem.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/UserData.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "playerdata/events/EventUserData.h"
#include "shop/gifts/AttendanceCheckContents.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/live/EventTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using Money = std::vector<double>;

EventUserData& Record() { return KxUserData::Mine().Event(); }

AttendanceCheckUserData& Stamps() {
    return *KxUserData::GetAttendanceCheckData(ePassType::special_attendance_check, 1);
}

Money CoinsAndTickets() {
    return {Wallet::Count(eItemType::special_exchange), Wallet::Count(eItemType::special_ticket)};
}

void Receive(const char* kind, double count) {
    KxUserData::AddItem(*Utils::ReplaceRewardData(kind, count));
}

void SkipTo(DateTime time) {
    Clock::Skip(static_cast<double>((time - KxTimer::GetTime()).count()));
    KxTimer::TimeCheck(false);
    Finger::Wait(0.2);
}

template <class Base>
class AtFestival : public Base {
protected:
    void Arrive(int warmingUps) {
        this->SetOptions({{"max_monstert_summon_cnt", 0}});
        Days::Adopt(30);
        this->StartGame();
        VisitFestival(warmingUps);
    }
};

using FestivalTest = AtFestival<PlayTest>;
using FestivalCutTest = AtFestival<PowerCutTest>;

TEST_F(FestivalTest, AWarmingUpIsPaidOnceItsStageLiesBehind) {
    Arrive(0);
    WarmingUpClaim first(0);
    KxUserData::Mine().Profile()._bestStage = first.Stage();
    EXPECT_EQ(first.Refusal(), first.LockedKey());
    ++KxUserData::Mine().Profile()._bestStage;
    EXPECT_TRUE(first.Run());
    EXPECT_EQ(first.Refusal(), first.TakenKey());
}

TEST_F(FestivalTest, TheLastWarmingUpOpensTheRestAtOnce) {
    Arrive(4);
    Receive("special_ticket", 1);
    Finger::Go(ePopup::PopupTicketHero);
    Finger::Tap("btnFestivalShop");
    EXPECT_TRUE(WasTold("special_event_daily_reward_lock"));
    EXPECT_FALSE(FestivalDailyClaim().IsAllowed());

    Finger::Tap(Finger::Find<ListCell<int>>([](auto& cell) { return cell.Index() == 4; }));
    Finger::Tap("btnWarmingUp");
    EXPECT_TRUE(KxNoti::IsShow(FestivalDailyClaim().DotPath()));
    EXPECT_TRUE(KxNoti::IsShow(BuyFestivalBuff::DotPath));
    EXPECT_TRUE(KxNoti::IsShow("btn_special_event/shop"));

    Finger::Tap("btnWear");
    EXPECT_EQ(KxUserData::Mine().GetEquipCostumeId(eWeaponType::dagger), 10);
    Finger::Tap("btnTakeOff");
    EXPECT_EQ(KxUserData::Mine().GetEquipCostumeId(eWeaponType::dagger), 0);

    Finger::Tap("btnDailyGift");
    EXPECT_EQ(CoinsAndTickets(), (Money{0, 2}));
    EXPECT_FALSE(FestivalDailyClaim().IsAllowed());
    KxUserData::DayPass();
    EXPECT_TRUE(FestivalDailyClaim().IsAllowed());
}

TEST_F(FestivalTest, ThreeBuffsADayEachAtItsPrice) {
    Arrive(5);
    EXPECT_EQ(BuyFestivalBuff().Refusal(), "special_event_buff_lack_stuff");
    Receive("special_ticket", 10);
    for (const double left : {9, 7, 4}) {
        ASSERT_TRUE(BuyFestivalBuff().Run());
        EXPECT_FALSE(BuyFestivalBuff().Run()) << "not while one runs";
        EXPECT_EQ(CoinsAndTickets(), (Money{0, left}));
        EXPECT_TRUE(Record().IsActiveSpecialBuff());
        EXPECT_EQ(ParseAnyDateTime(Record()._lastSpecialBuffEndTime),
                  KxTimer::GetTime() + std::chrono::hours(8));
        Record()._specialBuffEndTime.clear();
    }
    EXPECT_EQ(BuyFestivalBuff().Refusal(), "special_event_buff_sold_out");
}

TEST_F(FestivalTest, ABuffThatEndsWhileThePlayerIsAwayCountsForItsShare) {
    constexpr int Hours = 3600;
    Arrive(5);
    Receive("special_ticket", 1);
    ASSERT_TRUE(BuyFestivalBuff().Run());
    Finger::Sleep(16 * Hours);
    Finger::Wait(2);  // in no stat any more
    const OfflineUserData& away = KxUserData::Mine().Data()._offline;
    const double percent = EventUserData::GetSpeicialBuffOptions().Exp * 8 / 16;
    const double plain = away.AllKills() * KxSpecData::GetStageMonster()->GetExp();
    ASSERT_EQ(away._rewards.back().itemType, "exp");
    EXPECT_NEAR(away._rewards.back().itemCount / plain,
                1 + (HeroView::GetStats().exp_add_per + percent) * 0.01, 0.01);
}

TEST_F(FestivalCutTest, ABuffIsPaidForOnce) {
    Arrive(5);
    Receive("special_ticket", 3);
    Finger::Go(ePopup::PopupTicketHero);
    Finger::Tap("btnFestivalBuff");
    ExpectOnce([] { Finger::Tap("btnStartBuff"); },
               [] {
                   return Goods{CoinsAndTickets()[1], Record().IsActiveSpecialBuff() ? 1. : 0.};
               });
}

TEST_F(FestivalTest, ItsMoneyOutlastsTheRegularEventButNotTheOneAfter) {
    Arrive(5);
    const DateTime end = KxSpecData::GetSpecialEvent()->end_date;
    Receive("special_exchange", 70);
    Receive("special_ticket", 4);
    Receive("event_draw", 9);
    ASSERT_LT(KxSpecData::GetEvent()->end_date, end);
    SkipTo(KxSpecData::GetEvent()->end_date + TimeSpan(60));
    EXPECT_EQ(CoinsAndTickets(), (Money{70, 4}));
    EXPECT_EQ(Wallet::Count(eItemType::event_draw), 0);

    SkipTo(AddDays(end, 15));
    EXPECT_EQ(CoinsAndTickets(), (Money{0, 0}));
}

TEST_F(FestivalTest, ItsPopupsAndItsButtonGoWhenItEnds) {
    Arrive(5);
    const DateTime end = KxSpecData::GetSpecialEvent()->end_date;
    Finger::Go(ePopup::PopupTicketHero);
    Finger::Tap("btnFestivalShop");
    ASSERT_EQ(Finger::TopPopup(), ePopup::PopupTicketHeroShop);
    SkipTo(end);
    Finger::Wait(2);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupTicketHeroShop));
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupTicketHero));
    Finger::BackToField();
    EXPECT_FALSE(Finger::CanGo(ePopup::PopupTicketHero));
}

TEST_F(FestivalTest, ItsStampsOfferThemselvesOnceADayButNotForAnAdvert) {
    Arrive(0);
    const auto isOffered = [] {
        shellState.OfferAttendance();
        Finger::Wait(1);
        return Finger::TopPopup() == ePopup::PopupTicketHeroAttendanceCheck;
    };
    EXPECT_TRUE(KxNoti::IsShow("btn_special_event/btn_attendance_check"));
    EXPECT_FALSE(isOffered());

    Stamps()._recivedDay = 0;
    Stamps()._day = 1;
    ASSERT_TRUE(isOffered());
    Finger::Back();
    EXPECT_FALSE(isOffered());

    Finger::Go(ePopup::PopupTicketHero);
    Finger::Tap("btnFestivalStamps");
    Finger::Tap("btnFestivalStamp");
    EXPECT_EQ(CoinsAndTickets(), (Money{50, 0}));
}

TEST_F(FestivalTest, AnAdvertOpensTheNextDayUnlessMidnightHasDoneSo) {
    Arrive(0);
    Finger::Go(ePopup::PopupTicketHero);
    Finger::Tap("btnFestivalStamps");
    for (const bool hasMidnightCome : {false, true}) {
        Stamps()._recivedDay = Stamps()._day = 3;
        Stamps()._isAds = false;
        Finger::Tap(
            Finger::Find<ListCell<AttendanceDay>>([](auto& cell) { return cell.Index() == 3; }));
        ASSERT_EQ(Stamps()._day, 3) << "the advert still plays";
        if (hasMidnightCome) ++Stamps()._day;
        Finger::Wait(8);
        EXPECT_EQ(Stamps()._day, 4);
        EXPECT_EQ(Stamps()._isAds, !hasMidnightCome);
    }
}

TEST_F(FestivalTest, TheCostumesLeadToTheirPages) {
    Arrive(5);
    for (const auto& [costume, page] :
         {std::pair(10, ePopup::PopupTicketHero), std::pair(1010, ePopup::PopupTicketHeroShop)}) {
        Finger::Go(ePopup::PopupTraining);
        GoToCostumeEvent(*KxSpecData::GetCostume(costume));
        Finger::Wait(1);
        EXPECT_EQ(KxUi::GetPopupCount(), 1);
        EXPECT_EQ(Finger::TopPopup(), page);
        Finger::BackToField();
    }
}

}  // namespace
}  // namespace game
