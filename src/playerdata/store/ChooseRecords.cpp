/*
 * Settles which copy of the save, the arena record and the guild record the player goes on with:
 * an operator's correction, the service's text or the device's. The save is chosen first, because
 * the arena record is converted from it and the guild record follows the side that it came from.
 * All three start as default records, which stay where no copy replaces them. If a save exists but
 * none of its copies can be read, Records becomes null and the other two are not looked at.
 */
#include "playerdata/store/ChooseRecords.h"

#include "core/online/GameLogs.h"
#include "engine/data/Json.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageNotices.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/FutureDates.h"
#include "playerdata/store/LocalCopies.h"

namespace game {
namespace {

constexpr std::size_t ShortestSaveCorrection = 10;

// A record, and the text that it was read from.
template <class Record>
struct Copy {
    std::string Text;
    std::unique_ptr<Record> Read;

    // An empty text is merely absent; only a text that fails to decode counts as damaged.
    bool IsDamaged() const { return !Text.empty() && !Read; }
};

template <class Record>
using Decoder = std::unique_ptr<Record> (*)(std::string_view);

template <class Record>
Copy<Record> ReadCopy(std::string text, Decoder<Record> decode) {
    // The decoder gets a view of the text, so it must run before the text is moved into the
    // result.
    auto record = decode(text);
    return {std::move(text), std::move(record)};
}

// A typing error must not wipe the player.
template <class Record>
std::unique_ptr<Record> ReadCorrection(const JsonValue& row, const char* column,
                                       Decoder<Record> decode, std::size_t shortest = 1) {
    const std::string text = CellText(row[column]);
    // A text below the shortest length counts as no correction. That covers the empty cell which
    // CloudWriter writes once a correction was taken.
    if (text.size() < shortest) return nullptr;
    auto record = decode(text);
    // An unreadable correction is reported and then treated as none, so the choice goes on between
    // the other copies.
    if (!record) Utils::BackendLog("Error_Correction", std::string(column) + " cannot be read");
    return record;
}

// A stamp that cannot be read becomes the earliest date, so its copy loses to one with a proper
// date.
DateTime TimeOf(const std::string& stamp) { return ParseDateTime(stamp).value_or(MinimumDateTime); }
DateTime SavedAt(const UserData& save) { return TimeOf(save._profile._offlineTime); }
DateTime SavedAt(const PvpUserDatas& arena) { return TimeOf(arena._offlineTime); }

template <class Record>
struct Choice {
    std::unique_ptr<Record> Read;  // null when no copy can be read
    bool IsLocal = false;
};

template <class Record>
Choice<Record> Choose(const std::string& key, std::unique_ptr<Record> correction,
                      std::string serverText, Decoder<Record> decode) {
    Copy<Record> server = ReadCopy(std::move(serverText), decode);
    Copy<Record> local = ReadCopy(Preferences::GetText(key), decode);
    if (server.IsDamaged() || local.IsDamaged()) {
        const bool hasAnother = correction || server.Read || local.Read;
        StorageNotices::Tell(hasAnother ? StorageNotices::Restored : StorageNotices::Lost);
    }

    // The device has gone on from its own upload, even within the same second or after its date
    // was put right, and so has lost nothing that the upload holds.
    const bool isOwn = LocalCopies::IsOwnUpload(key, server.Text);
    // A local save of 12:00:05 beats an upload of 12:00:00. At equal times the service wins,
    // unless its text is this device's own upload. An own upload dated two years ahead of the
    // service's clock also loses, although the local time is earlier.
    const bool isLocalBetter =
        local.Read && (!server.Read || SavedAt(*local.Read) > SavedAt(*server.Read) ||
                       (isOwn && (SavedAt(*local.Read) == SavedAt(*server.Read) ||
                                  FutureDates::IsFarAhead(SavedAt(*server.Read)))));
    // The service's text is kept if it is damaged, if a foreign upload loses to the device, or if
    // it would have won but for the correction. An own upload that loses to the device needs no
    // keeping.
    if (server.IsDamaged() || (isLocalBetter ? !isOwn : correction != nullptr)) {
        LocalCopies::KeepAside(key, server.Text);
    }
    // The device's text is kept when a correction replaces it or when the service wins with a
    // different text.
    if (correction || (!isLocalBetter && local.Text != server.Text))
        LocalCopies::KeepAside(key, local.Text);

    // IsLocal stays false here, so after a corrected save the guild record is not taken from the
    // device on account of the save.
    if (correction) return {std::move(correction)};
    return {std::move(isLocalBetter ? local.Read : server.Read), isLocalBetter};
}

// Whether the copy of the device has won.
bool ChooseSave(const CloudRows& rows, ChosenRecords& chosen) {
    std::string text = CellText(rows.Save[Cloud::SaveColumn]);
    if (text.empty()) text = CellText(rows.Public[Cloud::SaveColumn]);
    auto correction =
        ReadCorrection(rows.Save, Cloud::SaveCorrection, &DecodeSave, ShortestSaveCorrection);
    chosen.Taken.UserData = correction != nullptr;
    // Has to be worked out before the text and the correction are moved away below. A copy on the
    // device does not count: the player is still new to the service.
    chosen.IsNewUser = text.empty() && !correction;

    auto save = Choose(Utils::Shared().USER_DATA_IN_DATE, std::move(correction), std::move(text),
                       &DecodeSave);
    if (save.Read) {
        chosen.Records->Save = std::move(save.Read);
    } else if (!chosen.IsNewUser) {
        // ChooseRecords takes the null as its sign to stop. A new user without a readable copy
        // keeps the default save instead.
        chosen.Records.reset();
    }
    return save.IsLocal;
}

void ChooseArena(const JsonValue& row, ChosenRecords& chosen) {
    // Fills the default arena record from the chosen save. The result stands when there is no row
    // or no copy can be read.
    chosen.Records->Arena->ConvertDatas(*chosen.Records->Save);
    if (row.IsNull()) return;
    auto correction = ReadCorrection(row, Cloud::ArenaCorrection, &DecodeArena);
    chosen.Taken.PvpData =
        correction || !row.Has(Cloud::ArenaCorrection);  // a write makes the column
    auto arena = Choose(Utils::Shared().PVP_USER_DATA_IN_DATE, std::move(correction),
                        CellText(row[Cloud::ArenaColumn]), &DecodeArena);
    if (arena.Read) chosen.Records->Arena = std::move(arena.Read);
}

// The guild record has no time of its own: it comes from where the save came from.
void ChoosePublic(const JsonValue& row, bool isSaveLocal, ChosenRecords& chosen) {
    const std::string country = CellText(row[Cloud::CountryCorrection]);
    chosen.Taken.CountryCode = !country.empty();
    chosen.Records->CountryCode = country.empty() ? CellText(row[Cloud::CountryColumn]) : country;

    Copy<GuildUserData> guild = ReadCopy(CellText(row[Cloud::GuildColumn]), &DecodeGuild);
    // Upload compares the live guild record with this text to see whether it has changed. It must
    // be made before guild.Read is moved away and while Records still holds the default guild.
    chosen.UploadedGuild = ToJson(guild.Read ? *guild.Read : *chosen.Records->Guild);
    auto correction = ReadCorrection(row, Cloud::GuildCorrection, &DecodeGuild);
    chosen.Taken.GuildData = correction != nullptr;
    if (guild.IsDamaged() || correction)
        LocalCopies::KeepAside(LocalCopies::GuildKey(), guild.Text);
    auto local = DecodeGuild(Preferences::GetText(LocalCopies::GuildKey()));
    // The order is the correction, then the device's copy if the save is local or the service's
    // text is damaged, then the service's. If none applies the default guild stays, and the player
    // is told of a loss only when there was a damaged text.
    if (correction) {
        chosen.Records->Guild = std::move(correction);
    } else if (local && (isSaveLocal || guild.IsDamaged())) {
        chosen.Records->Guild = std::move(local);
    } else if (guild.Read) {
        chosen.Records->Guild = std::move(guild.Read);
    } else if (guild.IsDamaged()) {
        StorageNotices::Tell(StorageNotices::Lost);
    }
}

}  // namespace

// A cell {"S": "abc"} gives "abc", one with a "NULL" member gives "", and a plain cell gives its
// own text.
std::string CellText(const JsonValue& cell) {
    if (cell.Has("S")) return cell["S"].ToText();
    return cell.Has("NULL") ? "" : cell.ToText();
}

ChosenRecords ChooseRecords(const CloudRows& rows) {
    ChosenRecords chosen;
    chosen.Records = std::make_unique<PlayerRecords>();
    const bool isSaveLocal = ChooseSave(rows, chosen);
    // The two steps below dereference Records, so a null must not get past this line.
    if (!chosen.Records) return chosen;
    ChooseArena(rows.Arena, chosen);
    ChoosePublic(rows.Public, isSaveLocal, chosen);
    return chosen;
}

}  // namespace game
