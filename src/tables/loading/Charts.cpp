/*
 * Chooses which file of each table to load and fills the device's cache from files shipped with
 * the app. The `save-seeds` command writes such files, choosing them through the same
 * ChooseCharts, and LoadLocalSpec copies them into the preferences under keys of the form that
 * ChartCard::Key builds. Writer and reader must agree on the three parts of the file name, joined
 * by underscores. Another command deletes the client's copies.
 */
#include "tables/loading/Charts.h"

#include <filesystem>

#include "Prelude.h"
#include "backend/Backend.h"
#include "core/text/SaveText.h"
#include "engine/app/Build.h"
#include "engine/base/Errors.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/data/TableBase.h"
#include "engine/dev/Commands.h"
#include "engine/storage/Preferences.h"
#include "shell/Alerts.h"

namespace game {

std::string ChartCard::Key() const { return chartName + ToText(selectedChartFileId); }

std::vector<ChartCard> ChooseCharts(const JsonValue& rows, std::string_view appVersion) {
    std::vector<ChartCard> cards;
    for (const JsonValue& row : rows.Elements()) {
        const std::string name = row["chartName"].ToText();
        const std::vector<std::string_view> parts = Split(name, '_');
        const std::optional<int> fileId = ParseInt(row["selectedChartFileId"].ToText());
        const bool isOurVersion = parts[0] == appVersion;
        // Skips names without a second part, ids that aren't numbers, and charts for other
        // versions.
        if (parts.size() < 2 || !fileId || (parts[0] != "0" && !isOurVersion)) continue;

        const auto card = std::ranges::find(cards, parts[1], &ChartCard::chartName);
        if (card == cards.end()) {
            cards.push_back({std::string(parts[1]), *fileId});
        } else if (isOurVersion) {
            // With "0_Stage" as 10 and "1.04_Stage" as 12, version 1.04 gets 12 in either order,
            // as a general row never replaces an id already set.
            card->selectedChartFileId = *fileId;
        }
    }
    return cards;
}

void LoadLocalSpec(const std::string& seedFolder) {
    const std::string flag = "LoadLocalSpec" + Build::Version;
    if (Preferences::GetInt(flag) != 0) return;
    for (const std::string& file : ListFiles(seedFolder, ".txt")) {
        const std::string name = std::filesystem::path(file).stem();
        const std::vector<std::string_view> parts = Split(name, '_');
        if (parts.size() < 3) continue;
        // "0_Quest_41" is stored under "Quest41", the key of a card with that name and id.
        Preferences::SetCached(std::string(parts[1]).append(parts[2]), ReadFile(file).value_or(""));
    }
    // Set last, so a copy that was cut short starts again at the next call.
    Preferences::SetInt(flag, 1);
}

// The options change too often to be worth a seed.
static Routine SaveSeeds(Commands::Words words) {
    const BackendReply list = co_await Backend::GetChartList();
    if (!list.IsSuccess()) throw DataError("no list of charts: " + list.Message);
    const std::vector<ChartCard> cards = ChooseCharts(list.Body["rows"], Build::Version);
    for (const ChartCard& card : cards) {
        if (card.chartName == "Option" || !TableBase::Find(card.chartName)) continue;
        const std::string fileId = ToText(card.selectedChartFileId);
        const BackendReply chart = co_await Backend::GetChartContents(fileId);
        // A failure ends the command here; files written before it stay.
        if (!chart.IsSuccess())
            throw DataError("no chart " + card.chartName + ": " + chart.Message);
        WriteFile(Format("{0}/0_{1}_{2}.txt", words[0], card.chartName, fileId),
                  Utils::CompressString(chart.Body["rows"].ToText()));
    }
}

static Routine RemoveLocalSpecDatas(Commands::Words) {
    for (const std::string& name : TableBase::Names()) Backend::DeleteLocalChart(name);
    KxUi::ShowAlert("데이터가 삭제 되었습니다.");
    co_return;
}

// These constants exist so that their initializers register the commands at startup.
static const bool hasSaveSeeds = Commands::Add(
    "save-seeds FOLDER", "writes the service's charts as files for LocalSpecFiles", &SaveSeeds);
static const bool hasForgetCharts = Commands::Add(
    "forget-charts", "drops the client's copies of reloaded charts", &RemoveLocalSpecDatas);

}  // namespace game
