// The rules of the tables of cards, costumes, wings, pets and summons.
#include "core/Constants.h"
#include "core/enums/GearEnums.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "core/enums/PetEnums.h"
#include "core/enums/SummonType.h"
#include "engine/base/Text.h"
#include "playerdata/collection/CostumeBonus.h"
#include "tables/checks/Sheet.h"
#include "tables/checks/TableChecks.h"
#include "tables/collection/PetAdventureStats.h"

namespace game {

// Below the top grade, merging or upgrading leads to the row with the next id, of a higher grade.
static void DemandNextGrade(const Sheet& sheet, std::string_view id) {
    // Some tables write grades in capitals and others in small letters, so the text is lowered
    // before it is parsed.
    const auto gradeOf = [](const SheetRow& row) {
        return ParseEnum<eGrade>(ToLower(row.Text("grade")));
    };
    // Both spellings of the top grade are left out, since nothing has to follow it.
    sheet.Except("grade", "sss SSS").Each([&](const SheetRow& row) {
        // The row with id 12 is followed by the one with id 13, wherever that stands in the sheet.
        // Only the rows of the sheet passed in are searched, so a caller can narrow the search by
        // passing a group.
        const Sheet next = sheet.Where(id, ToText(row.Number(id) + 1));
        // The test for an empty result must come first, because `Rows()[0]` needs a row. An equal
        // grade is refused as well as a lower one.
        row.Demand(!next.Rows().empty() && gradeOf(next.Rows()[0]) > gradeOf(row), id,
                   "is not followed by its next grade");
    });
}

// A card counts once, and one of grade SSS once for each star and each transcend star.
static void CheckCardOptions(const Sheet& cards, const Sheet& options) {
    constexpr int TopTranscendStar = 4;
    const Sheet steps = options.Where("data_type", "card_transcend_info_*");
    // A blank `value_1` marks the last step, so it has to be blank at star 4 and filled at each
    // other star. A blank one earlier would end the ladder too soon, and a filled one at star 4
    // would promise a step that does not exist.
    steps.Each([](const SheetRow& row) {
        const bool isTop =
            row.Text("data_type") == "card_transcend_info_" + ToText(TopTranscendStar);
        row.Demand(row.IsBlank("value_1") == isTop, "value_1",
                   "must be 0 at star 4, and only there");
    });
    // The loop above says nothing about a row that is absent, so the last step is asked for by
    // name.
    steps.Has("data_type", "card_transcend_info_" + ToText(TopTranscendStar));
    // Stars are rows of "Card" and so are in the row count already; only the transcend stars are
    // added, four for each SSS card type. With 100 rows and 5 such types the most is 100 + 4 * 5 =
    // 120.
    const auto most =
        std::ssize(cards.Rows()) +
        TopTranscendStar * std::ssize(cards.Where("grade", "sss").Groups("card_type"));
    // A threshold equal to the most can still be reached with a full collection, so with the
    // numbers above 120 passes and 121 does not.
    options.Where("data_type", "card_master_*").Each([&](const SheetRow& row) {
        row.Demand(row.Number("value_0") <= static_cast<double>(most), "value_0",
                   "is more than all cards give");
    });
}

void CheckCardTables(Workbook& book) {
    const Sheet cards = book["Card"], synergies = book["CardSynergy"],
                collections = book["Collection"];
    cards.Counts("rNo")
        .Texts("card_title", "creature_{0}")
        .Members<eGrade>("grade")
        .Stats("card_stat_type_* leader_stat")
        .Positive("card_stat_value_* synergy_change_cnt");
    cards.Refers("synergy_slot_cnt", synergies, "slot");
    // Star 4 is the last, so it must ask for 0, while each other star asks for at least 2.
    cards.Except("star", "4").Within("need_upgrade_count", 2, Sheet::NoLimit);
    cards.Where("star", "4").Within("need_upgrade_count", 0, 0);
    CheckCardOptions(cards, book["Option"]);
    for (const Sheet& kind : cards.Groups("card_type")) kind.Counts("star");
    // The whole sheet is passed, so the next id is looked for among all cards and not only among
    // those of one type.
    DemandNextGrade(cards, "rNo");

    // A type column that never falls also keeps the rows of one type next to each other.
    synergies.Texts("rNo", "card_synergy_{0}").Positive("value_0").NeverFalls("synergy_type slot");
    for (const Sheet& set : synergies.Groups("synergy_type"))
        set.Has("synergy_cnt", "2 4 6").Rises("synergy_cnt");

    collections.Counts("rNo")
        .OneOf("collection_type", "equipment skill card")
        .Has("collection_type", "equipment skill card");
    // The references run both ways: a collection needs its stats here, and below each stat row
    // needs its collection.
    collections.Positive("need_01").Refers("rNo", book["CollectionStat"], "collection_id");
    // What the `need_*` ids point to depends on the type: the same number may be a piece of
    // equipment, a skill or a card. Each type is therefore checked against its own table.
    collections.Where("collection_type", "equipment").Refers("need_*", book["Equipment"], "rNo");
    collections.Where("collection_type", "skill").Refers("need_*", book["Skill"], "rNo");
    collections.Where("collection_type", "card").Refers("need_*", cards, "rNo");
    book["CollectionStat"]
        .Refers("collection_id", collections, "rNo")
        .Stats("stat_type")
        .Positive("stat_value");
    for (const Sheet& levels : book["CollectionStat"].Groups("collection_id"))
        levels.NeverFalls("level stat_value");
}

static void CheckCostumes(Workbook& book) {
    const Sheet costumes = book["Costume"], levels = book["CostumeLevel"];
    costumes.Unique("costume_id")
        .Has("costume_id", "0 1000")
        .Positive("rNo default_transcend_grade")
        .Refers("costume_id", levels, "costume_id");
    costumes.Members<eWeaponType>("weapon_type")
        .Members<eItemType>("level_item_type")
        .Refers("event_id", book["Event"], "rNo");
    costumes.Texts("name_key")
        .Texts("special_stat_type", "costume_skill_name_{0} costume_skill_desc_{0}")
        .Texts("new_special_stat_type", "new_special_stat_type_{0}");
    // Being a number is not enough: the value must be one that `BonusOfSpecialStat` maps to a
    // bonus, or the costume would advertise an effect it does not have.
    costumes.Filled("new_special_stat_type").Each([](const SheetRow& row) {
        row.Demand(
            BonusOfSpecialStat(static_cast<int>(row.Number("new_special_stat_type"))).has_value(),
            "new_special_stat_type", "strengthens nothing");
    });
    costumes.Filled("special_stat_type")
        .Unique("special_stat_type")
        .Refers("special_stat_type", levels, "special_stat_type");
    // Costumes 0 and 1000 must exist but are exempt from the price rules, here and in the table of
    // levels.
    costumes.Except("costume_id", "0 1000")
        .Where("purchase_type", "gem")
        .Positive("purchase_amount");
    // In a warm-up row whose `desc2` is "costume", `value_1` holds the costume's id. The ids are
    // kept as texts and compared as texts below, so both tables must write them alike.
    const std::set<std::string> gifts = book["Option"]
                                            .Where("data_type", "special_event_warming_up_*")
                                            .Where("desc2", "costume")
                                            .Values("value_1");
    costumes.Where("purchase_type", "gem").Each([&](const SheetRow& row) {
        row.Demand(!gifts.contains(row.Text("costume_id")), "purchase_type",
                   "sells what the festival gives to everybody");
    });

    levels.Refers("costume_id", costumes, "costume_id")
        .Stats("basic_stat_type")
        .Except("costume_id", "0 1000")
        .Positive("need_item_amount");
    // The bonus must grow with each level, while the price may stay the same from one level to the
    // next.
    for (const Sheet& costume : levels.Groups("costume_id"))
        costume.Counts("level").Rises("basic_stat_value").NeverFalls("need_item_amount");
}

// Takes the highest `max_level` among the essences that fit the wing, times the largest number of
// slots, as the most a wing can add up to. If the best essence reaches 20 and there were 3 slots,
// a wing level could ask for 60 but not 61. With no fitting essence the most is 0, and any
// positive need is refused.
static void DemandReachableLevels(Workbook& book, const SheetRow& wing) {
    double top = 0;
    book["WingEssence"]
        .Where("essence_type", wing.Text("equip_essence_type"))
        .Each([&](const SheetRow& essence) { top = std::max(top, essence.Number("max_level")); });
    book["WingLevel"].Where("wing_id", wing.Text("wing_id")).Each([&](const SheetRow& level) {
        level.Demand(level.Number("need_essence_level") <= top * Utils::WING_ESSENCE_MAX_SLOT_CNT,
                     "need_essence_level", "is more than the essences of a wing can reach");
    });
}

static void CheckWings(Workbook& book) {
    const Sheet wings = book["Wing"], essences = book["WingEssence"],
                options = book["WingEssenceDiceOption"];
    wings.Unique("wing_id")
        .Unique("option_type")
        .Texts("wing_id", "wing_{0}")
        .Texts("option_type", "wing_stat_{0}");
    wings.Refers("wing_id", book["WingLevel"], "wing_id")
        .Refers("equip_essence_type", essences, "essence_type");
    wings.Refers("event_id", book["Event"], "rNo").Refers("unlock_stage_num", book["Stage"], "rNo");
    wings.Within("essence_slot_count", 1, Utils::WING_ESSENCE_MAX_SLOT_CNT)
        .Rewards("purchase_item_type", "need_item_amount")
        .Each([&](const SheetRow& wing) { DemandReachableLevels(book, wing); });
    for (const Sheet& wing : book["WingLevel"].Groups("wing_id"))
        wing.Refers("wing_id", wings, "wing_id").Counts("level").Rises("need_essence_level value1");

    essences.Unique("essence_id")
        .OneOf("grade", "D C B A S SS SSS")
        .Texts("essence_type", "essence_{0}")
        .Stats("basic_option_type")
        .Positive("basic_option_value");
    DemandNextGrade(essences, "essence_id");
    // `Values` gives each stat once, so this counts different stats within the essence's own
    // grade. Four sub option slots need at least five of them.
    essences.Each([&](const SheetRow& row) {
        const Sheet rolled = options.Where("dice_option_id", row.Text("dice_option_id"))
                                 .Where("grade", row.Text("grade"));
        row.Demand(std::ssize(rolled.Values("stat")) > row.Number("sub_option_slot_count"),
                   "dice_option_id", "has too few options in this grade");
    });
    options.Stats("stat").Positive("stat_min unit_step");

    const Sheet levels = book["WingEssenceLevel"];
    essences.Refers("group_item_type", levels, "group_item_type");
    levels.OneOf("group_item_type", "essence light_essence colorful_essence")
        .Positive("need_essence_piece disassemble_essence_piece");
    for (const Sheet& family : levels.Groups("group_item_type"))
        family.Counts("level").Has("grade", "D C B A S SS SSS").NeverFalls("need_essence_piece");
}

void CheckWardrobeTables(Workbook& book) {
    CheckCostumes(book);
    CheckWings(book);
}

static void CheckPetOptions(const Sheet& pets, const Sheet& options) {
    constexpr double PartySize = 6, MostBonus = 1.9, MostTimeSaved = 90;
    // The worst case is a full party with the highest bonus: 7.8 gives 7.8 * 6 * 1.9 = 88.92 and
    // passes, 7.9 gives 90.06 and does not.
    options.Where("data_type", "pet_adventure_time_down_per_*").Each([](const SheetRow& row) {
        row.Demand(row.Number("value_0") * PartySize * MostBonus <= MostTimeSaved, "value_0",
                   "lets a party shorten an adventure by more than 90 %");
    });
    // With a `value_0` of 3, each pet needs a `need_mp` of at least 5, so that 2 remain once the
    // discount is taken off.
    options.Where("data_type", "pvp_pet_item_effect_2").Each([&](const SheetRow& discount) {
        pets.Within("need_mp", discount.Number("value_0") + 2, Sheet::NoLimit);
    });
}

void CheckPetTables(Workbook& book) {
    const Sheet pets = book["Pet"], levels = book["PetLevel"], trips = book["PetAdventure"];
    pets.Unique("pet_id")
        .Texts("pet_key", "{0} skill_name_{0} skill_desc_{0}")
        .Refers("dice_option_id", book["DiceOption"], "dice_option_id");
    pets.Members<eElemental>("elemental")
        .Members<ePetSkill>("skill_type")
        .Members<ePetTarget>("atk_target skill_target");
    pets.Members<PetAdventureStats::StatType>("adventure_stat_type")
        .Texts("adventure_stat_type")
        .Chance("adventure_stat_value1");
    pets.Members<eGrade>("grade").Positive(
        "need_upgrade_count hp atk atk_speed need_mp skill_value2");
    CheckPetOptions(pets, book["Option"]);
    // Only the sets that pets use are held to these grades; the table is shared with equipment,
    // whose sets may hold others.
    for (const std::string& set : pets.Values("dice_option_id")) {  // the grades that stop a roll
        book["DiceOption"].Where("dice_option_id", set).OneOf("grade", "b a s ss sss");
    }
    // Only the forms of one pet are passed on, so the next id must belong to the same pet. A last
    // form below the top grade is refused even if another pet has the following id.
    for (const Sheet& forms : pets.Groups("pet_key"))
        DemandNextGrade(forms.Rises("hp atk"), "pet_id");
    // The level must exist for the pet's own grade; one that exists only for another grade does
    // not count. A group has at least one row, so `Rows()[0]` is there.
    for (const Sheet& grade : pets.Groups("grade"))
        grade.Refers("max_level", levels.Where("grade", grade.Rows()[0].Text("grade")), "level");
    for (const Sheet& grade : levels.Groups("grade"))
        grade.Counts("level").Positive("need_count").NeverFalls("need_count");

    book["PetSynergy"]
        .Members<eGrade>("grade")
        .Members<eElemental>("elemental")
        .Members<ePetSynergy>("synergy_type")
        .Stats("synergy_sub_type")
        .Within("need_cnt", 1, 6)
        .Positive("synergy_value1");

    trips.Has("elemental", "fire water grass")
        .Texts("name_key")
        .Members<eGrade>("need_pet_grade")
        .Refers("unlock_stage", book["Stage"], "rNo")
        .Positive("time_minute")
        .Rewards();
    for (const Sheet& element : trips.Groups("elemental"))
        element.Counts("difficulty").NeverFalls("unlock_stage");
}

void CheckSummonTables(Workbook& book) {
    const Sheet odds = book["SummonPercent"], levels = book["SummonReward"];
    odds.Members<eSummonType>("type")
        .Within("percent", 0, Sheet::NoLimit)
        .Unique("type level grade");
    odds.Where("type", "equipment").Refers("grade", book["Equipment"], "grade");
    odds.Where("type", "skill").Refers("grade", book["Skill"], "grade");
    odds.Where("type", "card").Refers("grade", book["Card"], "grade");
    odds.Where("type", "pet_char").Refers("grade", book["Pet"], "grade");
    // The altar draws items rather than grades: here the `grade` column names the reward and
    // `percent` stands in for its count.
    odds.Where("type", "altar").Rewards("grade", "percent");

    levels.Counts("rNo")
        .Has("type", "equipment skill card altar pet_char")
        .Positive("need_exp")
        .Rewards("bonus", "reward_count1");
    // Rows with a blank chance are dropped first. A level whose odds are all blank therefore
    // counts as having none, since nothing could be drawn there.
    for (const Sheet& kind : levels.Groups("type")) {
        const Sheet drawn = odds.Where("type", kind.Rows()[0].Text("type")).Filled("percent");
        kind.Counts("level").Refers("level", drawn, "level");
    }
}

}  // namespace game
