/*
 * Shows the festival hub, where the player picks a warm-up, sees its gift, claims it, and puts on
 * or takes off the costume it gave. Begin fills the list and selects a cell; RefreshUI then draws
 * the rest from freshly built claims, so the handlers call it after each success. The list's
 * selected index decides which warm-up the reward panel, the claim and the costume buttons deal
 * with. The showcases and the errand at the end bring the hub into set states and collect its
 * gifts by tapping.
 */
#include "collection/costumes/CostumeActions.h"
#include "core/clock/KxTimer.h"
#include "core/text/Names.h"
#include "core/text/TimeText.h"
#include "events/festival/Festival.h"
#include "events/festival/FestivalPopup.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/events/EventUserData.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

// One warm-up in the list. The cell is given only the index and works out all else from the claim,
// so a redraw after claiming picks up the new state.
class CellTicketHeroWarmingUp : public ListCell<int> {
public:
    DESCRIBE(CellTicketHeroWarmingUp);

    void Show(const int& index) override {
        const WarmingUpClaim claim(index);
        const eClaim state = claim.State();
        _cellReward->Show(claim.Reward());
        // Locked and Taken are dimmed alike; the title's tint and the two marks below tell them
        // apart.
        _shade->Alpha = state == eClaim::Ready ? 1 : 0.5F;
        // Only the last space becomes a line break, so "Green Hill 12" keeps "Green Hill" on one
        // line. A name without a space is left as it is.
        std::string stage = Utils::GetStageName(claim.Stage());
        // Its number stands below its region.
        if (const auto end = stage.rfind(' '); end != stage.npos) stage[end] = '\n';
        _txtTitle->Value = stage;
        _txtTitle->Tint = state == eClaim::Locked ? HexToColor("#A9ADD0") : White;
        _goProgress->SetActive(state == eClaim::Locked);
        _goTaken->SetActive(state == eClaim::Taken);
        _reddot->SetPath(claim.DotPath());
    }

    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }

private:
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<GameObject>, _goProgress);
    FIELD(Ref<GameObject>, _goTaken);
    FIELD(Ref<UIRedDot>, _reddot);
};
COMPONENT(CellTicketHeroWarmingUp);

// The gift of the day within the hub. It does not tick by itself: the hub's RefreshUI redraws it,
// and so does its own successful claim.
class EventSpecialDailyReward : public Component {
public:
    DESCRIBE(EventSpecialDailyReward);

    void RefreshUI() {
        const FestivalDailyClaim claim;
        const eClaim state = claim.State();
        _cellRewards->Show(claim.Offer());
        _shade->Alpha = state == eClaim::Ready ? 1 : 0.5F;
        _btnReceive->LooksEnabled = state == eClaim::Ready;
        _lockPanel->SetActive(state == eClaim::Locked);
        _receivePanel->SetActive(state == eClaim::Taken);
    }

private:
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<Button>, _btnReceive);
    FIELD(Ref<GameObject>, _lockPanel);
    FIELD(Ref<GameObject>, _receivePanel);

    HANDLER(OnclickReceiveReward) {
        KxUi::TryClaim(std::make_shared<FestivalDailyClaim>(), this, [this] {
            RefreshUI();
            Celebrate({.Sparks = &_btnReceive->GetGameObject(), .Flash = &GetGameObject()});
        });
    }
};
COMPONENT(EventSpecialDailyReward);

