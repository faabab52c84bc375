#include "battle/view/Crowd.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/KxEntity.h"
#include "battle/view/BossScene.h"
#include "core/enums/StageType.h"
#include "engine/device/Application.h"
#include "engine/draw/DrawnAside.h"
#include "engine/figure/Battlefield.h"
#include "engine/time/Time.h"
#include "game/GameState.h"

namespace game {

// On an area that lasts, or on a blow. Whoever is hit by it is drawn inside it.
class CrowdArea : public Component {
public:
    DESCRIBE(CrowdArea);
    static inline std::vector<const CrowdArea*> shown;

    bool Holds(Vector2 body) const {
        Vector2 way = GetGameObject().WorldMatrix().Inverse() * body;
        if (IsBlow() && way.Y < -BodyRadius) return false;
        way.Y -= std::clamp(way.Y, 0.0F, _length);
        return Length(way) < _radius + BodyRadius;
    }

    Vector2 DrawnPlaceOf(Vector2 body) const {
        const Matrix place = GetGameObject().WorldMatrix();
        Vector2 way = place.Inverse() * body;
        if (IsBlow()) way.Y = std::max(way.Y, _ahead);
        return DrawnAside::WarpOf(GetGameObject()) * (place * way);
    }

    bool IsBlow() const { return _ahead > 0; }

private:
    static constexpr float BodyRadius = 0.6F;

    void OnEnable() override { shown.push_back(this); }
    void OnDisable() override { std::erase(shown, this); }

    FIELD(float, _radius) = 1;
    FIELD(float, _length) = 0;  // upwards, for a lane
    FIELD(float, _ahead) = 0;   // it goes up from who strikes, and reaches nobody nearer than this
};

COMPONENT(CrowdArea);

static std::vector<const CrowdMember*> crowdMembers;

void CrowdMember::OnEnable() {
    _actor = GetGameObject().GetComponentInParent<Entity>();
    crowdMembers.push_back(this);
}

void CrowdMember::OnDisable() { std::erase(crowdMembers, this); }

const Entity* CrowdMember::FirstInTheWay(const Entity& owner, Vector2 from, Vector2 direction) {
    constexpr float HalfLane = 0.9F;
    const Entity* first = nullptr;
    float nearest = 0;
    for (const CrowdMember* member : crowdMembers) {
        const Entity& actor = member->Actor();
        if (actor.GetTeamType() == owner.GetTeamType() || !actor.IsTargetable()) continue;
        const Vector2 way = Flat(actor.GetCenterPos()) - from;
        const float ahead = Dot(way, direction);
        if (ahead <= 0 || Length(way - direction * ahead) > HalfLane) continue;
        if (first && ahead >= nearest) continue;
        first = &actor;
        nearest = ahead;
    }
    return first;
}

// Figures are far larger than the reach of their blows, so a fight drawn where it is fought would
// be one heap. This shifts the stance of everybody on the field, whatever his team, until there is
// air between the figures, and lets it spring back when there is room. Only the picture changes:
// bodies and hit areas stay, and `Aimed` takes the pictures of effects along. A match of heroes
// places them itself.
class Crowd : public Component {
public:
    DESCRIBE(Crowd);

private:
    // The oval that a figure fills.
    struct Oval {
        GameObject* Stance;
        Vector2 Feet;  // of the body
        Vector2 Middle;
        Vector2 Radii;
        float Weight;
        Vector2 Push;
        bool IsFixed = false;
        Vector2 Leap{};  // for this frame
    };

    static constexpr float Airiness = 1.1F;  // the size of an oval against the box of its figure
    static constexpr float ArenaAiriness = 1.45F;  // twelve pets need room for their bars, too
    static constexpr float Firmness = 14;          // overlaps undone in a second
    static constexpr float HeroFirmness = 30;
    static constexpr float Homing = 1.2F;  // shifts undone in a second
    static constexpr float AreaHoming = 12;
    static constexpr float LeapShare = 0.8F;  // of the way, since a blow lands in the next frames
    static constexpr float TopSpeed = 9;
    static constexpr float LongestStep = 1.0F / 30;  // longer ones would swing up
    static constexpr float FarthestShift = 3.8F;
    static constexpr float OpponentDepth = 0.4F;  // behind the hero

    void OnLateUpdate() override {
        if (Application::IsHeadless || gameState.StageType == eStageType::Pvp) return;
        const Entity* hero = KxEntity::GetHero();
        if (hero && !IsSeen(*hero)) hero = nullptr;
        Oval heroOval = hero ? OvalOf(*hero) : Oval();
        // The camera and his blows are where his body is, so he hurries back there.
        if (hero) heroOval.Push = Flat(hero->GetShownShift()) * -Firmness;

        _ovals.clear();
        for (const CrowdMember* member : crowdMembers) {
            const Entity& actor = member->Actor();
            if (&actor == hero || actor.IsDeath() || !IsSeen(actor)) continue;
            Oval oval = OvalOf(actor);
            oval.IsFixed = member->KeepsPlace;
            const bool isHeld = HoldInArea(oval, actor);
            if (hero && IsEntering(actor)) {
                heroOval.Push = MakeWay(heroOval, oval);
            } else if (hero && !isHeld && IsOpponentInHand(actor, *hero)) {
                oval.Push = FaceToFace(oval, heroOval);
            } else if (hero) {
                oval.Push = oval.Push + Overlap(oval, heroOval) * HeroFirmness;
            }
            Join(oval);
        }
        const float seconds = std::min(static_cast<float>(Time::Delta()), LongestStep);
        for (const Oval& oval : _ovals) Shift(oval, seconds);
        if (hero) Shift(heroOval, seconds);
    }

