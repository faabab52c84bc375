#include "backend/service/Call.h"

#include <algorithm>

#include "engine/base/Codecs.h"
#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"

namespace game::service {

using eKind = JsonValue::eKind;

Refusal BadArgument(std::string_view name) {
    return {400, "BadArgument", "bad " + std::string(name)};
}
Refusal Forbidden(std::string message) { return {403, "ForbiddenException", std::move(message)}; }
Refusal NotFound(std::string_view what) { return {404, "404", "no such " + std::string(what)}; }
Refusal Taken(std::string_view what) { return {409, "Taken", std::string(what) + " is taken"}; }
Refusal NotNow(std::string message) { return {412, "NotNow", std::move(message)}; }

std::string Arguments::Text(std::string_view key, std::size_t mostBytes) const {
    if (_values[key].Kind() != eKind::Text) throw BadArgument(key);
    std::string text = _values[key].ToText();
    if (text.size() > mostBytes || !engine::IsUtf8(text)) throw BadArgument(key);
    return text;
}

std::string Arguments::Name(std::string_view key, std::size_t mostBytes) const {
    std::string text = Text(key, mostBytes);
    if (text.empty()) throw BadArgument(key);
    return text;
}

std::int64_t Arguments::Whole(std::string_view key, std::int64_t lowest,
                              std::int64_t highest) const {
    const std::int64_t value = _values[key].ToWhole();
    if (_values[key].Kind() != eKind::Number || value < lowest || value > highest) {
        throw BadArgument(key);
    }
    return value;
}

bool Arguments::Flag(std::string_view key) const {
    if (_values[key].Kind() != eKind::Bool) throw BadArgument(key);
    return _values[key].ToBool();
}

const JsonValue& Arguments::List(std::string_view key, std::size_t mostCount) const {
    const JsonValue& list = _values[key];
    if (list.Kind() != eKind::List || list.Size() > mostCount) throw BadArgument(key);
    return list;
}

const JsonValue& Arguments::Object(std::string_view key, std::size_t mostCount) const {
    const JsonValue& object = _values[key];
    const bool isObject = object.Kind() == eKind::Object || object.IsNull();
    if (!isObject || object.Size() > mostCount) throw BadArgument(key);
    return object;
}

std::string ToInDate(Moment moment) {
    const auto second = std::chrono::floor<std::chrono::seconds>(moment);
    std::string text = engine::ToText(second);
    text[text.find(' ')] = 'T';
    return text + "." + std::to_string(1000 + (moment - second).count()).substr(1) + "Z";
}

static constexpr char LastInDateSetting[] = "lastInDate";

std::string Call::NewInDate() {
    const std::int64_t last = JsonValue(Setting(LastInDateSetting)).ToWhole();
    const std::int64_t next = std::max<std::int64_t>(Now.time_since_epoch().count(), last + 1);
    SetSetting(LastInDateSetting, std::to_string(next));
    return ToInDate(Moment(std::chrono::milliseconds(next)));
}

std::string Call::Setting(std::string_view name) {
    return Db.First("SELECT value FROM settings WHERE name = ?", {name})["value"].ToText();
}

void Call::SetSetting(std::string_view name, std::string_view value) {
    Db.Run("REPLACE INTO settings VALUES (?, ?)", {name, value});
}

static bool IsDeeperThan(const JsonValue& value, int levels) {
    if (levels < 0) return true;
    for (const auto& [key, member] : value.Members()) {
        if (IsDeeperThan(member, levels - 1)) return true;
    }
    return std::ranges::any_of(value.Elements(), [&](const JsonValue& element) {
        return IsDeeperThan(element, levels - 1);
    });
}

std::string ToCell(const JsonValue& value, std::size_t mostBytes) {
    constexpr int MostLevels = 32;  // leaves the reader room for the reply around it
    if (IsDeeperThan(value, MostLevels)) throw BadArgument("nesting");
    std::string json = value.ToJson();
    if (json.size() > mostBytes) throw BadArgument("size");
    try {
        JsonValue::Parse(json);
    } catch (const engine::DataError&) {
        throw BadArgument("value");
    }
    return json;
}

JsonValue WithRows(JsonValue rows) {
    JsonValue body;
    body.Set("rows", std::move(rows));
    return body;
}

Topic::Topic(Sql schema, std::vector<Route> routes, void (*putRight)(Call& call))
    : Schema(schema), Routes(std::move(routes)), PutRight(putRight) {
    All().push_back(this);
}

static const Topic inDates("", {}, [](Call& call) { call.SetSetting(LastInDateSetting, ""); });

std::vector<const Topic*>& Topic::All() {
    static std::vector<const Topic*> topics;
    return topics;
}

}  // namespace game::service
