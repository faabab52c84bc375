/*
 * Shows the numbers and words that leap off whoever is hit. CreateDamageText takes an object from
 * the pool, and Show sets its looks, its size and one of three motions. SetPosition has to come
 * after that, since it uses the size and the motion to find a free line among the recent numbers
 * in the shared record. OnUpdate then runs the motion from frame to frame until it reports its
 * end, and gives the object back to the pool.
 */
#include "battle/view/DamageText.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "battle/HitInfo.h"
#include "battle/pets/PetHitInfo.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "engine/base/Random.h"
#include "engine/device/Application.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/text/WorldText.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(DamageText);

namespace {

constexpr std::string_view PoolName = "DamageText";
constexpr float PlateFontSize = 40;
// Beside the digits, and in all. Skills hit crowds, and must not vanish behind their plates.
constexpr Vector2 CriticalPlate{60, 88};
constexpr Vector2 SkillPlate{34, 60};
constexpr float Paleness = 0.25F;  // pure colours would glare beside the figures
constexpr Color WoundInk{0.85F, 0.1F, 0.16F, 1};
constexpr float WoundScale = 0.8F;
constexpr float PetScale = 0.65F;   // twelve of them fight in little room
constexpr float MissScale = 0.62F;  // nothing has happened, so it is the quietest

// A number that finds its place taken begins a line higher, or lower below the boxes.
constexpr float LineHeight = 0.8F;
constexpr float Air = 1.05F;      // the room that it keeps, against the size of its digits
constexpr float HeadBoxes = 268;  // at the top of the screen, which hide numbers
// Used both by Jump and by HighestStart, so the top of the leap and the room left for it stay in
// step.
constexpr float JumpHeight = 1.2F;
constexpr int Lines = 3;

// Two rings in which a new number overwrites the oldest entry. Nothing is taken out when a number
// ends, so readers must test whether an entry is still there and still shown.
struct {
    std::array<Ref<DamageText>, 32> Texts;
    std::size_t Next = 0;
    std::array<Ref<DamageText>, 5> OfSkills;  // more of them at once would bury the skill
    std::size_t NextOfSkill = 0;
} newest;

float Eased(float share, eEase ease = eEase::Default) {
    return static_cast<float>(Ease(ease, share));
}

// Stays readable for most of its time, then goes quickly.
float Fading(float share) { return 1 - share * share * share; }

// Red ink has a white rim: capes and pets are red, too.
bool IsRed(Color ink) { return ink.G == 0 && ink.B == 0; }

Vector3 Evenly(float scale) { return {scale, scale, 1}; }

float WorldX(float canvasX) { return Camera::ins->ToWorld({canvasX, 0}).X; }

// For the middle of what rises and is so high.
float HighestStart(float halfHeight) {
    // Leaves room for the whole leap: with the edge at 10 and a half height of 0.4, the highest
    // start is 10 - 0.4 - 1.2 = 8.4.
    const Vector2 edge{0, Screen::SafeArea().Top - HeadBoxes};
    return Camera::ins->ToWorld(edge).Y - halfHeight - JumpHeight;
}

}  // namespace

bool DamageText::IsSeen() { return !Application::IsHeadless; }

// Gives null when headless or when no object is to be had, so callers must test the result.
DamageText* DamageText::CreateDamageText(std::string_view text, const HitInfo& hit, int fontSize,
                                         int direction) {
    GameObject* object = IsSeen() ? Utils::CreateFx(PoolName, nullptr, true) : nullptr;
    if (!object) return nullptr;
    object->SetSiblingIndex(-1);  // the newest lies on top
    auto* number = object->GetComponent<DamageText>();
    number->Show(text, hit, fontSize, direction);
    return number;
}

DamageText* DamageText::CreateDamageText(std::string_view text, const PetHitInfo& hit, int fontSize,
                                         int direction) {
    HitInfo looks;
    looks._isDamageTextBgShow = hit.IsDamageTextBgShow;
    looks._damageTextBgColor = hit.DamageTextBgColor;
    looks._damageFontColor = hit.DamageFontColor;
    DamageText* number = CreateDamageText(text, looks, fontSize, direction);
    if (!number) return nullptr;
    const float scale = hit.DamageScale.X * PetScale;
    // Must come before the new scale is set, since it divides by the old one: from a wound's 0.8
    // to 0.65 the size shrinks by a factor of 0.8125.
    number->_halfSize = number->_halfSize * (scale / number->GetGameObject().Scale->X);
    number->GetGameObject().Scale = Evenly(scale);
    number->_swells = false;
    return number;
}

