// What runs out by the clock and shows on the main screen while it lasts.

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/looks/KxRes.h"
#include "core/text/Extensions.h"
#include "core/text/TimeText.h"
#include "engine/ui/Widgets.h"
#include "playerdata/KxUserData.h"
#include "playerdata/events/EventUserData.h"
#include "shell/widgets/TooltipPanel.h"
#include "tables/live/EventTables.h"

namespace game {

// The button of the running hot times, with the time that the first has left.
class BtnHotTimeEvent : public Component {
public:
    DESCRIBE(BtnHotTimeEvent);

    void Refresh() {
        const RowList<EventSpecData>& events = KxSpecData::GetHotTimeEvents();
        GetGameObject().SetActive(!events.empty());
        if (events.empty()) return;
        _txtCount->Value = ToText(static_cast<int>(events.size()));
        _txtTime->Value =
            Utils::ReplaceTimeLocalizedType1(events.front()->end_date - KxTimer::GetTime());
    }

private:
    static constexpr float TooltipWidth = 550;

    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtCount);

    HANDLER(OnClickSelf) {
        KxUi::ShowTooltip(*GetGameObject().GetComponent<Rect>(), TooltipWidth, "hot_time_event",
                          KxSpecData::GetHotTimeEventsDesc());
    }
};
COMPONENT(BtnHotTimeEvent);

// Lets hot times begin and end, also while their button is hidden.
class HotTimeEventButtonHandler : public Component {
public:
    DESCRIBE(HotTimeEventButtonHandler);

private:
    FIELD(Ref<BtnHotTimeEvent>, _btnHotTime);

    void OnEnable() override {
        KxEventHandler::CallOneSecend.Add(this, &HotTimeEventButtonHandler::Tick, eSpan::Enabled);
        _btnHotTime->Refresh();
    }

    void Tick() {
        KxSpecData::RefreshHotTimeEvent();
        _btnHotTime->Refresh();
    }
};
COMPONENT(HotTimeEventButtonHandler);

// One timed buff of the account, with its minutes left.
class UIBuffStuff : public Component {
public:
    DESCRIBE(UIBuffStuff);

    struct Buff {
        eBuffIcon Icon;
        std::optional<DateTime> (*End)();
    };

    void Init(Buff buff) {
        _buff = buff;
        _imgBuff->Sprite = KxRes::GetBuffIcon(buff.Icon);
        Refresh();
    }

    void Refresh() {
        const std::optional<DateTime> end = _buff.End();
        const TimeSpan left = end ? *end - KxTimer::GetTime() : TimeSpan(0);
        GetGameObject().SetActive(left > TimeSpan(0));
        if (left <= TimeSpan(0)) return;
        const auto minutes = std::chrono::floor<std::chrono::minutes>(left).count();
        _txtRemainTime->Value =
            ToLocalizedStringFormat("remain_buff_min", static_cast<int>(minutes));
    }

private:
    FIELD(Ref<Image>, _imgBuff);
    FIELD(Ref<Text>, _txtRemainTime);

    Buff _buff{};
};
COMPONENT(UIBuffStuff);

// A text that is no date counts as no buff.
static std::optional<DateTime> SpecialBuffEnd() {
    const std::string& end = KxUserData::Mine().Event()._specialBuffEndTime;
    return end.empty() ? std::nullopt : ParseAnyDateTime(end);
}

// The timed buffs that are running.
class RootBuffList : public Component {
public:
    DESCRIBE(RootBuffList);

private:
    static constexpr UIBuffStuff::Buff Buffs[] = {{eBuffIcon::special_buff, &SpecialBuffEnd}};

    FIELD(TemplateName, _basicStuff);

    void OnStart() override {
        for (const UIBuffStuff::Buff& buff : Buffs) {
            UIBuffStuff& entry = _basicStuff.Create<UIBuffStuff>(&GetGameObject());
            entry.Init(buff);
            KxEventHandler::CallOneSecend.Add(&entry, &UIBuffStuff::Refresh);
        }
    }
};
COMPONENT(RootBuffList);

}  // namespace game
