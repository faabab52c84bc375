/*
 * Registered calendars wait in one list, and when OfferAttendance fires each that is open, due and
 * not yet noted today gets its popup reserved. NoteShowing writes the day per popup kind, which
 * IsFirstOpen compares with today's.
 */
#include "shop/gifts/AttendanceOffer.h"

#include "core/clock/KxTimer.h"
#include "playerdata/Resets.h"

namespace game {

COMPONENT(AttendanceOffer);

// Add runs while statics of other files are being set up, so the list is built on first use.
static std::vector<AttendanceOffer::Calendar>& OfferedCalendars() {
    static std::vector<AttendanceOffer::Calendar> calendars;
    return calendars;
}

bool AttendanceOffer::Add(Calendar calendar) {
    std::vector<Calendar>& calendars = OfferedCalendars();
    calendars.insert(calendar.IsFirst ? calendars.begin() : calendars.end(), calendar);
    return true;
}

void AttendanceOffer::NoteShowing(ePopup kind) {
    if (ins) ins->_shownOn[kind] = KxTimer::ToStringDayFromYear();
}

void AttendanceOffer::OnPublished() {
    shellState.OfferAttendance.Add(this, [this] {
        for (const Calendar& calendar : OfferedCalendars()) FirstOpen(calendar);
    });
}

bool AttendanceOffer::IsFirstOpen(ePopup kind) const {
    const auto shown = _shownOn.find(kind);
    return shown != _shownOn.end() && shown->second == KxTimer::ToStringDayFromYear();
}

void AttendanceOffer::FirstOpen(const Calendar& calendar) {
    if (!calendar.IsOpen() || IsFirstOpen(calendar.Kind)) return;
    KxUserData::RefreshAttendanceCheck();
    if (KxUi::IsPopupActive(calendar.Kind)) return NoteShowing(calendar.Kind);
    if (!calendar.IsDue()) return;
    // Both conditions are asked again when the popup's turn comes, since it may have been shown or
    // locked meanwhile.
    KxUi::ReservePopup(calendar.Kind, [calendar] {
        if (calendar.IsOpen() && !ins->IsFirstOpen(calendar.Kind)) KxUi::OpenPopup(calendar.Kind);
    });
}

}  // namespace game
