#pragma once

#include <string>

#include "engine/time/Pending.h"
#include "services/Service.h"

namespace game {

// Statistics and crash reports. The stand-in writes lines to the developer's log.
class Analytics : public Service<Analytics> {
public:
    static std::unique_ptr<Analytics> MakeStandIn();

    virtual engine::Pending<bool> CheckDependencies() = 0;  // whether it can be used
    virtual void LogEvent(const std::string& name, const std::string& parameter,
                          const std::string& value) = 0;

    // What a crash report says about the player.
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
};

}  // namespace game