// Sets up an object that may have been used before, so whatever a motion or another number has
// changed is set anew. The chosen motion runs once at the end, at age 0, so that no frame shows
// the old place or paleness.
void DamageText::Show(std::string_view text, const HitInfo& hit, int fontSize, int direction) {
    const bool hasPlate = hit._isDamageTextBgShow;
    // A plate alone does not make a skill number: a critical normal attack has one too, but gets
    // the larger plate and is not thinned out.
    _isOfSkill = hasPlate && (!hit._isCritical || hit._attackType != eAttackType::NormalAttack);
    _txtMesh->Value = std::string(text);
    _txtMesh->Size = hasPlate ? PlateFontSize : static_cast<float>(fontSize);
    const bool isWound = hit._damageFontColor == Red;
    _txtMesh->Tint = isWound ? WoundInk : hit._damageFontColor;
    _txtMesh->Outline = IsRed(hit._damageFontColor) && !hasPlate ? White : TextStyle().Outline;
    // Text and plate share one order, a step above the numbers without a plate.
    _txtMesh->Order = sprCritical->Order = Orders::Texts + hasPlate;
    sprCritical->GetGameObject().SetActive(hasPlate);
    if (hasPlate) {
        sprCritical->Tint = Mix(hit._damageTextBgColor, White, Paleness);
        const Vector2 plate = _isOfSkill ? SkillPlate : CriticalPlate;
        // Measured after text and size are set, as the width depends on both.
        sprCritical->Width = _txtMesh->Measure().X + plate.X;
        sprCritical->Height = plate.Y;
    }

    // SetPosition and ThinOutSkillNumbers hide a number by switching off its root, so it has to be
    // switched on again for the next use.
    _root->SetActive(true);
    const float scale = isWound && !hasPlate ? WoundScale : 1;
    GetGameObject().Scale = Evenly(scale);
    // Half the size in world units, with some air. A wound 100 canvas units wide gives 100 * 1.05
    // * 0.8 / 2 = 42 of them, which are then divided by CanvasUnits.
    _halfSize = Vector2{_txtMesh->Measure().X, _txtMesh->Size} * (Air * scale / 2 / CanvasUnits);
    _root->Scale = Evenly(1);
    _direction = static_cast<float>(direction);
    _age = 0;
    _swells = true;
    if (text == "Miss" && !hit._entity.IsNone()) {
        _motion = &DamageText::Miss;
        _root->Scale = Evenly(MissScale);
    } else if (isWound) {
        _motion = &DamageText::Burst;
        _start = {Random::Looks().Range(-0.5F, 0.5F), Random::Looks().Range(-0.5F, 0.5F), 0};
    } else {
        _motion = &DamageText::Jump;
        _start = hit._damageTextLocalPos;
    }
    (this->*_motion)();
}

bool DamageText::HasPlate() const { return sprCritical->GetGameObject().IsActiveSelf(); }

bool DamageText::Covers(const DamageText& other, Vector3 place) const {
    // A number that is more than half faded leaves its place free. A leaping one gets there after
    // about 0.81 seconds.
    if (!_root->IsActive() || _txtMesh->Alpha < 0.5F) return false;
    // The other one has not been moved yet, so it is tested at the place it would like to have,
    // plus the offset of its motion.
    const Vector3 way = _root->WorldPosition() - (place + other._root->Position);
    const Vector2 room = _halfSize + other._halfSize;
    return std::abs(way.X) < room.X && std::abs(way.Y) < room.Y;
}

float DamageText::HalfWidth() const {
    const float plate = HasPlate() ? *sprCritical->Width / (2 * CanvasUnits) : 0;
    return std::max(_halfSize.X, plate * GetGameObject().Scale->X);
}

float DamageText::BetweenColumns(float x, float halfWidth) {
    constexpr float SideColumns = 88;
    const float side = Screen::Units().X / 2 - SideColumns;
    // Should the number be wider than the gap between the columns, the right limit wins.
    return std::min(std::max(x, WorldX(-side) + halfWidth), WorldX(side) - halfWidth);
}

