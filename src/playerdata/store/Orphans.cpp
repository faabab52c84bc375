/*
 * Keeps a list on the device of which account owns which copies, and uses it to find a save whose
 * account has no public row on the service any more. `NoteOwner` fills the list, `Find` reads
 * candidates from it, and `TakeOver` moves the chosen one to the present account once its records
 * are loaded.
 */
#include "playerdata/store/Orphans.h"

#include "backend/Backend.h"
#include "core/Constants.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageNotices.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/LocalCopies.h"

namespace game::Orphans {
namespace {

constexpr const char* Copies[] = {"save", "arena", "guild"};

// For each account the keys of its copies, in the order of their last loading.
JsonValue OwnersBut(const std::string& account) {
    const std::string text = Preferences::GetText(LocalCopies::OwnersKey);
    const JsonValue all = JsonValue::Parse(text.empty() ? "{}" : text);
    JsonValue owners = JsonValue::Object();
    for (const auto& [owner, keys] : all.Members()) {
        // An owner whose save is gone from the device drops out here, so the list needs no other
        // tidying.
        if (owner != account && Preferences::Has(keys["save"].ToText())) owners.Set(owner, keys);
    }
    return owners;
}

std::unique_ptr<PlayerRecords> ReadCopies(const JsonValue& keys) {
    const auto text = [&](const char* copy) { return Preferences::GetText(keys[copy].ToText()); };
    auto records = std::make_unique<PlayerRecords>();
    records->Save = DecodeSave(text("save"));
    if (!records->Save) return nullptr;
    // The arena record is first derived from the save, so a missing or unreadable arena copy still
    // leaves a usable one. Only the save is indispensable.
    records->Arena->ConvertDatas(*records->Save);
    if (auto arena = DecodeArena(text("arena"))) records->Arena = std::move(arena);
    if (auto guild = DecodeGuild(text("guild"))) records->Guild = std::move(guild);
    return records;
}

}  // namespace

void NoteOwner() {
    // Taking the account out and setting it again puts it last, which is the order `Find` relies
    // on.
    JsonValue owners = OwnersBut(Backend::UserInDate());
    owners.Set(Backend::UserInDate(),
               JsonValue::Object({{"save", Utils::Shared().USER_DATA_IN_DATE},
                                  {"arena", Utils::Shared().PVP_USER_DATA_IN_DATE},
                                  {"guild", LocalCopies::GuildKey()}}));
    Preferences::SetText(LocalCopies::OwnersKey, owners.ToJson());
}

Routine Find(Search* search) {
    const JsonValue owners = OwnersBut(Backend::UserInDate());
    for (const auto& [owner, keys] : owners.Members()) {
        const BackendReply reply = co_await Backend::GetRowsOf(Cloud::PublicTable, owner);
        search->IsFailed = !reply.IsSuccess();
        // An earlier find may already be in `Records` at this point, so `IsFailed` has to be
        // looked at first.
        if (search->IsFailed) co_return;
        auto records = reply.Body["rows"].Size() == 0 ? ReadCopies(keys) : nullptr;
        // Later owners overwrite earlier ones, so the save loaded last wins.
        if (records) *search = {std::move(records), owner};
    }
}

void TakeOver(const std::string& account) {
    // The keys are read before the deletion, since an owner without a save is no longer listed.
    const JsonValue keys = OwnersBut("")[account];
    for (const char* copy : Copies) Preferences::Delete(keys[copy].ToText());
    LocalCopies::Store();
    StorageNotices::Tell(StorageNotices::Restored);
}

}  // namespace game::Orphans
