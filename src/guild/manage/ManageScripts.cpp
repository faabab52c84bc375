/*
 * Registers the states of the guild rooms that the gallery can open, and one measurement of how
 * long they take to open. A state joins a guild at a given position, opens the guild popup and
 * plays a list of taps that leads to the wanted room. All this happens while the file's static
 * objects are initialised.
 */
#include "engine/app/Build.h"
#include "game/dev/Showcase.h"
#include "guild/dev/GuildVisit.h"
#include "shell/kinds/ItemList.h"

// What the gallery shows of the rooms behind the guild's lobby.
namespace game {

static void OpenAs(GuildPosition position, const std::vector<std::string>& taps) {
    GuildVisit::JoinQuietly(position);
    Showcase::Open(ePopup::PopupGuild);
    for (const std::string& target : taps) Finger::Tap(target);
}

static bool AddState(const char* name, GuildPosition position, std::vector<std::string> taps) {
    return Showcase::Add(name, {.Day = 30}, [=] { OpenAs(position, taps); });
}

// Has to stand above areRoomsShown: statics of one file are initialised from top to bottom, and
// Then reads this list.
static const std::vector<std::string> ToManage{"tabGuildInfo", "btnGuildManage"};

static std::vector<std::string> Then(std::vector<std::string> taps) {
    // Puts the way to the management room in front: "tabManageMember" becomes tabGuildInfo,
    // btnGuildManage, tabManageMember.
    taps.insert(taps.begin(), ToManage.begin(), ToManage.end());
    return taps;
}

// The chain stops at the first false, so outside a developer build nothing is registered.
static const bool areRoomsShown =
    Build::IsDeveloper && AddState("RootGuildManage/info", GuildPosition::master, Then({})) &&
    AddState("RootGuildManage/requests", GuildPosition::viceMaster, Then({})) &&
    AddState("RootGuildManage/members", GuildPosition::master, Then({"tabManageMember"})) &&
    Showcase::Add("RootGuildManage/vice-master-chosen", {.Day = 30},
                  [] {
                      OpenAs(GuildPosition::master, Then({"tabManageMember"}));
                      Finger::Tap(Finger::Find<AnyListCell>([](auto& cell) {
                          return cell.GetGameObject().Name == "CellManageMember" &&
                                 cell.Index() == 1;
                      }));
                  }) &&
    AddState("RootGuildManage/members-of-vice", GuildPosition::viceMaster,
             Then({"tabManageMember"})) &&
    AddState("RootGuildExpInfo", GuildPosition::member, {"btnGuildLevel"}) &&
    AddState("RootGuildExpInfo/gifts", GuildPosition::member, {"btnGuildLevel", "tabGuildGifts"}) &&
    Showcase::Measure("guild_rooms_open_ms", "RootGuildManage,RootGuildExpInfo,PopupGuild/runes");

}  // namespace game
