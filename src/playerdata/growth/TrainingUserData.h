#pragma once

#include "Prelude.h"
#include "playerdata/common/OwnedList.h"

namespace game {

struct TrainingUserData {
    SAVED(TrainingUserData);
    FIELD(int, _rNo) = 0;
    FIELD(int, _level) = 0;
};

// The trainings that the player has levelled at least once.
struct TrainingUserDatas {
    using List = OwnedList<TrainingUserData, &TrainingUserData::_rNo>;

    SAVED(TrainingUserDatas);
    FIELD(List, _list);

    TrainingUserData& GetTrainingUserData(int rNo) { return _list.Get(rNo); }
};

namespace KxUserData {

TrainingUserData& GetTraining(int rNo);
int GetTrainingLevel(int rNo);
void AddTrainingLevel(int rNo, int levels);  // the caller pays

}  // namespace KxUserData
}  // namespace game
