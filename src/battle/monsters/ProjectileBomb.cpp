/*
 * Carries a bomb from a thrower to a point and deals its blast there. Init binds the bomb to its
 * thrower and starts the jump, the drift of the picture and the range on the ground, all over the
 * same time. When the jump completes, OnBomb strikes, shows the blast and returns the object to
 * its pool. ShowBlast needs no bomb, so a bursting monster can use it too.
 */
#include "battle/monsters/ProjectileBomb.h"

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "battle/projectiles/CircleRange.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "engine/figure/Figure.h"
#include "engine/sound/Sound.h"

namespace game {

COMPONENT(ProjectileBomb);

namespace {

// For each unit of the way.
constexpr float ArcHeight = 0.35F;
// Also for each unit of the way: a throw over 4 units rises by 1.4 and lasts 0.54 seconds.
constexpr float FlightSeconds = 0.135F;

}  // namespace

void ProjectileBomb::ShowBlast(Vector3 place, float radius) {
    if (GameObject* blast = Utils::CreateFx("FX_Explo", nullptr, place)) {
        blast->Scale = Vector3{radius, radius, radius};
    }
    Sound::Play("boom", 0.5F);
}

void ProjectileBomb::Init(const Enemy& thrower, Vector3 start, Vector3 end) {
    _entity = &thrower;
    _atkColl->Init(&thrower);
    GameObject& bomb = GetGameObject();
    bomb.Position = start;
    bomb.SetActive(true);
    _figure->Play(thrower.GetGameObject().Name);  // each thrower has a thing of its own to throw

    const float way = Distance(Flat(start), Flat(end));
    Tween::Start(this).Jump(bomb, end, ArcHeight * way, FlightSeconds * way).OnComplete([this] {
        OnBomb();
    });
    // Its picture starts in the thrower's hand, wherever the crowd has pushed him.
    GameObject& picture = _figure->GetGameObject();
    // The shift fades to zero during the flight, so the picture and the bomb's real position meet
    // at the landing.
    picture.Position = thrower.GetShownShift();
    Tween::Start(this).To(&picture, &Transform::Position, Vector3(), FlightSeconds * way);
    CircleRange::CreateRange(end, FlightSeconds * way, _atkColl->GetCollSize());
}

void ProjectileBomb::OnBomb() {
    const Vector3 place = GetGameObject().WorldPosition();
    const float radius = _atkColl->GetCollSize();
    // The thrower may be gone when the bomb lands. Then the blast is still shown and the bomb
    // still returned, but nobody is hurt.
    if (_entity) _entity->HitFellows(place, radius);
    const EntityList opponents = _atkColl->GetEntityList();
    for (const Ref<Entity>& opponent : opponents) {
        if (_entity && opponent && !opponent->IsDeath()) opponent->BeHit(_entity->GetBlastHit());
    }
    ShowBlast(place, radius);
    GetGameObject().GetComponent<Pooled>()->Return();
}

}  // namespace game
