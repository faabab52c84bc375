// The looks of the album and its popups, and their figures.

#include "collection/cards/CardPopup.h"
#include "collection/transcend/TranscendActions.h"
#include "engine/app/Build.h"
#include "game/dev/Showcase.h"
#include "growth/dice/DicePanel.h"

namespace game {
namespace {

constexpr int GoodCardId = 5, TopCardId = 27, RisingCardId = 17;

// Every card with copies to merge, one at the very top and one on its way there.
void FillAlbum() {
    for (const CardSpecData& row : KxSpecData::GetCards()) {
        // The tables hold rows by star, so this filter gives a card its 99 copies once and not
        // again for each further star.
        if (row.star == 1) KxUserData::AddCard(row.rNo, 99);
    }
    // Id, star and transcended star: card 27 gets 4 and 4, card 17 gets 2 and 1.
    for (const auto& [id, star, transcended] :
         {std::tuple{TopCardId, 4, 4}, {RisingCardId, 2, 1}}) {
        CardUserData& card = KxUserData::GetCard(id);
        card._star = star;
        card._transcendStar = transcended;
        // The stars are set before the options are rolled, because the card itself is asked how
        // many lines it has.
        for (int line = 0; line < card.GetCanUpgradeLength(0); ++line) {
            card.ModifyRandomUpgradeAndResult(line);
        }
        KxUserData::AddCard(id, 1);
    }
    KxUserData::SetEquipCard(TopCardId, ActivePreset, 4);
    KxUserData::AddCardUpgradeMat(9'999'999);
    KxNoti::ClearAll("tab_card/cell_new");
    KxNoti::Check(eNoti::CheckCardTranscend);
    // Told last, when cards, slot and material are all in place, so that whoever listens reads the
    // finished album.
    TellOfCardChange();
}

void ShowFullAlbum() {
    FillAlbum();
    Finger::Wait(0.1);
    Showcase::Ready();
    Showcase::Open(ePopup::PopupCard);
}

std::function<void()> InAlbum(std::vector<const char*> taps) {
    // The list is copied into the function, which runs after InAlbum has returned. The names
    // themselves are only pointers, so they have to be string literals or live as long.
    return [taps] {
        Showcase::Open(ePopup::PopupCard);
        for (const char* name : taps) Finger::Tap(name);
    };
}

bool AddCardState(std::string name, ePopup popup, int cardId) {
    // The popup kind and the card id are captured by value for the same reason. The card is looked
    // up only when the state runs, after FillAlbum has prepared it.
    return Showcase::Add(std::move(name), {.Day = 120}, [=] {
        ShowFullAlbum();
        CardPopup::Open(popup, KxUserData::GetCard(cardId));
    });
}

void ShowTopCard() {
    ShowFullAlbum();
    Finger::Tap("slot4");
}

void ShowSlotChoice() {
    CardUserData& card = KxUserData::AddCard(TopCardId, 1);
    // Empties the last slot so that the popup has a free one to point at. The pointer is used
    // without a test, so that slot must hold a card on the day chosen for this state.
    UnEquipCard(*KxUserData::Mine().GetEquipCards().back());
    Showcase::Open(ePopup::PopupCard);
    CardPopup::Open(ePopup::PopupCardEquip, card);
}

void ShowOptionOdds() {
    ShowFullAlbum();
    CardPopup::Open(ePopup::PopupCardTranscendUpgrade, KxUserData::GetCard(TopCardId));
    Finger::Tap("btnOdds");
}

void ShowRelease() {
    ShowFullAlbum();
    Finger::Tap("btnReleaseAll");
}

// No option stops the hold, so it comes to a hundred rolls a step.
void RollAtFullPace() {
    class Endless : public CardDice {
    public:
        using CardDice::CardDice;
        // No result of a roll ends the hold early.
        bool StopsAt(int) const override { return false; }
        // The argument is ignored and the base is asked with 1000, so the first step rolls as many
        // times as a later one.
        int RollsInStep(int) const override { return CardDice::RollsInStep(1000); }
    };
    // The popup must be open already, as it is in the state that this measurement names. Its panel
    // is given the endless dice in place of its own before the hold begins.
    const Popup& popup = *KxUi::GetOpenPopup(ePopup::PopupCardTranscendUpgrade);
    popup.GetGameObject().GetComponentInChildren<DicePanel>()->Show(
        std::make_shared<Endless>(KxUserData::GetCard(TopCardId)));
    Finger::Hold("btnRoll", 1);
}

// A chain of && stops at the first false: outside a developer build not one of these states is
// added. The merge popup appears twice because a card either turns copies into the next card or,
// at sss, gains a star.
const bool isAlbumShown =
    Build::IsDeveloper && Showcase::Add("PopupCard/new") &&
    Showcase::Add("PopupCard/day7", {.Day = 7}) &&
    Showcase::Add("PopupCard/full", {.Day = 365}, &ShowFullAlbum) &&
    Showcase::Add("PopupCard/chosen", {.Day = 7}, InAlbum({"slot1"})) &&
    Showcase::Add("PopupCard/top", {.Day = 365}, &ShowTopCard) &&
    Showcase::Add("PopupCard/synergy", {.Day = 120}, InAlbum({"CellEquipSynergy"})) &&
    Showcase::Add("PopupCardEquip", {.Day = 7}, &ShowSlotChoice) &&
    AddCardState("PopupCardMerge/copies", ePopup::PopupCardMerge, GoodCardId) &&
    AddCardState("PopupCardMerge/star", ePopup::PopupCardMerge, RisingCardId) &&
    AddCardState("PopupCardSynergyChange/copies", ePopup::PopupCardSynergyChange, GoodCardId) &&
    AddCardState("PopupCardSynergyChange/voucher", ePopup::PopupCardSynergyChange, TopCardId) &&
    AddCardState("PopupCardTranscend/rising", ePopup::PopupCardTranscend, RisingCardId) &&
    AddCardState("PopupCardTranscendUpgrade/rising", ePopup::PopupCardTranscendUpgrade,
                 RisingCardId) &&
    AddCardState("PopupCardTranscendUpgrade/top", ePopup::PopupCardTranscendUpgrade, TopCardId) &&
    Showcase::Add("PopupDicePer/card", {.Day = 120}, &ShowOptionOdds) &&
    Showcase::Add("PopupCardTranscendDisassemble", {.Day = 365}, &ShowRelease);

// The measurements refer to states by name. Constants of one file are initialised from top to
// bottom, so the states above are added first; keep this one below.
const bool isAlbumMeasured =
    Showcase::Measure("cards_open_ms", "PopupCard/full") &&
    Showcase::Measure("cards_merge_all_ms", "PopupCard/full", [] { Finger::Tap("btnMergeAll"); }) &&
    Showcase::Measure("cards_100_rolls_ms", "PopupCardTranscendUpgrade/top", &RollAtFullPace);

}  // namespace
}  // namespace game
