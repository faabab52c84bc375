// What the stand-in does in the album.

#include "collection/synergies/ChangeSynergy.h"
#include "collection/transcend/TranscendActions.h"
#include "game/dev/Errands.h"
#include "growth/dice/DiceFinger.h"
#include "shell/Screen.h"
#include "shell/cells/CellCard.h"

namespace game {
namespace {

// Stars do not count: one more is worth less than the synergies that the old card shares.
int WorthOf(CardUserData* card) {
    // An empty slot and a card that the tables do not know both weigh -1.
    const CardSpecData* row = card ? card->GetCardSpecData() : nullptr;
    return row ? Utils::GetGradeToIdx(row->grade) : -1;
}

// The best loose card and the slot of the poorest worn one, a leader's first, if that is a gain.
std::optional<std::pair<CardUserData*, int>> FindBetterCard() {
    const std::vector<CardUserData*> worn = KxUserData::Mine().GetEquipCards();
    int slot = -1;
    for (int i = 0; i < std::ssize(worn); ++i) {
        // With <= a later slot wins a tie, which is what favours the leaders from slot 3 on.
        // Worths of 2, 1, 1 in slots 0 to 2 choose 0, then 1, then 2.
        if (!IsCardSlotLocked(i) && (slot < 0 || WorthOf(worn[i]) <= WorthOf(worn[slot]))) slot = i;
    }
    for (CardUserData* card : GetAlbum()) {
        // With no open slot, slot is still -1; skipping all cards here keeps it from becoming an
        // index into worn.
        if (slot < 0 || KxUserData::IsEquipCard(card->_id)) continue;
        // Only a strictly better grade counts, or two equal cards could trade places without end.
        // The album runs from the best grade down, so the first loose card that passes is the one
        // wanted.
        if (WorthOf(card) > WorthOf(worn[slot]) && EquipCard(*card, slot).IsAllowed())
            return std::pair(card, slot);
    }
    return {};
}

// One roll takes the dust of days.
bool WaitsForOptions(CardUserData& card) { return DiceFinger::WantsToRoll(CardDice(card), 1); }

struct Synergy {
    CardUserData* Card = nullptr;
    int Slot = 0;
};

// One that no other worn card has, on a card that a voucher can change.
Synergy FindLonelySynergy() {
    const std::vector<CardUserData*> worn = KxUserData::Mine().GetEquipCards();
    // The card that holds the type is counted too, so shared means at least two cards. A type held
    // twice by one card counts once.
    const auto isShared = [&](int type) {
        return std::ranges::count_if(worn, [=](const CardUserData* card) {
                   return card && Holds(card->_synergy, type);
               }) > 1;
    };
    for (CardUserData* card : worn) {
        for (int slot = 0; card && slot < std::ssize(card->_synergy); ++slot) {
            if (ChangeSynergy(*card, slot, eSynergyPay::Voucher).IsAllowed() &&
                !isShared(card->_synergy[slot]))
                return {card, slot};
        }
    }
    return {};
}

CardUserData* FindCardToRaise() {
    for (CardUserData* card : KxUserData::Mine().GetEquipCards()) {
        if (card && (TranscendCard(*card).IsAllowed() || WaitsForOptions(*card))) return card;
    }
    return nullptr;
}

void ChooseCard(const CardUserData* card) {
    // PopupCard takes a tap on the chosen card as putting it away, so the deck is brought back
    // before the cell is tapped.
    Finger::TryTap("btnDeck");
    Finger::Tap(Finger::Find<CellCard>([=](CellCard& cell) { return cell.Card() == card; }));
}

void RaiseCard(CardUserData& card) {
    ChooseCard(&card);
    if (!Finger::TryTap("btnUpgrade")) return;
    if (TranscendCard(card).IsAllowed() && Finger::TryTap("btnToTranscend")) {
        Finger::TryTap("btnTranscend");
        if (Finger::TopPopup() == ePopup::PopupCardTranscend) Finger::CloseTop();
    }
    if (WaitsForOptions(card)) DiceFinger::Roll(CardDice(card));
    Finger::CloseTop();
}

void ChangeLonelySynergies() {
    while (const CardUserData* card = FindLonelySynergy().Card) {
        ChooseCard(card);
        Finger::Tap("btnSynergy");
        // Each voucher changes the synergies, so card and slot are looked up anew. This loop stays
        // while the same card comes first; the outer one ends when no lonely synergy can be
        // changed.
        while (FindLonelySynergy().Card == card) {
            Finger::Tap(Format("SynergySlot[{0}]", FindLonelySynergy().Slot));
            Finger::Tap("btnVoucher");
        }
        while (Finger::TopPopup() != ePopup::PopupCard) Finger::CloseTop();
    }
}

// A precious card or a single one merges by hand, all others in one tap.
void MergeByHand() {
    std::vector<CardUserData*> cards = GetAlbum();
    std::erase_if(cards, [](CardUserData* card) { return MergeCard(*card).MostTimes() == 0; });
    const auto precious =
        std::ranges::find_if(cards, [](CardUserData* card) { return RowOf(*card).grade == "sss"; });
    // Three mergeable cards without an sss among them are left to btnMergeAll; one alone is merged
    // here, and an empty list returns too.
    if (precious == cards.end() && cards.size() != 1) return;
    ChooseCard(precious == cards.end() ? cards.front() : *precious);
    Finger::Tap("btnMerge");
    Finger::Tap("btnDoMerge");
    while (Finger::TopPopup() != ePopup::PopupCard) Finger::CloseTop();
}

void TendAlbum() {
    MergeByHand();
    Finger::TryTap("btnMergeAll");
    Finger::ClearTheWay();
    // SlotCount bounds the loop, and the search runs anew after each swap, as the next poorest
    // slot may be another.
    for (int i = 0; i < CardEquipList::SlotCount && FindBetterCard(); ++i) {
        const auto [card, slot] = *FindBetterCard();
        ChooseCard(card);
        Finger::Tap("btnEquip");
        // Slots count from 0 in code and from 1 in the button names: slot 3 is tapped as slot4.
        Finger::Tap("PopupCardEquip/slot" + ToText(slot + 1));
    }
    if (Finger::TryTap("btnReleaseAll")) Finger::Tap("btnRelease");
    Finger::ClearTheWay();
    // One card a visit; NeedsTending still finds another that waits.
    if (CardUserData* card = FindCardToRaise()) RaiseCard(*card);
    ChangeLonelySynergies();
}

bool NeedsTending() {
    return MergeAllCards().IsAllowed() || ReleaseCards().IsAllowed() || FindBetterCard() ||
           FindCardToRaise() || FindLonelySynergy().Card;
}

const bool hasCardErrand = Errands::Add({.Name = "cards",
                                         .Kind = eErrand::Spend,
                                         .Screen = ePopup::PopupCard,
                                         .Rest = 120,
                                         .IsDue = &NeedsTending,
                                         .Do = &TendAlbum});

}  // namespace
}  // namespace game
