#pragma once

#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/object/Layers.h"

namespace engine {

class Body;
class Collider;
struct Shape;

// The bodies and colliders that are switched on, and the step that moves them and reports.
class Physics {
public:
    struct Hit {
        Collider* Target;
        float Distance;
        Vector2 Normal;  // points back when the cast began inside
    };

    // The first collider on the way. No direction or no length: no hit.
    static std::optional<Hit> CircleCast(Vector2 start, float radius, Vector2 direction,
                                         float length, Layers::Mask mask);
    static std::vector<Collider*> OverlapCircle(Vector2 centre, float radius, Layers::Mask mask);

    // Areas on this layer meet the colliders on those. Areas on other layers meet solid bodies.
    //   static const bool isMet = Physics::SetMeeting(12, Layers::MaskOf(10, 20));
    static bool SetMeeting(int areaLayer, Layers::Mask met);

private:
    friend class Body;
    friend class Collider;

    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    static void Add(Body& body);
    static void Remove(Body& body);

    static void Step();
    static void MoveBodies();
    static void FindVisitors(Collider& area);
    static void Report();
    static const Shape& ShapeInStep(Collider& collider);

    static const bool _isRunning;
};

}  // namespace engine
