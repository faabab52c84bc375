#include "tables/checks/TableChecks.h"

#include "core/enums/SummonType.h"
#include "core/enums/Tier.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/dev/Checks.h"
#include "engine/device/Folders.h"
#include "tables/checks/Sheet.h"

namespace game {

void CheckTables(Workbook& book) {
    for (const auto check :
         {CheckTexts, CheckOptions, CheckEquipmentTables, CheckSkillTables, CheckGrowthTables,
          CheckWorth, CheckGuideTables, CheckCardTables, CheckWardrobeTables, CheckPetTables,
          CheckSummonTables, CheckStageTables, CheckDungeonTables, CheckEventTables,
          CheckShopTables, CheckQuestTables}) {
        try {
            check(book);
        } catch (const DataError& missing) {  // a file or a column: the other parts go on
            book.Faults.push_back(missing.what());
        }
    }
}

static const bool isChecked = Checks::Add(eCheck::Tables, [](Checks::Faults& faults) {
    Workbook book(Folders::Assets());
    CheckTables(book);
    faults.insert(faults.end(), book.Faults.begin(), book.Faults.end());
});

// Options

// Read by name; the game needs a number above 0.
constexpr std::string_view Amounts =
    "AnalysisData_save_delay app_share_reward_gem_cnt app_share_reward_max_cnt auto_save_delay "
    "boss_time "
    "card_dungeon_monster_damage card_dungeon_npc_hp card_dungeon_time card_release_mat_count "
    "change_weapon_time const_hit "
    "crystal_dungeon_time enhance_skill_change_price eq_dungeon_time equipment_disassemble_info "
    "event_pack_ads_cool_time "
    "gold_dungeon_time guild_attendance_add_goods0 guild_boss_time guild_condition_max_hero_level "
    "guild_found_need_gem "
    "guild_rune_buff_need_rune_piece_grate_success_prob "
    "guild_rune_buff_need_rune_piece_success_prob "
    "guild_start_member_count hero_item_drop_per mastery_70_option mastery_73_option "
    "mastery_74_option mastery_83_option "
    "mastery_85_option mastery_86_option mastery_88_option mastery_92_option max_attack_speed "
    "max_monstert_summon_cnt "
    "min_monstert_summon_cnt need_count_challenge_boss off_reward_bonus_per off_reward_kill_cnt "
    "off_reward_kill_time "
    "off_reward_max_time pack_ads_remove pet_adventure_ads_info pet_property_bonus "
    "pvp_default_exchange_point "
    "pvp_default_score_point pvp_free_ticket pvp_pet_default_exchange_point "
    "pvp_pet_default_score_point pvp_pet_free_ticket "
    "pvp_pet_item_gem_price pvp_pet_leader_add_skill_per pvp_pet_play_time "
    "pvp_pet_ui_ranking_update_time "
    "pvp_pet_weak_target_add_per pvp_pet_win_exchange_point pvp_pet_win_score_point pvp_play_time "
    "pvp_win_exchange_point "
    "pvp_win_score_point review_popup_open_mission_cnt server_data_refresh_sec skill_40_duration "
    "skill_dungeon_boss_count "
    "skill_dungeon_time special_event_buff_duration special_event_buff_need_ticket "
    "special_event_buff_value "
    "spin_free_delay_sec spin_free_max_cnt stage_clear_ads_reward stage_monster_balance "
    "stage_move_range total_user_count "
    "tower_dungeon_kill_cnt tower_dungeon_time transcend_costume_max_level_mul "
    "transcendence_dungeon_ticket "
    "transcendence_dungeon_time";
constexpr std::string_view TextsAndSwitches =
    "backend_log firstpayment_reset_date force_log guild_dungeon_rotation pvpExtraName "
    "pvp_can_not_enter pvp_work_out";

constexpr std::string_view Countries = "KR CN JP US SA RU";
constexpr std::string_view Summons = "equipment skill card altar pet_char";

// Families of keys: each word of `Members` takes the place in each word of `Keys`.
constexpr struct {
    std::string_view Keys, Members;
} Families[] = {
    {"KEY_RANK_PVP_{0} RANK_GUILD_DUNGEON_{0} KEY_RANK_PVP_PET_{0} KEY_RANK_TRANS_{0} "
     "KEY_GUILD_RANDOM_{0} "
     "crystal_rank_show_{0} backup_data_{0} use_gem_log_{0} use_summon_ticket_log_{0}",
     Countries},
    {"summon_cnt_{0}_1 summon_cnt_{0}_2 summon_cnt_{0}_ads summon_need_price_{0}", Summons},
    {"skill_start_level_grade_{0} skill_max_level_grade_{0}", "d c b a s ss sss"},
    {"essence_change_price_{0} essence_change_price_2_{0}", "D C B A S SS SSS"},
    {"card_upgrade_info_{0}", "c b a s ss"},
    {"pet_adventure_time_down_per_{0}", "d c b a s ss sss_1 sss_2 sss_3 sss_4"},
    {"boost_ticket_{0} pvp_item_effect_{0} pvp_item_gem_price_{0} "
     "pack_transcend_dungeon_package_reward_{0}",
     "1 2 3"},
    {"summon_equipment_star_0{0}_prob pvp_pet_item_effect_{0}", "1 2 3 4"},
    {"clover_{0} special_event_warming_up_{0} skill_enhancemont_unlock_level_slot_0{0}",
     "1 2 3 4 5"},
    {"need_dice_count_lock_0{0}", "0 1 2 3"},
    {"skill_rune_prob_{0} pet_dice_prob_{0} need_pet_dice_count_lock_0{0}", "0 1 2 3 4"},
    {"need_card_upgrade_mat_lock_{0} need_skill_rune_count_lock_0{0}", "0 1 2 3 4 5"},
    {"transcendence_dungeon_buff_{0}_0", "0 1 2"},
    {"day_pack{0}_d1_rewards_1 day_pack{0}_d2_rewards_1", "1 2"},
};

// Read up to their first gap, so a gap hides the rest.
constexpr struct {
    std::string_view Prefixes;
    int First;
} Ladders[] = {
    {"guild_dungeon_star_multiply_ guild_rune_buff_merge_need_piece_ skill_master_sss_ "
     "card_master_ guild_level_data_ "
     "transcend_costume_price_ transcendence_dungeon_debuff_ "
     "transcendence_dungeon_augmentation_draw_wave pvp_level_match_ "
     "pack_guild_dungeon_reward_add_per_",
     1},
    {"card_transcend_info_ transcendence_dungeon_buff_0_ transcendence_dungeon_buff_1_ "
     "transcendence_dungeon_buff_2_",
     0},
};

static void CheckOptionKeys(const Sheet& options) {
    constexpr std::string_view Key = "data_type";
    options.Unique(Key).Has(Key, Amounts).Has(Key, TextsAndSwitches);
    for (const auto& [keys, members] : Families) {
        for (const std::string_view member : Split(members, ' '))
            options.Has(Key, Format(keys, member));
    }
    for (int tier = 1; tier <= static_cast<int>(eTier::challenger1); ++tier) {
        options.Has(Key, Format("pvp_tier_need_score_{0} pvp_tier_reward_{0}_1 "
                                "pvp_pet_tier_need_score_{0} pvp_pet_tier_reward_{0}_1",
                                ToName(static_cast<eTier>(tier))));
    }
    for (const auto& [prefixes, first] : Ladders) {
        for (const std::string_view prefix : Split(prefixes, ' ')) {
            const int count =
                std::max<int>(1, options.Where(Key, Format("{0}*", prefix)).Rows().size());
            for (int n = first; n < first + count; ++n)
                options.Has(Key, Format("{0}{1}", prefix, n));
        }
    }
}

void CheckOptions(Workbook& book) {
    const Sheet options = book["Option"];
    CheckOptionKeys(options);
    const auto named = [&](std::string_view keys) { return options.Where("data_type", keys); };
    named(Amounts).Positive("value_0");
    named("summon_* need_* essence_change_price_* boost_ticket_* pvp_item_gem_price_*")
        .Positive("value_0");
    named("transcend_costume_price_*").Chance("value_0").Positive("value_1 value_2");
    named("card_transcend_info_*").AllButLast().Positive("value_1").Chance("value_2");
    for (const char* ladder :
         {"pvp_tier_need_score_*", "pvp_pet_tier_need_score_*", "card_master_*",
          "skill_master_sss_*", "guild_dungeon_star_multiply_*"}) {
        named(ladder).Rises("value_0");
    }
    named("pvp_tier_reward_* pvp_pet_tier_reward_* day_pack* event_*").Rewards("desc2", "value_0");
    named("special_event_warming_up_*")
        .Rewards("desc2", "value_1")
        .Refers("value_0", book["Stage"], "rNo");
    named(
        "clover_* transcendence_dungeon_buff_* transcendence_dungeon_debuff_* "
        "pack_guild_dungeon_reward_add_per_*")
        .Stats("desc2");
    named("guild_level_data_*").Texts("desc2");

    const std::map<std::string, std::string> firstSummons = {{"first_summon_eq_list", "Equipment"},
                                                             {"first_summon_skill_list", "Skill"},
                                                             {"first_summon_card_list", "Card"}};
    for (const auto& [key, table] : firstSummons) {
        const std::set<std::string> ids = book[table].Values("rNo");
        named(key).AtLeast(1, key).Each([&](const SheetRow& row) {
            for (const std::string_view id : Split(row.Text("desc2"), ',')) {
                row.Demand(ids.contains(std::string(id)), "desc2", "names a row that is missing");
            }
        });
    }
}

}  // namespace game
