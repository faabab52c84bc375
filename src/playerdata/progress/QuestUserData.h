#pragma once

#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "playerdata/common/OwnedList.h"

namespace game {

enum class eQuestCondiType : int;
enum class eQuestType : int;

struct QuestValueData {
    SAVED(QuestValueData);
    FIELD(int, id) = 0;
    FIELD(int, cnt) = 0;
    FIELD(int, clearCnt) = 0;  // how often the reward was taken
};

struct QuestValueDatas {
    using List = OwnedList<QuestValueData, &QuestValueData::id>;

    SAVED(QuestValueDatas);
    FIELD(List, _questList);

    QuestValueData& GetQuestValueData(int id);
    QuestValueData& AddQuestValue(int id, int add);
    QuestValueData& SetQuestValue(int id, int value);
    void ClearQuest(int id, int target);  // the surplus stays
};

// The progress of all quests, and when their day and their week end.
struct QuestUserData {
    SAVED(QuestUserData);
    FIELD(QuestValueDatas, _questValueDatas);
    FIELD(std::string, _weekEndTime);
    FIELD(std::string, _dayEndTime);

    void Init();

    // With the check, a period that is over loses its progress and the next one begins.
    DateTime GetQuestDayEndTime(bool isClearCheck);
    DateTime GetQuestWeekEndTime(bool isClearCheck);

    // Removes the entries of all quests of the type, except those that repeat.
    void ClearQuest(eQuestType type);
};

namespace KxUserData {

// Both reach every quest of the condition, and do nothing while quests are locked.
void AddQuestValue(eQuestCondiType condition, int add);
void SetQuestValue(eQuestCondiType condition, int value);

QuestValueData& GetQuestValue(int questId);
void ClearQuestValue(int questId, int target);

}  // namespace KxUserData
}  // namespace game
