/*
 * Shows a material of SSS equipment, either as a plain reward or with the count held against what
 * a merge needs.
 */
#include "shell/cells/CellSSSItem.h"

#include "core/enums/ItemType.h"
#include "core/looks/KxRes.h"
#include "playerdata/growth/EquipMaterials.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

COMPONENT(CellSSSItem);

constexpr eItemType SssMaterials[] = {eItemType::eqMatSSS_1, eItemType::eqMatSSS_2,
                                      eItemType::eqMatSSS_3, eItemType::eqMatSSS_4,
                                      eItemType::eqMatSSS_random};

bool CellSSSItem::IsMaterial(eItemType kind) { return std::ranges::count(SssMaterials, kind) > 0; }

ItemLook CellSSSItem::LookOf(eItemType kind) { return {KxRes::GetEtcSprite(kind), "sss"}; }

void CellSSSItem::Init(eItemType kind) {
    _tile->Show(LookOf(kind));
    GetGameObject().SetActive(true);
}

void CellSSSItem::Init(const EquipmentMaterialSSSSpecData& row) {
    // The table counts from 1, so type 3 reads index 2, eqMatSSS_3. The clamp keeps the index
    // within 0 to 3, inside the array and short of the random material in its last place.
    Init(SssMaterials[std::clamp(row.need_item_type, 1, 4) - 1]);
    _tile->SetCopies(KxUserData::GetEquipMaterialSSSCnt(row.need_item_type), row.need_item_count,
                     true);
}

}  // namespace game
