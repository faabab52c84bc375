/*
 * Holds the session and the live records, and brings a player in from the service. InitData stores
 * what was played, logs out and starts Load, which reads the rows, inserts those that do not
 * exist, and settles on the records with ChooseRecords and the search for orphans. Adopt then
 * makes them live and marks the session as loaded, which CloudWriter::Write requires.
 * FinishWithTables waits for the spec tables and does the rest. A load that gives up delivers
 * false.
 */
#include "playerdata/store/Loading.h"

#include <array>

#include "backend/AccountKind.h"
#include "backend/Backend.h"
#include "backend/Realtime.h"
#include "core/KxEventHandler.h"
#include "core/enums/AccountMode.h"
#include "core/enums/GearEnums.h"
#include "core/enums/StageType.h"
#include "core/online/MyGuildData.h"
#include "core/online/Rankings.h"
#include "core/online/Replies.h"
#include "core/rules/DungeonRules.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Codecs.h"
#include "engine/data/Json.h"
#include "engine/device/Application.h"
#include "engine/storage/Preferences.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/store/ChooseRecords.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/FutureDates.h"
#include "playerdata/store/LocalCopies.h"
#include "playerdata/store/Orphans.h"
#include "playerdata/store/StoreSession.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "tables/collection/CostumeTables.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/loading/TableLoading.h"

namespace game::KxUserData {
namespace {

constexpr int StarterDagger = 1;

// Returns the pointer itself by reference, so that LogOut can put a fresh session in its place. A
// reference from Session() must therefore not be kept across a logout.
std::unique_ptr<StoreSession>& SessionPlace() {
    static auto session = std::make_unique<StoreSession>();
    return session;
}

// One of the player's four rows on its way in.
struct RowLoad {
    // The request is made in the constructor, so Load has made all four before it waits for the
    // first.
    RowLoad(const char* table, std::string& inDate)
        : Table(table), InDate(&inDate), Request(Backend::GetMyRows(table)) {}

