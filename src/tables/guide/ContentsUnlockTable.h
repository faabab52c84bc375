/*
 * Describes when the buttons, tabs and slots of the interface appear and when they can be used.
 * Each row names one button and holds two separate pairs of a condition and a count, one for
 * showing it and one for unlocking it. Only the rule is kept here; whether the player meets it is
 * for the caller to decide.
 */
#pragma once

#include <vector>

#include "Prelude.h"
#include "engine/data/Enum.h"

namespace game {

// None is not the first name, so a zeroed value would mean hero_level. That is why the fields
// below name None as their default.
ENUM(eButtonUnlockCondition, hero_level, mission, card, None, have_equipment_sss_star,
     have_equipment_ss_4, skill_max_level);

// Here too None stands in the middle, and a zeroed value would mean tab_shop.
ENUM(eButtonUnlockType, tab_shop, tab_skill, tab_eq, tab_card, tab_dungeon, btn_clover, btn_quest,
     btn_vip, btn_collect, btn_pass, btn_offreward, btn_speed, tab_training, btn_auto,
     btn_swap_weapon, content_skill_summon, content_card_summon, btn_shop_package,
     btn_shop_currency, slot_skill_1, slot_skill_2, slot_skill_3, slot_skill_4, slot_skill_5,
     slot_skill_6, content_dungeon_crystal, content_dungeon_gold, content_dungeon_eq,
     content_dungeon_card, content_dungeon_tower, btn_boss, None, btn_post, btn_ads_equip_summon,
     btn_ads_skill_summon, btn_ads_card_summon, mastery_skill_tab, mastery_battle_tab, card_slot_1,
     card_slot_2, card_slot_3, card_slot_4, card_slot_5, card_slot_6, btn_dps, btn_spin, btn_event,
     btn_wing, btn_equipment_altar, btn_preset, preset_slot_4, btn_attendance_check, btn_costume,
     btn_pvp, btn_new_user_mission, btn_guild, btn_appshare, preset_slot_5,
     btn_equipment_disassemble, btn_notice, pet_slot_1, pet_slot_2, pet_slot_3, pet_slot_4,
     pet_slot_5, pet_slot_6, btn_pet, content_pet_char_summon, btn_pvp_enter, btn_pvp_pet_enter,
     btn_skill_merge, content_dungeon_skill, btn_special_event, btn_special_event_attendance,
     btn_special_event_shop, content_card_transcend, content_day_pack, btn_transcendence_dungeon);

// A row of the table "ContentsUnlock": when a button shows, and when it can be used.
struct ContentsUnlockSpecData {
    DESCRIBE(ContentsUnlockSpecData);
    FIELD(int, rNo) = 0;
    FIELD(eButtonUnlockType, button, eRule::Lenient) = eButtonUnlockType::None;
    FIELD(eButtonUnlockCondition, visible_condition, eRule::Lenient) = eButtonUnlockCondition::None;
    // The count that belongs to visible_condition.
    FIELD(int, visible_condition_cnt) = 0;
    // Independent of the visible condition, so a button can be on screen before it can be used.
    FIELD(eButtonUnlockCondition, unlock_codition, eRule::Lenient) = eButtonUnlockCondition::None;
    FIELD(int, unlock_codition_cnt) = 0;
};

namespace KxSpecData {

// Null if the table has no row for the button.
const ContentsUnlockSpecData* GetContentsUnlock(eButtonUnlockType unlockBtnType);

}  // namespace KxSpecData
}  // namespace game
