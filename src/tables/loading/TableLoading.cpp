#include "tables/loading/TableLoading.h"

#include <deque>

#include "backend/Backend.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "core/text/SaveText.h"
#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/base/Errors.h"
#include "engine/data/TableBase.h"
#include "engine/device/Folders.h"
#include "engine/storage/Preferences.h"
#include "shell/Alerts.h"
#include "tables/loading/Charts.h"

namespace game {

namespace {

// Reading the text again sends the game log that unreadable dates get.
const bool logsBadDates =
    TableBase::SetBadDateHandler([](const std::string& text) { ToDateTime(text); });

// A chart on its way into its table.
struct Chart {
    ChartCard Card;
    JsonValue Rows{};              // as the service sends them
    std::string SaveText{};        // as the cache keeps it
    TableBase::Content Content{};  // null when the game has no such table

    bool IsWhole() const { return !Content || Content->Fault.empty(); }

    // These run on any thread, where the large texts are also freed.
    void Read() { ReadJson(std::exchange(Rows, {}).ToText()); }
    void ReadCached() { ReadJson(Utils::DecompressString(std::exchange(SaveText, {}))); }
    void ReadForCache() {
        const std::string json = std::exchange(Rows, {}).ToText();
        SaveText = Utils::CompressString(json);
        ReadJson(json);
    }
    void ReadJson(std::string_view json) {
        TableBase* table = TableBase::Find(Card.chartName);
        if (!table) return;
        Content = table->Read(json);
        table->Verify(*Content);
    }
};

using Reading = Pending<std::shared_ptr<Chart>>;

Reading ReadAside(Chart chart, void (Chart::*read)()) {
    const auto shared = std::make_shared<Chart>(std::move(chart));
    const Reading reading;
    Background::Run([=] { (*shared.*read)(); }, [=] { reading.Deliver(shared); });
    return reading;
}

// What each table was last filled from.
struct Source {
    int FileId = 0;
    int Version = 0;
    TableBase::Content Content;
};
std::map<std::string, Source> sources;

const Source* FindInUse(const ChartCard& card) {
    const auto entry = sources.find(card.chartName);
    if (entry == sources.end()) return nullptr;
    const Source& source = entry->second;
    const bool isInUse = source.FileId == card.selectedChartFileId &&
                         source.Version == source.Content->Table->Version();
    return isInUse ? &source : nullptr;
}

void Use(const ChartCard& card, const TableBase::Content content) {
    if (!content) return;
    TableBase::Use(content);
    if (!content->Fault.empty()) return;
    sources[card.chartName] = {card.selectedChartFileId, content->Table->Version(), content};
}

// The preference that holds the file id of a table's last chart that could be read.
std::string LastGoodKey(const ChartCard& card) { return "LastGoodChart_" + card.chartName; }

// One load pass. Its steps are parts of one routine, so all of it ends with whoever waits for it.
struct Pass {
    std::function<void(const TableProgress&)> OnProgress;
    TableProgress Progress{};
    std::vector<ChartCard> Missing{};
    std::deque<Reading> Readings{};

    void Tell() const {
        if (OnProgress) OnProgress(Progress);
    }

    void Count(const ChartCard& card) {
        ++Progress.Loaded;
        Progress.Table = card.chartName;
        Tell();
    }

