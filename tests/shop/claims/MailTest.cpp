#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "core/rules/PlayRules.h"
#include "engine/time/Clock.h"
#include "engine/ui/input/Reach.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/Showcase.h"
#include "shop/claims/ClaimsTest.h"
#include "shop/mail/Letters.h"
#include "shop/mail/Mails.h"

namespace game {
namespace {

class MailTest : public ClaimsTest {
protected:
    static constexpr int MailedGems = 100;

    MailTest() {
        EXPECT_TRUE(SignInAndLoad());
        Await(Operator::SendMail("Hello", "", {{"gem", MailedGems, ""}}));
        KxUserData::GetMission()._missionLv = 22;
        KxUserData::RefreshAttendanceCheck();
        Calendar()._recivedDay = 1;
        Shortcuts::SkipTutorials();
        StartGame();
        _gemsAtStart = Gems();
    }

    static void PostLocally(const std::string& type, double count) {
        Utils::SendLocalPost("post_update_title", "post_update_desc", 7,
                             {{.itemType = type, .itemType2 = "", .itemCount = count}});
    }
    double Earned() const { return Gems() - _gemsAtStart; }

    double _gemsAtStart = 0;
};

TEST_F(MailTest, OneByOneTheLocalOnesComeFirst) {
    ASSERT_TRUE(Finger::WaitUntil([] { return KxNoti::IsShow("btn_menu/btn_post/normal_tab"); }));
    PostLocally("gem", 5);
    ASSERT_TRUE(Finger::Go(ePopup::PopupPost));
    Finger::TapAll("btnReceive", 1);
    EXPECT_EQ(Earned(), 5);
    EXPECT_EQ(Finger::TapAll("btnReceive"), 1);
    EXPECT_EQ(Earned(), 5 + MailedGems);
    EXPECT_FALSE(KxNoti::IsShow("btn_menu/btn_post"));
    Finger::Tap("btnClaimAll");
    EXPECT_TRUE(WasTold("post_empty"));
}

TEST_F(MailTest, TheNextHundredFollowsAndWhatHasExpiredSaysSo) {
    for (int mail = 0; mail < 110; ++mail) Await(Operator::SendMail("A", "", {{"gem", 1, ""}}));
    ASSERT_TRUE(Finger::Go(ePopup::PopupPost));
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Earned(), 100);
    EXPECT_TRUE(Finger::WaitUntil([] { return Reach::Find("btnReceive") != nullptr; }));

    Clock::Skip(400 * 86400.0);
    Finger::Tap("btnReceive");
    EXPECT_TRUE(WasTold("post_expired_desc"));
    EXPECT_EQ(Earned(), 100);
}

TEST_F(MailTest, AllLeavesVouchersAndWhatCannotBeGranted) {
    PostLocally("gem", 5);
    PostLocally("no_such_thing", 1);
    Showcase::Give("skill_exchange_a", 1);
    Await(Operator::SendMail(
        "Too many", "",
        {{"gem", 1000, ""}, {"essence_random_d", Utils::GetWingEssenceInventorySize() + 1, ""}}));
    Finger::Go(ePopup::PopupPost);
    Finger::Tap("btnClaimAll");
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Earned(), 5 + MailedGems);
    EXPECT_TRUE(WasTold("post_kept_desc"));
    EXPECT_EQ(KxUserData::GetLocalPosts().size(), 2u);
    EXPECT_EQ(Await(Backend::GetMails(Backend::eMailKind::Operator, 100)).Body["postList"].Size(),
              1u);
}

TEST_F(MailTest, AVoucherGoesWithItsChoiceAndNoOtherMailDoes) {
    for (const char* kind : {"equipment_sss_exchange", "skill_exchange_a"}) Showcase::Give(kind, 1);
    PostLocally("gem", 5);
    Finger::Go(ePopup::PopupPost);
    for (const ePopup choice : {ePopup::PopupEquipExchange, ePopup::PopupSkillSelectExchange}) {
        const std::size_t mails = KxUserData::GetLocalPosts().size();
        Finger::TapAll("btnReceive", 1);
        ASSERT_EQ(Finger::TopPopup(), choice);
        Finger::Back();
        EXPECT_EQ(KxUserData::GetLocalPosts().size(), mails);
        Finger::TapAll("btnReceive", 1);
        Finger::CloseTop();
        EXPECT_EQ(KxUserData::GetLocalPosts().size(), mails - 1);
    }
    EXPECT_FALSE(Mails::IsVoucher(KxUserData::GetLocalPosts().front()));
}

