/*
 * Moves the dates of records saved more than a year ahead of the service's clock back to the
 * present. Mend writes each record as JSON, has the dates shifted in the text and decodes the
 * result. A record that cannot be decoded again stays as it was, and without a known time or a
 * readable save time nothing changes.
 */
#include "playerdata/store/FutureDates.h"

#include "core/clock/KxTimer.h"
#include "core/text/SaveText.h"
#include "engine/data/Json.h"

namespace game::FutureDates {
namespace {

constexpr std::size_t DayLength = 10;  // "2027-01-04"

// Dates are texts all over the records. In-dates look alike, but are names and stay.
std::string MoveBack(std::string json, DateTime from, TimeSpan span) {
    // Starts at 1 because the loop looks one character back; the bound keeps the character after
    // the day inside the text.
    for (std::size_t at = 1; at + DayLength < json.size(); ++at) {
        if (json[at - 1] != '"' || json[at + DayLength] == 'T') continue;
        const auto day = ParseDateTime(std::string_view(json).substr(at, DayLength), false);
        if (day && *day >= from) json.replace(at, DayLength, ToDayText(*day - span));
    }
    return json;
}

}  // namespace

bool IsFarAhead(DateTime savedAt) {
    return KxTimer::IsKnown() && savedAt - KxTimer::GetTime() > std::chrono::days(365);
}

void Mend(PlayerRecords& records) {
    const auto savedAt = ParseDateTime(records.Save->_profile._offlineTime);
    if (!savedAt || !IsFarAhead(*savedAt)) return;
    // Mails from before the wrong date may rightly last for 999 days.
    const DateTime today = DateOf(KxTimer::GetTime());
    // With today 2027-01-04 and a save of 2030-01-04, the limits are 2029-12-05 and 2029-09-30,
    // and the earlier one counts. Dates from then on move back by 1096 days, so 2030-01-05 becomes
    // 2027-01-05.
    const DateTime from = std::min(AddDays(DateOf(*savedAt), -30), AddDays(today, 1000));
    const auto mend = [&](const auto& record) {
        return MoveBack(ToJson(*record), from, DateOf(*savedAt) - today);
    };
    // The save and guild decoders expect the packed form of their columns, so the JSON is
    // compressed first. The arena decoder takes it plain.
    if (auto save = DecodeSave(Utils::CompressString(mend(records.Save))))
        records.Save = std::move(save);
    if (auto guild = DecodeGuild(Utils::CompressString(mend(records.Guild))))
        records.Guild = std::move(guild);
    if (auto arena = DecodeArena(mend(records.Arena))) records.Arena = std::move(arena);
}

}  // namespace game::FutureDates
