#include "shell/widgets/TooltipPanel.h"

#include "engine/draw/Screen.h"
#include "engine/object/Scene.h"

namespace game {

COMPONENT(TooltipPanel);

constexpr float TooltipGap = 5;

void TooltipPanel::SetText(std::string_view titleKey, std::string_view descKey) {
    _txtTitle->Key = titleKey;
    _txtDesc->Key = descKey;
}

void TooltipPanel::Show(const Rect& target, float widthSize, eAlign alignment) {
    Show();
    _content->W = widthSize;
    _content->RebuildNow();

    Vector3 place = target.GetGameObject().WorldPosition();
    const float shift = (widthSize - target.Size().X) / 2 - TooltipGap;
    if (alignment != eAlign::center) place.X += alignment == eAlign::left ? shift : -shift;
    const float reach = std::max((Screen::Units().X - widthSize) / 2, 0.0F);
    place.X = std::clamp(place.X, -reach, reach);
    place.Y += (target.Size().Y + _content->Size().Y) / 2 + TooltipGap;
    _content->At = Flat(place - GetGameObject().WorldPosition());
}

void KxUi::ShowTooltip(const Rect& target, float width, std::string_view titleKey,
                       std::string_view descKey) {
    TooltipPanel* tooltip = Scene::Root().GetComponentInChildren<TooltipPanel>();
    if (!tooltip) return;
    tooltip->SetText(titleKey, descKey);
    tooltip->Show(target, width);
}

}  // namespace game
