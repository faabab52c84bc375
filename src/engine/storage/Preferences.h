#pragma once

#include <string>
#include <string_view>

namespace engine {

// Whole numbers and texts that stay on the device, under any key. Memory changes at once, the file
// follows on another thread.
class Preferences {
public:
    static void Open(const std::string& folder);

    static int GetInt(std::string_view key, int missing = 0);
    static std::string GetText(std::string_view key);  // "" when there is none
    static void SetInt(std::string_view key, int value);
    static void SetText(std::string_view key, std::string value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    static void Flush();  // returns when the disk has everything
};

}  // namespace engine
