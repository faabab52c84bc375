#include "backend/service/DatabaseFile.h"

#include <filesystem>
#include <fstream>

#include "backend/service/Seal.h"
#include "engine/base/Files.h"
#include "engine/storage/StorageNotices.h"

namespace game::service {

using namespace engine;
namespace fs = std::filesystem;

static std::string PathIn(const std::string& folder) { return folder + "/backend.db"; }
static std::string CopyIn(const std::string& folder) { return folder + "/backend.db.copy"; }

// The statements of these checks are right, so one that fails has met a schema that is not.
static bool IsSound(Database& database) {
    try {
        return database.First("PRAGMA main.integrity_check(1)")["integrity_check"].ToText() ==
                   "ok" &&
               Seal::IsUnbroken(database);
    } catch (const DatabaseError& error) {
        if (error.Trouble != eTrouble::Damage && error.Trouble != eTrouble::Statement) throw;
        return false;
    }
}

// SQLite takes a file with an unknown version in its header for one that it may only read.
static bool IsMarkedReadOnly(const std::string& path) {
    constexpr int PlaceOfWriteVersion = 18, LatestVersion = 2;
    return std::ifstream(path, std::ios::binary).ignore(PlaceOfWriteVersion).get() > LatestVersion;
}

// Null when it is damaged. One that has been in use is never empty.
static std::unique_ptr<Database> TryOpen(const std::string& path, bool hasBeenInUse) {
    if (IsMarkedReadOnly(path)) return nullptr;
    try {
        auto database = std::make_unique<Database>(path);
        database->RunScript("PRAGMA temp_store = MEMORY");  // phones have no folder for its files
        fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write);
        if (!IsSound(*database)) return nullptr;
        if (hasBeenInUse && database->First("SELECT 1 FROM sqlite_schema").IsNull()) return nullptr;
        // FULL, because the game deletes its local save once an upload has been confirmed.
        database->RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
        return database;
    } catch (const DatabaseError& error) {
        if (error.Trouble != eTrouble::Damage) throw;
        return nullptr;
    }
}

static void KeepAside(const std::string& path) {
    for (const char* ending : {"-wal", "-shm", ""}) KeepDamaged(path + ending);
}

std::unique_ptr<Database> OpenDatabase(const std::string& folder) {
    if (folder.empty()) return std::make_unique<Database>(":memory:");
    fs::create_directories(folder);
    const std::string path = PathIn(folder), copy = CopyIn(folder);
    if (auto database = TryOpen(path, fs::exists(copy))) return database;

    KeepAside(path);
    if (const auto image = ReadFile(copy)) {
        WriteFile(path, *image, eReaders::UserOnly);
        if (auto database = TryOpen(path, true)) {
            StorageNotices::Tell(StorageNotices::Restored);
            return database;
        }
        KeepAside(path);
        KeepDamaged(copy);
    }
    StorageNotices::Tell(StorageNotices::Lost);
    auto database = TryOpen(path, false);
    if (!database) throw DatabaseError("a new database is damaged at once", eTrouble::Damage);
    return database;
}

void KeepGoodCopy(Database& database, const std::string& folder) {
    if (folder.empty() || !IsSound(database)) return;
    // So the file is never older than its copy, even when its log is lost.
    database.RunScript("PRAGMA wal_checkpoint");
    const std::string image = database.Image();
    if (ReadFile(CopyIn(folder)) != image) WriteFile(CopyIn(folder), image, eReaders::UserOnly);
}

}  // namespace game::service
