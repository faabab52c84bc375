#pragma once

#include <string>

#include "engine/data/JsonValue.h"

namespace game {

// Why a request failed, in the order in which the game tells the cases apart.
enum class eFailure {
    None,
    Client,   // no connection, or no answer in time
    Server,   // the service has a fault of its own
    Storage,  // the device's disk takes nothing
    Maintenance,
    TooManyRequests,
    BadAccessToken,
    Other  // refused: status and error code say why
};

// The answer to one request.
struct BackendReply {
    int StatusCode = 0;
    std::string ErrorCode;
    std::string Message;
    eFailure Failure = eFailure::None;
    engine::JsonValue Body;

    bool IsSuccess() const { return Failure == eFailure::None; }
};

// A failure of this class with its usual status and error code.
BackendReply MakeFailure(eFailure failure, std::string message);

}  // namespace game
