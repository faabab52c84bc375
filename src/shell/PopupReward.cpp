/*
 * Shows rewards as a window or, when they are few and leave by themselves, as a strip that keeps
 * clear of buttons. `Init` chooses the form, fits and fills the grid and starts the timers for
 * closing and placing. It kills those of an earlier call first, so the popup can be filled again
 * while it shows. `PlaceStrip` then looks for a free place again and again until the close begins.
 */
#include "shell/PopupReward.h"

#include "core/rewards/Rewards.h"
#include "engine/device/Application.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Targets.h"
#include "engine/ui/layout/Boxes.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Flow.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "game/dev/Showcase.h"
#include "shell/KxUi.h"
#include "shell/cells/CellReward.h"
#include "shell/overlay/Toasts.h"

namespace game {

namespace {

// Set by `Init` and left as it is on close, so `Window` also has to ask whether the popup is
// active.
Ref<PopupReward> shown;

constexpr TweenId AutoClose = "PopupReward_AutoClose";
constexpr TweenId Placing = "Placing";
constexpr TweenId PopIn = "PopIn";

struct Arrangement {
    int Most;
    int Columns;
    float Size;
};
constexpr float StripAboveField = 216;
constexpr float StripOnHead = 96;
constexpr float StripFromEdge = 2;
constexpr float StripStep = 16;
constexpr double SecondsBetweenPlaces = 0.25;

constexpr Arrangement Strip{3, 3, 112};
constexpr Arrangement LongStrip{4, 4, 92};  // between the buttons at both sides of the field
constexpr Arrangement Windows[] = {{8, 4, 136}, {30, 6, 92}, {80, 8, 64}};

const Arrangement& WindowFor(int count) {
    // The search leaves out the last entry, which is thus the answer when none fits: 8 rewards get
    // the first, 9 the second, and 200 the last although its `Most` is 80.
    return *std::find_if(Windows, std::end(Windows) - 1,
                         [=](const Arrangement& window) { return count <= window.Most; });
}

}  // namespace

// Where its middle comes to rest, although the popup may still grow.
static Box PlaceOf(const GameObject& widget) {
    Vector2 middle;
    for (const GameObject* object = &widget; object; object = object->Parent()) {
        middle = middle + Flat(object->Position);
    }
    return BoxAround(middle, widget.GetComponent<Rect>()->Size());
}

void PopupReward::Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
                       const std::string& titleKey) {
    if (rewards.empty()) return ClosePopup();
    shown = this;
    for (const Ref<Text>& title : _txtTitle) title->Key = titleKey.empty() ? "reward" : titleKey;
    Sound::Play(titleKey == "dungeon_clear_reward" ? "dungeon_clear" : "levelUp");

    const int count = static_cast<int>(rewards.size());
    // Five rewards with a timer are too many for a strip: they come as a window that closes by
    // itself and has no OK button.
    const bool isStrip = autoCloseSeconds != 0 && count <= LongStrip.Most;
    _goStrip->SetActive(isStrip);
    for (const Ref<GameObject>& part : _goWindow) part->SetActive(!isStrip);
    _goOk->SetActive(autoCloseSeconds == 0);  // it would leave under the finger
    const Arrangement& cells = !isStrip ? WindowFor(count) : count > Strip.Most ? LongStrip : Strip;
    ItemList& grid = isStrip ? *_stripGrid : *_windowGrid;
    // Rows are rounded up, then the columns cut to the fewest that still suffice, which evens out
    // the rows: 5 rewards at 4 columns need 2 rows, so 3 columns, and stand as 3 and 2 instead of
    // 4 and 1. The early return for an empty list keeps `rows` above 0.
    const int rows = (count + cells.Columns - 1) / cells.Columns;
    grid.GetGameObject().GetComponent<Grid>()->Columns = (count + rows - 1) / rows;
    grid.CellSize = cells.Size;
    ShowCells(rewards, grid);

    // Killed for a window too, or the timer of an earlier strip would go on placing it while
    // hidden.
    Tween::Kill(Placing, this);
    if (isStrip && !Application::IsHeadless) {
        PlaceStrip(true);
        const auto follow = [this] { PlaceStrip(false); };
        Tween::Every(SecondsBetweenPlaces, this, follow).Id(Placing).RealTime();
    }
    // The old timer would close the new rewards too early.
    Tween::Kill(AutoClose, this);
    if (autoCloseSeconds != 0) {
        Tween::After(autoCloseSeconds, this, [this] { ClosePopup(); }).Id(AutoClose).RealTime();
    }
}

