#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "backend/service/Call.h"

// Where the villagers plug in: accounts that the service plays itself.
namespace game::service {

constexpr int PlayedAccountKind = 3;  // no sign-in opens one
// Ends their names. The rule for names refuses it, so no player can wear it.
constexpr char PlayedMark[] = "·NPC";

bool HasVillagers(Call& call);

// Adds the mark to the name; answers the in-date.
std::string AddPlayedAccount(Call& call, const std::string& name);
// Adds it to the name of a guild that such an account has just founded.
void MarkGuild(Call& call, const std::string& guild);
// What signing in notes for a player.
void MarkVisit(Call& call, const std::string& account, Moment at);
bool IsPlayedAccount(Call& call, const std::string& account);

// Carries out a request of that account, dated `at`, with the rights and refusals of any player.
JsonValue RequestAs(Call& call, const std::string& account, Moment at, std::string_view request,
                    const JsonValue& arguments);

// Does what has fallen due, before a player's request of one of these names. It sees that request's
// arguments, and its work stays when the request is refused. A static object, like a `Topic`.
struct CatchUp {
    CatchUp(std::vector<std::string_view> requests, void (*run)(Call& call));

    static std::vector<const CatchUp*>& All();

    std::vector<std::string_view> Requests;
    void (*Run)(Call& call);
};

}  // namespace game::service
