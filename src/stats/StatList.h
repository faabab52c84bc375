#pragma once

// The stats in their fixed order. A name is also the key by which tables and buffs name the stat,
// so it keeps its spelling. `N` stands for a double and `B` for a big integer.
//
// "_per" holds percent points, "_level" added levels and "_sec" seconds. A prefix names the growth
// layer that feeds the stat.

// clang-format off
#define EACH_STAT(N, B) \
    N(card_attack_damage_per) N(card_attack_speed_per) N(card_hp_per) N(card_critical_rate) \
    N(card_damage_increase) N(card_critical_damage) N(card_monster_damage_per) \
    N(card_boss_damage_per) \
    N(pvp_active_skill_damage_per) N(pvp_enhance_attack_damage) N(pvp_buff_skill_damage_per) \
    N(pvp_active_skill_end_damage_per) N(pvp_enhance_end_attack_damage) \
    N(pvp_buff_skill_end_damage_per) \
    N(super_attack_damage_per) N(super_attack_speed_per) N(super_hp_per) \
    N(super_monster_damage_per) N(super_boss_damage_per) N(super_critical_rate) \
    N(super_critical_damage) N(super_damage_increase) N(super_buff_skill_damage) \
    N(super_active_skill_damage) N(super_enhance_attack_damage) \
    N(hyper_attack_damage_per) N(hyper_attack_speed) N(hyper_critical_rate) N(hyper_hit_per) \
    N(hyper_damage_increase) N(hyper_hp_per) N(hyper_buff_skill_damage) \
    N(hyper_active_skill_damage) N(hyper_enhance_attack_damage) N(hyper_skill_damage) \
    N(hyper_critical_damage) N(hyper_normal_attack_per) N(hyper_normal_attack_critical_damage) \
    N(hyper_enhance_attack_critical_damage) N(hyper_active_skill_critical_damage) \
    N(hyper_buff_skill_critical_damage) N(hyper_monster_damage_per) N(hyper_boss_damage_per) \
    N(hyper_all_stat_per) \
    N(ultra_attack_damage_per) N(ultra_attack_speed) N(ultra_critical_rate) N(ultra_hit_per) \
    N(ultra_damage_increase) N(ultra_hp_per) N(ultra_buff_skill_damage) \
    N(ultra_active_skill_damage) N(ultra_enhance_attack_damage) N(ultra_skill_damage) \
    N(ultra_critical_damage) N(ultra_normal_attack_per) N(ultra_normal_attack_critical_damage) \
    N(ultra_enhance_attack_critical_damage) N(ultra_active_skill_critical_damage) \
    N(ultra_buff_skill_critical_damage) N(ultra_monster_damage_per) N(ultra_boss_damage_per) \
    N(ultra_all_stat_per) \
    N(core_attack_damage_per) N(core_attack_speed) N(core_critical_rate) N(core_hit_per) \
    N(core_damage_increase) N(core_hp_per) N(core_buff_skill_damage) N(core_active_skill_damage) \
    N(core_enhance_attack_damage) N(core_skill_damage) N(core_critical_damage) \
    N(core_normal_attack_per) N(core_normal_attack_critical_damage) \
    N(core_enhance_attack_critical_damage) N(core_active_skill_critical_damage) \
    N(core_buff_skill_critical_damage) N(core_monster_damage_per) N(core_boss_damage_per) \
    N(core_all_stat_per) \
    N(fighting_attack_damage_per) N(fighting_attack_speed) N(fighting_critical_rate) \
    N(fighting_hit_per) N(fighting_damage_increase) N(fighting_hp_per) \
    N(fighting_buff_skill_damage) N(fighting_active_skill_damage) \
    N(fighting_enhance_attack_damage) N(fighting_skill_damage) N(fighting_critical_damage) \
    N(fighting_normal_attack_per) N(fighting_normal_attack_critical_damage) \
    N(fighting_enhance_attack_critical_damage) N(fighting_active_skill_critical_damage) \
    N(fighting_buff_skill_critical_damage) N(fighting_monster_damage_per) \
    N(fighting_boss_damage_per) N(fighting_all_stat_per) \
    N(add_pet_effect_per) N(add_pet_equipment_effect_per) \
    N(mastery_attack_damage_per) N(mastery_hp_per) N(mastery_attack_speed_per) \
    N(mastery_enhance_attack_critical_damage_per) N(mastery_normal_monster_damage_per) \
    N(mastery_skill_critical_rate) N(mastery_skill_critical_damage_per) \
    N(mastery_boss_monster_damage_per) N(mastery73_enhance_attack_damage) \
    N(mastery_enhance_attack_damage) N(mastery_critical_damage) N(mastery_damage_increase) \
    N(mastery74_end_damage) N(mastery_all_monster_damage_down_per) N(mastery_resurrection_prob) \
    N(mastery_resurrection_hp_rate) N(mastery_resurrection_invincible_sec) \
    N(mastery92_attack_damage_per) N(mastery94_boss_damage_per) N(mastery95_monster_damage_per) \
    N(costume_attack_damage_per) N(costume_hp_per) N(costume_attack_speed_per) \
    N(costume_critical_rate) N(costume_critical_damage) N(costume_buff_skill_damage) \
    N(costume_buff_skill_damage_perper1) N(costume_active_skill_damage) \
    N(costume_enhance_attack_damage) N(costume_enhance_attack_damage_perper1) \
    N(costume_buff_skill_critical_damage) N(costume_active_skill_critical_damage) \
    N(costume_enhance_attack_critical_damage) N(costume_monster_damage_per) \
    N(costume_monster_damage_perper1) N(costume_boss_damage_per) N(costume_boss_damage_perper1) \
    N(costume_damage_increase) \
    N(add_dagger_costume_have_effect_per) N(add_bow_costume_have_effect_per) \
    N(costume_attack_damage_perper1) N(costume_hp_perper1) N(costume_hp_perper2) \
    N(costume_attack_speed_perper1) N(costume_enhance_attack_critical_damage_perper1) \
    N(costume_enhance_attack_critical_damage_perper2) N(costume_damage_increase_perper1) \
    N(costume_attack_damage_perper2) N(costume_attack_damage_perper3) \
    N(costume_attack_damage_perper4) N(costume_attack_speed_perper2) \
    N(costume_attack_speed_perper3) N(costume_attack_speed_perper4) N(costume_hp_perper3) \
    N(costume_hp_perper4) N(costume_active_skill_critical_damage_perper1) \
    N(costume_buff_skill_critical_damage_perper1) N(costume_critical_damage_perper1) \
    N(costume_boss_damage_perper2) N(costume_monster_damage_perper2) \
    N(costume_buff_attack_damage_per) \
    N(epic_attack_damage_per) N(epic_attack_speed) N(epic_critical_rate) N(epic_hit_per) \
    N(epic_damage_increase) N(epic_hp_per) N(epic_buff_skill_damage) N(epic_active_skill_damage) \
    N(epic_enhance_attack_damage) N(epic_dagger_enhance_attack_damage) \
    N(epic_bow_enhance_attack_damage) N(epic_dagger_enhance_attack_critical_power) \
    N(epic_bow_enhance_attack_critical_power) N(epic_dagger_enhance_attack_critical_rate) \
    N(epic_bow_enhance_attack_critical_rate) N(epic_skill_damage) N(epic_critical_damage) \
    N(epic_normal_attack_per) N(epic_normal_attack_critical_damage) \
    N(epic_enhance_attack_critical_damage) N(epic_active_skill_critical_damage) \
    N(epic_buff_skill_critical_damage) N(epic_monster_damage_per) N(epic_boss_damage_per) \
    N(ultimate_attack_damage_per) N(ultimate_attack_speed) N(ultimate_critical_rate) \
    N(ultimate_critical_damage) N(ultimate_damage_increase) N(ultimate_hp_per) \
    N(ultimate_buff_skill_damage) N(ultimate_active_skill_damage) \
    N(ultimate_enhance_attack_damage) N(ultimate_all_stat_per) \
    N(altar_attack_per) N(altar_hp_per) \
    N(add_training_effect_per) N(add_weapon_attack_damage) N(add_armor_hp) \
    N(add_card_equip_effect_per) N(add_card_main_effect_per) N(add_card_master_effect_per) \
    N(add_buff_skill_ss_set_effect_per) N(add_active_skill_ss_set_effect_per) \
    N(add_passive_skill_ss_set_effect_per) N(add_awakening_option_add_per) \
    N(battle_buff) N(anger_buff) N(all_skill_cool_down_to_cool_speed) N(kill_blood_per) \
    N(kill_monster_hp_per_and_boss_cri_dmg) N(kill_monster_hp_per) \
    N(monster_damage_per) N(boss_damage_per) N(monster_damage_down_per) N(boss_damage_down_per) \
    N(all_monster_damage_down_per) N(all_monster_damage_down_mul) \
    N(all_monster_buff_skill_damage_per) N(all_monster_active_skill_damage_per) \
    N(all_monster_enhance_attack_damage_per) \
    N(slow) N(dot) N(stun) N(blind) N(weakening) N(invincible) \
    B(attack_damage) \
    N(attack_damage_per) N(dagger_attack_damage_per) N(bow_attack_damage_per) \
    N(bow_enhance_damage_per) N(dagger_enhance_damage_per) N(active_damage_per_end) \
    N(buff_damage_per_end) N(attack_damage_per_end) N(normal_attack_damage_per) \
    N(enhance_attack_damage_per_end) N(enhance_attack_damage_per) \
    N(passive_enhance_attck_damage_per) N(cc_damage_per) N(cc_active_skill_damage_per) \
    N(cc_enhance_damage_per) N(over_critical_rate_to_power) N(over_skill_critical_rate_to_power) \
    N(over_normal_attack_critical_rate_to_power) N(over_enhance_attack_critical_rate_to_power) \
    N(over_attack_speed_to_attack_damage_per) N(buff_skill_add_level) \
    N(hp_per_to_attack_damage_per) \
    N(attack_speed) N(dagger_attack_speed) N(bow_attack_speed) N(evasion) N(hit) N(hit_per) \
    N(skill_hit_per) N(normal_attack_hit_per) N(enhance_attack_hit_per) N(defense) \
    B(hp) \
    N(hp_per) N(hp_multiply) N(damage_multiply) N(damage_increase) N(damage_reduction) \
    N(skill_damage) N(active_skill_damage_per) N(buff_skill_damage_per) \
    N(bow_active_skill_damage_per) N(dagger_active_skill_damage_per) \
    N(critical_rate) N(critical_power) N(bow_normal_attack_critical) \
    N(dagger_normal_attack_critical) N(enhance_attack_critical_rate) \
    N(enhance_attack_critical_power) N(normal_attack_critical_rate) \
    N(normal_attack_critical_power) N(dagger_normal_attack_critical_power) \
    N(bow_normal_attack_critical_power) N(skill_critical_rate) N(active_skill_critical_rate) \
    N(dagger_skill_critical_rate) N(bow_skill_critical_rate) N(skill_critical_power) \
    N(skill_cooltime_speed) N(dagger_buff_skill_cooltime_speed) N(bow_buff_skill_cooltime_speed) \
    N(dagger_active_skill_level) N(bow_active_skill_level) N(dagger_buff_skill_level) \
    N(bow_buff_skill_level) N(add_dagger_equipment_level) N(add_bow_equipment_level) \
    N(move_speed) N(move_speed_per) N(gold_drop_per) N(item_drop_per) N(exp_add_per) \
    N(essence_drop_per) N(swap_cool_reduction) N(eq_mat_sss_drop_per) \
    N(pack_guild_dungeon_reward_exp_per) N(pack_guild_dungeon_reward_exchange_per) \
    N(pack_guild_dungeon_reward_rune_piece_per) N(pack_core_piece_merge_greate_success_multiply) \
    N(pack_guild_dungeon_weak_damage_mul) \
    N(title_attack_damage_per) N(title_hp_per) N(title_attack_speed_per) \
    N(title_damage_increase) N(title_damage_monster_per) N(title_damage_boss_per) \
    N(title_active_skill_damage_per) N(title_buff_skill_damage_per) \
    N(title_enhance_attack_damage_per) N(title_critical_rate) N(title_critical_damage) \
    N(active_skill_cool_down_sec) N(pvp_attack_damage_per) N(pvp_damage_deduction) \
    N(pvp_damage_reflect_per) N(end_skill_damage_per) \
    N(transcend_dungeon_buff_dagger_skill_damage_per) \
    N(transcend_dungeon_buff_bow_skill_damage_per) \
    N(transcend_dungeon_buff_monster_damage_down_mul) N(transcend_dungeon_max_attack_speed_lock) \
    N(transcend_dungeon_add_skill_cool_time_up) N(transcend_dungeon_damage_reduction_lock) \
    N(transcend_dungeon_critical_rate_lock) N(transcend_dungeon_move_speed) \
    N(transcend_dungeon_dagger_attack_damage_per) N(transcend_dungeon_bow_attack_damage_per) \
    N(transcend_dungeon_attack_damage_per) N(transcend_dungeon_hp_per) \
    N(transcend_dungeon_damage_reduction) N(transcend_dungeon_enhance_attack_count_reduction) \
    N(transcend_dungeon_add_all_skill_level) N(transcend_dungeon_kill_monster_hp_per) \
    N(transcend_dungeon_wave_clear_random_reward) N(transcned_dungeon_skill_range_per) \
    N(transcend_dungeon_critical_damage_per) \
    N(pvp_attack_damage_multiply) N(pvp_active_skill_level_multiply) \
    N(pvp_buff_skill_level_multiply) N(pvp_hp_multiply) N(pvp_damage_increase_multiply) \
    N(pvp_attack_speed_multiply) N(pvp_buff_skill_end_damage_multiply) \
    N(pvp_buff_skill_damage_multiply) \
    N(buff_skill_duration_nerf_per) \
    N(legend_attack_damage_per) N(legend_attack_speed_per) N(legend_critical_rate) \
    N(legend_critical_damage_per) N(legend_damage_increase) N(legend_hp_per) \
    N(legend_buff_skill_damage_per) N(legend_active_skill_damage_per) \
    N(legend_enhance_attack_damage_per) \
    N(rune432_attack_speed_per) N(rune444_critical_rate) N(costume_special_10_value) \
    N(add_equipment_unique_option_per) N(add_clover_effect_per) N(add_skill_master_effect_per) \
    N(monster_damage_down_mul) N(add_title_have_effect_per)
// clang-format on
