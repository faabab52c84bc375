#include "shell/guide/GuidHands.h"

#include "core/enums/StageType.h"
#include "engine/device/Application.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Reach.h"
#include "game/GameState.h"
#include "shell/guide/GuidContent.h"
#include "shell/guide/UIMission.h"

namespace game {

COMPONENT(GuidHands);

namespace {

constexpr float LowestUpright = -540;    // further down it would leave the screen, so it turns over
constexpr float RightmostUpright = 270;  // of the corner at which it points
constexpr float Overlap = 22;            // of the fingertip and the control
constexpr float TopRows = 300;           // whose controls have their words below them
constexpr float Lift = 18;
constexpr float Swell = 0.06F;
constexpr float RingMargin = 10;
constexpr double TapSeconds = 0.4;

GuidContent* Wanted() {
    if (!UIMission::ins || UIMission::ins->GetGuidPath().empty()) return nullptr;
    return GuidContent::FurthestOn(UIMission::ins->GetGuidPath());
}

}  // namespace

GameObject* GuidHands::Target() {
    const GuidContent* content = Wanted();
    return content ? Reach::FindBelow(content->GetGameObject()) : nullptr;
}

void GuidHands::OnCreate() {
    if (Application::IsHeadless) SetEnabled(false);
}

// It follows the control rather than hanging on it: so no list cuts it off and no popup takes it
// along.
void GuidHands::OnLateUpdate() {
    const GuidContent* content = Wanted();
    const bool isOnStage = gameState.StageType <= eStageType::StageBoss;  // or else he has arrived
    const bool isShown = content && content->IsSettled() && isOnStage;
    if (isShown != _go->IsActiveSelf()) {
        _go->SetActive(isShown);
        Tween::Kill("", this);
        if (isShown) Beckon();
    }
    if (!isShown) return;

    const Vector2 size = content->GetGameObject().GetComponent<Rect>()->Size();
    _rtRing->W = size.X + RingMargin;
    _rtRing->H = size.Y + RingMargin;
    const Vector3 place = content->GetGameObject().WorldPosition();
    _go->SetWorldPosition(place);
    // It points at a corner from outside, so that words and prices stay readable.
    const Vector2 corner = size * 0.5F;
    const bool isAtTop = place.Y > Screen::Units().Y / 2 - TopRows;
    _goCorner->Position = isAtTop ? Vector3{corner.X, Overlap, 0}
                                  : Vector3{corner.X - Overlap, Overlap - corner.Y, 0};
    _go->Scale = {place.X + corner.X > RightmostUpright ? -1.F : 1.F,
                  place.Y - corner.Y < LowestUpright ? -1.F : 1.F, 1};
}

void GuidHands::Beckon() {
    const auto tap = [this](double lifted) {
        const auto share = static_cast<float>(lifted);
        _goFinger->Position = {Lift * share, -Lift * share, 0};
        _rtRing->GetGameObject().Scale = {1 + Swell * share, 1 + Swell * share, 1};
    };
    Tween::Start(this).Animate(0, 1, TapSeconds, tap).Loop(-1, eLoop::BackAndForth).RealTime();
}

}  // namespace game
