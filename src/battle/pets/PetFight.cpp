// A pet in a match: what it decides, and what hits and heals do to it.

#include "battle/AtkColl.h"
#include "battle/MpBar.h"
#include "battle/pets/PetAnimator.h"
#include "battle/pets/PetMatch.h"
#include "battle/pets/skills/BasePetSkillModule.h"
#include "battle/view/DamageText.h"
#include "core/KxEventHandler.h"
#include "core/text/NumberText.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/UserDataEntity.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

// Tweens are killed by these ids together with the pet, so each pet stops its own.
constexpr TweenId FallId = "Move";
constexpr TweenId ColorId = "Color";
constexpr TweenId ManaId = "ResetMp";
constexpr double ColorSeconds = 0.3;
constexpr float Paleness = 0.55F;  // a pure colour would blacken the figure
constexpr int BarOrder = 60;
constexpr int FontSize = 35;
constexpr Color Green{0, 1, 0, 1};
constexpr Color Blue{0, 0, 1, 1};
constexpr Color OurSide{0.25F, 0.55F, 1, 1};
constexpr Color TheirSide{1, 0.3F, 0.25F, 1};

// White for the other elements makes the blush of a skill invisible.
Color ColorOf(eElemental element) {
    if (element == eElemental::fire) return Red;
    if (element == eElemental::water) return Blue;
    return element == eElemental::grass ? Green : White;
}

// Does nothing when the module exists or the pet's data names no template. A pet may therefore
// fight without one, and the callers check for that.
void Arm(PetEntity& pet, Ref<BasePetSkillModule>& module, const std::string& name,
         PetHitInfo::eSkill kind) {
    if (module || name.empty()) return;
    module = &TemplateName{name}.Create<BasePetSkillModule>(&pet.GetGameObject());
    module->Init(kind, pet);
}

}  // namespace

// `SetData` must have run, since the animation data is used unchecked, and the team must be set,
// since the bars and the shadow depend on it. The record is read again here, which also fills the
// hp and leaves out buffs.
void PetEntity::InitPvp() {
    const PetAnimData& data = *_animator->GetAnimData();
    Arm(*this, _normalAttackModule, data.NormalAttackTemplate, PetHitInfo::eSkill::Normal);
    Arm(*this, _skill1Module, data.Skill1Template, PetHitInfo::eSkill::Skill1);
    ReadInventory();
    _mpbar->ResetMp();
    _mpbar->AddMp(Stats.StartMp);
    for (Sprite* layer : GetHpBarTransform().GetComponentsInChildren<Sprite>()) {
        // Bars of the own side get 61 and the others 60, so the two sides never share an order.
        layer->Order = BarOrder + (_teamType == eTeamType::My);
    }
    // From here until `EndPvp` the presence of `_buff` also tells the pet that it is in a match,
    // which `OnEnable` and `OnUpdate` rely on.
    _buff.emplace([this] { OnUpdateBuffStats(); });
    _hitColl->GetGameObject().Position = data.HitColl.Pos;
    _hitColl->GetGameObject().GetComponent<Collider>()->Radius = data.HitColl.Radius;
    SetFighting(true);
    ShowSide(true);
    SetSize(_pvpSize);
    _state = eState::Idle;
}

void PetEntity::ShowStatBar() {
    _mpbar->SetMaxMp(Stats.NeedMp);
    _mpbar->ResetMp();
    SetHideHpBar(false);
}

// Whatever could still act later goes first: modules, hits that are waiting, the delayed mana
// reset, handlers and buffs. The check for death has to come before the hp is filled again.
void PetEntity::EndPvp() {
    DestroyModules();
    StopAllRoutines();
    Tween::Kill(ManaId, this);
    CallDamageDealt.Clear();
    _buff.reset();
    // Who has fallen does not get up before everybody's eyes.
    if (IsDeath()) GetGameObject().SetActive(false);
    ResetLooks();
    PlayPetIdle();
    ClearPath();
    SetHp(GetMaxHp());
    SetFighting(false);
    ShowSide(false);
    _target = Master;
}

// Empty references are skipped, so `EndPvp` and `OnDisable` may both call this for the same match.
void PetEntity::DestroyModules() {
    for (Ref<BasePetSkillModule>* module : {&_normalAttackModule, &_skill1Module}) {
        if (*module) (*module)->Dismiss();
        *module = {};
    }
}

void PetEntity::OnEnable() {
    WendixAgent::OnEnable();
    ResetLooks();
    // In a match the pet keeps the size that `InitPvp` gave it.
    if (!_buff) SetSize(_size);
}

void PetEntity::OnDisable() {
    DestroyModules();
    WendixAgent::OnDisable();
}

// Buffs run down only during a match. When one ends, `UpdateTime` has the stats computed anew.
void PetEntity::OnUpdate() {
    if (_buff) _buff->UpdateTime(static_cast<float>(Time::Delta()));
}

