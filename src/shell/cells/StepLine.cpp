#include "shell/kinds/Readouts.h"

namespace game {

// A step of a ladder and its effect. The selected one is the step that the player stands on.
class StepLine : public ListCell<StatText> {
public:
    DESCRIBE(StepLine);

    void Show(const StatText& step) override {
        _txtLevel->Value = step.Name;
        _txtEffectDesc->Value = step.Value;
    }
    void SetSelected(bool isSelected) override {
        _imgRow->Skin = isSelected ? "row-ready" : "inset";
        _goSelect->SetActive(isSelected);
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtEffectDesc);
    FIELD(Ref<GameObject>, _goSelect);
};
COMPONENT(StepLine);

}  // namespace game
