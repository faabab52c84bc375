#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Prelude.h"
#include "engine/data/JsonValue.h"

namespace game {

struct GuildRankItem {
    std::string guildInDate;
    std::string guildName;
    int score = 0;  // this week's stars
    int index = 0;
    int rank = 0;  // equal scores share one

    static GuildRankItem Read(const engine::JsonValue& row);
};

// The guild dungeon's ranking in the player's country group, read page by page. It belongs to the
// screen that shows it.
class GuildDungeonRankDataHandle : public Object {
public:
    using List = std::vector<GuildRankItem>;

    std::function<void(const List&)> _onResult;      // all rows so far, after every page
    std::function<void(const List&)> _onReciveTop3;  // ranks 1 to 3, once for each `LoadRankData`

    void LoadRankData();      // from the first page
    void LoadNextRankData();  // does nothing behind the last row or while a page is under way
    const List& GetList() const { return _rankItemList; }

private:
    Routine Read(int load);

    List _rankItemList;
    int _readOffset = 0;
    int _maxGuildCnt = 1;
    int _load = 0;  // replies of an older one are dropped
    bool _isReading = false;
    bool _isReciveTop3 = false;
};

}  // namespace game
