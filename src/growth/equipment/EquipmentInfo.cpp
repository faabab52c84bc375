/*
 * Fills the detail panel for one equipment row. Init takes a row of the table, finds the player's
 * record of it through RecordOf and writes the texts, dice lines and enhance skill into the
 * widgets. The panel keeps nothing but the address of the row it showed last, so Init has to run
 * again after a change to the record.
 */
#include "growth/equipment/EquipmentInfo.h"

#include "core/looks/GradeText.h"
#include "growth/equipment/EquipmentRules.h"
#include "growth/equipment/dice/EquipmentDice.h"
#include "shell/cells/CellEquipment.h"
#include "stats/HeroView.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(EquipmentInfo);

class EquipDiceLine : public ListCell<DiceLine> {
public:
    DESCRIBE(EquipDiceLine);

    void Show(const DiceLine& line) override {
        _txtGrade->GetGameObject().SetActive(!line.Grade.empty());
        _txtGrade->Value = Utils::GetColoredGrade(line.Grade);
        _txtName->Value = line.Text;
        _txtValue->Value = line.Value;
    }

private:
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtValue);
};
COMPONENT(EquipDiceLine);

// Level text and main stat both take their bonus from here, so the two agree.
static int BonusLevelsOfPiece(const EquipmentSpecData& row) {
    return CellEquipment::BonusLevelsOf(row, RecordOf(row)._level);
}

std::string EquipmentLevelText(const EquipmentSpecData& row) {
    const EquipmentUserData& item = RecordOf(row);
    if (item._level == 0) return "";
    const int bonus = BonusLevelsOfPiece(row);
    // A passed breakthrough sets the cap. At level 50 with _overLevelUp 0 and a gate due, the text
    // ends in 50/50; once _overLevelUp is 60 it ends in 50/60.
    const int cap = item._overLevelUp != 0 ? item._overLevelUp
                    : GetDueOverLevel(row) ? item._level
                                           : GetNextLevelCap(row);
    return Format(bonus > 0 ? "Lv.{0}<color=yellow>(+{1})</color>/{2}" : "Lv.{0}/{2}", item._level,
                  bonus, cap);
}

void EquipmentInfo::Init(const EquipmentSpecData& row) {
    // Only another row sends the scroll back to its start; a refresh of the same row leaves the
    // player's position alone.
    if (std::exchange(_equipmentSpecData, &row) != &row) _scroll->SetPosition({0, 1});
    _cellEquip->Init(&row);
    _txtName->Value = EquipmentName(row);
    _txtLevel->Value = EquipmentLevelText(row);
    _txtEquipOption->Value = MainStatText(row, RecordOf(row)._level + BonusLevelsOfPiece(row));

    const EquipmentUniqueOptionSpecData* unique = KxSpecData::GetEquipmentUniqueOption(row.rNo);
    _goUniqueOptionRoot->SetActive(unique != nullptr);
    if (unique) _txtUniqueOption->Value = unique->ToStringInfo(row.star, HeroView::GetStats());
    ShowDice(row);
    ShowEnhanceSkill(row);
}

GameObject& EquipmentInfo::Icon() const { return _cellEquip->GetGameObject(); }

// The lines that wait for a roll say so once.
void EquipmentInfo::ShowDice(const EquipmentSpecData& row) {
    std::vector<DiceLine> lines = EquipmentDice(row).Lines();
    // Five lines of which two have no grade become three lines and one that ends in x2.
    const auto empty =
        std::erase_if(lines, [](const DiceLine& line) { return line.Grade.empty(); });
    if (empty > 0) {
        lines.push_back({.Text = "<color=grey>" + ToLocalizedString("empty_dice_stats"),
                         .Value = Format("<color=grey>x{0}", empty)});
    }
    _diceLines->GetGameObject().SetActive(!lines.empty());
    _diceLines->Show(std::move(lines));
}

void EquipmentInfo::ShowEnhanceSkill(const EquipmentSpecData& row) {
    // The section depends on the piece, the icon on a skill it already has.
    _goEnhanceSkillRoot->SetActive(row.enhanced_attack_group_id != 0);
    const EnhanceSkillSpecData* skill = RecordOf(row).GetEnhanceSkillSpecData();
    _imgEnhanceSkill->GetGameObject().SetActive(skill != nullptr);
    if (skill) _imgEnhanceSkill->Sprite = KxRes::GetEnhanceSkillIconSprite(skill->ability_type);
    _txtEnhanceOption->Value =
        skill ? skill->StatToString() : ToLocalizedString("sss_enhance_random_desc");
}

}  // namespace game
