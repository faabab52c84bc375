#pragma once

#include "engine/data/Enum.h"

// Saved records hold these numbers, so new members go to the end.

namespace game {

// When a limited package starts to show, and when it stops.
ENUM(ePackageShowCondition, none, stage, mission);
ENUM(ePackageHideCondition, none, mission, limit_time_sec);

// When the purchase counter of an exchange starts again.
ENUM(eResetDate, none, daily, weekly, once);

ENUM(eVipBuffType, none, mastery_add_point, training_need_price, add_exp_per, add_gold_per,
     add_item_per, offline_kill_time, offline_ads_reward_per, add_boss_timer, crystal_dungeon_clear,
     gold_dungeon_clear, eq_dungeon_clear, card_dungeon_clear, add_quest_daily_reward,
     add_quest_week_reward, daily_gem, add_crystal_dungeon_reward, crystal_add_key, gold_add_key,
     eq_add_key, card_add_key, summon_price_eq, summon_price_skill, summon_price_card,
     add_game_speed, ads_eq_summon_add_cnt, ads_skill_summon_add_cnt, ads_card_summon_add_cnt,
     summon_price_altar, ads_altar_summon_add_cnt);

// A family of passes or attendance calendars.
ENUM(ePassType, stage, level, summon, attendance, event_100, event_200, event_300, attendance_check,
     event_400, new_user_mission, event_500, event_600, event_601, event_602, event_603, event_604,
     event_605, event_606, event_607, event_608, event_609, event_611, event_612, event_613,
     event_614, event_615, event_616, event_617, event_618, event_619, event_621, event_622,
     event_623, event_624, event_625, event_626, event_627, event_628, event_629, event_631,
     event_632, event_633, event_634, event_635, event_636, event_637, event_638, event_639,
     event_641, event_642, event_643, event_644, event_645, event_646, event_647, event_648,
     event_649, event_651, event_652, event_653, event_654, event_655, event_656, event_657,
     event_658, event_659, event_661, event_662, event_663, event_664, event_665, event_666,
     event_667, event_668, event_669, event_671, event_672, event_673, event_674, event_675,
     event_676, event_677, event_678, event_679, event_681, event_682, event_683, event_684,
     event_685, event_686, event_687, event_688, event_689, event_691, event_692, event_693,
     event_694, event_695, event_696, event_697, event_698, event_699, special_attendance_check,
     special_continuous_attendance_check, event_610);

ENUM(eQuestType, daily, weekly, repeat, event_100, event_200, event_300, event_400, event_500,
     event_600, event_601, event_602, event_603, event_604, event_605, event_606, event_607,
     event_608, event_609, event_611, event_612, event_613, event_614, event_615, event_616,
     event_617, event_618, event_619, event_621, event_622, event_623, event_624, event_625,
     event_626, event_627, event_628, event_629, event_631, event_632, event_633, event_634,
     event_635, event_636, event_637, event_638, event_639, event_641, event_642, event_643,
     event_644, event_645, event_646, event_647, event_648, event_649, event_651, event_652,
     event_653, event_654, event_655, event_656, event_657, event_658, event_659, event_661,
     event_662, event_663, event_664, event_665, event_666, event_667, event_668, event_669,
     event_671, event_672, event_673, event_674, event_675, event_676, event_677, event_678,
     event_679, event_681, event_682, event_683, event_684, event_685, event_686, event_687,
     event_688, event_689, event_691, event_692, event_693, event_694, event_695, event_696,
     event_697, event_698, event_699, event_610, dungeon_transcend);

// What a quest counts.
ENUM(eQuestCondiType, None, MonsterKill, Training, DungeonPlay, SummonEq, GamePlayTime, MergeEq,
     LevelUpSkill, SummonCard, HeroLevelUp, SummonSkill, UseGem, LevelUpEq, StageClear = 14,
     EventRepeat, EventNewYearRepeat, EventRepeat17, EventRepeat18, Ads = 20, SummonAltar = 50,
     dungeon_transcend_wave, DailyQuestClear = 100, WeekQuestClear = 200, EventQuestClear = 300);

}  // namespace game
