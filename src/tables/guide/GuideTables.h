#pragma once

#include <string>

#include "Prelude.h"
#include "engine/data/Enum.h"
#include "engine/data/RowList.h"

namespace game {

ENUM(eTutorialCondition, start, mission, level, tutorial);

ENUM(eMissionCondition, None = -1, normalAttack, enhanceAttack, training_1, training_2, training_3,
     training_4, training_5, training_6, training_7, masteryPointUse, bossGo, swap_cnt, skill_equip,
     skill_use, stage_clear, summon_equip, summon_card, summon_skill, monster_kill, dungeon_clear_1,
     dungeon_clear_2, dungeon_clear_3, dungeon_clear_4, dungeon_clear_5, hero_level, training,
     crystal_level, eq_equip, card_equip, auto_btn_click, shop_package_free, eq_level_up,
     dungeon_tower_clear, dungeon_equip_clear, buy_wing, summon_altar, pvp_open);

ENUM(eSpeechType, hero_die, game_start, dungeon_enter, dungeon_fail, dungeon_win, rep_5m,
     game_start_1day_later, mission_clear, ads_cnt, use_gem, background_return, boss_fail, boss_win,
     need_hit, none, mission_dont_clear);

// A row of the table "TutorialDialogue": one line, whose text is "tutorial_" and its number.
struct TutorialDialogueSpecData {
    DESCRIBE(TutorialDialogueSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, trigger_condition);
    FIELD(int,
          trigger_value) = 0;  // the mission cleared, the level reached or the dialogue finished
    FIELD(int, dialogue_id) = 0;
};

// A row of the table "GuideMission". Row N is mission N.
struct GuideMissionSpecData {
    DESCRIBE(GuideMissionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(eMissionCondition, condition_id, eRule::Lenient) = eMissionCondition::None;
    FIELD(int, condition_sub) = 0;
    FIELD(int, mission_condition_cnt) = 0;
    FIELD(int, show_hands) = 0;  // 1: the hand points the way from the start
    FIELD(int, isReset) = 0;     // 1: clearing the mission takes back the counter of its condition
    FIELD(std::string, reward_type);
    FIELD(int, reward_count) = 0;
};

// A row of the table "Speech": what the hero may say in a situation.
struct SpeechSpecData {
    DESCRIBE(SpeechSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, costume_id) = -1;  // -1: all costumes without lines of their own
    FIELD(eSpeechType, condi_type_1, eRule::Lenient) = eSpeechType::none;
    FIELD(int, condi_type_2) = 0;
    FIELD(std::string, local_key);
};

namespace KxSpecData {

// Finished dialogues stay in the list: whoever walks it passes over them.
const RowList<TutorialDialogueSpecData>& GetTutorials(eTutorialCondition tutorialType);

const GuideMissionSpecData* GetMission(int rNo);

// One of the fitting lines by chance, or null. With a `condi2` of -1 all of the situation fit.
const SpeechSpecData* GetSpeech(eSpeechType speechType, int costumeId, int condi2 = -1);

}  // namespace KxSpecData
}  // namespace game
