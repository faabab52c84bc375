#pragma once

#include <string>

#include "Prelude.h"

namespace game {

// Returns its object to the object pool some seconds of game time after each showing.
class PushObject : public Component {
public:
    DESCRIBE(PushObject);
    FIELD(float, _destroyDelay) = 0;
    FIELD(std::string, _name);  // of the pool's entry, if that is not the name of the object
    FIELD(bool, _isNotAutoPush) = false;

    void PushObj();                     // now
    void SetDestroyDelay(float delay);  // counts anew from now, and holds for later showings

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

    double _pushTime = 0;
};

}  // namespace game
