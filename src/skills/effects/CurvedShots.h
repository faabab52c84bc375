#pragma once

#include <array>

#include "Prelude.h"
#include "battle/HitInfo.h"
#include "skills/SkillTools.h"

namespace game {

// A cubic Bézier curve in the world.
struct Curve {
    std::array<Vector3, 4> Points;

    // The inner points lie off the ends by a random share of the bends, to a random side.
    static Curve Draw(const GameObject& start, Vector3 end, float startBend, float endBend,
                      float leastShare, float mostShare);

    Vector3 At(float share) const;

    // Takes an effect along at an even pace. Its picture points the way, and is hidden on arrival.
    Tween& Fly(Component& effect, GameObject& picture, float seconds) const;
};

// A corn cob or a paper plane that winds its way to a place and bursts there.
class FX_ArrowSKill1 : public Component {
public:
    DESCRIBE(FX_ArrowSKill1);

    // To a random place within `scatter` of the target.
    static void Shoot(HeroEntity& hero, const GameObject& start, const Entity& target,
                      float scatter, const HitInfo& hit, float blastScale = 1,
                      const HitCallbacks& callbacks = {}, std::string_view name = "FX_ArrowSkill1");

private:
    void Burst();

    FIELD(Ref<GameObject>, _goStar);
    FIELD(std::string, _blastName) = "FX_ArrowSkill1_Hit";
    FIELD(std::string, _blastSound) = "bowBoom";
    Ref<Entity> _entity;
    HitInfo _hitInfo;
    HitCallbacks _callbacks;
    float _blastScale = 1;
};

}  // namespace game
