#pragma once

#include <functional>

#include "Prelude.h"

namespace game {

struct BackendReply;

// The only two ways in which a failure of the backend reaches the player.
namespace Utils {

// Whether the caller may go on; if not, the player is told, unless the backend simply refused.
// Without `isClientFailureFatal` a missing connection is told and then passes: so whoever must know
// that something is stored asks the reply itself.
bool CommonError(const BackendReply& reply, bool isClientFailureFatal = true);

// Whether the player can mend the cause: his connection, or the room on his disk.
bool IsMendable(const BackendReply& reply);

// Names that cause, and waits until he tries again.
Routine OfferRetry(BackendReply failure);

// For a request that the game cannot do without: back to the intro, or else the offer to retry.
void ProtocolFail(bool sceneMove, bool showPopup, std::function<void()> retry = {});

}  // namespace Utils
}  // namespace game
