// What the villagers cost the service's thread and its database, beside the player of day 365.

#include <filesystem>

#include "backend/service/Server.h"
#include "core/text/SaveText.h"
#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/Files.h"
#include "engine/base/Secrets.h"
#include "engine/base/Text.h"
#include "engine/dev/Bench.h"
#include "engine/device/Folders.h"

namespace game::villagers {
namespace {

using engine::Bench;
using engine::JsonValue;

// A service of its own that runs on this thread, with one player.
class BenchService {
public:
    // Prepares the one player through ordinary requests. The sign-up has to come first, since the
    // later requests carry the token that it returns.
    explicit BenchService(const std::string& folder)
        : _server({folder, engine::Folders::Assets(), "1", false, true}) {
        const JsonValue guest =
            JsonValue::Object({{"id", "bench"}, {"password", engine::MakeSecret()}});
        _token = Ask("account.signUp", guest)["accessToken"].ToText();
        // A missing file throws here, so nothing is measured without the player's save.
        const std::string file =
            engine::ReadFile(engine::Folders::Assets() + "/players/day365.jsonl").value();
        // Only the first line of the file is used, in the compressed form that the column holds.
        const std::string save = Utils::CompressString(file.substr(0, file.find('\n')));
        Insert("NewUserData", JsonValue::Object({{"UserDataJson", save}}));
        // Kept for Score, which must name the row that its points go to.
        _scoreRow = Insert("AnalysisData", {});
        Ask("account.setNickname", JsonValue::Object({{"nickname", "bench"}}));
    }

    // Time stands still but for this call, so a figure covers just the days that were skipped
    // before it.
    void Skip(int days) { _now += std::chrono::days(days); }

    JsonValue Read(const char* ranking = "rank-pvp-kr") {
        return Ask("rankings.best", JsonValue::Object({{"ranking", ranking}, {"limit", 100}}));
    }

    JsonValue RankGuilds() {
        return Ask("guild.ranking",
                   JsonValue::Object(
                       {{"ranking", "rank-guild-kr"}, {"limit", 50}, {"offset", 0}}))["rows"];
    }

    // The guild is also looked at once, a day after the request, so that this first look is not
    // part of a later figure.
    void JoinGuild(const JsonValue& ranked) {
        Ask("guild.apply", JsonValue::Object({{"guild", ranked["guildInDate"]}}));
        Skip(1);
        LookAtGuild();
    }

    void LookAtGuild() { Ask("guild.own", {}); }
    void Listen() { Ask("realtime.listen", JsonValue::Object({{"heard", 0}, {"since", 0}})); }

    void Score() {
        Ask("rankings.push",
            JsonValue::Object({{"ranking", "rank-pvp-kr"},
                               {"table", "AnalysisData"},
                               {"inDate", _scoreRow},
                               {"columns", JsonValue::Object({{"pvpPoint", 700}})}}));
    }

    void Meet(const JsonValue& row) {
        Ask("rows.ofOwner",
            JsonValue::Object({{"table", "NewUserData"}, {"owner", row["gamerInDate"]}}));
    }

private:
    // Each request passes through here with the bench's own clock. A refusal throws, so that a
    // failed request cannot pass for a fast one.
    JsonValue Ask(const char* name, const JsonValue& arguments) {
        BackendReply reply = _server.Handle({name, _token, arguments}, {_now, {}, ""}, false);
        if (!reply.IsSuccess()) throw engine::DataError("the service refuses: " + reply.Message);
        return std::move(reply.Body);
    }

    std::string Insert(const char* table, const JsonValue& columns) {
        return Ask("rows.insert",
                   JsonValue::Object({{"table", table}, {"columns", columns}}))["inDate"]
            .ToText();
    }

    service::Server _server;
    service::Moment _now = engine::MakeDateTime(2027, 1, 4);
    std::string _token, _scoreRow;
};

double KilobytesOfLargestFile(const std::string& folder) {
    std::uintmax_t largest = 0;
    // Looks only at files directly in the folder. The largest is taken for the database; an empty
    // folder gives 0.
    for (const auto& file : std::filesystem::directory_iterator(folder))
        largest = std::max(largest, file.is_regular_file() ? file.file_size() : 0);
    return static_cast<double>(largest) / 1024;
}

void MeasureVillagers() {
    // The secret in the name gives each run a new folder, so that it starts without a database and
    // does not meet another run.
    const std::string folder =
        std::filesystem::temp_directory_path() / ("villagers-" + engine::MakeSecret());
    std::filesystem::create_directory(folder);
    const auto measure = [](const char* figure, const std::function<void()>& work) {
        Bench::Report(figure, Bench::CpuMilliseconds(work));
    };
    {
        // The service lives in this inner block alone: it is gone before the file is measured and
        // the folder removed.
        BenchService service(folder);
        // Must be the first ranking read, since the figure is for the making. The next read, a day
        // later, shows the cost of an ordinary day.
        measure("villagers_making_ms", [&] { service.Read(); });
        service.Skip(1);
        JsonValue rows;
        measure("villagers_day_ms", [&] { rows = service.Read()["rows"]; });
        // Uses the rows that the measured read before it has left.
        measure("villagers_record_ms", [&] { service.Meet(rows.Elements().at(0)); });
        measure("villagers_guilds_making_ms", [&] { service.RankGuilds(); });
        service.Skip(1);
        // The rows are kept for JoinGuild, which applies to the first guild in the ranking.
        measure("villagers_guilds_day_ms", [&] { rows = service.RankGuilds(); });
        service.JoinGuild(rows[0]);
        service.Skip(1);
        // JoinGuild has already looked at the guild, so this is the cost of one further day in it.
        measure("villagers_company_day_ms", [&] { service.LookAtGuild(); });
        // A thousand at once, so the figure divided by 1000 is the cost of one poll.
        measure("villagers_1000_polls_ms", [&] {
            for (int i = 0; i < 1000; ++i) service.Listen();
        });
        service.Score();
        // The long absence comes after a score has been pushed. Both rankings are then read once,
        // each with its own figure.
        service.Skip(400);
        measure("villagers_return_ms", [&] { service.Read(); });
        measure("villagers_guilds_return_ms", [&] { service.RankGuilds(); });
        // From here on nothing is timed. The year with a daily look at the guild is played to fill
        // the database, whose size is reported at the end.
        for (int day = 0; day < 365; ++day) {
            service.Skip(1);
            service.LookAtGuild();
            service.RankGuilds();
        }
        // Twelve rounds of 30 days add 360 more days, with a score and a read of four rankings in
        // each.
        for (int month = 0; month < 12; ++month) {
            service.Score();
            service.Skip(30);
            for (const char* ranking : {"rank-pvp-pet-kr", "rank-crystal-kr", "rank-trans-kr"})
                service.Read(ranking);
            rows = service.Read()["rows"];
            // Every tenth row is met: of 100 rows, those at 0, 10 and so on up to 90.
            for (std::size_t i = 0; i < rows.Size(); i += 10) service.Meet(rows[i]);
        }
    }
    Bench::Report("villagers_database_kb", KilobytesOfLargestFile(folder));
    std::filesystem::remove_all(folder);
}

// The initialiser does the work: it enters the measurement under its name when the program starts.
const bool areVillagersMeasured = Bench::Add("villagers", &MeasureVillagers);

}  // namespace
}  // namespace game::villagers
