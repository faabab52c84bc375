/*
 * Offers the steps that skills are built from: starting the cooldown, showing the name, reading
 * runes, making hits, and placing buffs or damage over time. A cast wraps one equipped skill, and
 * delayed steps carry a copy of it. Perform, Release, Begin and Linger are different ways to
 * start; all four reset the cooldown, but they differ in whether the skill is marked as playing
 * and whether the use is counted. Hit, PlainHit and Chain all end in HitWithFactor, while Dot
 * makes its own hit.
 */
#include "skills/SkillCast.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/ChainShot.h"
#include "core/KxEventHandler.h"
#include "core/looks/KxRes.h"
#include "core/pools/KxPool.h"
#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"
#include "game/GameState.h"
#include "playerdata/UserDataEntity.h"
#include "stats/Stat.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

constexpr float StunSeconds = 2;

std::string BuffIdOf(int rune) { return "runeValue" + ToText(rune); }

// At the hero's feet. Buff skills come in a row, so each takes the place of the last.
void ShowIcon(const HeroEntity& hero, int skillIdx) {
    constexpr std::string_view Name = "FX_BuffStart";
    // Without a screen there is nothing to show.
    if (Application::IsHeadless) return;
    if (GameObject* last = hero.GetStance()->Find(Name)) last->GetComponent<Pooled>()->Return();
    GameObject* sign = Utils::CreateFx(Name, hero.GetStance(), true);
    if (!sign) return;
    Sprite& icon = *sign->GetComponentInChildren<Sprite>();
    GameObject& place = icon.GetGameObject();
    icon.Image = KxRes::GetSkillSprite(skillIdx);
    // Starts from nothing, since a pooled object may come back with the scale at which it was
    // returned.
    place.Scale = Vector3();
    Tween::Start(&icon)
        .At(0.08)
        .To(&place, &Transform::Scale, {1, 1, 1}, 0.16, eEase::OutBack)
        .At(0.64)
        .To(&place, &Transform::Scale, {}, 0.14);
}

}  // namespace

// Empty if the skill is not equipped, so callers must check before they use the cast.
std::optional<SkillCast> SkillCast::Of(const HeroSkillEntity& owner, int skillIdx) {
    SkillData* skill = owner.GetSkillData(skillIdx);
    return skill ? std::optional(SkillCast(*skill)) : std::nullopt;
}

float SkillCast::Value1() const { return _skill->_skillSpecData->value_1; }

float SkillCast::Value2() const { return _skill->_skillSpecData->value_2; }

eWeaponType SkillCast::Weapon() const {
    // Bow is tested first, so a skill that fits both weapons counts as a bow skill here.
    return _skill->IsFor(eWeaponType::bow) ? eWeaponType::bow : eWeaponType::dagger;
}

Entity* SkillCast::Near(float range) const {
    return KxEntity::ins->GetNearTarget(&Hero(), Hero().GetPosition(), range);
}

std::optional<Vector3> SkillCast::Crowd(float outerRange, float innerRange) const {
    return FindCrowd(Hero(), outerRange, innerRange);
}

// Rune 0 means no rune and gives 0, which lets callers leave out the ones they do not need. A rune
// that belongs to another skill throws, so a mistaken number shows at once instead of passing as a
// wrong value.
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
    // The two bonuses multiply: a rune share of 0.2 and a range bonus of 50 percent give 1.2 * 1.5
    // = 1.8.
    return scale * (1 + rangePer / 100);
}

// For skills with a clip: the hero's updates are locked and the skill is marked as playing, and
// neither is undone here. The use is not counted here either.
void SkillCast::Perform(eState clip, float speechSeconds) const {
    Hero().SetAnimation(clip);
    Hero().SetUpdateLock(true);
    _skill->_curCool = 0;
    _skill->_isPlaying = true;
    SayName(speechSeconds);
}

// For skills that are over as soon as they are cast. Nothing is locked or marked as playing, so no
// end has to follow.
void SkillCast::Release(const Entity& target) const {
    _skill->_curCool = 0;
    CountUse();
    SayName();
    Hero().SetDirection(target.GetPosition());
}

// For skills that go on without a clip. The playing mark stays set until a later step ends the
// skill, for instance through EndAfter.
void SkillCast::Begin() const {
    _skill->_curCool = 0;
    _skill->_isPlaying = true;
    CountUse();
}

void SkillCast::SayName(float seconds) const {
    Owner().SpeechSkill("skill_name_" + ToText(_skill->_skillIdx), seconds);
}

Tween& SkillCast::EndAfter(double seconds) const {
    // Captures a copy, because this cast may be gone when the time is up.
    return After(seconds, [cast = *this] { cast.End(); });
}

// The rune adds seconds before the percentages apply. A base of 10, a rune of 2, no lengthening
// and a nerf of 20 percent give 12 * 0.8 = 9.6 seconds.
float SkillCast::BuffDuration(float base, int rune) const {
    const float longer = 1 + Hero().GetUserData()->GetBuffSkillAddDurationPer() / 100;
    const auto shorter = static_cast<float>(Hero().GetStats().buff_skill_duration_nerf_per);
    return (base + static_cast<float>(Rune(rune))) * longer * (1 - shorter / 100);
}

// Starts a buff skill that runs on a timer. The arena and mastery buffs get the same duration, so
// they end along with it. The timer carries the skill's id, by which AllSkillCoolReset finds it
// and completes it early.
Tween& SkillCast::Linger(float seconds, Function<void()> end) const {
    _skill->_curCool = 0;
    _skill->_isPlaying = true;
    SayName();
    ShowIcon(Hero(), _skill->_skillIdx);
    Owner().PvpSkill7(seconds);
    Owner().ApplyMastery82(seconds);
    return Tween::Start(&Owner())
        .Wait(seconds)
        .Id(SkillTimer(_skill->_skillIdx))
        .OnComplete([skill = _skill, end = std::move(end)] {
            // Cleared before the end step runs, so that step already sees the skill as finished.
            skill->_isPlaying = false;
            end();
        });
}

