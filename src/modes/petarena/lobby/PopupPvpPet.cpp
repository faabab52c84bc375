// The pet arena's ranking and exchange, and the way to all its other pages.

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/online/GameLogs.h"
#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/templates/Library.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "modes/arenas/ArenaPopup.h"
#include "modes/petarena/PvpPet.h"
#include "modes/petarena/lobby/PetArenaPages.h"
#include "modes/ranking/RankingPage.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "shell/cells/CellPet.h"
#include "shop/exchange/ExchangePage.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"

namespace game {

// The ranking and the exchange belong to the popup itself, while the deck pages are made on the
// first press of the match button and kept in _deckPages for later presses.
class PopupPvpPet : public ArenaPopup {
public:
    DESCRIBE(PopupPvpPet, ArenaPopup);

    FIELD(Ref<RankingPage>, _rankUI);

    void Init() {
        _tab->OnClickCell(0);  // which asks for nothing yet
        // With an empty country code this line selects no tab.
        if (!KxUserData::Mine().CountryCode().empty()) _tab->Select(0);
    }
    void OnOpenedFromHud() override { Init(); }

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ExchangePage>, _exchangeUI);
    FIELD(Ref<GameObject>, _pageRoot);
    Ref<PetDeckPages> _deckPages;

    // Index 0 is the ranking; any other index leads to the exchange.
    HANDLER(OnClickTab, int index) { index == 0 ? ShowRanking() : ShowExchange(); }
    HANDLER(ShowPvpResultList) { KxUi::OpenPopup(ePopup::PopupPvpPetResultList); }

    HANDLER(OnClick1vs1) {
        if (!Utils::CanEnterPVPBattle())
            return KxUi::ShowAlert(ToLocalizedString("can_not_enter_pvp_battle"));
        StartRoutine(OpenDeck());
    }

    // Its pages are most of the screen, so the ranking does not wait for them.
    Routine OpenDeck() {
        if (!_deckPages) {
            // The lock lives to the end of this block, so it also covers the frame waited for
            // below. By then _deckPages is already set, and a second call in that frame would skip
            // the block and open the pages at once.
            const Token lock = Touches::Block();
            _deckPages = &Instantiate<PetDeckPages>(&*_pageRoot);
            Library::Forget(std::string(PetDeckPages::TypeName));
            AddPages(_deckPages->Pages());
            co_await NextFrame();  // to find an opponent is work enough for one
        }
        _deckPages->Open();
    }

    void ShowRanking() {
        const OptionSpecData* seconds = KxSpecData::GetOption("pvp_pet_ui_ranking_update_time");
        const Arena arena = PvpPet::Rules();
        // Reading the flag also clears it, so one finished match expires the player's row once.
        // PvpPetGauge raises it when a match ends. The row has to expire before Show() or the old
        // one could be shown again.
        if (std::exchange(Utils::Shared().IsRefreshPvpPet, false)) _rankUI->ExpireMyRow();
        // The option's value loses its fraction in the cast, so 90.5 would give 90 seconds.
        // Without the option row the lists are kept for 360 seconds.
        _rankUI->Show({.Id = arena.RankingId(),
                       .LoadingKey = "GetPvpPetData",
                       .CacheSeconds = seconds ? static_cast<int>(seconds->value_0) : 360,
                       .AskMine = &KxUserData::GetMyPvpPetRankData,
                       .OnUnranked = [arena] { arena.PushScore(); },
                       .OnFailure =
                           [this, arena] {
                               // A failure closes the popup only when there is no ranking id at
                               // all. With an id the popup stays, and the exchange tab remains
                               // within reach.
                               if (!arena.RankingId()) Popup::ClosePopup();
                           }});
    }

    void ShowExchange() {
        _exchangeUI->Show(
            {.Id = Utils::PVP_PET_EXCHANGE_EVENT_RNO,
             .Currency = eItemType::pvp_pet_exchange,
             .LogTag = "펫 투기장 교환소",
             .LackKey = "popup_pvp_pet_need_currency_desc",
             .SoldOutKey = "popup_pvp_pet_exchange_desc",
             .Log = [](const EventExchangeSpecData& row, int before,
                       int) { Utils::PvpPetExchange(row.rNo, row.reward_type, before); },
             .NextReset = &Utils::GetNext5HourWeek});
    }
};
COMPONENT(PopupPvpPet);

