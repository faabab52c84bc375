/*
 * Reads the quest table through three indexes, by number, type and condition, so that those
 * getters needn't scan the rows.
 */
#include "tables/live/QuestTables.h"

#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"

namespace game {

static const Table<QuestSpecData> quests("Quest");
static const RowsBy questIds(quests, &QuestSpecData::rNo);
static const RowsBy questTypes(quests, &QuestSpecData::quest_type);
static const RowsBy conditions(quests, &QuestSpecData::quest_condition);

std::string QuestSpecData::GetQuestText() const {
    // Condition 7 gives the text key "quest_condi_7", so quests with the same condition share one
    // text.
    return ToLocalizedString(Format("quest_condi_{0}", quest_condition));
}

const QuestSpecData* KxSpecData::GetQuest(int id) { return questIds.First(id); }

const std::vector<QuestSpecData>& KxSpecData::GetAllQuests() { return quests.All(); }

const RowList<QuestSpecData>& KxSpecData::GetQuests(eQuestType questType) {
    // The column holds text, so the enum is turned into its name first.
    return questTypes.All(ToName(questType));
}

const RowList<QuestSpecData>& KxSpecData::GetQuestsCondi(int condition) {
    return conditions.All(condition);
}

}  // namespace game
