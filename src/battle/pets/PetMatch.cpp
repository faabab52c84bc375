/*
 * Runs a match between two teams of pets and finds their targets. `LineUp` places the teams while
 * all entities stand still, `Begin` lets them go, and each hit or heal then reports through
 * `RefreshPvpPetTopHpUI`. The match stops when a side has no hp left or the time is up. The pets
 * ask it for targets in their own updates, and `Reset` lets them go.
 */
#include "battle/pets/PetMatch.h"

#include "battle/KxEntity.h"
#include "battle/pets/PetAnimator.h"
#include "core/KxEventHandler.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(PetMatch);

namespace {

using enum ePetTarget;

constexpr double UsualPlayTime = 20;

bool IsStanding(const Ref<PetEntity>& pet) { return pet && pet->IsTargetable(); }

bool IsOnTheLeft(const PetEntity& pet) { return pet.GetTeamType() == eTeamType::My; }

// Empty slots count nothing, so an empty team has 0.
BigInt HpOf(const PetTeam& team) {
    BigInt sum;
    for (const Ref<PetEntity>& pet : team) {
        if (pet) sum += pet->GetHp();
    }
    return sum;
}

ePetTarget AimOf(const PetEntity& pet, eAttackType attack) {
    if (attack == eAttackType::NormalAttack) return pet.Stats.AtkTarget;
    return attack == eAttackType::EnhanceAttack ? pet.Stats.SkillTarget : near;
}

// Strictly better, so of equals the earlier slot stays. For an aim that ranks nothing, such as
// `other_team`, this is false and the first standing pet is taken.
bool IsBetter(const PetEntity& one, const PetEntity& best, const PetEntity& seeker,
              ePetTarget aim) {
    const auto gap = [&](const PetEntity& pet) {
        return Distance(pet.GetCenterPos(), seeker.GetCenterPos());
    };
    if (aim == near || aim == weak_near) return gap(one) < gap(best);
    if (aim == far || aim == weak_far) return gap(one) > gap(best);
    if (aim == many_hp || aim == weak_many_hp) return one.GetHp() > best.GetHp();
    return (aim == low_hp || aim == weak_low_hp) && one.GetHp() < best.GetHp();
}

// The seeker itself is never chosen. Null means that nobody suitable stands.
PetEntity* BestOf(const PetTeam& team, const PetEntity& seeker, ePetTarget aim, bool onlyWeak) {
    PetEntity* best = nullptr;
    for (const Ref<PetEntity>& pet : team) {
        if (!IsStanding(pet) || pet.Get() == &seeker) continue;
        if (onlyWeak && !seeker.GetSpec().IsWeakElemental(pet->GetSpec().elemental)) continue;
        if (!best || IsBetter(*pet, *best, seeker, aim)) best = pet.Get();
    }
    return best;
}

template <class Visit>
void ForEachPet(const PetMatch& match, Visit visit) {
    for (const bool isLeft : {true, false}) {
        for (const Ref<PetEntity>& pet : match.GetTeam(isLeft)) {
            if (pet) visit(*pet);
        }
    }
}

}  // namespace

double PetMatch::PlayTime() {
    const OptionSpecData* time = KxSpecData::GetOption("pvp_pet_play_time");
    return time ? time->value_0 : UsualPlayTime;
}

// The match stops listening before the pets change, so that nothing they do here can count as its
// end. The teams are emptied last, since the loop still needs them.
void PetMatch::Reset() {
    _isRunning = false;
    KxEventHandler::RefreshPvpPetTopHpUI.Remove(this);
    if (KxEntity::ins) KxEntity::ins->ClearPvpPetList();
    ForEachPet(*this, [](PetEntity& pet) {
        pet.HideStatBar();
        pet.ClearListener();
        pet.EndPvp();
    });
    _leftPets = _rightPets = {};
    CurHpLeft = CurHpRight = TotalHpLeft = TotalHpRight = 0;
    _pvpTime = PlayTime();
}