TEST_F(MailTest, AFailedRequestKeepsAllAndALateAnswerStillPays) {
    PostLocally("gem", 5);
    Finger::Wait(14);  // until the checks of the start have asked
    Finger::Go(ePopup::PopupPost);
    BackendFaults::Fail(1, eFailure::Client);
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Finger::TopPopup(), ePopup::None);
    EXPECT_EQ(Earned(), 0);

    Finger::Go(ePopup::PopupPost);
    GameObject& button = *Reach::Find("btnClaimAll");
    for (int tap = 0; tap < 2; ++tap) button.GetComponent<Button>()->Click();
    KxUi::AllClosePopup();
    Finger::Wait(1);
    EXPECT_EQ(Earned(), 5 + MailedGems);
}

TEST_F(MailTest, ARankingMailPaysItsFilledPairsAndABrokenOneEndsTheList) {
    const auto mail = [](const char* inDate, const char* count) {
        return Format(
            R"({{"inDate":"{0}","expirationDate":"2027-02-01T00:00:00.000Z","items":[{{"item":
            {{"desc":"No. 1","mode":"Pvp","item_type1":"gem","item_count1":"{1}","item_type3":"dice","item_count3":""}}}}]}})",
            inDate, count);
    };
    BackendReply reply;
    reply.Body = JsonValue::Parse("{\"postList\":[" + mail("a", "7") + "," + mail("b", "x") + "," +
                                  mail("c", "1") + "]}");
    const std::vector<PostData> mails = Mails::ReadList(Backend::eMailKind::Ranking, reply);
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_NE(mails[0].content.find(ToLocalizedString("Pvp")), std::string::npos);
    EXPECT_EQ(ToText(Mails::ExpiryOf(mails[0])), "2027-02-01 09:00:00");
    EXPECT_EQ(Mails::Take(mails[0])->size(), 1u);
    EXPECT_FALSE(Mails::Take(mails[0]));
    EXPECT_TRUE(Mails::ReadList(Backend::eMailKind::Ranking, reply).empty());
    EXPECT_EQ(Earned(), 7);
}

TEST_F(MailTest, NoticesAreReadAgainAfterAFailureAndWhenTheDotIsLit) {
    const auto isLit = [] { return KxNoti::IsShow("btn_menu/btn_notice"); };
    const auto check = [] { KxNoti::Check(eNoti::CheckNotice), Finger::Wait(0.2); };
    ASSERT_TRUE(Finger::WaitUntil(isLit));
    BackendFaults::Fail(1, eFailure::Client);
    KxUi::OpenFromHud(ePopup::PopupNotice);
    Finger::Wait(0.5);
    Finger::ClearTheWay();
    EXPECT_EQ(Finger::TopPopup(), ePopup::None);

    for (int round = 0; round < 2; ++round) {
        Finger::Go(ePopup::PopupNotice);
        Finger::BackToField();
        check();
        EXPECT_FALSE(isLit());
        Await(Operator::PostNotice("News", ""));
        check();
        EXPECT_TRUE(isLit());
    }
}

TEST(LettersTest, AreShortenedBetweenLetters) {
    EXPECT_EQ(Letters::Shortened("a\nb", 3), "a b");
    EXPECT_EQ(Letters::Shortened("해님의", 5), "해님...");
    EXPECT_LT(Letters::Shortened(std::string(999, '\x80'), 4).size(), 20u);
}

TEST_F(ClaimsCutTest, AllMailsArriveOnce) {
    Utils::SendLocalPost("post_update_title", "post_update_desc", 7,
                         {{.itemType = "gem", .itemType2 = "", .itemCount = 5}});
    Await(Operator::SendMail("Hello", "", {{"dice", 50, ""}}));
    StartGame();
    const auto receive = [] {
        Finger::Go(ePopup::PopupPost);
        Finger::Tap("btnClaimAll");
    };
    ExpectOnce(
        receive,
        [] {
            return Goods{Gems(), Wallet::Count(eItemType::dice)};
        },
        receive);
}

}  // namespace
}  // namespace game
