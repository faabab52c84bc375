// How the skill controller starts and ends a skill, by its button or by itself.

#include <limits>
#include <map>
#include <utility>

#include "battle/KxEntity.h"
#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "core/text/Extensions.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"
#include "playerdata/UserDataEntity.h"
#include "shell/Alerts.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

std::map<int, SkillBehaviour>& Behaviours() {
    // Made on the first call, because behaviours are added while the static objects of other files
    // are set up, in an order that is not fixed.
    static std::map<int, SkillBehaviour> behaviours;
    return behaviours;
}

bool AreTargetsOnField() {
    // In the arena it takes at least two in the list for there to be an opponent.
    if (gameState.StageType == eStageType::Pvp) return KxEntity::ins->GetPvpList().size() > 1;
    return gameState.StageType != eStageType::PvpPet && !KxEntity::GetEnemyList().empty();
}

// Leaves a counter at 0 in place of its highest value.
void Wrap(std::uint32_t& count) {
    if (count == std::numeric_limits<std::uint32_t>::max()) count = 0;
}

}  // namespace

bool HasBehaviour(int skillId) { return Behaviours().contains(skillId); }

bool AddBehaviour(int skillId, SkillBehaviour behaviour) {
    // A second behaviour for the same id is dropped: the first stays and the answer is false.
    return Behaviours().emplace(skillId, std::move(behaviour)).second;
}

bool AddAimedBehaviour(int skillId, float range, bool (*use)(SkillCast, Entity& target)) {
    return AddBehaviour(skillId, [=](SkillCast cast, bool isAvailable) {
        Entity* target = cast.Near(range);
        // Without a target in range the skill is refused before `use` runs. `use` may still answer
        // false, and then the skill counts as not used.
        return target && (isAvailable || use(cast, *target));
    });
}

bool AddBuffBehaviour(int skillId, void (*use)(SkillCast)) {
    return AddBehaviour(skillId, [=](SkillCast cast, bool isAvailable) {
        if (!isAvailable) use(cast);
        return true;
    });
}

bool HeroSkillEntity::CanAct() const {
    // The update lock keeps other skills from starting until `EndSkill` lifts it.
    return gameState.HasDriver && !gameState.IsAllEntityStop && !_heroEntity->IsUpdateLock() &&
           !_heroEntity->IsDeath();
}

bool HeroSkillEntity::UseSkill(SkillData* skill, bool isAvailable) {
    if (!skill || skill->_isPlaying || !skill->IsCoolMax()) return false;
    if (!CanAct() || _heroEntity->IsStun()) return false;

    const auto behaviour = Behaviours().find(skill->_skillIdx);
    if (behaviour == Behaviours().end()) return false;
    // Stands last among the checks, because without `isAvailable` this call already runs the skill
    // and nothing may refuse it afterwards. Marking the skill as playing is left to the behaviour.
    if (!behaviour->second(SkillCast(*skill), isAvailable)) return false;
    if (!isAvailable) {
        Sound::Play("daggerSkillOn");
        KxEventHandler::CallUseSkill(_heroEntity, skill);
    }
    return true;
}

void HeroSkillEntity::UseSkill(SkillData* skill) {
    if (!skill || _heroEntity->IsStun()) return;
    // Only tells the player. The call below meets the same cooldown and refuses by itself.
    if (!skill->IsCoolMax()) KxUi::ShowAlert(ToLocalizedString("cooltime_desc"));
    UseSkill(skill, false);
}

Routine HeroSkillEntity::UseSkillsByItself() {
    for (;;) {
        UpdateAutoSkill();
        co_await Seconds(0.05);
    }
}

void HeroSkillEntity::UpdateAutoSkill() {
    if (!CanAct() || _heroEntity->IsPause()) return;
    // The setting binds only the real hero; others use their skills without asking for it.
    if (_heroEntity->_isRealHero && !_heroEntity->GetUserData()->IsAutoSkill()) return;
    if (!IsZero(_heroEntity->GetInputDirection()) || !AreTargetsOnField()) return;
    for (SkillData* skill : GetCurrentSkillList()) {
        // At most one skill starts in a pass, so those earlier in the list go first.
        if (UseSkill(skill, false)) return;
    }
}

// Null is allowed and only frees the hero. Taking back the playing mark with `exchange` makes a
// second call leave the cooldown alone.
void HeroSkillEntity::EndSkill(SkillData* skill) {
    // One that a change of mode has cut off is ready again, and stays so.
    if (skill && std::exchange(skill->_isPlaying, false)) CoolTimeReset(skill);
    // The cooldown has been dealt with by now; a dead or halted hero just keeps his lock and
    // animation.
    if (gameState.IsAllEntityStop || _heroEntity->IsDeath()) return;
    _heroEntity->SetUpdateLock(false);
    _heroEntity->SetAnimation(eState::Idle);
}

void HeroSkillEntity::UseActiveSkill(int skillId) {
    // Counted before the two calls, so that they find this use included, and wrapped only after
    // them.
    ++_activeSkillUseCount;
    ApplyMastery83();
    RollSkill42(skillId);
    Wrap(_activeSkillUseCount);
}

bool HeroSkillEntity::IsMaxMp(bool resetsIfFull) {
    const bool isFull = _heroEntity->_mpBar->IsMaxMp();
    // The answer tells how it was before the reset, so a caller that empties the bar still learns
    // that it was full.
    if (isFull && resetsIfFull) ResetMp();
    return isFull;
}

void HeroSkillEntity::ResetMp() { _heroEntity->_mpBar->ResetMp(); }

void HeroSkillEntity::UseEnhanceAttack() {
    ++_enhanceAttackUseCount;
    PvpSkill37();
    Wrap(_enhanceAttackUseCount);
}

// Wraps at once, so the count goes from 4294967294 straight to 0.
void HeroSkillEntity::UseNormalAttack() { Wrap(++_normalAtkUseCount); }

// Clears what must not carry over into the next life, or old uses would count towards new effects.
void HeroSkillEntity::ResetProperty() {
    _normalAtkUseCount = _activeSkillUseCount = _enhanceAttackUseCount = 0;
    // The last life may have ended in the middle of a dash.
    SetSolid(*_heroEntity, true);
    _skillBuff11 = false;
}

}  // namespace game
