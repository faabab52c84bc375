// Who a pet is, and how it walks. Its fight has a file of its own.

#include "battle/pets/PetEntity.h"

#include "battle/AtkColl.h"
#include "battle/MpBar.h"
#include "battle/hits/Percent.h"
#include "battle/pets/PetAnimator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/UserDataEntity.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(PetEntity);

PetEntity& PetEntity::Create() { return TemplateName{"PetModel"}.Create<PetEntity>(); }

void PetEntity::Init() {
    WendixAgent::Init();
    SetFighting(false);
}

void PetEntity::SetFighting(bool isFighting) {
    _circleColl->SetEnabled(isFighting);
    _hitColl->GetGameObject().SetActive(isFighting);
}

// Without a `Master` only the offset is kept, so `Master` must be set first if the pet is to turn
// to him here.
void PetEntity::SetOffset(Vector3 offset) {
    _offset = offset;
    if (Master) _target = Master;
}

// The row is kept as a plain pointer and must outlive its use here. `ReadInventory` needs both the
// owner and the row, and the start mana is read from the stats that it fills.
void PetEntity::SetData(const UserDataEntity& owner, const PetSpecData& row) {
    _masterUserData = &owner;
    _spec = &row;
    ReadInventory();
    _mpbar->AddMp(Stats.StartMp);
    _animator->SetAnimData(row.GetAnimData());
    SetSize(_size);
    HideStatBar();
}

// The record may be another player's: what it lacks has no level, and none is above the last.
void PetEntity::ReadInventory() {
    const UserDataEntity* owner = GetOwner();
    const PetInfo* entry = owner ? owner->Pets().FindPet(_spec->pet_id) : nullptr;
    // The row of the record goes before the one given to `SetData`, which serves only when there
    // is no record.
    const PetSpecData& form = entry ? *entry->GetSpecData() : *_spec;
    _petUserInfo._petId = form.pet_id;
    // A level of 12 in a form that ends at 10 counts as 10. The inner `max` keeps the upper bound
    // from falling below 0, where `std::clamp` would be undefined.
    _petUserInfo._level = entry ? std::clamp(entry->_level, 0, std::max(form.max_level, 0)) : 0;
    Stats.RefreshStats(_petUserInfo, owner, IsLeader(), nullptr);
    SetHp(GetMaxHp());
}

void PetEntity::SetSize(float size) {
    GetAnimationTransform().Scale = Vector3{size, size, 1};
    RefitFigure();
}

int PetEntity::GetPetId() const { return _spec->pet_id; }

const std::string& PetEntity::GetKey() const { return _spec->pet_key; }

const UserDataEntity* PetEntity::GetOwner() const { return _masterUserData.Get(); }

bool PetEntity::IsLeader() const {
    return _masterUserData &&
           _masterUserData->Arena()._pvpPet.GetPresetData()._leaderId == GetPetId();
}

PetAnimator& PetEntity::GetAnimator() const { return *_animator; }

MpBar& PetEntity::GetMpBar() const { return *_mpbar; }

void PetEntity::PlayPetIdle() { _animator->ChangeState(IDLE); }

void PetEntity::SetPosition(Vector3 position) {
    Entity::SetPosition(position);
    ClearPath();
}

void PetEntity::PositionReset() {
    if (_target) SetPosition(_target->GetPosition() + _offset);
}

// Unlike other actors it keeps its routines, which are the hits that it is about to take.
void PetEntity::ClearPath() {
    // Forgetting the tiles too lets the next `PlanPathTo` search again between the same two tiles.
    // Otherwise the pet would be left with an empty path.
    path.clear();
    _plannedTiles = {};
}

void PetEntity::UpdateTargetLook(const Entity* target) { Entity::UpdateTargetLook(target); }

void PetEntity::EntityUpdate() {
    // This comes before the returns, so that a paused, stunned or dead pet keeps no speed from
    // earlier.
    _rigidbody->Velocity = {};
    if (!GetGameObject().IsActive() || _pause || gameState.IsAllEntityStop) return;
    Entity::EntityUpdate();
    if (IsStun() || IsDeath()) return;
    if (IsMode(eStageType::PvpPet)) {
        UpdateTargetPvpPet1vs1();
    } else if (Master) {
        UpdateTargetMaster();
    }
    // Attacks and skills both play this state, and `UpdateMove` would replace it with a gait at
    // once.
    if (_animator->GetState() != SKILL1) UpdateMove();
}

// With a `FollowDistance` of 3, a place 2.5 away plans nothing, and one 3.5 away does. A pet on a
// blocked tile jumps to its place, or to the hero himself if that is blocked too. If only the
// place is blocked, the last path stays.
void PetEntity::UpdateTargetMaster() {
    const Vector3 place = Master->GetPosition() + _offset;
    if (Distance(GetPosition(), place) <= FollowDistance) return;
    _target = Master;
    if (!IsWalkableTile(GetPosition())) {
        SetPosition(IsWalkableTile(place) ? place : Master->GetPosition());
    } else if (IsWalkableTile(place)) {
        PlanPathTo(place);
    }
}

// A path depends on the two tiles alone, so it is searched only when one of them is another.
void PetEntity::PlanPathTo(Vector3 goal) {
    if (!WendixPathfinder::ins || !WendixPathfindingConfig::ins) return;
    const WendixPathfindingConfig& config = *WendixPathfindingConfig::ins;
    Tarvil_GridSource* grid = WendixPathfinder::ins->GetGrid(config.GridIndex);
    if (!grid) return;
    const Vector2 from = Flat(GetPosition());
    const std::pair tiles{&grid->GetTileDataAtWorldPosition(from),
                          &grid->GetTileDataAtWorldPosition(Flat(goal))};
    // This stores the new pair and compares the old one with it. Steps within a tile search
    // nothing.
    if (std::exchange(_plannedTiles, tiles) == tiles) return;
    WendixPathfinder::ins->FindPath(path, from, Flat(goal), config, *this);
}

// The next point is the last element of `path`, so points are taken from its end. The gait follows
// `isMoving` of the update before, and changes only when it differs, since `ChangeState` starts a
// state from its beginning.
void PetEntity::UpdateMove() {
    const std::string_view gait = isMoving ? WALK : IDLE;
    if (_animator->GetState() != gait) _animator->ChangeState(gait);
    isMoving = !path.empty();
    if (!isMoving) return;

    const Vector2 here = Flat(GetPosition());
    const Vector2 way = path.back() - here;
    const float speed = IsMode(eStageType::PvpPet) ? _pvpMoveSpeed : _moveSpeed;
    const float step = speed * static_cast<float>(Time::FixedDelta);
    SetSpriteFlipX(way.X < 0);
    // The step is cut to the way that is left. At speed 5 and a fixed step of 0.02 s it is 0.1,
    // but a point 0.06 away gets 0.06, so the pet does not overshoot.
    _rigidbody->MovePosition(here + Normalized(way) * std::min(step, Length(way)));
    if (Length(way) < GetNextPointDistance) path.pop_back();
}

}  // namespace game
