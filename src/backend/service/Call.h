#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "backend/service/Database.h"
#include "engine/data/JsonValue.h"
#include "engine/time/Clock.h"

namespace game::service {

using engine::JsonValue;
using Moment = engine::Clock::Moment;

struct Settings {
    std::string Folder;   // of the database; "" keeps it in memory
    std::string Assets;   // with "tables" and "texts"
    std::string Version;  // the latest, until the operator names another
    bool AcceptsTestIdentities = false;
    bool HasVillagers = false;  // until the operator says otherwise
};

// Thrown to refuse a request; nothing that it has written stays.
struct Refusal {
    int Status;
    std::string Code;
    std::string Message;
};

Refusal BadArgument(std::string_view name);
Refusal Forbidden(std::string message);
Refusal NotFound(std::string_view what);
Refusal Taken(std::string_view what);
Refusal NotNow(std::string message);

constexpr std::size_t MostNameBytes = 128;
constexpr std::size_t MostTextBytes = 8 << 10;

// The arguments of a request. What is missing, of another kind or out of bounds is refused.
class Arguments {
public:
    explicit Arguments(const JsonValue& values) : _values(values) {}

    std::string Text(std::string_view key, std::size_t mostBytes = MostNameBytes) const;
    std::string Name(std::string_view key, std::size_t mostBytes = MostNameBytes) const;  // not ""
    std::int64_t Whole(std::string_view key, std::int64_t lowest, std::int64_t highest) const;
    bool Flag(std::string_view key) const;
    const JsonValue& List(std::string_view key, std::size_t mostCount) const;
    const JsonValue& Object(std::string_view key, std::size_t mostCount) const;  // null: empty

private:
    const JsonValue& _values;
};

// One request while it is carried out, inside a transaction of its own.
struct Call {
    Database& Db;
    const Settings& Setup;
    // By file id, to find one without reading all.
    std::map<std::string, std::string>& ListedCharts;
    Arguments Args;
    Moment Now;
    std::string Player;  // the in-date of whoever the token belongs to; "" for nobody
    // Set for what the device's own files refer to, and so could not do without after a damage.
    bool NeedsGoodCopy = false;
    std::string Language{};  // the reader's: "en"

    std::string NewInDate();                     // the time, moved on a little where another has it
    std::string Setting(std::string_view name);  // "" when there is none
    void SetSetting(std::string_view name, std::string_view value);
};

// "2027-01-04T00:00:00.000Z": such texts sort as their times do.
std::string ToInDate(Moment moment);

// As JSON to keep in a cell. What is too large or could not be read back is refused.
std::string ToCell(const JsonValue& value, std::size_t mostBytes);

JsonValue WithRows(JsonValue rows);  // the usual body: {"rows": ...}

enum class eAccess { Anyone, Player, Operator };

struct Route {
    std::string_view Name;
    eAccess Access;
    JsonValue (*Handle)(Call& call);  // answers the body; null gives the status 204
};

// A part of the service with its tables and requests. It makes itself known as a static object in
// its own file. The schema is run at every start.
//
// `putRight` runs when the service's time has gone back, because the device's date was wrong: what
// has happened cannot lie ahead, and counts as now.
struct Topic {
    Topic(Sql schema, std::vector<Route> routes, void (*putRight)(Call& call) = nullptr);

    static std::vector<const Topic*>& All();

    Sql Schema;
    std::vector<Route> Routes;
    void (*PutRight)(Call& call);
};

}  // namespace game::service
