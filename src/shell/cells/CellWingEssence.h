#pragma once

#include "shell/cells/ItemTile.h"

namespace game {

class UIRedDot;
struct EssenceUserData;
struct WingEssenceSpecData;

// An essence of the inventory, or only its kind. It keeps the number of its record, since records
// go when essences are taken apart.
class CellWingEssence : public Component {
public:
    DESCRIBE(CellWingEssence);
    using Click = std::function<void(CellWingEssence& cell)>;

    static ItemLook LookOf(const WingEssenceSpecData& row, bool isRandom, bool isAppraised = true);

    // Null hides it. The level -1 is the first of the row's grade.
    void Init(const WingEssenceSpecData* row, int level, bool isRandom);
    void Init(const EssenceUserData* essence, Click onClick);
    void RefreshUI(bool isRandom = false);
    void SetTextLevel(int level);

    void Select(int rNo);
    void UnSelect(std::optional<int> rNo = {});
    void Check() { _goCheckIcon->SetActive(true); }
    EssenceUserData* Record() const;

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<GameObject>, _goCheckIcon);
    FIELD(Ref<UIRedDot>, _redDotNew);
    FIELD(Ref<UIRedDot>, _redDotAppraise);
    HANDLER(OnClickSelf);

    const WingEssenceSpecData* _wingEssenceSpecData = nullptr;
    std::optional<int> _rNo;
    Click _onClick;
};

}  // namespace game
