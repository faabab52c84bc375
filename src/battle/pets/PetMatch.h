#pragma once

#include <vector>

#include "battle/pets/PetEntity.h"

namespace game {

// Two teams of pets against each other and the clock: whom they aim at, their hp and who wins. It
// knows no map and no screen; the registry steps its pets in the mode `PvpPet`. Ours is the left.
class PetMatch : public Component {
public:
    DESCRIBE(PetMatch);

    Event<> CallHpChanged;
    Event<> CallEnded;  // once a match, unless it is called off
    Event<const PetEntity*> CallSkillUsed;

    // Of the living pets, and of all when the fight began.
    BigInt CurHpLeft, CurHpRight;
    BigInt TotalHpLeft, TotalHpRight;

    static double PlayTime();

    void Reset();  // calls off what runs, sends the pets home and winds up the clock
    void LineUp(const PetTeam& left, const PetTeam& right);  // armed, on their spots, waiting
    void Begin();

    bool IsRunning() const { return _isRunning; }
    double SecondsLeft() const { return _pvpTime; }
    bool HasLeftWon() const { return CurHpLeft >= CurHpRight; }
    const PetTeam& GetTeam(bool isLeft) const { return isLeft ? _leftPets : _rightPets; }

    // By the pet's kind of target for its normal attack, which also becomes its `_target`, or for
    // its skill (`EnhanceAttack`). Of equals the earlier slot is taken.
    PetEntity* OnSerachTargetSingle(PetEntity& pet, eAttackType attack) const;
    PetTeam OnSerachTargetMulti(PetEntity& pet, eAttackType attack) const;  // without gaps
    PetEntity* OnSearchNearTarget(const PetEntity& pet, bool isLeftTeam) const;

private:
    void OnUpdate() override;
    void RefreshTopHp();
    void StopPvp();

    FIELD(std::vector<Vector2>, _leftPos);  // by slot, in the world; those on the right mirror them

    PetTeam _leftPets;
    PetTeam _rightPets;
    double _pvpTime = 0;
    bool _isRunning = false;
};

}  // namespace game
