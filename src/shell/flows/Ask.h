#pragma once

#include <functional>
#include <string>

#include "Prelude.h"
#include "backend/BackendReply.h"
#include "engine/time/Pending.h"

// How a screen asks the service. Input is blocked under the key until the answer is there. A
// failure is told by `Utils::CommonError`; a refusal, which that passes over, is told here unless
// `onFailure` takes it. That hears of every failure.
namespace game::KxUi {

using ReplyHandler = std::function<void(const BackendReply& reply)>;

// For what a page wants to show. If it hides or its popup begins to close meanwhile, the block ends
// and the answer is dropped; so the handlers may capture `this`.
void Ask(const Component& page, const std::string& key, Pending<BackendReply> request,
         ReplyHandler onSuccess, ReplyHandler onFailure = {});

// For a request that changes something. Its answer is handled even if the screen is gone, so the
// handlers hold a `Ref` to it.
void Send(const std::string& key, Pending<BackendReply> request, ReplyHandler onSuccess,
          ReplyHandler onFailure = {});

}  // namespace game::KxUi
