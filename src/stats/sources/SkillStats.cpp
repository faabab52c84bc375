/*
 * Turns the hero's equipped skills into stats. Compute walks the skills of the current preset, has
 * AddPassive record the worn passives and add their rune values, and lets NoteRuneSet keep the
 * rune sets of passives, daggers and bows alike. The combat callbacks look passives up in the list
 * that Compute filled last, so a passive that has been taken off stops answering swaps and kills.
 * Each refresh also has the hero renew its max mp.
 */
#include "stats/sources/SkillStats.h"

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "battle/summons/SkillDagger.h"
#include "core/KxEventHandler.h"
#include "engine/base/Numbers.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

STAT_SOURCE(Skill, SkillStats);

constexpr int GradeSS = 5;
constexpr int SmallestSet = 2;
constexpr int SwapDamageSkill = 32;
constexpr int SwapSpeedLimitSkill = 46;

// The passive skills whose value is simply added.
constexpr std::pair<int, eStat> PlainPassives[] = {{33, eStat::monster_damage_per},
                                                   {34, eStat::boss_damage_per},
                                                   {36, eStat::skill_damage},
                                                   {27, eStat::critical_rate},
                                                   {26, eStat::enhance_attack_damage_per},
                                                   {41, eStat::passive_enhance_attck_damage_per}};

struct KillBuff {
    int Skill;
    const char* Id;
    const char* StatKey;
};

// Both need their passive to be worn. Value 0 is the strength, value_1 goes in as the time, and
// value_2 is cut to a whole number, where the swap buff passes a fixed 1.
constexpr KillBuff KillBuffs[] = {{30, "passiveSkill30", "attack_damage_per"},
                                  {31, "passiveSkill31", "attack_speed"}};

}  // namespace

// Null means that the passive isn't worn now, even if _records still holds it from earlier.
const SkillStatData* SkillStats::GetSkillStatData(int skillRno) const {
    for (const SkillStatData* passive : _equipped) {
        if (passive->_spec->rNo == skillRno) return passive;
    }
    return nullptr;
}

// The pointer leads into the vector, so it holds only until the next Compute. Null means fewer
// than two runes of ss or above.
const SkillRuneSetData* SkillStats::GetSSRuneSet(int skillRno) const {
    const auto set = std::ranges::find(_ssRuneSetList, skillRno, &SkillRuneSetData::_rNo);
    return set == _ssRuneSetList.end() ? nullptr : &*set;
}

void SkillStats::FollowCombat() {
    Follow(KxEventHandler::CallEnemyDeath, &SkillStats::CallBackEnemyKill);
    Follow(KxEventHandler::CallWeaponSwap, &SkillStats::CallBackSwap);
    Follow(KxEventHandler::CallHitEnemy, &SkillStats::CallHitEnemy);
}

void SkillStats::Compute() {
    // Both lists are built anew, while _records is left alone because others may still point into
    // it.
    _equipped.clear();
    _ssRuneSetList.clear();
    for (const eSkillType type : {eSkillType::passive, eSkillType::dagger, eSkillType::bow}) {
        for (const int id : Record().GetEquipSkills(type, Record().GetPresetIdx())) {
            const SkillSpecData* spec = KxSpecData::GetSkill(id);
            // Ids without a row in the skill table are passed over.
            if (!spec) continue;
            if (type == eSkillType::passive) AddPassive(*spec);
            NoteRuneSet(spec->rNo);
        }
    }
    // This has to follow the loop above, since GetSkillStatData finds nothing before the passives
    // are listed.
    for (const auto& [skill, stat] : PlainPassives) {
        if (const auto* passive = GetSkillStatData(skill)) _stat.Add(stat, passive->GetValue0());
    }
}

void SkillStats::OnRefreshed() { Hero().RefreshMaxMp(); }

void SkillStats::AddPassive(const SkillSpecData& spec) {
    SkillUserData& skill = Record().GetSkill(spec.rNo);
    // A passive that is worn again overwrites its old record in place. A map never moves its
    // entries, so pointers handed out before stay good and see the new content.
    _equipped.push_back(&(_records[spec.rNo] = {&Hero()._heroStats, &spec, &skill}));
    for (const SkillRuneUserData& rune : skill.GetSkillRuneList()) {
        if (const SkillRuneSpecData* row = rune.GetSkillRuneSpecData()) {
            _stat.SetAddValueByKey(row->stat_name, rune.GetRuneValue());
        }
    }
}

void SkillStats::NoteRuneSet(int skillRno) {
    const auto count =
        std::ranges::count_if(Record().GetSkill(skillRno).GetSkillRuneList(),
                              [](const SkillRuneUserData& rune) { return rune._grade >= GradeSS; });
    // Grades above ss count too: runes of grades 4, 5 and 6 give a count of 2 and are kept, while
    // a single one makes no set.
    if (count >= SmallestSet) _ssRuneSetList.push_back({skillRno, static_cast<int>(count)});
}

void SkillStats::CallBackSwap(Entity* owner) {
    if (!IsMyHero(owner)) return;
    if (const SkillStatData* passive = GetSkillStatData(SwapDamageSkill)) {
        AddBuff("passiveSkill32", "attack_damage_per", passive->GetValue0(),
                passive->_spec->value_1, 1);
    }
    if (const SkillStatData* passive = GetSkillStatData(SwapSpeedLimitSkill)) {
        // The hero gets the record itself and loses it again after value_1, when null is passed.
        owner->InitSkill46(passive);
        Tween::After(passive->_spec->value_1, owner, [owner] { owner->InitSkill46(nullptr); });
    }
}

void SkillStats::CallHitEnemy(Entity* owner, const HitInfo* hit, Entity* target) {
    if (IsMyHero(owner)) SkillDagger::RollBossDrop(*hit, *target);
}

void SkillStats::CallBackEnemyKill(Enemy* enemy, bool force) {
    // A forced death or one finished by somebody else earns no buff.
    if (force || !IsMyHero(enemy->GetFinishTarget())) return;
    for (const KillBuff& buff : KillBuffs) {
        if (const SkillStatData* passive = GetSkillStatData(buff.Skill)) {
            AddBuff(buff.Id, buff.StatKey, passive->GetValue0(), passive->_spec->value_1,
                    Truncate<int>(passive->_spec->value_2));
        }
    }
}

}  // namespace game
