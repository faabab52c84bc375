/*
 * Runs the wheel popup, with a free wheel and one for tickets. A spin is decided and its prize
 * granted before the wheel starts to turn, so _suspense holds back what would reveal it. While
 * that is set, closing, changing the wheel and spinning again are refused, and the dots are left
 * alone. It ends when the wheel stands or the popup is hidden. The rest keeps the dots up to date
 * and plays the wheels for showcases and errands.
 */
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "shell/widgets/UIRedDot.h"
#include "shop/wheel/SpinWheelManager.h"

namespace game {

class PopupSpin : public Popup {
public:
    DESCRIBE(PopupSpin, Popup);

    // Static, so that the dot rule and the errand can ask without holding the popup. With none
    // open, nothing is turning.
    static bool IsTurning() {
        const auto* popup = KxUi::GetOpenPopup<PopupSpin>();
        return popup && popup->_suspense.has_value();
    }

    void ClosePopup() override {
        if (!TellIfTurning()) Popup::ClosePopup();
    }
    // Covers a popup hidden in mid-turn by another way than ClosePopup. The prize has already been
    // granted, so only its display is skipped.
    void OnHidden() override { EndSuspense(); }

private:
    static constexpr int UsualFreeSpins = 5;
    static constexpr double PrizeSeconds = 3.5;

    FIELD(Ref<SpinWheelManager>, _spin);
    FIELD(Ref<CommonTab>, _commonTab);
    FIELD(Ref<Button>, _btnSpin);
    FIELD(Ref<UIRedDot>, _redDot);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtCool);
    FIELD(Ref<GameObject>, _txtTicket);
    FIELD(Ref<GameObject>, _goWing);

    void OnEnable() override {
        // The waiting time runs down by the second, and the button must light up when it reaches
        // zero.
        KxEventHandler::CallOneSecend.Add(this, &PopupSpin::Refresh, eSpan::Enabled);
        _commonTab->Select(static_cast<int>(eWheel::Free));
    }

    // Both tells the player and answers the caller, so each handler can refuse with a single line.
    bool TellIfTurning() const {
        if (_suspense) KxUi::ShowAlert(ToLocalizedString("spin_6"));
        return _suspense.has_value();
    }

    HANDLER(OnClickType, int type) {
        // The tab has already been tapped, while _type still names the turning wheel, so the
        // selection is put back to that one.
        if (TellIfTurning()) return _commonTab->OnClickCell(static_cast<int>(_type));
        _type = eWheel{type};
        _spin->SetItems(Spin::ItemsOf(_type));
        const bool isFree = _type == eWheel::Free;
        _redDot->SetPath(isFree ? "btn_spin/subtab_free" : "btn_spin/subtab_ticket");
        _txtCnt->GetGameObject().SetActive(isFree);
        _txtCool->GetGameObject().SetActive(isFree);
        _txtTicket->SetActive(!isFree);
        _goWing->SetActive(!isFree);
        Refresh();
    }

    HANDLER(OnClickSpin) {
        if (TellIfTurning()) return;
        // Taken before Try, which grants the prize; afterwards would be too late to hold anything
        // back. A refused spin drops it directly, without EndSuspense, as there is no prize to
        // catch up with.
        _suspense = KxUi::HoldLaterRewards();
        Spin spin(_type);
        if (!KxUi::Try(spin)) return _suspense.reset();
        // Kept in a member, since the spin is gone by the time the wheel stops.
        _prize = spin.Prize();
        _spin->TurnTo(spin.Slice());
        // The suspense is set by now, so this dims the button and hides its dot for the turn.
        Refresh();
    }

    HANDLER(OnFinishedSpin) {
        // The hold must end before the prize is shown, and before Refresh, which would otherwise
        // keep the button dimmed.
        EndSuspense();
        KxUi::ShowRewards({_prize}, PrizeSeconds, "spin_reward_title");
        Refresh();
    }

