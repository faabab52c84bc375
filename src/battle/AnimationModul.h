#pragma once

#include <string>
#include <string_view>

#include "Prelude.h"
#include "battle/HitInfo.h"

namespace engine {
class Figure;
}

namespace game {

class HeroSkillEntity;

// Stands between an actor and the `Figure` on its own object: plays the actor's states and hands
// the events of the clips back. The states are those of the sets "hero" and "monster".
class AnimationModul : public Component {
public:
    DESCRIBE(AnimationModul);
    FIELD(std::string, _idleName) = "Idle";
    FIELD(std::string, _attackName) = "Attack";
    FIELD(std::string, _moveName) = "Move";
    FIELD(std::string, _deathName) = "Death";  // without one a monster fades away
    FIELD(bool, _isClone) = false;             // it only mirrors, and its clips do nothing

    // For the bosses whose clips begin and end their patterns, with the number of the pattern.
    Event<int> CallPattern;
    Event<int> CallPatternEnd;

    void SetEntity(const Entity* owner);
    // A second figure that copies each move while it is shown.
    void SetShadow(const Figure* shadow);
    Figure& GetFigure() const;

    // `state` is the name of an `eState`, or of a state of the figure. Heroes add their costume.
    void SetAnimation(std::string_view state, std::string_view appendStateName = {},
                      eWeaponType forceWeapon = NoWeapon);
    void RefreshShadow(std::string_view state, std::string_view appendStateName = {},
                       eWeaponType forceWeapon = NoWeapon);
    bool Wear(int costumeId);  // the figure becomes that of the costume; false if it was

    void RefreshAttackSpeed();
    void SetDashSwordSpeed(float speed);
    void SetRollSpeed(float speed);

private:
    HANDLER(EventAttack);
    HANDLER(EventAttackEnd);
    HANDLER(EventHush);
    HANDLER(EventBossPop);
    HANDLER(EventFade);
    HANDLER(EventDeathEnd);
    HANDLER(EventEndSkill);
    HANDLER(EventDashSword);
    HANDLER(EventSwordSkill3_1);
    HANDLER(EventSwordSkill3_2);
    HANDLER(CameraShake);
    HANDLER(BossGuildPattern, int pattern) { CallPattern(pattern); }
    HANDLER(BossGuildPatternEnd, int pattern) { CallPatternEnd(pattern); }

    const std::string& NameOf(std::string_view state, std::string_view suffix, eWeaponType weapon);
    void AppendStateName(std::string& name, std::string_view state, eWeaponType weapon) const;
    bool CarriesOnSwing();
    Figure* ShownShadow() const;
    HeroSkillEntity* FindSkills() const;

    Ref<Entity> _entity;
    Ref<Figure> _animatorShadow;
    mutable Ref<Figure> _animator;
    std::string _name;  // keeps its room from play to play
    int _costumeId = -1;
    bool _isStriking = false;
};

}  // namespace game
