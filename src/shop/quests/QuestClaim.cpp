#include "shop/quests/QuestClaim.h"

#include "core/rewards/RewardList.h"
#include "engine/base/Numbers.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/Screen.h"
#include "shell/flows/EventLink.h"
#include "tables/live/EventTables.h"
#include "tables/live/VipTables.h"

namespace game {

namespace {

bool IsOfEvent(const QuestSpecData& row) { return row.quest_type.starts_with("event"); }
bool IsOfDungeon(const QuestSpecData& row) { return row.quest_type == "dungeon_transcend"; }
bool Repeats(const QuestSpecData& row) {
    return row.order_type == "repeat" || row.quest_type == "repeat";
}

const QuestValueData& RecordOf(const QuestSpecData& row) {
    return KxUserData::Mine().Quest()._questValueDatas._questList.Get(row.rNo);
}

int ClaimedTasksBeside(const QuestSpecData& milestone) {
    const auto isClaimed = [&](const QuestSpecData& row) {
        return row.quest_type == milestone.quest_type && row.order_type != "top" && !Repeats(row) &&
               RecordOf(row).clearCnt > 0;
    };
    return static_cast<int>(std::ranges::count_if(KxSpecData::GetAllQuests(), isClaimed));
}

double VipFactorOf(const QuestSpecData& row) {
    if (row.quest_type != "daily" && row.quest_type != "weekly") return 1;
    const float factor = KxSpecData::GetVipBuffValue(row.quest_type == "daily"
                                                         ? eVipBuffType::add_quest_daily_reward
                                                         : eVipBuffType::add_quest_week_reward);
    return factor == KxSpecData::NoVipBuff ? 1 : factor;
}

void CountClaimedTask(const QuestSpecData& row) {
    using enum eQuestCondiType;
    if (row.order_type != "lower") return;
    if (row.quest_type == "daily") KxUserData::AddQuestValue(DailyQuestClear, 1);
    if (row.quest_type == "weekly") KxUserData::AddQuestValue(WeekQuestClear, 1);
    if (IsOfEvent(row)) KxUserData::AddQuestValue(EventQuestClear, 1);
}

// Whatever type a caller has in mind, all are looked at: there are few.
void CheckQuestDots(int) {
    const std::string event = KxSpecData::GetEventTypeToString();
    for (const QuestSpecData& row : KxSpecData::GetAllQuests()) {
        if (!IsOfEvent(row) || row.quest_type == event) QuestClaim(row).RefreshDot();
    }
}

const bool hasQuestRules = KxNoti::AddRule(eNoti::CheckQuestNoti, &CheckQuestDots) &&
                           KxNoti::AddRule(eNoti::QuestNoti, &CheckQuestDots);

}  // namespace

std::string QuestClaim::Text() const {
    const std::string target = Utils::GetThousandCommaText(_row.quest_condition_cnt);
    const std::string task = Format(_row.GetQuestText(), "<color=green>" + target + "</color>");
    // Among daily ones it would look like one of them.
    const bool isAlone = IsOfEvent(_row) && Repeats(_row);
    return isAlone ? ToLocalizedString("quest_tab_repeat") + ": " + task : task;
}

eClaim QuestClaim::State() const {
    if (IsOfEvent(_row) && !IsRunningEvent(_row.quest_type)) return eClaim::Locked;
    const int claims = Repeats(_row) ? 0 : RecordOf(_row).clearCnt;
    const bool hasAdvert = !IsMilestone() && !IsOfEvent(_row) && !IsOfDungeon(_row);
    if (claims > 0) return claims == 1 && hasAdvert ? eClaim::Advert : eClaim::Taken;
    const auto [count, target] = Progress();
    return target > 0 && count >= target ? eClaim::Ready : eClaim::Locked;
}

std::vector<RewardData> QuestClaim::Offer() const {
    const double count = RoundEven(VipFactorOf(_row) * _row.reward_count, 1);
    return Utils::RewardsOf(_row.reward_type, count);
}

Claim::Steps QuestClaim::Progress() const {
    const double target = _row.quest_condition_cnt;
    const double count = IsMilestone() ? ClaimedTasksBeside(_row) : RecordOf(_row).cnt;
    return {Repeats(_row) ? count : std::min(count, target), target};
}

std::string QuestClaim::DotPath() const {
    const std::string page = IsOfEvent(_row) ? "btn_event/quest"
                             : IsOfDungeon(_row)
                                 ? "tab_dungeon/tab2/tab_transcend_dungeon/btn_quest"
                                 : "btn_quest/subtab_" + _row.quest_type;
    return page + "/btn_reward_" + ToText(_row.rNo);
}

void QuestClaim::Take() {
    const bool usesCount = State() == eClaim::Ready && !IsMilestone() && !IsOfDungeon(_row);
    if (usesCount) CountClaimedTask(_row);
    KxUserData::ClearQuestValue(_row.rNo, usesCount ? _row.quest_condition_cnt : 0);
}

static std::string EventLogTag(std::string_view type) {
    return ReplaceAll(type, "event_", "event_quest_");
}

std::string QuestClaim::LogTag() const {
    if (!IsMilestone()) return _row.quest_type;
    return IsOfEvent(_row) ? EventLogTag(_row.quest_type) : "quest";
}

std::string QuestClaim::LogTagOfAll(eQuestType type) {
    const std::string name(ToName(type));
    return name.starts_with("event") ? EventLogTag(name) : "quest" + name;
}

}  // namespace game
