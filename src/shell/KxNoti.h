#pragma once

#include <string>
#include <string_view>

#include "engine/data/Enum.h"

namespace game {

// The rules that light and clear red dots.
ENUM(eNoti, AddEssenceNoti, AddProfileIconNoti, AddWingEssenceAppraiseNoti, CardAddNoti,
     CardNewNoti, CheckAltarEquipmentLevelUpNoti, CheckAppShareNoti, CheckAttendanceCheckNoti,
     CheckCardTranscend, CheckCloverBuffNoti, CheckCollectNoti, CheckCrystalNoti, CheckDayPack,
     CheckDungeonNoti, CheckEssenceNoti, CheckEventDraw, CheckEventPassNoti, CheckGuildDungeonNoti,
     CheckMasteryNoti, CheckNewUserMissionNoti, CheckNotice, CheckPassAllNoti, CheckPassNoti,
     CheckPetAdventureNoti, CheckPostNoti, CheckPvpPetTicket, CheckPvpTicket, CheckQuestNoti,
     CheckRankPostNoti, CheckRuneBuffNoti, CheckShopFreeNoti, CheckShopPack,
     CheckSpecialAttendanceCheckNoti, CheckSpecialEventBuff, CheckSpecialEventDailyReward,
     CheckSpecialEventWarmingup, CheckSpinNoti, CheckSummonTicketNoti, CheckTitleNoti,
     CheckTranscendDungeonUpgradeNoti, CheckVipNoti, ChecksssSkillMergeNoti, EquipAddNoti,
     EquipDiceNoti, QuestNoti, RemoveEssenceNoti, RemoveWingEssenceAppraiseNoti, SkillAddNoti,
     SkillDiceNoti, SkillNewNoti);

// All dots are dark when the game starts, so a rule whose things may wait by then runs at once.
enum class eRun { WhenAsked, AlsoAtStart };

// The red dots: paths from a button of the main screen down to where something waits, such as
// "tab_skill/subtab_bow/cell_new13". They are never saved.
namespace KxNoti {

void SetNoti(std::string_view path);
void ClearNoti(std::string_view path);
void Set(std::string_view path, bool isLit);  // the path "" is passed over
void ClearAll(std::string_view text);         // every path that holds the text; "" clears all

// Whether a stored path holds this one and has its last segment at the same position.
bool IsShow(std::string_view path);
bool IsShowContains(std::string_view text);
int Version();  // changes with the paths, so that badges look once a frame at most

// Runs a rule: `KxNoti::Check(eNoti::SkillAddNoti, skillId)`. The subject is the id, the value of
// the enumeration or the flag that the rule is about, if any.
void Check(eNoti rule, int subject = 0);
void CheckAtStart();  // all that run at the start, also at each new day and change of preset

// A rule stands beside the screen to which its dots lead:
//   static const bool hasRule = KxNoti::AddRule(eNoti::CheckVipNoti, &CheckVip, eRun::AlsoAtStart);
// Any number of rules may share a name; none may count on running before another. At the start it
// runs for each of its subjects, from 0 on.
bool AddRule(eNoti rule, void (*check)(int subject), eRun run = eRun::WhenAsked, int subjects = 1);
bool HasRule(eNoti rule);

}  // namespace KxNoti

}  // namespace game
