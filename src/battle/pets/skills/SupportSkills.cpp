// The skills of pets that help their own team or hinder the other.

#include "battle/pets/skills/BasePetSkillModule.h"
#include "engine/sound/Sound.h"

namespace game {

class PetSkill_Buff : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Buff, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        if (_wait > 0) co_await Seconds(_wait);
        if (!hit.Hitter) co_return;
        _stuffFx.PlayOn(OwnFx, *hit.Hitter);
        Sound::Play(_sound);
        const PetEntityStats& stats = MyPet->Stats;
        hit.Hitter->AddBuffPet(MyPet->GetPetUserData(), _buff,
                               _isHarmful ? -stats.SkillValue2 : stats.SkillValue2,
                               static_cast<float>(stats.SkillValue1), 1);
    }

    FIELD(ePetBuff, _buff) = ePetBuff::AtkSpeed;
    FIELD(bool, _isHarmful) = false;
    FIELD(float, _wait) = 0;
};
COMPONENT(PetSkill_Buff);

class PetSkill_Hedgehog : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Hedgehog, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        if (!hit.Hitter) co_return;
        _stuffFx.PlayOn(OwnFx, *hit.Hitter);
        hit.BeHeal({{static_cast<float>(MyPet->Stats.SkillValue2 * 0.01), 0.35F}});
        co_await RealSeconds(0.4);
        Sound::Play(_sound);
    }
};
COMPONENT(PetSkill_Hedgehog);

}  // namespace game