    const char* Table;
    // Points at the shared value, so an in-date is visible to the rest of the game as soon as it
    // is read or inserted.
    std::string* InDate;
    Backend::Request Request;
    JsonValue Columns;  // null when there was no row
    bool IsFailed = false;
};

Routine Read(RowLoad* row) {
    const BackendReply reply = co_await row->Request;
    row->IsFailed = !reply.IsSuccess();
    row->Columns = reply.Body["rows"][std::size_t{0}];
    *row->InDate =
        row->Columns.IsNull() ? "" : Utils::ConvertInDate(CellText(row->Columns["inDate"]));
}

// An in-date means that the row exists. A failed read leaves none either, so Load has to check for
// failures before it calls this.
Routine InsertIfMissing(RowLoad* row, JsonValue columns) {
    if (!row->InDate->empty()) co_return;
    BackendReply reply = co_await Backend::InsertRow(row->Table, columns);
    // Only a storage failure is tried again, each time after OfferRetry has finished. Other
    // failures end up in IsFailed.
    while (reply.Failure == eFailure::Storage) {
        co_await Utils::OfferRetry(reply);
        reply = co_await Backend::InsertRow(row->Table, columns);
    }
    row->IsFailed = !reply.IsSuccess();
    // Columns stays null after an insert, by which Load can later tell a new row from one that it
    // has read.
    if (reply.IsSuccess()) *row->InDate = Utils::ConvertInDate(reply.Body["inDate"].ToText());
}

// Nothing is saved before all four rows exist.
Routine Load(Pending<bool> result) {
    Utils::SharedValues& shared = Utils::Shared();
    RowLoad profile(Cloud::PublicTable, shared.USER_DATA_IN_DATE);
    RowLoad analysis(Cloud::AnalysisTable, shared.ANALYSIS_DATA_IN_DATE);
    RowLoad save(Cloud::SaveTable, shared.NEW_USER_DATA_IN_DATE);
    RowLoad arena(Cloud::ArenaTable, shared.PVP_USER_DATA_IN_DATE);
    const std::array rows{&profile, &analysis, &save, &arena};
    // Delivers false itself, so a caller only has to return when this gives true.
    const auto givesUp = [&] {
        if (std::ranges::none_of(rows, &RowLoad::IsFailed)) return false;
        Utils::ProtocolFail(true, false);  // ends all toasts, so the word comes after it
        KxUi::ShowAlert(ToLocalizedString("network_error_2"));
        result.Deliver(false);
        return true;
    };
    for (RowLoad* row : rows) co_await Read(row);
    if (givesUp()) co_return;

    const std::string oldSave = CellText(profile.Columns[Cloud::SaveColumn]);
    const JsonValue firstProfile = JsonValue::Object({{Cloud::SaveColumn, ""}});
    // A new save row starts with the text from the old place, so that text is in both rows before
    // the old column is emptied.
    const JsonValue firstSave = JsonValue::Object({{Cloud::SaveColumn, oldSave}});
    const JsonValue firstAnalysis = JsonValue::Object({{"stage", 0},
                                                       {"payCnt", 0},
                                                       {"payPrice", 0},
                                                       {"playTime", 0},
                                                       {"gem", 0},
                                                       {"mission", 0}});
    co_await InsertIfMissing(&profile, firstProfile);
    co_await InsertIfMissing(&analysis, firstAnalysis);
    co_await InsertIfMissing(&save, firstSave);
    if (givesUp()) co_return;

    // A save row that was just inserted still has null columns here, so ChooseSave finds the old
    // text through the public row.
    ChosenRecords chosen = ChooseRecords({profile.Columns, save.Columns, arena.Columns});
    // Leaves before Adopt, so the session never counts as loaded and no write can replace the
    // unreadable save on the service.
    if (!chosen.Records) {
        CvsLoading::ShowNetworkError(ToLocalizedString("save_unreadable_desc"), true);
        result.Deliver(false);
        co_return;
    }
    Orphans::Search orphan;
    const bool isGuest = eAccountMode{Backend::AccountKind()} == eAccountMode::Guest;
    // The search is only for a guest who has no save on the service and none on this device under
    // his in-date.
    if (isGuest && chosen.IsNewUser && !Preferences::Has(*profile.InDate))
        co_await Orphans::Find(&orphan);
    // Lends the flag of the save row to the search, so that givesUp reports its failure too. The
    // flag was false after the check above.
    save.IsFailed = orphan.IsFailed;
    if (givesUp()) co_return;
    // Must be asked before the move on the next line, which leaves orphan.Records null.
    const bool takesOrphan = orphan.Records != nullptr;
    if (takesOrphan) chosen.Records = std::move(orphan.Records);
    // Comes before the arena record is turned into JSON, so a new arena row gets the mended dates.
    FutureDates::Mend(*chosen.Records);

    const std::string arenaJson = ToJson(*chosen.Records->Arena);
    const JsonValue firstArena = JsonValue::Object({{Cloud::ArenaColumn, arenaJson}});
    // The arena row is inserted last because its first content is converted from the chosen save.
    co_await InsertIfMissing(&arena, firstArena);
    if (givesUp()) co_return;
    // Only for a row inserted just now: its text came from this device and must be known as an own
    // upload at the next load.
    if (arena.Columns.IsNull()) LocalCopies::NoteUpload(*arena.InDate, Sha256(arenaJson));

    Session().ToClear = chosen.Taken;
    Session().UploadedGuild = chosen.UploadedGuild;
    // Whoever takes over an orphan has played before, so he is not new although the service had no
    // save for him.
    Adopt(std::move(chosen.Records), chosen.IsNewUser && !takesOrphan);
    if (takesOrphan) Orphans::TakeOver(orphan.Account);
    Orphans::NoteOwner();
    // The old column is emptied only together with a write of the new one.
    if (!oldSave.empty() || takesOrphan) CloudWriter::Write({.Save = true, .Public = true});
    // This write empties the correction that was taken, or creates its column if the row had none.
    if (chosen.Taken.PvpData) SavePvpData();
    result.Deliver(true);
}

// A player counts as new until the first upload, and may have played before that.
void GiveStarterDagger() {
    // A player who already has the dagger gets nothing and keeps what he has equipped, so a
    // restart before the first upload changes nothing.
    if (Mine().Equipments()._list.Find(StarterDagger)) return;
    AddEquipment(StarterDagger, 1, false);
    SetEquipmentUserData(eEquipmentType::dagger, StarterDagger);
}

Routine FinishWithTables() {
    while (!KxSpecData::IsInit()) co_await NextFrame();
    if (IsNewUser()) GiveStarterDagger();
    ApplyFirstOpenContentsSetting();
    CatchUpWithTakenSteps();
}

// Saves from before there were such grades lack them.
void GrantDefaultTranscendGrades(CostumeUserDatas& costumes) {
    for (CostumeUserData& costume : costumes._costumeList) {
        const CostumeSpecData* row = costume.GetSpecData();
        // Costumes without a table row, those not owned and those with a grade are passed over, so
        // a later run does not overwrite a grade.
        if (row && costume._isHave && costume._transcendGrade == 0) {
            costume._transcendGrade = row->default_transcend_grade;
        }
    }
    // Comes after the loop, so that it sees all the new grades.
    costumes.RefreshNewStatDic();
}

}  // namespace

// The object lives as long as the program; Init gives it other records. A reference to a single
// record must not be kept across a load or logout.
UserDataEntity& Mine() {
    static UserDataEntity mine;
    return mine;
}

StoreSession& Session() { return *SessionPlace(); }
bool IsLoaded() { return Session().IsLoaded; }
bool IsNewUser() { return Session().IsNewUser; }
// True from a load that took a save correction until a write of the save row succeeds.
bool IsChangeUserData() { return Session().ToClear.UserData; }

Pending<bool> InitData() {
    // Must come before LogOut, which replaces the live records with empty ones.
    LocalCopies::Store();  // what was played before a failure led back here
    LogOut();
    const Pending<bool> result;
    Session().Start(Load(result));
    return result;
}

void Adopt(std::unique_ptr<PlayerRecords> records, bool isNewUser) {
    StoreSession& session = Session();
    Mine().Init(std::move(records));
    session.IsLoaded = true;
    session.IsNewUser = isNewUser;
    if (isNewUser) SetKeyValue("_goAutoCheck", 0);
    Application::CallQuit.Add(&session, &SaveAtOnce);
    Application::CallPause.Add(&session, [](bool isPaused) {
        if (isPaused) SaveAtOnce();
    });
    session.Start(FinishWithTables());
}

// Needs the spec tables, which is why FinishWithTables waits for them first. The pet arena and the
// transcend dungeon get tickets only once they are unlocked; the other two get them regardless.
void ApplyFirstOpenContentsSetting() {
    Mine().Costume().Init();  // the counts of advert tickets depend on it
    GrantFirstTickets(eStageType::Pvp);
    if (!Utils::IsContentLock(eButtonUnlockType::btn_pvp_pet_enter))
        GrantFirstTickets(eStageType::PvpPet);
    GrantFirstTickets(eStageType::DungeonSkill);
    if (!Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon)) {
        GrantFirstTickets(eStageType::DungeonTranscend);
    }
    GrantDefaultTranscendGrades(Mine().Costume());
    KxEventHandler::CallDungeonTicketRefresh();
}

void LogOut() {
    Realtime::Disconnect();
    // A fresh session is not loaded and has no timers or marks for corrections. It comes before
    // the empty records, so these are not taken for a loaded player's.
    SessionPlace() = std::make_unique<StoreSession>();
    // Default records rather than none, so that Mine() can still be used while no player is
    // loaded.
    Mine().Init(std::make_unique<PlayerRecords>());
    MyGuildData::Set(nullptr);
    KxNoti::ClearAll("");
}

}  // namespace game::KxUserData
