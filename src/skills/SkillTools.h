#pragma once

#include <optional>
#include <string_view>

#include "Prelude.h"
#include "core/scene/Effects.h"
#include "engine/base/Random.h"

// What skills, enhanced attacks and their effects have in common.
namespace game {

class Arrow;
class Entity;
class HeroEntity;
struct HitInfo;

// Turns percents into fractions, in single precision.
constexpr float Hundredth = 0.01F;

// By so much the frames of an interval may fall short of it, or its last hit would come too late.
constexpr float FrameRounding = 1e-3F;

// How long nearly all buffs of runes and enhanced attacks last.
constexpr float BuffSeconds = 5;

// What follows from the hits of an effect.
struct HitCallbacks {
    Function<void()> OnKill{};
    Function<void(Entity*)> OnHit{};
};

enum class eSkillText { Dagger, Bow, FollowUp, Shadow };

// Colours the damage number of the hit and gives it a plate.
void SetDamageTextColor(HitInfo& hit, eSkillText kind);

// From now on the hit and all its copies call back once among them, as the shots of a volley do.
void ShareCallBack(HitInfo& hit);

inline float DrawPercent() { return Random::Range(0.0F, 100.0F); }

void AddBuff(Entity& target, std::string_view id, std::string_view stat, double value,
             float seconds = BuffSeconds, int maxStacks = 1);

// Shakes the view for as long as `owner` is enabled.
void Shake(Component& owner, float seconds, float strength = 0.125F, float delay = 0);

// Where the most enemies within `outerRange` stand; those nearer than `innerRange` count only when
// there are no others. At the height of the hero's middle.
std::optional<Vector3> FindCrowd(const Entity& hero, float outerRange, float innerRange);

Vector3 Turned(Vector3 way, float degrees);

// Whether the actor's body would meet a wall on that way.
bool IsWallAhead(const Entity& actor, Vector3 direction, float distance);

// Walls and other actors stop only who is solid.
void SetSolid(Entity& actor, bool isSolid);

// A forced move that also reaches the origin of the world.
void Carry(Entity& actor, Vector3 end, float seconds, Function<void()> onArrival = {});

// Heroes are put there at once, and who cannot be knocked back stays.
void Pull(Entity& actor, Vector3 end, float seconds);

struct StraightShot {
    std::string_view Projectile;
    float Speed = 0;
    bool IsSpear = false;  // it flies through walls
    Function<void(Entity*)> OnHit{};
};

// From a place, or from one length ahead of the hero's attack point, unless the target, to whom
// `way` leads, is nearer. Null when the pool has none.
Arrow* ShootArrow(HeroEntity& hero, Vector3 from, Vector3 direction, const HitInfo& hit,
                  StraightShot shot);
Arrow* ShootArrow(HeroEntity& hero, Vector3 way, const HitInfo& hit, StraightShot shot);

// `count` steps at even intervals, the first in the next frame. They end with their owner.
void Volley(const Object& owner, int count, double interval, Function<void(int index)> step);

// A shown effect at a place in the world, as its class. Null when the pool has none.
template <class Fx>
Fx* CreateEffect(std::string_view name, Vector3 position, GameObject* parent = nullptr) {
    GameObject* object = Utils::CreateFx(name, parent, position);
    return object ? object->GetComponent<Fx>() : nullptr;
}

// Makes an effect point from one place to another.
void Aim(Component& effect, Vector3 from, Vector3 to);

// A picture that an actor carries, facing as he does; and one that lies on the way between two
// places. Neither is made while nobody looks.
void ShowCarried(std::string_view name, const Entity& actor);
GameObject* ShowOnWay(std::string_view name, Vector3 from, Vector3 to);

inline void Resize(GameObject& object, float scale) { object.Scale = {scale, scale, scale}; }

void ReturnToPool(Component& effect);

}  // namespace game
