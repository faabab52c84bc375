#include <map>

#include "battle/HitInfo.h"
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "skills/SkillData.h"
#include "stats/StatSource.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

// The unique options that are simply added, by type.
constexpr std::pair<int, eStat> PlainOptions[] = {{1, eStat::kill_monster_hp_per_and_boss_cri_dmg},
                                                  {2, eStat::active_skill_critical_rate},
                                                  {6, eStat::attack_damage_per},
                                                  {7, eStat::buff_skill_add_level},
                                                  {8, eStat::active_skill_damage_per},
                                                  {9, eStat::enhance_attack_damage_per}};

enum class eOccasion { EnhancedCritical, BuffSkill, ActiveSkill, Swap };

// The unique options that become a buff in combat.
struct Trigger {
    int Type;
    eOccasion Occasion;
    const char* BuffId;
    const char* StatKey;
    float Seconds;
    int MaxStacks;
};

constexpr Trigger Triggers[] = {
    {3, eOccasion::EnhancedCritical, "_uniqueDic[3]", "enhance_attack_critical_power", 5, 10},
    {4, eOccasion::BuffSkill, "_uniqueDic[4]", "attack_speed", 5, 5},
    {5, eOccasion::ActiveSkill, "_uniqueDic[5]", "active_skill_damage_per", 5, 5},
    {10, eOccasion::Swap, "_uniqueDic[10]", "normal_attack_critical_rate", 10, 1},
    {11, eOccasion::Swap, "_uniqueDic[11]", "active_skill_critical_rate", 10, 1},
    {12, eOccasion::Swap, "_uniqueDic[12]", "enhance_attack_critical_rate", 10, 1}};

// The four items that are worn, with their dice and their unique options.
class EquipmentStats : public StatSource {
    StatReads Reads() const override {
        return {.Totals = {eStat::add_equipment_unique_option_per}};
    }

    void FollowCombat() override {
        Follow(KxEventHandler::CallUseSkill, &EquipmentStats::CallUseSkill);
        Follow(KxEventHandler::CallWeaponSwap, &EquipmentStats::CallWeaponSwap);
        Follow(KxEventHandler::CallHeroCriticalHit, &EquipmentStats::CallHeroCriticalHit);
    }

    void Compute() override {
        _uniqueDic.clear();
        const int preset = Record().GetPresetIdx();
        using enum eEquipmentType;
        for (const eEquipmentType type : {dagger, bow, ring, necklace}) {
            AddItem(Record().GetEquippedID(type, preset), preset);
        }
    }

    void AddItem(int id, int preset) {
        if (id == 0) return;
        const EquipmentSpecData* spec = KxSpecData::GetEquipment(id);
        const EquipmentStatSpecData* stats = KxSpecData::GetEquipmentStat(id);
        EquipmentUserData* item = spec && stats ? Record().GetEquipmentUserData(id) : nullptr;
        if (!item) return;

        if (const auto* option = KxSpecData::GetEquipmentUniqueOption(spec->rNo)) {
            AddUniqueOption(option->unique_option_type, option->GetStatValue(spec->star, Totals()));
        }
        Stat::Sum(_stat, stats->GetEquipStats(item->_level, 0));
        for (const DiceStatsUserData& dice : item->GetDiceStat(preset)) {
            const DiceOptionSpecData* row =
                dice._id ? KxSpecData::GetDiceOption(dice._id) : nullptr;
            if (row) _stat.SetAddValueByKey(row->stat, dice._value);
        }
    }

    void AddUniqueOption(int type, double value) {
        _uniqueDic[type] += value;
        for (const auto& [plainType, stat] : PlainOptions) {
            if (plainType == type) _stat.Add(stat, value);
        }
    }

    void Fire(const Entity* owner, eOccasion occasion) const {
        if (!IsMyHero(owner)) return;
        for (const Trigger& trigger : Triggers) {
            const auto option = _uniqueDic.find(trigger.Type);
            if (trigger.Occasion != occasion || option == _uniqueDic.end()) continue;
            AddBuff(trigger.BuffId, trigger.StatKey, option->second, trigger.Seconds,
                    trigger.MaxStacks);
        }
    }

    void CallUseSkill(Entity* owner, SkillData* skill) {
        const std::string& type = skill->_skillSpecData->skill_type;
        if (type == Utils::SKILL_TYPE_ACTIVE) Fire(owner, eOccasion::ActiveSkill);
        if (type == Utils::SKILL_TYPE_BUFF) Fire(owner, eOccasion::BuffSkill);
    }

    void CallWeaponSwap(Entity* owner) { Fire(owner, eOccasion::Swap); }

    void CallHeroCriticalHit(Entity* owner, const HitInfo* hit, Entity*) {
        if (hit->_attackType == eAttackType::EnhanceAttack)
            Fire(owner, eOccasion::EnhancedCritical);
    }

    std::map<int, double> _uniqueDic;  // from a type of unique option to the sum of its values
};

STAT_SOURCE(Equipment, EquipmentStats);

}  // namespace
}  // namespace game
