#pragma once

#include "Prelude.h"

namespace game {

class Entity;

// The crowd draws actors away from their bodies. An effect is placed and aimed by the bodies, as
// the rules ask, and then one of these has it drawn to match the figures. Its areas stay, and it
// forgets when it is hidden. All of them accept null, and do nothing while nobody looks.
namespace Aimed {

// It has been put at or near the actor, and stays there: a ring, a blast. Or where his body was
// when he was drawn at a place.
void At(GameObject* effect, const Entity& actor);
void At(GameObject* effect, Vector3 shownPlace);

// It goes along with the actor: what a hero carries. Called again, it glides over to the other.
void With(GameObject* effect, const Entity& actor);

// It points from the attacker at the target: a slash, a ray.
void Towards(GameObject* effect, const Entity& attacker, const Entity& target);

// It points along a way, at whoever stands there.
void Along(GameObject* effect, const Entity& attacker, Vector3 way);

// It leaves a place that way, wherever its area lies: a ray from the sun in a window.
void From(GameObject* effect, Vector3 place, Vector3 way);

// It is about to fly from the shooter to the target, or past it. Arrows do this by themselves.
void Flying(GameObject* effect, const Entity& shooter, const Entity& target);

// It has been put where another effect is: the blast of a shot.
void Like(GameObject* effect, const GameObject& other);

// Where it is drawn.
Vector3 ShownPlace(const GameObject& effect);

}  // namespace Aimed
}  // namespace game
