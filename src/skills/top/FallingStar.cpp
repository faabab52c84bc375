// Skill 39: a star with an alarm clock's bells falls beside the target and hits all around it.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "battle/view/Follower.h"
#include "core/scene/Places.h"
#include "engine/sound/Sound.h"
#include "skills/SkillCast.h"
#include "skills/top/BaseSkillSSS.h"

namespace game {
namespace {

class FxSkill39 : public BaseSkillSSS {
public:
    DESCRIBE(FxSkill39, BaseSkillSSS);

    void OnAttack(float delay, const Entity& caster, Vector3 point, const HitInfo& hit) {
        GetGameObject().SetWorldPosition(point + Utils::GetRandomPos(0.5F, 2, 0.5F, 2));
        Arm(caster, hit);
        Tween::After(delay, this, [this] { Fall(); }).Wait(0.4).Call([this] { Land(); });
        DoneAfter(delay + _seconds);
    }

private:
    static constexpr int LoneTargetRune = 388;
    static constexpr int CoolPerKillRune = 390;

    void Fall() {
        ShowFx(true);
        Sound::Play("Skill39");
    }

    void Land() {
        if (Follower::Instance) Follower::Instance->PlayShake(0.15F, 0.1F);
        if (IsTargetAlone()) _hitInfo._addDamageMultiply += Rune(LoneTargetRune);
        HitAll(_hitInfo);
    }

    void OnKillEnemy(int count) override {
        if (SkillData* skill = _hitInfo.GetSkillData())
            skill->_curCool += Rune(CoolPerKillRune) * count;
    }

    FIELD(float, _seconds) = 4.4F;  // from the fall to the return
};
COMPONENT(FxSkill39);

bool BowSkill39(SkillCast cast, Entity& target) {
    constexpr int SizeRune = 381, TwoRune = 382, FinishingRune = 389;
    cast.Begin();
    const int stars = cast.Rolls(TwoRune) ? 2 : 1;
    for (int i = 0; i < stars; ++i) {
        HitInfo hit = cast.Hit({.Damage = 386, .Monster = 383, .Boss = 384, .Ailing = 387});
        hit._monsterKillBelow50HpProb += cast.Rune(FinishingRune);
        SetDamageTextColor(hit, eSkillText::Dagger);
        auto* star = CreateEffect<FxSkill39>("FX_Skill39", target.GetCenterPos());
        if (!star) break;
        Resize(star->GetGameObject(), cast.Scale(SizeRune));
        star->OnAttack(0.7F * static_cast<float>(i), cast.Hero(), target.GetCenterPos(), hit);
        Aimed::At(&star->GetGameObject(), target);
    }
    cast.SayName();
    cast.End();
    return true;
}

const bool isStarAdded = AddAimedBehaviour(39, 30, &BowSkill39);

}  // namespace
}  // namespace game
