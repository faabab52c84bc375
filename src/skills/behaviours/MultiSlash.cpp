// Skill 2: five or seven quick slashes at whomever the hero faces.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"
#include "skills/SkillCast.h"
#include "skills/effects/FX_Slash.h"

namespace game {
namespace {

// Begin() plans all the slashes at once from a table of times. Each looks up the hero's target and
// builds its hit only when its turn comes, so the series follows a change of target. A slash that
// finds no target, or falls while everything is stopped, is skipped without ending the series.
constexpr int Id = 2;
// Needs an entry for each slash up to the highest count in Begin(), in rising order, as the end of
// the skill is reckoned from the last one used.
constexpr double SlashTimes[] = {0, 0.2, 0.65, 0.77, 0.89, 1.01, 1.13};

constexpr HitRunes SlashRunes{.Damage = 17, .Monster = 13, .Boss = 14};
constexpr int SizeRune = 11;
constexpr int MoreSlashesRune = 12;
constexpr int HasteRune = 15;
constexpr int AttackSpeedRune = 18;
constexpr int WeakenRune = 20;

void Slash(SkillCast cast, int index) {
    HeroEntity& hero = cast.Hero();
    const Entity* target = hero.GetTarget();
    if (!target || gameState.IsAllEntityStop) return;
    hero.SetDirection(target->GetPosition());
    // The skill may have been lost since the cast, and cast.Skill() is used below.
    if (!cast.Owner().GetSkillData(Id)) return;

    Sound::Play("skill2");
    auto* slash = CreateEffect<FX_Slash>("FX_Slash2", hero.GetCenterPos(), &hero.GetGameObject());
    if (!slash) return;
    const float scale = cast.Scale(SizeRune);
    // Every second slash, at index 1, 3 and 5, is mirrored.
    slash->GetGameObject().Scale = {index % 2 == 1 ? -scale : scale, scale, scale};
    Aim(*slash, hero.GetCenterPos(), target->GetCenterPos());
    Aimed::Towards(&slash->GetGameObject(), hero, *target);

    HitInfo hit = cast.Hit(SlashRunes);
    hit._knockBackValue = 0.1F;
    const auto weaken = [cast](Entity* struck) { cast.Afflict(*struck, WeakenRune, "weakening"); };
    slash->OnAttack(&hero, hit, FX_Slash::SkillSlash, 0, {}, weaken, &cast.Skill());
    Shake(hero, 0.15F);
}

bool Begin(SkillCast cast, Entity&) {
    HeroEntity& hero = cast.Hero();
    if (const Entity* target = hero.GetTarget()) hero.SetDirection(target->GetPosition());
    cast.Perform(eState::MultiSlash);

    const int count = cast.Rolls(MoreSlashesRune) ? 7 : 5;
    // A share of 0.2 gives a pace of 0.8: the fifth slash falls at 0.712 instead of 0.89, and the
    // skill ends at 1.112.
    const double pace = 1 - cast.Share(HasteRune);
    for (int i = 0; i < count; ++i) cast.After(SlashTimes[i] * pace, [cast, i] { Slash(cast, i); });
    cast.EndAfter(SlashTimes[count - 1] * pace + 0.4);

    cast.BuffHero(AttackSpeedRune, "attack_speed", 3);
    cast.CountUse();
    return true;
}

const bool isAdded = AddAimedBehaviour(Id, 3, &Begin);

}  // namespace
}  // namespace game
