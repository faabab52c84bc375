/*
 * Keeps a count and a number of claims for each quest and resets daily and weekly quests when
 * their period ends. Deeds come in through AddQuestValue and SetQuestValue, which hand over to
 * ChangeQuests; claims go through ClearQuestValue. The period ends are stored as text, and
 * PeriodEnd is where they are begun, checked and renewed.
 */
#include "playerdata/progress/QuestUserData.h"

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/QuestTables.h"

namespace game {

RECORD(QuestValueData);
RECORD(QuestValueDatas);
RECORD(QuestUserData);

namespace {

QuestValueDatas& MyQuests() { return KxUserData::Mine().Quest()._questValueDatas; }

// A period ends at a midnight, so many days after the one on which it was begun.
DateTime PeriodEnd(QuestUserData& quests, std::string& end, int days, eQuestType type,
                   bool isClearCheck) {
    // While the time is not known, no period is begun or ended.
    if (KxTimer::IsKnown()) {
        const DateTime now = KxTimer::GetTime();
        // A day begun on Monday at 15:00 ends on Tuesday at 00:00, and that very moment counts as
        // over. The new period is reckoned from now, not from the old end, so days of absence are
        // skipped.
        const bool isOver = isClearCheck && !end.empty() && ToDateTime(end) <= now;
        if (isOver) quests.ClearQuest(type);
        if (isOver || end.empty()) end = ToDateString(AddDays(DateOf(now), days));
    }
    return ToDateTime(end);
}

// The member pointer picks adding or setting. One refresh follows after all quests of the
// condition are changed.
void ChangeQuests(eQuestCondiType condition, QuestValueData& (QuestValueDatas::*change)(int, int),
                  int value) {
    const auto& quests = KxSpecData::GetQuestsCondi(static_cast<int>(condition));
    if (quests.empty() || Utils::IsContentLock(eButtonUnlockType::btn_quest)) return;
    for (const QuestSpecData* quest : quests) (MyQuests().*change)(quest->rNo, value);
    KxEventHandler::CallQuestRefresh();
}

}  // namespace

QuestValueData& QuestValueDatas::GetQuestValueData(int id) { return _questList.GetEnlisted(id); }

QuestValueData& QuestValueDatas::AddQuestValue(int id, int add) {
    QuestValueData& quest = GetQuestValueData(id);
    AddTo(quest.cnt, add);
    return quest;
}

QuestValueData& QuestValueDatas::SetQuestValue(int id, int value) {
    QuestValueData& quest = GetQuestValueData(id);
    quest.cnt = value;
    return quest;
}

void QuestValueDatas::ClearQuest(int id, int target) {
    QuestValueData& quest = GetQuestValueData(id);
    // With 12 counted and a target of 10, 2 stay. Negated in 64 bits because the lowest int has no
    // positive counterpart.
    AddTo(quest.cnt, -std::int64_t{target});
    AddTo(quest.clearCnt, 1);
}

void QuestUserData::Init() {
    // False begins a missing period but leaves an expired one, with its progress, for a later call
    // with the check.
    GetQuestWeekEndTime(false);
    GetQuestDayEndTime(false);
}

DateTime QuestUserData::GetQuestDayEndTime(bool isClearCheck) {
    return PeriodEnd(*this, _dayEndTime, 1, eQuestType::daily, isClearCheck);
}

DateTime QuestUserData::GetQuestWeekEndTime(bool isClearCheck) {
    return PeriodEnd(*this, _weekEndTime, 7, eQuestType::weekly, isClearCheck);
}

// The entries live on outside the list, because a screen may be showing them at midnight.
void QuestUserData::ClearQuest(eQuestType type) {
    QuestValueDatas::List& list = _questValueDatas._questList;
    for (const QuestSpecData* quest : KxSpecData::GetQuests(type)) {
        QuestValueData* progress = list.Find(quest->rNo);
        if (!progress || quest->order_type == "repeat") continue;
        // Zeroed as well, so a reference still held shows no old progress.
        progress->cnt = progress->clearCnt = 0;
        list.Unlist(quest->rNo);
    }
}

void KxUserData::AddQuestValue(eQuestCondiType condition, int add) {
    ChangeQuests(condition, &QuestValueDatas::AddQuestValue, add);
}

void KxUserData::SetQuestValue(eQuestCondiType condition, int value) {
    ChangeQuests(condition, &QuestValueDatas::SetQuestValue, value);
}

QuestValueData& KxUserData::GetQuestValue(int questId) {
    return MyQuests().GetQuestValueData(questId);
}

void KxUserData::ClearQuestValue(int questId, int target) {
    MyQuests().ClearQuest(questId, target);
}

}  // namespace game
