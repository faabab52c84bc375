// The rooms behind the guild's lobby, by taps, while each request on the way fails once in each
// way.

#include <map>

#include "backend/BackendFaults.h"
#include "backend/Guilds.h"
#include "engine/time/Clock.h"
#include "game/PlayTest.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/goods/RuneRules.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/events/EventBoards.h"
#include "playerdata/events/EventUserData.h"
#include "shell/Screen.h"

namespace game {
namespace {

using GuildVisit::As;
using GuildVisit::InDateOf;

struct Fault {
    const char* Name;
    void (*Strike)(int number);
};

constexpr Fault Faults[] = {
    {"is refused", [](int number) { BackendFaults::Fail(number, eFailure::Other); }},
    {"has no connection", [](int number) { BackendFaults::Fail(number, eFailure::Client); }},
    {"breaks the service", [](int number) { BackendFaults::Fail(number, eFailure::Server); }},
    {"is answered late", [](int number) { BackendFaults::Delay(number, 5); }},
    {"is never answered", &BackendFaults::LoseAnswer}};

class GuildFaultsTest : public PlayTest {
protected:
    GuildFaultsTest() {
        StartGame();
        GuildVisit::Join(GuildPosition::master);
        for (const auto& member : Members()) {
            if (member._gamerIndate == Backend::UserInDate()) continue;  // his level is his own
            const BackendReply reply = Await(Backend::GetRowsOf("UserData", member._gamerIndate));
            _levels[member._nickname] =
                "Lv." + reply.Body["rows"][std::size_t{0}]["heroLv"].ToText();
        }
    }

    // Goes the road once for each of its requests and each fault.
    static void FailEach(const std::function<void()>& prepare, const std::function<void()>& road,
                         const std::function<void()>& check) {
        int requests = 1;
        const auto go = [&](int number, const Fault* fault) {
            Finger::BackToField();
            Clock::Skip(301);  // what is known of others is stale, and the sign may be written anew
            prepare();
            if (fault) fault->Strike(number);
            const int before = BackendFaults::RequestCount();
            road();
            if (!fault) requests = BackendFaults::RequestCount() - before;
            Finger::Settle();
            check();
        };
        go(0, nullptr);
        for (int number = 1; number <= requests; ++number) {
            for (const Fault& fault : Faults) {
                SCOPED_TRACE(Format("request {0} of {1} {2}", number, requests, fault.Name));
                EXPECT_NO_THROW(go(number, &fault));
                if (HasFailure()) return;
            }
        }
    }

    // As a player who comes back until it has worked.
    static void Insist(const std::function<bool()>& isDone, const std::function<void()>& act) {
        constexpr int MostAttempts = 4;
        for (int attempt = 0; attempt < MostAttempts && !isDone(); ++attempt) {
            try {
                act();
                Finger::WaitUntil(isDone);
            } catch (const DataError&) {
                if (!CvsLoading::IsForceError()) throw;
                Restart();  // as the only button says
            }
        }
        EXPECT_TRUE(isDone());
    }

    static const std::vector<GuildMembers::MemberInfo>& Members() {
        static const std::vector<GuildMembers::MemberInfo> None;
        return MyGuild::Get().Members() ? MyGuild::Get().Members()->_memberList : None;
    }

    static std::string PositionOf(const std::string& name) {
        for (const auto& member : Members()) {
            if (member._nickname == name) return std::string(ToName(member._position));
        }
        return "";
    }

    static void EnterRoom(const std::string& tab) {
        if (Finger::TopPopup() != ePopup::RootGuildManage) {
            Finger::BackToField();
            KxUi::OpenPopup(ePopup::PopupGuild);
            Finger::Tap("tabGuildInfo");
            Finger::Tap("btnGuildManage");
        }
        Finger::Tap(tab);
    }

    static AnyListCell* RowOf(const std::string& name) {
        return Finger::Find<AnyListCell>([&](AnyListCell& cell) {
            return std::ranges::any_of(cell.GetGameObject().GetComponentsInChildren<Text>(),
                                       [&](const Text* text) { return text->Value == name; });
        });
    }

    // If he still has that position when he is chosen: the button may mean something else by then.
    static void ActOn(const std::string& name, std::string_view position, const char* button) {
        EnterRoom("tabManageMember");
        if (!Finger::TryTap(RowOf(name))) return;
        if (PositionOf(name) != position || !Finger::TryTap(button)) return;
        Finger::Tap("_txtYes");
    }

