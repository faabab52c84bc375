#pragma once

#include <vector>

#include "Prelude.h"
#include "battle/HitInfo.h"
#include "skills/effects/OwnHitbox.h"

namespace engine {
class Figure;
}

// The effects that buff skills add to normal attacks.
namespace game {

// A hanger that flies out, comes back to its owner and pulls along whom it meets on the way home.
class FX_Skill9 : public Component {
public:
    DESCRIBE(FX_Skill9);

    // From where it stands. With a blind value those that it pulls are blinded, too.
    void Init(const HitInfo& hit, const Entity& owner, Vector3 end, double blindValue);

private:
    void OnUpdate() override;
    void TurnBack();
    void PullHome(Entity& struck) const;

    FIELD(Ref<GameObject>, _hanger);
    Ref<Entity> _entity;
    HitInfo _hitInfo;
    OwnHitbox _colliderAttack;
    double _blindValue = 0;
    bool _isEnd = false;  // it is on its way home
};

// Four more of the archer appear behind him, in pairs, and shoot great arrows.
class FX_BowSkill12 : public Component {
public:
    DESCRIBE(FX_BowSkill12);

    void Init(Vector3 target, const HitInfo& hit, bool isDoubleShot);

private:
    void Appear(Figure& archer, double seconds);
    void Shoot(Figure& archer, double seconds, const char* sound);

    FIELD(Ref<GameObject>, _goLine);  // turns to the target with the archers on it
    FIELD(std::vector<Ref<Figure>>, _spr);
    HitInfo _hitInfo;
    Vector3 _way;
};

}  // namespace game
