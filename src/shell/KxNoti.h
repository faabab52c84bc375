#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/ItemType.h"

namespace game {

// The rules that light and clear red dots.
ENUM(eNoti, AddEssenceNoti, AddProfileIconNoti, AddWingEssenceAppraiseNoti, CardAddNoti,
     CardNewNoti, CheckAltarEquipmentLevelUpNoti, CheckAppShareNoti, CheckAttendanceCheckNoti,
     CheckCardTranscend, CheckCloverBuffNoti, CheckCollectNoti, CheckCrystalNoti, CheckDayPack,
     CheckDungeonNoti, CheckEssenceNoti, CheckEventDraw, CheckEventPassNoti, CheckGuildDungeonNoti,
     CheckMasteryNoti, CheckNewUserMissionNoti, CheckNotice, CheckPassAllNoti, CheckPassNoti,
     CheckPetAdventureNoti, CheckPetMergeNoti, CheckPostNoti, CheckPvpPetTicket, CheckPvpTicket,
     CheckQuestNoti, CheckRankPostNoti, CheckRuneBuffNoti, CheckShopFreeNoti, CheckShopPack,
     CheckSpecialAttendanceCheckNoti, CheckSpecialEventBuff, CheckSpecialEventDailyReward,
     CheckSpecialEventWarmingup, CheckSpinNoti, CheckSummonTicketNoti, CheckTitleNoti,
     CheckTranscendDungeonUpgradeNoti, CheckVipNoti, ChecksssSkillMergeNoti, EquipAddNoti,
     EquipDiceNoti, QuestNoti, RemoveEssenceNoti, RemoveWingEssenceAppraiseNoti, SkillAddNoti,
     SkillDiceNoti, SkillNewNoti);

// When a rule runs, besides whenever `KxNoti::Check` names it.
struct DotRuns {
    int Subjects = 1;                     // each time for all of them, from 0 on
    std::vector<eItemType> Currencies{};  // whose changes run it

    // All dots are dark when the game starts, and rules light them again from the record. Only two
    // kinds cannot, and wait to be named:
    bool AsksServer = false;
    bool TellsNew = false;  // of the subject, which no record marks as new
};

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

// All that follow from the record: at each start, new day, change of preset and dungeon's reward.
void CheckAll();

// Lets changes of currencies run their rules. However many there are, it is once, before the next
// look at the dots.
void FollowWallet(const Object* owner);

// A rule stands beside the screen to which its dots lead:
//   static const bool hasRule = KxNoti::AddRule(eNoti::CheckVipNoti, &CheckVip);
//   ... KxNoti::AddRule(eNoti::CheckSpinNoti, &CheckSpin, {.Currencies = {eItemType::ticketSpin}});
// Any number of rules may share a name; none may count on running before another.
bool AddRule(eNoti rule, void (*check)(int subject), DotRuns runs = {});
bool HasRule(eNoti rule);

}  // namespace KxNoti

}  // namespace game
