#pragma once

#include <string>

#include "battle/pets/skills/PetSkillPieces.h"

namespace game {

// The normal attack or the skill of one pet, as a child of it for the length of a match. Whatever
// it has under way ends with it, so its routines may hold on to their pieces and to `MyPet`; the
// target they must ask for again after each wait.
class BasePetSkillModule : public Component {
public:
    DESCRIBE(BasePetSkillModule);

    void Init(PetHitInfo::eSkill skillType, PetEntity& pet);
    void Attack(const PetEntity& target);  // each call has a time line of its own
    void Dismiss();                        // destroys it, with all its pieces

protected:
    // The ids of the effects. A module has one projectile and one area at most.
    enum { HitFx = 1, OwnFx, Piece = 1 };

    virtual Routine OnPlaySkill(PetHitInfo hit) = 0;

    // The area at a place that belongs to a pet, with whom it is drawn.
    PetSkill_AtkCollModule& PlaceArea(const PetHitInfo& hit, Vector3 position, const PetEntity& at,
                                      bool isMirrored = false);
    Routine ReturnWhenPlayed(Ref<PetSkill_AtkCollModule> area);

    // The projectile from the pet's middle to the target; then the effect of the hit there.
    Routine Throw(Ref<PetEntity> target, bool isLookAt);
    void ShowImpact(const PetSkill_Projectile& shot);

    static void Shake(float duration, float power);

    FIELD(float, _delay) = 0;  // between `Attack` and `OnPlaySkill`
    FIELD(TemplateName, _projectile);
    FIELD(TemplateName, _atkColl);
    FIELD(TemplateName, _fxHit);
    FIELD(TemplateName, _fxSkill);
    FIELD(std::string, _sound);  // at its beginning, and when it lands
    FIELD(std::string, _hitSound);

    PetEntity* MyPet = nullptr;
    Ref<PetEntity> TargetPet;  // of the latest `Attack`
    PetSkillStuff_Fx _stuffFx;
    PetSkillStuff_Projectile _stuffProjectile;
    PetSkillStuff_AtkColl _stuffAtkColl;

private:
    Routine PlayAfterDelay(Ref<PetEntity> target);

    PetHitInfo::eSkill SkillType{};
    Ref<GameObject> _root;  // of the pieces, which do not move with the pet
};

}  // namespace game
