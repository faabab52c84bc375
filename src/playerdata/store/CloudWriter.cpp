/*
 * Turns the live records into row updates and sends them in one request. Write decides on the rows
 * and starts Upload, which waits for the end of the frame, collects the texts in a Parcel, has
 * them packed in the background and sends them if the same sign-in still holds. A success clears
 * the session's marks for the corrections of the written rows and remembers the guild record as
 * uploaded. The reply then goes to the callback.
 */
#include "playerdata/store/CloudWriter.h"

#include "backend/Backend.h"
#include "core/online/GameLogs.h"
#include "core/text/SaveText.h"
#include "engine/base/Background.h"
#include "engine/base/Codecs.h"
#include "engine/data/Json.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/store/LocalCopies.h"
#include "playerdata/store/StoreSession.h"
#include "tables/loading/TableLoading.h"

namespace game::CloudWriter {
namespace {

using KxUserData::Mine;
using KxUserData::Session;

// The records of one write: JSON at first, then in the form of their columns.
struct Parcel {
    std::string Save, Guild, Arena;
    std::string SaveHash, ArenaHash;
    std::vector<std::string> TakenMails;  // those whose items the save holds
    bool IsPacked = false;

    // Only the save and the guild record are compressed; the arena column holds plain JSON. The
    // hashes are taken afterwards, so they belong to the texts exactly as the columns get them.
    void Pack() {
        if (!Save.empty()) Save = Utils::CompressString(Save);
        if (!Guild.empty()) Guild = Utils::CompressString(Guild);
        SaveHash = Sha256(Save);
        ArenaHash = Sha256(Arena);
        // Set last, so that true means all the steps above have run.
        IsPacked = true;
    }
};

std::shared_ptr<Parcel> Collect(Rows rows) {
    auto parcel = std::make_shared<Parcel>();
    // The save and arena texts below come from what this call has stored, so the device and the
    // service get the same. A write of the public row alone stores only once the tables are there.
    if (rows.Save || rows.Arena || KxSpecData::IsInit()) LocalCopies::StoreOnceInFrame();
    if (rows.Save) {
        parcel->Save = Session().StoredSave;
        parcel->TakenMails = Session().StoredMails;
    }
    if (rows.Arena) parcel->Arena = Session().StoredArena;
    if (rows.Public) parcel->Guild = ToJson(Mine().Guild());
    return parcel;
}

Pending<bool> PackElsewhere(const std::shared_ptr<Parcel>& parcel) {
    const Pending<bool> isPacked;
    // Both functions share the parcel, which keeps it alive for the background work even if the
    // waiting routine has ended.
    Background::Run([parcel] { parcel->Pack(); },
                    [parcel, isPacked] { isPacked.Deliver(parcel->IsPacked); });
    return isPacked;
}

Backend::RowUpdate ArenaRow(const Parcel& parcel) {
    const std::string& inDate = Utils::Shared().PVP_USER_DATA_IN_DATE;
    // Noted before the request leaves, so the upload can be recognised even if its reply never
    // arrives.
    LocalCopies::NoteUpload(inDate, parcel.ArenaHash);
    JsonValue columns = JsonValue::Object({{Cloud::ArenaColumn, parcel.Arena}});
    // The correction is emptied only if the load has marked it; one that was not taken must stay
    // in its column.
    if (Session().ToClear.PvpData) columns.Set(Cloud::ArenaCorrection, "");
    return {Cloud::ArenaTable, inDate, std::move(columns)};
}

Backend::RowUpdate PublicRow(const Parcel& parcel) {
    JsonValue columns = JsonValue::Object({{Cloud::GuildColumn, parcel.Guild},
                                           {Cloud::CountryColumn, Mine().CountryCode()},
                                           {"heroLv", KxUserData::GetHeroLevel()},
                                           {"offlineTime", KxUserData::GetOfflineLastTime()},
                                           {"equipCostumeId", KxUserData::GetProfileIcon()}});
    if (Session().ToClear.CountryCode) columns.Set(Cloud::CountryCorrection, "");
    if (Session().ToClear.GuildData) columns.Set(Cloud::GuildCorrection, "");
    columns.Set("TitleRno", KxUserData::GetEquipTitleRno());
    // Each write of this row empties the old place of the save. For that reason Load writes the
    // save row along with it when the old place still held text.
    columns.Set(Cloud::SaveColumn, "");
    return {Cloud::PublicTable, Utils::Shared().USER_DATA_IN_DATE, std::move(columns)};
}

Backend::RowUpdate SaveRow(const Parcel& parcel) {
    // The hash goes under the in-date of the public row, while the update below names the save's
    // own row. ChooseSave looks its copies up by the same key, so the two places must change
    // together.
    LocalCopies::NoteUpload(Utils::Shared().USER_DATA_IN_DATE, parcel.SaveHash);
    JsonValue columns = JsonValue::Object({{Cloud::SaveColumn, parcel.Save}});
    if (Session().ToClear.UserData) columns.Set(Cloud::SaveCorrection, "");
    return {Cloud::SaveTable, Utils::Shared().NEW_USER_DATA_IN_DATE, std::move(columns)};
}

Backend::Request Send(Rows rows, const Parcel& parcel) {
    std::vector<Backend::RowUpdate> updates;
    if (rows.Arena) updates.push_back(ArenaRow(parcel));
    if (rows.Public) updates.push_back(PublicRow(parcel));
    if (rows.Save) updates.push_back(SaveRow(parcel));
    // A save goes as a transaction even on its own, because the taken mails travel with it. The
    // size check also keeps an empty list from reaching updates[0].
    if (rows.Save || updates.size() != 1) return Backend::Transaction(updates, parcel.TakenMails);
    return Backend::UpdateRow(updates[0].Table, updates[0].InDate, updates[0].Columns);
}

// Marks of rows that were not part of the write stay, so that a later write can still empty those
// columns.
void ForgetCorrections(Rows rows) {
    Corrections& left = Session().ToClear;
    if (rows.Save) left.UserData = false;
    if (rows.Arena) left.PvpData = false;
    if (rows.Public) left.CountryCode = left.GuildData = false;
}

Routine Upload(Rows rows, std::function<void(const BackendReply&)> onReply) {
    const int account = Backend::SessionNumber();
    co_await EndOfFrame();
    // What guild coins have bought lies in the save.
    if (rows.Public && KxSpecData::IsInit() && ToJson(Mine().Guild()) != Session().UploadedGuild)
        rows = AllRows;
    const std::shared_ptr<Parcel> parcel = Collect(rows);
    // Copied before the packing, which replaces the JSON in the parcel with compressed text.
    const std::string guild = parcel->Guild;
    const bool isPacked = co_await PackElsewhere(parcel);
    // The row builders read the in-dates only now. After a change of account they would put the
    // old player's records into the new player's rows.
    if (!Backend::IsSignedIn() || Backend::SessionNumber() != account) co_return;

    BackendReply reply;
    // This is the reply that the callback gets when the packing did not finish.
    reply.Failure = eFailure::Client;
    if (isPacked) reply = co_await Send(rows, *parcel);
    if (reply.IsSuccess()) ForgetCorrections(rows);
    // Remembers the text that was sent, not the live record. A change made during the request thus
    // still shows up as a difference at the next write.
    if (reply.IsSuccess() && rows.Public) Session().UploadedGuild = guild;
    if (onReply) onReply(reply);
}

}  // namespace

void Write(Rows rows, std::function<void(const BackendReply&)> onReply) {
    if (!KxUserData::IsLoaded()) return;
    // Before the tables are there a new player's save is not complete, and nothing is played.
    if (rows.Save || (rows.Arena && KxSpecData::IsInit())) rows = AllRows;
    Session().Start(Upload(rows, std::move(onReply)));
}

void LogMissingRow(const BackendReply& reply) {
    constexpr int MissingRowLog = 404;
    if (reply.ErrorCode != "404") return;
    Utils::BugLog("Indate가 없는 유저입니다. nick:" + Backend::Nickname() +
                      " utilsIndate: " + Utils::Shared().USER_DATA_IN_DATE +
                      " backendIndate: " + Backend::UserInDate() + " ",
                  MissingRowLog);
}

}  // namespace game::CloudWriter
