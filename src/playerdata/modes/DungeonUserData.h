#pragma once

#include "Prelude.h"
#include "engine/base/BigInt.h"
#include "engine/base/DateTime.h"
#include "engine/data/RecordList.h"

namespace game {

enum class eStageType : int;

// The best result in one dungeon. It may outgrow any number type, so it is saved as text.
struct DungeonRecordData {
    SAVED(DungeonRecordData);
    FIELD(std::string, _dungeonType);
    FIELD(double, _recordValue) = 0;  // of old saves
    FIELD(std::string, _recordValueStr);
    FIELD(double, _recordValue2) = 0;  // the wave that the transcend dungeon's best run reached
    FIELD(int, _playCnt) = 0;

    void Init();  // reads the saved record
    const BigInt& GetRecordValue1() const { return _v1; }
    void SetRecordValue1(const BigInt& value);

private:
    BigInt _v1;
};

struct DungeonRecordDatas {
    using List = RecordList<DungeonRecordData, &DungeonRecordData::_dungeonType>;

    SAVED(DungeonRecordDatas);
    FIELD(List, _list);
};

// The records of the dungeons, and the daily tickets. These go to our own player.
struct DungeonUserData {
    SAVED(DungeonUserData);
    FIELD(std::string, _dayEndTime);
    FIELD(DungeonRecordDatas, _recordDatas);

    void Init();
    DungeonRecordData& GetDungeonRecordData(eStageType dungeon);

    // The midnight of the next refill. The first call refills, and so does one with the check
    // after that midnight.
    DateTime GetDungeonResetTime(bool isClearCheck);

    static void AddTicket();
    static void AddDayPVPTicket();
    static void AddDayPvpPetTicket();
    static void AddDayTranscendTicket();
};

namespace KxUserData {

DungeonRecordData& GetDungeonRecordData(eStageType dungeon);

}  // namespace KxUserData
}  // namespace game
