// What shows without being asked for comes one after the other.

#include <deque>

#include "core/rewards/Grants.h"
#include "engine/object/Manager.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/input/Touches.h"
#include "game/GameState.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "shell/PopupReward.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/overlay/Toasts.h"

namespace game {

// Keeps two waiting lines, popups and gifts, which the KxUi functions below fill and OnUpdate
// empties one item at a time. Gifts go first: while one waits, no popup gets its turn.
class PopupQueue : public Manager<PopupQueue> {
public:
    DESCRIBE(PopupQueue);

    struct Turn {
        ePopup Kind;
        // May be empty; the popup is then opened from the HUD by its kind.
        std::function<void()> Open;
    };
    struct Gift {
        std::vector<RewardData> Rewards;
        double Seconds;
        std::string TitleKey;
    };

    std::deque<Turn> Turns;
    std::deque<Gift> Gifts;
    // A count and not a flag, so that several holders can overlap; gifts move again when the last
    // one lets go.
    int GiftHolders = 0;
    ePopup Unasked = ePopup::None;  // while it is open

private:
    static constexpr double BreathSeconds = 0.3;
    static constexpr double SecondsAfterTouch = 1.5;  // the next tap would be meant for the field

    void OnPublished() override { shellState.ShowRewards.Add(this, &PopupQueue::ShowRewards); }

    // While an outcome is held back, the level that it brings would give it away.
    void ShowRewards(const std::vector<RewardData>& rewards, double seconds,
                     const std::string& titleKey) {
        if (rewards.empty()) return;
        // Held rewards join the gifts instead of being lost.
        if (GiftHolders > 0) return KxUi::ShowRewardsLater(rewards, seconds, titleKey);
        KxUi::Open<PopupReward>(rewards, seconds, titleKey);
    }

    void OnUpdate() override {
        if (Unasked != ePopup::None && !KxUi::IsPopupActive(Unasked)) Unasked = ePopup::None;
        // With a gift waiting and one holder nothing is due, even if popups wait and the field is
        // free.
        const bool isDue = Gifts.empty() ? !Turns.empty() && IsFieldFree() : GiftHolders == 0;
        // One frame that is not calm starts the wait again from 0. At 60 frames a second an item
        // needs about 18 calm frames in a row.
        _calmSeconds = isDue && IsCalm() ? _calmSeconds + Time::RealDelta() : 0;
        if (_calmSeconds < BreathSeconds) return;
        // The next item has to wait its own 0.3 seconds.
        _calmSeconds = 0;
        Gifts.empty() ? OpenNext() : ShowNextGift();
    }

    static bool IsCalm() {
        return !Time::IsPaused() && !shellState.IsSafeMode && !CvsLoading::IsActive() &&
               !CvsLoading::HasPanel() && !KxUi::AreRewardsShown() && !Toasts::ShownAlert();
    }

    // The reward for the time away has the first turn.
    static bool IsFieldFree() {
        return Time::RealNow() - Touches::LastTouchTime() >= SecondsAfterTouch &&
               KxUi::GetPopupCount() == 0 && !shellState.IsUiMode && !KxUi::IsBackKeyTaken() &&
               (gameState.IsOfflineInit || !gameState.HasDriver);
    }

    void OpenNext() {
        // Taken out of the line before it runs, since Open may itself reserve a popup and change
        // the deque.
        const Turn turn = std::move(Turns.front());
        Turns.pop_front();
        Unasked = turn.Kind;
        KxUi::SleepAtFirst();
        turn.Open ? turn.Open() : void(KxUi::OpenFromHud(turn.Kind));
    }

    void ShowNextGift() {
        const Gift gift = std::move(Gifts.front());
        Gifts.pop_front();
        KxUi::ShowRewards(MergeRewards(gift.Rewards), gift.Seconds, gift.TitleKey);
    }

    double _calmSeconds = 0;
};

COMPONENT(PopupQueue);

void KxUi::ReservePopup(ePopup kind, std::function<void()> open) {
    if (!PopupQueue::ins) return;
    auto& turns = PopupQueue::ins->Turns;
    // A kind waits at most once. Reserving it again keeps its place in the line and replaces how
    // it opens.
    const auto waiting = std::ranges::find(turns, kind, &PopupQueue::Turn::Kind);
    PopupQueue::Turn& turn = waiting == turns.end() ? turns.emplace_back() : *waiting;
    turn = {kind, std::move(open)};
}

Popup* KxUi::OpenUnasked(ePopup kind) {
    PopupQueue* queue = PopupQueue::ins.Get();
    const bool isNodkinSpeaking = TutorialDialogue::ins && TutorialDialogue::ins->IsShown();
    // This way skips the line, so it refuses with nullptr when the moment is bad. The kind that is
    // already open unasked does not stand in its own way.
    if (!queue || Time::IsPaused() || isNodkinSpeaking ||
        (IsUnaskedOpen() && queue->Unasked != kind))
        return nullptr;
    queue->Unasked = kind;
    SleepAtFirst();
    return OpenPopup(kind);
}

void KxUi::SleepAtFirst() {
    constexpr double Seconds = 0.5;
    // The empty callback exists to own the touch block, which lasts until the tween lets go of it
    // after half a second of real time.
    Tween::After(Seconds, nullptr, [sleep = Touches::Block()] {}).RealTime();
}

bool KxUi::IsUnaskedOpen() { return PopupQueue::ins && IsPopupActive(PopupQueue::ins->Unasked); }

void KxUi::ShowRewardsLater(const std::vector<RewardData>& rewards, double seconds,
                            const std::string& titleKey) {
    if (!PopupQueue::ins) return;
    auto& gifts = PopupQueue::ins->Gifts;
    // Only neighbours with the same title are joined: titles A, A, B, A make three gifts. A joined
    // gift keeps the seconds of its first part.
    if (gifts.empty() || gifts.back().TitleKey != titleKey)
        gifts.push_back({{}, seconds, titleKey});
    std::ranges::copy(rewards, std::back_inserter(gifts.back().Rewards));
}

Token KxUi::HoldLaterRewards() {
    const Ref<PopupQueue> queue = PopupQueue::ins;
    if (queue) ++queue->GiftHolders;
    // The token may outlive the queue, hence the Ref and the second test.
    return Token([queue] {
        if (queue) --queue->GiftHolders;
    });
}

}  // namespace game
