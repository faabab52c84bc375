/*
 * Keeps the wheel's wait and free turns in the player's data and the summon counters in the
 * profile, and asks for a new check of the red dots after several of the changes. The lists
 * indexed by summon type are reached through EntryOf, while experience, levels and summon rewards
 * are passed on to the profile.
 */
#include "playerdata/daily/SpinAndSummon.h"

#include "core/enums/ShopEnums.h"
#include "core/enums/SummonType.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Counters.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"

namespace game {

namespace {

constexpr int DefaultSpinSeconds = 300;

// Makes the list long enough for the type first, so a save with fewer types can be read: type 4 on
// a list of 2 gives 5 entries, the new ones 0. Even a getter may thus lengthen the list, and the
// reference holds only until the list grows again.
int& EntryOf(std::vector<int>& bySummonType, eSummonType type) {
    const auto index = static_cast<std::size_t>(type);
    if (bySummonType.size() <= index) bySummonType.resize(index + 1);
    return bySummonType[index];
}

}  // namespace

void KxUserData::ResetFreeSpinCoolTime() {
    Mine().Data()._freeSpinCoolTime =
        KxSpecData::GetOptionInt("spin_free_delay_sec", DefaultSpinSeconds);
    KxNoti::Check(eNoti::CheckSpinNoti);
}

void KxUserData::AddFreeSpinCoolTime(int seconds) {
    int& coolTime = Mine().Data()._freeSpinCoolTime;
    // Negative seconds count the wait down. A result below 0, such as 3 left and -5 added, is put
    // back to 0 before the dot is checked.
    AddTo(coolTime, seconds);
    if (coolTime >= 0) return;
    coolTime = 0;
    KxNoti::Check(eNoti::CheckSpinNoti);
}

int KxUserData::GetFreeSpinCoolTime() { return Mine().Data()._freeSpinCoolTime; }

void KxUserData::AddFreeSpinCnt(int count) {
    AddTo(Mine().Data()._freeSpinMaxCnt, count);
    KxNoti::Check(eNoti::CheckSpinNoti);
}

int KxUserData::GetFreeSpinMaxCnt() { return Mine().Data()._freeSpinMaxCnt; }

void KxUserData::AddSummonCount(int count) {
    AddTo(Mine().Profile()._summonCount, count);
    KxNoti::Check(eNoti::CheckPassNoti, static_cast<int>(ePassType::summon));
}

int KxUserData::GetSummonCount() { return Mine().Profile()._summonCount; }

bool KxUserData::GetFirstSummon(eSummonType type) {
    // These two count as already made and do not touch the list.
    if (type == eSummonType::altar || type == eSummonType::pet_char) return true;
    return EntryOf(Mine().Profile()._firstSummon, type) == 1;
}

void KxUserData::SetFirstSummon(eSummonType type) {
    EntryOf(Mine().Profile()._firstSummon, type) = 1;
}

void KxUserData::AddSummonAdsCnt(eSummonType type, int count) {
    AddTo(EntryOf(Mine().Profile()._summonFreeAdsCnt, type), count);
    KxNoti::Check(eNoti::CheckShopFreeNoti);
}

int KxUserData::GetSummonAdsCnt(eSummonType type) {
    return EntryOf(Mine().Profile()._summonFreeAdsCnt, type);
}

void KxUserData::AddSummonExp(eSummonType type, int exp) {
    Mine().Profile().AddSuumonExp(type, exp);
}

int KxUserData::GetSummonLevel(eSummonType type) { return Mine().Profile().GetSummonLevel(type); }

std::string KxUserData::GetSummonExpText(eSummonType type) {
    return Mine().Profile().GetSummonExpText(type);
}

float KxUserData::GetSummonExpPer(eSummonType type) {
    return Mine().Profile().GetSummonExpPer(type);
}

void KxUserData::SetSummonReward(eSummonType type, int summonRewardId) {
    Mine().Profile().SetSummonReward(type, summonRewardId);
}

int KxUserData::GetSummonRewardedCnt(eSummonType type, int summonRewardId) {
    return Mine().Profile().GetSummonRewardedCnt(type, summonRewardId);
}

}  // namespace game
