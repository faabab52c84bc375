/*
 * Holds the rules for wearing cards and for merging copies into better ones. An action's Obstacle
 * gives an empty text when it may go ahead, otherwise Silent or the key of a message; Do does not
 * ask it again before it changes the player's data. MergeAllCards builds on MergeCard, paying and
 * yielding card by card, and sorts the list and tells the screens once at the end. Two rules at
 * the bottom light the dots for cards that can merge or are new.
 */
#include "collection/cards/CardActions.h"

#include "core/rules/PlayRules.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Screen.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {

const CardSpecData& RowOf(CardUserData& card) {
    const CardSpecData* row = card.GetCardSpecData();
    if (!row) throw DataError("There is no card " + ToText(card._id));
    return *row;
}

std::vector<CardUserData*> GetAlbum() {
    // Worn cards come first, in the order of their slots; the others share the place SlotCount and
    // go by grade, highest index first. The sort is stable, so equals keep the order of the list.
    std::vector<std::pair<std::pair<int, int>, CardUserData*>> keyed;
    for (CardUserData& card : KxUserData::GetCardList()) {
        const CardSpecData* row = card.GetCardSpecData();
        if (!row) continue;
        const int slot = KxUserData::GetEquipCardIdx(card);
        const int place = slot >= 0 ? slot : CardEquipList::SlotCount;
        keyed.push_back({{place, -Utils::GetGradeToIdx(row->grade)}, &card});
    }
    std::ranges::stable_sort(keyed, {}, [](const auto& entry) { return entry.first; });
    std::vector<CardUserData*> cards;
    for (const auto& [key, card] : keyed) cards.push_back(card);
    return cards;
}

bool IsCardSlotLocked(int slot) {
    using enum eButtonUnlockType;
    constexpr eButtonUnlockType Locks[] = {card_slot_1, card_slot_2, card_slot_3,
                                           card_slot_4, card_slot_5, card_slot_6};
    // The range is tested first, so Locks is not read outside 0 to 5; a slot 6 counts as locked.
    return slot < 0 || slot >= std::ssize(Locks) || Utils::IsContentLock(Locks[slot]);
}

void TellOfCardChange() {
    KxEventHandler::CallCardStatsRefresh();
    KxEventHandler::CallPopupCardRefresh();
}

// A card can only take the place of the worn one of its own kind.
std::string_view EquipCard::Obstacle() const {
    if (!_card.IsHave() || IsCardSlotLocked(_slot)) return Silent;
    const auto isSameKind = [&](CardUserData* worn) {
        const CardSpecData* row = worn ? worn->GetCardSpecData() : nullptr;
        return row && row->card_type == RowOf(_card).card_type;
    };
    const std::vector<CardUserData*> worn = KxUserData::Mine().GetEquipCards();
    // With kind 4 worn in slot 2, a card of kind 4 may go to slot 2 but not to slot 0. The return
    // above has already ruled out a negative slot or one too high.
    const bool isTwice = std::ranges::any_of(worn, isSameKind) && !isSameKind(worn[_slot]);
    return isTwice ? "same_card_eq_desc" : "";
}

void EquipCard::Do() {
    // SetEquipCard counts slots from 1; -1 takes the card off.
    KxUserData::SetEquipCard(_card._id, ActivePreset, _slot + 1);
    KxUserData::AddMission(eMissionCondition::card_equip, 1);
    TellOfCardChange();
}

void UnEquipCard(const CardUserData& card) {
    KxUserData::SetEquipCard(card._id, ActivePreset, -1);
    KxUserData::SaveData();
    TellOfCardChange();
}

MergeCard::MergeCard(CardUserData& card, int times) : _card(card), _times(times) {
    // Each star leads to another row, which has its own price, so stars are gained one at a time.
    if (GainsStar()) _times = std::min(times, 1);
}

