/*
 * Shows the days of an attendance calendar and lets a click claim them. A cell asks its
 * AttendanceDay for the state, which is worked out anew from the player's calendar and not stored,
 * so a redraw after RefreshAttendance or a change of day brings it up to date. A ready day is
 * received at once, one with an advert is opened after the advert, and the others only explain
 * their reward. Show must have set the pass type and id before Receive uses them.
 */
#include "shop/gifts/AttendanceCheckContents.h"

#include "playerdata/daily/AttendanceCheckUserData.h"
#include "playerdata/daily/AttendanceRules.h"
#include "shell/ads/KxAds.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

static AttendanceCheckUserData* CalendarOf(const PassSpecData& row) {
    return KxUserData::GetAttendanceCheckData(row.pass_type, row.pass_id);
}

eClaim AttendanceDay::State() const {
    const AttendanceCheckUserData* calendar = CalendarOf(*Row);
    if (!calendar) return eClaim::Locked;
    if (Number() <= calendar->_recivedDay) return eClaim::Taken;
    if (Number() <= KxUserData::LastDayDue(*calendar)) return eClaim::Ready;
    // If `_day` and `_recivedDay` are both 3, day 4 can be opened by an advert. While day 3 is
    // still to be received, day 4 stays locked.
    const bool isNext = Number() - 1 == calendar->_day && calendar->_recivedDay == calendar->_day;
    const bool hasAdvert =
        Row->pass_type == ePassType::special_attendance_check && !calendar->_isAds;
    return isNext && hasAdvert ? eClaim::Advert : eClaim::Locked;
}

RewardData AttendanceDay::Reward() const {
    const AttendanceCheckUserData* calendar = CalendarOf(*Row);
    // Without a calendar the listed count is shown unchanged.
    const double count =
        Row->free_reward_count * (calendar ? KxUserData::RewardFactor(*calendar) : 1);
    return Utils::ReplaceRewardData(Row->free_reward_type, count).value_or(RewardData());
}

std::string AttendanceDay::DotPath() const {
    const std::string page =
        Row->pass_type == ePassType::attendance_check
            ? "btn_menu/btn_attendance_check"
            : Format("btn_special_event/btn_attendance_check/{0}", ToName(Row->pass_type));
    // Day 5 of the ordinary pass 3 gives "btn_menu/btn_attendance_check/3/5".
    return Format("{0}/{1}/{2}", page, Row->pass_id, Number());
}

static void OpenDayForAdvert(const PassSpecData& row) {
    AttendanceCheckUserData* calendar = CalendarOf(row);
    // Midnight may have opened the day while the advert played.
    if (AttendanceDay{&row}.State() != eClaim::Advert) return;
    // Both fields must change before the dots are checked and the cells redraw, since State reads
    // them. `_isAds` uses up the calendar's advert: State offers no further one while it is set.
    ++calendar->_day;
    calendar->_isAds = true;
    KxNoti::Check(eNoti::CheckSpecialAttendanceCheckNoti);
    shellState.RefreshAttendance();
    KxUserData::SaveServerData();
}

class CellAttendanceCheck : public ListCell<AttendanceDay> {
public:
    DESCRIBE(CellAttendanceCheck);

    void Show(const AttendanceDay& day) override {
        const eClaim state = day.State();
        const bool isTaken = state == eClaim::Taken;
        const bool isDue = state == eClaim::Ready || state == eClaim::Advert;
        // Has to run before `_day` and the panel are updated: they still hold what the cell showed
        // last. The stamp thus plays only when the same row turns to taken, not when the cell is
        // first filled or moves to another day.
        if (isTaken && day.Row == _day.Row && !_goCheckPanel->IsActiveSelf()) PressStamp();
        _day = day;
        _imgDay->Skin = isTaken ? "day-done" : isDue ? "day-today" : "day";
        _txtDay->Value = ToLocalizedStringFormat("attendance_check_day_count", day.Number());
        _cellReward->Show(day.Reward());
        _shade->Alpha = isTaken ? AlphaWhenTaken : 1;
        _goCheckPanel->SetActive(isTaken);
        _goReady->SetActive(isDue);
        _goAds->SetActive(state == eClaim::Advert);
        _redDot->SetPath(day.DotPath());
    }

private:
    static constexpr float AlphaWhenTaken = 0.25F;

    FIELD(Ref<Image>, _imgDay);
    FIELD(Ref<Text>, _txtDay);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<GameObject>, _goCheckPanel);
    FIELD(Ref<GameObject>, _goReady);
    FIELD(Ref<GameObject>, _goAds);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnClickSelf) {
        // Taken out of the cell because the advert's callback may run after `_day` has changed.
        const PassSpecData* row = _day.Row;
        if (_day.State() == eClaim::Ready) {
            KxUserData::ReceiveAttendanceCheckReward(row->pass_type, row->pass_id);
        } else if (_day.State() == eClaim::Advert) {
            KxAds::ShowRewardedAd([row] { OpenDayForAdvert(*row); }, "special attendance ads");
        } else {
            _cellReward->Explain();
        }
    }

    void PressStamp() {
        // Starts at 1.7 times the size and shrinks to 1, with the sparks held back until it lands.
        // Show switches the panel on right after this.
        _goCheckPanel->Scale = Vector3{1.7F, 1.7F, 1};
        Tween::Start(this)
            .RealTime()
            .To(_goCheckPanel, &Transform::Scale, {1, 1, 1}, 0.2, eEase::InBack)
            .Call([this] {
                Celebrate({.Sparks = &GetGameObject(), .Flash = &GetGameObject(), .Sound = "eq"});
            });
    }

    AttendanceDay _day{};
};

COMPONENT(CellAttendanceCheck);
COMPONENT(AttendanceCheckContents);

void AttendanceCheckContents::OnEnable() {
    for (Event<>* change : {&shellState.RefreshAttendance, &KxEventHandler::CallDayPass}) {
        change->Add(
            this, [this] { _cells->Redraw(); }, eSpan::Enabled);
    }
}

void AttendanceCheckContents::Show(ePassType type, int passId) {
    _type = type;
    _passId = passId;
    std::vector<AttendanceDay> days;
    for (const PassSpecData* row : KxSpecData::GetAttendanceCheckList(type, passId))
        days.push_back({row});
    _cells->Show(std::move(days));
}

bool AttendanceCheckContents::IsDue() const {
    // A day that can only be opened by an advert does not count as due.
    return std::ranges::count(_cells->Items<AttendanceDay>(), eClaim::Ready,
                              &AttendanceDay::State) > 0;
}

void AttendanceCheckContents::Receive() {
    KxUserData::ReceiveAttendanceCheckReward(_type, _passId);
}

}  // namespace game
