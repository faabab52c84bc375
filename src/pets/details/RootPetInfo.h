/*
 * Declares a page that is filled from a single pet record. Init must have found the pet before
 * RefreshUI or the level, dice and equip handlers run, because they dereference the pointer.
 */
#pragma once

#include "pets/common/PetPage.h"

namespace game {

class PetRank;

// All about one of our own pets, and the ways to its other pages.
class RootPetInfo : public PetPage {
public:
    DESCRIBE(RootPetInfo, PetPage);

    void Init(int petId);
    // Reads everything anew from the record, so it can be called again after a change.
    void RefreshUI();

private:
    FIELD(Ref<Stand>, _pet);
    FIELD(Ref<PetRank>, _rank);
    FIELD(Ref<Image>, _imgElemental);
    FIELD(Ref<Text>, _txtElemental);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtAtk);
    FIELD(Ref<Text>, _txtHp);
    FIELD(Ref<ProgressBar>, _copies);
    FIELD(Ref<Text>, _txtBattleSkillName);
    FIELD(Ref<Text>, _txtBattleSkillDesc);
    FIELD(Ref<Text>, _txtAdvenceDesc);
    FIELD(Ref<ItemList>, _txtDices);
    FIELD(Ref<Button>, _btnLevelUp);
    FIELD(Ref<GameObject>, _goEquipButton);
    FIELD(Ref<GameObject>, _goUnequipButton);
    HANDLER(OnclickLevelUp);
    HANDLER(OnclickDiceOptiopn);
    HANDLER(OnclickEquip);
    HANDLER(OnclickUnEquip);
    HANDLER(OnclickPet) { _pet->Cheer(); }

    // Not owned here: it points to the record that Init looked up.
    PetInfo* _petUserData = nullptr;
};

}  // namespace game