// The hub of the festival: its warm-ups, the gift of the day, and the ways to the rest.
class PopupTicketHero : public FestivalPopup {
public:
    DESCRIBE(PopupTicketHero, FestivalPopup);

private:
    // Taking a costume off means wearing the default one of its weapon type: this one for daggers,
    // the next for everything else.
    static constexpr int DefaultDaggerCostume = 0;
    static constexpr int DefaultBowCostume = 1000;

    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Text>, _txtMyStage);
    FIELD(Ref<Text>, _txtRemainBuffTime);
    FIELD(Ref<GameObject>, _goRewardPanel);
    FIELD(Ref<CellReward>, _cellChosen);
    FIELD(Ref<Text>, _txtRewardTitle);
    FIELD(Ref<Text>, _txtRewardDesc);
    FIELD(Ref<GameObject>, _goClear);
    FIELD(Ref<Button>, _btnReward);
    FIELD(Ref<UIRedDot>, _redDot);
    FIELD(Ref<GameObject>, _goEquipBtn);
    FIELD(Ref<GameObject>, _goUnEquipBtn);
    FIELD(Ref<EventSpecialDailyReward>, _daily);
    // Covers that lie on the closed parts until all warm-ups are clear.
    FIELD(std::vector<Ref<GameObject>>, _goClosed);

    static bool IsLockBotButtons() { return !KxUserData::Mine().Event().IsWarmingupAllClear(); }

    void OnCreate() override {
        FestivalPopup::OnCreate();
        // Added once at creation, so these can fire while the popup is hidden. They are ignored
        // then, as Begin redraws everything at the next showing during a festival.
        for (Event<>* change : {&KxEventHandler::CallDayPass, &KxEventHandler::CallStageClear}) {
            change->Add(this, [this] {
                if (IsActive()) RefreshUI();
            });
        }
    }

    void Begin(const EventSpecData&) override {
        std::vector<int> indices;
        // Ends as the highest index taken, or 0 if there is none: with 0 and 1 taken, the hub
        // opens on 1.
        int lastTaken = 0;
        for (int index = 0; index < WarmingUpClaim::Count(); ++index) {
            indices.push_back(index);
            if (WarmingUpClaim(index).State() == eClaim::Taken) lastTaken = index;
        }
        // The cells must be there before one is selected, and RefreshUI comes last because it
        // reads the selection.
        _cells->Show(std::move(indices));
        _cells->Select(lastTaken);
        RefreshUI();
    }

    void Tick() override {
        // No readable end time means no buff to count down, and the text is hidden.
        const auto end = ParseAnyDateTime(KxUserData::Mine().Event()._specialBuffEndTime);
        _txtRemainBuffTime->GetGameObject().SetActive(end.has_value());
        if (!end) return;
        _txtRemainBuffTime->Value = Utils::ReplaceTimeLocalizedType2(*end - KxTimer::GetTime());
    }

    void RefreshUI() {
        _cells->Redraw();
        _daily->RefreshUI();
        for (const Ref<GameObject>& cover : _goClosed) cover->SetActive(IsLockBotButtons());
        _txtMyStage->Value = ToLocalizedStringFormat(
            "pass_my_stage", Utils::GetStageName(KxUserData::GetBestStage()));
        const int index = _cells->SelectedIndex();
        _goRewardPanel->SetActive(index != ItemList::None);
        // Without a selection there is no valid index to build a claim from, so the panel stays
        // hidden and the rest is skipped.
        if (index == ItemList::None) return;

        const WarmingUpClaim claim(index);
        // The text keys count from one: index 0 reads "special_event_warmingup_reward1_title" and
        // "special_event_warmingup_reward1_desc".
        const std::string words = Format("special_event_warmingup_reward{0}", index + 1);
        const Costume costume = TakenCostume();
        _cellChosen->Show(claim.Reward());
        _txtRewardTitle->Key = words + "_title";
        _txtRewardDesc->Value = ToLocalizedString(words + "_desc");
        // The reason for the lock goes on a new line below the description, so the description has
        // to be set first.
        if (claim.State() == eClaim::Locked)
            _txtRewardDesc->Value =
                *_txtRewardDesc->Value + "\n" + ToLocalizedString(claim.LockedKey());
        _goClear->SetActive(claim.State() == eClaim::Taken);
        // Once a costume has been taken, the claim button gives way to one of the two buttons
        // below: equip if it is not worn, unequip if it is. For any other gift both stay hidden.
        _btnReward->GetGameObject().SetActive(!costume);
        _btnReward->LooksEnabled = claim.State() == eClaim::Ready;
        _redDot->SetPath(claim.DotPath());
        _goEquipBtn->SetActive(costume && !IsWorn(*costume));
        _goUnEquipBtn->SetActive(costume && IsWorn(*costume));
    }

    // What the chosen warm-up gave, if that is a costume.
    Costume TakenCostume() const {
        const WarmingUpClaim claim(_cells->SelectedIndex());
        // Reward() returns the costume for an untaken gift too, if the player does not own it yet.
        // The type alone therefore does not prove that it was received, and the state is tested as
        // well.
        const RewardData reward = claim.Reward();
        const bool isCostume = reward._eItemType == eItemType::costume;
        return isCostume && claim.State() == eClaim::Taken ? KxSpecData::GetCostume(reward._id)
                                                           : nullptr;
    }

    void Wear(Costume costume) {
        // Putting on and taking off both come through here. A missing costume or a refused action
        // ends quietly, with no redraw and no effect.
        if (!costume || !KxUi::Try(WearCostume(*costume))) return;
        RefreshUI();
        Celebrate({.Pop = &_cellChosen->GetGameObject(), .Sound = "eq"});
    }

    void OpenAfterWarmingUp(ePopup popup) {
        // The same condition that draws the covers is tested again at the tap, so opening does not
        // depend on the covers being up to date.
        if (!IsLockBotButtons()) return (void)KxUi::OpenPopup(popup);
        KxUi::ShowAlert(ToLocalizedString("special_event_daily_reward_lock"));
    }

    HANDLER(OnclickTab, int) {
        // The index is read from the list by RefreshUI, so the handler has no use for its
        // argument.
        RefreshUI();
        Celebrate({.Flash = &*_goRewardPanel, .Sound = ""});
    }

    HANDLER(OnclickReceiveReward) {
        // The claim keeps the index selected at the tap, so selecting another cell later does not
        // change what is claimed.
        KxUi::TryClaim(std::make_shared<WarmingUpClaim>(_cells->SelectedIndex()), this, [this] {
            RefreshUI();
            Celebrate({.Sparks = &_cellChosen->GetGameObject(), .Pop = &*_goClear});
        });
    }

    HANDLER(OnclickCostumeEquip) { Wear(TakenCostume()); }

    HANDLER(OnclickCostumeUnequip) {
        const Costume worn = TakenCostume();
        if (!worn) return;
        const bool isDagger = worn->weapon_type == eWeaponType::dagger;
        Wear(KxSpecData::GetCostume(isDagger ? DefaultDaggerCostume : DefaultBowCostume));
    }

    HANDLER(OnclickAttendanceCheck) { KxUi::OpenPopup(ePopup::PopupTicketHeroAttendanceCheck); }
    HANDLER(OnclickShop) { OpenAfterWarmingUp(ePopup::PopupTicketHeroShop); }
    HANDLER(OnclickBuff) { OpenAfterWarmingUp(ePopup::PopupTicketHeroBuff); }
};
COMPONENT(PopupTicketHero);

