#pragma once

#include "shell/cells/ItemTile.h"

namespace game {

enum class eItemType : int;
struct EquipmentMaterialSSSSpecData;

// One of the four materials of SSS equipment.
class CellSSSItem : public Component {
public:
    DESCRIBE(CellSSSItem);

    static bool IsMaterial(eItemType kind);  // the random one, too
    static ItemLook LookOf(eItemType kind);

    void Init(eItemType kind);                           // as a reward
    void Init(const EquipmentMaterialSSSSpecData& row);  // as what a merge needs

private:
    FIELD(Ref<ItemTile>, _tile);
};

}  // namespace game