void PetEntity::SetListener(const PetMatch& match) { _match = &match; }

PetEntity* PetEntity::GetSearchNearTarget(bool isLeftTeam) const {
    return _match ? _match->OnSearchNearTarget(*this, isLeftTeam) : nullptr;
}

// Outside a match the buff is dropped. Stacks are counted by the caster's pet id, so casters with
// the same id share one limit.
void PetEntity::AddBuffPet(const PetInfo& caster, ePetBuff type, double value, float duration,
                           int maxCount) {
    if (_buff) _buff->AddBuff(caster._petId, type, value, duration, maxCount);
}

// Called only by `_buff` itself, so it exists here. The current hp is left as it is.
void PetEntity::OnUpdateBuffStats() {
    Stats.RefreshStats(_petUserInfo, GetOwner(), IsLeader(), &*_buff);
}

// One decision per update, and none while an attack or skill plays. With full mana only the skill
// is tried, and if nobody is in its reach the pet walks on towards `_target` instead of attacking.
void PetEntity::UpdateTargetPvpPet1vs1() {
    if (!_match || _animator->GetState() == SKILL1) return;
    if (_mpbar->IsMaxMp()) {
        if (TrySkill()) return;
    } else {
        // The target may still be the hero from before the match, so the unit type is checked
        // before the cast below. A search for a normal attack also sets `_target`, which the path
        // at the end uses.
        const bool keepsTarget = _target && !_target->IsDeath() && !Stats.IsChangeTarget &&
                                 _target->GetUnitType() == eUnitType::Pet;
        const PetEntity* target =
            keepsTarget ? static_cast<PetEntity*>(_target.Get())
                        : _match->OnSerachTargetSingle(*this, eAttackType::NormalAttack);
        if (!target) return;
        if (Distance(GetPosition(), target->GetPosition()) <= Stats.AttackDistance) {
            return BeginAttack(*target);
        }
    }
    if (_target) PlanPathTo(_target->GetPosition());
}

void PetEntity::BeginAttack(const PetEntity& target) {
    ClearPath();
    UpdateTargetLook();
    // The target is fixed now, because the hit comes later, at the timing frame, when `_target`
    // may be another.
    _struck = &target;
    _animator->ChangeState(SKILL1, static_cast<float>(Stats.AtkSpeed),
                           _animator->GetAnimData()->NormalAttackTimingIdx, [this] {
                               // Mana is gained at the timing frame too, even if there is no
                               // module or the target is gone by then.
                               _mpbar->AddMp(1);
                               if (_normalAttackModule && _struck)
                                   _normalAttackModule->Attack(*_struck);
                           });
}

// The search for several targets fills its result from the front, so an empty first slot means
// that it found none, and the single search takes over. The skill begins once, at the first target
// in reach: with three in reach there is one `BeginSkill` and three attacks.
bool PetEntity::TrySkill() {
    PetTeam targets = _match->OnSerachTargetMulti(*this, eAttackType::EnhanceAttack);
    if (!targets[0]) targets[0] = _match->OnSerachTargetSingle(*this, eAttackType::EnhanceAttack);
    bool hasCast = false;
    for (const Ref<PetEntity>& target : targets) {
        if (!target || Distance(GetPosition(), target->GetPosition()) > Stats.SkillDistance)
            continue;
        if (!std::exchange(hasCast, true)) BeginSkill();
        if (_skill1Module) _skill1Module->Attack(*target);
    }
    return hasCast;
}

// The mana empties half a second after the cast begins. `EndPvp` kills that tween by its id, so
// that it does not reach into the time after the match.
void PetEntity::BeginSkill() {
    if (_match) _match->CallSkillUsed(this);
    ClearPath();
    UpdateTargetLook();
    _animator->ChangeState(SKILL1);
    Tween::After(0.5, this, [this] { _mpbar->ResetMp(); }).Id(ManaId);
    if (_skill1Module) Blush(ColorOf(_spec->elemental));
}

// Each hit runs as a routine of its own, so the steps of several hits may interleave. The routine
// takes copies, since it outlasts the call.
void PetEntity::BeHit(const PetHitInfo& hit, const PetSteps& steps) {
    if (IsTargetable()) StartRoutine(BeHitAsync(hit, steps));
}

void PetEntity::BeHeal(const PetHitInfo& hit, const PetSteps& steps) {
    if (IsTargetable()) StartRoutine(BeHealAsync(hit, steps));
}

