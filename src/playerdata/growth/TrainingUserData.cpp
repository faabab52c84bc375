#include "playerdata/growth/TrainingUserData.h"

#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"

namespace game {

RECORD(TrainingUserData);
RECORD(TrainingUserDatas);

TrainingUserData& KxUserData::GetTraining(int rNo) {
    return Mine().Training().GetTrainingUserData(rNo);
}

int KxUserData::GetTrainingLevel(int rNo) { return GetTraining(rNo)._level; }

void KxUserData::AddTrainingLevel(int rNo, int levels) {
    AddTo(Mine().Training()._list.GetEnlisted(rNo)._level, levels);
}

}  // namespace game
