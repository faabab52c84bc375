#pragma once

#include "modes/petarena/TeamMarks.h"
#include "pets/common/PetPage.h"

// The pages above the ranking of the pet arena.
namespace game {

class BuyButton;
class EnterButton;
class PvpPetDeckInfo;
struct PvpPetPresetData;

PvpPetPresetData& MyDeck();

class RootPvpPetEquip : public PetSlotChoice {
public:
    DESCRIBE(RootPvpPetEquip, PetSlotChoice);

    void Init(int petId);

private:
    bool Place(int petId, int slot) override;
};

// What one of the player's pets does in a match, and its place in the deck.
class RootPvpPetInfo : public PetPage {
public:
    DESCRIBE(RootPvpPetInfo, PetPage);

    void Init(const PetInfo* pet);

private:
    FIELD(Ref<Stand>, _pet);
    FIELD(Ref<CellPet>, _cellPet);
    FIELD(Ref<Image>, _imgElemental);
    FIELD(Ref<Text>, _txtElemental);
    FIELD(Ref<ItemList>, _values);
    FIELD(Ref<Text>, _txtNormalAtkTarget);
    FIELD(Ref<Text>, _txtNormalAtkRange);
    FIELD(Ref<Text>, _txtBattleSkillName);
    FIELD(Ref<Text>, _txtBattleSkillDesc);
    FIELD(Ref<GameObject>, _goEquipButton);
    FIELD(Ref<GameObject>, _goUnequipButton);
    FIELD(Ref<GameObject>, _btnAppointLeader);
    FIELD(Ref<RootPvpPetEquip>, _rootEquip, eRule::Optional);
    HANDLER(OnclickLeader);
    HANDLER(OnclickEquip);
    HANDLER(OnclickUnEquip);

    void RefreshUI();

    const PetInfo* _petUserData = nullptr;
};

class RootPvpPetItemSetting : public PetPage {
public:
    DESCRIBE(RootPvpPetItemSetting, PetPage);

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtTotalUseGem);
    FIELD(Ref<GameObject>, _gemRoot);
    FIELD(Ref<GameObject>, _productRoot);
    FIELD(Ref<Image>, _imgProduct);
    FIELD(Ref<BuyButton>, _buy);
    HANDLER(OnItemsChanged);

    void OnEnable() override { RefreshUI(); }
    void RefreshUI();
};

// Where the player meets his opponent, picks his team and enters.
class RootPVPPetSetting : public PetPage {
public:
    DESCRIBE(RootPVPPetSetting, PetPage);

    void Open();  // searches, and closes again if nobody is found
    HANDLER(Refresh);

private:
    FIELD(Ref<GameObject>, _hideList);
    FIELD(Ref<PvpPetDeckInfo>, _mine);
    FIELD(Ref<PvpPetDeckInfo>, _other);
    FIELD(Ref<PresetStrip>, _presetButtons);
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ItemList>, _petScroll);
    FIELD(Ref<GameObject>, _goRootGem);
    FIELD(Ref<Text>, _txtGem);
    FIELD(Ref<Text>, _txtPVPTicket);
    FIELD(Ref<EnterButton>, _enter);
    FIELD(Ref<RootPvpPetInfo>, _rootInfo, eRule::Optional);
    FIELD(Ref<GameObject>, _rootItemSetting, eRule::Optional);
    HANDLER(OnClcikOpenItemSetting) { _rootItemSetting->SetActive(true); }
    HANDLER(OnclickTab, int index);
    HANDLER(OnClickPreset, int index);
    HANDLER(OnClickCellPet, int index);
    HANDLER(OnClickDeckPet, int slot);
    HANDLER(OnClickElements);
    HANDLER(OnClickEnterPvpPet);

    void OnCreate() override;
    void RefreshScrollView();
    bool MayEnter();
    Routine Enter();
};

// That page and those above it, which are made when they are first needed.
class PetDeckPages : public Component {
public:
    DESCRIBE(PetDeckPages);

    void Open() { _rootSettingUI->Open(); }
    const std::vector<Ref<PetPage>>& Pages() const { return _pages; }  // the lowest first

private:
    FIELD(Ref<RootPVPPetSetting>, _rootSettingUI);
    FIELD(std::vector<Ref<PetPage>>, _pages);
    HANDLER(OnPageChanged) {
        if (IsActiveAndEnabled()) _rootSettingUI->Refresh();
    }
};

}  // namespace game
