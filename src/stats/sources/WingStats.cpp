/*
 * Adds up what the owned wings and the essences set in them give. Compute first indexes the level
 * rows of owned wings by option type, and the later steps look their options up in that index, so
 * it has to be filled before them. Fixed options go into the stats at once, some scaled by a count
 * or by a worn item. Options that answer a weapon swap stay out of the stats and become timed
 * buffs in CallWeaponSwap, which uses the same index.
 */
#include <map>

#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

constexpr double WingPercent = 0.01F;  // a little short of a hundredth
constexpr int AwakeningOption = 4;
constexpr int EssenceOption = 49;
constexpr float SwapBuffSeconds = 10;

// The options that raise the main stat of a worn item, and what the altar adds to that.
struct ItemOption {
    int Type;
    eEquipmentType Item;
    eStat OfAltar;
};

// Ring and necklace share one altar stat, as do dagger and bow, so when both options of a pair
// apply their shares add up in it.
constexpr ItemOption ItemOptions[] = {{7, eEquipmentType::ring, eStat::add_armor_hp},
                                      {8, eEquipmentType::dagger, eStat::add_weapon_attack_damage},
                                      {9, eEquipmentType::bow, eStat::add_weapon_attack_damage},
                                      {10, eEquipmentType::necklace, eStat::add_armor_hp}};

enum class eWingCount { Once, DaggerCostumes, BowCostumes, Wings, SkillLevels };

// The options whose value is added, once or for each of something.
struct AddedOption {
    int Type;
    eStat To;
    eWingCount Times = eWingCount::Once;
};

// The third field is given only where the value is multiplied by a count. With a value1 of 5 and
// 12 owned wings, option 46 adds 60.
constexpr AddedOption AddedOptions[] = {
    {11, eStat::add_card_equip_effect_per},
    {12, eStat::add_buff_skill_ss_set_effect_per},
    {16, eStat::add_active_skill_ss_set_effect_per},
    {18, eStat::add_dagger_costume_have_effect_per},
    {19, eStat::add_bow_costume_have_effect_per},
    {20, eStat::all_monster_damage_down_per},
    {23, eStat::add_training_effect_per},
    {27, eStat::bow_active_skill_level},
    {28, eStat::bow_buff_skill_level},
    {29, eStat::dagger_active_skill_level},
    {30, eStat::dagger_buff_skill_level},
    {31, eStat::super_monster_damage_per, eWingCount::DaggerCostumes},
    {32, eStat::super_boss_damage_per, eWingCount::BowCostumes},
    {35, eStat::all_monster_damage_down_mul},
    {46, eStat::super_monster_damage_per, eWingCount::Wings},
    {47, eStat::super_boss_damage_per, eWingCount::Wings},
    {48, eStat::add_equipment_unique_option_per},
    {50, eStat::add_pet_equipment_effect_per},
    {51, eStat::add_clover_effect_per},
    {52, eStat::hp_per_to_attack_damage_per},
    {53, eStat::add_card_master_effect_per},
    {54, eStat::add_skill_master_effect_per},
    {55, eStat::super_active_skill_damage, eWingCount::SkillLevels},
    {56, eStat::super_buff_skill_damage, eWingCount::SkillLevels},
    {57, eStat::monster_damage_down_mul},
    {58, eStat::add_title_have_effect_per},
    {59, eStat::over_critical_rate_to_power}};

