/*
 * Shows the festival buff, its three effects, its remaining uses and its price, and lets the
 * player start it. Tick redraws all of this from the event record, every second and right after a
 * purchase, so the popup keeps no copy of the buff's state. The rules of the purchase belong to
 * BuyFestivalBuff, which serves the button, the tap and the errand's dot.
 */
#include "events/festival/Festival.h"
#include "events/festival/FestivalPopup.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/events/EventUserData.h"

namespace game {

class CellTicketHeroBuff : public Component {
public:
    DESCRIBE(CellTicketHeroBuff);

    // Puts the percentage, with its thousands separated, into the text of the given key. The
    // effect is described whether the buff runs or not; only the mark depends on it.
    void Init(bool isActive, std::string_view key, double percent) {
        _txtBuffDesc->Value = ToLocalizedStringFormat(key, Utils::GetThousandCommaText(percent));
        _goActive->SetActive(isActive);
    }

private:
    FIELD(Ref<Text>, _txtBuffDesc);
    FIELD(Ref<GameObject>, _goActive);
};
COMPONENT(CellTicketHeroBuff);

class PopupTicketHeroBuff : public FestivalPopup {
public:
    DESCRIBE(PopupTicketHeroBuff, FestivalPopup);

private:
    FIELD(Ref<CellTicketHeroBuff>, _cellItem);
    FIELD(Ref<CellTicketHeroBuff>, _cellGold);
    FIELD(Ref<CellTicketHeroBuff>, _cellExp);
    FIELD(Ref<GameObject>, _goLines);
    FIELD(Ref<GameObject>, _goSun);
    FIELD(Ref<GameObject>, _goBeams);
    FIELD(Ref<PriceButton>, _btnActive);
    FIELD(Ref<Countdown>, _remainTime);
    FIELD(Ref<Text>, _txtRemainBuffCount);

    void Tick() override {
        EventUserData& record = KxUserData::Mine().Event();
        // Read once for the whole tick, so that the cells, the beams and the button agree with
        // each other.
        const bool isOn = record.IsActiveSpecialBuff();
        const SpecialBuffOptions buff = EventUserData::GetSpeicialBuffOptions();
        _cellItem->Init(isOn, "special_event_buff_item", buff.ItemDrop);
        _cellGold->Init(isOn, "special_event_buff_gold", buff.GoldDrop);
        _cellExp->Init(isOn, "special_event_buff_exp", buff.Exp);
        _goBeams->SetActive(isOn);

        const int left = record._specialBuffRemainCnt;
        // One use left of three reads "(1/3)" with the 1 in green; at zero the number turns red.
        _txtRemainBuffCount->Value =
            Format("{0} (<color={1}>{2}</color>/{3})",
                   ToLocalizedString("special_event_buff_remain_count"), left > 0 ? "green" : "red",
                   left, EventUserData::DailySpecialBuffs);
        _btnActive->GetGameObject().SetActive(!isOn);
        _btnActive->Show(BuyFestivalBuff());
        const std::optional<DateTime> end = ParseAnyDateTime(record._specialBuffEndTime);
        // Without a readable end time the countdown is cleared, so no earlier time stays on show.
        end ? _remainTime->Until(*end) : _remainTime->Clear();
    }

    HANDLER(OnclickActive) {
        if (!KxUi::Try(BuyFestivalBuff())) return;
        // Shows the running buff at once instead of at the next second.
        Tick();
        Celebrate({.Sparks = &*_goSun, .Flash = &*_goLines, .Pop = &*_goSun});
    }
};
COMPONENT(PopupTicketHeroBuff);

static void ShowFestivalBuff(int tickets) {
    // All warm-ups are taken because the buff is refused before that. With 0 tickets none are
    // given, which leaves the price unpaid for the "short" state.
    VisitFestival(WarmingUpClaim::Count());
    if (tickets > 0) Showcase::Give("special_ticket", tickets);
    Showcase::Open(ePopup::PopupTicketHeroBuff);
}

static const bool isFestivalBuffShown =
    Showcase::Add("PopupTicketHeroBuff/short", {.Day = 30}, [] { ShowFestivalBuff(0); }) &&
    Showcase::Add("PopupTicketHeroBuff/running", {.Day = 30}, [] {
        ShowFestivalBuff(12);
        Finger::Tap("btnStartBuff");
    });

static const bool hasFestivalBuffErrand =
    Errands::Add({.Name = "festival-buff",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTicketHero,
                  .IsDue = [] { return KxNoti::IsShow(BuyFestivalBuff::DotPath); },
                  .Do =
                      [] {
                          // The first tap leads from the hub to the buff, and the second is tried
                          // only if the first one succeeded.
                          if (Finger::TryTap("btnFestivalBuff")) Finger::TryTap("btnStartBuff");
                      }});

}  // namespace game
