#include "engine/base/Random.h"
#include "game/dev/Showcase.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "shop/claims/ClaimsTest.h"
#include "shop/wheel/SpinWheelManager.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

class WheelTest : public ClaimsTest {
protected:
    // Slice N of the ticket wheel pays N + 1.
    void LoadWheel(const std::string& type, const Lines& weights) {
        std::vector<Lines> rows = {
            {"rNo", "spin_type", "reward_type_01", "reward_count_01", "prob"}};
        for (const std::string& weight : weights) {
            rows.push_back({ToText(rows.size()), "1", type, ToText(rows.size()), weight});
        }
        LoadTable<SpinSpecData>("Spin", rows);
    }

    static SpinWheelManager& OpenTicketWheel() {
        Finger::Go(ePopup::PopupSpin);
        Finger::Tap("tabTicket");
        return *KxUi::GetOpenPopup(ePopup::PopupSpin)
                    ->GetGameObject()
                    .GetComponentInChildren<SpinWheelManager>();
    }
};

TEST_F(WheelTest, ManyDrawsAgreeWithTheTablesWeights) {
    constexpr int Turns = 50'000;
    for (const eWheel wheel : {eWheel::Free, eWheel::Ticket}) {
        const std::vector<SpinItem> items = Spin::ItemsOf(wheel);
        const auto& rows = KxSpecData::GetSpinSpecDatas(static_cast<int>(wheel));
        ASSERT_EQ(items.size(), rows.size());
        std::vector<double> hits(rows.size());
        for (int turn = 0; turn < Turns; ++turn)
            ++hits.at(Spin::SliceOf(items, Random::Range(0, Spin::Draws)));
        double sum = 0;
        for (const SpinSpecData* row : rows) sum += row->prob;
        for (std::size_t i = 0; i < rows.size(); ++i)
            EXPECT_NEAR(hits[i] / Turns, rows[i]->prob / sum, 0.006);
    }
    const std::vector<SpinItem> items = {{{}, 500}, {{}, 0}, {{}, 300}, {{}, 200}};
    for (const auto& [draw, slice] :
         {std::pair{0, 0}, {499, 0}, {500, 2}, {799, 2}, {800, 3}, {999, 3}}) {
        EXPECT_EQ(Spin::SliceOf(items, draw), slice) << draw;
    }
}

TEST_F(WheelTest, NothingIsPaidForAWheelThatCannotTurn) {
    Showcase::Give("ticketSpin", 1);
    for (const Lines& weights : {Lines{"1", "1"}, Lines{"1", "-1", "1"}}) {
        LoadWheel("gem", weights);
        EXPECT_FALSE(Spin(eWheel::Ticket).Run());
        EXPECT_FALSE(Spin(eWheel::Free).Run());
    }
    EXPECT_EQ(Wallet::Count(eItemType::ticketSpin), 1);
    EXPECT_EQ(KxUserData::GetFreeSpinCoolTime(), 0);
}

TEST_F(WheelTest, AFreeTurnStartsThePause) {
    const int turns = KxUserData::GetFreeSpinMaxCnt();
    EXPECT_TRUE(Spin(eWheel::Free).Run());
    EXPECT_EQ(KxUserData::GetFreeSpinMaxCnt(), turns - 1);
    EXPECT_EQ(Spin(eWheel::Free).Refusal(), "spin_8");
    EXPECT_FALSE(KxNoti::IsShow("btn_spin/subtab_free"));
}

TEST_F(WheelTest, ItStopsOnTheSliceThatWasPaid) {
    LoadWheel("gem", {"0", "0", "0", "0", "0"});
    Showcase::Give("ticketSpin", 6);
    StartGame();
    const SpinWheelManager& wheel = OpenTicketWheel();
    for (int left = 5; left >= 0; --left) {
        const double before = Gems();
        Finger::Tap("btnSpin");
        const double paid = Gems() - before;
        Finger::Tap("btnSpin");
        Finger::Back();
        EXPECT_TRUE(WasTold("spin_6"));
        ASSERT_TRUE(Finger::WaitUntil([&] { return !wheel.IsWheelSpinning(); }));
        EXPECT_EQ(wheel.SliceUnderPointer() + 1, paid);
        EXPECT_EQ(Wallet::Count(eItemType::ticketSpin), left);
    }
}

TEST_F(WheelTest, ATurnThatIsCutShortLeavesNoDot) {
    LoadWheel("gem", {"1", "1", "1"});
    Showcase::Give("ticketSpin", 1);
    StartGame();
    OpenTicketWheel();
    Finger::Tap("btnSpin");
    KxUi::GetOpenPopup(ePopup::PopupSpin)->Popup::ClosePopup();
    Finger::Wait(1);
    EXPECT_FALSE(KxNoti::IsShow("btn_spin/subtab_ticket"));
}

TEST_F(WheelTest, HoursOfRestShowAfterThePrize) {
    LoadWheel("offline_reward_1_hour", {"1", "1", "1"});
    Showcase::Give("ticketSpin", 1);
    StartGame();
    const SpinWheelManager& wheel = OpenTicketWheel();
    Finger::Tap("btnSpin");
    shellState.ShowRewards.Add(&wheel, [&](const auto&, double, const std::string& title) {
        EXPECT_FALSE(wheel.IsWheelSpinning());
        Log.push_back(title);
    });
    Finger::Wait(6);
    EXPECT_EQ(Log, Lines{"spin_reward_title"});
    Finger::Wait(8);
    EXPECT_EQ(Log, (Lines{"spin_reward_title", "btn_level_up", "offline_reward_title"}));
}

TEST_F(ClaimsCutTest, ASpinIsKeptWholeOrNotAtAll) {
    LoadTable<SpinSpecData>("Spin",
                            {{"rNo", "spin_type", "reward_type_01", "reward_count_01", "prob"},
                             {"1", "1", "gem", "1", "1"},
                             {"2", "1", "gem", "2", "1"},
                             {"3", "1", "gem", "3", "1"}});
    Showcase::Give("ticketSpin", 1);
    StartGame();
    Finger::Go(ePopup::PopupSpin);
    Finger::Tap("tabTicket");
    ExpectOnce([] { Finger::Tap("btnSpin"), Finger::Wait(5); },
               [] {
                   return Goods{Gems(), Wallet::Count(eItemType::ticketSpin)};
               });
}

}  // namespace
}  // namespace game
