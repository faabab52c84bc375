#pragma once

#include "engine/ui/widgets/Text.h"
#include "growth/wings/WingedHero.h"
#include "shell/kinds/ItemList.h"

namespace game {

// A preset by its index: its number, and the hero as he looks in it.
class CellPreset : public ListCell<int> {
public:
    DESCRIBE(CellPreset);

    static std::vector<int> OpenPresets();  // without those that are still locked

    void Init(int presetIdx);
    void Show(const int& presetIdx) override { Init(presetIdx); }
    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }

private:
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<Text>, _txtNum);
    FIELD(Ref<GameObject>, _goSelect);
};

}  // namespace game