void PetMatch::LineUp(const PetTeam& left, const PetTeam& right) {
    // Pets of the last match are released before the new ones are set up, as a pet may be in both.
    Reset();
    _leftPets = left;
    _rightPets = right;
    gameState.IsAllEntityStop = true;
    for (const bool isLeft : {true, false}) {
        for (std::size_t slot = 0; slot < left.size(); ++slot) {
            PetEntity* pet = GetTeam(isLeft)[slot].Get();
            if (!pet) continue;
            const Vector2 spot = _leftPos.at(slot);
            // The right side mirrors the left: a spot at (-3, 1) puts its pet at (3, 1).
            pet->SetPosition({isLeft ? spot.X : -spot.X, spot.Y, 0});
            pet->PlayPetIdle();
            pet->SetSpriteFlipX(!isLeft);
            pet->InitPvp();
            KxEntity::ins->PushPetPvpList(pet);
        }
    }
}

// Needs `LineUp` first, which gives the pets full hp, so the totals taken here are those of whole
// teams. The totals are set before the first refresh calls the handlers, and that refresh ends the
// match at once if a side is empty.
void PetMatch::Begin() {
    _isRunning = true;
    ForEachPet(*this, [this](PetEntity& pet) {
        pet.ShowStatBar();
        pet.SetListener(*this);
    });
    TotalHpLeft = HpOf(_leftPets);
    TotalHpRight = HpOf(_rightPets);
    gameState.IsAllEntityStop = false;
    KxEventHandler::RefreshPvpPetTopHpUI.Add(this, &PetMatch::RefreshTopHp);
    RefreshTopHp();
}

void PetMatch::OnUpdate() {
    if (!_isRunning) return;
    // Held at exactly 0, which makes the comparison below work: 0.01 s left less a frame of 0.016
    // s gives 0.
    _pvpTime = std::max(_pvpTime - Time::Delta(), 0.0);
    if (_pvpTime == 0) StopPvp();
}

void PetMatch::RefreshTopHp() {
    if (!_isRunning) return;
    CurHpLeft = HpOf(_leftPets);
    CurHpRight = HpOf(_rightPets);
    CallHpChanged();
    if (CurHpLeft <= 0 || CurHpRight <= 0) StopPvp();
}

void PetMatch::StopPvp() {
    // The time and the hp can both end the match, but only the first call gets past this line.
    if (!std::exchange(_isRunning, false)) return;
    gameState.IsAllEntityStop = true;
    KxEventHandler::RefreshPvpPetTopHpUI.Remove(this);
    ForEachPet(*this, [this](PetEntity& pet) {
        if (pet.IsDeath()) return;
        // Also right for the other side: if the left has lost, a pet on the right compares false
        // with false and has won.
        const bool hasWon = IsOnTheLeft(pet) == HasLeftWon();
        pet.GetAnimator().ChangeState(hasWon ? PetEntity::HAPPY : PetEntity::IDLE);
    });
    CallEnded();
}

PetEntity* PetMatch::OnSerachTargetSingle(PetEntity& pet, eAttackType attack) const {
    if (pet.IsDeath()) {
        pet.SetTarget(nullptr);
        return nullptr;
    }
    const ePetTarget aim = AimOf(pet, attack);
    const PetTeam& opponents = GetTeam(!IsOnTheLeft(pet));
    PetEntity* found = aim == self ? &pet : nullptr;
    // Relies on the weak aims standing side by side in the enum. If no weak opponent stands, the
    // next line searches all of them by the same measure.
    if (aim >= weak_near && aim <= weak_many_hp) found = BestOf(opponents, pet, aim, true);
    if (!found) found = BestOf(opponents, pet, aim, false);
    // A search for a skill leaves the target alone, so the pet goes on walking to the one it
    // attacks.
    if (attack == eAttackType::NormalAttack) pet.SetTarget(found);
    return found;
}

PetTeam PetMatch::OnSerachTargetMulti(PetEntity& pet, eAttackType attack) const {
    PetTeam found;
    const ePetTarget aim = AimOf(pet, attack);
    if (!pet.IsDeath() && (aim == my_team || aim == other_team)) {
        // A left pet with `my_team` gets the left team, and with `other_team` the right one. The
        // copy closes the gaps between slots, and with `my_team` it can include the pet itself.
        std::ranges::copy_if(GetTeam(IsOnTheLeft(pet) == (aim == my_team)), found.begin(),
                             IsStanding);
    }
    if (pet.IsDeath() || attack == eAttackType::NormalAttack) pet.SetTarget(found[0].Get());
    return found;
}

PetEntity* PetMatch::OnSearchNearTarget(const PetEntity& pet, bool isLeftTeam) const {
    return BestOf(GetTeam(isLeftTeam), pet, near, false);
}

}  // namespace game
