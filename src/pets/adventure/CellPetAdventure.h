/*
 * A list cell bound to one row of the adventure tables, which its methods use to look up the party
 * whenever they need it. The redraw is split in two, so that the tick of each second leaves
 * pictures, pets and rewards alone.
 */
#pragma once

#include "pets/common/PetPage.h"

namespace game {

class UIRedDot;

// One adventure: its party, what it brings, and how far it has got.
class CellPetAdventure : public ListCell<const PetAdventureSpecData*> {
public:
    DESCRIBE(CellPetAdventure);

    void Show(const PetAdventureSpecData* const& row) override;
    // Null before the first Show. The errand finds a cell by comparing this pointer with a row of
    // the tables, so it must stay the table's own address.
    const PetAdventureSpecData* Row() const { return _specData; }

private:
    FIELD(bool, IsHeader) = false;  // above the choice of its pets, where it has no buttons
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgPicture);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtNeedPetGrade);
    FIELD(Ref<Text>, _txtSynergyBonus);
    FIELD(Ref<Text>, _txtRemainTime);
    FIELD(Ref<Gauge>, _goProgress);
    // Their number limits how many rewards can be seen.
    FIELD(std::vector<Ref<CellRewardNew>>, _cellRewards);
    FIELD(std::vector<Ref<CellPet>>, _pets);
    FIELD(Ref<Button>, _btnParty);
    FIELD(Ref<GameObject>, _goStartAdventureBtn);
    FIELD(Ref<GameObject>, _goSaveTimeBtn);
    FIELD(Ref<GameObject>, _goRewardReceive);
    FIELD(Ref<GameObject>, _goStageLock);
    FIELD(Ref<Text>, _txtStageLock);
    FIELD(std::vector<Ref<UIRedDot>>, _redDot);
    HANDLER(OnclickSelectPet);
    HANDLER(OnclickInfo);
    HANDLER(OnclickRewardReceive);
    HANDLER(OnclickBoostTime);
    HANDLER(OnclickLock);

    void OnEnable() override;
    void RefreshUI();
    void ShowRewards(const std::vector<RewardData>& rewards);
    void UpdateTime();

    // Not owned. The redraws accept null, but the click handlers expect Show to have run.
    const PetAdventureSpecData* _specData = nullptr;
    // True once the reward cells have been set up for this row; from then on ShowRewards changes
    // their counts.
    bool _isInitReward = false;
};

}  // namespace game
