#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Prelude.h"
#include "engine/base/Token.h"

// What stands between the player and the game while it waits or cannot go on. This is the state;
// the overlay that shows it follows `CallChanged`.
namespace game::CvsLoading {

// Blocks all input until the last copy of the token is gone, on whatever path.
[[nodiscard]] Token Block(const std::string& key, bool hidesBackground = false);
// The same for a key that its owner sets and clears. It is in force once for each owner, however
// often he sets it, and ends when he is hidden or his scene ends.
void SetActive(const Component& owner, bool isActive, const std::string& key);
bool IsActive();
bool IsActive(std::string_view key);
bool HidesBackground();

// The game stands still behind a panel that only lets him quit, or also write to the support.
void ShowNetworkError(const std::string& text, bool offersSupport = false);
bool IsForceError();
bool OffersSupport();
const std::string& NetworkErrorText();

// Offers to try again. Whoever asks while it shows is retried by the same tap.
void ShowPopup(std::function<void()> retry);
void ShowStoragePopup(std::function<void()> retry);  // blames the disk, not the connection
bool IsActiveNetworkError();
bool IsAboutStorage();
void Retry();

// One of the two panels waits for the player.
inline bool HasPanel() { return IsForceError() || IsActiveNetworkError(); }

inline Event<> CallChanged;

void Reset();  // for tests

}  // namespace game::CvsLoading