static void ShowFestivalHub(int warmingUps) {
    VisitFestival(warmingUps);
    Showcase::Open(ePopup::PopupTicketHero);
}

static const bool isFestivalShown =
    Showcase::Add("PopupTicketHero/new", {.Day = 7},
                  [] {
                      // Standing exactly on the stage of warm-up 1 leaves it Locked, since State
                      // asks for a best stage beyond it. It is set before the hub opens so that
                      // the first drawing shows it.
                      KxUserData::Mine().Profile()._bestStage = WarmingUpClaim(1).Stage();
                      ShowFestivalHub(0);
                  }) &&
    Showcase::Add("PopupTicketHero/warming-up", {.Day = 30},
                  [] {
                      // Warm-ups 0 and 1 are taken, and the tap then moves the selection from 1 to
                      // 2.
                      ShowFestivalHub(2);
                      Finger::Tap(Finger::Find<CellTicketHeroWarmingUp>(
                          [](auto& cell) { return cell.Index() == 2; }));
                  }) &&
    Showcase::Add("PopupTicketHero/open", {.Day = 365},
                  [] {
                      // The order matters: the buff is refused until all warm-ups are taken, and
                      // its tickets must be in hand before it is bought.
                      VisitFestival(WarmingUpClaim::Count());
                      Showcase::Give("special_exchange", 99'999);
                      Showcase::Give("special_ticket", 120);
                      BuyFestivalBuff().Run();
                      Showcase::Open(ePopup::PopupTicketHero);
                  }) &&
    Showcase::Measure("festival_open_ms", "PopupTicketHero");

static bool IsFestivalGiftDue() {
    // The shared beginning of the paths finds the dot of any warm-up, whatever its index.
    return KxNoti::IsShowContains("btn_special_event/warmingup_") ||
           KxNoti::IsShow(FestivalDailyClaim().DotPath());
}

static void TakeFestivalGifts() {
    for (int index = 0; index < WarmingUpClaim::Count(); ++index) {
        if (WarmingUpClaim(index).State() != eClaim::Ready) continue;
        // The cell is tapped first because the claim button acts on the selected warm-up.
        Finger::Tap(Finger::Find<CellTicketHeroWarmingUp>(
            [index](auto& cell) { return cell.Index() == index; }));
        Finger::TryTap("btnWarmingUp");
    }
    // Comes after the loop, since the last warm-up claimed there may be what opens the daily gift.
    Finger::TryTap("btnDailyGift");
}

static const bool hasFestivalErrand = Errands::Add({.Name = "festival",
                                                    .Screen = ePopup::PopupTicketHero,
                                                    .IsDue = &IsFestivalGiftDue,
                                                    .Do = &TakeFestivalGifts});

}  // namespace game
