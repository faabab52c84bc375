/*
 * Registers the guild screens for the gallery, two measurements, and the errands and the figure
 * for automatic visits. It all happens while the constants below are initialised; the lambdas run
 * later, when a state or errand is called for. A state first arranges its guild data, then opens
 * the popup and taps its way to the view it wants.
 */
#include "backend/GuildLimits.h"
#include "backend/Guilds.h"
#include "engine/app/Build.h"
#include "engine/dev/Script.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "game/dev/Visits.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/join/RootGuildEmblemSelect.h"
#include "guild/lobby/RootGuildInfo.h"
#include "playerdata/UserData.h"

// What the gallery and the stand-in do in the guild's front rooms.
namespace game {
namespace {

using Taps = std::vector<std::string>;

// The taps are made in the given order once the popup is open, so a later target may lie on a page
// that an earlier one opened.
void OpenGuild(const Taps& taps = {}) {
    Showcase::Ready();
    Showcase::Open(ePopup::PopupGuild);
    for (const std::string& target : taps) Finger::Tap(target);
}

bool AddVisitorState(const char* name, Taps taps = {}) {
    // Captured by value, since the lambda runs long after name and taps have gone out of scope.
    return Showcase::Add(name, [=] {
        GuildVisit::FoundNeighbours();
        OpenGuild(taps);
    });
}

void Chat(const std::string& text) {
    Finger::Type("_inpChat", text);
    Finger::Tap("btnGuildSend");
}

bool AddMemberState(const char* name, GuildPosition position, Taps taps = {}) {
    return Showcase::Add(name, {.Day = 30}, [=] {
        // Joining comes before opening, so the popup starts on the members' pages.
        GuildVisit::JoinQuietly(position);
        OpenGuild(taps);
    });
}

constexpr char LongNotice[] =
    "The henhouse opens on Monday at five. Whoever has a ticket left brings it, whoever has none "
    "brings toast. New here? Say good morning, get your stamp, and take any free chair.";

// Fills in the founding form but does not send it, so one state can show the form and another can
// go on to tap the button. The gems are given before the screen opens.
void FoundGuild() {
    Showcase::Give("gem", 5000);
    OpenGuild({"tabGuildFound"});
    Finger::Type("_inpGuildName", "EarlyBirds");
    Finger::Type("_inpGuildInfo", "Toast at six, bosses at seven.");
}

// One chain of &&, run for its side effects. Outside developer builds it stops at the first term
// and registers nothing; likewise, an Add that returned false would keep all the entries after it
// from being registered. New entries belong inside the chain.
const bool areRoomsShown =
    Build::IsDeveloper && Showcase::Add("PopupGuild/nobody-near", [] { OpenGuild(); }) &&
    AddVisitorState("PopupGuild/found-list") && Showcase::Add("PopupGuild/founding", &FoundGuild) &&
    Showcase::Add("PopupGuild/member", {.Day = 30},
                  [] {
                      GuildVisit::JoinQuietly();
                      OpenGuild();
                      Chat("Count me in. I have a new dagger, too.");
                      // Another member's line with colour markup in it, next to the player's own
                      // plain one.
                      GuildVisit::Say("Toastworthy", "<color=red>Breakfast</color> first.");
                      Finger::Wait(2);
                  }) &&
    AddMemberState("PopupGuild/stamped", GuildPosition::viceMaster, {"btnDailyStamp"}) &&
    AddMemberState("PopupGuild/info", GuildPosition::master, {"tabGuildInfo"}) &&
    Showcase::Add("PopupGuild/own-new-guild",
                  [] {
                      FoundGuild();
                      Finger::Tap("btnGuildFound");
                  }) &&
    Showcase::Add(
        "PopupGuild/reading-older-lines", {.Day = 30},
        [] {
            GuildVisit::JoinQuietly(GuildPosition::master);
            // The notice is awaited before the popup opens, so that the long text is already
            // stored when the page is drawn.
            Script::Await(Backend::ModifyGuild(JsonValue::Object({{"notice", LongNotice}})));
            OpenGuild();
            MyGuild::Get().RefreshMyGuildUI(true);
            Finger::Wait(0.3);
            const GameObject& popup = KxUi::GetOpenPopup(ePopup::PopupGuild)->GetGameObject();
            // Scrolled away before the next line is said, so that the line arrives while the
            // player is reading elsewhere. front() needs the popup to hold at least one
            // ScrollArea, so the popup must be open by now.
            popup.GetComponentsInChildren<ScrollArea>().front()->SetPosition({0, 1});
            GuildVisit::Say("Marmalade", "Who is in for the Rolling Hen?");
            Finger::Wait(2);
        }) &&
    Showcase::Add("PopupGuild/busy-chat", {.Day = 30},
                  [] {
                      GuildVisit::JoinQuietly();
                      // Counts from 1 up to and including ChatHistory, which gives exactly as many
                      // lines as that limit. They are said before the popup opens, so opening it
                      // has to deal with all of them.
                      for (int line = 1; line <= GuildLimits::ChatHistory; ++line)
                          GuildVisit::Say("Marmalade", Format("That makes {0} slices.", line));
                      Finger::Wait(2);
                      Showcase::Ready();
                      OpenGuild();
                  }) &&
    Showcase::Add("PopupGuild/chat-out-of-reach", {.Day = 30},
                  [] {
                      GuildVisit::JoinQuietly();
                      OpenGuild();
                      // The chat is taken away only after the page is open, to show how an open
                      // page looks when it loses it. It needs a chat to exist at this point.
                      KxBackendChat::ins->Dispose();
                  }) &&
    AddVisitorState("RootGuildInfo/of-another", {"CellGuildJoinInfo"}) &&
    AddMemberState("RootGuildChatNotice", GuildPosition::master, {"btnGuildNoticeEdit"}) &&
    AddVisitorState("RootGuildEmblemSelect", {"tabGuildFound", "btnGuildEmblem"}) &&
    Showcase::Measure("guild_open_ms", "PopupGuild/member,PopupGuild/busy-chat") &&
    Showcase::Measure("guild_chat_ms", "PopupGuild/member", [] { Chat("Good morning!"); });

bool HasGuild() { return MyGuildData::Get().HaveGuild(); }

// The two errands exclude each other: one is due only without a guild, the other only with one and
// while the day's check-in is still open. Both use TryTap on the same buttons a player would use.
const bool hasErrands =
    Errands::Add({.Name = "guild-joining",
                  .Screen = ePopup::PopupGuild,
                  .Rest = 1800,
                  .IsDue = [] { return !HasGuild(); },
                  .Do = [] { Finger::TryTap("btnGuildJoinAny"); }}) &&
    Errands::Add({.Name = "guild-check-in",
                  .Screen = ePopup::PopupGuild,
                  .IsDue = [] { return HasGuild() && !KxUserData::Mine().Data()._attendanceGuild; },
                  .Do = [] { Finger::TryTap("btnDailyStamp"); }}) &&
    Visits::AddFigure("guild_level", [] {
        const GuildInfo* guild = MyGuild::Get().Info();
        // A player without a guild is counted with level 0.
        return guild ? guild->_level : 0;
    });

}  // namespace
}  // namespace game
