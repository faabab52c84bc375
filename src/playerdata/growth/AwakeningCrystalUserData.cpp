/*
 * Raises the awakening grade one step at a time and gives access to the bought stats by id.
 * GetAwakeningCrystal returns the saved record itself, so writing to it changes the save.
 */
#include "playerdata/growth/AwakeningCrystalUserData.h"

#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/TitleUserData.h"

namespace game {

RECORD(AwakeningCrystalUserData);
RECORD(AwakeningCrystalUserDatas);

void KxUserData::AddAwakeningGrade() {
    AddTo(Mine().Crystal()._awkGradeId, 1);
    TitleUserData::RegisterAwakeningGrade();
}

AwakeningCrystalUserData& KxUserData::GetAwakeningCrystal(int id) {
    return Mine().Crystal().GetCrystalUserData(id);
}

int KxUserData::GetCrystalLevel(int id) { return GetAwakeningCrystal(id)._level; }

}  // namespace game
