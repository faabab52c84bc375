// Skills 20, 21 and 24: what they add to the shots of the bow.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "core/scene/Places.h"
#include "engine/sound/Sound.h"
#include "skills/buffs/Procs.h"
#include "skills/effects/CurvedShots.h"
#include "skills/effects/FX_Slash.h"
#include "skills/effects/ProcEffects.h"

namespace game {
namespace {

// Paper planes wind their way to the nearest and burst there.
bool SendPlanes(SkillCast cast) {
    constexpr int ThreeRune = 193, DotRune = 197, SizeRune = 199;
    const Entity* target = cast.Near(10);
    if (!target) return false;
    const HitInfo hit = cast.PlainHit({.Damage = 198, .Monster = 191, .Boss = 192});
    const int count = cast.Rolls(ThreeRune) ? 3 : 1;
    const HitCallbacks callbacks{.OnHit = cast.Dot(DotRune)};
    Shake(cast.Hero(), 0.15F);
    for (int i = 0; i < count; ++i) {
        FX_ArrowSKill1::Shoot(cast.Hero(), *cast.Owner()._goBowSkill8, *target, 0.75F, hit,
                              cast.Scale(SizeRune), callbacks, "FX_PaperPlane");
    }
    return true;
}

// Beams of a flashlight through the thick of the enemies.
bool Flash(SkillCast cast) {
    constexpr int ThreeRune = 203, DotRune = 207, SpeedPerKillRune = 210;
    const std::optional<Vector3> crowd = cast.Crowd(10, 1.5F);
    if (!crowd) return false;
    const HitInfo hit = cast.PlainHit({.Damage = 208, .Monster = 201, .Boss = 202, .Ailing = 209});
    const HitCallbacks callbacks{
        .OnKill = [cast] { cast.BuffHero(SpeedPerKillRune, "attack_speed", 5); },
        .OnHit =
            [dot = cast.Dot(DotRune, true)](Entity* struck) {
                if (dot && DrawPercent() < 50) dot(struck);
            }};

    cast.Volley(cast.Rolls(ThreeRune) ? 3 : 1, 0.17, [=](int) {
        const GameObject& lamp = *cast.Owner()._goBowSkill9;
        auto* beam = CreateEffect<FX_Laser>("FX_Flashlight", Utils::GetRandomPos(lamp, 0.25F));
        if (!beam) return;
        Sound::Play("shotFast");
        Sound::Play("skill21");
        Aim(*beam, lamp.WorldPosition(), *crowd);
        Aimed::Along(&beam->GetGameObject(), cast.Hero(), *crowd - lamp.WorldPosition());
        beam->Init(cast.Hero(), hit, callbacks);
    });
    Shake(cast.Hero(), 0.15F);
    return true;
}

// Four archers shoot into the thick of the enemies.
bool CallQuadruplets(SkillCast cast) {
    constexpr int DoubleShotRune = 236;
    HeroEntity& hero = cast.Hero();
    if (!hero.GetTarget()) return false;
    const HitInfo hit = cast.PlainHit({.Damage = 237, .Monster = 234, .Boss = 235, .Ailing = 238});
    cast.BuffHeroFor(3, {{239, "attack_speed"}, {240, "attack_damage_per"}}, 10);
    const Vector3 crowd = cast.Crowd(10, 2).value_or(hero.GetTarget()->GetCenterPos());
    auto* archers =
        CreateEffect<FX_BowSkill12>("FX_BowSkill12", hero.GetPosition(), &hero.GetGameObject());
    if (!archers) return true;
    Aimed::With(&archers->GetGameObject(), hero);
    archers->Init(crowd, hit, cast.Rolls(DoubleShotRune));
    Shake(hero, 0.15F);
    return true;
}

const bool areBowProcsAdded = AddProcSkill({.Id = 20,
                                            .Chance = &HeroSkillEntity::_bowSkill8Per,
                                            .DurationRune = 194,
                                            .ChanceRune = 196,
                                            .Strike = &SendPlanes,
                                            .Begin = [](SkillCast cast) { cast.HealHero(200); },
                                            .Companion = &HeroSkillEntity::_goBowSkill8}) &&
                              AddProcSkill({.Id = 21,
                                            .Chance = &HeroSkillEntity::_bowSkill9Per,
                                            .DurationRune = 204,
                                            .ChanceRune = 206,
                                            .Strike = &Flash,
                                            .Companion = &HeroSkillEntity::_goBowSkill9}) &&
                              AddProcSkill({.Id = 24,
                                            .Chance = &HeroSkillEntity::_bowSkill12Per,
                                            .DurationRune = 232,
                                            .ChanceRune = 233,
                                            .Strike = &CallQuadruplets});

}  // namespace
}  // namespace game
