#pragma once

#include "pets/common/PetPage.h"

namespace game {

// What two, four and six pets of one element give the hero, grade by grade.
class RootPetSynergyInfo : public PetPage {
public:
    DESCRIBE(RootPetSynergyInfo, PetPage);

    void Init(eElemental element, eGrade grade);

private:
    FIELD(Ref<Image>, _imgElemental);
    FIELD(Ref<Text>, _txtElemental);
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ItemList>, _synergyStats);
    HANDLER(OnclickTab, int grade);

    eElemental _elemental = eElemental::fire;
};

}  // namespace game
