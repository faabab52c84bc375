#pragma once

#include <vector>

#include "Prelude.h"

namespace engine {
class Group;
}

namespace game {

// A cover that gives way to the field, and is gone then.
class Transitioner : public Component {
public:
    DESCRIBE(Transitioner);

    void Reveal();

private:
    FIELD(float, _seconds) = 0.6F;
    FIELD(float, _delay) = 0;
    FIELD(Ref<Group>, _cg);                                           // fades
    FIELD(std::vector<Ref<GameObject>>, _curtains, eRule::Optional);  // slide off to their own side
};

}  // namespace game
