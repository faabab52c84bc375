/*
 * Keeps a player's cards: copies, synergies, stat lines and equip slots. A CardUserData pairs its
 * saved numbers with the table row for its star, while CardUserDatas holds the records and the
 * equip presets. The KxUserData functions work on our own player; AddCard and AddCardUpgradeMat
 * also notify the rest of the game. Init stores the owner, and until then ActivePreset resolves to
 * our own player's preset. A card that is merely looked up gets a record outside the saved list,
 * and AddCard enlists it with the first copy.
 */
#include "playerdata/collection/CardUserData.h"

#include <set>
#include "core/KxEventHandler.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/KxNoti.h"
#include "tables/collection/CardTables.h"

namespace game {

RECORD(CardUpgradeInfo);
RECORD(CardUserData);
RECORD(CardEquipList);
RECORD(CardUserDatas);

namespace {

constexpr int LastBasicLine = 2;  // the lines after it open one with each star

struct SynergyRange {
    int Low = 0, High = 0;

    int Roll() const { return Random::Range(Low, High + 1); }
};

SynergyRange SynergiesOf(int slot) {
    // The range is read off the first and last row, so the rows of a slot must be ordered by
    // synergy_type without gaps. A slot without rows gives 0 to 0.
    const auto& rows = KxSpecData::GetCardSynergysSlot(slot);
    if (rows.empty()) return {};
    return {rows.front()->synergy_type, rows.back()->synergy_type};
}

CardUpgradeInfo& UpgradeOf(CardUserData& card, int line) {
    // A list shorter than the line asked for grows here, so even reading a line can lengthen it. A
    // negative line makes at() throw.
    if (std::ssize(card._upgradeInfo) <= line) card._upgradeInfo.resize(line + 1);
    return card._upgradeInfo.at(line);
}

int GradeIdxOf(const CardUserData& card) {
    const CardSpecData* row = KxSpecData::GetCard(card._id);
    return row ? Utils::GetGradeToIdx(row->grade) : 0;
}

}  // namespace

const CardSpecData* CardUserData::GetCardSpecData(bool isCollection) {
    if (isCollection) return KxSpecData::GetCard(_id);
    const CardSpecData* row = KxSpecData::GetCard(_id, _star);
    // This getter also writes: an SSS card still at star 0 takes the star of its row, which later
    // star checks rely on.
    if (row && _star == 0 && row->grade == "sss") _star = row->star;
    return row;
}

bool CardUserData::IsHave() {
    const CardSpecData* row = GetCardSpecData();
    if (!row || row->star < 2) return _have > 0;
    // Steps back from the row reached to the first star's id: rNo 105 at star 3 gives 105 - 3 + 1
    // = 103. That record must be owned and have reached this star.
    const int firstId = row->rNo - row->star + 1;
    const CardUserData* first = firstId == _id ? this : KxUserData::GetCardList().Find(firstId);
    return first && first->_have > 0 && first->_star >= row->star;
}

std::string_view CardUserData::GetStatType(int line) {
    const CardSpecData* row = GetCardSpecData();
    return row && line >= 0 && line < LineCount ? row->GetStatLines()[line].Type : "";
}

void CardUserData::AddRandomSynergy() {
    const CardSpecData* row = GetCardSpecData();
    // Appends one value per slot, so it suits only a record whose list is still empty. Table slots
    // count from 1, list entries from 0.
    for (int slot = 1; row && slot <= row->synergy_slot_cnt; ++slot)
        _synergy.push_back(SynergiesOf(slot).Roll());
}

void CardUserData::ChangeSynergy(int slotIdx) {
    if (slotIdx < 0 || slotIdx >= std::ssize(_synergy)) return;
    const SynergyRange range = SynergiesOf(slotIdx + 1);
    // A range with a single value would keep the loop below rolling forever.
    if (range.High <= range.Low) return;
    const int before = _synergy[slotIdx];
    while (_synergy[slotIdx] == before) _synergy[slotIdx] = range.Roll();
}

void CardUserData::Transcend() { AddTo(_transcendStar, 1); }

CardTranscendInfo CardUserData::GetTranscendInfo() const {
    return KxSpecData::GetCardTranscendInfo(_transcendStar);
}

CardUpgradeResult CardUserData::ModifyRandomUpgradeAndResult(int line) {
    const CardUpgradeResult result = KxSpecData::GetRandomCardUpgradeResultInfo();
    // A result without a grade leaves the line as it was.
    if (result.Grade) {
        CardUpgradeInfo& upgrade = UpgradeOf(*this, line);
        upgrade._grade = *result.Grade;
        upgrade._level = result.Level;
    }
    return result;
}

double CardUserData::GetTranscendUpgradeStatPer(int line) {
    const CardUpgradeInfo& upgrade = UpgradeOf(*this, line);
    return upgrade._level == 0 ? 0
                               : KxSpecData::GetCardUpgradeStatPer(upgrade._grade, upgrade._level);
}

int CardUserData::GetLockUpgradeInfoCnt() const {
    return static_cast<int>(std::ranges::count(_upgradeInfo, 1, &CardUpgradeInfo::_isLock));
}

int CardUserData::GetCanUpgradeLength(int addedStars) const {
    const int stars = addedStars + _transcendStar;
    // One star opens three lines, and each further star one more: 3 stars give 3 + 2 = 5.
    return stars == 0 ? 0 : stars + LastBasicLine;
}

CardLineLock CardUserData::GetTranscendLockInfo(int line) const {
    if (line <= LastBasicLine && _star >= 0) return {1, false};
    return {line - 1, _star < line - 1};
}

CardLineLock CardUserData::GetTranscendUpgradeLockInfo(int line) const {
    const int need = line <= LastBasicLine ? 1 : line - 1;
    return {need, _transcendStar < need};
}

void CardUserDatas::Init(const UserDataEntity& owner) {
    _userDataEntity = &owner;
    std::set<int> seen;
    // insert reports false for an id already met, so repeated records of a card are dropped.
    _list.RemoveIf([&](const CardUserData& card) { return !seen.insert(card._id).second; });
}

CardUserData& CardUserDatas::GetCardUserData(int id) {
    // The draw happens once, when the record is made. A card looked at before it is owned keeps
    // those synergies when it is enlisted.
    return _list.Get(id, [this](CardUserData& added) {
        if (!_list.IsSealed()) added.AddRandomSynergy();  // looking at an opponent draws nothing
    });
}

CardEquipList& CardUserDatas::GetEqIdxList(int presetIdx) {
    const int preset = ResolvePreset(presetIdx, _userDataEntity);
    CardEquipList& slots = _presetList.Get(preset, [&](CardEquipList& added) {
        // Preset 0 takes over the old list that was in use: _presetIdx 2 copies _eqList[1]. Get
        // sets the copy's own index afterwards.
        if (preset == 0 && _presetIdx >= 1 && _presetIdx <= std::ssize(_eqList))
            added = _eqList[_presetIdx - 1];
    });
    // Guarantees six entries to callers that index by slot; added ones are 0, which means empty.
    slots._list.resize(CardEquipList::SlotCount);
    return slots;
}

void CardUserDatas::EquipCard(int id, int presetIdx, int slot) {
    std::vector<int>& slots = GetEqIdxList(presetIdx)._list;
    // Clearing the card's old slot first keeps it in one slot at most; done after the write, it
    // would wipe the new slot too. Slot 3 is entry 2.
    std::ranges::replace(slots, id, 0);
    if (slot >= 1 && slot <= CardEquipList::SlotCount) slots[slot - 1] = id;
}

std::vector<CardUserData*> CardUserDatas::GetEquipCards(int presetIdx) {
    std::vector<CardUserData*> cards;
    for (int id : GetEqIdxList(presetIdx)._list)
        cards.push_back(id == 0 ? nullptr : &GetCardUserData(id));
    return cards;
}

int CardUserDatas::GetTotalMasterExp() {
    int total = 0;
    for (CardUserData& card : _list) {
        const CardSpecData* row = card.GetCardSpecData();
        if (!row || card._have <= 0) continue;
        // Relies on GetCardSpecData above having filled in the star. An SSS card at star 3 with 2
        // transcend stars counts 5, a card of another grade 1.
        AddTo(total, row->grade == "sss" ? std::int64_t{card._star} + card._transcendStar : 1);
    }
    return total;
}

void CardUserDatas::SortingGrade() {
    _list.Sort(
        [](const CardUserData& a, const CardUserData& b) { return GradeIdxOf(a) < GradeIdxOf(b); });
}

CardUserData& KxUserData::AddCard(int id, int count, bool isCollectionCheck) {
    CardUserData& card = GetCard(id);
    // Must be read before _have changes. Adding 3 of a new card leaves 2 spare copies, since one
    // becomes the card itself.
    const bool isNew = count > 0 && card._have == 0;
    AddCopies(card._cnt, count, isNew);
    if (isNew) {
        card._have = 1;
        // Enlisting comes before the calls below, so that whatever they run finds the card in the
        // list. The reference stays valid because records keep their address.
        GetCardList().Enlist(id);
        TitleUserData::RegisterCardHaveGradeCount();
        KxNoti::Check(eNoti::CardNewNoti, id);
    }
    if (isNew || isCollectionCheck)
        KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::card));
    KxEventHandler::CallAddCard();
    Wallet::Changed(eItemType::card)();
    return card;
}

