#pragma once

#include "modes/arenas/ArenaPopup.h"

namespace game {

class EnterButton;
class ExchangePage;
class RankingPage;
class UserDataEntity;
class WingedHero;

// The arena skill of a costume, in a list with `cell=CellPVPSkill`.
struct ArenaSkill {
    static constexpr int None = 0;  // the first outfit has no such skill

    int CostumeId = None;
    bool IsSlot = false;
    bool IsLocked = false;

    static std::vector<ArenaSkill> Owned();  // in the order of the wardrobe
    static std::vector<ArenaSkill> Slots();  // of the player's arena preset

    bool operator==(const ArenaSkill&) const = default;
};

std::size_t OpenArenaSlots(const UserDataEntity& owner);  // an item opens the last
void EquipSampleArenaSkills();                            // for states

class CellPVPSkill : public ListCell<ArenaSkill> {
public:
    DESCRIBE(CellPVPSkill);

    void Show(const ArenaSkill& skill) override;
    void SetSelected(bool isSelected) override;
    bool IsSpare() const;  // in the list of owned skills, and not equipped
    int CostumeId() const { return _skill.CostumeId; }

private:
    FIELD(Ref<Image>, _imgSkillIcon);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<GameObject>, _goEquip);
    FIELD(Ref<GameObject>, _goPlus);
    FIELD(Ref<GameObject>, _goLock);

    ArenaSkill _skill;
};

class PVPSkillSettingUI : public PetPage {
public:
    DESCRIBE(PVPSkillSettingUI, PetPage);

    void Open();

private:
    FIELD(Ref<ItemList>, _cellPVPSkillEquips);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _goInfo);
    FIELD(Ref<CellPVPSkill>, _cell);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goEquipButton);
    FIELD(Ref<GameObject>, _goUnEquipButton);
    HANDLER(OnClickCell, int index);
    HANDLER(OnClickMyEquipCell, int slot);
    HANDLER(OnClickEquip);
    HANDLER(OnClickUnEquip);

    void RefreshUI();
    void ShowChange();

    int _chosen = ArenaSkill::None;
};

// Where the player prepares his hero, and enters.
class PVPSettingUI : public PetPage {
public:
    DESCRIBE(PVPSettingUI, PetPage);

    void Open();
    HANDLER(Refresh);

private:
    FIELD(Ref<PVPSkillSettingUI>, _skillSettingUI, eRule::Optional);
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<ItemList>, _cellPresets);
    FIELD(Ref<ItemList>, _cellPVPItems);
    FIELD(Ref<ItemList>, _cellPVPSkillEquips);
    FIELD(Ref<CheckBox>, _checkAutoChallengePVP);
    FIELD(Ref<CheckBox>, _checkDagger);
    FIELD(Ref<CheckBox>, _checkBow);
    FIELD(Ref<GameObject>, _goBotPanel);
    FIELD(Ref<Text>, _txtGem);
    FIELD(Ref<Text>, _txtPVPTicket);
    FIELD(Ref<EnterButton>, _enter);
    HANDLER(OnClickPreset, int index);
    HANDLER(OnClickWeaponDagger);
    HANDLER(OnClickWeaponBow);
    HANDLER(OnClickSkill, int slot);
    HANDLER(OnClickChangePVPSkill);
    HANDLER(OnCheckAuto, bool isOn);
    HANDLER(OnClickGoShop);
    HANDLER(OnClickEnterPVP);

    void OnCreate() override;
    void ChooseWeapon(eWeaponType weapon);
    bool MayEnter();
};

// The hero arena's ranking and exchange, and the way to its other pages.
class PopupPVP : public ArenaPopup {
public:
    DESCRIBE(PopupPVP, ArenaPopup);

    FIELD(Ref<RankingPage>, _rankUI);

    void Init();
    void OnOpenedFromHud() override { Init(); }
    HANDLER(OnClick1vs1);

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ExchangePage>, _exchangeUI);
    FIELD(Ref<PVPSettingUI>, _settingUI);
    HANDLER(OnClickTab, int index);
    HANDLER(ShowPvpResultList);
    HANDLER(OnSkillsChanged);

    Routine ShowFirstTab();
    void ShowRanking();
    void ShowExchange();
};

}  // namespace game
