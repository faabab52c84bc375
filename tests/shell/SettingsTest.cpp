/*
 * Works the settings popup and its neighbours with a player who is signed in and loaded: switches,
 * account links, coupons, nickname, upload and exit. Results are read from where they are kept,
 * such as the key values, the wallet or the Backend, besides the message the player was told.
 * BackendFaults makes the next calls fail or lose their answer, and so has to be set right before
 * the tap it is meant for.
 */
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "core/rules/PlayRules.h"
#include "engine/device/Application.h"
#include "engine/ui/widgets/Text.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/growth/WingUserData.h"
#include "services/OutsideSignIn.h"
#include "shell/CvsLoading.h"
#include "shell/Links.h"
#include "shell/ShellTest.h"
#include "shell/intro/SignIn.h"

namespace game {
namespace {

class SettingsTest : public ShellTest {
protected:
    SettingsTest() {
        // Comes before the popup opens, since the settings are read from and written to the loaded
        // record.
        SignInAndLoad();
        Settings = KxUi::OpenPopup(ePopup::PopupSettings);
    }

    Popup* Settings;
};

TEST_F(SettingsTest, SwitchesAreKeptInTheRecord) {
    Tap("_sldCam");
    // Taps run through 0, 2 and 1 in that order, and the label's number does not follow the value:
    // 0 shows setting_fx_2.
    EXPECT_EQ(KxUserData::GetKeyValue("settings_cam").valueInt, 0);
    for (const auto& [value, label] :
         {std::pair(0, "setting_fx_2"), {2, "setting_fx_3"}, {1, "setting_fx_1"}}) {
        Tap("_sldFx");
        EXPECT_EQ(KxUserData::GetKeyValue("ShowFx").valueInt, value);
        EXPECT_EQ(Find<Text>(*Settings, "_txtFxDesc").Value, ToLocalizedString(label));
    }
}

TEST_F(SettingsTest, LinkingKeepsTheAccountAndRefusesAnIdentityThatHasOne) {
    const std::string account = Backend::UserInDate();
    Tap("_goGoogle");
    EXPECT_TRUE(WasTold("account_desc_2"));
    EXPECT_EQ(Backend::UserInDate(), account);
    EXPECT_FALSE(CanTap("_goApple"));

    // Back to a guest before the second account signs in. Its attempt to link the identity now
    // bound to the first must leave both its account and its guest mode as they were.
    SignIn::SetAccountMode(eAccountMode::Guest);
    SignInAndLoad("second");
    KxUi::OpenPopup(ePopup::PopupSettings);
    Tap("_goGoogle");
    EXPECT_TRUE(WasTold("account_desc_4"));
    EXPECT_NE(Backend::UserInDate(), account);
    EXPECT_EQ(SignIn::AccountMode(), eAccountMode::Guest);
}

TEST_F(SettingsTest, NobodyIsInvitedToALinkThatCannotBeMade) {
    class NoSignIn : public OutsideSignIn {
        bool IsSupported(int) const override { return false; }
        engine::Pending<Result> Request(int, const std::string&) override { return {}; }
    };
    OutsideSignIn::Replace(std::make_unique<NoSignIn>());
    // The popup is already open from the constructor; opening it again shows it with the replaced
    // sign-in.
    KxUi::OpenPopup(ePopup::PopupSettings);
    EXPECT_FALSE(CanTap("_goGoogle"));
    EXPECT_FALSE(CanTap("_goApple"));
    KxUi::OpenPopup(ePopup::PopupRankLoginReferral);
    EXPECT_FALSE(CanTap("_goNow"));
}

TEST_F(SettingsTest, UploadRestsForFiveSeconds) {
    Tap("OnClickSave", 1);
    // One second after the first upload this is refused. Its own five seconds of waiting then let
    // the rest run out for the third tap.
    Tap("OnClickSave", 5);
    EXPECT_TRUE(WasTold("save_reload_desc"));
    Tap("OnClickSave", 1);
    EXPECT_TRUE(WasTold("save_done_desc"));
}

TEST_F(SettingsTest, CouponPaysOnceAndPassesOverABadItem) {
    // No equipment 99999 exists, so this item cannot be paid, yet the gems behind it must be.
    Await(Operator::AddCoupon("SUN", {{"equipment_99999_select", 1, ""}, {"gem", 70, ""}}));
    const auto gems = KxUserData::GetGem();
    for (const bool isFirst : {true, false}) {
        Tap("btnCoupon");
        Write("_goCoupon/_input", "SUN");
        Tap("_goCoupon/OnClickUse", 1);
        // The same sum in both rounds: the first pays 70, the second pays nothing and tells why.
        EXPECT_EQ(KxUserData::GetGem(), gems + 70);
        EXPECT_EQ(WasTold("coupon_desc_1"), !isFirst);
    }
    EXPECT_FALSE(CvsLoading::IsActive());
    // Both rounds together leave a single error, the one for the bad item; the exchange empties
    // the list while counting it.
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1U);
}

TEST_F(SettingsTest, CouponWhoseAnswerWasLostCanBeUsedAgain) {
    SetOptions({{"backend_log", 1}});
    Await(Operator::AddCoupon("SUN", {{"gem", 70, ""}}, 1));
    const auto gems = KxUserData::GetGem();
    Tap("btnCoupon");
    Write("_goCoupon/_input", "SUN");
    // The request goes out but its answer does not return, so nothing is paid during the twelve
    // seconds. The next use must pay the 70 exactly once.
    BackendFaults::LoseAnswer(1);
    Tap("_goCoupon/OnClickUse", 12);
    EXPECT_EQ(KxUserData::GetGem(), gems);
    Tap("_goCoupon/OnClickUse", 1);
    EXPECT_EQ(KxUserData::GetGem(), gems + 70);
}

TEST_F(SettingsTest, CouponWaitsForRoomInTheBagOfEssences) {
    Await(Operator::AddCoupon("SUN", {{"essence_random_c", 2, ""}, {"gem", 70, ""}}));
    // A reference to the player's own list, so filling and clearing it here changes the record
    // directly.
    auto& bag = KxUserData::Mine().Wing()._essenceInvenList;
    while (std::ssize(bag) < Utils::GetWingEssenceInventorySize() - 1) bag.emplace_back();
    const auto gems = KxUserData::GetGem();
    Tap("btnCoupon");
    Write("_goCoupon/_input", "SUN");
    // There is room for one essence and the coupon brings two. It is refused as a whole: the gems,
    // which would fit, are not paid either, and it stays usable.
    Tap("_goCoupon/OnClickUse", 1);
    EXPECT_TRUE(WasTold("essence_max_inven_desc"));
    EXPECT_EQ(KxUserData::GetGem(), gems);

    bag.clear();
    Tap("_goCoupon/OnClickUse", 1);
    EXPECT_EQ(KxUserData::GetGem(), gems + 70);
    EXPECT_EQ(std::ssize(bag), 2);
}

TEST_F(SettingsTest, DeletingTheAccountTakesTwoTapsAndAFailureIsTold) {
    Tap("OnClickContact");
    Tap("btnDeleteAccount");
    // The three seconds after this tap let its question lapse, so the next tap counts as a first
    // one again and the one after it sends the request. The failure uses up that confirmation, and
    // two new taps are needed.
    Tap("OnClickDeleteAccount", 3);
    Tap("OnClickDeleteAccount");
    BackendFaults::Fail(1, eFailure::Other);
    Tap("OnClickDeleteAccount");
    EXPECT_TRUE(WasTold("network_error_2"));
    EXPECT_TRUE(Backend::IsSignedIn());

    Tap("OnClickDeleteAccount");
    Tap("OnClickDeleteAccount");
    EXPECT_FALSE(KxUserData::IsLoaded());
    EXPECT_TRUE(WaitFor("btnGuest"));
}

TEST_F(SettingsTest, NewNicknameCostsATicket) {
    // Pays away all tickets the player holds, so that the first attempt starts from zero.
    Wallet::Pay({eItemType::nick_change, Wallet::Count(eItemType::nick_change)});
    KxUi::OpenPopup(ePopup::PopupNickChange);
    Write("PopupNickChange/_input", "Bea");
    Tap("_btnChange");
    EXPECT_TRUE(WasTold("nick_change_empty"));

    Wallet::Receive(eItemType::nick_change, 1);
    Tap("_btnChange");
    EXPECT_EQ(Backend::Nickname(), "Bea");
    EXPECT_EQ(Wallet::Count(eItemType::nick_change), 0);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupNickChange));

    Wallet::Receive(eItemType::nick_change, 1);
    KxUi::OpenPopup(ePopup::PopupNickChange);
    Write("PopupNickChange/_input", "Bea");
    Tap("_btnChange");
    EXPECT_TRUE(WasTold("nick_alert_4"));
    // A name that is refused costs nothing: the ticket is still there.
    EXPECT_EQ(Wallet::Count(eItemType::nick_change), 1);
}

TEST_F(SettingsTest, ExitWaitsForTheUploadAndAFailedOneLiftsTheOverlay) {
    KxUi::OpenPopup(ePopup::PopupExit);
    Run(1);
    // The failed upload must neither quit the game nor leave the overlay up, or the second tap
    // could not reach the button.
    BackendFaults::Fail(1, eFailure::Client);
    Tap("OnClickExit");
    EXPECT_FALSE(CvsLoading::IsActive());
    EXPECT_FALSE(Application::IsQuitting());
    Tap("OnClickExit");
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(SettingsTest, SupportMailEscapesWhatItHolds) {
    const std::string mail = Links::MakeSupportMail("help@example.org", "a b&cc=c");
    EXPECT_TRUE(mail.starts_with("mailto:help@example.org?subject=a%20b%26cc%3Dc&body=")) << mail;
    // A space has to become %20 and not "+", and line breaks in the body must be escaped too.
    EXPECT_EQ(mail.find_first_of("+ \n"), std::string::npos);
}

}  // namespace
}  // namespace game
