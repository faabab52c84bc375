/*
 * Draws a match apart from where the bodies really are. FaceOff() takes both heroes and dresses
 * them for the ring, Begin() switches from the waiting to the fighting layout, and End() puts our
 * hero back. In between, each late update eases a shared centre and its distances, then shifts the
 * figures to places around it. The bodies' positions are read but not changed, so the fight itself
 * is untouched.
 */
#include "modes/heroarena/match/Duel.h"

#include <algorithm>
#include <cmath>

#include "battle/AnimationModul.h"
#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "battle/pets/PetEntity.h"
#include "battle/view/Follower.h"
#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(Duel);

namespace {

// At this distance between the bodies and beyond, the figures stand at Far.
constexpr float BowReach = 7.5F;
constexpr int UsualOrder = 1;  // of a hero, who stands before his pets
constexpr float Gliding = 10;  // of what is missing, so much is made up in a second
constexpr double SkySeconds = 0.3;

struct Stage {
    float Near;  // from the centre to a hero who strikes with the dagger
    float Far;   // the same at the reach of a bow
    float Height;
    float Front;
};
// Near and Far are equal here, so the distance between the bodies has no effect until the match
// begins.
constexpr Stage Waiting{2, 2, 2.9F, -1.25F};
constexpr Stage Fighting{2.3F, 3.3F, 0.4F, -2.5F};

constexpr Vector2 FirstPet{0.7F, 0};
constexpr Vector2 NextPet{1.05F, -0.1F};
constexpr Vector2 NextRow{0.4F, -0.7F};
constexpr int PetsInRow = 3;
constexpr float PetSize = 0.75F;

Vector2 FeetOf(const Entity& actor) {
    return Flat(actor.GetPosition()) + actor.GetGameObject().Lag();
}

Figure& FigureOf(const Entity& actor) { return actor.GetAnimationModul()->GetFigure(); }

// Works in both directions: the order tells whether the hero enters or leaves the ring, so the
// order used by FaceOff() must differ from UsualOrder. On leaving, direction 0 replaces the -1 or
// 1 that Place() kept setting. Pets get an order one below their hero's.
void Dress(HeroEntity& hero, int order, float petSize) {
    const bool isInArena = order != UsualOrder;
    FigureOf(hero).Order = order;
    if (!isInArena) hero.FixDirection(0);
    hero._mpBar->GetGameObject().SetActive(!isInArena);
    for (const Ref<PetEntity>& pet : hero.GetPets()) {
        if (!pet) continue;
        FigureOf(*pet).Order = order - UsualOrder;
        if (!isInArena) pet->FixDirection(0);
        pet->GetStance()->Scale = Vector3{petSize, petSize, 1};
    }
}

}  // namespace

void Duel::FaceOff(HeroEntity& mine, HeroEntity& his) {
    _mine = &mine;
    _his = &his;
    _hasBegun = false;
    // The values start from where the bodies are and glide from there. With ours at x = -3 and his
    // at x = 5, the centre is at 1 and _apart is 4, which then eases towards 2.
    const Vector2 way = FeetOf(his) - FeetOf(mine);
    _center = FeetOf(mine) + way * 0.5F;
    _apart = way.X / 2;
    _height = 0;
    _front = Waiting.Front;
    for (HeroEntity* hero : {&mine, &his}) Dress(*hero, _order, PetSize);
    for (const Ref<GameObject>& mark : _marks) mark->SetActive(true);
    for (const Ref<Sprite>& sprite : _sky) {
        sprite->SetEnabled(true);
        sprite->Alpha = 0;
        Tween::Start(this).To(sprite, &Sprite::Alpha, 1, SkySeconds);
    }
    Follower::Instance->Follow(&*_middle);
}

void Duel::Begin() {
    _hasBegun = true;
    // A fade-in may still be running; it is stopped before the fade-outs start, or two tweens
    // would pull at the same Alpha.
    Tween::Kill("", this);
    for (const Ref<Sprite>& sprite : _sky) {
        Tween::Start(this).To(sprite, &Sprite::Alpha, 0, SkySeconds).Call([sprite] {
            sprite->SetEnabled(false);
        });
    }
}

void Duel::End() {
    if (!_mine) return;
    // Clearing _mine stops OnLateUpdate() and makes a second End() return at once. The opponent is
    // not dressed back.
    Dress(*std::exchange(_mine, {}), UsualOrder, 1);
    for (const Ref<GameObject>& mark : _marks) mark->SetActive(false);
    for (const Ref<Sprite>& sprite : _sky) sprite->SetEnabled(false);
    Follower::Instance->Follow(nullptr);
}

void Duel::OnLateUpdate() {
    if (Application::IsHeadless || !_mine || !_his) return;
    const Vector2 way = FeetOf(*_his) - FeetOf(*_mine);
    // Must come before the placing below, which uses the values it eases.
    MoveTowards(FeetOf(*_mine) + way * 0.5F, Length(way));

    Place(*_mine, _center - Vector2{_apart, 0}, false);
    Place(*_his, _center + Vector2{_apart, 0}, true);
    PlacePets(*_mine, -1);
    PlacePets(*_his, 1);
    for (std::size_t i = 0; i < _marks.size(); ++i)
        _marks[i]->SetWorldPosition(WithZ(_center + Vector2{i == 0 ? -_apart : _apart, 0}));
}

void Duel::MoveTowards(Vector2 middle, float distance) {
    const Stage& stage = _hasBegun ? Fighting : Waiting;
    // A share of the remaining gap, capped at 1 so a slow frame can't overshoot: a step of 0.02 s
    // covers a fifth of it, and 0.1 s or more covers it whole.
    const float share = std::min(Gliding * static_cast<float>(Time::Delta()), 1.0F);
    // In a fight, bodies 3.75 apart are at half the reach, so each figure stands 2.8 from the
    // centre.
    const float apart = std::lerp(stage.Near, stage.Far, std::min(distance / BowReach, 1.0F));
    _center = _center + (middle - _center) * share;
    _apart += (apart - _apart) * share;
    _height += (stage.Height - _height) * share;
    _front += (stage.Front - _front) * share;
    _middle->SetWorldPosition(WithZ(_center + Vector2{0, _height}));
}

void Duel::Place(Entity& actor, Vector2 spot, bool looksLeft) const {
    // The stance is an offset from the body, so the feet are subtracted and the figure lands on
    // the spot wherever the body is.
    actor.GetStance()->Position = WithZ(spot - FeetOf(actor));
    actor.FixDirection(looksLeft ? -1 : 1);
}

// Counts shown pets alone, so hidden ones leave no gap. The fifth has number 4, thus column 1 of
// row 1: x = 0.7 + 1.05 + 0.4 = 2.15 and y = -0.1 - 0.7 = -0.8. The side mirrors x, and both
// groups face the centre.
void Duel::PlacePets(const HeroEntity& owner, float side) const {
    int number = 0;
    for (const Ref<PetEntity>& pet : owner.GetPets()) {
        if (!pet || !pet->GetGameObject().IsActive()) continue;
        const Vector2 spot = FirstPet + NextPet * static_cast<float>(number % PetsInRow) +
                             NextRow * static_cast<float>(number / PetsInRow);
        Place(*pet, _center + Vector2{side * spot.X, _front + spot.Y}, side > 0);
        ++number;
    }
}

}  // namespace game