    void Finish(const Chart& chart) {
        Use(chart.Card, chart.Content);
        if (chart.IsWhole()) {
            Preferences::SetInt(LastGoodKey(chart.Card), chart.Card.selectedChartFileId);
        }
        Count(chart.Card);
    }
};

// Without a connection the common handling would leave the player no way on but to quit.
Routine AskToRetry(BackendReply failure) {
    if (failure.Failure != eFailure::Client) Utils::CommonError(failure);
    KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
    const Pending<bool> answer;
    KxUi::ShowRetryOrQuitPopup([answer] { answer.Deliver(true); });
    co_await answer;
}

Routine ListCharts(Pass* pass) {
    while (true) {
        const BackendReply reply = co_await Backend::GetChartList();
        if (reply.IsSuccess()) pass->Missing = ChooseCharts(reply.Body["rows"], Build::Version);
        if (!pass->Missing.empty()) break;
        co_await AskToRetry(reply);
    }
    pass->Progress.Count = static_cast<int>(pass->Missing.size());
    pass->Tell();
}

// An entry that cannot be read is deleted, so that its chart is fetched again.
Routine LoadCached(Pass* pass) {
    std::vector<Reading> readings;
    for (const ChartCard& card : std::exchange(pass->Missing, {})) {
        if (const Source* source = FindInUse(card)) {
            Use(card, source->Content);
            pass->Count(card);
        } else if (std::string text = Preferences::GetText(card.Key()); !text.empty()) {
            readings.push_back(ReadAside({card, {}, std::move(text)}, &Chart::ReadCached));
        } else {
            pass->Missing.push_back(card);
        }
    }
    for (const Reading& reading : readings) {
        const std::shared_ptr<Chart> chart = co_await reading;
        if (chart->IsWhole()) {
            pass->Finish(*chart);
        } else {
            Preferences::Delete(chart->Card.Key());
            pass->Missing.push_back(chart->Card);
        }
    }
}

// The rows of an older chart serve better than a part of the new ones.
Routine LoadLastGood(ChartCard card) {
    card.selectedChartFileId = Preferences::GetInt(LastGoodKey(card), -1);
    const std::string text = Preferences::GetText(card.Key());
    if (text.empty()) co_return;
    const Reading reading = ReadAside({card, {}, text}, &Chart::ReadCached);
    const std::shared_ptr<Chart> chart = co_await reading;
    if (chart->IsWhole()) Use(card, chart->Content);
}

// Only a chart that could be read is cached.
Routine FinishNextDownload(Pass* pass) {
    const Reading reading = pass->Readings.front();
    pass->Readings.pop_front();
    const std::shared_ptr<Chart> chart = co_await reading;
    if (chart->IsWhole()) {
        Preferences::SetCached(chart->Card.Key(), std::move(chart->SaveText));
    } else {
        ReportError(chart->Content->Fault);
        co_await LoadLastGood(chart->Card);
    }
    pass->Finish(*chart);
}

// Asks for all missing charts at once. Those that fail stay missing.
Routine Download(Pass* pass) {
    const std::vector<ChartCard> cards = std::exchange(pass->Missing, {});
    std::vector<Backend::Request> requests;
    for (const ChartCard& card : cards) {
        requests.push_back(Backend::GetChartContents(ToText(card.selectedChartFileId)));
    }
    BackendReply failure;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const BackendReply reply = co_await requests[i];
        if (reply.IsSuccess()) {
            pass->Readings.push_back(
                ReadAside({cards[i], reply.Body["rows"]}, &Chart::ReadForCache));
        } else {
            failure = reply;
            pass->Missing.push_back(cards[i]);
        }
        while (!pass->Readings.empty() && pass->Readings.front().await_ready()) {
            co_await FinishNextDownload(pass);
        }
    }
    while (!pass->Readings.empty()) co_await FinishNextDownload(pass);
    if (!pass->Missing.empty()) co_await AskToRetry(failure);
}

}  // namespace

float TableProgress::Fraction() const {
    return Count == 0 ? 0 : static_cast<float>(Loaded) / static_cast<float>(Count);
}

std::string TableProgress::PercentText() const {
    if (Count == 0) return "0%";
    return Format("<color=#CFCFCF><size=19>(1/2)</size></color> {0}%", Loaded * 100 / Count);
}

std::string TableProgress::SubText() const { return Table.empty() ? "" : Table + "..."; }

Routine KxSpecData::LoadTables(std::function<void(const TableProgress&)> onProgress) {
    LoadLocalSpec(Folders::Assets() + "/LocalSpecFiles");
    Pass pass{std::move(onProgress)};
    pass.Tell();
    co_await ListCharts(&pass);
    co_await LoadCached(&pass);
    while (!pass.Missing.empty()) co_await Download(&pass);
    _isInit = true;
}

Routine KxSpecData::ReloadTable(std::string tableName) {
    const BackendReply list = co_await Backend::GetChartList();
    if (!Utils::CommonError(list)) co_return;
    const std::vector<ChartCard> cards = ChooseCharts(list.Body["rows"], Build::Version);
    const auto card = std::ranges::find(cards, tableName, &ChartCard::chartName);
    if (card == cards.end() || FindInUse(*card)) co_return;

    Chart fetched{*card, Backend::GetLocalChart(card->Key())};
    if (fetched.Rows.IsNull()) {
        const std::string fileId = ToText(card->selectedChartFileId);
        const Backend::Request request = Backend::GetChartAndSave(fileId, card->Key());
        const BackendReply reply = co_await request;
        if (!Utils::CommonError(reply)) co_return;
        fetched.Rows = reply.Body["rows"];
    }
    const Reading reading = ReadAside(std::move(fetched), &Chart::Read);
    const std::shared_ptr<Chart> chart = co_await reading;
    if (chart->IsWhole()) {
        Use(*card, chart->Content);
    } else {
        Backend::DeleteLocalChart(card->Key());
        ReportError(chart->Content->Fault);
    }
}

}  // namespace game
