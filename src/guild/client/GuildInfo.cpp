/*
 * Turns a guild from the service's JSON into a `GuildInfo` and answers questions about it: who
 * holds which seat, how many members fit, how far its experience reaches, and how its values read
 * on screen. Limits and levels come from summing the rows of `GuildLevelData`. The experience is
 * not part of the struct, so callers pass the guild's total in.
 */
#include "guild/client/GuildInfo.h"

#include <algorithm>

#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "guild/client/GuildLevelData.h"
#include "tables/OptionSpecData.h"

namespace game {

static int ReadNumber(const JsonValue& value, int broken = 0) {
    // A missing value is 0, while text that is no number gives `broken`. So a guild without a
    // level entry reads as level 0, and one with an unreadable level as level 1.
    return value.IsNull() ? 0 : ParseInt(value.ToText()).value_or(broken);
}

std::optional<GuildInfo> GuildInfo::Read(const JsonValue& guild) {
    GuildInfo info;
    info._inDate = guild["inDate"].ToText();
    info._guildName = guild["guildName"].ToText();
    if (info._inDate.empty() || info._guildName.empty()) return std::nullopt;
    info._memberCount = ReadNumber(guild["memberCount"]);
    for (const JsonValue& entry : guild["viceMasterList"].Elements()) {
        info._viceMasterList.push_back({entry["inDate"].ToText(), entry["nickname"].ToText()});
    }
    info._masterNickname = guild["masterNickname"].ToText();
    info._masterInDate = guild["masterInDate"].ToText();
    // Upper and lower case are treated alike, so "True" counts; anything but that word means that
    // approval is needed.
    info._immediateRegistration = ToLower(guild["_immediateRegistration"].ToText()) == "true";
    info._countryCode = guild["_countryCode"].ToText();
    info._emblemId = ReadNumber(guild["emblem_id"]);
    info._content = guild["content"].ToText();
    info._notice = guild["notice"].ToText();
    info._level = ReadNumber(guild["level"], 1);
    info._joinConditionLevel = ReadNumber(guild["join_condition_level"], 1);
    info._dungeonEvenStarTotalCount = ReadNumber(guild["dungeon_even_star_total_cnt"]);
    info._dungeonOddStarTotalCount = ReadNumber(guild["dungeon_odd_star_total_cnt"]);
    return info;
}

GuildPosition GuildInfo::PositionOf(const std::string& playerInDate) const {
    // The master is tested first, so he stays master even if the list of vice masters has him too.
    if (playerInDate == _masterInDate) return GuildPosition::master;
    const bool isVice = std::ranges::count(_viceMasterList, playerInDate, &ViceMasterData::_indate);
    return isVice ? GuildPosition::viceMaster : GuildPosition::member;
}

int GuildInfo::GetMaxMember() const {
    return KxSpecData::GetOptionInt("guild_start_member_count") +
           Truncate<int>(GuildLevelData::GetSumData(_level)._add_guild_member_cnt);
}

int GuildInfo::GetNextExp() const { return GuildLevelData::GetData(_level)._needExp; }

int GuildInfo::GetCurrentExp(int totalExp) const {
    // `GetSumData` treats levels below 1 as level 1, so at level 1 nothing may be subtracted. If
    // levels 1 and 2 need 100 and 200, a total of 250 at level 2 leaves 250 - 100 = 150 of the
    // 200.
    return totalExp - (_level > 1 ? GuildLevelData::GetSumData(_level - 1)._needExp : 0);
}

int GuildInfo::GetLevelWith(int totalExp) const {
    // Works on a copy, so that the two experience methods can be asked for each higher level while
    // this guild stays as it is. The result is never below the present level.
    GuildInfo raised = *this;
    const int highest = static_cast<int>(GuildLevelData::GetList().size());
    // With needs of 100, 200 and 0, a total of 320 passes level 1 (320 >= 100) and level 2 (220 >=
    // 200) and stops at 3, the highest. The test for a need above 0 also stops at a row that needs
    // nothing, which any total would pass.
    while (raised._level < highest && raised.GetNextExp() > 0 &&
           raised.GetCurrentExp(totalExp) >= raised.GetNextExp()) {
        ++raised._level;
    }
    return raised._level;
}

int GuildInfo::GetCurrentTotalStarCount() const {
    // The two counters take turns by the parity of the week: in week 8 the even one is current, in
    // week 9 the odd one.
    return KxTimer::GetNowWeekNumber() % 2 == 0 ? _dungeonEvenStarTotalCount
                                                : _dungeonOddStarTotalCount;
}

int GuildInfo::GetPreviousTotalStarCount() const {
    // The opposite choice to the one above: in week 8 this is the odd counter, which was current
    // in week 7.
    return KxTimer::GetNowWeekNumber() % 2 == 0 ? _dungeonOddStarTotalCount
                                                : _dungeonEvenStarTotalCount;
}

std::string GuildInfo::GetGuildLevelToString() const {
    return ToLocalizedStringFormat("level_desc", _level);
}

std::string GuildInfo::GetMemberToString() const {
    return Format("{0}/{1}", _memberCount, GetMaxMember());
}

std::string GuildInfo::GetContentToString() const {
    return _content.empty() ? ToLocalizedString("guild_content_none") : _content;
}

std::string GuildInfo::GetImmediateToString() const {
    return ToLocalizedString(_immediateRegistration ? "popup_guild_join_2" : "popup_guild_join_1");
}

Color GuildInfo::GetImmediateColor() const {
    return HexToColor(_immediateRegistration ? "#42D7F5" : "#44F542");
}

std::string GuildInfo::GetJoinConditionLevelToString() const {
    return _joinConditionLevel == 0 ? ToLocalizedString("popup_guild_no_condition")
                                    : ToText(_joinConditionLevel);
}

Color GuildInfo::GetJoinConditionColor() const {
    // Uses the same test for 0 as the text above, so the grey always goes with "no condition".
    return _joinConditionLevel == 0 ? HexToColor("#9AA0CC") : White;
}

}  // namespace game
