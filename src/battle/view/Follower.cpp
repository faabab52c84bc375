/*
 * Moves the camera a share of the way to a goal in each frame: the hero plus a lean, shifted when
 * a boss is near. The lean is worked out after the move, so it takes effect in the next frame. A
 * zoom on a boss sets forceCorrectMode, which halts this following while a tween moves the object.
 * Zooming in and out use the same tween id, so one replaces the other, and a running id tells that
 * the camera's size is a passing one.
 */
#include "battle/view/Follower.h"

#include <algorithm>
#include <optional>

#include "battle/KxEntity.h"
#include "battle/view/BossScene.h"
#include "engine/device/Application.h"
#include "engine/draw/Camera.h"
#include "engine/time/Time.h"
#include "playerdata/KeyValueUserData.h"

namespace game {

COMPONENT(Follower);

namespace {

constexpr float LeanRange = 11;  // monsters farther from the camera do not count
constexpr float LongestLean = 3.5F;
constexpr float FarthestAside = 2.6F;  // his pets stay clear of the buttons at the sides
constexpr float LeanSpeed = 2;
constexpr float BossCamSize = 9.5F;
constexpr float RoomAbove = 0.6F;     // of the upper half of the view; the boxes cover the rest
constexpr float FarthestBoss = 1.2F;  // beside the middle of the view
constexpr float FarthestHero = 4;     // beside it, however far the boss goes
constexpr float LongestWayToBoss = 5;
constexpr double BossEndSeconds = 1.3;
constexpr float HalfHero = 1.4F;
constexpr double ZoomInSeconds = 0.2;
constexpr double ZoomOutSeconds = 0.4;
constexpr TweenId Zoom = "BossCam";
constexpr TweenId Shake = "ShakeCam";

// The origin when there are none.
Vector2 MiddleOfEnemiesNear(Vector2 camera) {
    Vector2 sum;
    int count = 0;
    for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
        if (!enemy) continue;
        const Vector2 place = Flat(enemy->GetShownPosition());
        if (Distance(place, camera) > LeanRange) continue;
        sum = sum + place;
        ++count;
    }
    return sum * (1.0F / std::max(count, 1));
}

// Of the box around those who still fight.
std::optional<Vector2> MiddleOfFighters(const EntityList& fighters) {
    // The middle of the box is not the average: fighters at x 0, 1 and 8 give 4, not 3, so a crowd
    // on one side does not draw the camera away from a lone one.
    std::optional<Box> box;
    for (const Ref<Entity>& actor : fighters) {
        if (!actor || !actor->IsTargetable()) continue;
        const Vector3 at = actor->GetCenterPos() + actor->GetShownShift();
        const Box old = box.value_or(Box{at.X, at.Y, at.X, at.Y});
        box = {std::min(old.Left, at.X), std::min(old.Bottom, at.Y), std::max(old.Right, at.X),
               std::max(old.Top, at.Y)};
    }
    if (!box) return std::nullopt;
    return Vector2{box->Left + box->Right, box->Bottom + box->Top} * 0.5F;
}

// The lowest that a camera of this size may stand, if the boss's head is to stay below the boxes.
float LowestFor(const Entity& boss, float size) {
    // The camera's y plus 0.6 of its size must reach the head. Feet at 0, a height of 8 and a size
    // of 9.5 give 8 - 5.7 = 2.3.
    return boss.GetShownPosition().Y + boss.GetFigureSize().Y - size * RoomAbove;
}

}  // namespace

void Follower::OnCreate() {
    if (!Instance) Instance = this;
}

void Follower::OnEnable() { forceCorrectMode = false; }

void Follower::SetPosition(Vector3 position) {
    GetGameObject().SetWorldPosition(WithZ(Flat(position)));
    corrector = Flat(position);
    offSet = {};
    // Otherwise a boss seen a moment ago would still pull the camera away from the new place.
    _bossUntil = 0;
}

void Follower::Follow(const GameObject* leader) {
    playerObject = leader;
    _notArea = leader != nullptr;
    // Lean does not run while a leader is set, so an old offset would stay in the goal unless it
    // is cleared here.
    offSet = {};
}

// It follows the hero where he is drawn, between two physics steps, or he would tremble.
void Follower::OnLateUpdate() {
    if (forceCorrectMode || !_update || Application::IsHeadless) return;
    if (!playerObject && KxEntity::GetHero()) playerObject = &KxEntity::GetHero()->GetGameObject();
    if (!playerObject) return;

    const Vector2 hero = Flat(playerObject->WorldPosition()) + playerObject->Lag();
    const Vector3 last = GetGameObject().WorldPosition();
    // At 0.2 and with a goal 10 away, the camera goes 2, then 1.6 in the next frame; a leader is
    // matched at once.
    const float share = _notArea ? 1 : std::clamp(cameraTrackingSpeed, 0.0F, 1.0F);
    const Vector2 camera =
        Flat(last) + (KeepingBossInView(hero + offSet, hero.X) - Flat(last)) * share;
    GetGameObject().SetWorldPosition(WithZ(camera, last.Z));
    if (!_notArea) Lean(camera, hero);
}