namespace {

PopupPvpPet& OpenPetArena() {
    // Init() selects the first tab only for a profile with a country code, so the code is set
    // before the popup opens.
    KxUserData::SetCountryCode("KR");
    Showcase::Open(ePopup::PopupPvpPet);
    return *KxUi::GetOpenPopup<PopupPvpPet>();
}

// The opponent and item 2 are set before anything opens. The tap comes last, because its button
// belongs to the open popup.
void MeetPartner() {
    KxUserData::SetCountryCode("KR");
    PvpPet::Get().TargetData.Set(MakeSparringPartner());
    PvpPet::Rules().SwitchItem(2, true);
    OpenPetArena();
    Finger::Tap("btnPetMatch");
}

// The lambda copies the opener and the taps, since it can run long after this call has returned.
// The result of Add() is passed on so that registrations can be chained.
bool AddPetArenaState(const std::string& name, void (*open)(), std::vector<std::string> taps) {
    return Showcase::Add("PopupPvpPet/" + name, {.Day = 120}, [=] {
        open();
        for (const std::string& target : taps) Finger::Tap(target);
    });
}

// Matches 0, 3 and 6 are losses worth 10 and the other six are wins worth 30, ending one minute
// apart from 09:00 to 09:08.
void ShowPetHistory() {
    for (int match = 0; match < 9; ++match) {
        KxUserData::PushPvpPetResultData({._myWin = match % 3 != 0,
                                          ._targetNick = "<b>Marmalade",
                                          ._score = match % 3 != 0 ? 30.0 : 10.0,
                                          ._strExchange = "20 +10",
                                          ._endTime = Format("2027-01-04 09:0{0}:00", match)},
                                         false);
    }
    Showcase::Open(ePopup::PopupPvpPetResultList);
}

// The chain runs from left to right while the program starts. Outside a developer build its first
// operand is false, so none of the states is registered; an Add() that returned false would
// likewise stop those after it.
const bool isPetArenaShown =
    Build::IsDeveloper &&
    Showcase::Add("PopupPvpPet/ranking", {.Day = 120},
                  [] { ShowSampleRanking(*OpenPetArena()._rankUI, 1400, 37); }) &&
    AddPetArenaState("rewards", [] { OpenPetArena(); }, {"btnPetRewards"}) &&
    AddPetArenaState("rank-rewards", [] { OpenPetArena(); }, {"btnPetRewards", "tabRanks"}) &&
    AddPetArenaState("exchange", [] { OpenPetArena(); }, {"tabPetExchange"}) &&
    AddPetArenaState("decks", &MeetPartner, {}) &&
    AddPetArenaState("items", &MeetPartner, {"btnPetItems"}) &&
    AddPetArenaState("pet", &MeetPartner, {"deckPet2"}) &&
    AddPetArenaState("slot", &MeetPartner, {"deckPet2", "btnDeckOut", "btnDeckIn"}) &&
    Showcase::Add("PopupPvpPetResultList/empty") &&
    Showcase::Add("PopupPvpPetResultList/full", &ShowPetHistory);

// A null Pet means that no swap is worth making. The default Gain is also the threshold: a pet
// with 210 attack against 200 gives 1.05 and is passed over, while 300 against 200 gives 1.5 and
// counts.
struct DeckSwap {
    const PetInfo* Pet = nullptr;
    int Slot = 0;
    double Gain = 1.1;  // in attack; less is not worth the taps
};

// Of the pets outside the deck, the one that strengthens a slot most. No kind comes twice.
DeckSwap FindDeckSwap() {
    DeckSwap best;
    const auto deck = MyDeck().GetPetUserData(KxUserData::Mine().Pets());
    for (const CellPetData& one : PetScroll::Owned(&KxUserData::Mine().Arena())) {
        if (MyDeck().IsEquipedPet(one.Pet->_petId)) continue;
        const double attack = one.Pet->GetAtk().ToDouble();
        for (int slot = 0; slot < std::ssize(deck); ++slot) {
            // Gain is a ratio, so raising a slot from 100 to 150 (1.5) goes before raising one
            // from 1000 to 1400 (1.4). An empty slot counts as 0.001, which avoids a division by
            // zero and puts empty slots far ahead: 50 attack there gives 50000.
            const double gain =
                attack / std::max(deck[slot] ? deck[slot]->GetAtk().ToDouble() : 0, 1e-3);
            // The comparison is strict, so among equal gains the pet and slot found first stay.
            if (gain > best.Gain && !MyDeck().IsSameKeyPet(one.Pet->_petId, slot))
                best = {one.Pet, slot, gain};
        }
    }
    return best;
}

// Each swap changes the deck, so the best one is searched for anew every time. The number of slots
// bounds the taps even if a swap does not take effect.
void FillDeckByHand() {
    for (int swaps = 0; swaps < PvpPetPresetData::SlotCount; ++swaps) {
        const DeckSwap swap = FindDeckSwap();
        if (!swap.Pet) return;
        // The list holds the pets of one element only, so the right tab must be open before the
        // pet's cell can be found.
        Finger::Tap("tab_" + std::string(ToName(swap.Pet->GetSpecData()->elemental)));
        // Cells with a negative index are passed over, even when they show the same pet.
        Finger::Tap(Finger::Find<CellPet>(
            [&](CellPet& cell) { return cell.Index() >= 0 && cell.Pet() == swap.Pet; }));
        Finger::Tap("btnDeckIn");
        // Slots count from 0 in the deck but from 1 in the button names, so slot 0 is tapped as
        // "slot1".
        Finger::Tap("slot" + ToText(swap.Slot + 1));
    }
}

const bool hasPetArenaErrand =
    Errands::Add({.Name = "pet-arena",
                  .Kind = eErrand::Fight,
                  .Screen = ePopup::PopupPvpEnter,
                  .Rest = 60,
                  .IsDue =
                      [] {
                          // Only ordinary tickets make the errand due. MayEnter() on the deck page
                          // would also accept an advert ticket.
                          return !Utils::IsContentLock(eButtonUnlockType::btn_pvp_pet_enter) &&
                                 Utils::CanEnterPVPBattle() &&
                                 KxUserData::GetTicketCnt(eStageType::PvpPet) > 0 &&
                                 !PetScroll::Owned().empty();
                      },
                  .Do =
                      [] {
                          // Whether this tap succeeds does not matter; the next two checks decide
                          // if the errand can go on.
                          Finger::TryTap("btnPvpPet");
                          if (!Finger::TryTap("btnPetMatch") || !Finger::CanTap("btnPetEnter"))
                              return;
                          FillDeckByHand();
                          // The run is watched only if the tap on the enter button went through.
                          if (Finger::TryTap("btnPetEnter")) Finger::SeeRunThrough();
                      }});

}  // namespace
}  // namespace game
