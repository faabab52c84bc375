/*
 * Draws the stamp calendars as a popup with a tab for each, and ties them to the red dots and to
 * the daily offer. CheckStampDots sets a dot for each day that is ready, and the offer reads the
 * dot at StampDots to learn whether anything is due. In the popup a tab picks the calendar,
 * AttendanceCheckContents shows and takes its days, and the button's text follows IsDue.
 */
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/Resets.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "shell/kinds/ListTab.h"
#include "shop/gifts/AttendanceCheckContents.h"
#include "shop/gifts/AttendanceOffer.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

static constexpr ePassType Stamps = ePassType::attendance_check;
static constexpr char StampDots[] = "btn_menu/btn_attendance_check";

static bool AreStampsLocked() {
    return Utils::IsContentLock(eButtonUnlockType::btn_attendance_check);
}

// A locked calendar switches its dots off instead of skipping them, so that none stays lit from
// before.
static void CheckStampDots(int) {
    const bool isLocked = AreStampsLocked();
    for (const PassSteps& calendar : KxSpecData::GetPassList(Stamps)) {
        for (const PassSpecData* row : calendar) {
            const AttendanceDay day{row};
            KxNoti::Set(day.DotPath(), !isLocked && day.State() == eClaim::Ready);
        }
    }
}

static const bool hasStampRule = KxNoti::AddRule(eNoti::CheckAttendanceCheckNoti, &CheckStampDots);

static const bool areStampsOffered =
    AttendanceOffer::Add({.Kind = ePopup::PopupAttendanceCheck,
                          .IsOpen = [] { return !AreStampsLocked(); },
                          .IsDue = [] { return KxNoti::IsShow(StampDots); }});

class PopupAttendanceCheck : public Popup {
public:
    DESCRIBE(PopupAttendanceCheck, Popup);

private:
    FIELD(Ref<ItemList>, _tab);
    FIELD(Ref<AttendanceCheckContents>, _contents);
    FIELD(Ref<CellReward>, _lastReward);
    FIELD(Ref<Text>, _txtLastDay);
    FIELD(Ref<Text>, _txtButton);

    void OnEnable() override {
        KxUserData::RefreshAttendanceCheck();
        // Noted on every opening, by hand as well, so that AttendanceOffer does not open it again
        // on the same day.
        AttendanceOffer::NoteShowing(ePopup::PopupAttendanceCheck);
        for (Event<>* change : {&shellState.RefreshAttendance, &KxEventHandler::CallDayPass}) {
            change->Add(this, &PopupAttendanceCheck::ShowButton, eSpan::Enabled);
        }
        std::vector<TabItem> tabs;
        // Calendar ids start at 1 and tabs at 0: tab 0 has the dot path ending in "/1" and shows
        // calendar 1, hence index + 1 in OnClickTab.
        for (int id = 1; id <= std::ssize(KxSpecData::GetPassList(Stamps)); ++id) {
            tabs.push_back({ToText(id), Format("{0}/{1}", StampDots, id)});
        }
        _tab->GetGameObject().SetActive(tabs.size() > 1);
        _tab->Show(std::move(tabs));
        _tab->Select(0);
        OnClickTab(0);
    }

    HANDLER(OnClickTab, int index) {
        _contents->Show(Stamps, index + 1);
        ShowButton();
        const PassSteps& days = KxSpecData::GetAttendanceCheckList(Stamps, index + 1);
        // A calendar without rows has no last day, and back() on an empty list would be undefined.
        if (days.empty()) return;
        const AttendanceDay last{days.back()};
        _lastReward->Show(last.Reward());
        _txtLastDay->Value = ToLocalizedStringFormat("attendance_last_reward", last.Number());
    }

    // IsDue is asked at the tap itself, by the same test that ShowButton uses for the label:
    // "receive" takes the days, "confirm" closes.
    HANDLER(OnClickReceive) { _contents->IsDue() ? _contents->Receive() : ClosePopup(); }

    void ShowButton() { _txtButton->Key = _contents->IsDue() ? "receive" : "confirm"; }
};
COMPONENT(PopupAttendanceCheck);

// Writes straight into the record of calendar 1 before the popup opens, so that its first tab has
// the wanted days taken and opened.
static void ShowStamps(int taken, int opened) {
    AttendanceCheckUserData& calendar = *KxUserData::GetAttendanceCheckData(Stamps, 1);
    calendar._recivedDay = taken;
    calendar._day = opened;
    Showcase::Open(ePopup::PopupAttendanceCheck);
}

static const bool areStampsShown =
    Showcase::Add("PopupAttendanceCheck/new", {.Day = 7}, [] { ShowStamps(0, 1); }) &&
    Showcase::Add("PopupAttendanceCheck/due", {.Day = 30}, [] { ShowStamps(9, 10); }) &&
    Showcase::Add("PopupAttendanceCheck/taken", {.Day = 365}, [] { ShowStamps(27, 27); }) &&
    Showcase::Measure("attendance_open_ms", "PopupAttendanceCheck");

static const bool areStampsAnswered =
    Errands::Answer(ePopup::PopupAttendanceCheck, [] { Finger::FollowDots(); });

}  // namespace game