// Also for a moment after his last blow, so that his end is seen.
Vector2 Follower::KeepingBossInView(Vector2 goal, float heroX) {
    for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
        if (!enemy || enemy->GetUnitType() != eUnitType::Boss) continue;
        if (Distance(Flat(enemy->GetPosition()), goal) > LeanRange) continue;
        _boss = {enemy->GetShownPosition().X, LowestFor(*enemy, Camera::UsualSize)};
        _bossUntil = Time::Now() + BossEndSeconds;
        break;
    }
    if (Time::Now() >= _bossUntil) return goal;
    // The hero's limit comes last and wins: with the boss at 10, the goal at 5 and the hero at 3,
    // x becomes 8.8 and then 7. The boss can only raise y, not lower it.
    const float nearBoss = std::clamp(goal.X, _boss.X - FarthestBoss, _boss.X + FarthestBoss);
    const Vector2 wanted{std::clamp(nearBoss, heroX - FarthestHero, heroX + FarthestHero),
                         std::max(goal.Y, _boss.Y)};
    const Vector2 way = wanted - goal;
    return Length(way) > LongestWayToBoss ? goal + Normalized(way) * LongestWayToBoss : wanted;
}

void Follower::Lean(Vector2 camera, Vector2 hero) {
    if (!KxEntity::ins) return;
    if (KxEntity::GetEnemyList().empty() && !IsPvpPetMode) {
        // The lean drops to zero at once; the tracking share alone makes the way back smooth.
        corrector = hero;
    } else {
        const Vector2 goal =
            IsPvpPetMode ? MiddleOfFighters(KxEntity::ins->GetPvpPetList(nullptr)).value_or(hero)
                         : (camera + MiddleOfEnemiesNear(camera)) * 0.5F;
        // About 0.033 at 60 frames a second. The cap keeps a frame longer than half a second from
        // overshooting the goal.
        const float share = std::min(LeanSpeed * static_cast<float>(Time::Delta()), 1.0F);
        corrector = corrector + (goal - corrector) * share;
    }
    offSet = corrector - hero;
    if (Length(offSet) > LongestLean) offSet = Normalized(offSet) * LongestLean;
    if (!IsPvpPetMode) offSet.X = std::clamp(offSet.X, -FarthestAside, FarthestAside);
}

// Needs a hero. The x is the middle between the boss's far edge and the hero's outer edge: with a
// heroEdge of 6 and a boss 4 wide, it lies (6 - 2) / 2 = 2 from the boss's feet towards the hero.
Vector3 Follower::FrameOfEntrance(const Entity& boss) {
    const Vector3 feet = boss.GetPosition();
    const float side = KxEntity::GetHero()->GetPosition().X < feet.X ? -1 : 1;
    const float heroEdge = BossScene::Apart.X + HalfHero;
    return {feet.X + side * (heroEdge - boss.GetFigureSize().X / 2) / 2,
            std::max(feet.Y, LowestFor(boss, BossCamSize)), 0};
}

void Follower::ShowBossCamFx(Vector3 position, float duration) {
    forceCorrectMode = true;
    if (!GetGameObject().IsActive() || !Camera::ins) return;
    // While a zoom runs, in or out, the size is somewhere in between, so the one saved before it
    // is kept.
    if (!Tween::IsRunning(Zoom, this)) _beforeCamSize = Camera::ins->Size;
    Tween::Kill(Zoom, this);
    Tween::Start(this)
        .MoveInWorld(GetGameObject(), position, ZoomInSeconds)
        .Join()
        .To(Camera::ins, &Camera::Size, BossCamSize, ZoomInSeconds)
        .Wait(duration)
        .Call([this] { BackBossCam(); })
        .Id(Zoom);
}

// The size comes back also behind the power-saving screen, where the camera is off.
void Follower::BackBossCam() {
    forceCorrectMode = false;
    // Only a running zoom has a size to come back to; _beforeCamSize starts at 0.
    if (!Tween::IsRunning(Zoom, this)) return;
    Tween::Kill(Zoom, this);
    Tween::Start(this).To(Camera::ins, &Camera::Size, _beforeCamSize, ZoomOutSeconds).Id(Zoom);
}

void Follower::EndBossCam() {
    if (!Tween::IsRunning(Zoom, this)) return;
    Tween::Kill(Zoom, this);
    forceCorrectMode = false;
    Camera::ins->Size = _beforeCamSize;
}

void Follower::PlayShake(float duration, float power) {
    if (KxUserData::GetKeyValue("settings_cam", 1).valueInt == 0) return;
    Tween::Kill(Shake, this);
    // The camera may go away while the shake runs, hence the test at each step.
    const auto shake = [](Vector2 offset) {
        if (Camera::ins) Camera::ins->AddShake(offset);
    };
    Tween::Start(this).Shake(power, duration, shake).Id(Shake);
}

}  // namespace game
