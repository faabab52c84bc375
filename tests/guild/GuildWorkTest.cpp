// The rooms behind the guild's lobby, by taps.

#include "backend/BackendFaults.h"
#include "backend/Guilds.h"
#include "game/PowerCutTest.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/goods/RuneRules.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/GuildUserData.h"
#include "shell/Screen.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {
namespace {

using GuildVisit::As;

void Enter(GuildPosition position, const std::vector<std::string>& taps) {
    GuildVisit::Join(position);
    KxUi::OpenPopup(ePopup::PopupGuild);
    for (const std::string& target : taps) Finger::Tap(target);
}

class GuildWorkTest : public PlayTest {
protected:
    GuildWorkTest() { StartGame(); }

    static void EnterManagement(GuildPosition position, const std::string& tab) {
        Enter(position, {"tabGuildInfo", "btnGuildManage", tab});
    }

    static std::string PositionOf(const std::string& name) {
        const GuildMembers::MemberInfo* member =
            MyGuild::Get().Members()->Find(GuildVisit::InDateOf(name));
        return member ? std::string(ToName(member->_position)) : "gone";
    }

    static void ChooseMember(const std::string& name) {
        Finger::Tap(Finger::Find<AnyListCell>([&](AnyListCell& cell) {
            return std::ranges::any_of(cell.GetGameObject().GetComponentsInChildren<Text>(),
                                       [&](const Text* text) { return text->Value == name; });
        }));
    }
};

TEST_F(GuildWorkTest, ARaisedRuneMakesTheHeroStronger) {
    Enter(GuildPosition::member, {});
    KxUserData::AddGuildRunePieceCnt(100);
    KxUserData::AddGuildCoreRunePieceCnt(1);
    Finger::Tap("tabGuildRunes");
    Finger::Tap("btnRuneUpgrade");
    Finger::Tap("btnRune1");
    Finger::Tap("btnRuneUpgrade");
    const RuneBuffSpecData& row = *KxSpecData::GetRuneBuff(eRuneBuffType::rune1, 1);
    EXPECT_EQ(KxUserData::GetGuildRunePieceCnt(), 100 - row.need_item_count);
    EXPECT_DOUBLE_EQ(HeroView::GetStats().core_attack_damage_per, row.stat_value);
}

TEST_F(GuildWorkTest, EachPositionIsOfferedWhatItMayDo) {
    const auto expectActions = [](const char* member, const std::string& expected) {
        ChooseMember(member);
        std::string actions;
        for (const char* action : {"Exile", "Demote", "Promote"}) {
            if (Finger::CanTap("btnMember" + std::string(action)))
                actions += " " + std::string(action);
        }
        EXPECT_EQ(actions, expected) << member;
    };
    EnterManagement(GuildPosition::viceMaster, "tabManageMember");
    EXPECT_FALSE(Finger::CanTap("tabManageInfo"));
    expectActions("Marmalade", "");
    expectActions("새벽두시", "");
    expectActions("Crumb", " Exile");

    const std::string me = Backend::UserInDate();
    As("Marmalade", [&] { return Backend::HandOverGuild(me); });
    MyGuild::Get().RefreshMyGuildUI(true);
    Run(1);
    EXPECT_TRUE(Finger::CanTap("tabManageInfo"));
    expectActions("새벽두시", " Exile Demote Promote");
    expectActions("Crumb", " Exile Promote");
    expectActions(Backend::Nickname().c_str(), "");
}

TEST_F(GuildWorkTest, TheMasterPromotesExpelsAndHandsOver) {
    EnterManagement(GuildPosition::master, "tabManageMember");
    const auto act = [](const char* name, const char* button) {
        ChooseMember(name);
        Finger::Tap(button);
        Finger::Tap("_txtYes");
        Run(0.5);
    };
    act("Crumb", "btnMemberPromote");
    EXPECT_EQ(PositionOf("Crumb"), "viceMaster");
    act("Crumb", "btnMemberDemote");
    EXPECT_EQ(PositionOf("Crumb"), "member");
    act("Crumb", "btnMemberExile");
    EXPECT_EQ(PositionOf("Crumb"), "gone");
    act("새벽두시", "btnMemberPromote");
    EXPECT_EQ(MyGuild::Get().Position, GuildPosition::member);
    EXPECT_EQ(KxUi::GetOpenPopup(ePopup::RootGuildManage), nullptr);
}

TEST_F(GuildWorkTest, ADecisionAboutOneApplicantPassesOverNoOther) {
    GuildVisit::Join(GuildPosition::master);
    const std::string guild = MyGuild::Get().Info()->_inDate;
    constexpr int Newcomers = 24;
    for (int i = 0; i < Newcomers; ++i) {
        const auto apply = [&] { return Backend::ApplyToGuild(guild); };
        ASSERT_TRUE(As("Guest" + ToText(i), apply).IsSuccess());
    }
    KxUi::OpenPopup(ePopup::PopupGuild);
    for (const char* target : {"tabGuildInfo", "btnGuildManage", "tabManageJoin"})
        Finger::Tap(target);
    int decided = 0;
    while (Finger::TryTap(decided % 4 ? "btnJoinReject" : "btnJoinApprove")) ++decided;
    EXPECT_EQ(decided, Newcomers + 2);
}

TEST_F(GuildWorkTest, TheListIsTrueAgainAfterALostAnswer) {
    EnterManagement(GuildPosition::viceMaster, "tabManageMember");
    Finger::Tap("tabManageJoin");
    BackendFaults::LoseAnswer(1);
    Finger::Tap("btnJoinApprove");
    Run(1);
    EXPECT_EQ(PositionOf("Snoozle"), "member");
    Finger::Tap("btnJoinApprove");
    EXPECT_EQ(PositionOf("はちみつ"), "member");
    EXPECT_FALSE(Finger::CanTap("btnJoinApprove"));
}

TEST_F(GuildWorkTest, AnEditSucceedsOnlyWhenAllOfItIsWritten) {
    EnterManagement(GuildPosition::master, "tabManageInfo");
    const auto save = [](const char* content) {
        Finger::Type("_inpGuildContent", content);
        Finger::Tap("btnManageSave");
    };
    Finger::Tap("btnGuildHowToJoin");
    BackendFaults::Fail(2, eFailure::Other);
    save("Toast & jam");
    EXPECT_EQ(MyGuild::Get().Info()->_content, "Toast & jam");
    EXPECT_FALSE(MyGuild::Get().Info()->_immediateRegistration);
    EXPECT_TRUE(WasTold("alert_guild_change_info_failed"));

    save("Too soon");
    EXPECT_EQ(MyGuild::Get().Info()->_content, "Toast & jam");
    SetNow("2027-01-04 09:10:00");
    save("Porridge");
    EXPECT_TRUE(WasTold("alert_guild_change_info_success"));
    EXPECT_TRUE(MyGuild::Get().Info()->_immediateRegistration);
}

using GuildWorkPowerCutTest = PowerCutTest;

TEST_F(GuildWorkPowerCutTest, AnExchangeIsPaidForOnceAndGivenOnce) {
    StartGame();
    Enter(GuildPosition::member, {});
    KxUserData::AddGuildExchangeCurrencyCnt(65);
    Finger::Tap("tabGuildExchange");
    const auto exchange = [] {
        const auto isForCorePieces = [](const CellReward& cell) {
            return cell.GetRewardData()._eItemType == eItemType::guild_buff_core_rune_piece;
        };
        const GameObject* button = Finger::Search([&](GameObject& widget) {
            if (widget.Name != "_btnExchange") return false;
            return isForCorePieces(*widget.Parent()->GetComponentInChildren<CellReward>());
        });
        for (int tap = 0; tap < 2; ++tap) Finger::Tap(button);
    };
    ExpectOnce(exchange, [] {
        return Goods{KxUserData::GetGuildCoreRunePieceCnt(),
                     KxUserData::GetGuildExchangeCurrencyCnt()};
    });
}

}  // namespace
}  // namespace game