Tween& SkillCast::After(double seconds, Function<void()> step) const {
    return Tween::After(seconds, &Owner(), std::move(step));
}

// Remembers the hero's life at the start and compares it before each step. Asking only whether the
// hero is dead would let the rest of an old volley go on after a revival.
void SkillCast::Volley(int count, double interval, Function<void(int)> step) const {
    game::Volley(Owner(), count, interval,
                 [&hero = Hero(), life = Hero().GetLife(), step = std::move(step)](int index) {
                     if (hero.GetLife() == life && !hero.IsDeath()) step(index);
                 });
}

HitInfo SkillCast::Hit(HitRunes runes) const {
    // The damage rune works through the factor. HitWithFactor does not read it, so whoever passes
    // a factor of their own has to include it there.
    return HitWithFactor(_skill->GetSkillDamagePer(Rune(runes.Damage)), runes);
}

HitInfo SkillCast::HitWithFactor(double factor, HitRunes runes) const {
    HitInfo hit =
        Hero().GetHitInfo(_skill->_skillIdx, Weapon(), eAttackType::Skill, factor, &Skill());
    // A rune value of 30 with 0.5 per point adds 15 to the percentage; a rune of 0 adds nothing.
    hit._monsterDmgPer += Rune(runes.Monster) * runes.PerPoint;
    hit._bossDmgPer += Rune(runes.Boss) * runes.PerPoint;
    hit._ccDamagePer += Rune(runes.Ailing) * runes.PerPoint;
    hit._monsterKillHpPer += Rune(runes.Kill) * runes.PerPoint;
    SetDamageTextColor(hit, Weapon() == eWeaponType::bow ? eSkillText::Bow : eSkillText::Dagger);
    return hit;
}

// Strikes as hard as Hit with the same runes; only the look of the damage text differs.
HitInfo SkillCast::PlainHit(HitRunes runes) const {
    HitInfo hit = Hit(runes);
    hit._isDamageTextBgShow = false;
    hit._damageTextBgColor = Red;  // of a critical hit
    return hit;
}

void SkillCast::Chain(Entity& struck, double factor, HitRunes runes, int length, float rise) const {
    HitInfo hit = HitWithFactor(factor, runes);
    // Replaces the weapon's colour that HitWithFactor has just set.
    SetDamageTextColor(hit, eSkillText::FollowUp);
    hit._damageTextLocalPos = {0, rise, 0};
    ChainShot::CreateChainShot(Hero().GetCenterPos(), &Hero(), &struck, hit, {}, length);
}

void SkillCast::ChainOnce(HitInfo& hit, double factor, HitRunes runes, int length,
                          float rise) const {
    // Shared, because the callback may be copied along with the hit. A flag of its own in each
    // copy would allow one chain per copy.
    const auto hasChained = Recycled::MakeShared<bool>(false);
    hit.HitCallBack.Add(&Owner(), [=, cast = *this](Entity* attacker, auto*, Entity* struck) {
        // The attacker is checked first, so a hit by somebody else does not use up the one chain.
        if (attacker == &cast.Hero() && !std::exchange(*hasChained, true))
            cast.Chain(*struck, factor, runes, length, rise);
    });
}

void SkillCast::AddStun(HitInfo& hit, int rune) const {
    // Whole percent only: a rune value of 0.9 becomes 0, and then no duration is set.
    hit._stunPer = Truncate<int>(Rune(rune));
    if (hit._stunPer != 0) hit._stunDuration = StunSeconds;
}

void SkillCast::BuffHeroFor(float seconds, std::initializer_list<RuneStat> buffs,
                            int maxStacks) const {
    for (const auto& [rune, stat] : buffs) {
        const double value = Rune(rune);
        // Runes without a value are skipped, so the list may name ones that the player does not
        // have. The id comes from the rune, as in runeValue12 for rune 12, which keeps the buffs
        // of different runes apart.
        if (value != 0) AddBuff(Hero(), BuffIdOf(rune), stat, value, seconds, maxStacks);
    }
}

void SkillCast::BuffHero(int rune, std::string_view stat, int maxStacks) const {
    BuffHeroFor(BuffSeconds, {{rune, stat}}, maxStacks);
}

void SkillCast::Afflict(Entity& target, int rune, std::string_view stat) const {
    const double value = Rune(rune);
    if (value != 0 && !target.IsDeath()) AddBuff(target, BuffIdOf(rune), stat, value);
}

void SkillCast::HealHero(int rune) const {
    const double share = Rune(rune);
    if (share > 0) Hero().HealShare(share);
}

// The rune and the hit are read now, not when the damage is applied. Without the rune the function
// that comes back is empty, so test it before calling it.
Function<void(Entity*)> SkillCast::Dot(int rune, bool countsAsSkill) const {
    const double percent = Rune(rune);
    if (percent == 0) return {};
    // The rune is in percent and the hit wants a factor: 25 becomes 0.25.
    HitInfo hit = Hero().GetHitInfo(_skill->_skillIdx, Weapon(), eAttackType::Skill, percent * 0.01,
                                    countsAsSkill ? &Skill() : nullptr);
    hit._subAttackType = eSubAttackType::Dot;
    // Keeps its own copy of the hit, so it may be called after the cast is gone.
    return [hit, rune](Entity* target) {
        if (target->IsDeath()) return;
        KxEventHandler::CallAddBuffNesting(target, BuffIdOf(rune), "dot", 1, BuffSeconds, 1, &hit);
    };
}

}  // namespace game
