#include "backend/service/DatabaseFile.h"

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/storage/StorageNotices.h"

namespace game::service {

using namespace engine;
namespace fs = std::filesystem;

static std::string PathIn(const std::string& folder) { return folder + "/backend.db"; }
static std::string CopyIn(const std::string& folder) { return folder + "/backend.db.copy"; }

static bool IsSound(Database& database) {
    return database.First("PRAGMA quick_check(1)")["quick_check"].ToText() == "ok";
}

// Null when it is damaged. One that has been in use is never empty.
static std::unique_ptr<Database> TryOpen(const std::string& path, bool hasBeenInUse) {
    try {
        auto database = std::make_unique<Database>(path);
        fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write);
        if (!IsSound(*database)) return nullptr;
        if (hasBeenInUse && database->First("SELECT 1 FROM sqlite_schema").IsNull()) return nullptr;
        // FULL, because the game deletes its local save once an upload has been confirmed.
        database->RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
        return database;
    } catch (const DatabaseError& error) {
        if (!error.IsDamage) throw;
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
    if (!database) throw DatabaseError("a new database is damaged at once", true);
    return database;
}

void KeepGoodCopy(Database& database, const std::string& folder) {
    if (folder.empty() || !IsSound(database)) return;
    WriteFile(CopyIn(folder), database.Image(), eReaders::UserOnly);
}

}  // namespace game::service
