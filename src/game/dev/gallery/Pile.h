#pragma once

#include <string>
#include <vector>

#include "engine/object/Ref.h"

namespace engine {
class GameObject;
}  // namespace engine

namespace game {

// The popups and other layers that show at a moment. What opens after it has to lie in front.
class Pile {
public:
    static Pile Now();

    // "WIDGET: problem" for what has opened since and is covered by something older.
    std::vector<std::string> FaultsOfNew() const;

    // `Reach` looks at the tree alone; this asks whether something lies over its middle.
    static bool CanFingerTouch(const engine::GameObject& widget);

private:
    std::vector<const engine::GameObject*> Added() const;

    std::vector<engine::Ref<engine::GameObject>> _sheets;
};

// The enabled buttons that the strip of rewards touches, apart from the cells of lists.
std::vector<std::string> FaultsOfRewardStrip();

}  // namespace game
