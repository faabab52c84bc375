#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/storage/Preferences.h"

// What the game keeps on this device only: how the player signs in, the local copies of saves and
// tables, and marks of things that happen once.
namespace game::PlayerPrefEx {

inline int getInt(std::string_view key, int defaultInt = 0) {
    return engine::Preferences::GetInt(key, defaultInt);
}
inline void setInt(std::string_view key, int value) { engine::Preferences::SetInt(key, value); }

// "" when there is none.
inline std::string getString(std::string_view key) { return engine::Preferences::GetText(key); }
inline void setString(std::string_view key, std::string value) {
    engine::Preferences::SetText(key, std::move(value));
}

}  // namespace game::PlayerPrefEx
