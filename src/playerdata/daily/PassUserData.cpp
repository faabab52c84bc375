/*
 * Records which passes were paid for and which step rewards and new user missions were taken, and
 * answers questions about them. SetReward and GetReward share an index of pointers into
 * `_rewardList`, which GetReward rebuilds when the counts differ.
 */
#include "playerdata/daily/PassUserData.h"

#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Search.h"
#include "tables/live/PassTables.h"

namespace game {

RECORD(PassPaidUserData);
RECORD(PassRewardUserData);
RECORD(PassUserData);

void PassUserData::SetPaid(ePassType type, int id) {
    _paidList.push_back({._type = type, ._id = id});
}

PassPaidUserData* PassUserData::GetPaid(ePassType type, int id) {
    return FindIf(_paidList,
                  [&](const auto& paid) { return paid._type == type && paid._id == id; });
}

void PassUserData::SetReward(ePassType type, int id, int step, ePassRewardType reward) {
    PassRewardUserData* taken = GetReward(type, id, step);
    if (!taken) {
        // The new record makes the list longer than the index, so the next GetReward rebuilds it
        // and no place has to be added here.
        _rewardList.push_back({._type = type, ._id = id, ._idx = step});
        taken = &_rewardList.back();
    }
    (reward == ePassRewardType::free ? taken->_free : taken->_pass) = 1;
}

// The red dots ask for every step of every pass.
PassRewardUserData* PassUserData::GetReward(ePassType type, int id, int step) {
    constexpr int MostOfOne = 1000;  // passes of a type, and steps of a pass
    const auto keyOf = [](ePassType ofType, int ofPass, int ofStep) {
        // Type 2, pass 3, step 4 gives 2003004. A pass or step number of 1000 or more would run
        // into the keys of its neighbour.
        return (static_cast<int>(ofType) * MostOfOne + ofPass) * MostOfOne + ofStep;
    };
    if (_places.Count() != _rewardList.size()) {
        _places.Clear();
        // The pointers survive later additions because a std::list does not move its elements.
        for (PassRewardUserData& taken : _rewardList)
            _places.Add(keyOf(taken._type, taken._id, taken._idx), &taken);
    }
    return static_cast<PassRewardUserData*>(_places.Find(keyOf(type, id, step)));
}

PassUserData& KxUserData::GetPassUserData() { return Mine().Pass(); }

void KxUserData::SetNewUserMissionReward(int rNo) {
    Mine().Pass()._newUserMissionRewarded.push_back(rNo);
}

bool KxUserData::IsNewUserMissionRewarded(int rNo) {
    return Holds(GetNewUserMissionRewards(), rNo);
}

const std::vector<int>& KxUserData::GetNewUserMissionRewards() {
    return Mine().Pass()._newUserMissionRewarded;
}

bool KxUserData::IsNewUserMissionAllRewarded() {
    const std::vector<PassSteps>& passes = KxSpecData::GetPassList(ePassType::new_user_mission);
    // Only the number of entries is compared, so a mission must not be recorded twice. Without a
    // pass in the table the answer is no.
    return !passes.empty() && GetNewUserMissionRewards().size() >= passes.front().size();
}

}  // namespace game
