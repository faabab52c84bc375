#pragma once

#include <string>

#include "backend/Backend.h"

// Requests about guilds; `backend/Backend.h` says how requests behave, and has the random picks
// (`ePickKind::Guild`: only a master enters the guild; rows hold "guildName", "guildInDate" and
// "score", never of the own guild). The comments name what `Body` holds, and the refusals.
//
// The service takes the asker and their guild from the session. It refuses whoever has no guild or
// too low a position with 403, a malformed argument with 400, an unknown guild, member or applicant
// with 404. A refusal changes nothing and has `eFailure::Other`, also with the status 429. A
// success without a body has 204. "Allows a line": see `ChatClient::Send`.
//
// Players are named by their account's in-date. Nicknames are the present ones. Descriptions and
// notices come as they were typed: escape them before they meet markup.
namespace game::Backend {

// Anybody

// "guild": "inDate", "guildName", "memberCount", "goodsCount", "masterNickname", "masterInDate",
// "viceMasterList" [{"nickname", "inDate"}], "_immediateRegistration" ("true" or "false"),
// "_countryCode", and always all the parameters: "emblem_id", "content", "notice", "level",
// "join_condition_level", "country", "dungeon_even_star_total_cnt", "dungeon_odd_star_total_cnt".
// The two totals are this week's and last week's, 0 where none was written.
Request GetMyGuild();  // 412: in no guild
Request GetGuild(const std::string& guildInDate);
Request GetGuildInDate(const std::string& name);  // "guildInDate": {"S": the in-date}

// "rows": "nickname", "gamerInDate" (the player), "inDate" (of the membership), "position"
// ("master", "viceMaster", "member"), "lastLogin", "totalGoods1Amount" to "totalGoods10Amount".
Request GetGuildMembers(const std::string& guildInDate);

// This week's stars. "rows": "guildInDate", "guildName", "score", "index", "rank" as texts, best
// first; beside them "totalCount". Ids read "rank-guild-kr"; `limit` is 1 to 50.
Request GetGuildRanking(const std::string& rankingId, int limit, int offset);
Request GetMyGuildRank(const std::string& rankingId);  // one row; none without a guild or a star

// Without a guild (else 412)

// With ten kinds of goods, at level 1 whatever "level" says, and closed. `parameters` are those of
// `ModifyGuild` that the master writes, `country` is the group ("KR"). 409: the name is taken. The
// price is the game's to take; after a lost answer `GetMyGuild` tells whether the guild stands.
Request FoundGuild(const std::string& name, const engine::JsonValue& parameters,
                   const std::string& country);

// Joins an open guild at once, whose chat then gets a refresh line from the service; else the
// leaders hear of an applicant. 409: asked before, 410: no such guild, 429: full. The join level is
// the game's to check. Of a player's applications the last 20 stay, also after joining elsewhere.
Request ApplyToGuild(const std::string& guildInDate);

// Members

// "goods": for n from 1 to 10 "totalGoods{n}Amount", with what former members gave, and
// "goods{n}UserList" [{"inDate" (the player), "nickname", "totalAmount", "usingTotalAmount",
// "updatedAt"}] of the present members who gave, largest first. "goods2" begins at 0 each Monday
// at 05:00.
Request GetGuildGoods();

// `kind` 0 is experience ("goods1"), 1 stars ("goods2"). Only stars may name a ranking, which the
// guild then stands in for the week. 412: the amount is not above 0, 400: wrong kind or ranking.
//
// `giftId` (1 to 128 bytes) is chosen by the giver. One of their last 64 counted gifts succeeds
// again without counting, even after leaving. So save the id first, and send a gift that was not
// confirmed again before new ones; but no star of a past week, which would count for this one.
Request GiveGuildGoods(const std::string& giftId, int kind, int amount,
                       const std::string& rankingId = "");

// Changes the named keys, all or none; numbers must be JSON numbers.
// - Any member: "level" and this week's star total. They succeed, but are taken only as far as the
//   goods cover them and never fall. A level that rose allows a line. 412: last week's total.
// - The master: "emblem_id", "content", "notice", "join_condition_level", "country". `GuildLimits`
//   has the lengths.
Request ModifyGuild(const engine::JsonValue& parameters);

// Allows a line. A master leaves only as the last (else 412), and the guild ends with that.
Request LeaveGuild();

// The master and vice masters

Request GetGuildApplicants(int limit, int offset);  // "rows", oldest first: "nickname", "inDate"
// Allows a line. 412: in another guild, 429: full; after both the application still waits.
Request ApproveApplicant(const std::string& playerInDate);
Request RejectApplicant(const std::string& playerInDate);
Request ExpelMember(const std::string& playerInDate);  // of a lower position; allows a line

// The master. The last three allow a line; 412: the member has that position already.

Request SetGuildOpen(bool isOpen);  // "_immediateRegistration"
Request PromoteMember(const std::string& playerInDate);
Request DemoteMember(const std::string& playerInDate);
Request HandOverGuild(const std::string& playerInDate);  // the old master becomes a plain member

}  // namespace game::Backend
