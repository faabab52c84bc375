#pragma once

#include <list>

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

enum class ePassType : int;

enum class ePassRewardType { free, paid };

struct PassPaidUserData {
    SAVED(PassPaidUserData);
    FIELD(ePassType, _type) = {};
    FIELD(int, _id) = 0;
};

// Which of the two rewards of one step were taken.
struct PassRewardUserData {
    SAVED(PassRewardUserData);
    FIELD(ePassType, _type) = {};
    FIELD(int, _id) = 0;
    FIELD(int, _idx) = 0;
    FIELD(int, _free) = 0;
    FIELD(int, _pass) = 0;
};

struct PassUserData {
    SAVED(PassUserData);
    FIELD(std::list<PassPaidUserData>, _paidList);
    FIELD(std::list<PassRewardUserData>, _rewardList);
    FIELD(std::vector<int>, _newUserMissionRewarded);

    void SetPaid(ePassType type, int id);
    PassPaidUserData* GetPaid(ePassType type, int id);
    void SetReward(ePassType type, int id, int step, ePassRewardType reward);
    PassRewardUserData* GetReward(ePassType type, int id, int step);

private:
    RecordPlaces<int> _places;  // of the rewards; complete when it counts as many as there are
};

namespace KxUserData {

PassUserData& GetPassUserData();

void SetNewUserMissionReward(int rNo);
bool IsNewUserMissionRewarded(int rNo);
const std::vector<int>& GetNewUserMissionRewards();
bool IsNewUserMissionAllRewarded();

}  // namespace KxUserData
}  // namespace game
