#include "game/dev/Showcase.h"
#include "guild/dev/GuildVisit.h"

// What the gallery shows of the rooms behind the guild's lobby.
namespace game {

static bool AddState(const char* name, GuildPosition position, std::vector<std::string> taps) {
    return Showcase::Add(name, {.Day = 30}, [=] {
        GuildVisit::Join(position);
        Showcase::Open(ePopup::PopupGuild);
        for (const std::string& target : taps) Finger::Tap(target);
    });
}

static const std::vector<std::string> ToManage{"tabGuildInfo", "btnGuildManage"};

static std::vector<std::string> Then(std::vector<std::string> taps) {
    taps.insert(taps.begin(), ToManage.begin(), ToManage.end());
    return taps;
}

static const bool areRoomsShown =
    AddState("RootGuildManage/info", GuildPosition::master, Then({})) &&
    AddState("RootGuildManage/requests", GuildPosition::viceMaster, Then({})) &&
    AddState("RootGuildManage/members", GuildPosition::master, Then({"tabManageMember"})) &&
    AddState("RootGuildManage/members-of-vice", GuildPosition::viceMaster,
             Then({"tabManageMember"})) &&
    AddState("RootGuildExpInfo", GuildPosition::member, {"btnGuildLevel"}) &&
    AddState("RootGuildExpInfo/gifts", GuildPosition::member, {"btnGuildLevel", "tabGuildGifts"});

}  // namespace game