// The options that answer a swap. The first ones add their value by chance; the others multiply
// their stat by it.
constexpr int LastChanceOption = 3;
// The numbers decide the branch in CallWeaponSwap: types up to LastChanceOption roll for their
// buff, the higher ones multiply. A new option that works by chance but has a higher number would
// need that test changed as well.
constexpr std::pair<int, const char*> SwapOptions[] = {{1, "active_damage_per_end"},
                                                       {2, "buff_damage_per_end"},
                                                       {3, "enhance_attack_damage_per_end"},
                                                       {13, "hyper_enhance_attack_damage"},
                                                       {14, "hyper_active_skill_damage"},
                                                       {15, "hyper_buff_skill_damage"},
                                                       {17, "mastery_attack_damage_per"},
                                                       {21, "mastery_hp_per"},
                                                       {22, "mastery_attack_speed_per"},
                                                       {24, "ultra_active_skill_damage"},
                                                       {25, "ultra_buff_skill_damage"},
                                                       {26, "ultra_enhance_attack_damage"},
                                                       {33, "hyper_attack_damage_per"},
                                                       {34, "hyper_hp_per"},
                                                       {36, "hyper_attack_speed"},
                                                       {37, "ultra_attack_damage_per"},
                                                       {38, "ultra_hp_per"},
                                                       {39, "ultra_attack_speed"},
                                                       {40, "card_attack_damage_per"},
                                                       {41, "card_hp_per"},
                                                       {42, "card_attack_speed_per"},
                                                       {43, "hyper_damage_increase"},
                                                       {45, "hyper_critical_damage"},
                                                       {60, "hyper_skill_damage"},
                                                       {61, "hyper_normal_attack_per"}};

// The option of every owned wing, and the essences that are set in the wings.
class WingStats : public StatSource {
    // These are what Compute draws on: the altar's stats directly, the others through the player's
    // record. The totals that CallWeaponSwap reads are absent, because they are read at the moment
    // of the swap and not in Compute.
    StatReads Reads() const override {
        return {.Sources = {eStatSource::Altar, eStatSource::Awakening, eStatSource::Costume,
                            eStatSource::Equipment, eStatSource::Skill}};
    }

    // Null tells the caller that no owned wing has this option, and every step here then leaves
    // the option out.
    const WingLevelSpecData* GetWingLevelSpecData(int optionType) const override {
        const auto option = _wingStatDic.find(optionType);
        return option == _wingStatDic.end() ? nullptr : option->second;
    }

    void FollowCombat() override {
        Follow(KxEventHandler::CallWeaponSwap, &WingStats::CallWeaponSwap);
    }

    // Essences are added for each wing in the list, without asking whether it is owned. They come
    // after UpdateWingStats because option 49 strengthens them.
    void Compute() override {
        UpdateWingStats();
        RaiseAwakening();
        UpdateEquipOptions();
        for (const WingUserData& wing : Record().Wing()._wingList) {
            for (const EssenceUserData& essence : wing._essenceList) AddEssence(essence);
        }
    }

    // A wing has the level of our own player's, also for an opponent, who must leave no trace in
    // our record.
    void UpdateWingStats() {
        _wingStatDic.clear();
        for (const WingUserData& wing : Record().Wing()._wingList) {
            const WingSpecData* spec = wing._have ? wing.GetWingSpec() : nullptr;
            if (!spec) continue;
            // Should two owned wings share an option type, the first in the list keeps it, since
            // try_emplace leaves an existing entry as it is.
            if (const WingLevelSpecData* level = KxSpecData::GetWingLevel(wing._wingId))
                _wingStatDic.try_emplace(spec->option_type, level);
        }
    }

    void RaiseAwakening() {
        const WingLevelSpecData* option = GetWingLevelSpecData(AwakeningOption);
        const auto* grade = KxSpecData::GetAwakening(Record().GetAwakeningGradeId());
        if (!option || !grade) return;
        // The option gives a share of the awakening grade's own increase on top: with an
        // atk_increase of 200 and a value1 of 50, about 100 is added here. Without the option or a
        // grade, nothing changes.
        _stat.damage_multiply += grade->atk_increase * (option->value1 * WingPercent);
        _stat.hp_multiply += grade->hp_increase * (option->value1 * WingPercent);
    }

