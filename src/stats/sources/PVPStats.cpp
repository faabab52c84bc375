#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "core/KxEventHandler.h"
#include "engine/base/Numbers.h"
#include "playerdata/UserDataEntity.h"
#include "skills/HeroSkillEntity.h"
#include "tables/collection/CostumeTables.h"

namespace game {
namespace {

// The arena skills that add their first value, those for each myth costume and those once.
constexpr std::pair<int, eStat> MythSkills[] = {{101, eStat::pvp_attack_damage_multiply},
                                                {103, eStat::pvp_hp_multiply},
                                                {104, eStat::pvp_damage_increase_multiply},
                                                {201, eStat::pvp_attack_speed_multiply}};
constexpr std::pair<int, eStat> LastingSkills[] = {
    {14, eStat::pvp_enhance_attack_damage},     {15, eStat::pvp_active_skill_damage_per},
    {16, eStat::pvp_buff_skill_damage_per},     {17, eStat::pvp_active_skill_end_damage_per},
    {18, eStat::pvp_buff_skill_end_damage_per}, {20, eStat::pvp_enhance_end_attack_damage}};

// An arena skill that is a buff of its second value. Its first is the duration, as a rule.
struct ArenaBuff {
    int Type;
    const char* Id;
    const char* StatKey;
    int MaxStacks = 1;
};

constexpr ArenaBuff EnhancedAttackBuff{5, "PvpSkill_5", "pvp_enhance_attack_damage", 10};
constexpr ArenaBuff ActiveSkillBuff{2, "PvpSkill_2", "pvp_active_skill_damage_per", 10};
constexpr ArenaBuff CountedBuff{203, "PvpSkill_203", "pvp_buff_skill_end_damage_multiply", 10};
constexpr float CountedBuffSeconds = 30;

constexpr ArenaBuff SwapBuffs[] = {{102, "PvpSkill_102", "pvp_active_skill_level_multiply"},
                                   {202, "PvpSkill_202", "pvp_buff_skill_level_multiply"},
                                   {23, "PvpSkill_23", "pvp_enhance_attack_damage", 10},
                                   {22, "PvpSkill_22", "pvp_buff_skill_damage_per", 10},
                                   {24, "PvpSkill_24", "pvp_active_skill_damage_per", 10},
                                   {28, "PvpSkill_28", "pvp_damage_deduction"},
                                   {29, "PvpSkill_29", "fighting_attack_damage_per", 10},
                                   {31, "PvpSkill_31", "fighting_hp_per", 10}};
constexpr ArenaBuff OpeningBuffs[] = {{26, "PvpSkill_26", "hyper_all_stat_per"},
                                      {27, "PvpSkill_27", "ultra_all_stat_per"}};
constexpr ArenaBuff LastSecondsBuffs[] = {{19, "PvpSkill_19", "pvp_attack_damage_per"},
                                          {21, "PvpSkill_21", "pvp_damage_deduction"},
                                          {25, "PvpSkill_25", "pvp_damage_reflect_per"},
                                          {30, "PvpSkill_30", "super_attack_damage_per"},
                                          {32, "PvpSkill_32", "super_hp_per"},
                                          {36, "PvpSkill_36", "active_skill_cool_down_sec"}};

// The equipped arena skills, which act only in the hero arena.
class PVPStats : public StatSource {
    using Row = const CostumeLevelSpecData*;

    static float SecondsOf(Row row) { return static_cast<float>(row->special_stat_value_01); }

    Row Find(int type) const {
        return IsMode(eStageType::Pvp) ? Hero().FindPvpSkill(type) : nullptr;
    }

    void FollowCombat() override {
        Follow(KxEventHandler::CallPVPStart, &PVPStats::StartPvp);
        Follow(KxEventHandler::CallPVPStatsUpdate, &PVPStats::UpdateDeltime);
        Follow(KxEventHandler::CallHeroEnhanceAttack, &PVPStats::CallHeroEnhanceAttack);
        Follow(KxEventHandler::CallUseSkill, &PVPStats::CallUseSkill);
        Follow(KxEventHandler::CallWeaponSwap, &PVPStats::CallWeaponSwap);
    }

