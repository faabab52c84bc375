// Skill 5: a broom sweeps up the daggers that lie on the field, and off they fly.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "battle/summons/SkillDagger.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"

namespace game {
namespace {

// Begin() serves two questions: with isAvailable set it only tells whether enough daggers of the
// hero's team are lying about, otherwise it carries the skill out. Each lying dagger of the Normal
// type is then replaced by a thrown one that starts from the same place. Throw() chooses between
// homing and plain flight, and AfterHit() runs for each enemy struck to add the chain and the
// weakening.
constexpr HitRunes DaggerRunes{.Damage = 41, .Monster = 44, .Boss = 45};
constexpr int ChainRune = 47;
constexpr int WeakenRune = 49;
constexpr int HomingRune = 50;

void AfterHit(SkillCast cast, Entity& struck) {
    if (cast.IsHeroGone() || struck.IsDeath()) return;
    if (DrawPercent() < static_cast<float>(Truncate<int>(cast.Rune(ChainRune)))) {
        const double factor = cast.Skill().GetSkillValue(cast.Rune(DaggerRunes.Damage)) * 0.01;
        // The chain gets 30 percent of the dagger's factor: a skill value of 200 makes 2.0, and so
        // 0.6 here.
        cast.Chain(struck, factor * 0.3, DaggerRunes, 3);
    }
    if (const double weakening = cast.Rune(WeakenRune); weakening != 0)
        AddBuff(struck, "runeValue49", "weakening", weakening, 2);
}

void Throw(SkillCast cast, const HitInfo& hit, Vector3 place) {
    // Whole seconds only: 2.5 counts as 2, and 0.9 as no homing at all.
    const int homingSeconds = Truncate<int>(cast.Rune(HomingRune));
    const eDaggerType type = homingSeconds != 0 ? eDaggerType::Homming : eDaggerType::Noraml;
    Arrow* dagger =
        Utils::CreateDagger(hit, place, type, [cast](Entity* struck) { AfterHit(cast, *struck); });
    if (dagger && homingSeconds != 0)
        Tween::After(homingSeconds, dagger, [dagger] { dagger->StopHoming(); });
}

bool Begin(SkillCast cast, bool isAvailable) {
    const auto lying = KxEntity::ins->_daggerDic.find(cast.Hero().GetTeamType());
    if (lying == KxEntity::ins->_daggerDic.end()) return false;
    if (static_cast<float>(lying->second.size()) < cast.Value1()) return false;
    // Nothing has been changed up to here, so the question alone costs nothing.
    if (isAvailable) return true;

    cast.Skill()._curCool = 0;
    HitInfo hit = cast.Hit(DaggerRunes);
    hit._summonDaggerPer = 0;
    // Walks over a copy, which stays valid if a throw or RemoveObj() changes the team's own list.
    for (const Ref<SkillDagger>& dagger :
         Recycled::Vector<Ref<SkillDagger>>(lying->second.begin(), lying->second.end())) {
        if (!dagger || dagger->daggerType != SkillDagger::eDagger::Normal) continue;
        Throw(cast, hit, dagger->GetPosition());
        dagger->RemoveObj();
    }
    ShowCarried("FX_Broom", cast.Hero());
    Sound::Play("skill5");
    cast.CountUse();
    cast.SayName();
    return true;
}

const bool isAdded = AddBehaviour(SkillDagger::Skill, &Begin);

}  // namespace
}  // namespace game