// The news of the hp comes last in a step, since it may end the match and this routine with it.
Routine PetEntity::BeHitAsync(PetHitInfo hit, PetSteps steps) {
    // Worked out once for all steps. With 50 for a weak target and a rate of 0.5, a step deals 150
    // * 0.5 = 75 % of the damage.
    const double percent = 100 + hit.GetElementalDamagePer();
    for (const PetStep& step : steps) {
        co_await Seconds(step.Delay);
        // Another hit may have brought the pet down during the wait, and it must not fall twice.
        if (IsDeath()) co_return;
        const BigInt damage = ScaledByPercent(hit.Damage, percent * step.Rate);
        SetHp(GetHp() - damage);
        ShowHitText(hit, damage);
        // Looked up anew after each wait, since the attacker may be gone by now.
        const PetEntity* attacker = hit.Attacker.Get();
        if (attacker) UpdateTargetLook(attacker);
        if (step.Callback) step.Callback();
        if (attacker) attacker->CallDamageDealt(attacker->GetPetId(), damage);
        IsDeath() ? Fall(attacker) : Blush(Red);
        KxEventHandler::RefreshPvpPetTopHpUI();
    }
}

Routine PetEntity::BeHealAsync(PetHitInfo hit, PetSteps steps) {
    // The routine changes its own copy, so the caller's hit keeps its colours.
    hit.DamageFontColor = Green;
    hit.DamageTextBgColor = {};
    for (const PetStep& step : steps) {
        co_await Seconds(step.Delay);
        if (IsDeath()) co_return;
        // A heal goes by the full hp and not by `Damage`: a rate of 0.1 with a full hp of 500
        // gives 50.
        const BigInt heal = ScaledByPercent(GetMaxHp(), step.Rate * 100.0);
        SetHp(std::max(GetHp() + heal, BigInt()));
        ShowHitText(hit, heal);
        KxEventHandler::RefreshPvpPetTopHpUI();
    }
}

void PetEntity::ShowHitText(const PetHitInfo& hit, const BigInt& amount) const {
    if (!DamageText::IsSeen() || KxUserData::GetKeyValue("ShowDamageText", 1).valueInt == 0) return;
    int direction = 0;
    // The number goes away from the attacker: -1 if he stands to the right, 1 otherwise, and 0
    // when he is gone.
    if (hit.Attacker) direction = hit.Attacker->GetPosition().X > GetPosition().X ? -1 : 1;
    DamageText* number =
        DamageText::CreateDamageText(Utils::GetNumberByKMBTBig(amount), hit, FontSize, direction);
    if (number) number->SetPosition(GetHpBarTransform().WorldPosition());
}

// Both sides may have the same pets, so they stand on the colours of their owners.
void PetEntity::ShowSide(bool isInMatch) {
    Sprite& shadow = *_goShadow->GetComponent<Sprite>();
    shadow.Image = isInMatch ? "effects/disc" : "effects/shadow";
    const Color tint = !isInMatch ? White : _teamType == eTeamType::My ? OurSide : TheirSide;
    shadow.Tint = Faded(tint, shadow.Tint->A);  // it may be fading in
    shadow.Alpha = isInMatch ? 0.6F : 0.45F;
}

// The blush before it is ended first, or two fades would write the same tint. Red starts as (1,
// 0.55, 0.55) and fades to white in 0.3 s.
void PetEntity::Blush(Color color) {
    Tween::Kill(ColorId, this);
    _spriteRenderer->Tint = Mix(color, White, Paleness);
    const auto fade = [this, from = *_spriteRenderer->Tint](double share) {
        _spriteRenderer->Tint = Mix(from, White, static_cast<float>(share));
    };
    Tween::Start(this).Animate(0, 1, ColorSeconds, fade).Id(ColorId);
}

void PetEntity::Fall(const PetEntity* attacker) {
    // This ends a blush that would overwrite the fade below. It also shows the shadow, so hiding
    // the shadow has to come after it.
    ResetLooks();
    HideStatBar();
    SetHideShadow(true);
    _circleColl->SetEnabled(false);
    _animator->ChangeState(DEATH);
    float away = 0;
    // One unit away from the attacker: with him at 2 and the pet at 5 it slides to 6. Without an
    // attacker it falls where it stands.
    if (attacker) away = attacker->GetPosition().X < GetPosition().X ? 1 : -1;
    const auto fade = [this](double share) {
        _spriteRenderer->Tint = Mix(White, Faded(Red, 0), static_cast<float>(share));
    };
    Tween::Start(this)
        .MoveX(GetGameObject(), GetPosition().X + away, 1, eEase::OutQuad)
        .Animate(0, 1, ColorSeconds, fade)
        .Call([this] { GetGameObject().SetActive(false); })
        .Id(FallId);
}

// A fall must be killed here, because its last act switches the object off, even if the pet is in
// use again by then.
void PetEntity::ResetLooks() {
    Tween::Kill(FallId, this);
    Tween::Kill(ColorId, this);
    _spriteRenderer->Tint = White;
    SetHideShadow(false);
}

}  // namespace game
