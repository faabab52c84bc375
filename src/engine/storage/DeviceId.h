#pragma once

#include <string>

namespace engine {

// 128 random bits as hex digits, made once and kept in a file that only the user can open. It is
// the key to the guest account: never show or log it. Deleting all preferences leaves it alone.
class DeviceId {
public:
    // `Preferences::Open` calls it. Without a folder the id lasts as long as the process.
    static void Open(const std::string& folder);
    static const std::string& Get();
};

}  // namespace engine
