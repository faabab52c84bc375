#pragma once

#include <memory>

namespace game {

// A service outside the game, of which one is in use: `Analytics::Get().LogEvent(...)`. It is the
// stand-in unless a platform or a test has put its own there. Callbacks come on the game's thread
// and never inside the call that asks for them.
template <class Interface>
class Service {
public:
    virtual ~Service() = default;

    static Interface& Get() {
        if (!_inUse) _inUse = Interface::MakeStandIn();
        return *_inUse;
    }

    // With none, a new stand-in follows.
    static void Replace(std::unique_ptr<Interface> service) { _inUse = std::move(service); }

private:
    static inline std::unique_ptr<Interface> _inUse;
};

// Goes back to new stand-ins for all services, between tests.
void ResetServices();

}  // namespace game
