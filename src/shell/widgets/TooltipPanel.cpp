/*
 * Fills a tooltip box and places it against a target. ShowTooltip looks for the panel below the
 * scene's root, does nothing if there is none, sets both keys, and swaps in formatted text where a
 * value was given. While the box is enabled it holds the back key, and each update checks whether
 * back is held, to hide it.
 */
#include "shell/widgets/TooltipPanel.h"

#include "core/text/Extensions.h"
#include "engine/draw/Screen.h"
#include "engine/object/Scene.h"
#include "engine/ui/input/Touches.h"
#include "shell/KxUi.h"

namespace game {

COMPONENT(TooltipPanel);

constexpr float TooltipGap = 5;
constexpr float ScreenGap = 16;

void TooltipPanel::SetText(std::string_view titleKey, std::string_view descKey) {
    _txtTitle->Key = titleKey;
    _txtDesc->Key = descKey;
}

void TooltipPanel::SetTitle(const std::string& text) {
    _txtTitle->Key = "";
    _txtTitle->Value = text;
}

void TooltipPanel::SetDesc(const std::string& text) {
    _txtDesc->Key = "";
    _txtDesc->Value = text;
}

void TooltipPanel::Show(const Rect& target, float widthSize, eAlign alignment) {
    Show();
    _content->W = widthSize;
    // The lift reckoned below reads the content's height, so the layout must already fit the new
    // width and texts.
    _content->RebuildNow();

    Vector3 place = target.GetGameObject().WorldPosition();
    // A box of 350 at a target of 100 shifts by 120, which puts its edge 5 outside the target's.
    const float shift = (widthSize - target.Size().X) / 2 - TooltipGap;
    if (alignment != eAlign::center) place.X += alignment == eAlign::left ? shift : -shift;
    // The floor of 0 keeps the clamp's bounds in order: a box wider than the screen allows is
    // simply centred.
    const float reach = std::max((Screen::Units().X - widthSize) / 2 - ScreenGap, 0.0F);
    place.X = std::clamp(place.X, -reach, reach);
    const float lift = (target.Size().Y + _content->Size().Y) / 2 + TooltipGap;
    const bool fitsAbove = place.Y + lift + _content->Size().Y / 2 <= Screen::Units().Y / 2;
    place.Y += fitsAbove ? lift : -lift;
    _content->At = Flat(place - GetGameObject().WorldPosition());
}

void TooltipPanel::OnEnable() { _backKey = KxUi::TakeBackKey(); }

void TooltipPanel::OnUpdate() {
    if (Touches::IsBackHeld()) Hide();
}

void KxUi::ShowTooltip(const Rect& target, float width, std::string_view titleKey,
                       std::string_view descKey, const std::string& titleValue,
                       const std::string& descValue) {
    TooltipPanel* tooltip = Scene::Root().GetComponentInChildren<TooltipPanel>();
    if (!tooltip) return;
    // Has to come first, since SetTitle and SetDesc empty the keys that this sets.
    tooltip->SetText(titleKey, descKey);
    if (!titleValue.empty()) tooltip->SetTitle(ToLocalizedStringFormat(titleKey, titleValue));
    if (!descValue.empty()) tooltip->SetDesc(ToLocalizedStringFormat(descKey, descValue));
    tooltip->Show(target, width);
}

}  // namespace game