    void Compute() override {
        if (!IsMode(eStageType::Pvp)) {
            _buffSkillCnt = 0;
            return Hero()._mpBar->SetMultiplyMaxMp(0);
        }
        if (const Row row = Find(204)) {
            _stat.pvp_buff_skill_damage_multiply += row->special_stat_value_02;
            _stat.buff_skill_duration_nerf_per += row->special_stat_value_01;
        }
        for (const auto& [type, stat] : MythSkills) {
            if (const Row row = Find(type))
                _stat.Add(stat, row->special_stat_value_01 * Record().GetMythCostumeCnt());
        }
        for (const auto& [type, stat] : LastingSkills) {
            if (const Row row = Find(type)) _stat.Add(stat, row->special_stat_value_01);
        }
        if (const Row row = Find(6)) {
            Hero()._mpBar->SetMultiplyMaxMp(static_cast<float>(row->special_stat_value_01));
            _stat.pvp_enhance_attack_damage += row->special_stat_value_02;
        }
    }

    void Raise(const ArenaBuff& buff, Row row, float seconds) const {
        AddBuff(buff.Id, buff.StatKey, row->special_stat_value_02, seconds, buff.MaxStacks);
    }

    void Raise(const ArenaBuff& buff) const {
        if (const Row row = Find(buff.Type)) Raise(buff, row, SecondsOf(row));
    }

    void StartPvp() {
        for (const ArenaBuff& buff : OpeningBuffs) Raise(buff);
    }

    void UpdateDeltime(float remainingTime) {
        for (const ArenaBuff& buff : LastSecondsBuffs) {
            const Row row = Hero().FindBuff(buff.Id) ? nullptr : Find(buff.Type);
            if (row && remainingTime <= row->special_stat_value_01) Raise(buff, row, remainingTime);
        }
    }

    void CallHeroEnhanceAttack(Entity* owner, Entity*, eWeaponType) {
        if (IsMyHero(owner)) Raise(EnhancedAttackBuff);
    }

    void CallUseSkill(Entity* owner, SkillData* skill) {
        if (!IsMyHero(owner) || !IsMode(eStageType::Pvp)) return;
        if (skill->IsActive()) {
            Raise(ActiveSkillBuff);
            if (const Row row = Find(3)) Hero().GetSkillEntity()->AddAllCoolTime(SecondsOf(row));
        }
        if (!skill->IsBuff()) return;
        ++_buffSkillCnt;
        const Row row = Find(CountedBuff.Type);
        if (!row || _buffSkillCnt < Truncate<int>(row->special_stat_value_01)) return;
        _buffSkillCnt = 0;
        Raise(CountedBuff, row, CountedBuffSeconds);
    }

    void CallWeaponSwap(Entity* owner) {
        if (!IsMyHero(owner)) return;
        HeroEntity* hero = &Hero();
        const auto endLater = [hero](TweenId id, Row row, Function<void()> end) {
            Tween::Kill(id, hero);
            Tween::After(SecondsOf(row), hero, std::move(end)).Id(id);
        };
        if (const Row row = Find(1)) {
            hero->_isActiveSkillFree = true;
            endLater("PvpSkill_1", row, [hero] { hero->_isActiveSkillFree = false; });
        }
        if (const Row row = Find(4)) {
            hero->_mpBar->SetAddMaxMp(Truncate<int>(-row->special_stat_value_02));
            endLater("PvpSkill_4", row, [hero] { hero->_mpBar->SetAddMaxMp(0); });
        }
        if (const Row row = Find(12)) {
            hero->InitPvpSkill12(row);
            Tween::After(SecondsOf(row), hero, [hero] { hero->InitPvpSkill12(nullptr); });
        }
        for (const ArenaBuff& buff : SwapBuffs) Raise(buff);
    }

    int _buffSkillCnt = 0;
};

STAT_SOURCE(Pvp, PVPStats);

}  // namespace
}  // namespace game
