#pragma once

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

struct AwakeningCrystalUserData {
    SAVED(AwakeningCrystalUserData);
    FIELD(int, _id) = 0;
    FIELD(int, _level) = 0;
};

// The grade of awakening, and the stats that were bought with crystals.
struct AwakeningCrystalUserDatas {
    using List = RecordList<AwakeningCrystalUserData, &AwakeningCrystalUserData::_id>;

    SAVED(AwakeningCrystalUserDatas);
    FIELD(int, _awkGradeId) = 1;
    FIELD(List, _crystals);

    AwakeningCrystalUserData& GetCrystalUserData(int id) { return _crystals.Get(id); }
};

namespace KxUserData {

void AddAwakeningGrade();
AwakeningCrystalUserData& GetAwakeningCrystal(int id);
int GetCrystalLevel(int id);

}  // namespace KxUserData
}  // namespace game