    static bool IsSeen(const Entity& actor) {
        return actor.GetStance() && actor.GetAnimationTransform().IsActive() &&
               actor.GetFigureSize().Y > 0;
    }

    static bool IsEntering(const Entity& actor) {
        return actor.GetUnitType() == eUnitType::Boss && gameState.IsAllEntityStop;
    }

    // Shots go every way, so an archer's small target stays on the line to its body.
    static bool IsOpponentInHand(const Entity& actor, const Entity& hero) {
        return &actor == hero.GetTarget() &&
               (hero.GetWeaponType() != eWeaponType::bow || actor.IsHeroLike());
    }

    static bool HoldInArea(Oval& oval, const Entity& actor) {
        const eUnitType type = actor.GetUnitType();
        if (CrowdArea::shown.empty() || type == eUnitType::Pet || type == eUnitType::Hero)
            return false;
        const bool isFriend = actor.GetTeamType() == eTeamType::My;
        const Vector2 body = Flat(actor.GetCenterPos());
        for (const CrowdArea* area : CrowdArea::shown) {
            if ((isFriend && area->IsBlow()) || !area->Holds(body)) continue;
            const Vector2 way = area->DrawnPlaceOf(body) - body - Flat(actor.GetShownShift());
            (area->IsBlow() ? oval.Leap : oval.Push) =
                way * (area->IsBlow() ? LeapShare : AreaHoming);
            return true;
        }
        return false;
    }

    // The smaller one gives way.
    void Join(Oval oval) {
        for (Oval& other : _ovals) {
            const Vector2 push = Overlap(oval, other) * (Firmness / (oval.Weight + other.Weight));
            oval.Push = oval.Push + push * other.Weight;
            other.Push = other.Push - push * oval.Weight;
        }
        _ovals.push_back(oval);
    }

    // A boss makes his entrance on the spot that is lit for him, and the hero backs out of it.
    static Vector2 MakeWay(const Oval& hero, const Oval& boss) {
        const float way = hero.Feet.X - boss.Feet.X;
        const float room = (hero.Radii.X + boss.Radii.X) / Airiness;
        const bool isStaged = gameState.StageType == eStageType::StageBoss;
        const float aside = isStaged ? BossScene::Apart.X : std::max(room, std::abs(way));
        const Vector2 goal{boss.Feet.X + std::copysign(aside, way),
                           isStaged ? boss.Feet.Y - BossScene::Apart.Y : hero.Feet.Y};
        return (goal - hero.Feet - Flat(*hero.Stance->Position)) * Firmness;
    }

    static Oval OvalOf(const Entity& actor) {
        const Vector2 lag = actor.GetGameObject().Lag();
        const Vector2 half = actor.GetFigureSize() * 0.5F;
        return {actor.GetStance(),
                Flat(actor.GetPosition()) + lag,
                Flat(actor.GetShownPosition()) + lag + Vector2{0, half.Y},
                half * (gameState.StageType == eStageType::PvpPet ? ArenaAiriness : Airiness),
                half.Y * half.Y,
                {}};
    }

    // The way that takes the one out of the other; rather to the side than behind it.
    static Vector2 Overlap(const Oval& one, const Oval& other) {
        const Vector2 room = one.Radii + other.Radii;
        const Vector2 way = one.Middle - other.Middle;
        const Vector2 shares{way.X / room.X, way.Y / room.Y};
        const float depth = 1 - Length(shares);
        if (!(depth > 0)) return {};
        const Vector2 out =
            IsZero(shares) ? Vector2{1, 0} : Normalized(Vector2{shares.X * 2, shares.Y});
        return Vector2{out.X * room.X, out.Y * room.Y} * depth;
    }

    // Figures strike sideways, so the hero's opponent steps to the side to which he looks.
    static Vector2 FaceToFace(const Oval& opponent, const Oval& hero) {
        const float room = (opponent.Radii.X + hero.Radii.X) / Airiness;
        const Vector2 way = opponent.Feet - hero.Feet;
        const float nearness = std::clamp(room + 1 - Length(way), 0.0F, 1.0F);
        const float aside = std::copysign(std::max(room, std::abs(way.X)), way.X);
        const Vector2 goal = hero.Feet + Vector2{aside, OpponentDepth + way.Y / 4};
        const Vector2 shown = opponent.Feet + Flat(*opponent.Stance->Position);
        return (goal - shown) * (nearness * Firmness) +
               Overlap(opponent, hero) * ((1 - nearness) * HeroFirmness);
    }

    static void Shift(const Oval& oval, float seconds) {
        Vector2 shift = Flat(*oval.Stance->Position);
        shift = oval.IsFixed
                    ? shift * (1 - AreaHoming * seconds)
                    : shift + AtMost(oval.Push - shift * Homing, TopSpeed) * seconds + oval.Leap;
        shift = AtMost(shift, FarthestShift);
        const float edge = std::max(Battlefield::HalfDepth, std::abs(oval.Feet.Y));
        shift.Y = std::clamp(shift.Y, -edge - oval.Feet.Y, edge - oval.Feet.Y);
        oval.Stance->Position = WithZ(shift, 0);
    }

    static Vector2 AtMost(Vector2 way, float length) {
        return Length(way) > length ? Normalized(way) * length : way;
    }

    std::vector<Oval> _ovals;
};

COMPONENT(Crowd);

}  // namespace game
