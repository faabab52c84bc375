/*
 * Keeps the register of event games and the course that a move takes on a game's page. The dot
 * rule and the errand find the game of the running event in the register by its event type. On a
 * page, Begin runs the move and holds its rewards back, the page plays its animation, and Finish
 * shows the rewards and frees the page for the next move. If the page is hidden in between,
 * OnDisable settles the rewards instead.
 */
#include "events/games/EventGame.h"

#include "core/rewards/Grants.h"
#include "game/dev/Errands.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/events/EventUserData.h"
#include "shell/flows/EventLink.h"
#include "tables/live/EventData.h"

namespace game {

namespace {

constexpr char SkipKey[] = "EventFxSkip";

// A local static is made at its first use, so Add also works while the statics of other files are
// still being set up, in whatever order that happens.
std::vector<EventGame>& Games() {
    static std::vector<EventGame> games;
    return games;
}

const EventGame* RunningGame() {
    // Tested first because GetEvent is followed below without a check.
    if (EventGame::RunningPage().empty()) return nullptr;
    const auto game =
        std::ranges::find(Games(), KxSpecData::GetEvent()->event_type, &EventGame::Type);
    // An event type that no game has registered gives nullptr; then there is no dot and the errand
    // is not due.
    return game == Games().end() ? nullptr : &*game;
}

bool CanMoveNow() {
    const EventGame* game = RunningGame();
    return game && game->CanMove(*KxSpecData::GetEvent());
}

void CheckGameDot(int) {
    KxUserData::GetEventIdx();  // a new event starts afresh before anything is claimed in it
    KxNoti::Set(EventGame::DotPath, CanMoveNow());
}

void SpendTickets() {
    constexpr int MostMoves = 30;
    Finger::Tap("tabEventGame");
    // CanMoveNow is asked before each move, which also ensures that RunningGame is not null here.
    // The limit ends the loop even if a move changes nothing.
    for (int move = 0; move < MostMoves && CanMoveNow(); ++move) RunningGame()->Move();
}

const bool hasGameRule =
    KxNoti::AddRule(eNoti::CheckEventDraw, &CheckGameDot, {.Currencies = {eItemType::event_draw}});
const bool hasGameErrand = Errands::Add({.Name = "event-game",
                                         .Kind = eErrand::Spend,
                                         .Screen = ePopup::PopupEvent,
                                         .IsDue = &CanMoveNow,
                                         .Do = &SpendTickets});

}  // namespace

std::string_view EventMove::Obstacle() const { return IsRunningEvent(_event->rNo) ? "" : Silent; }

bool EventGame::Add(EventGame game) {
    Games().push_back(std::move(game));
    return true;
}

// The name comes from the game's own list of events, never from the table's text.
std::string EventGame::RunningPage() {
    const EventData* event = KxSpecData::GetEventData();
    return event ? Format("Game_{0}", event->Name) : "";
}

bool EventGamePage::IsAnyPlaying() {
    const Popup* host = KxUi::GetOpenPopup(ePopup::PopupEvent);
    const auto* page =
        host ? host->GetGameObject().GetComponentInChildren<EventGamePage>() : nullptr;
    // A closed screen or a missing page counts as not playing, so a script in TapAndWatch does not
    // wait for a page that is gone.
    return page && page->IsPlaying();
}

void EventGamePage::TapAndWatch(const char* button) {
    Finger::Tap(button);
    Finger::WaitUntil([] { return !IsAnyPlaying(); });
}

bool EventGamePage::Begin(PlayerAction& move) {
    if (IsPlaying()) return false;
    // Held before Run, since the move itself may bring gifts. It becomes a member once the move
    // has gone through.
    Token gifts = KxUi::HoldLaterRewards();
    if (!move.Run()) {
        // A move may be refused without a text; then no alert comes, but the caller still gets
        // false.
        if (const std::string why = move.RefusalText(); !why.empty()) KxUi::ShowAlert(why);
        return false;
    }
    _isPlaying = true;
    _gifts = std::move(gifts);
    _rewards = move.Rewards();
    _counters = CurrencyItem::HoldBack(_rewards);
    // The move may have used up what the next one needs, so the dot is worked out again.
    KxNoti::Check(eNoti::CheckEventDraw);
    return true;
}

std::vector<RewardData> EventGamePage::TakeRewards() {
    _counters.Release();
    _gifts.Release();
    // Leaves the list empty, so a second call yields nothing. That is why a page may call
    // ShowRewardsNow itself and then Finish without showing the rewards twice.
    return std::exchange(_rewards, {});
}

void EventGamePage::ShowRewardsNow(double seconds, const std::string& titleKey) {
    if (const auto rewards = TakeRewards(); !rewards.empty())
        KxUi::ShowRewards(MergeRewards(rewards), seconds, titleKey);
}

void EventGamePage::Finish() {
    ShowRewardsNow(KxUi::RewardSeconds);
    _isPlaying = false;
    ShowAtRest();
}

// The page stays with the event it was made for, even when another one starts; an EventMove for
// the old one is then refused.
void EventGamePage::OnCreate() { _event = KxSpecData::GetEvent(); }

void EventGamePage::OnEnable() {
    if (_skip) _skip->SetCheckBox(KxUserData::GetKeyValue(SkipKey).valueInt == 1);
    ShowAtRest();
}

// The player still learns what an interrupted move has brought.
void EventGamePage::OnDisable() {
    // The waiting steps of a move, a closing Finish among them, end here, so the lines below have
    // to hand over the rewards and clear the flag themselves.
    Tween::Kill("", this);
    if (const auto rewards = TakeRewards(); !rewards.empty())
        KxUi::ShowRewardsLater(rewards, KxUi::RewardSeconds, "");
    _isPlaying = false;
}

void EventGamePage::OnClickSkip(bool isOn) { KxUserData::SetKeyValue(SkipKey, isOn ? 1 : 0); }

}  // namespace game
