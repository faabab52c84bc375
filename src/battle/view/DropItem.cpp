/*
 * Plays the short life of a reward's picture: it is dressed for the reward, hops over the ground,
 * rests, flies to the hero and goes back to its pool. Show starts that chain, and the end of each
 * tween calls the next step, so no caller has to drive it. As objects are reused, Init and Hop set
 * picture, place, scale and light anew. The crystal splinter only plays its way out and then stays
 * until RemoveObj is called.
 */
#include "battle/view/DropItem.h"

#include "battle/KxEntity.h"
#include "core/looks/KxRes.h"
#include "core/pools/KxPool.h"
#include "core/rewards/RewardData.h"
#include "core/scene/Effects.h"
#include "core/scene/Places.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "engine/sound/Sound.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

COMPONENT(DropItem);
COMPONENT(DropCrystal);

namespace {

constexpr Vector3 IconPlace{0, 0.35F, 0};
constexpr Vector2 Scatter{1.3F, 0.6F};
constexpr double HopSeconds = 0.4;
constexpr double BounceSeconds = 0.16;
constexpr double FlightSeconds = 0.4;

}  // namespace

void DropItem::Show(const RewardData& reward, Vector3 position) {
    if (Application::IsHeadless) return;
    GameObject* object = Utils::CreateFx("DropItem", nullptr, position);
    if (!object) return;
    auto* drop = object->GetComponent<DropItem>();
    drop->Init(reward);
    drop->Hop();
}

void DropItem::Init(const RewardData& reward) {
    const EquipmentSpecData* gear = reward._eqSpecData;
    _icon->Image = gear ? KxRes::GetEqSprite(gear->img_no) : KxRes::GetEtcSprite(reward._eItemType);
    _icon->GetGameObject().Position = IconPlace;
    _grade->GetGameObject().SetActive(gear != nullptr);
    if (gear) {
        Sound::Play("rareFind", 0.6F);
        const std::string grade = ToLower(gear->grade);
        // Grade "d" has the plain model; the others append their letter in lower case, so "A"
        // would give "DropItem_a".
        _grade->ModelName = grade == "d" ? "DropItem" : "DropItem_" + grade;
    }
    GetGameObject().SetActive(true);
}

// The object slides over the ground while its picture hops above it.
void DropItem::Hop() {
    Generator& chance = Random::Looks();
    GameObject& icon = _icon->GetGameObject();
    const Vector3 way{chance.Range(-Scatter.X, Scatter.X), chance.Range(-Scatter.Y, Scatter.Y), 0};
    icon.Scale = Vector3{0.3F, 0.3F, 1};
    // Slide, growth and first hop share 0.4 s, then come a bounce of 0.16 s and a rest of 0.3 to
    // 0.55 s, so GetItem runs 0.86 to 1.11 s after the start.
    Tween::Start(this)
        .MoveInWorld(GetGameObject(), GetGameObject().WorldPosition() + way, HopSeconds)
        .Join()
        .To(&icon, &Transform::Scale, {1, 1, 1}, HopSeconds, eEase::OutBack)
        .Join()
        .Jump(icon, IconPlace, chance.Range(1.3F, 2.0F), HopSeconds)
        .Jump(icon, IconPlace, 0.3F, BounceSeconds)
        .Wait(chance.Range(0.3F, 0.55F))
        .Call([this] { GetItem(); });
}

// It backs off a little, then homes in on the hero wherever he has gone.
void DropItem::GetItem() {
    _grade->GetGameObject().SetActive(false);
    // The start is kept by value, while the hero's place is read anew at each step. At share 1 the
    // object lies IconPlace below his centre, which puts the picture right on it. Without a hero
    // it stays put, but the tween still ends and returns it.
    const auto fly = [this, start = GetGameObject().WorldPosition()](double share) {
        const Entity* hero = KxEntity::GetHero();
        if (!hero) return;
        const Vector3 way = hero->GetCenterPos() - IconPlace - start;
        GetGameObject().SetWorldPosition(start + way * static_cast<float>(share));
    };
    Tween::Start(this).Animate(0, 1, FlightSeconds, fly, eEase::InBack).OnComplete([this] {
        Sound::Play("coin");
        RemoveObj();
    });
}

void DropItem::RemoveObj() { GetGameObject().GetComponent<Pooled>()->Return(); }

void DropCrystal::OnEnable() {
    constexpr double Seconds = 0.5;
    GameObject& crystal = GetGameObject();
    const auto degrees = static_cast<float>(Random::Looks().Range(-970, -940));
    // A reused splinter may still be turned from its last flight; from 0 it makes a little over
    // two and a half turns.
    _rotate->Rotation = 0;
    Tween::Start(this)
        .Turn(*_rotate, degrees, Seconds)
        .Join()
        .Jump(crystal, Utils::GetRandomPos(crystal, 0, 5, 0, 3), 2.75F, Seconds);
}

void DropCrystal::RemoveObj() { GetGameObject().GetComponent<Pooled>()->Return(); }

}  // namespace game
