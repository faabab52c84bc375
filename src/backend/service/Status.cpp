// Time, latest version and maintenance.

#include "backend/service/Call.h"

namespace game::service {

static JsonValue Hello(Call&) { return {}; }

static JsonValue GetTime(Call& call) {
    return JsonValue::Object({{"utcTime", ToInDate(call.Now)}});
}

// What the operator has announced takes precedence; until then the answer is the version from the
// settings, with type "1".
static JsonValue GetVersion(Call& call) {
    const std::string announced = call.Setting("version");
    if (!announced.empty()) return JsonValue::Parse(announced);
    return JsonValue::Object({{"version", call.Setup.Version}, {"type", "1"}});
}

static JsonValue SetVersion(Call& call) {
    const JsonValue version = call.Args.Name("version");
    // Written as a negation so that a NaN is refused along with zero and negative numbers. The
    // version is stored as it was given, not as the number.
    if (!(version.ToDouble() > 0)) throw BadArgument("version");
    const char* type = call.Args.Flag("isNeeded") ? "2" : "1";
    call.SetSetting("version", JsonValue::Object({{"version", version}, {"type", type}}).ToJson());
    return {};
}

// The server tests this setting only for being empty, so "" means off. A change shows from the
// next request on.
static JsonValue SetMaintenance(Call& call) {
    call.SetSetting("maintenance", call.Args.Flag("isOn") ? "on" : "");
    return {};
}

// The server keeps its clock in this table as well, under the name "clock".
static const Topic topic(
    "CREATE TABLE IF NOT EXISTS settings (name TEXT PRIMARY KEY, value TEXT NOT NULL)",
    {{"status.hello", eAccess::Anyone, &Hello},
     {"status.time", eAccess::Anyone, &GetTime},
     {"status.version", eAccess::Anyone, &GetVersion},
     {"status.setVersion", eAccess::Operator, &SetVersion},
     {"status.setMaintenance", eAccess::Operator, &SetMaintenance}});

}  // namespace game::service
