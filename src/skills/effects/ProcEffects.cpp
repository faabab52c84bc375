/*
 * Runs two effects that outlive the call that starts them, so both keep their own copy of the hit.
 * The hanger flies out by tween; `TurnBack` then swaps its hitbox and sets `_isEnd`, which lets
 * `OnUpdate` steer it home. The archers follow a fixed schedule of tweens, and each shot checks
 * that the hero is still there.
 */
#include "skills/effects/ProcEffects.h"

#include <algorithm>

#include "battle/AnimationModul.h"
#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "core/scene/Effects.h"
#include "core/scene/Places.h"
#include "engine/device/Application.h"
#include "engine/figure/Figure.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "skills/SkillTools.h"

namespace game {

COMPONENT(FX_Skill9);
COMPONENT(FX_BowSkill12);

// Whoever is pulled hangs on a hanger.
static void ShowHook(const Entity& pulled) {
    constexpr std::string_view Name = "FX_HangerHook";
    GameObject* stance = pulled.GetStance();
    // A stance that already has a hook gets no second one.
    if (Application::IsHeadless || !stance || stance->Find(Name)) return;
    if (GameObject* hook = Utils::CreateFx(Name, stance, true))
        hook->Position = {0, pulled.GetFigureSize().Y, 0};
}

void FX_Skill9::Init(const HitInfo& hit, const Entity& owner, Vector3 end, double blindValue) {
    _isEnd = false;
    _entity = &owner;
    _hitInfo = hit;
    _blindValue = blindValue;
    GetGameObject().SetActive(true);
    // The end of the last flight hid the hanger, so a reused one must be shown again.
    _hanger->SetActive(true);
    _colliderAttack = OwnHitbox::Below(GetGameObject(), owner, hit,
                                       {.Radius = 0.5F, .Repeats = true, .Interval = 1});
    Tween::Start(this).MoveInWorld(GetGameObject(), end, 0.175).Call([this] { TurnBack(); });
}

void FX_Skill9::TurnBack() {
    _isEnd = true;
    // The way home is a new attack with a wider area, 0.85 instead of 0.5, and only this one
    // pulls.
    _colliderAttack.Remove();
    // Without an owner there is nobody to pull towards; `_isEnd` is already set, so the next
    // update ends the effect.
    if (!_entity) return;
    const auto pull = [this](Entity* struck) { PullHome(*struck); };
    _colliderAttack =
        OwnHitbox::Below(GetGameObject(), *_entity, _hitInfo,
                         {.Radius = 0.85F, .Repeats = true, .Interval = 1, .OnHit = pull});
}

void FX_Skill9::PullHome(Entity& struck) const {
    if (_blindValue != 0) AddBuff(struck, "runeValue118", "blind", _blindValue);
    if (!struck.IsDeath() && !struck.IsKnockBackProtect()) ShowHook(struck);
    Pull(struck, _entity->GetCenterPos(), 0.3F);
}

void FX_Skill9::OnUpdate() {
    constexpr double Speed = 43;
    constexpr float CatchDistance = 0.5F;
    if (!_isEnd) return;
    if (_entity) {
        const Vector3 place = GetGameObject().WorldPosition();
        const Vector2 way = Flat(_entity->GetCenterPos() - place);
        // The step is capped at the distance left, so the hanger cannot fly past its owner. At
        // 0.02 seconds a frame it is 0.86: from 3 away 2.14 remain and it flies on, from 1.2 away
        // 0.34 remain and it has arrived.
        const float step = std::min(static_cast<float>(Speed * Time::Delta()), Length(way));
        GetGameObject().SetWorldPosition(place + WithZ(Normalized(way) * step));
        if (Length(way) - step > CatchDistance) return;
    }
    // Cleared first, so that later updates do not run this ending again while the trail fades.
    _isEnd = false;
    _colliderAttack.Remove();
    _hanger->SetActive(false);  // its trail stays a little longer
    Tween::After(0.3, this, [this] { ReturnToPool(*this); });
}

void FX_BowSkill12::Init(Vector3 target, const HitInfo& hit, bool isDoubleShot) {
    const HeroEntity& hero = *hit._heroEntity;
    _hitInfo = hit;
    // Measured once from the hero and used by all archers, so their arrows fly parallel instead of
    // meeting at the target.
    _way = target - hero.GetAttackPos();
    const float angle = Utils::GetZangleFromTwoPosition(hero.GetAttackPos(), target);
    _goLine->Rotation = angle;
    // A match places the two heroes itself, each on his side.
    const bool looksLeft = gameState.StageType == eStageType::Pvp
                               ? hero.GetDirection() < 0
                               : target.X <= hero.GetPosition().X;

    for (std::size_t i = 0; i < _spr.size(); ++i) {
        Figure& archer = *_spr[i];
        archer.ModelName = *hero.GetAnimationModul()->GetFigure().ModelName;
        // Undoes the turn of the line: with the line at 30 degrees the archers stand at -30 on it
        // and stay upright.
        archer.GetGameObject().Rotation = -angle;
        archer.FlipX = looksLeft;
        const bool isFirstPair = i < 2;
        // The first pair shoots at 0.25 and the second at 0.35; second shots follow at 0.5 and
        // 0.6. The later pair has faded by 0.25 + 0.3 + 0.8 = 1.35, before the effect is returned
        // at 1.5.
        const double shot = isFirstPair ? 0.25 : 0.35;
        Appear(archer, isFirstPair ? 0 : 0.25);
        Shoot(archer, shot, "rainShot");
        if (isDoubleShot) Shoot(archer, shot + 0.25, "shotFast");
    }
    Tween::After(1.5, this, [this] { ReturnToPool(*this); });
}

// With the bow drawn, since the arrow leaves soon.
void FX_BowSkill12::Appear(Figure& archer, double seconds) {
    archer.Alpha = 0;
    Tween::After(seconds, this, [&archer] { archer.ShowInstead("attack", 0.55F); })
        .To(&archer, &Graphic::Alpha, 1, 0.2)
        .At(seconds + 0.3)
        .To(&archer, &Graphic::Alpha, 0, 0.8);
}

void FX_BowSkill12::Shoot(Figure& archer, double seconds, const char* sound) {
    Tween::After(seconds, this, [this, &archer, sound] {
        if (!_hitInfo._heroEntity) return;
        archer.ShowInstead("", 0);
        archer.Play("Attack_bow_0");
        archer.Seek(0.26F);  // as the arrow leaves
        Sound::Play(sound);
        Utils::CreateArrow("Arrow_Big", Flat(_way), _hitInfo._heroEntity.Get(), _hitInfo,
                           archer.GetGameObject().WorldPosition(), 35, true);
    });
}

}  // namespace game