bool PopupReward::StaysClear(const GameObject& widget) {
    const Button* button = widget.GetComponent<Button>();
    return button && button->Interactable && button->LooksEnabled &&
           !widget.GetComponentInParent<ItemList>() && !widget.GetComponentInParent<ScrollArea>();
}

// Above popups it prefers the lower end of the screen, clear of titles and counters.
void PopupReward::PlaceStrip(bool isNew) {
    // `Init` has just switched parts and filled the grid, so sizes read before a layout would be
    // those of the former rewards.
    Canvas::LayOutAll();
    const Box room = PlaceOf(*_rtRoot);
    const Vector2 size = _goStrip->GetComponent<Rect>()->Size();
    std::vector<Box> taken;
    for (const GameObject* widget : Targets::FromFront()) {  // also while touches are blocked
        if (StaysClear(*widget)) taken.push_back(PlaceOf(*widget));
    }
    const GameObject* alert = Toasts::ShownAlert();
    if (alert) taken.push_back(PlaceOf(*alert));
    const auto isFree = [&](float top) {
        // `top` counts downwards from the upper edge, the boxes upwards: with the edge at 640 and
        // a strip 100 high, a `top` of 216 puts the middle at 374.
        const Box place = BoxAround({MiddleOf(room).X, room.Top - top - size.Y / 2}, size);
        return std::ranges::none_of(taken, [&](Box box) { return Overlap(place, box); });
    };
    Rect::Edge& top = _goStrip->GetComponent<Rect>()->Top;
    // A strip that still stands free stays put, so it does not jump about under the player's eye.
    if (!isNew && isFree(top->value_or(0))) return;

    const float lowest = room.Height() - size.Y - StripFromEdge;
    std::vector<float> places{StripAboveField};
    if (KxUi::GetPopupCount() > 0) places = {lowest, StripOnHead, StripAboveField};
    // After the preferred places it scans upwards from the lower end: in a room 1280 high a strip
    // of 100 tries 1178, 1162, 1146 and so on.
    for (float place = lowest; place > StripFromEdge; place -= StripStep) places.push_back(place);
    auto found = std::ranges::find_if(places, isFree);
    if (found == places.end() && alert) {  // rather over the alert than over a button
        // The alert was added last, so this removes just that box, and `isFree` sees the change as
        // it holds `taken` by reference.
        taken.pop_back();
        found = std::ranges::find_if(places, isFree);
    }
    // If every place is covered, the preferred one is taken all the same.
    top = found == places.end() ? places.front() : *found;
}

PopupReward* PopupReward::Window() {
    return shown && shown->IsActive() && !shown->_goStrip->IsActiveSelf() ? shown.Get() : nullptr;
}

void PopupReward::ShowCells(std::vector<RewardData> rewards, ItemList& grid) {
    const int count = static_cast<int>(rewards.size());
    for (RewardData& reward : rewards) reward._isRandom = 0;  // chosen when it was granted
    grid.Show(std::move(rewards));
    Tween::Kill(PopIn, this);
    for (int index = 0; const CellReward* cell : grid.Cells<CellReward>()) {
        GameObject& object = cell->GetGameObject();
        object.Scale = Vector3{0, 0, 1};
        // The cells start one after another within 0.3 s: ten come 0.03 s apart. Fewer than five
        // count as five, so two come 0.06 s apart, not 0.15.
        Tween::Start(this)
            .Id(PopIn)
            .RealTime()
            .Wait(0.12 + 0.3 * index++ / std::max(count, 5))
            .To(&object, &Transform::Scale, {1, 1, 1}, 0.18, eEase::OutBack);
    }
}

void PopupReward::OnDisablePopup() {
    Popup::OnDisablePopup();
    // A timer left running could close the next showing, and the strip could still jump during its
    // way out.
    Tween::Kill(AutoClose, this);
    Tween::Kill(Placing, this);
}

COMPONENT(PopupReward);

static void ShowSampleRewards(std::initializer_list<const char*> kinds, double seconds) {
    std::vector<RewardData> rewards;
    for (const char* kind : kinds) {
        const double count = rewards.empty() ? 999.99e120 : 99999;
        rewards.push_back(Utils::ReplaceRewardData(kind, count).value());
    }
    KxUi::ShowRewards(rewards, seconds);
}

static const bool areRewardsShown =
    Showcase::Add("PopupReward/strip",
                  [] {
                      ShowSampleRewards({"gold", "gem"}, 3);
                  }) &&
    Showcase::Add("PopupReward/window", [] {
        // Zero seconds rule out the strip whatever the count, and the six kinds stand in two rows
        // of three.
        ShowSampleRewards({"gold", "gem", "eqStone", "eqOverStone", "ticketSpin", "nick_change"},
                          0);
    });

}  // namespace game
