#pragma once

#include <string_view>
#include <vector>

namespace engine {

class GameObject;

// Touching widgets from code, as a player could. It looks at the tree and never at places, so its
// answers are the same with and without a display: a widget is in reach when it is shown and
// interactable, input is not blocked, and no blocker over the whole screen lies in front of it.
// What has only scrolled out of view is in reach.
class Reach {
public:
    static bool CanTouch(const GameObject& widget);
    static std::vector<GameObject*> All();  // from back to front

    // By its name, which may follow names of objects above it: "PopupShop/OnClickBuy". Of several
    // the first in the tree counts, or the one with a number: "OnClickBuy[2]" is the third. An
    // object that takes no touches stands for the first widget below it. Null if none is in reach.
    static GameObject* Find(std::string_view path, const GameObject* inside = nullptr);
    static GameObject* FindBelow(const GameObject& object);                   // itself first
    static bool IsInside(const GameObject& object, const GameObject& outer);  // or is that one

    // They act at once and count as touches; false when the widget is out of reach.
    static bool Tap(GameObject& widget);
    static bool Press(GameObject& widget);
    static void Release(GameObject& widget);  // with a click, if it is still in reach
};

}  // namespace engine
