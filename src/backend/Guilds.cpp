/*
 * Turns each guild operation into a named request with JSON arguments. All of them go through Send
 * of the client, so they carry the token of whoever is signed in, count for BackendFaults and are
 * abandoned when the session ends. Nothing is checked, repeated or remembered here: a refusal
 * arrives as a reply, and the body reaches the asker unaltered. The request names and keys must
 * match what the service reads.
 */
#include "backend/Guilds.h"

#include "backend/Client.h"

namespace game::Backend {

using engine::JsonValue;

// Must agree with the numbered goods fields that callers read, "totalGoods1Amount" to
// "totalGoods10Amount".
static constexpr int GoodsKinds = 10;

static Request SendWith(std::string name, std::initializer_list<JsonValue::Member> arguments) {
    return Send(std::move(name), JsonValue::Object(arguments));
}

Request GetMyGuild() { return Send("guild.own"); }

Request GetGuild(const std::string& guildInDate) {
    return SendWith("guild.one", {{"guild", guildInDate}});
}

Request GetGuildInDate(const std::string& name) { return SendWith("guild.find", {{"name", name}}); }

Request GetGuildMembers(const std::string& guildInDate) {
    return SendWith("guild.members", {{"guild", guildInDate}});
}

Request GetGuildRanking(const std::string& rankingId, int limit, int offset) {
    return SendWith("guild.ranking",
                    {{"ranking", rankingId}, {"limit", limit}, {"offset", offset}});
}

Request GetMyGuildRank(const std::string& rankingId) {
    return SendWith("guild.ownRank", {{"ranking", rankingId}});
}

Request FoundGuild(const std::string& name, const JsonValue& parameters,
                   const std::string& country) {
    // The parameters stay nested under their own key, because they may hold a "country" of their
    // own beside the group's one.
    return SendWith("guild.found", {{"name", name},
                                    {"goodsCount", GoodsKinds},
                                    {"parameters", parameters},
                                    {"country", country}});
}

Request ApplyToGuild(const std::string& guildInDate) {
    return SendWith("guild.apply", {{"guild", guildInDate}});
}

Request GetGuildGoods() { return Send("guild.goods"); }

Request GiveGuildGoods(const std::string& giftId, int kind, int amount,
                       const std::string& rankingId) {
    // The id is passed on as given, so a caller who repeats an unconfirmed gift must bring the
    // same one. Kinds count from 0 but goods from 1: kind 1 goes out as 1 and means "goods2".
    return SendWith("guild.give",
                    {{"gift", giftId}, {"kind", kind}, {"amount", amount}, {"ranking", rankingId}});
}

Request ModifyGuild(const JsonValue& parameters) {
    return SendWith("guild.modify", {{"parameters", parameters}});
}

Request LeaveGuild() { return Send("guild.leave"); }

Request GetGuildApplicants(int limit, int offset) {
    return SendWith("guild.applicants", {{"limit", limit}, {"offset", offset}});
}

Request ApproveApplicant(const std::string& playerInDate) {
    return SendWith("guild.approve", {{"player", playerInDate}});
}

Request RejectApplicant(const std::string& playerInDate) {
    return SendWith("guild.reject", {{"player", playerInDate}});
}

Request ExpelMember(const std::string& playerInDate) {
    // Takes the "gamerInDate" of a row from GetGuildMembers; the "inDate" of that row names the
    // membership, not the player.
    return SendWith("guild.expel", {{"player", playerInDate}});
}

// Goes out as a JSON boolean, although the guild's "_immediateRegistration" comes back as the text
// "true" or "false".
Request SetGuildOpen(bool isOpen) { return SendWith("guild.setOpen", {{"isOpen", isOpen}}); }

Request PromoteMember(const std::string& playerInDate) {
    return SendWith("guild.promote", {{"player", playerInDate}});
}

Request DemoteMember(const std::string& playerInDate) {
    return SendWith("guild.demote", {{"player", playerInDate}});
}

Request HandOverGuild(const std::string& playerInDate) {
    return SendWith("guild.handOver", {{"player", playerInDate}});
}

}  // namespace game::Backend
