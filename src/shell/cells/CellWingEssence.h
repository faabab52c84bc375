#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

class UIRedDot;
struct EssenceUserData;
struct WingEssenceSpecData;

// An essence of the inventory, or only its kind. It keeps the number of its record, since records
// go when essences are taken apart.
class CellWingEssence : public ListCell<int> {
public:
    DESCRIBE(CellWingEssence);
    static ItemLook LookOf(const WingEssenceSpecData& row, bool isRandom, bool isAppraised = true);

    // Null hides it. The level -1 is the first of the row's grade.
    void Init(const WingEssenceSpecData* row, int level, bool isRandom);
    void Init(const EssenceUserData* essence);
    void Show(const int& rNo) override;
    void SetSelected(bool isSelected) override { _tile->SetSelected(isSelected); }
    void RefreshUI(bool isRandom = false);
    void SetTextLevel(int level);

    EssenceUserData* Record() const;

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<GameObject>, _goCheckIcon);
    FIELD(Ref<UIRedDot>, _redDotNew, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotAppraise, eRule::Optional);

    void Draw(bool isRandom);

    const WingEssenceSpecData* _wingEssenceSpecData = nullptr;
    std::optional<int> _rNo;
};

}  // namespace game
