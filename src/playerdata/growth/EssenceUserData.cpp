/*
 * Creates, stores, sorts and removes the essences in the player's wing inventory. Both forms of
 * CreateEssence choose a table row and pass it to Create, which sets the first level, draws the
 * options and hands the result to AddEssence for its number. From then on an essence is known by
 * that number, and removal takes it off its wing before the entry goes. Whatever adds an essence
 * must first find room, and a null result means that nothing was added.
 */
#include "playerdata/growth/EssenceUserData.h"

#include <tuple>
#include "core/KxEventHandler.h"
#include "core/enums/Grade.h"
#include "core/online/GameLogs.h"
#include "core/rewards/RewardData.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/growth/WingUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/Orders.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/collection/EssenceTables.h"
#include "tables/live/ShopTables.h"

namespace game {

RECORD(EssenceDiceOptionUserData);
RECORD(EssenceUserData);

namespace {

constexpr double RefusedPurchaseSeconds = 1.5;
// Options listed under this line number may appear on any line of an essence.
constexpr int AnyLine = 0;
constexpr int NoLevelsLog = 131;

EssenceList& Inventory() { return KxUserData::Mine().Wing()._essenceInvenList; }

bool HasRoomFor(double count) {
    // Filling the last place is allowed: with a size of 100, 98 essences leave room for 2 but not
    // for 3.
    return static_cast<double>(Inventory().size()) + count <= Utils::GetWingEssenceInventorySize();
}

bool RefuseIfFull() {
    // True means that there is no room and that the player has been told, so callers just return.
    if (HasRoomFor(1)) return false;
    KxUi::ShowAlert(ToLocalizedString("essence_max_inven_desc"));
    return true;
}

std::optional<int> GradeOf(const EssenceUserData& essence) {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    return row ? NamesOf<eGrade>().Find(row->grade) : std::nullopt;
}

EssenceUserData* Create(const WingEssenceSpecData& row) {
    EssenceUserData essence;
    essence._essenceId = row.essence_id;
    essence._essenceLv = KxSpecData::GetEssenceGradeToFirstLevel(row.group_item_type, row.grade);
    // A negative level means that the tables have none for this group and grade. Stopping here
    // keeps such an essence out of the inventory.
    if (essence._essenceLv < 0) {
        Utils::BugLog(Format("The essence {0} has no levels", row.essence_id), NoLevelsLog);
        return nullptr;
    }
    KxUserData::AddEssenceDiceOption(essence);
    return KxUserData::AddEssence(std::move(essence));
}

void Remove(int rNo) {
    // Both calls get only the number, so they run while the entry can still be found by it.
    KxUserData::UnequipEssence(rNo);
    KxNoti::Check(eNoti::RemoveEssenceNoti, rNo);
    Inventory().RemoveIf([&](const EssenceUserData& essence) { return essence._rNo == rNo; });
}

// What is smaller comes first. Those of one wing stay in the order that they have.
auto SortKey(const EssenceUserData& essence) {
    const std::optional<int> grade = GradeOf(essence);
    const bool isLoose = essence._equipWingId == 0;
    // Negated values put the higher grade first, then the higher level: in the same grade, level
    // 10 gives -10 and precedes level 3 with -3. Worn essences all get the same zeros, so that
    // nothing below the wing id separates them.
    const auto worth = isLoose ? std::tuple(-grade.value_or(0), -std::int64_t{essence._essenceLv},
                                            essence._essenceId, essence._rNo)
                               : std::tuple(0, std::int64_t{0}, 0, 0);
    // False sorts before true. So known grades come first, then appraised, worn and locked
    // essences, each test deciding only where those before it are equal.
    return std::tuple(!grade, essence._isAppraise == 0, isLoose, !essence.IsLock(),
                      essence._equipWingId, worth);
}

}  // namespace

void EssenceDiceOptionUserData::SetEssenceDiceOption(std::string stat, int step) {
    _statName = std::move(stat);
    _unitStep = step;
}

const WingEssenceDiceOptionSpecData* EssenceDiceOptionUserData::GetDiceOptionSpecData(
    std::string_view grade) const {
    return KxSpecData::GetWingEssenceDiceOption(grade, _statName);
}

double EssenceDiceOptionUserData::GetStatValue(std::string_view grade) const {
    const WingEssenceDiceOptionSpecData* option = GetDiceOptionSpecData(grade);
    return option ? option->GetValue(_unitStep) : 0;
}

const WingEssenceSpecData* EssenceUserData::GetWingEssenceSpecData() const {
    return KxSpecData::GetEssence(_essenceId);
}

std::vector<const WingEssenceDiceOptionSpecData*> EssenceUserData::GetFreeOptions(int line) const {
    const WingEssenceSpecData* row = GetWingEssenceSpecData();
    if (!row) return {};
    std::vector<const WingEssenceDiceOptionSpecData*> options;
    // Lines count from 1. Passing 0 would collect the options for any line twice.
    for (const int shownOn : {AnyLine, line}) {
        for (const auto* option :
             KxSpecData::GetWingEssenceDiceOptions(row->grade, row->dice_option_id, shownOn)) {
            // A stat that the essence already has is left out, so no draw can give it twice.
            if (!FindBy(_optionList, &EssenceDiceOptionUserData::_statName, option->stat))
                options.push_back(option);
        }
    }
    return options;
}

void KxUserData::AddEssencePiece(double count) {
    AddTo(Mine().Wing()._essencePiece, count);
    KxEventHandler::CallEssencePieceCurrencyRefresh();
}

double KxUserData::GetEssencePiece() { return Mine().Wing()._essencePiece; }

EssenceUserData* KxUserData::CreateEssence(eItemType group, std::string_view grade) {
    if (RefuseIfFull()) return nullptr;
    std::vector<const WingEssenceSpecData*> kinds = KxSpecData::GetGradeEssenceList(grade);
    std::erase_if(kinds, [&](const auto* row) { return row->group_item_type != group; });
    return kinds.empty() ? nullptr : Create(*Random::Pick(kinds));
}

EssenceUserData* KxUserData::CreateEssence(int essenceId) {
    if (RefuseIfFull()) return nullptr;
    const WingEssenceSpecData* row = KxSpecData::GetEssence(essenceId);
    return row ? Create(*row) : nullptr;
}

EssenceUserData* KxUserData::AddEssence(EssenceUserData essence) {
    // Tested again here, since AddEssence can also be called without CreateEssence.
    if (RefuseIfFull()) return nullptr;
    EssenceUserData& added = Inventory().emplace_back() = std::move(essence);
    // The counter gives the number and then moves on: at 41 the essence becomes 41 and the next
    // one 42. Remove does not lower it, so a number is not given out again.
    added._rNo = Mine().Wing()._getEssenceCnt;
    AddTo(Mine().Wing()._getEssenceCnt, 1);
    if (const std::optional<int> grade = GradeOf(added)) {
        TitleUserData::RegisterWingEssenceHaveGradeCount(static_cast<eGrade>(*grade), 1);
    }
    KxNoti::Check(eNoti::AddEssenceNoti, added._rNo);
    return &added;
}

void KxUserData::AddEssenceDiceOption(EssenceUserData& essence) {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    while (row && essence._optionList.size() < row->sub_option_slot_count) {
        const auto options =
            essence.GetFreeOptions(static_cast<int>(essence._optionList.size()) + 1);
        // Without this the loop would never end, as the list could no longer grow. The essence
        // then keeps fewer lines than it has slots.
        if (options.empty()) return;
        const WingEssenceDiceOptionSpecData* option = Random::Pick(options);
        essence._optionList.emplace_back().SetEssenceDiceOption(
            option->stat, Random::Range(0, option->unit_step));
    }
}

// The next id is the same essence in the next grade.
void KxUserData::UpgradeEssenceUserData(EssenceUserData& essence) {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    // SSS is stopped by name, because the id after it may exist without being a higher grade of
    // this essence.
    if (!row || EqualsIgnoreCase(row->grade, "SSS") || !KxSpecData::GetEssence(row->essence_id + 1))
        return;
    ++essence._essenceId;
    // Has to follow the new id, since the slot count and the options are read from the row of the
    // new grade. Older options keep their step, and the level stays the same.
    AddEssenceDiceOption(essence);
}

void KxUserData::ChangeEssenceDiceOption(EssenceUserData& essence, int changeIdx, int line,
                                         std::string stat, int step) {
    if (line < 1 || line > std::ssize(essence._optionList)) return;
    EssenceDiceOptionUserData& option = essence._optionList[line - 1];
    option.SetEssenceDiceOption(std::move(stat), step);
    option._optionChanged = changeIdx;
}

EssenceUserData* KxUserData::GetInvenEssence(int rNo) {
    return Mine().Wing().FindEssence(rNo).get();
}

std::vector<EssenceUserData*> KxUserData::GetInvenEssenceList(bool isAll) {
    std::vector<EssenceUserData*> essences;
    for (EssenceUserData& essence : Inventory()) {
        // Spare means unlocked, appraised and on no wing. With isAll the test is skipped.
        const bool isSpare =
            !essence.IsLock() && essence._isAppraise != 0 && essence._equipWingId == 0;
        // These pointers lead to the stored entries. Sorting moves only the shared pointers to
        // them, but removing an essence can leave its pointer dangling.
        if (isAll || isSpare) essences.push_back(&essence);
    }
    return essences;
}

// Only the number is passed on, because the reference may be dead once the entry is removed.
void KxUserData::RemoveEssence(EssenceUserData& essence) { Remove(essence._rNo); }

void KxUserData::RemoveEssenceList(const std::vector<EssenceUserData*>& essences) {
    // Read first: one that is named twice would be gone the second time.
    std::vector<int> rNos;
    for (const EssenceUserData* essence : essences) rNos.push_back(essence->_rNo);
    for (int rNo : rNos) {
        Remove(rNo);
        KxNoti::Check(eNoti::RemoveWingEssenceAppraiseNoti, rNo);
    }
}

void KxUserData::SortWingEssence() {
    // A multimap keeps equal keys in the order of insertion, which is what preserves the order
    // within one wing. Its shared pointers also keep the essences alive while the inventory is
    // cleared and refilled.
    std::multimap<decltype(SortKey({})), std::shared_ptr<EssenceUserData>> sorted;
    for (const auto& essence : Inventory().Entries) sorted.emplace(SortKey(*essence), essence);
    Inventory().clear();
    for (const auto& [key, essence] : sorted) Inventory().Entries.push_back(essence);
}

bool KxUserData::HasRoomForEssences(const std::vector<RewardData>& rewards) {
    double count = 0;
    for (const RewardData& reward : rewards) {
        const eItemType kind = reward._eItemType;
        if (kind == eItemType::essence || kind == eItemType::light_essence ||
            kind == eItemType::colorful_essence) {
            count += reward._cnt;
        }
    }
    // Rewards without essences pass even when the inventory is full. With 99 of 100 places taken,
    // 1 essence and 2 light essences make 99 + 3 = 102 and are refused.
    return count == 0 || HasRoomFor(count);
}

bool KxUserData::CanBuyWingEssence(std::string_view productKey) {
    const ShopSpecData* product = KxSpecData::GetShop(productKey);
    // True says only that space does not stand in the way, so an unknown product passes as well.
    if (!product || HasRoomForEssences(product->GetRewardDatas())) return true;
    KxUi::ShowAlert(ToLocalizedString("wing_essence_purchase_fail_by_inventory"),
                    RefusedPurchaseSeconds);
    return false;
}

}  // namespace game
