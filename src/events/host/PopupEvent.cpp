/*
 * Hosts the pages of the running event under a row of tabs. Once a second, and on a signal from
 * the shell, ReloadEventData compares the running event with the loaded one: it closes the screen
 * if none runs and builds a new game page if the number has changed. OnClickTab records the tab in
 * _tab, which OnEnablePopup selects when the screen opens. After the class come the showcase
 * states, an errand that claims rewards and a figure for kills.
 */
#include "events/games/EventGame.h"
#include "events/host/EventCalendar.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "game/dev/Visits.h"
#include "playerdata/events/EventUserData.h"
#include "shell/Alerts.h"

namespace game {

// The screen of the running regular event. Other screens rely on the places of shop and exchange.
class PopupEvent : public Popup {
public:
    DESCRIBE(PopupEvent, Popup);

private:
    static constexpr int GameTab = 1;
    static constexpr int ExchangeTab = 4;

    FIELD(Ref<CommonTab>, _commonTab);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtEventTabName);
    FIELD(Ref<Countdown>, _txtEndTime);
    FIELD(Ref<GameObject>, _rootGame);
    FIELD(Ref<GameObject>, _goCoins);

    void OnEnable() override {
        // Both listeners last while the screen is enabled, so a hidden screen does no work;
        // OnEnablePopup brings it up to date.
        KxEventHandler::CallOneSecend.Add(this, &PopupEvent::ReloadEventData, eSpan::Enabled);
        shellState.ReloadEventData.Add(this, &PopupEvent::ReloadEventData, eSpan::Enabled);
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        if (!KxSpecData::GetEventData()) return;  // the next second closes it
        // Pages first, then the tab: on a new event the reload creates the game page that the
        // selected tab may have to show.
        ReloadEventData();
        _commonTab->Select(_tab);
    }

    // No page stays on, so that none shows an old event when the screen opens again.
    void OnHidden() override { _commonTab->OnClickCell(-1); }

    void ReloadEventData() {
        if (!KxSpecData::GetEventData()) {
            if (IsActive()) shellState.RefreshEventButtons();
            return ClosePopup();
        }
        const EventSpecData& event = *KxSpecData::GetEvent();
        _txtEventTabName->Value = KxSpecData::GetEventTabNameToLocalizedStr();
        _txtEndTime->Until(event.end_date);
        // Stores the new number and compares the old one in a single step. With 5 loaded and 6
        // running it goes on to rebuild; a second later 6 equals 6 and it returns, so a page in
        // use is not thrown away every second.
        if (std::exchange(_eventRno, event.rNo) == event.rNo) return;

        // Switching the pages off first makes them run OnEnable when they are next picked, and
        // that is where they take up the new event.
        _commonTab->OnClickCell(-1);
        KxNoti::Check(eNoti::CheckEventDraw);
        // Null at the first load, when there is no old page to remove.
        if (_goGame) _goGame->Destroy();
        _goGame = &Templates::Create(EventGame::RunningPage(), _rootGame.Get());
        _commonTab->Select(GameTab);
    }

    HANDLER(OnClickTab, int index) {
        _tab = index;
        _goCoins->SetActive(index != ExchangeTab);  // whose page shows them itself
        // Tab 4 of event 5 gets the key event_5_title_4. Number 0 means that no event is loaded
        // yet, so there is no key to build.
        if (_eventRno != 0) _txtTitle->Key = Format("event_{0}_title_{1}", _eventRno, index);
    }

    int _eventRno = 0;  // whose pages are loaded
    int _tab = GameTab;
    Ref<GameObject> _goGame;
};
COMPONENT(PopupEvent);

// The lambda copies the pointers, not the texts, and runs later, so the arguments must outlive the
// call, as string literals do.
static bool ShowsEventPage(const char* state, const char* eventKey, const char* tab) {
    return Showcase::Add(state, {.Day = 7}, [=] {
        EventCalendar::Visit(eventKey);
        Showcase::Give("event_exchange", 45);
        Finger::Tap(tab);
    });
}

// The measurement refers to the exchange state by name and therefore follows it in the chain.
static const bool isEventShown =
    ShowsEventPage("PopupEvent/shop", "event_200", "tabEventShop") &&
    ShowsEventPage("PopupEvent/quests", "event_300", "tabEventQuests") &&
    ShowsEventPage("PopupEvent/pass", "event_400", "tabEventPass") &&
    ShowsEventPage("PopupEvent/exchange", "event_500", "tabEventExchange") &&
    Showcase::Measure("event_open_ms", "PopupEvent/exchange");

// The errand is due if either dot shows, yet both tabs are visited. The pass may have nothing to
// claim, hence TryTap there.
static void ClaimEventRewards() {
    Finger::Tap("tabEventQuests");
    Finger::TapAll("btnClaimAll", 2);
    Finger::Tap("tabEventPass");
    Finger::TryTap("btnClaimAll");
}

static const bool hasEventErrand = Errands::Add(
    {.Name = "event",
     .Screen = ePopup::PopupEvent,
     .Rest = 60,
     .IsDue = [] { return KxNoti::IsShow("btn_event/quest") || KxNoti::IsShow("btn_event/pass"); },
     .Do = &ClaimEventRewards});

static const bool hasEventFigure =
    Visits::AddFigure("event_kills", [] { return KxUserData::GetMonsterKill(); });

}  // namespace game
