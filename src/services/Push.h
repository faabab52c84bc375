#pragma once

#include <optional>
#include <string>

#include "engine/time/Pending.h"
#include "services/Service.h"

namespace game {

// Notifications that reach the device while the game is closed. The stand-in never sends any.
class Push : public Service<Push> {
public:
    static std::unique_ptr<Push> MakeStandIn();

    virtual bool HasPermission() const = 0;
    virtual void RequestPermission() = 0;
    virtual engine::Pending<std::optional<std::string>> GetDeviceToken() = 0;  // none: it failed
};

}  // namespace game