int MergeCard::MostTimes() const {
    if (!MergeCard(_card).Obstacle().empty()) return 0;
    // Obstacle has ruled out a divisor of 0 or less. With 11 copies at 4 each this gives 2, and 3
    // are left over.
    const int times = _card._cnt / RowOf(_card).need_upgrade_count;
    return GainsStar() ? std::min(times, 1) : times;
}

std::string_view MergeCard::Obstacle() const {
    const CardSpecData& row = RowOf(_card);
    const CardSpecData* next = GainsStar() ? KxSpecData::GetCard(_card._id, row.star + 1)
                                           : KxSpecData::GetCard(row.rNo + 1);
    if (row.need_upgrade_count <= 0 || row.star >= TopCardStar || !next) return "card_merge_end";
    return _times > 0 ? "" : Silent;
}

std::vector<Price> MergeCard::Prices() const {
    return {{eItemType::card, static_cast<double>(Copies()), _card._id}};
}

// Paying, sorting and telling are left to the caller, so that MergeAllCards can call this many
// times over. The star goes up before AddCard, whose count of 0 adds no copies.
CardUserData& MergeCard::Yield() {
    if (!GainsStar()) return KxUserData::AddCard(RowOf(_card).rNo + 1, _times);
    ++_card._star;
    return KxUserData::AddCard(_card._id, 0, true);  // its dots and collections follow the star
}

void MergeCard::Do() {
    Yield();
    KxUserData::CardListSorting();
    TellOfCardChange();
}

std::string_view MergeAllCards::Obstacle() const {
    const auto canMerge = [](CardUserData& card) {
        return card.GetCardSpecData() && MergeCard(card).MostTimes() > 0;
    };
    return std::ranges::any_of(KxUserData::GetCardList(), canMerge) ? "" : Silent;
}

// The list grows meanwhile, and its new cards may merge in their turn.
void MergeAllCards::Do() {
    _results.clear();
    CardUserDatas::List& cards = KxUserData::GetCardList();
    // Going by index and asking the size each round also reaches cards appended by Yield. The
    // reference to the card and the pointers in _results are used after that growth, so the list
    // must not move its elements.
    for (std::ptrdiff_t i = 0; i < std::ssize(cards); ++i) {
        CardUserData& card = *std::next(cards.begin(), i);
        if (!card.GetCardSpecData()) continue;
        while (const int times = MergeCard(card).MostTimes()) {
            MergeCard merge(card, times);
            if (!Wallet::Pay(merge.Prices())) break;
            const int kind = RowOf(card).card_type;
            // One result for each kind, overwritten by later merges: 9 copies at 3 each yield 3 of
            // the next card, and if those are of the same kind and merge at 3 each too, the entry
            // ends with a count of 1.
            const auto earlier = std::ranges::find(_results, kind, [](const RewardData& result) {
                return RowOf(*result._cardUserData).card_type;
            });
            RewardData& result = earlier != _results.end() ? *earlier : _results.emplace_back();
            result._eItemType = eItemType::card;
            result._cardUserData = &merge.Yield();
            result._id = result._cardUserData->_id;
            result._cnt = times;
        }
    }
    KxUserData::CardListSorting();
    TellOfCardChange();
}

static void CheckMergeDots(int) {
    // A card without a row has its dot cleared before MostTimes is asked, which would throw for
    // it.
    for (CardUserData& card : KxUserData::GetCardList()) {
        KxNoti::Set("tab_card/cell_level_up" + ToText(card._id),
                    card.GetCardSpecData() && MergeCard(card).MostTimes() > 0);
    }
}

static void LightNewCardDot(int cardId) { KxNoti::SetNoti("tab_card/cell_new" + ToText(cardId)); }

// Initialising this constant registers the rules, so nothing has to call for it; the second is
// added only if the first returns true.
static const bool haveCardRules =
    KxNoti::AddRule(eNoti::CardAddNoti, &CheckMergeDots, {.Currencies = {eItemType::card}}) &&
    KxNoti::AddRule(eNoti::CardNewNoti, &LightNewCardDot, {.TellsNew = true});

}  // namespace game
