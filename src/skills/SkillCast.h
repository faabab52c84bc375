#pragma once

#include <optional>
#include <string_view>

#include "Prelude.h"
#include "battle/Entity.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"

namespace game {

// The runes that strengthen a hit, by what they add to; 0 is none.
struct HitRunes {
    int Damage = 0;
    int Monster = 0;
    int Boss = 0;
    int Ailing = 0;  // against who is stunned, blind or the like
    int Kill = 0;    // the share of hp at which a monster dies outright

    double PerPoint = 0.01;  // what a point of the last four is worth
};

struct RuneStat {
    int Rune;
    std::string_view Stat;
};

// What a behaviour works with: an equipped skill and its hero. It is as small as a pointer, and the
// later steps of a skill keep copies of it. Numbers called `rune` are ids of the skill's own runes.
class SkillCast {
public:
    static constexpr float SpeechSeconds = 0.65F;

    explicit SkillCast(SkillData& skill) : _skill(&skill) {}

    // None when the skill is no longer equipped.
    static std::optional<SkillCast> Of(const HeroSkillEntity& owner, int skillIdx);

    SkillData& Skill() const { return *_skill; }
    HeroEntity& Hero() const { return *_skill->_heroEntity; }
    HeroSkillEntity& Owner() const { return *_skill->_heroSkillEntity; }
    bool IsHeroGone() const { return !_skill; }
    float Value1() const;
    float Value2() const;
    // The thick of the enemies, at the height of the hero's middle; none without any in range.
    std::optional<Vector3> Crowd(float outerRange, float innerRange) const;
    Entity* Near(float range) const;  // the nearest target

    double Rune(int rune) const;  // 0 when it is not owned; a rune of another skill throws
    float Share(int rune) const { return static_cast<float>(Rune(rune)) * Hundredth; }
    bool Rolls(int rune) const { return Rune(rune) > DrawPercent(); }
    bool Reaches(int rune) const { return Rune(rune) != 0 && Rune(rune) >= DrawPercent(); }
    float Scale(int rune) const;  // of an area

    // The frame of an active skill. One that `Perform`s holds the hero until its `End`; the others
    // only `Release` their shots or `Begin`, and he goes on fighting.
    void Perform(eState clip, float speechSeconds = SpeechSeconds) const;
    void Release(const Entity& target) const;
    void Begin() const;  // it is playing, and has been counted
    void CountUse() const { Owner().UseActiveSkill(_skill->_skillIdx); }
    void SayName(float seconds = SpeechSeconds) const;
    void End() const { Owner().EndSkill(&Skill()); }
    Tween& EndAfter(double seconds) const;

    // The frame of a buff skill. It starts its effect for its duration and then `Linger`s: it is
    // playing and cooling until `end` is called, when the time is over or the mode changes.
    float BuffDuration(int rune) const { return BuffDuration(Value1(), rune); }
    float BuffDuration(float base, int rune) const;
    Tween& Linger(float seconds, Function<void()> end) const;

    // Later steps, which are dropped when the hero is gone; those of a volley also when he has
    // fallen or begun another fight.
    Tween& After(double seconds, Function<void()> step) const;
    void Volley(int count, double interval, Function<void(int index)> step) const;

    HitInfo Hit(HitRunes runes) const;
    HitInfo HitWithFactor(double factor, HitRunes runes) const;
    HitInfo PlainHit(HitRunes runes) const;  // its numbers have no plate

    // Lightning jumps on from an enemy who was struck, up to `length` times; with `ChainOnce` from
    // the first who survives the hit. Its numbers stand higher by `rise`.
    void Chain(Entity& struck, double factor, HitRunes runes, int length, float rise = 0) const;
    void ChainOnce(HitInfo& hit, double factor, HitRunes runes, int length, float rise = 0) const;

    // These do nothing without the rune.
    void AddStun(HitInfo& hit, int rune) const;  // the rune is the chance
    void BuffHeroFor(float seconds, std::initializer_list<RuneStat> buffs, int maxStacks = 1) const;
    void BuffHero(int rune, std::string_view stat, int maxStacks = 1) const;
    void Afflict(Entity& target, int rune, std::string_view stat) const;
    void HealHero(int rune) const;

    // Gives the living targets that it is called with damage over time, of the rune's strength and
    // the hero's present stats. Empty without the rune.
    Function<void(Entity*)> Dot(int rune, bool countsAsSkill = false) const;

private:
    eWeaponType Weapon() const;

    Ref<SkillData> _skill;
};

// The name of a skill's main timer, whose owner is the `HeroSkillEntity`. A change of mode
// completes that of each skill that lingers.
constexpr TweenId SkillTimer(int skillIdx) { return {"SKILL", skillIdx}; }

// Answers whether the skill has run. With `isAvailable` it only answers whether it would.
using SkillBehaviour = Function<bool(SkillCast cast, bool isAvailable)>;

// Each behaviour makes itself known in its own file:
//   const bool isAdded = AddAimedBehaviour(13, 10, &ArrowBurst);
bool AddBehaviour(int skillId, SkillBehaviour behaviour);
// For a skill that needs somebody within a range; `use` gets the nearest.
bool AddAimedBehaviour(int skillId, float range, bool (*use)(SkillCast cast, Entity& target));
// For a buff skill, which needs nothing.
bool AddBuffBehaviour(int skillId, void (*use)(SkillCast cast));

}  // namespace game
