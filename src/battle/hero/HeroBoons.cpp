// What masteries and costumes do for the hero in a battle.

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "core/scene/Effects.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/sound/Sound.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/growth/MasteryUserData.h"
#include "skills/HeroSkillEntity.h"
#include "tables/OptionSpecData.h"
#include "tables/hero/Masteries.h"

namespace game {
namespace {

constexpr char BattleBuffId[] = "mastery_92";
constexpr char BattleBuffOption[] = "mastery_92_option";  // seconds a stack, and the most stacks
constexpr float ForEver = 9999;

// They join the battle buff once it is full.
struct CrowningBuff {
    int Mastery;
    const char* Id;
    const char* StatKey;
};

constexpr CrowningBuff CrowningBuffs[] = {
    {Masteries::EnduranceAgainstBosses, "mastery_92_boss_per", "mastery94_boss_damage_per"},
    {Masteries::EnduranceAgainstMonsters, "mastery_92_monster_per",
     "mastery95_monster_damage_per"}};

constexpr char DungeonEndBuffId[] = "cos_remain_time_atk_buff";

constexpr float SpeechSeconds = 0.65F;

bool Happens(double percent) { return percent > Random::Range(0.0F, 100.0F); }

float WholeSeconds(double seconds) { return static_cast<float>(Truncate<int>(seconds)); }

}  // namespace

double HeroEntity::GetMasteryValue(int masteryId) const {
    return _userData->GetMastery(masteryId).GetStatValue();
}

double HeroEntity::GetMasteryBuffInterval() const {
    return KxSpecData::GetOptionValue(BattleBuffOption) -
           GetMasteryValue(Masteries::SoonerEndurance);
}

void HeroEntity::GrowWithBattle() {
    const double value = GetMasteryValue(Masteries::Endurance);
    if (value == 0) return;
    _nextMasteryBattleBuffSec = _battleDuration + std::max(1.0, GetMasteryBuffInterval());
    const OptionSpecData* option = KxSpecData::GetOption(BattleBuffOption);
    if (!option) return;

    KxEventHandler::CallAddBuffNesting(this, BattleBuffId, "mastery92_attack_damage_per", value,
                                       ForEver, Truncate<int>(option->value_1), nullptr);
    const BuffNesting* buff = FindBuff(BattleBuffId);
    if (!buff || !buff->IsMaxCount()) return;
    for (const CrowningBuff& crown : CrowningBuffs) {
        if (const double bonus = GetMasteryValue(crown.Mastery); bonus != 0) {
            KxEventHandler::CallAddBuffNesting(this, crown.Id, crown.StatKey, bonus, ForEver, 1,
                                               nullptr);
        }
    }
}

bool HeroEntity::IsResurrection() {
    const Stat& stats = GetStats();
    if (_remainResurrectionCount == 0 || stats.mastery_resurrection_prob == 0) return false;
    if (!Happens(stats.mastery_resurrection_prob)) return false;

    Resurrection(static_cast<float>(stats.mastery_resurrection_hp_rate));
    --_remainResurrectionCount;
    if (const auto seconds = static_cast<float>(stats.mastery_resurrection_invincible_sec);
        seconds > 0) {
        KxEventHandler::CallAddBuffNesting(this, "invincible", "invincible", 1, seconds, 1,
                                           nullptr);
    }
    if (Happens(GetMasteryValue(Masteries::FreshSkills))) _skillEntity->AddAllCoolTime(ForEver);
    return true;
}

// With no hp at all he would neither act nor die.
void HeroEntity::Resurrection(float hpRate) {
    Utils::CreateFx("FX_Resurrection", nullptr, GetCenterPos());
    Sound::Play("FX_Resurrection");
    _skillEntity->SpeechSkill("resurrection", SpeechSeconds);
    SetHp(std::max(BigInt(1), ScaledByPercent(GetMaxHp(), hpRate * 100)));
}

void HeroEntity::StartDungeonEnterBuff() {
    const auto [seconds, value] = CostumeBuff(KxUserData::Mine(), eCostumeBonus::DungeonStartBuff);
    if (seconds <= 0) return;
    KxEventHandler::CallAddBuffNesting(this, "sp_costume_buff", "costume_special_10_value", value,
                                       WholeSeconds(seconds), 1, nullptr);
}

void HeroEntity::ApplyNormalDungeonRamainTimeBuff(float remainTime) {
    if (FindBuff(DungeonEndBuffId)) return;
    const auto [seconds, value] = CostumeBuff(KxUserData::Mine(), eCostumeBonus::DungeonEndBuff);
    if (seconds == 0 || seconds < remainTime) return;
    KxEventHandler::CallAddBuffNesting(this, DungeonEndBuffId, "costume_buff_attack_damage_per",
                                       value, WholeSeconds(seconds), 1, nullptr);
}

void HeroEntity::AddNormalMonsterKillCnt(int killCnt, float limitSec) {
    if (_killWindowSec <= 0) _killWindowSec = limitSec;
    _killCount += killCnt;
}

void HeroEntity::ResetNormalMonsterKillCnt() {
    _killCount = 0;
    _killWindowSec = 0;
}

}  // namespace game
