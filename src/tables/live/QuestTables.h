#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/ShopEnums.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "Quest".
struct QuestSpecData {
    DESCRIBE(QuestSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, quest_type);  // the name of an `eQuestType`
    FIELD(std::string,
          order_type);  // "repeat": can be cleared again; "lower": counts for the quests above it
    FIELD(int, quest_condition) = 0;  // the number of an `eQuestCondiType`
    FIELD(int, quest_condition_cnt) = 0;
    FIELD(std::string, reward_type);
    FIELD(int, reward_count) = 0;

    std::string GetQuestText() const;  // still holds "{0}", for the target
};

namespace KxSpecData {

const QuestSpecData* GetQuest(int id);
const std::vector<QuestSpecData>& GetAllQuests();
const RowList<QuestSpecData>& GetQuests(eQuestType questType);
const RowList<QuestSpecData>& GetQuestsCondi(int condition);

}  // namespace KxSpecData
}  // namespace game
