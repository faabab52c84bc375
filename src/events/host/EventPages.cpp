// The pages that every regular event has. Each takes the running event when it is shown.

#include "core/clock/KxTimer.h"
#include "engine/app/Build.h"
#include "game/dev/Visits.h"
#include "playerdata/events/EventUserData.h"
#include "shell/flows/EventLink.h"
#include "shop/exchange/ExchangeErrand.h"
#include "shop/passes/PassBoard.h"
#include "shop/quests/QuestBoard.h"
#include "tables/live/EventData.h"
#include "tables/live/EventTables.h"

namespace game {

// The member of `eQuestType` or `ePassType` that is named after the running event.
template <class Type>
static std::optional<Type> TypeOfRunningEvent() {
    // Also covers callers that go on to the poster: a value from here means that an event runs.
    if (!KxSpecData::GetEventData()) return {};
    const auto number = NamesOf<Type>().Find(KxSpecData::GetEventTypeToString());
    // An event whose type has no member of the same name gives nullopt, and the pages below then
    // hide their board.
    return number ? std::optional(static_cast<Type>(*number)) : std::nullopt;
}

static std::string PosterOfRunningEvent() {
    // Follows the pointer unchecked, so call it only once it is known that an event runs.
    return Format("posters/{0}", KxSpecData::GetEventData()->Name);
}

// Shows the quests of the running event with a countdown to the end of the day. Init does all the
// work, both at each showing and when the day changes while the page is open.
class RootEventQuest : public Component {
public:
    DESCRIBE(RootEventQuest);

private:
    FIELD(Ref<QuestBoard>, _board);
    FIELD(Ref<Image>, _imgPoster);
    FIELD(Ref<Countdown>, _txtEndTime);

    void OnEnable() override {
        // Bound to the enabled span, so a hidden page does not listen; it catches up through the
        // Init in its next OnEnable.
        KxEventHandler::CallDayPass.Add(this, &RootEventQuest::Init, eSpan::Enabled);
        Init();
    }

    void Init() {
        const auto type = TypeOfRunningEvent<eQuestType>();
        _board->GetGameObject().SetActive(type.has_value());
        // Past this point the event is known to exist. Without a type the poster and the countdown
        // keep what they had.
        if (!type) return;
        _imgPoster->Sprite = PosterOfRunningEvent();
        // DateOf drops the time of day: at 14:30 on the 5th this counts down to midnight at the
        // start of the 6th.
        _txtEndTime->Until(AddDays(DateOf(KxTimer::GetTime()), 1));
        _board->Show(*type);
    }
};
COMPONENT(RootEventQuest);

// Shows the pass of the running event. Unlike the quest page it does not listen for a new day, so
// its content is settled once per showing.
class RootEventPass : public Component {
public:
    DESCRIBE(RootEventPass);

private:
    FIELD(Ref<PassBoard>, _board);
    FIELD(Ref<Image>, _imgPoster);

    void OnEnable() override {
        const auto type = TypeOfRunningEvent<ePassType>();
        _board->GetGameObject().SetActive(type.has_value());
        if (!type) return;
        _imgPoster->Sprite = PosterOfRunningEvent();
        _board->Show(*type);
    }
};
COMPONENT(RootEventPass);

static ExchangeShop ExchangeOfRunningEvent() {
    const EventSpecData* event = KxSpecData::GetEvent();
    // Without an event the shop is asked for with number 0, so the null pointer is not followed.
    ExchangeShop shop = ExchangeShop::OfEvent(event ? event->rNo : 0);
    // Looks at the row's own event number whenever it is asked, not at the event found above. A
    // shop still on screen when its event ends therefore stops counting its rows as open.
    shop.IsOpen = [](const ExchangeShop::Row& row) { return IsRunningEvent(row.event_rNo); };
    return shop;
}

// Builds the shop anew at each showing, so a change of event is taken up the next time the page is
// enabled.
class RootExchange : public Component {
public:
    DESCRIBE(RootExchange);

private:
    FIELD(Ref<ExchangePage>, _page);

    void OnEnable() override { _page->Show(ExchangeOfRunningEvent()); }
};
COMPONENT(RootExchange);

// The chain stops at the first false, so outside developer builds neither the errand nor the
// figures are added.
static const bool hasEventExchangeErrand =
    Build::IsDeveloper &&
    ExchangeErrand{.Name = "event-exchange",
                   .Screen = ePopup::PopupEvent,
                   .IsOpen = [] { return KxSpecData::GetEvent() != nullptr; },
                   .Shop = &ExchangeOfRunningEvent,
                   .Taps = {"tabEventExchange"}}
        .Add() &&
    Visits::AddFigure("event_coins",
                      [] {  // all that he has earned, spent or not
                          // With 45 coins in hand and 30 spent the figure is 75, so an exchange
                          // does not lower it.
                          return KxUserData::GetEventExchangeCnt() +
                                 ExchangeErrand::Spent(eItemType::event_exchange);
                      }) &&
    Visits::AddFigure("event_special_coins", [] {
        // Counted like the coins above, but for the special currency, which has its own balance
        // and its own spending.
        return KxUserData::GetEventSpecialExchangeCnt() +
               ExchangeErrand::Spent(eItemType::event_special_exchange);
    });

}  // namespace game
