#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Whole numbers and texts that stay on the device, under any key. Memory changes at once; the files
// follow on another thread and take all changes of a frame together or none of them. While no
// folder is open, values live in memory only.
class Preferences {
public:
    // What is damaged there is set aside, its last good copy is used, and the player is told.
    static void Open(const std::string& folder);
    static void Close();  // writes what waits, then forgets the folder and all values

    static int GetInt(std::string_view key, int missing = 0);
    static std::string GetText(std::string_view key);  // "" when there is none
    static void SetInt(std::string_view key, int value);
    static void SetText(std::string_view key, std::string value);
    // The text is what `encode` makes of the value. That runs on the thread that writes, and only
    // for a value that is written or read: so a frame need not wait for compression.
    using Encoder = std::string (*)(std::string_view value);
    static void SetText(std::string_view key, std::string value, Encoder encode);
    // For what seldom changes and can be had again. It lies in files of its own, which the other
    // changes do not write anew.
    static void SetCached(std::string_view key, std::string value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static void DeleteAllBut(const std::function<bool(std::string_view key)>& isKept);

    // Waits until the disk has everything; false when it could not be written.
    static bool Flush();
    static bool IsWritten();  // whether it has by now; if not, it hurries
    // Whether the files would follow a change at once. Between two writes they rest, and a value
    // that is costly to make can wait for the end of that without being on the disk any later.
    static bool IsReady();
};

}  // namespace engine
