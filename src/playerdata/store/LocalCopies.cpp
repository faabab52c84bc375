/*
 * Writes the loaded player's save, arena and guild records to the device's preferences, and keeps
 * two side notes for each key: hashes of recent uploads and texts put aside. `Store` does the
 * writing; the frame and disk variants only decide when it runs. The session remembers the texts
 * last written. Side notes lie under the record's key plus a suffix, so `Delete` removes the
 * records and leaves the notes.
 */
#include "playerdata/store/LocalCopies.h"

#include "core/text/SaveText.h"
#include "engine/base/Codecs.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/common/Search.h"
#include "playerdata/store/StoreSession.h"

namespace game::LocalCopies {

constexpr std::size_t UploadsRemembered = 8;
constexpr std::size_t TextsKeptAside = 5;

static std::string UploadsKey(const std::string& key) { return key + " uploads"; }
static std::string AsideKey(const std::string& key, std::size_t age) {
    return key + " aside " + ToText(age);
}

std::string GuildKey() { return Utils::Shared().USER_DATA_IN_DATE + " guild"; }

void Store() {
    StoreSession& session = KxUserData::Session();
    if (!session.IsLoaded) return;
    const UserDataEntity& mine = KxUserData::Mine();
    // With one time for both, a load takes them from the same place.
    mine.Arena()._offlineTime = mine.Profile()._offlineTime;
    if (mine.Arena()._offlineTime.empty()) KxUserData::Stamp(mine.Arena()._offlineTime);
    session.StoredSave = ToJson(mine.Data());
    session.StoredArena = ToJson(mine.Arena());
    session.StoredMails = mine.Data()._takenMails;
    Preferences::SetText(Utils::Shared().USER_DATA_IN_DATE, session.StoredSave,
                         &Utils::CompressString);
    Preferences::SetText(Utils::Shared().PVP_USER_DATA_IN_DATE, session.StoredArena);
    Preferences::SetText(GuildKey(), ToJson(mine.Guild()), &Utils::CompressString);
}

void StoreOnceInFrame() {
    const int frame = Time::FrameCount();
    // The frame is noted before writing, so a change made after the first call in a frame waits
    // for another call in a later one.
    if (std::exchange(KxUserData::Session().StoredFrame, frame) != frame) Store();
}

static Routine StoreLater() {
    while (!Preferences::IsReady()) co_await EndOfFrame();
    Store();
}

void StoreWhenReady() {
    StoreSession& session = KxUserData::Session();
    // One waiting routine is enough, because `Store` reads the records when it runs and so
    // includes whatever changed meanwhile.
    if (!Routines::IsRunning(session.Storing)) session.Storing = session.Start(StoreLater());
}

void Delete() {
    Preferences::Delete(Utils::Shared().USER_DATA_IN_DATE);
    Preferences::Delete(Utils::Shared().PVP_USER_DATA_IN_DATE);
    Preferences::Delete(GuildKey());
}

// Every key starts with an in-date, so "2027-01-04 guild" is cut to "2027-01-04" and parsed as
// midnight of that day. `OwnersKey` has no date and is compared whole.
bool IsKeyOfCopy(std::string_view key) {
    constexpr std::size_t DateLength = 10;  // an in-date begins "2027-01-04"
    return key == OwnersKey ||
           ParseDateTime(std::string(key.substr(0, DateLength)) + " 00:00:00").has_value();
}

void NoteUpload(const std::string& key, const std::string& hash) {
    // The newest hash goes in front and the cut drops the oldest. This needs hashes of one length:
    // at 64 characters each, eight fill 512.
    const std::string hashes = hash + Preferences::GetText(UploadsKey(key));
    Preferences::SetText(UploadsKey(key), hashes.substr(0, UploadsRemembered * hash.size()));
}

bool IsOwnUpload(const std::string& key, std::string_view text) {
    return Contains(Preferences::GetText(UploadsKey(key)), Sha256(text));
}

void KeepAside(const std::string& key, std::string text) {
    std::vector<std::string> kept = KeptAside(key);
    // A text that is already kept is not moved to the front, so repeats cannot push out the
    // others.
    if (text.empty() || Holds(kept, text)) return;
    kept.insert(kept.begin(), std::move(text));
    // With five kept and one new, the list has six texts and the oldest is not written again.
    for (std::size_t age = 0; age < std::min(kept.size(), TextsKeptAside); ++age) {
        Preferences::SetText(AsideKey(key, age), std::move(kept[age]));
    }
}

std::vector<std::string> KeptAside(const std::string& key) {
    std::vector<std::string> kept;
    // Ages count up from 0 without gaps; the first missing one ends the list.
    while (Preferences::Has(AsideKey(key, kept.size()))) {
        kept.push_back(Preferences::GetText(AsideKey(key, kept.size())));
    }
    return kept;
}

}  // namespace game::LocalCopies
