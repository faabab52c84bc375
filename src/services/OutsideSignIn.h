#pragma once

#include <string>

#include "engine/time/Pending.h"
#include "services/Service.h"

namespace game {

// Proves who the player is with an account of another company. `kind` is 1 or 2, the value of the
// account mode. The stand-in supports neither, but a developer's build has a test identity for
// each.
class OutsideSignIn : public Service<OutsideSignIn> {
public:
    struct Result {
        bool IsSuccess = false;
        std::string Error;  // also when the player has closed the dialogue
        std::string Token;  // for `Backend::SignInOutside` and `LinkOutside`
    };

    static constexpr char TestToken[] = "test:";  // how the token of a test identity begins

    static std::unique_ptr<OutsideSignIn> MakeStandIn();

    virtual bool IsSupported(int kind) const = 0;
    // Kind 2 needs `ServiceSettings::SignInServiceId`.
    virtual engine::Pending<Result> Request(int kind, const std::string& serviceId = "") = 0;
};

}  // namespace game
