/*
 * Marks accounts and guilds as the service's own and holds the switch that turns villagers on or
 * off. The kind in accounts is what IsPlayedAccount goes by; the mark in the name is for players
 * to see. CatchUp objects enter themselves in a shared list as they are constructed.
 */
#include "backend/service/PlayedAccounts.h"

namespace game::service {

static constexpr char VillagersSetting[] = "villagers";

bool HasVillagers(Call& call) {
    const std::string chosen = call.Setting(VillagersSetting);
    // The operator's choice outweighs the setup. SetVillagers stores "on" or "off", so after its
    // first use the setup no longer counts.
    return chosen.empty() ? call.Setup.HasVillagers : chosen == "on";
}

std::string AddPlayedAccount(Call& call, const std::string& name) {
    const std::string inDate = call.NewInDate();
    call.Db.Run("INSERT INTO accounts (inDate, kind, identity, nickname) VALUES (?1, ?2, ?1, ?3)",
                {inDate, PlayedAccountKind, name + PlayedMark});
    return inDate;
}

void MarkGuild(Call& call, const std::string& guild) {
    call.Db.Run("UPDATE guilds SET name = name || ? WHERE inDate = ?", {PlayedMark, guild});
}

void MarkVisit(Call& call, const std::string& account, Moment at) {
    call.Db.Run("UPDATE accounts SET lastLogin = ? WHERE inDate = ?", {ToInDate(at), account});
}

bool IsPlayedAccount(Call& call, const std::string& account) {
    return call.Db.First("SELECT kind FROM accounts WHERE inDate = ?", {account})["kind"]
               .ToWhole() == PlayedAccountKind;
}

CatchUp::CatchUp(std::vector<std::string_view> requests, void (*run)(Call& call))
    : Requests(std::move(requests)), Run(run) {
    // The list keeps the bare pointer, so the object must stay alive and in place.
    All().push_back(this);
}

std::vector<const CatchUp*>& CatchUp::All() {
    // Created on first use, so static objects of other source files can register in whatever order
    // they are initialized.
    static std::vector<const CatchUp*> all;
    return all;
}

static JsonValue SetVillagers(Call& call) {
    call.SetSetting(VillagersSetting, call.Args.Flag("isOn") ? "on" : "off");
    return {};
}

static const Topic topic("", {{"villagers.set", eAccess::Operator, &SetVillagers}});

}  // namespace game::service
