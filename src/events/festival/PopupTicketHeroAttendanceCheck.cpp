/*
 * Shows the festival's two stamp calendars, one by day and one for days in a row, and gives out
 * their stamps through a single button. Begin refreshes the attendance data before either calendar
 * is drawn, Tick keeps the run and the button's word current, and a tap receives from one calendar
 * at a time. The free functions at the top walk through the days of both calendars for the red
 * dots and for the attendance offer, which share one test of whether the stamps are open.
 */
#include "core/rules/PlayRules.h"
#include "events/festival/FestivalPopup.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/Resets.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "shell/widgets/TooltipPanel.h"
#include "shop/gifts/AttendanceCheckContents.h"
#include "shop/gifts/AttendanceOffer.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"

namespace game {
namespace {

constexpr ePassType DailyStamps = ePassType::special_attendance_check;
constexpr ePassType StampsInARow = ePassType::special_continuous_attendance_check;
constexpr int StampsId = 1;
constexpr float StampsTooltipWidth = 480;

// Joins both calendars into one list, the daily one first, so that the dots and the due test treat
// them alike.
std::vector<AttendanceDay> FestivalDays() {
    std::vector<AttendanceDay> days;
    for (const ePassType type : {DailyStamps, StampsInARow}) {
        for (const PassSpecData* row : KxSpecData::GetAttendanceCheckList(type, StampsId))
            days.push_back({row});
    }
    return days;
}

bool AreFestivalStampsOpen() {
    return !Utils::IsContentLock(eButtonUnlockType::btn_special_event_attendance) &&
           KxSpecData::GetSpecialEvent();
}

// The day that an advert would open does not count.
bool IsFestivalStampDue() {
    return AreFestivalStampsOpen() &&
           std::ranges::count(FestivalDays(), eClaim::Ready, &AttendanceDay::State) > 0;
}

void CheckFestivalStampDots(int) {
    const bool isOpen = AreFestivalStampsOpen();
    for (const AttendanceDay& day : FestivalDays()) {
        const eClaim state = day.State();
        // A day waiting for an advert gets a dot as well, though IsFestivalStampDue leaves it out.
        // A dot can therefore be lit while the button reads "confirm".
        KxNoti::Set(day.DotPath(), isOpen && (state == eClaim::Ready || state == eClaim::Advert));
    }
}

const bool hasFestivalStampRules =
    KxNoti::AddRule(eNoti::CheckSpecialAttendanceCheckNoti, &CheckFestivalStampDots) &&
    AttendanceOffer::Add({.Kind = ePopup::PopupTicketHeroAttendanceCheck,
                          .IsOpen = &AreFestivalStampsOpen,
                          .IsDue = &IsFestivalStampDue,
                          .IsFirst = true});

}  // namespace

class PopupTicketHeroAttendanceCheck : public FestivalPopup {
public:
    DESCRIBE(PopupTicketHeroAttendanceCheck, FestivalPopup);

private:
    FIELD(Ref<AttendanceCheckContents>, _daily);
    FIELD(Ref<AttendanceCheckContents>, _continuous);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtContinuousDay);
    FIELD(Ref<Text>, _txtButton);
    FIELD(Ref<Rect>, _rtHelp);

    void Begin(const EventSpecData& festival) override {
        // Comes first, so that the calendars and the first Tick work from refreshed data.
        KxUserData::RefreshAttendanceCheck();
        AttendanceOffer::NoteShowing(Kind());
        // Festival number 3 gives "special_3_attendance_check"; the title and the tooltip add
        // their endings to it.
        _words = Format("special_{0}_attendance_check", festival.rNo);
        _txtTitle->Key = _words + "_title";
        _daily->Show(DailyStamps, StampsId);
        _continuous->Show(StampsInARow, StampsId);
    }

    void OnCreate() override {
        FestivalPopup::OnCreate();
        // Redraws the run and the button as soon as the attendance changes, without waiting for
        // the next second.
        shellState.RefreshAttendance.Add(this, &PopupTicketHeroAttendanceCheck::Tick);
    }

    void Tick() override {
        // There may be no record for the run, in which case both numbers are shown as 0.
        const AttendanceCheckUserData* run =
            KxUserData::GetAttendanceCheckData(StampsInARow, StampsId);
        _txtContinuousDay->Value = ToLocalizedStringFormat(
            "special_event_attendance_check_continuous", run ? run->_curContinuousDay : 0,
            run ? run->_maxContinuousDay : 0);  // the longest run counts
        _txtButton->Key = IsFestivalStampDue() ? "receive" : "confirm";
    }

    HANDLER(OnClickReceive) {
        // With nothing due the button only closes the popup. Otherwise the daily calendar goes
        // first, so when both are due it takes two taps.
        if (!IsFestivalStampDue()) return ClosePopup();
        (_daily->IsDue() ? _daily : _continuous)->Receive();
    }

    HANDLER(OnclickTooltip) {
        KxUi::ShowTooltip(*_rtHelp, StampsTooltipWidth, _words + "_tooltip_title",
                          _words + "_tooltip_desc");
    }

    std::string _words;  // what the keys of this festival's texts begin with
};
COMPONENT(PopupTicketHeroAttendanceCheck);

// Gives both calendars the same state. VisitFestival has to run first, because it overwrites the
// received days itself. With 4 taken and 5 opened, one stamp is due; with 10 and 10 there is none
// left to receive.
static void ShowFestivalStamps(int taken, int opened) {
    VisitFestival(0);
    AttendanceCheckUserData& daily = *KxUserData::GetAttendanceCheckData(DailyStamps, StampsId);
    daily._recivedDay = taken;
    daily._day = opened;
    AttendanceCheckUserData& run = *KxUserData::GetAttendanceCheckData(StampsInARow, StampsId);
    run._recivedDay = taken;
    run._curContinuousDay = run._maxContinuousDay = opened;
    Showcase::Open(ePopup::PopupTicketHeroAttendanceCheck);
}

static const bool areFestivalStampsShown =
    Showcase::Add("PopupTicketHeroAttendanceCheck/due", {.Day = 30},
                  [] { ShowFestivalStamps(4, 5); }) &&
    Showcase::Add("PopupTicketHeroAttendanceCheck/advert", {.Day = 30},
                  [] { ShowFestivalStamps(10, 10); });

static void TakeFestivalStamps() {
    // Each tap receives from one calendar, so two taps are enough for both, and the loop stops
    // early once nothing is due.
    for (int track = 0; track < 2 && IsFestivalStampDue(); ++track)
        Finger::TryTap("btnFestivalStamp");
}

static const bool areFestivalStampsAnswered =
    Errands::Answer(ePopup::PopupTicketHeroAttendanceCheck, &TakeFestivalStamps);

}  // namespace game
