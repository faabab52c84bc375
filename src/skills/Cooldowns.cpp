// What the skill controller does as time passes: cooldowns and the weapon swap.

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "core/KxEventHandler.h"
#include "core/text/Extensions.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "playerdata/UserDataEntity.h"
#include "shell/Alerts.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillCast.h"
#include "stats/Stat.h"
#include "stats/sources/CardStats.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/Masteries.h"

namespace game {
namespace {

// The skills whose timer a change of mode completes, in this order.
constexpr int LingeringSkills[] = {6, 7, 8, 9, 10, 11, 12, 38, 19, 20, 21, 22, 23, 24, 40, 43, 45};

}  // namespace

// A cooldown counts up to its maximum, so a full one means that the skill is ready. The mastery
// values are the same for all skills, so they are read once before the loop.
void HeroSkillEntity::UpdateCool() {
    if (!gameState.HasDriver) return;
    const MasterySpeeds masteries{_heroEntity->GetMasteryValue(Masteries::FocusRecovery),
                                  _heroEntity->GetMasteryValue(Masteries::ActiveSkillRecovery),
                                  _heroEntity->GetMasteryValue(Masteries::BuffSkillRecovery)};
    for (SkillData* skill : _mySkillList) {
        if (skill->_curCool < 0 || skill->IsCoolMax()) continue;
        // The speed is in percent on top of the normal pace: 50 adds 1.5 seconds for each second
        // that passes.
        skill->_curCool += (1 + GetCoolSpeedPer(*skill, masteries) / 100) * Time::Delta();
    }
}

// Adds up percentages, which UpdateCool turns into a factor. The weapon stats, the card synergy
// and the mastery for buffs count for buff skills alone, hence the early return for the others.
double HeroSkillEntity::GetCoolSpeedPer(const SkillData& skill,
                                        const MasterySpeeds& masteries) const {
    const Stat& stats = _heroEntity->GetStats();
    double speed = stats.skill_cooltime_speed;
    if (stats.battle_buff != 0) speed += masteries.InBattle;
    if (skill.IsActive()) speed += masteries.OfActives;
    if (!skill.IsBuff()) return speed;

    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        if (!skill.IsFor(weapon)) continue;
        speed += ByWeapon(weapon, stats.dagger_buff_skill_cooltime_speed,
                          stats.bow_buff_skill_cooltime_speed);
        speed += _heroEntity->_heroStats.GetCardSynergyValue0(CardStats::SwiftSynergy(weapon), 2);
    }
    return speed + masteries.OfBuffs;
}

// Looks at the skills of the weapon in hand only. With an empty list the answer is true.
bool HeroSkillEntity::IsAllCoolDown() const {
    return std::ranges::none_of(GetCurrentSkillList(), &SkillData::IsCoolMax);
}

// The buff lasts a little longer than the pause, so it holds for as long as all skills cool.
Routine HeroSkillEntity::WatchAllCooling() {
    for (;;) {
        // The fraction is cut off, so a mastery value below 1 gives no buff.
        const int speed =
            Truncate<int>(_heroEntity->GetMasteryValue(Masteries::AttackSpeedWhileCooling));
        if (speed != 0 && IsAllCoolDown()) {
            AddBuff(*_heroEntity, "masteryValue32", "attack_speed", speed, 0.11F);
        }
        co_await Seconds(0.1);
    }
}

void HeroSkillEntity::AddAllCoolTime(float seconds) {
    for (SkillData* skill : _mySkillList) skill->_curCool += seconds;
}

void HeroSkillEntity::CoolTimeReset(SkillData* skill) {
    if (skill) skill->_curCool = 0;
}

// Completing a timer, rather than just dropping it, runs the end step that was given to
// SkillCast::Linger. The skills are made ready last, so that nothing done before can leave a
// cooldown or a playing mark behind.
void HeroSkillEntity::AllSkillCoolReset() {
    _heroEntity->StopAllRoutines();
    for (const int skill : LingeringSkills) Tween::Kill(SkillTimer(skill), this, true);
    _skill38Per = _skill40Per = _skill45Per = 0;
    KxEventHandler::CallKillAllSkill();
    MakeSkillsReady();
}

// Reaches the equipped skills only; an owned skill that is not equipped keeps its cooldown as it
// was.
void HeroSkillEntity::MakeSkillsReady() {
    for (SkillData* skill : _mySkillList) {
        skill->_curCool = skill->GetMaxCoolTime();
        skill->_isPlaying = false;
    }
}

float HeroSkillEntity::GetSwapCoolMax() const {
    // A reduction of 25 percent turns 8 seconds into 6.
    const double share = 1 - _heroEntity->GetStats().swap_cool_reduction / 100;
    return static_cast<float>(_swapCoolTime * share);
}

float HeroSkillEntity::GetSwapCoolPer() const {
    const float most = GetSwapCoolMax();
    // The comparison comes first, so a maximum of 0 counts as full and is never divided by.
    return _swapCool >= most ? 1 : std::max(_swapCool / most, 0.0F);
}

// Stops 0.05 seconds short of full, so the swap becomes ready through the next updates and not at
// once.
void HeroSkillEntity::SetFullSwapCool() { _swapCool = GetSwapCoolMax() - 0.05F; }

void HeroSkillEntity::UpdateSwapCool() {
    const UserDataEntity* data = _heroEntity->GetUserData();
    if (!gameState.HasDriver || !data) return;

    double seconds = Time::Delta();
    if (gameState.StageType == eStageType::Pvp) {
        if (gameState.IsAllEntityStop) return;
        // A value of 20 makes the swap cool 1.2 times as fast. The pointer is null until
        // InitPvpSkill has found the skill.
        if (_pvpSkill11) seconds *= 1 + _pvpSkill11->special_stat_value_01 / 100;
    }
    _swapCool += static_cast<float>(seconds);

    if (_swapCool < GetSwapCoolMax() || !data->IsAutoSwap()) return;
    // A real hero swaps by itself only if automatic skills are on too; for others automatic
    // swapping is enough.
    if (!_heroEntity->_isRealHero || data->IsAutoSkill()) SetWeapon();
}

void HeroSkillEntity::SetWeapon(int weaponType) {
    // Comes before the cooldown check, so a hero who cannot act gets no alert.
    if (!CanAct()) return;
    if (GetSwapCoolPer() < 1) {
        if (_heroEntity->_isRealHero) KxUi::ShowAlert(ToLocalizedString("cooltime_desc"));
        return;
    }
    _heroEntity->SetWeapon(weaponType, true);
    CallBackSwap();
    _swapCool = 0;
}

}  // namespace game
