// The rules of the tables of equipment, skills, growth and guidance.
#include "core/enums/GearEnums.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "engine/base/Text.h"
#include "tables/checks/Sheet.h"
#include "tables/checks/TableChecks.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/collection/TitleTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/TrainingPrice.h"

namespace game {

// `size()` is unsigned; the limits that the sheets are given here are plain ints.
static int CountOf(const Sheet& sheet) { return static_cast<int>(sheet.Rows().size()); }

void CheckEquipmentTables(Workbook& book) {
    constexpr int Pieces = 144;
    const Sheet equipment = book["Equipment"], steps = book["EquipmentLevelUp"],
                dice = book["DiceOption"];
    equipment.AtLeast(Pieces, "the four kinds")
        .Counts("rNo")
        .Members<eEquipmentType>("equipment_type")
        .Members<eGrade>("grade");
    equipment.Refers("dice_option_id", dice, "dice_option_id")
        .Refers("enhanced_attack_group_id", book["EnhanceSkill"], "group_id");
    // The star and the top level each have to occur among the level-up steps, and the grade among
    // the over-levels, or a piece would reach a level without a price.
    equipment.Refers("star", steps, "star")
        .Refers("grade", book["EquipmentOverLevel"], "grade")
        .Refers("max_level", steps, "level");
    equipment.Except("grade", "sss").Within("need_upgrade_count", 2, Sheet::NoLimit);

    // Both tables number their rows without gaps, so as many stat rows as pieces means that no
    // piece lacks the row with its number.
    book["EquipmentStat"]
        .AtLeast(CountOf(equipment), "the equipment")
        .Counts("rNo")
        .Stats("equip_stat_type_01")
        .Positive("equip_stat_value_01 equip_stat_up_value_01");
    for (const Sheet& star : steps.Groups("star"))
        star.Counts("level").Positive("need_*").NeverFalls("need_*");
    for (const Sheet& grade : book["EquipmentOverLevel"].Groups("grade")) {
        grade.Rises("equip_current_level")
            .Positive("need_overlevel_stone_count")
            .Chance("success_prob");
    }
    book["EquipmentMaterialSSS"]
        .Unique("equipment_id")
        .Refers("equipment_id", equipment, "rNo")
        .Within("need_item_type", 1, 4)
        .Positive("need_item_count");
    // Unique options may be tied only to the first star of an SSS piece, so an id of a higher star
    // is refused although the piece exists.
    book["EquipmentUniqueOption"]
        .Refers("equipment_id", equipment.Where("grade", "sss").Where("star", "1"), "rNo")
        .Texts("unique_option_type", "EquipmentUniqueOption_{0}");

    dice.Counts("rNo")
        .Members<eGrade>("grade")
        .Stats("stat")
        .Positive("prob stat_min stat_unit")
        .Each([](const SheetRow& row) {
            // Equal bounds are allowed and simply give a stat with one possible value.
            row.Demand(row.Number("stat_max") >= row.Number("stat_min"), "stat_max",
                       "is below stat_min");
        });
    equipment.Each([&](const SheetRow& row) {
        // Counts the different stats of the set over all its grades. A piece with 4 slots needs at
        // least 5, so that a new roll still has a stat that is not on the piece.
        const int stats =
            std::ssize(dice.Where("dice_option_id", row.Text("dice_option_id")).Values("stat"));
        row.Demand(stats > row.Number("dice_slot_count"), "dice_slot_count",
                   "leaves no other stat to roll");
    });
}

// The fight asks a skill for its runes by number: ten for each skill that is cast.
static void DemandRuneBlocks(const Sheet& runes) {
    // The blocks cover the runes 1 to 240 for the skills 1 to 24, 361 to 400 for 37 to 40, and 416
    // to 455 for 42 to 45. A new skill that is cast needs its block here as well as its rows.
    constexpr struct {
        int FirstSkill, LastSkill, FirstRune;
    } Blocks[] = {{1, 24, 1}, {37, 40, 361}, {42, 45, 416}};
    // Each rune is held against all three blocks, since a rune may be wrong in two ways: it lies
    // in the block of another skill, or it belongs to a skill whose block is elsewhere.
    runes.Each([&](const SheetRow& row) {
        const int skill = static_cast<int>(row.Number("skill_id"));
        const int rune = static_cast<int>(row.Number("rNo"));
        for (const auto& block : Blocks) {
            // Whole-number division gives ten runes to a skill: rune 370 is 37 + 9 / 10 = 37 and
            // rune 371 is 37 + 10 / 10 = 38. A rune before the block gets owner 0, which is no
            // skill of any block.
            const int owner =
                rune < block.FirstRune ? 0 : block.FirstSkill + (rune - block.FirstRune) / 10;
            const auto isCast = [&](int id) {
                return id >= block.FirstSkill && id <= block.LastSkill;
            };
            // A mismatch matters only if the computed or the named skill is in this block. Rune
            // 365 yields 37 from the first block too, but that lies outside 1 to 24, so the second
            // block decides.
            row.Demand(owner == skill || !(isCast(owner) || isCast(skill)), "skill_id",
                       "does not own the block of this rune");
        }
    });
}

void CheckSkillTables(Workbook& book) {
    constexpr int RuneSlots = 5, PowerAttacks = 6;
    const Sheet skills = book["Skill"], runes = book["SkillRune"];
    skills.Counts("rNo")
        .Members<eSkillType>("weapon_type")
        .Has("weapon_type", "dagger bow passive")
        .OneOf("skill_type", "active buff passive");
    skills.Refers("grade", book["SkillLevelUp"], "grade")
        .Refers("need_skill_rno*", skills, "rNo")
        .Refers("rNo", runes, "skill_id");
    skills.Members<eItemType>("need_item_type")
        .Positive("value_0")
        .Texts("rNo", "skill_name_{0} skill_desc_{0} skill_ss_set_{0}");
    // Passive skills are never cast and so need no cooldown.
    skills.Except("skill_type", "passive").Positive("cooltime");

    for (const Sheet& grade : book["SkillLevelUp"].Groups("grade")) {
        // A price leads to the following level, so the last level has none. A blank price before
        // it, or one that is filled at the end, is refused.
        grade.AllButLast().Positive("need_count").NeverFalls("need_count");
        grade.Rows().back().Demand(grade.Rows().back().IsBlank("need_count"), "need_count",
                                   "of the last level is not 0");
        // The option may cap a grade below its last level, but not above the number of levels that
        // the table has.
        book["Option"]
            .Where("data_type", "skill_max_level_grade_" + grade.Rows().back().Text("grade"))
            .Within("value_0", 1, CountOf(grade));
    }

    runes.Counts("rNo").Refers("skill_id", skills, "rNo").Stats("stat_name").Positive("grade_*");
    DemandRuneBlocks(runes);
    runes.Where("enchancement_type", "0").Texts("rNo", "skill_rune_{0}");
    for (const Sheet& skill : runes.Groups("skill_id"))
        skill.AtLeast(RuneSlots, "skill " + skill.Rows()[0].Text("skill_id"));

    book["EnhanceSkill"]
        .Counts("rNo")
        .Positive("attack_cnt value_0")
        .Texts("ability_type", "enhance_skill_{0}");
    // Each group must have a row for each of the six attacks, whatever the total of the table.
    for (const Sheet& group : book["EnhanceSkill"].Groups("group_id"))
        group.AtLeast(PowerAttacks, "group " + group.Rows()[0].Text("group_id"));
}

static void CheckTraining(const Sheet& training) {
    training.Counts("rNo")
        .Stats("stat")
        .Members<eGrade>("grade")
        .Positive("type max_level stat_up_value_01")
        .Refers("unlcok_rNo", training, "rNo");
    training.Each([&](const SheetRow& row) {
        // A grade that cannot be read is refused by `Members` above; here it counts as d only so
        // that the price lookup has a number to work with.
        const int grade =
            static_cast<int>(ParseEnum<eGrade>(row.Text("grade")).value_or(eGrade::d));
        // The price is taken at level 0, the first purchase. A stat without a price in this grade
        // would yield nothing above 0.
        row.Demand(TrainingPrice::GetListPrice(row.Text("stat"), grade, 0) > 0, "stat",
                   "has no price in this grade");
        // If the training before ends at level 100, an unlock level of 100 is fine and 101 would
        // lock this one for good. Where no row has that id, nothing is asked.
        training.Where("rNo", row.Text("unlcok_rNo")).Each([&](const SheetRow& before) {
            row.Demand(row.Number("unlock_level") <= before.Number("max_level"), "unlock_level",
                       "can never be reached");
        });
    });
}

// An arena opponent fights without his runes, and so does a player who has no guild.
static void DemandModestRunes(const Sheet& runes) {
    constexpr double MostFactor = 1.5;
    const Sheet core = runes.Where("rune_type", "core");
    // Without core rows `back()` would have nothing to return; their absence is reported by
    // `CheckGrowthTables`.
    if (core.Rows().empty()) return;
    // The last row stands for the highest level, which holds because the levels of a rune count up
    // and its values rise. The core decides what share of the other runes takes effect.
    const double share = core.Rows().back().Number("stat_value") / 100;
    double factor = 1;
    for (const Sheet& rune :
         runes.Except("stat_type", "core_all_stat_per core_hp_per").Groups("rune_type")) {
        const SheetRow& top = rune.Rows().back();
        // The runes multiply. With a core of 50 and five runes of 20, each gives 1 + 0.5 * 20 /
        // 100 = 1.1; four make 1.4641 and pass, the fifth makes 1.61051. The complaint falls on
        // the rune that crosses the limit, which need not be the largest.
        factor *= 1 + share * top.Number("stat_value") / 100;
        top.Demand(factor <= MostFactor, "stat_value",
                   "lets the runes add more than half to damage");
    }
}

void CheckGrowthTables(Workbook& book) {
    const Sheet levels = book["HeroLevel"], crystalLevels = book["AwakeningCrystalLevel"];
    // The experience must rise from level to level, but a level may come without gems.
    levels.Counts("rNo level")
        .Positive("need_exp")
        .Rises("need_exp")
        .Within("reward_gem", 0, Sheet::NoLimit);
    CheckTraining(book["Training"]);
    book["HeroMastery"]
        .Counts("rNo")
        .Unique("step")
        .Members<eMasteryType>("mastery_type")
        .Texts("step", "mastery_desc_{0}")
        .Refers("unlock_level", levels, "level")
        .Positive("max_level need_point stat_value_01");

    book["Awakening"]
        .Counts("rNo")
        .Members<eGrade>("awakening_grade")
        .Rises("level_condition crystal_max_level atk_increase")
        .Positive("hp_increase");
    // Each awakening raises the cap of the crystals, so the cap must be a level that the crystal
    // table can price.
    book["Awakening"]
        .Refers("level_condition", levels, "level")
        .Refers("crystal_max_level", crystalLevels, "level");
    book["AwakeningCrystal"]
        .Counts("rNo")
        .Stats("crystal_stat_type")
        .Texts("rNo", "crystal_name_{0}")
        .Positive("crystal_stat_value");
    crystalLevels.Counts("level").Positive("need_crystal").NeverFalls("need_crystal");

    const Sheet altars = book["AltarOfDeity"];
    altars.Has("altar_key", "dagger_altar bow_altar armor_altar boots_altar")
        .Texts("altar_key")
        .Stats("stat_type_01");
    // Only SSS equipment may be asked for; the id of a lower grade is refused even though it
    // exists.
    altars.Refers("need_equipment_rno_*", book["Equipment"].Where("grade", "sss"), "rNo")
        .Rewards("need_item_type_*", "need_item_amount_*");
    for (const Sheet& altar : altars.Groups("altar_key"))
        altar.Counts("level").Rises("stat_value_01");

    const Sheet runes = book["RuneBuff"];
    runes.Members<eRuneBuffType>("rune_type")
        .Has("rune_type", "rune1 rune2 rune3 rune4 rune5 core")
        .Texts("rune_type")
        .Stats("stat_type");
    runes.OneOf("need_item_type", "guild_buff_rune_piece guild_buff_core_rune_piece")
        .Positive("need_item_count")
        .Chance("upgrade_prob");
    for (const Sheet& rune : runes.Groups("rune_type"))
        rune.Counts("rune_level").Rises("stat_value").NeverFalls("need_item_count");
    // Comes after the rules on levels and values, on which its use of the last row of each rune
    // depends.
    DemandModestRunes(runes);

    const Sheet titles = book["Title"];
    titles.Unique("rNo")
        .Members<eGrade>("grade")
        .Members<eTitleCondiType>("title_condition_type")
        .Texts("title_key title_condition_type")
        .NoPluralOfOne("title_condition_type", "{0}", "title_condition_cnt");
    titles.Stats("stat_type").Positive("title_condition_cnt");
    // For these two conditions the count is no amount but the id of a stage or of an awakening, so
    // it must exist there.
    titles.Where("title_condition_type", "MaxStageNum")
        .Refers("title_condition_cnt", book["Stage"], "rNo");
    titles.Where("title_condition_type", "AwakeningCrystalCount")
        .Refers("title_condition_cnt", book["Awakening"], "rNo");
}

void CheckGuideTables(Workbook& book) {
    const Sheet missions = book["GuideMission"], levels = book["HeroLevel"];
    missions.Counts("rNo")
        .Members<eMissionCondition>("condition_id")
        .Texts("condition_id", "mission_{0}")
        .NoPluralOfOne("condition_id", "mission_{0}", "mission_condition_cnt")
        .Positive("mission_condition_cnt")
        .Rewards();
    // The count is a stage id here. As it never falls, a later mission does not send the player
    // back to an earlier stage.
    missions.Where("condition_id", "stage_clear")
        .Refers("mission_condition_cnt", book["Stage"], "rNo")
        .NeverFalls("mission_condition_cnt");
    missions.Where("condition_id", "hero_level").Refers("mission_condition_cnt", levels, "level");
    // The meaning of `condition_sub` changes with the condition: a training, a crystal or a shop
    // row. Each is checked only among the missions that use it that way.
    missions.Where("condition_id", "training").Refers("condition_sub", book["Training"], "rNo");
    missions.Where("condition_id", "crystal_level")
        .Refers("condition_sub", book["AwakeningCrystal"], "rNo");
    // Only shop rows that are free qualify, so the guide cannot ask for a purchase.
    missions.Where("condition_id", "shop_package_free")
        .Refers("condition_sub", book["Shop"].Where("purchase_type", "free"), "rNo");

    const Sheet locks = book["ContentsUnlock"];
    locks.Unique("button").Members<eButtonUnlockType>("button").Members<eButtonUnlockCondition>(
        "visible_condition unlock_codition");
    locks.Has("button",
              "slot_skill_1 slot_skill_2 slot_skill_3 slot_skill_4 slot_skill_5 slot_skill_6");
    // Skill slots open by hero level or by mission only, while other buttons may use any member of
    // the condition enum.
    locks.Where("button", "slot_skill_*").OneOf("unlock_codition", "hero_level mission");
    // Each condition has its number in a second column, named like the first with `_cnt` added,
    // such as `unlock_codition_cnt`. The name is put together here, so both columns must keep the
    // same spelling.
    for (const std::string condition : {"visible_condition", "unlock_codition"}) {
        locks.Where(condition, "mission").Refers(condition + "_cnt", missions, "rNo");
        locks.Where(condition, "hero_level").Refers(condition + "_cnt", levels, "level");
    }

    const Sheet dialogues = book["TutorialDialogue"];
    dialogues.Unique("rNo")
        .Texts("rNo", "tutorial_{0}")
        .Members<eTutorialCondition>("trigger_condition");
    // A dialogue may follow a mission, named by its `rNo`, or another dialogue, named by
    // `dialogue_id` and not by the number of one of its rows.
    dialogues.Where("trigger_condition", "mission").Refers("trigger_value", missions, "rNo");
    dialogues.Where("trigger_condition", "tutorial")
        .Refers("trigger_value", dialogues, "dialogue_id");
    // A costume id of -1 is exempt from the lookup; any other must be a real costume.
    book["Speech"]
        .Members<eSpeechType>("condi_type_1")
        .Texts("local_key")
        .Except("costume_id", "-1")
        .Refers("costume_id", book["Costume"], "costume_id");
}

}  // namespace game
