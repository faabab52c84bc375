#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/ui/input/Touchable.h"

namespace engine {

class GameObject;
class Rect;

// The objects that take touches, for fingers and for `Reach`.
namespace Targets {

// What the components of an object say together.
struct Traits {
    bool TakesTouches = false;
    bool IsInteractable = false;
    bool KeepsDrags = false;
    bool IsBackdrop = true;
};
Traits TraitsOf(const GameObject& object);

// Those that are shown, from the front up to a blocker over the whole screen or up to the last one.
std::vector<GameObject*> FromFront(const GameObject* last = nullptr);

// What a finger at a point of the canvas touches, or null.
GameObject* At(Vector2 point);

Vector2 ToLocal(const GameObject& object, Vector2 point);
bool IsCutOff(const GameObject& object, Vector2 point);  // at the edge of a list above it
Box TouchArea(const Rect& rect);                         // its own, grown to the least size

// To each component that takes touches and is switched on. Releases also reach those that have
// stopped being interactable.
void Press(GameObject& object, Vector2 local);
void Drag(GameObject& object, Vector2 local);
void Release(GameObject& object);
void Click(GameObject& object);

}  // namespace Targets
}  // namespace engine
