#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the device keeps of the loaded player. Each record lies under the in-date of a row.
namespace game::LocalCopies {

constexpr char OwnersKey[] = "SaveOwners";  // see `Orphans`

std::string GuildKey();

// The three records always go together, since one action may change all of them.
void Store();
void StoreOnceInFrame();  // for those who act at its end
// As soon as the disk is ready, with what the record then holds. Held buttons change it many times
// a second, and what is made between two writes nobody would read.
void StoreWhenReady();
void Delete();

// Whether a preference is one of those described here, of any account.
bool IsKeyOfCopy(std::string_view key);

// Of the last few uploads the device remembers a hash, to know its own text when it comes back.
void NoteUpload(const std::string& key, const std::string& hash);
bool IsOwnUpload(const std::string& key, std::string_view text);

// Keeps a text that is damaged or has lost a conflict, so that support can bring it back. The last
// few stay, newest first, and outlast a logout.
void KeepAside(const std::string& key, std::string text);
std::vector<std::string> KeptAside(const std::string& key);

}  // namespace game::LocalCopies
