/*
 * Draws a wing essence either from a bare table row, such as a reward's, or from a record in the
 * inventory. Each Init stores the row and the record number first and then goes through RefreshUI
 * to Draw, which reads both. With a number set, every redraw looks the record up again, so its
 * lock, equip and appraisal marks are current. Show is the list's way in and ends in the Init for
 * records.
 */
#include "shell/cells/CellWingEssence.h"

#include "core/enums/ItemType.h"
#include "core/looks/KxRes.h"
#include "core/online/GameLogs.h"
#include "engine/base/Text.h"
#include "playerdata/growth/EssenceUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/collection/EssenceTables.h"

namespace game {

COMPONENT(CellWingEssence);

// Every family but the colorful and the light one gets the plain "random" picture.
static std::string_view RandomEssenceOf(eItemType family) {
    if (family == eItemType::colorful_essence) return "random_colorful";
    return family == eItemType::light_essence ? "random_light" : "random";
}

ItemLook CellWingEssence::LookOf(const WingEssenceSpecData& row, bool isRandom, bool isAppraised) {
    const std::string_view type =
        isRandom ? RandomEssenceOf(row.group_item_type) : row.essence_type;
    return {KxRes::GetWingEssenceIconSprite(type, isAppraised), row.grade};
}

void CellWingEssence::Init(const WingEssenceSpecData* row, int level, bool isRandom) {
    _wingEssenceSpecData = row;
    _rNo.reset();
    GetGameObject().SetActive(row != nullptr);
    RefreshUI(isRandom);
    // Has to follow RefreshUI, since Draw writes the first level of the grade over any earlier
    // text.
    if (level != -1) SetTextLevel(level);
}

void CellWingEssence::Init(const EssenceUserData* essence) {
    _rNo.reset();
    _wingEssenceSpecData = essence ? essence->GetWingEssenceSpecData() : nullptr;
    GetGameObject().SetActive(_wingEssenceSpecData != nullptr);
    if (!_wingEssenceSpecData) return;
    // Set before RefreshUI, because Draw finds the record by this number.
    _rNo = essence->_rNo;
    RefreshUI();
    if (!_redDotNew) return;
    _redDotNew->SetPath(Format("tab_training/subtab_wing/essence_inven/new_{0}", *_rNo));
    _redDotAppraise->SetPath(Format("tab_training/subtab_wing/essence_inven/appraise_{0}", *_rNo));
}

void CellWingEssence::Show(const int& rNo) { Init(KxUserData::GetInvenEssence(rNo)); }

EssenceUserData* CellWingEssence::Record() const {
    return _rNo ? KxUserData::GetInvenEssence(*_rNo) : nullptr;
}

void CellWingEssence::RefreshUI(bool isRandom) {
    constexpr int FailureLog = 11;
    Utils::Attempt("CellWingEssence RefreshUI >> ", FailureLog, [=, this] { Draw(isRandom); });
}

void CellWingEssence::Draw(bool isRandom) {
    const EssenceUserData* essence = Record();
    if (essence) _wingEssenceSpecData = essence->GetWingEssenceSpecData();
    if (!_wingEssenceSpecData) return;
    const WingEssenceSpecData& row = *_wingEssenceSpecData;
    // A bare row has no appraisal state and counts as appraised, so it shows its real picture and
    // a level.
    const bool isAppraised = !essence || essence->_isAppraise != 0;
    ItemLook look = LookOf(row, isRandom, isAppraised);
    if (essence && essence->IsLock()) look.Corner = "lock";
    _tile->Show(look);
    _tile->SetEquipped(essence && essence->_equipWingId != 0);
    _goCheckIcon->SetActive(essence && essence->_isSelect);
    // An essence not yet appraised shows no level; the tile's Show has already blanked the text.
    if (!isAppraised) return;
    SetTextLevel(essence ? essence->_essenceLv
                         : KxSpecData::GetEssenceGradeToFirstLevel(row.group_item_type, row.grade));
}

void CellWingEssence::SetTextLevel(int level) {
    _tile->SetLevel("<size=18>Lv.</size>" + ToText(level));
}

}  // namespace game
