/*
 * Runs the showing and hiding of one popup as animations on real time. `Opened` plays the way in.
 * `ClosePopup` reports the close, starts the way out and then takes the popup off the stack, while
 * its objects stay active until `SetActiveCanvas(false)` ends the showing with `OnHidden`. During
 * that time `IsActive` is already false.
 */
#include "shell/Popup.h"

#include "core/scene/Effects.h"
#include "engine/base/Errors.h"
#include "engine/draw/Screen.h"
#include "engine/sound/Sound.h"
#include "shell/KxUi.h"

namespace game {

namespace {

constexpr TweenId OpenTween = "OpenPopup";
constexpr TweenId CloseTween = "ClosePopup";
constexpr double FadeSeconds = 0.23;
constexpr double GrowSeconds = 0.2;
constexpr double QuickSeconds = 0.14;

// The field's volume depends on the stack of popups, which has settled by then.
void RefreshSoundSoon() { Tween::After(0.1, nullptr, &Utils::RefreshSound).RealTime(); }

}  // namespace

bool Popup::IsActive() const { return GetGameObject().IsActiveSelf() && !IsPlayingCloseTween(); }

bool Popup::IsPlayingCloseTween() const { return Tween::IsRunning(CloseTween, this); }

static void TakeTouches(GameObject& popup, bool does) {
    popup.GetOrAddComponent<Group>().BlocksTouches = does;
}

void Popup::SetActiveCanvas(bool isShown) {
    // The old state is kept so that hiding twice calls `OnHidden` only once: the second call finds
    // `wasShown` false and returns.
    const bool wasShown = std::exchange(_isShown, isShown);
    if (!isShown) Tween::Kill(CloseTween, this);
    GetGameObject().SetActive(isShown);
    if (isShown || !wasShown) return;
    Guard([this] { OnHidden(); });
    // `OnHidden` may have shown the popup again; then `_isShown` is true and the object must live
    // on.
    if (_isDestroyPopup && !_isShown) GetGameObject().Destroy();
}

void Popup::OnEnablePopup() {
    if (CallBackEnable) CallBackEnable();
}

void Popup::OnDisablePopup() {
    if (CallBackDisable) CallBackDisable();
}

void Popup::Opened() {
    RefreshSoundSoon();
    if (!_rtRoot) return;
    // Read on the first open only, since a popup that grows ends its close with the root at scale
    // 0.
    if (!_scale) _scale = _rtRoot->Scale;
    Tween::Kill(OpenTween, this);

    Tween& tween = Tween::Start(this).Id(OpenTween).RealTime();
    const auto fade = [this](double share) { Fade(share); };
    Fade(0);
    TakeTouches(GetGameObject(), true);
    if (_popupParentType == ePopupParent::FrontFade) {
        tween.Animate(0, 1, FadeSeconds, fade);
        return;
    }
    Sound::Play("openPopup");
    ShowShare(0);
    const bool slides = _popupParentType == ePopupParent::BottomBarBack;
    const auto show = [this](double share) { ShowShare(share); };
    tween.Animate(0, 1, slides ? QuickSeconds : GrowSeconds, show, eEase::InOutBack);
    tween.Join().Animate(0, 1, QuickSeconds, fade);
}

void Popup::ClosePopup() {
    RefreshSoundSoon();
    // A second call during the close animation ends here, so `OnClosed` and the callbacks run once
    // for each close.
    if (IsPlayingCloseTween() || !(IsActive() || KxUi::IsPopupActive(_popupType))) return;
    OnClosed();
    OnDisablePopup();
    // The close begins before the stack moves, since that may open this very popup again.
    PlayClose();
    if (_popupParentType != ePopupParent::None) KxUi::ClosePopup(_popupType);
    if (_callBackClose) _callBackClose(*this);
}

void Popup::PlayClose() {
    const bool fades = _popupParentType == ePopupParent::FrontFade;
    Tween::Kill(OpenTween, this);
    // With nothing to animate it hides at once, so `OnHidden` then runs before the popup leaves
    // the stack.
    if (!_scale || (fades && !_cg)) return SetActiveCanvas(false);

    // A second tap must not reach its buttons, nor may a finger go on holding one.
    TakeTouches(GetGameObject(), false);
    Tween& tween = Tween::Start(this).Id(CloseTween).RealTime();
    const auto fade = [this](double share) { Fade(share); };
    if (fades) {
        // It starts from the present alpha, so a close in the middle of the fade in does not flash
        // up to full first.
        tween.Animate(_cg->Alpha, 0, FadeSeconds, fade);
    } else {
        Sound::Play("closePopup");
        const auto show = [this](double share) { ShowShare(share); };
        tween.Animate(1, 0, QuickSeconds, show, eEase::InBack);
        tween.Join().Animate(1, 0, QuickSeconds, fade, eEase::InBack);
    }
    tween.OnComplete([this] { SetActiveCanvas(false); });
}

void Popup::ShowShare(double share) {
    const float part = static_cast<float>(share);
    if (_popupParentType == ePopupParent::BottomBarBack) {
        // On a screen 1280 units high, share 0 puts the root at -1280, 0.25 at -960 and 1 at rest.
        _rtRoot->Position = {0, (part - 1) * Screen::Units().Y, 0};
    } else {
        // The back eases overshoot: a share of -0.1 would mirror the root and is held at 0, while
        // 1.1 may enlarge it by a tenth for a moment.
        _rtRoot->Scale = *_scale * std::max(part, 0.0F);
    }
}

void Popup::Fade(double share) {
    // A close with `InBack` first swings above 1 before it falls, which alpha must not follow.
    if (_cg) _cg->Alpha = std::min(static_cast<float>(share), 1.0F);
}

COMPONENT(Popup);

}  // namespace game
