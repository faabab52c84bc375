/*
 * Walks an actor to its target over the tile grid. While CanSearch is set, UpdateMove keeps one
 * FindPath routine running, which plans the path anew every PathUpdateRate seconds. Move takes
 * waypoints from the back of the path, and StepTowards hands each step to the body. ClearPath
 * stops the routine and resets changeSearch, so that the next UpdateMove can start it again.
 */
#include "battle/paths/WendixAgent.h"

#include <algorithm>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "game/GameState.h"

namespace game {

COMPONENT(WendixAgent);

namespace {

constexpr float SmallestReach = 0.0001F;

Tarvil_GridSource* FieldGrid() {
    return WendixPathfinder::ins ? WendixPathfinder::ins->GetGrid(0) : nullptr;
}

}  // namespace

void WendixAgent::Init() {
    ClearPath();
    Entity::Init();
}

void WendixAgent::DeathEnd() {
    Entity::DeathEnd();
    ClearPath();
}

void WendixAgent::ClearPath() {
    StopAllRoutines();
    path.clear();
    changeSearch = false;
}

bool WendixAgent::IsWalkableTile(Vector3 point) const {
    Tarvil_GridSource* grid = FieldGrid();
    return !grid || grid->IsWalkable(Flat(point));
}

void WendixAgent::UpdateTargetLook(const Entity* target) {
    if (!CanMove || _isFreeze) Entity::UpdateTargetLook(target);
}

bool WendixAgent::IsCanMove() const {
    if (!_target || _target->IsDeath() || _isSleep || !CanMove || _isFreeze) return false;
    // A locked actor stands still, except in the WheelWind state, which may move on.
    return !_updateLock || _state == eState::WheelWind;
}

void WendixAgent::UpdateMove() {
    if (gameState.IsAllEntityStop || IsDeath() || !_target) return;
    if (!CanSearch) {
        // The flag makes this happen once after CanSearch is turned off. Without it every update
        // would stop the actor's other routines too.
        if (changeSearch) ClearPath();
    } else if (!changeSearch || _searching.IsOver()) {
        changeSearch = true;
        // The routine ends when the actor is disabled, while changeSearch stays true. This
        // lifetime shows that it is over, so that it is started again.
        _searching = Lifetime(this, eSpan::Enabled);
        StartRoutine(FindPath());
    }
    if (IsCanMove()) Move();
}

Routine WendixAgent::FindPath() {
    for (;;) {
        PlanPath();
        co_await Seconds(PathUpdateRate);
    }
}

void WendixAgent::PlanPath() {
    Tarvil_GridSource* grid = FieldGrid();
    if (!grid || !WendixPathfindingConfig::ins) return;
    if (IsDeath() || !_target || _target->IsDeath()) return;
    const Vector2 from = Flat(GetPosition());
    const Vector2 to = Flat(_target->GetPosition());
    const Tarvil_TileData& goal = grid->GetTileDataAtWorldPosition(to);
    // The old path is kept when the goal is blocked or the actor already stands on the goal's
    // tile.
    if (!goal.isWalkable || &goal == &grid->GetTileDataAtWorldPosition(from)) return;
    WendixPathfinder::ins->FindPath(path, from, to, *WendixPathfindingConfig::ins, *this);
}

// The body moves only in the physics step that follows, so the last of several calls counts.
void WendixAgent::Move() {
    Tarvil_GridSource* grid = FieldGrid();
    if (!grid || !_target) return;
    const Vector2 here = Flat(GetPosition());
    const Vector2 goal =
        grid->GetTileDataAtWorldPosition(Flat(_target->GetPosition())).WorldPosition;
    // The walk ends at the centre of the target's tile, not at the target. Once there the actor
    // neither steps nor turns.
    if (IsZero(goal - here)) return;
    if (!CanSearch) return StepTowards(here, goal);

    // The step comes before the test, so even a last waypoint within reach is still walked to.
    // With a reach of 0.1, a waypoint 0.05 away is dropped and the next one replaces the step in
    // the same call. The lower limit lets a waypoint count as reached even if GetNextPointDistance
    // is 0.
    for (; !path.empty(); path.pop_back()) {
        StepTowards(here, path.back());
        if (Distance(here, path.back()) >= std::max(GetNextPointDistance, SmallestReach)) break;
    }
}

void WendixAgent::StepTowards(Vector2 from, Vector2 goal) {
    const float step = static_cast<float>(Time::FixedDelta) * GetMoveSpeed();
    // With a step of 0.06, a goal 0.05 away is met exactly and not overshot. A goal at distance 0
    // never gets to Normalized.
    const Vector2 next =
        Distance(from, goal) <= step ? goal : from + Normalized(goal - from) * step;
    SetDirection(next.X < from.X ? -1 : 1);
    // A hero walks through the crowd.
    if (_unitType == eUnitType::Hero && _circleColl) _circleColl->SetEnabled(false);
    if (_rigidbody) _rigidbody->MovePosition(next);
}

}  // namespace game
