#pragma once

#include "engine/data/Enum.h"

namespace game {

// The kinds of items, currencies and rewards. Tables and saves hold their names and numbers.
ENUM(eItemType, none, gold, exp, equipment, dice, gem, eqStone, skill, masteryPoint, card, vipPoint,
     crystal, eqOverD, eqOverC, eqOverB, eqOverA, eqOverS, eqOverSS, eqOverSSS, eqMatSSS_1,
     eqMatSSS_2, eqMatSSS_3, eqMatSSS_random, ticket_crystal, ticket_gold, ticket_eq, ticket_card,
     ads_remove, skillDice, eqOverStone, eqMatSSS_4, add_exp_buff, add_gold_buff, shop, ticketSpin,
     event_100_draw, event_100_exchange, essence, essence_piece, add_essence_drop_buff,
     cardVoucherSS, cardVoucherSSS, event_200_draw, event_200_exchange, offline_reward_1_hour,
     altar_eqMat_dagger, altar_eqMat_bow, altar_eqMat_armor, altar_eqMat_boots,
     pack_training_discount_per, pack_crystal_dungeon_add_per, pack_offline_reward_add_per,
     equipment_sss_exchange, altar_eqMat_random, equip_remove, equip_exchange_remove, light_essence,
     event_300_draw, event_300_exchange, pack_eqMatSSS_drop_buff, equipChangeCurrency,
     event_400_draw, event_400_exchange, colorful_essence, wing, costume,
     costume_dagger_level_up_mat, costume_bow_level_up_mat, pvp_exchange, ticket_pvp,
     infinity_pvp_item, pvp_score, event_500_draw, event_500_exchange, event_500_special_card,
     skill_exchange_b, skill_exchange_a, skill_exchange_s, skill_exchange_ss, nick_change,
     guild_dungeon_exchange, guild_buff_rune_piece, guild_buff_core_rune_piece, guild_exp,
     event_600_draw, event_600_exchange, event_600_special_exchange,
     pack_guild_dungeon_reward_add_per, equipment_disassemble_ticket, event_draw, event_exchange,
     event_special_exchange, pet_char, pet_levelup_mat_fire, pet_levelup_mat_water,
     pet_levelup_mat_grass, pet_summon_ticket, boost_ticket_1, boost_ticket_2, boost_ticket_3,
     pvp_pet_exchange, ticket_pvp_pet, pvp_pet_score, infinity_pvp_pet_item, sss_skill_merge_mat,
     special_draw, special_exchange, special_ticket, ticket_skill, card_upgrade_mat, trans_exchange,
     trans_upgrade_mat, ticket_trans, pack_transcend_dungeon, costume_transcend_mat);

}  // namespace game