void DamageText::SetPosition(Vector3 anchor) {
    const float side = Screen::Units().X / 2;
    // Asked before the anchor is pushed between the columns, since after that everything would
    // seem to be in sight.
    _isInSight = Camera::ins && anchor.X > WorldX(-side) - HalfWidth() &&
                 anchor.X < WorldX(side) + HalfWidth();
    anchor.X = BetweenColumns(anchor.X);
    const float highest = _isInSight ? HighestStart(_halfSize.Y) : anchor.Y + Lines * LineHeight;
    // The direction is settled for all lines at once. With an anchor at 5 and a limit of 6, the
    // third line would be at 6.6, so the lines go down instead.
    const bool hasRoomAbove = anchor.Y + (Lines - 1) * LineHeight <= highest;
    const float lineHeight = hasRoomAbove ? LineHeight : -LineHeight;
    anchor.Y = std::min(anchor.Y, highest);
    Vector3 place = anchor;
    const auto isInTheWay = [&](const Ref<DamageText>& other) {
        return other && other.Get() != this && other->Covers(*this, place);
    };
    int line = 0;
    const int lines = _motion == &DamageText::Burst ? 1 : Lines;  // wounds stay off his face
    while (line < lines && std::ranges::any_of(newest.Texts, isInTheWay)) {
        // Tries the offsets 0, 0.8 and 1.6. If the last is taken too, the count reaches 3, the
        // remainder is 0 and the number is back on its first line, with line == lines as the sign
        // that none was free.
        place.Y = anchor.Y + lineHeight * static_cast<float>(++line % lines);
    }
    for (const Ref<DamageText>& other : newest.Texts) {
        // With no free line, those in the way are hidden, except that a number without a plate
        // does not hide one that has a plate.
        const bool givesWay = line == lines && isInTheWay(other);
        if (givesWay && (HasPlate() || !other->HasPlate())) other->_root->SetActive(false);
    }
    GetGameObject().SetWorldPosition(place);
    // Entered after the search, so that the next number finds this one.
    newest.Texts[newest.Next++ % newest.Texts.size()] = this;
    if (_isOfSkill) ThinOutSkillNumbers();
}

void DamageText::ThinOutSkillNumbers() {
    Ref<DamageText>& oldest = newest.OfSkills[newest.NextOfSkill++ % newest.OfSkills.size()];
    // It may be back from the pool as another number.
    const bool isStillOut = oldest && oldest.Get() != this && oldest->_isOfSkill;
    // An object that stands in the ring twice has been reused for a later skill number; hiding it
    // for its old entry would take away the newer one.
    if (isStillOut && std::ranges::count(newest.OfSkills, oldest) == 1) {
        oldest->_root->SetActive(false);
    }
    oldest = this;
}

void DamageText::OnUpdate() {
    _age += static_cast<float>(Time::Delta());
    if (_motion && !(this->*_motion)() && KxObjectPool::instance) {
        // Nothing may touch the object after this, hence the return before the shift below.
        KxObjectPool::instance->PushToPool(PoolName, GetGameObject());
        return;
    }
    const float x = _root->WorldPosition().X;
    // The motion has just set the position afresh, so the push back between the columns follows it
    // in each frame. The root lies inside the scaled object: 0.4 in the world is 0.5 here at a
    // scale of 0.8.
    const float way = (BetweenColumns(x) - x) / GetGameObject().Scale->X;
    if (way != 0) _root->Position = *_root->Position + Vector3{way, 0, 0};
}

// How far a phase has come: 0 before its start, 1 after its end. At age 1, a phase from 0.7 that
// lasts 0.45 has come to about 0.67.
float DamageText::Share(float start, float seconds) const {
    return std::clamp((_age - start) / seconds, 0.0F, 1.0F);
}

bool DamageText::Miss() {
    const float way = Share(0, 2);
    _root->Position = Vector3{2.5F * _direction, -2, 0} * Eased(way);
    // Gone after 1.15 seconds, though the object stays out until 2.
    _txtMesh->Alpha = Fading(Share(0.7F, 0.45F));
    sprCritical->Alpha = Fading(Share(0, 0.7F));
    return way < 1;
}

bool DamageText::Burst() {
    // Holds for 0.35 seconds, then sinks, shrinks to half and fades within 0.25, so a wound lasts
    // 0.6 seconds.
    const float leaving = Share(0.35F, 0.25F);
    const float grown = _swells ? std::lerp(1.0F, 1.2F, Eased(Share(0, 0.15F))) : 1;
    _root->Position = _start - Vector3{0, 0.3F * leaving, 0};
    _root->Scale = Evenly(std::lerp(grown, 0.5F, Eased(leaving)));
    _txtMesh->Alpha = sprCritical->Alpha = Fading(leaving);
    return leaving < 1;
}

// A number on a plate lands like a stamp.
bool DamageText::Jump() {
    const float way = Share(0, 1.5F);
    // A parabola that reaches JumpHeight half way, at 0.75 seconds. The text has faded by 0.9, so
    // the fall is hardly seen.
    _root->Position = _start + Vector3{_direction * way, 4 * JumpHeight * way * (1 - way), 0};
    _txtMesh->Alpha = Fading(Share(0.45F, 0.45F));
    sprCritical->Alpha = Fading(Share(0, 0.45F));

    // OutBack runs past 1 before it settles, and the blend follows it: a plate shrinks from 1.3 to
    // a little below 1 and comes back, a plain number grows from 0.6 to a little above. The tilt
    // swings through level in the same way.
    const float settled = Eased(Share(0, 0.18F), eEase::OutBack);
    _root->Scale = Evenly(std::lerp(HasPlate() ? 1.3F : 0.6F, 1.0F, settled));
    sprCritical->GetGameObject().Rotation = -14 * _direction * (1 - settled);
    return way < 1;
}

}  // namespace game
