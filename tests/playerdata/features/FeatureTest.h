#pragma once

#include "GameTest.h"
#include "core/KxEventHandler.h"
#include "core/rewards/RewardData.h"
#include "engine/data/Json.h"
#include "game/GameState.h"
#include "playerdata/UserData.h"
#include "shell/Alerts.h"
#include "tables/OptionSpecData.h"

namespace game {

using Ints = std::vector<int>;

// A new player in a game without tables, on a Monday morning: each test brings the rows it needs.
class FeatureTest : public GameTest {
protected:
    FeatureTest() {
        TableBase::ClearAll();
        SetNow("2027-01-04 09:00:00");
    }

    static UserData& Data() { return KxUserData::Mine().Data(); }

    // Each row is a key with its four values.
    static void LoadOptions(std::vector<Lines> rows) {
        for (Lines& row : rows) row.resize(5);
        rows.insert(rows.begin(), {"data_type", "value_0", "value_1", "value_2", "value_3"});
        LoadTable<OptionSpecData>("Option", rows);
    }

    // Writes the name into the log whenever the event is raised.
    template <class... Args>
    void Watch(Event<Args...>& event, std::string name) {
        event.Add(&_listener, [this, name](Args...) { Log.push_back(name); });
    }

    // As the next start would find it.
    template <class Record>
    static std::unique_ptr<Record> Reloaded(const Record& record) {
        return FromJson<Record>(ToJson(record));
    }

private:
    struct Listener : Object {
    } _listener;
};

}  // namespace game