    // Counters and dots catch up with the prize.
    void EndSuspense() {
        // Empties the member and releases the hold before the lines below run, so the dot rule no
        // longer sees a turn. A second call, as when the popup is hidden after a finished spin,
        // does nothing.
        if (!std::exchange(_suspense, {})) return;
        KxEventHandler::CallGemCntRefresh();
        KxNoti::Check(eNoti::CheckSpinNoti);
    }

    void Refresh() {
        const int left = KxUserData::GetFreeSpinMaxCnt();
        const int wait = KxUserData::GetFreeSpinCoolTime();
        // With a limit of 5, three turns left read "3/5", while none left read "0/5" with a red 0.
        // A negative count is shown as 0.
        _txtCnt->Value =
            Format(left > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}", std::max(left, 0),
                   KxSpecData::GetOptionInt("spin_free_max_cnt", UsualFreeSpins));
        // Having no turns left today comes before the waiting time, which would promise a turn
        // that is not there.
        _txtCool->Value = left <= 0 ? ToLocalizedString("spin_tomorrow")
                          : wait > 0
                              ? ToLocalizedStringFormat(
                                    "wait_left", Utils::ReplaceTimeLocalizedType2(TimeSpan(wait)))
                              : ToLocalizedString("spin_4");
        // The free wheel needs both a turn left and no wait; the other needs only a ticket.
        const bool hasTurn = _type == eWheel::Free ? left > 0 && wait <= 0
                                                   : Wallet::Count(eItemType::ticketSpin) > 0;
        _btnSpin->LooksEnabled = hasTurn && !_suspense;
        _redDot->GetGameObject().SetActive(_btnSpin->LooksEnabled);
    }

    eWheel _type = eWheel::Free;
    RewardData _prize;
    std::optional<Token> _suspense;  // from the grant until the wheel stands
};
COMPONENT(PopupSpin);

// A dot that lit during a turn would give its prize away.
static void CheckSpinDots(int) {
    if (PopupSpin::IsTurning()) return;
    KxNoti::Set("btn_spin/subtab_free",
                KxUserData::GetFreeSpinMaxCnt() > 0 && KxUserData::GetFreeSpinCoolTime() <= 0);
    KxNoti::Set("btn_spin/subtab_ticket", Wallet::Count(eItemType::ticketSpin) > 0);
}

static const bool hasSpinRule =
    KxNoti::AddRule(eNoti::CheckSpinNoti, &CheckSpinDots, {.Currencies = {eItemType::ticketSpin}});

// True only if the button could be tapped and the turn then came to its end, so it can serve as a
// loop condition.
static bool SeeSpinThrough() {
    return Finger::TryTap("btnSpin") && Finger::WaitUntil([] { return !PopupSpin::IsTurning(); });
}

static const bool isWheelShown = Showcase::Add("PopupSpin/new") &&
                                 Showcase::Add("PopupSpin/prize",
                                               [] {
                                                   Showcase::Open(ePopup::PopupSpin);
                                                   Finger::Wait(0.5);
                                                   SeeSpinThrough();
                                               }) &&
                                 Showcase::Add("PopupSpin/tickets", {.Day = 365},
                                               [] {
                                                   Showcase::Give("ticketSpin", 9999);
                                                   Showcase::Open(ePopup::PopupSpin);
                                                   Finger::Tap("tabTicket");
                                               }) &&
                                 Showcase::Measure("wheel_open_ms", "PopupSpin");

static void SpinBothWheels() {
    constexpr int MostTurns = 30;
    SeeSpinThrough();
    Finger::Tap("tabTicket");
    // Stops at the first spin that does not go through, and after 30 at the latest, so one errand
    // cannot go on without end.
    for (int turn = 0; turn < MostTurns && SeeSpinThrough(); ++turn) Finger::ClearTheWay();
}

static const bool hasSpinErrand = Errands::Add({.Name = "wheel",
                                                .Screen = ePopup::PopupSpin,
                                                .Rest = 1,
                                                .IsDue = [] { return KxNoti::IsShow("btn_spin"); },
                                                .Do = &SpinBothWheels});

}  // namespace game
