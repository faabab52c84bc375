#include "shell/PopupReward.h"

#include "core/rewards/Rewards.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Flow.h"
#include "game/dev/Showcase.h"
#include "shell/Alerts.h"
#include "shell/KxUi.h"
#include "shell/cells/CellReward.h"

namespace game {

namespace {

constexpr TweenId AutoClose = "PopupReward_AutoClose";
constexpr TweenId PopIn = "PopIn";

struct Arrangement {
    int Most;
    int Columns;
    float Size;
};
constexpr float StripAboveField = 216;
constexpr float StripOnHead = 96;
constexpr float StripBelowPopups = 2;  // on the bottom bar, clear of all titles and counters

constexpr Arrangement Strip{4, 4, 112};
constexpr Arrangement Windows[] = {{8, 4, 136}, {30, 6, 92}, {80, 8, 64}};

const Arrangement& WindowFor(int count) {
    return *std::find_if(Windows, std::end(Windows) - 1,
                         [=](const Arrangement& window) { return count <= window.Most; });
}

}  // namespace

// Marks a screen whose buttons are at its lower end, and that has only a picture below its title.
class RewardsOnHead : public Component {
public:
    DESCRIBE(RewardsOnHead);
};
COMPONENT(RewardsOnHead);

void PopupReward::Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
                       const std::string& titleKey) {
    if (rewards.empty()) return ClosePopup();
    for (const Ref<Text>& title : _txtTitle) title->Key = titleKey.empty() ? "reward" : titleKey;
    Sound::Play(titleKey == "dungeon_clear_reward" ? "dungeon_clear" : "levelUp");

    const int count = static_cast<int>(rewards.size());
    const bool isStrip = autoCloseSeconds != 0 && count <= Strip.Most;
    _goStrip->SetActive(isStrip);
    const Popup* top =
        KxUi::GetPopupCount() > 0 ? KxUi::GetOpenPopup(shellState.OpenPopups.back()) : nullptr;
    const bool isOverHead = top && top->GetGameObject().GetComponent<RewardsOnHead>();
    const bool isOverPopup = KxUi::GetPopupCount() > 0 && !isOverHead;
    Rect& strip = *_goStrip->GetComponent<Rect>();
    strip.Top =
        isOverPopup ? std::nullopt : std::optional(isOverHead ? StripOnHead : StripAboveField);
    strip.Bottom = isOverPopup ? std::optional(StripBelowPopups) : std::nullopt;
    for (const Ref<GameObject>& part : _goWindow) part->SetActive(!isStrip);
    const Arrangement& cells = isStrip ? Strip : WindowFor(count);
    ItemList& grid = isStrip ? *_stripGrid : *_windowGrid;
    grid.GetGameObject().GetComponent<Grid>()->Columns = std::min(count, cells.Columns);
    grid.CellSize = cells.Size;
    ShowCells(rewards, grid);

    Tween::Kill(AutoClose, this);
    if (autoCloseSeconds != 0) {
        Tween::After(autoCloseSeconds, this, [this] { ClosePopup(); }).Id(AutoClose).RealTime();
    }
    GetGameObject().SetSiblingIndex(-1);
}

void PopupReward::ShowCells(std::vector<RewardData> rewards, ItemList& grid) {
    const int count = static_cast<int>(rewards.size());
    for (RewardData& reward : rewards) reward._isRandom = 0;  // chosen when it was granted
    grid.Show(std::move(rewards));
    Tween::Kill(PopIn, this);
    for (int index = 0; const CellReward* cell : grid.Cells<CellReward>()) {
        GameObject& object = cell->GetGameObject();
        object.Scale = Vector3{0, 0, 1};
        Tween::Start(this)
            .Id(PopIn)
            .RealTime()
            .Wait(0.12 + 0.3 * index++ / std::max(count, 5))
            .To(&object, &Transform::Scale, {1, 1, 1}, 0.18, eEase::OutBack);
    }
}

void PopupReward::OnDisablePopup() {
    Popup::OnDisablePopup();
    Tween::Kill(AutoClose, this);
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
        ShowSampleRewards({"gold", "gem", "eqStone", "eqOverStone", "ticketSpin", "nick_change"},
                          0);
    });

}  // namespace game