    void UpdateEquipOptions() {
        const Stat& altar = Hero()._heroStats.GetSource(eStatSource::Altar).GetStat();
        for (const auto& [type, kind, stat] : ItemOptions) {
            const WingLevelSpecData* option = GetWingLevelSpecData(type);
            // An id of 0 stands for both a missing option and an empty slot, and either way the
            // item is skipped before its record is read.
            const int id = option ? Record().GetEquippedID(kind) : 0;
            const EquipmentStatSpecData* row = id ? KxSpecData::GetEquipmentStat(id) : nullptr;
            if (!row) continue;
            const double share = option->value1 * WingPercent;
            // The worn item's stats at its present level are added once more, scaled by the share.
            // A value1 of 50 gives about half of them.
            Stat::Sum(_stat, row->GetEquipStats(Record().GetEquipmentUserData(id)->_level, share));
            // The altar's bonus is repeated in the same proportion: a share of 0.5 and an altar
            // value of 20 add 0.5 * 20 * 0.01 = 0.1 to the same stat.
            _stat.Add(stat, share * altar.Get(stat) * 0.01);
        }
        for (const auto& [type, stat, times] : AddedOptions) {
            if (const auto* option = GetWingLevelSpecData(type))
                _stat.Add(stat, option->value1 * CountOf(times));
        }
    }

    // Gives the factor for an added option. It may be 0, for instance with no costume owned, and
    // the option then adds nothing. Costumes are what remains once the other kinds have returned.
    double CountOf(eWingCount what) const {
        if (what == eWingCount::Once) return 1;
        if (what == eWingCount::Wings) return Record().Wing().GetHaveCount();
        double count = 0;
        if (what == eWingCount::SkillLevels) {
            // The levels of all skills in the record are summed, worn or not: levels 3, 5 and 2
            // make a factor of 10.
            for (const SkillUserData& skill : Record().Skills()._list) count += skill._level;
            return count;
        }
        for (const CostumeUserData& costume : Record().Costume()._costumeList) {
            // Ids from FirstBowId on are bows and those below it are daggers. Comparing the two
            // truth values lets one loop count either kind.
            const bool isBow = costume._costumeId >= CostumeSpecData::FirstBowId;
            if (costume._isHave && isBow == (what == eWingCount::BowCostumes)) ++count;
        }
        return count;
    }

    void AddEssence(const EssenceUserData& essence) {
        const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
        if (!row) return;
        const WingLevelSpecData* option = GetWingLevelSpecData(EssenceOption);
        // Option 49 raises an essence's basic value: a value1 of 50 makes the factor about 1.5, so
        // a basic value of 10 counts as 15. A missing option or a value of 0 or less leaves the
        // factor at 1.
        const double factor = option && option->value1 > 0 ? 1 + option->value1 * WingPercent : 1;
        _stat.SetAddValueByKey(row->basic_option_type, factor * row->basic_option_value);
        // The rolled lines depend on the essence's grade and are not raised by the factor.
        for (const EssenceDiceOptionUserData& line : essence._optionList) {
            _stat.SetAddValueByKey(line._statName, line.GetStatValue(row->grade));
        }
    }

    void CallWeaponSwap(Entity* owner) {
        if (!IsMyHero(owner)) return;
        for (const auto& [type, key] : SwapOptions) {
            const WingLevelSpecData* option = GetWingLevelSpecData(type);
            if (!option) continue;
            // Each option has a buff id of its own, such as wingOption13, so the buffs of
            // different options don't replace one another.
            const std::string id = "wingOption" + ToText(type);
            if (type > LastChanceOption) {
                // The buff of an earlier swap goes before the stat is read, so that the boost
                // isn't worked out on top of itself.
                KxEventHandler::CallRemoveBuffNesting(owner, id);
                // Buffs add, so a multiplication is given as the difference: with a plain value of
                // 200 and a value1 of 1.5, the boost is 100 and the stat reaches 300.
                const double boost = Totals().GetPlainValue(key) * (option->value1 - 1);
                AddBuff(id.c_str(), key, boost, SwapBuffSeconds, 1);
            } else if (option->value2 >= Random::Range(1, 101)) {
                AddBuff(id.c_str(), key, option->value1, SwapBuffSeconds, 1);
            }
        }
    }

    std::map<int, const WingLevelSpecData*> _wingStatDic;  // by the type of the option
};

STAT_SOURCE(Wing, WingStats);

}  // namespace
}  // namespace game
