#pragma once

namespace engine::StorageNotices {

// Keys of what the player is told through `Application::Notices`.
inline constexpr char Restored[] = "storage_restored_desc";
inline constexpr char Lost[] = "storage_lost_desc";
inline constexpr char WriteFailed[] = "storage_write_failed_desc";

// From any thread; it stands among the notices from the next frame on, and only once.
void Tell(const char* key);

}  // namespace engine::StorageNotices
