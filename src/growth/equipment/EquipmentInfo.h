#pragma once

#include "engine/ui/widgets/ScrollArea.h"
#include "shell/Screen.h"

namespace game {

struct EquipmentSpecData;
class CellEquipment;

// All that there is to know of one piece: level, stat, bonus options and power attack.
class EquipmentInfo : public Component {
public:
    DESCRIBE(EquipmentInfo);

    void Init(const EquipmentSpecData& row);
    GameObject& Icon() const;

private:
    FIELD(Ref<CellEquipment>, _cellEquip);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtEquipOption);
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<GameObject>, _goScrollArrow);
    FIELD(Ref<ItemList>, _diceLines);
    FIELD(Ref<GameObject>, _goUniqueOptionRoot);
    FIELD(Ref<Text>, _txtUniqueOption);
    FIELD(Ref<GameObject>, _goEnhanceSkillRoot);
    FIELD(Ref<Image>, _imgEnhanceSkill);
    FIELD(Ref<Text>, _txtEnhanceOption);
    HANDLER(OnClickScrollArrow) { _scroll->SetPosition({0, 0}); }

    void OnLateUpdate() override { _goScrollArrow->SetActive(_scroll->HasMoreBelow()); }
    void ShowDice(const EquipmentSpecData& row);
    void ShowEnhanceSkill(const EquipmentSpecData& row);

    const EquipmentSpecData* _equipmentSpecData = nullptr;
};

// "Lv.50(+5)/60"; "" for a piece that the player lacks.
std::string EquipmentLevelText(const EquipmentSpecData& row);

}  // namespace game
