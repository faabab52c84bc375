#pragma once

#include <functional>

#include "services/Service.h"

namespace game {

// The kit of a social network, which counts starts. The stand-in is initialised from the beginning.
class SocialKit : public Service<SocialKit> {
public:
    static std::unique_ptr<SocialKit> MakeStandIn();

    virtual bool IsInitialized() const = 0;
    virtual void Initialize(std::function<void()> done) = 0;
    virtual void ActivateApp() = 0;
};

}  // namespace game
