#pragma once

#include <string_view>

#include "Prelude.h"

namespace engine {
class Sprite;
class WorldText;
}  // namespace engine

namespace game {

struct HitInfo;
struct PetHitInfo;

// The number, or the word "Miss", that floats over an actor who was hit. It returns to its pool by
// itself.
class DamageText : public Component {
public:
    DESCRIBE(DamageText);

    // Whether anybody looks. If not, a hit need not even write its number.
    static bool IsSeen();

    // In the colours of the hit, drifting to the left (-1), straight up (0) or to the right (1).
    // Null when the pool has none left or nobody looks.
    static DamageText* CreateDamageText(std::string_view text, const HitInfo& hit, int fontSize,
                                        int direction);
    static DamageText* CreateDamageText(std::string_view text, const PetHitInfo& hit, int fontSize,
                                        int direction);

    // A line or two higher if other numbers stand there. Where there is no room at all, those that
    // it would cover vanish, and so do the oldest of a skill that has many.
    void SetPosition(Vector3 anchor);

    // Where in the world to draw what is so wide, so that the columns of buttons at the sides of
    // the screen do not cover it.
    static float BetweenColumns(float x, float halfWidth);

private:
    // Each sets the pose for the present age, and tells whether the motion goes on.
    using Motion = bool (DamageText::*)();
    bool Miss();
    bool Burst();
    bool Jump();

    void Show(std::string_view text, const HitInfo& hit, int fontSize, int direction);
    void ThinOutSkillNumbers();
    void OnUpdate() override;
    float Share(float start, float seconds) const;
    bool HasPlate() const;
    float HalfWidth() const;  // as drawn, in the world
    float BetweenColumns(float x) const { return _isInSight ? BetweenColumns(x, HalfWidth()) : x; }
    bool Covers(const DamageText& other, Vector3 place) const;

    FIELD(Ref<GameObject>, _root);
    FIELD(Ref<Sprite>, sprCritical);  // the plate behind the number
    FIELD(Ref<WorldText>, _txtMesh);

    Motion _motion = nullptr;
    Vector3 _start;
    Vector2 _halfSize;  // of its digits, in the world
    float _direction = 0;
    float _age = 0;
    bool _isInSight = false;  // when it was placed; what lies far outside stays there
    bool _isOfSkill = false;
    bool _swells = true;  // as it bursts
};

}  // namespace game
