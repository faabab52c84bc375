#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "guild/client/GuildRanking.h"

// What a player can do in and with guilds. Each action blocks input while it runs, tells the player
// how it went, tells the other members through the chat, has the own guild read anew, and calls
// back once, on every path; callbacks may be empty. The asker may be gone by then, so he captures
// a `Ref`. Players are named by their account's in-date.
namespace game {

using OnGuildResult = std::function<void(bool isDone)>;

// Any member.
namespace GuildFunc {

int GetAttendanceCheckAddExp();  // what today's check-in gives the guild
// Gives it, and marks the day (`UserData::_attendanceGuild`).
void LoadAttendanceCheck(OnGuildResult callback);
void GuildWithdraw(OnGuildResult callback = {});  // the master leaves only as the last
void LoadMyGuildDungeonRanking(std::function<void(const std::optional<GuildRankItem>&)> callback);

}  // namespace GuildFunc

// The master and the vice masters.
namespace GuildViceMasterFunc {

void ExpelMember(const std::string& gamerIndate, const std::string& nickname,
                 OnGuildResult callback = {});

struct Applicant {
    std::string Nickname;
    std::string InDate;
};

// One page, the oldest first, and null after a failure. Lower the next offset by one for each
// applicant who was approved or rejected since.
using OnApplicants = std::function<void(const std::vector<Applicant>*)>;
void LoadApplicantUserListAsync(int limit, int offset, OnApplicants callback);

// With `false` the applicant still waits; `mustReject` says that he cannot join any more: the guild
// is full, or he is in another.
void LoadApproveApplicant(const std::string& gamerIndate, const std::string& nickname,
                          std::function<void(bool isDone, bool mustReject)> callback);
void RejectApplicant(const std::string& gamerIndate, OnGuildResult callback);

}  // namespace GuildViceMasterFunc

// The master.
namespace GuildMasterFunc {

void NominateGuildMaster(const std::string& gamerIndate, const std::string& nickname,
                         OnGuildResult callback = {});
void NominateViceMaster(const std::string& gamerIndate, const std::string& nickname,
                        OnGuildResult callback = {});
void ReleaseViceMaster(const std::string& gamerIndate, const std::string& nickname,
                       OnGuildResult callback = {});

// These tell the player nothing; a success redraws the guild's screens.
void ModifyNotice(const std::string& notice, OnGuildResult callback);
void SetJoinImmediate(bool isJoinImmediate, OnGuildResult callback = {});
// Both writes must succeed. `GuildLimits` has the lengths.
void ModifyGuildInfo(const std::string& content, int joinConditionLevel, int emblemId,
                     bool isJoinImmediate, OnGuildResult callback);

}  // namespace GuildMasterFunc

// A player without a guild.
namespace NoGuildFunc {

int GetFoundPrice();  // in gems, paid when the guild stands
bool IsFounding();    // the service has not answered yet
// `IsValidName` (engine/base/Text.h) tells beforehand whether the name will do.
void GuildFound(const std::string& guildName, const std::string& content, int emblemId,
                bool isJoinImmediate, int joinConditionLevel, OnGuildResult callback = {});

// True when the guild has been asked, or has been joined at once since it is open.
void GuildReqJoin(const std::string& guildIndate, OnGuildResult callback);

}  // namespace NoGuildFunc
}  // namespace game
