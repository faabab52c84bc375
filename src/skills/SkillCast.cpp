#include "skills/SkillCast.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "game/GameState.h"
#include "stats/Stat.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

constexpr float SpeechSeconds = 0.65F;

std::string BuffIdOf(int rune) { return "runeValue" + ToText(rune); }

}  // namespace

std::optional<SkillCast> SkillCast::Of(const HeroSkillEntity& owner, int skillIdx) {
    SkillData* skill = owner.GetSkillData(skillIdx);
    return skill ? std::optional(SkillCast(*skill)) : std::nullopt;
}

float SkillCast::Value1() const { return _skill->_skillSpecData->value_1; }

float SkillCast::Value2() const { return _skill->_skillSpecData->value_2; }

eWeaponType SkillCast::Weapon() const {
    return _skill->IsFor(eWeaponType::bow) ? eWeaponType::bow : eWeaponType::dagger;
}

Entity* SkillCast::Near(float range) const {
    return KxEntity::ins->GetNearTarget(&Hero(), Hero().GetPosition(), range);
}

double SkillCast::Rune(int rune) const {
    if (rune == 0) return 0;
    const SkillRuneSpecData* row = KxSpecData::GetSkillRune(rune);
    if (row && row->skill_id != _skill->_skillIdx) {
        throw std::logic_error("skill " + ToText(_skill->_skillIdx) + " has no rune " +
                               ToText(rune));
    }
    return _skill->GetSkillRuneValue(rune);
}

float SkillCast::Scale(int rune) const {
    const float scale = 1 + Share(rune);
    if (gameState.StageType != eStageType::DungeonTranscend) return scale;
    const auto rangePer = static_cast<float>(Hero().GetStats().transcned_dungeon_skill_range_per);
    return scale * (1 + rangePer / 100);
}

void SkillCast::Perform(eState clip) const {
    Hero().SetAnimation(clip);
    Hero().SetUpdateLock(true);
    _skill->_curCool = 0;
    _skill->_isPlaying = true;
    SayName();
}

void SkillCast::Release(const Entity& target) const {
    _skill->_curCool = 0;
    CountUse();
    SayName();
    Hero().SetDirection(target.GetPosition());
}

void SkillCast::SayName() const {
    Owner().SpeechSkill("skill_name_" + ToText(_skill->_skillIdx), SpeechSeconds);
}

Tween& SkillCast::EndAfter(double seconds) const {
    return After(seconds, [cast = *this] { cast.End(); });
}

Tween& SkillCast::After(double seconds, std::function<void()> step) const {
    return Tween::After(seconds, &Owner(), std::move(step));
}

void SkillCast::Volley(int count, double interval, std::function<void(int)> step) const {
    game::Volley(Owner(), count, interval, std::move(step));
}

HitInfo SkillCast::Hit(HitRunes runes) const {
    return HitWithFactor(_skill->GetSkillDamagePer(Rune(runes.Damage)), runes);
}

HitInfo SkillCast::HitWithFactor(double factor, HitRunes runes) const {
    HitInfo hit =
        Hero().GetHitInfo(_skill->_skillIdx, Weapon(), eAttackType::Skill, factor, &Skill());
    hit._monsterDmgPer += Rune(runes.Monster) * runes.PerPoint;
    hit._bossDmgPer += Rune(runes.Boss) * runes.PerPoint;
    hit._ccDamagePer += Rune(runes.Ailing) * runes.PerPoint;
    hit._monsterKillHpPer += Rune(runes.Kill) * runes.PerPoint;
    SetDamageTextColor(hit, Weapon() == eWeaponType::bow ? eSkillText::Bow : eSkillText::Dagger);
    return hit;
}

void SkillCast::BuffHero(int rune, std::string_view stat, int maxStacks) const {
    const double value = Rune(rune);
    if (value != 0) AddBuff(Hero(), BuffIdOf(rune), stat, value, BuffSeconds, maxStacks);
}

void SkillCast::Afflict(Entity& target, int rune, std::string_view stat) const {
    const double value = Rune(rune);
    if (value != 0 && !target.IsDeath()) AddBuff(target, BuffIdOf(rune), stat, value);
}

void SkillCast::HealHero(int rune) const {
    const double share = Rune(rune);
    if (share > 0) Hero().HealPer(Truncate<std::int64_t>(share * 100), true);
}

std::function<void(Entity*)> SkillCast::Dot(int rune) const {
    const double percent = Rune(rune);
    if (percent == 0) return {};
    HitInfo hit =
        Hero().GetHitInfo(_skill->_skillIdx, Weapon(), eAttackType::Skill, percent * 0.01);
    hit._subAttackType = eSubAttackType::Dot;
    return [hit, rune](Entity* target) {
        if (target->IsDeath()) return;
        KxEventHandler::CallAddBuffNesting(target, BuffIdOf(rune), "dot", 1, BuffSeconds, 1, &hit);
    };
}

}  // namespace game
