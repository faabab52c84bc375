/*
 * Declares the skill screen with its click handlers, its drawing steps and the state they share.
 * The current tab, its list of skills and the selected skill are kept as members, so a handler can
 * act on the selection without being told which skill is meant.
 */
#pragma once

#include "core/enums/GearEnums.h"
#include "core/lists/CellList.h"
#include "engine/figure/Figure.h"
#include "engine/ui/Widgets.h"
#include "shell/Popup.h"

namespace game {

class CellSkill;
class CommonTab;
class GuidContent;
class SkillInfo;
class SkillMasterUI;
class SkillSlot;
struct SkillSpecData;

// The hero's skills, a tab for each weapon and one for the passive ones: equipping and levelling.
class PopupSkill : public Popup {
public:
    DESCRIBE(PopupSkill, Popup);

    void Opened() override;
    void AgainEnable(ePopup closedAbove) override;
    void OnDisablePopup() override;

    HANDLER(OnClickSkillType, int tab);  // the fourth is the collection
    // Callers that just want the screen redrawn can leave out the argument.
    void RefreshUI(bool isPunch = false);

private:
    FIELD(Ref<Figure>, _hero);
    FIELD(Ref<SkillInfo>, _skillInfo);
    FIELD(Ref<SkillMasterUI>, _skillMasterUI);
    FIELD(Ref<CommonTab>, _tabs);
    FIELD(std::vector<Ref<GuidContent>>, _tabGuides);
    FIELD(std::vector<Ref<SkillSlot>>, _slotCells);
    FIELD(Ref<GameObject>, _goCells);
    FIELD(Ref<Button>, _btnAllLevelUp);
    FIELD(Ref<Button>, _btnLevelUp);
    FIELD(Ref<Button>, _btnEquip);
    FIELD(Ref<Text>, _txtEqBtn);
    FIELD(Ref<GuidContent>, _equipGuide);
    HANDLER(OnClickSlotCell, int slotIdx);
    HANDLER(OnClickEquip);
    HANDLER(OnClickLevelUp);
    HANDLER(OnClickAllLevelUp);
    HANDLER(OnClickRune);

    void FillList();
    void FollowCell(CellSkill& cell, std::size_t index);
    void SelectCell(const SkillSpecData* skill);
    void RefreshBtn();
    void PointToNextStep();
    void ClearNewDots() const;
    void AfterLevelUp();
    void Cheer();

    eSkillType _skillType = eSkillType::dagger;
    // The rows are pointed to, not owned, so they must live as long as the popup shows them.
    std::vector<const SkillSpecData*> _skills;  // of the tab
    // The callback is bound to this very object, so a copied or moved popup would leave it calling
    // the old one.
    CellList<CellSkill> _cells{"SkillListCell", std::bind_front(&PopupSkill::FollowCell, this)};
    // Null as long as nothing is chosen, so check it before use.
    const SkillSpecData* _selected = nullptr;
    bool _isLevelUp = false;  // since it opened
};

}  // namespace game
