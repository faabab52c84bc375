/*
 * Draws one rune's icon, dimmed while it sleeps, and plays a short light in the rune's colour when
 * it grows. Show sets picture and colours; ShowEffect runs the light as a tween that ends by
 * hiding it again. Both are used by the small stones on the chart and by the large one.
 */
#include "guild/goods/RuneStone.h"

#include "tables/collection/RuneBuffTable.h"

namespace game {

COMPONENT(RuneStone);

constexpr TweenId RuneLight = "RuneLight";

static Color ColorOfRune(eRuneBuffType rune) {
    switch (rune) {
        case eRuneBuffType::rune1:
            return HexToColor("#FF001F");
        case eRuneBuffType::rune2:
            return HexToColor("#02FF00");
        case eRuneBuffType::rune3:
            return HexToColor("#00FFEA");
        case eRuneBuffType::rune4:
            return HexToColor("#FEFF00");
        case eRuneBuffType::rune5:
            return HexToColor("#D400FF");
        default:
            return White;
    }
}

void RuneStone::Show(eRuneBuffType rune, bool isAwake) {
    constexpr Color Asleep{0.5F, 0.5F, 0.7F, 1};
    _imgBuffIcon->Sprite = Format("runes/{0}", ToName(rune));
    _imgBuffIcon->Tint = isAwake ? White : Asleep;
    _imgEffect->Tint = ColorOfRune(rune);
}

void RuneStone::ShowEffect(double delay) {
    constexpr double Rise = 0.12, Fall = 0.5;
    GameObject& light = _imgEffect->GetGameObject();
    // A second effect replaces the first. The light is hidden right away, so that nothing of the
    // old one shows while the new one waits out its delay.
    Tween::Kill(RuneLight, this);
    light.SetActive(false);
    Tween::After(delay, this,
                 [this, &light] {
                     light.SetActive(true);
                     // Size and alpha are set anew because the last run left the light large and
                     // faded out.
                     light.Scale = {0.5F, 0.5F, 1};
                     _imgEffect->Alpha = 1;
                     Celebrate({.Pop = &_imgBuffIcon->GetGameObject(), .Sound = ""});
                 })
        .To(&light, &Transform::Scale, {1, 1, 1}, Rise, eEase::OutQuad)
        .To(_imgEffect, &Image::Alpha, 0, Fall)
        .Join()
        .To(&light, &Transform::Scale, {1.25F, 1.25F, 1}, Fall)
        .Call([&light] { light.SetActive(false); })
        .RealTime()
        .Id(RuneLight);
}

void RuneStone::OnDisable() {
    Tween::Kill(RuneLight, this);
    // A killed tween doesn't reach its last step, which hides the light, so that is done here.
    _imgEffect->GetGameObject().SetActive(false);
}

}  // namespace game
