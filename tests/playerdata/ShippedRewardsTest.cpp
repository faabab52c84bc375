/*
 * Gathers each reward text that the shipped tables name, grants them all to one signed-in player
 * and checks that they survive saving and loading. NamedInTables fills a set through Note, the
 * test walks it with AddItem, and Records joins the player's data, arena and guild records into
 * one text. Comparing that text before and after a step shows whether anything changed.
 */
#include <set>

#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "engine/data/Csv.h"
#include "engine/data/Json.h"
#include "engine/device/Folders.h"
#include "playerdata/AddItem.h"
#include "playerdata/StoreTest.h"
#include "tables/OptionSpecData.h"
#include "tables/live/EventTables.h"
#include "tables/loading/ShippedTables.h"

namespace game {
namespace {

using namespace KxUserData;
using ShippedRewardsTest = StoreTest;

using Named = std::set<std::pair<std::string, int>>;  // texts, each with a count

void Note(Named& named, const std::string& text, const std::string& count) {
    const eItemType kind = Utils::ReplaceItemType(text);
    // For a wing or costume the count column holds an id, so each id stays an entry of its own.
    // Other kinds are noted with 1, and the set folds their repeats into one grant.
    const bool isCountAnId = kind == eItemType::wing || kind == eItemType::costume;
    if (kind != eItemType::none) named.emplace(text, isCountAnId ? ParseInt(count).value() : 1);
}

// The checks of the tables see to it that no reward column holds a text without a kind.
Named NamedInTables() {
    const std::pair<std::string_view, std::string_view> pairs[] = {
        {"reward_type", "reward_count"}, {"drop_item_type", "drop_item_count"}};
    Named named;
    for (const std::string& name : ShippedTableNames(Folders::Assets())) {
        const Csv table = ReadShippedTable(Folders::Assets(), name);
        for (std::size_t column = 0; column < table.Columns.size(); ++column) {
            for (const auto& [type, count] : pairs) {
                std::string partner = table.Columns[column];
                if (!Contains(partner, type)) continue;
                // A column "free_reward_type" is paired with "free_reward_count": only the matched
                // part is replaced, so any prefix or suffix must be the same in both.
                partner.replace(partner.find(type), type.size(), count);
                const auto counts =
                    std::ranges::find(table.Columns, partner) - table.Columns.begin();
                for (const Csv::Row& row : table.Rows)
                    Note(named, row.Cells[column], row.Cells.at(counts));
            }
        }
    }
    for (const OptionSpecData& option : KxSpecData::GetOptions()) {
        // This test comes first because the two sorts of option keep the count in different
        // values, value_1 here and value_0 below.
        if (Contains(option.data_type, "warming_up")) {
            Note(named, option.desc2, ToText(option.value_1));
        } else if (Contains(option.data_type, "reward") && !option.desc2.starts_with("pack_")) {
            Note(named, option.desc2, ToText(option.value_0));
        }
    }
    return named;
}

// These work through the purchase of their package, or elsewhere than in the record.
bool LeavesNoTrace(const std::string& text) {
    return text.starts_with("pack_") || text.starts_with("infinity_") || text.ends_with("_buff") ||
           text == "ads_remove" || text == "guild_exp" || text == "offline_reward_1_hour";
}

std::string Records() {
    return ToJson(Mine().Data()) + ToJson(Mine().Arena()) + ToJson(Mine().Guild());
}

TEST_F(ShippedRewardsTest, EachArrivesAndOutlastsASaveAndALoad) {
    SaveServerData();
    Run(1);
    ASSERT_TRUE(Reload());
    ASSERT_TRUE(KxSpecData::GetEvent());
    GetEventIdx();

    const Named named = NamedInTables();
    ASSERT_GT(named.size(), 80u);
    for (const auto& [text, count] : named) {
        auto reward = Utils::ReplaceRewardData(text, count);
        ASSERT_TRUE(reward) << text;
        const std::string before = Records();
        EXPECT_TRUE(AddItem(*reward)) << text;
        // Compares two truths: a text must change the records exactly when LeavesNoTrace denies
        // it, so a stale entry in that list fails as well.
        EXPECT_EQ(Records() == before, LeavesNoTrace(text)) << text << ' ' << count;
    }

    // The first round loads with the device's storage intact. The second wipes it after the
    // upload, so the records can only come back from the backend.
    for (const bool isUploaded : {false, true}) {
        isUploaded ? SaveServerData() : SaveData();
        Run(1);
        const std::string saved = Records();
        if (isUploaded) Preferences::DeleteAll();  // as on another device
        ASSERT_TRUE(Reload());
        EXPECT_EQ(Records(), saved) << (isUploaded ? "uploaded" : "on the device");
    }
}

}  // namespace
}  // namespace game