CardUserData& KxUserData::GetCard(int id) { return Mine().Card().GetCardUserData(id); }

CardUserDatas::List& KxUserData::GetCardList() { return Mine().Card()._list; }

void KxUserData::CardListSorting() { Mine().Card().SortingGrade(); }

void KxUserData::SetEquipCard(int id, int presetIdx, int slot) {
    Mine().Card().EquipCard(id, presetIdx, slot);
}

bool KxUserData::IsEquipCard(int id, int presetIdx) {
    // Id 0 marks an empty slot and would otherwise count as equipped.
    return id != 0 && Holds(Mine().Card().GetEqIdxList(presetIdx)._list, id);
}

int KxUserData::GetEquipCardIdx(const CardUserData& card, int presetIdx) {
    const std::vector<int>& slots = Mine().Card().GetEqIdxList(presetIdx)._list;
    const auto slot = std::ranges::find(slots, card._id);
    return slot == slots.end() ? -1 : static_cast<int>(slot - slots.begin());
}

void KxUserData::AddCardUpgradeMat(double count) {
    AddTo(Mine().Currency()._cardUpgradeMat, count);
    Wallet::Changed(eItemType::card_upgrade_mat)();
}

double KxUserData::GetCardUpgradeMat() { return Mine().Currency()._cardUpgradeMat; }

}  // namespace game
