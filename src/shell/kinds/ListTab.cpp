/*
 * Draws one tab of a list from its TabItem: Show writes the label and hands the path to the red
 * dot, and SetSelected, which the list calls right after it and whenever the choice moves,
 * switches skin and tint.
 */
#include "shell/kinds/ListTab.h"

#include "engine/ui/Widgets.h"
#include "shell/kinds/ItemList.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

class ListTab : public ListCell<TabItem> {
public:
    DESCRIBE(ListTab);

    void Show(const TabItem& tab) override {
        _txtName->Value = tab.Label;
        _redDot->SetPath(tab.DotPath);
    }

    void SetSelected(bool isSelected) override {
        _imgTab->Skin = isSelected ? "tab-on" : "tab-off";
        _txtName->Tint = isSelected ? White : Quiet;
    }

private:
    static constexpr Color Quiet{0.74F, 0.76F, 0.9F, 1};

    FIELD(Ref<Image>, _imgTab);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<UIRedDot>, _redDot);
};
COMPONENT(ListTab);

}  // namespace game
