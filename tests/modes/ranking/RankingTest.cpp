/*
 * Opens the crystal ranking popup in a running game and checks which rows and podium places show,
 * then counts how often a ranking list has to be read anew. The country is set before the game
 * starts, and the page is reached through its popup. Maintenance plays the part of a service that
 * cannot answer, and the weekly event empties what the page has shown.
 */
#include "backend/Backend.h"
#include "backend/Operator.h"
#include "core/online/Rankings.h"
#include "engine/storage/Preferences.h"
#include "game/PlayTest.h"
#include "modes/ranking/RankingPage.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/modes/DungeonUserData.h"

namespace game {
namespace {

class RankingTest : public PlayTest {
protected:
    void SetUp() override {
        KxUserData::SetCountryCode("US");
        StartGame();
    }

    // Lets the game run on after opening, so that the page has had time to ask for its list before
    // a test looks at it.
    static RankingPage& OpenCrystal() {
        Popup* popup = KxUi::OpenPopup(ePopup::PopupCrystalRank);
        Run(1);
        return *popup->GetGameObject().GetComponentInChildren<RankingPage>();
    }

    static int CountRows(RankingPage& page) {
        const auto cells = page.GetGameObject().GetComponentsInChildren<CellRank>();
        return static_cast<int>(std::ranges::count_if(cells, &CellRank::IsActiveAndEnabled));
    }
};

TEST_F(RankingTest, TheCrystalRankingPushesOurScoreFirstAndPutsUsOnThePodium) {
    EXPECT_EQ(CountRows(OpenCrystal()), 0);  // a guest has no row, which is no failure
    EXPECT_TRUE(Alerts.empty());
    KxUi::AllClosePopup();
    Run(1);

    Preferences::SetInt("AccountMode", 1);
    Await(Backend::ChangeNickname("Marigold"));
    KxUserData::GetDungeonRecordData(eStageType::DungeonCrystal).SetRecordValue1(1'234'567);
    KxUserData::SaveServerData(&KxUserData::SaveGuildUserData);
    Run(1);
    RankingPage& page = OpenCrystal();
    EXPECT_EQ(CountRows(page), 2);
    const auto& podium = dynamic_cast<PVPRankingBanner&>(*page._banner)._items;
    EXPECT_TRUE(podium[0]->IsActiveAndEnabled());
    EXPECT_FALSE(podium[1]->IsActiveAndEnabled());

    KxEventHandler::CallWeek5HourdPass();
    EXPECT_FALSE(podium[0]->IsActiveAndEnabled());
}

TEST_F(RankingTest, TheCrystalRankingClosesWhenItCannotBeRead) {
    Operator::SetMaintenance(true);
    OpenCrystal();
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupCrystalRank));
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("rank_checking_desc")});
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(RankingTest, AListIsKeptForItsTimeButNeitherAFailureNorLastWeeks) {
    RankingPage& page = OpenCrystal();
    int failures = 0;
    const auto show = [&](bool isServiceDown) {
        Operator::SetMaintenance(isServiceDown);
        page.Show({.Id = Utils::GetBackEndPvpPetuuid(), .CacheSeconds = 60, .OnFailure = [&] {
                       ++failures;
                   }});
        Run(0.5);
        return failures;
    };
    // The counter adds up over the calls. Two failed reads give 1 and 2, so a failure is not kept.
    // The good read after them is kept for 60 seconds, so the next call succeeds during
    // maintenance and the count stays 2. The weekly event drops that list, the page has to ask
    // again, and the count becomes 3.
    EXPECT_EQ(show(true), 1);
    EXPECT_EQ(show(true), 2);
    show(false);
    EXPECT_EQ(show(true), 2);
    KxEventHandler::CallWeek5HourdPass();
    Run(0.5);
    EXPECT_EQ(failures, 3);
}

}  // namespace
}  // namespace game
