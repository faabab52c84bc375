/*
 * Gathers the guild ranking page by page into one list. LoadRankData starts afresh,
 * LoadNextRankData starts the routine Read for one more page, and Read passes the whole list to
 * the callbacks. The number in _load ties a running Read to the LoadRankData that began it.
 */
#include "guild/client/GuildRanking.h"

#include "backend/Guilds.h"
#include "core/online/Rankings.h"
#include "core/text/Extensions.h"
#include "playerdata/common/Search.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game {

constexpr int RowsOfAPage = 50;

GuildRankItem GuildRankItem::Read(const JsonValue& row) {
    const auto number = [&](const char* key) { return static_cast<int>(row[key].ToWhole()); };
    return {row["guildInDate"].ToText(), row["guildName"].ToText(), number("score"),
            number("index"), number("rank")};
}

void GuildDungeonRankDataHandle::LoadRankData() {
    _rankItemList.clear();
    _readOffset = 0;
    // The total is unknown yet; 1 lets the first page through, as 0 < 1, and the reply brings the
    // real one.
    _maxGuildCnt = 1;
    // Clearing _isReading lets the new load start at once, even with an old page under way; the
    // new _load makes that one stop.
    _isReading = _isReciveTop3 = false;
    ++_load;
    LoadNextRankData();
}

void GuildDungeonRankDataHandle::LoadNextRankData() {
    if (_isReading) return;
    _isReading = true;
    Routines::Start(Read(_load), {this, eSpan::Existence});
}

Routine GuildDungeonRankDataHandle::Read(int load) {
    const auto rankingId = Utils::GetBackEndGuildDungeonUUID();
    // With 120 guilds the offsets are 0, 50 and 100; at 120 nothing is asked, but _onResult is
    // still called.
    if (rankingId && _readOffset < _maxGuildCnt) {
        const Token block = CvsLoading::Block("GuildDungeonRankData");
        const BackendReply reply =
            co_await Backend::GetGuildRanking(*rankingId, RowsOfAPage, _readOffset);
        // Has to come before any member is touched, since list, offset and _isReading belong to
        // the newer load by now.
        if (load != _load) co_return;
        if (!reply.IsSuccess()) KxUi::ShowAlert(ToLocalizedString("guild_join_not_read"));
        for (const JsonValue& row : reply.Body["rows"].Elements()) {
            // Counts skipped duplicates too, because the offset follows the service's rows and not
            // the length of our list.
            ++_readOffset;
            GuildRankItem item = GuildRankItem::Read(row);
            if (!FindBy(_rankItemList, &GuildRankItem::guildInDate, item.guildInDate))
                _rankItemList.push_back(std::move(item));
        }
        // A failure leaves total and offset alone, so the next call asks for the same page again.
        if (reply.IsSuccess()) _maxGuildCnt = static_cast<int>(reply.Body["totalCount"].ToWhole());
    }
    _isReading = false;
    if (_onResult) _onResult(_rankItemList);
    // An empty list does not use up the one call, as the exchange is then never reached.
    if (_rankItemList.empty() || std::exchange(_isReciveTop3, true) || !_onReciveTop3) co_return;
    List best;
    std::ranges::copy_if(_rankItemList, std::back_inserter(best), [](const GuildRankItem& item) {
        // Shared ranks can give more than three rows: 1, 1, 3, 3 gives four.
        return item.rank >= 1 && item.rank <= 3;
    });
    _onReciveTop3(best);
}

}  // namespace game