    // No row shows what belongs to somebody else.
    void ExpectOwnLevels() const {
        for (const PlayerBadge* badge : Scene::Root().GetComponentsInChildren<PlayerBadge>()) {
            std::string name, level;
            for (const Text* text : badge->GetGameObject().GetComponentsInChildren<Text>()) {
                if (!text->GetGameObject().IsActive()) continue;
                if (text->GetGameObject().Name == "_txtName") name = text->Value;
                if (text->GetGameObject().Name == "_txtLevel") level = text->Value;
            }
            const auto known = _levels.find(name);
            if (known != _levels.end() && !level.empty()) {
                EXPECT_EQ(level, known->second) << name;
            }
        }
    }

private:
    std::map<std::string, std::string> _levels;  // of the members, as the service has them
};

TEST_F(GuildFaultsTest, WhateverFailsTheMasterHasHisWayOnce) {
    const std::string guild = MyGuild::Get().Info()->_inDate;
    int visit = 0;
    const auto prepare = [&] {
        ++visit;
        As("Guest", [&] { return Backend::ApplyToGuild(guild); });
    };
    const auto road = [&] {
        const std::string words = "Toast at " + ToText(visit);
        Insist([&] { return MyGuild::Get().Info() && MyGuild::Get().Info()->_content == words; },
               [&] {
                   EnterRoom("tabManageInfo");
                   Finger::Type("_inpGuildContent", words);
                   Finger::Tap("btnManageSave");
                   Clock::Skip(301);
               });
        Insist([] { return PositionOf("Guest") == "member"; },
               [] {
                   EnterRoom("tabManageMember");
                   Finger::Tap("tabManageJoin");  // reads who has knocked
                   Finger::TryTap({RowOf("Guest"), "btnJoinApprove"});
               });
        ExpectOwnLevels();
        Insist([] { return PositionOf("Guest") == "viceMaster"; },
               [] { ActOn("Guest", "member", "btnMemberPromote"); });
        ExpectOwnLevels();
        Insist([] { return PositionOf("Guest") == "member"; },
               [] { ActOn("Guest", "viceMaster", "btnMemberDemote"); });
        Insist([] { return PositionOf("Guest").empty(); },
               [] { ActOn("Guest", "member", "btnMemberExile"); });
    };
    FailEach(prepare, road, [&] {
        const BackendReply reply = As("Marmalade", &Backend::GetMyGuild);
        EXPECT_EQ(reply.Body["guild"]["content"].ToText(), "Toast at " + ToText(visit));
        EXPECT_EQ(reply.Body["guild"]["memberCount"].ToText(), ToText(Members().size()));
        EXPECT_EQ(As("Guest", &Backend::GetMyGuild).StatusCode, 412);
    });
}

TEST_F(GuildFaultsTest, WhateverFailsAMemberPaysForWhatHeGets) {
    const auto purse = [] {
        const GuildUserData& record = KxUserData::Mine().Guild();
        return std::vector<double>{record._guildExchangeCurrency, record._guildCoreRunePiece,
                                   1.0 * LevelOfRune(eRuneBuffType::core), record._guildRunePiece,
                                   1.0 * LevelOfRune(eRuneBuffType::rune1)};
    };
    const auto costOf = [](eRuneBuffType rune) {
        return KxSpecData::GetRuneBuff(rune, 1)->need_item_count;
    };
    constexpr int CorePiece = 44502;  // the row that offers one for 60 coins
    const std::vector<double> after{40, 101 - costOf(eRuneBuffType::core), 1,
                                    100 - costOf(eRuneBuffType::rune1), 1};
    const auto prepare = [&] {
        GuildUserData& record = KxUserData::Mine().Guild();
        record._runeBuffData = {};
        record._guildExchangeCurrency = record._guildRunePiece = record._guildCoreRunePiece = 100;
        if (EventExchangeUserData* bought = KxUserData::GetExchangeUserData(CorePiece))
            bought->_buyCnt = 0;
        KxUserData::SaveAtOnce();
    };
    const auto enter = [](const char* tab) {
        if (Finger::TopPopup() != ePopup::PopupGuild) {
            Finger::BackToField();
            KxUi::OpenPopup(ePopup::PopupGuild);
        }
        Finger::Tap(tab);
    };
    const auto raise = [&](eRuneBuffType rune, const char* button) {
        Insist([=] { return LevelOfRune(rune) == 1; },
               [&] {
                   enter("tabGuildRunes");
                   Finger::Tap(button);
                   Finger::Tap("btnRuneUpgrade");
               });
    };
    const auto road = [&] {
        Insist([&] { return purse()[0] == after[0]; },
               [&] {
                   enter("tabGuildExchange");
                   const GameObject* button = Finger::Search([](GameObject& widget) {
                       if (widget.Name != "_btnExchange") return false;
                       const auto* reward = widget.Parent()->GetComponentInChildren<CellReward>();
                       return reward->GetRewardData()._eItemType ==
                              eItemType::guild_buff_core_rune_piece;
                   });
                   for (int tap = 0; tap < 2; ++tap) Finger::Tap(button);
               });
        raise(eRuneBuffType::core, "btnRuneCore");
        raise(eRuneBuffType::rune1, "btnRune1");
        Finger::BackToField();
    };
    FailEach(prepare, road, [&] {
        EXPECT_EQ(purse(), after);
        Restart();
        EXPECT_EQ(purse(), after) << "after a restart";
    });
}

TEST_F(GuildFaultsTest, WhateverFailsAPlayerFindsHisTableAndLeavesIt) {
    Await(Backend::HandOverGuild(InDateOf("Marmalade")));
    GuildVisit::Leave();
    GuildVisit::FoundNeighbours();
    // Back into the rooms that he knows, unless they have turned into the others meanwhile.
    const auto finds = [](const char* widget) {
        Finger::BackToField();
        KxUi::OpenPopup(ePopup::PopupGuild);
        Finger::Wait(1);
        return Finger::CanTap(widget);
    };
    const auto hasGuild = [] { return MyGuild::Get().HaveGuild(); };
    const auto road = [&] {
        Insist(hasGuild, [&] {
            if (!finds("btnGuildSearch")) return;
            Finger::Type("_inpSearch", "Crumpets");
            Finger::Tap("btnGuildSearch");
            if (Finger::TryTap("CellGuildJoinInfo")) Finger::TryTap("btnGuildApply");
        });
        Insist([&] { return !hasGuild(); },
               [&] {
                   if (!finds("tabGuildInfo")) return;
                   Finger::Tap("tabGuildInfo");
                   Finger::Tap("btnGuildWithdraw");
                   Finger::Tap("_txtYes");
               });
    };
    FailEach([] {}, road,
             [] {
                 EXPECT_EQ(As("Jam", &Backend::GetMyGuild).Body["guild"]["memberCount"].ToText(),
                           "1");
                 EXPECT_EQ(KxBackendChat::ins->GetState(), KxBackendChat::eState::Off);
             });
}

}  // namespace
}  // namespace game
