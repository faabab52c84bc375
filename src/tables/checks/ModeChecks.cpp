// The rules of the tables of stages, dungeons, events, the shop and quests.
#include "core/enums/ShopEnums.h"
#include "core/enums/StageType.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "tables/checks/Sheet.h"
#include "tables/checks/TableChecks.h"
#include "tables/modes/DungeonTables.h"

namespace game {

// The number of stage rows doubles as the number of the last stage, so rNo has to run from 1
// without a gap before the lookup of the last boss means anything. With 300 rows it is rNo 300
// that must pay gold.
void CheckStageTables(Workbook& book) {
    const Sheet stages = book["Stage"], drops = book["StageItemDrop"],
                monsters = book["StageMonster"];
    stages.Counts("rNo").Texts("difficulty").Rewards("boss_reward_type_*", "boss_reward_count_*");
    // The reference runs from the stages to the drops, so a stage without a gold row is the fault
    // here. A drop for an unknown stage is caught further down.
    stages.Refers("rNo", drops.Where("drop_item_type", "gold"), "stage_id");
    // The last boss pays at every win.
    stages.Where("rNo", ToText(std::ssize(stages.Rows()))).OneOf("boss_reward_type_*", "gold");
    // The stage number starts again in each chapter of a difficulty, so it is counted inside a
    // group and not down the whole table.
    for (const Sheet& chapter : stages.Groups("difficulty chapter")) chapter.Counts("stage");

    monsters.AtLeast(static_cast<int>(stages.Rows().size()), "the stages")
        .Positive("exp monster_atk boss_monster_atk");
    monsters.NeverFalls("exp monster_atk boss_monster_atk monster_evasion boss_monster_evasion");
    for (const char* hp :
         {"monster_hp", "boss_monster_hp"}) {  // an empty cell grows from the row above
        // Blank cells are dropped first because they read as 0 and would look like a fall. With
        // 100, empty, 120 the rule compares 120 to 100. AtLeast catches a column that is blank
        // throughout.
        monsters.Filled(hp).AtLeast(1, hp).NeverFalls(hp);
    }

    drops.Refers("stage_id", stages, "rNo")
        .Positive("drop_item_prob")
        .Rewards("drop_item_type", "drop_item_count");
    drops.Where("drop_item_type", "gold").NeverFalls("drop_item_count");
}

void CheckDungeonTables(Workbook& book) {
    const Sheet levels = book["DungeonReward"], gifts = book["TranscendenceDungeonAugmentation"];
    levels.Members<eStageType>("dungeon_type")
        .Members<eWeakNess>("weakness_type")
        .Texts("dungeon_type");
    levels.Has("dungeon_type",
               "DungeonGold DungeonCrystal DungeonEq DungeonCard DungeonSkill DungeonTower "
               "DungeonTranscend "
               "GuildDungeonEnhance GuildDungeonActive GuildDungeonBuff");
    // The id is held to the row count of StageMonster: with 300 rows, 0 and 301 are faults.
    levels.Within("balance_stage_id", 1, std::size(book["StageMonster"].Rows()))
        .Positive("need_power");
    levels.Rewards().Rewards("rand_type*", "rand_count*");
    // Without the filter, levels that have no random reward would be reported for a chance of 0,
    // since Chance demands more than that.
    levels.Filled("rand_type").Chance("rand_per");
    levels.Filled("rand_type2").Chance("rand_per2");
    for (const Sheet& mode : levels.Groups("dungeon_type"))
        mode.Counts("difficulty").NeverFalls("balance_stage_id need_power");
    // Stricter than the rule above: two neighbouring levels with the same need_power pass
    // NeverFalls but fail here.
    for (const char* byScore : {"DungeonGold", "DungeonCrystal"})
        levels.Where("dungeon_type", byScore).Rises("need_power");

    book["TranscendenceDungeon"].Counts("week", 0).Refers("lock_skill_id*", book["Skill"], "rNo");
    // requirement_rNo points back into the same table. A blank one passes, so a gift may stand
    // without a requirement.
    gifts.Unique("rNo")
        .Has("rNo", "3001 3004")
        .Refers("requirement_rNo", gifts, "rNo")
        .Texts("name_key desc_key");
    gifts.Where("skill_type", "passive").Stats("option_name");
    const Sheet draws =
        book["Option"].Where("data_type", "transcendence_dungeon_augmentation_draw_wave*");
    draws.Refers("value_0", levels.Where("dungeon_type", "DungeonTranscend"), "difficulty");
    // Six draw rows need at least six gifts that are of level 1 and shown.
    gifts.Where("level", "1")
        .Where("is_show", "1")
        .AtLeast(static_cast<int>(draws.Rows().size()), "an offer at every draw");
}

// An unreadable date becomes the default DateTime instead of stopping the check. If both dates of
// a row are unreadable they are equal, and the strict comparison in CheckCalendar reports the row.
static DateTime DateOf(const SheetRow& row, std::string_view column) {
    return ParseDateTime(row.Text(column)).value_or(DateTime{});
}

static void CheckCalendar(const Sheet& events, const Sheet& regular) {
    events.Each([](const SheetRow& row) {
        row.Demand(DateOf(row, "start_date") < DateOf(row, "end_date"), "end_date",
                   "is not after the start");
    });
    const SheetRow* before = nullptr;
    for (const SheetRow& row : regular.Rows()) {
        // Relies on the rows standing in order of time. The comparison is strict, so an event that
        // starts at the very moment the one before ends is reported, while an overlap passes. The
        // first row has nothing to be compared with.
        row.Demand(!before || DateOf(row, "start_date") < DateOf(*before, "end_date"), "start_date",
                   "leaves a time without an event");
        before = &row;
    }
}

// What the pages of a regular event read besides its row.
static void CheckEventPages(Workbook& book, const std::string& id, std::string_view game) {
    constexpr int Milestones = 4, Leaves = 9;
    // For id 12 this gives "event_12", which serves as quest type, pass type and product type and
    // as the start of option keys.
    const std::string name = "event_" + id;
    const Sheet board = book["EventDraw"].Where("event_rNo", id);
    book["Quest"]
        .Where("quest_type", name)
        .Where("order_type", "top")
        .AtLeast(Milestones, "the milestones of " + name);
    book["Pass"].Has("pass_type", name);
    book["Shop"].Has("product_type", name);
    book["EventExchange"].Has("event_rNo", id);
    if (game == "match_word") {
        // Counts finds nothing wrong with an empty selection, so it is Has that reports an event
        // without boards.
        book["EventMatchWord"].Where("event_id", id).Counts("board_id").Has("is_repeat", "1");
        book["Option"].Has("data_type", name + "_pick_reward");
    } else if (game == "maple") {
        board.AtLeast(Leaves, name).Counts("slot");
        book["Option"].Has(
            "data_type",
            Format(
                "{0}_maple_need_ticket_9 {0}_maple_reward_diff_2 {0}_maple_continue_need_ticket_1",
                name));
        book["Option"]
            .Where("data_type", name + "_maple_reward_diff_*")
            .Each([](const SheetRow& tier) {
                tier.Demand(tier.Number("value_1") >= 100, "value_1", "would cut the rewards");
            });
    } else if (game == "same_picture") {
        board.Has("reward_type", "remain_count");
    } else if (game == "dice") {
        board.Has("reward_type", "start");
    } else {
        // An event type that is none of the four above ends up here, a mistyped one too, and needs
        // a board with prob above 0.
        board.AtLeast(1, name).Positive("prob");
    }
}

void CheckEventTables(Workbook& book) {
    const Sheet events = book["Event"], regular = events.Except("event_type", "hot_time special");
    regular.AtLeast(1, "regular events")
        .Positive("need_cnt")
        .Texts("rNo", "event_{0}_tab_name event_{0}_title_0 event_{0}_title_4");
    CheckCalendar(events, regular);
    // One event may take several rows, which Groups gathers by rNo even if they stand apart. The
    // first row supplies the type for the whole event.
    for (const Sheet& turns : regular.Groups("rNo"))
        CheckEventPages(book, turns.Rows()[0].Text("rNo"), turns.Rows()[0].Text("event_type"));
    events.Where("event_type", "hot_time")
        .Texts("resource1")
        .Rewards("resource2", "need_cnt")
        .Positive("need_cnt_up");
    for (const std::string& key : events.Where("event_type", "special").Values("event_key")) {
        book["Option"].Has("data_type", Format("event_{0}_everyday_reward1", key));
    }

    // The chain narrows as it goes: the rows that Except leaves out are not checked as rewards,
    // yet their event_rNo has already been checked.
    book["EventDraw"]
        .Refers("event_rNo", regular, "rNo")
        .Except("reward_type", "start move remain_count")
        .Rewards();
    book["EventMatchWord"].Refers("event_id", regular, "rNo").Texts("hint_local_key").Rewards();

    // Of the arenas, the guild and the transcend dungeon.
    constexpr std::string_view OwnExchanges = "444 445 446 447";
    const Sheet offers = book["EventExchange"];
    // The own exchanges must have offers, but they are taken out before the lookup in Event, where
    // their numbers need not stand.
    offers.Unique("rNo")
        .Has("event_rNo", OwnExchanges)
        .Except("event_rNo", OwnExchanges)
        .Refers("event_rNo", events, "rNo");
    offers.Rewards()
        .Rewards("exchange_type", "exchange_count")
        .Positive("purchase_count")
        .Members<eResetDate>("purchase_reset_type")
        .Texts("desc_key");
}

void CheckShopTables(Workbook& book) {
    constexpr int VipLevels = 20, Slices = 3;
    const Sheet shop = book["Shop"], vip = book["Vip"];
    shop.Unique("rNo")
        .Unique("product_type product_key")
        .Texts("product_name")
        .OneOf("purchase_type", "iap ads free gem")
        .Rewards();
    const std::set<std::string> regular =
        shop.Where("product_type", "event_*").Values("product_key");
    // The uniqueness rule above covers the pair of type and key, so it would let one key stand
    // under both an event_* and a special_* type.
    shop.Where("product_type", "special_*").Each([&](const SheetRow& row) {
        row.Demand(!regular.contains(row.Text("product_key")), "product_key",
                   "stands in both event shops");
    });
    shop.Has("product_key",
             "gem_1 pack_ads_remove pack_infinity_pvp_item pack_infinity_pvp_pet_item "
             "pack_transcend_dungeon "
             "pack_training_discount_per pack_crystal_dungeon_add_per pack_offline_reward_add_per "
             "pack_guild_dungeon_reward_add_per day_pack_1 day_pack_2 nick_change_pack");
    shop.Members<ePackageShowCondition>("show_condition_type")
        .Members<ePackageHideCondition>("hide_condition_type");
    shop.Where("purchase_type", "iap").Positive("price");
    shop.Where("purchase_type", "ads free").Within("price", 0, 0).Positive("limit_count");
    shop.Where("show_condition_type", "stage").Refers("show_condition_value", book["Stage"], "rNo");
    shop.Where("show_condition_type", "mission")
        .Refers("show_condition_value", book["GuideMission"], "rNo");
    shop.Where("product_type", "limit_*").Texts("product_key", "{0} {0}_desc");
    shop.Where("product_type", "bundle").Refers("purchase_type2", shop, "product_type");
    // The reward counts of these packs are looked up as levels of the Vip table, and as text: "3"
    // fits a level written "3" but not one written "03".
    shop.Where("product_type", "vip_pack")
        .Positive("purchase_type2")
        .Refers("reward_count_*", vip, "level");

    vip.AtLeast(VipLevels, "the levels")
        .Counts("level")
        .Rewards()
        .Members<eVipBuffType>("buff_type_*")
        .Texts("buff_type_*", "vip_{0} vip_title_{0}");
    // The last level has no next one to earn, so its need_exp may be empty or 0.
    vip.AllButLast().Positive("need_exp").NeverFalls("need_exp");

    book["Spin"].Has("spin_type", "0 1").Positive("prob").Rewards();
    for (const Sheet& wheel : book["Spin"].Groups("spin_type")) wheel.AtLeast(Slices, "a wheel");
}

void CheckQuestTables(Workbook& book) {
    constexpr int Milestones = 3;
    const Sheet quests = book["Quest"], passes = book["Pass"];
    quests.Unique("rNo").Members<eQuestType>("quest_type").OneOf("order_type", "top lower repeat");
    quests.Texts("quest_condition", "quest_condi_{0}")
        .NoPluralOfOne("quest_condition", "quest_condi_{0}", "quest_condition_cnt")
        .Positive("quest_condition quest_condition_cnt")
        .Rewards();
    for (const char* tab : {"daily", "weekly"})
        quests.Where("quest_type", tab).Where("order_type", "top").AtLeast(Milestones, tab);
    for (const Sheet& tab :
         quests.Groups("quest_type")) {  // a milestone counts the ordinary quests
        // Eight rows of type lower allow milestones from 1 to 8, strictly rising. A tab without
        // top rows passes here; for daily and weekly the minimum above rules that out.
        tab.Where("order_type", "top")
            .Rises("quest_condition_cnt")
            .Within("quest_condition_cnt", 1, std::size(tab.Where("order_type", "lower").Rows()));
    }

    passes.Unique("rNo")
        .Members<ePassType>("pass_type")
        .Has("pass_type", "stage level summon attendance attendance_check new_user_mission");
    passes.Unique("pass_type pass_id pass_idx")
        .Rewards("free_reward_type paid_reward_type", "free_reward_count paid_reward_count");
    passes.Where("pass_type", "stage").Refers("condtion_cnt", book["Stage"], "rNo");
    passes.Where("pass_type", "level").Refers("condtion_cnt", book["HeroLevel"], "level");
    passes.Where("pass_type", "new_user_mission")
        .Refers("condtion_cnt", book["GuideMission"], "rNo");
    for (const Sheet& pass : passes.Groups("pass_type pass_id")) pass.Rises("condtion_cnt");
    // One row with a paid reward is enough to bring a pass in here. A pass whose rewards are all
    // free needs neither titles nor a product.
    for (const Sheet& pass : passes.Filled("paid_reward_type").Groups("pass_type pass_id")) {
        const std::string& type = pass.Rows()[0].Text("pass_type");
        pass.Texts("pass_type", "pass_title_{0} pass_desc_{0} pass_my_{0}");
        // Event passes share their products: type event_12 with pass_id 1 asks for "pass_event_1",
        // while type stage with pass_id 2 asks for "pass_stage_2".
        book["Shop"].Has("product_key",
                         Format("pass_{0}_{1}", type.starts_with("event_") ? "event" : type,
                                pass.Rows()[0].Text("pass_id")));
    }
}

}  // namespace game
