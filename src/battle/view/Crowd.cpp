#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/KxEntity.h"
#include "engine/device/Application.h"
#include "engine/figure/Battlefield.h"
#include "engine/time/Time.h"
#include "game/GameState.h"

namespace game {

// Figures are far larger than the reach of their blows, so a fight drawn where it is fought would
// be one heap. This shifts each monster's stance until there is air between the figures, and lets
// it spring back when there is room. Only the picture changes: bodies and hit areas stay.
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
        Vector2 Push;
    };

    static constexpr float Airiness = 1.1F;  // the size of an oval against the box of its figure
    static constexpr float Firmness = 14;    // overlaps undone in a second
    static constexpr float HeroFirmness = 30;
    static constexpr float Homing = 1.2F;  // shifts undone in a second
    static constexpr float TopSpeed = 9;
    static constexpr float LongestStep = 1.0F / 30;  // longer ones would swing up
    static constexpr float FarthestShift = 3.8F;
    static constexpr float OpponentDepth = 0.4F;  // behind the hero

    void OnLateUpdate() override {
        const Entity* hero = KxEntity::GetHero();
        if (Application::IsHeadless || !hero || !hero->GetStance()) return;
        Oval heroOval = OvalOf(*hero);
        // His blows are drawn where his body is, so he hurries back there.
        heroOval.Push = Flat(hero->GetShownShift()) * -Firmness;
        _ovals.clear();
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
            if (!enemy || !enemy->IsTargetable() || !enemy->GetStance()) continue;
            Oval oval = OvalOf(*enemy);
            if (enemy->GetUnitType() == eUnitType::Boss && gameState.IsAllEntityStop) {
                heroOval.Push = MakeWay(heroOval, oval);
            } else if (enemy.Get() == hero->GetTarget()) {
                oval.Push = FaceToFace(oval, heroOval);
            } else {
                oval.Push = Overlap(oval, heroOval) * HeroFirmness;
            }
            Join(oval);
        }
        const float seconds = std::min(static_cast<float>(Time::Delta()), LongestStep);
        for (const Oval& oval : _ovals) Shift(oval, seconds);
        Shift(heroOval, seconds);
    }

    void Join(Oval oval) {
        for (Oval& other : _ovals) {
            const Vector2 push = Overlap(oval, other) * (Firmness / 2);
            oval.Push = oval.Push + push;
            other.Push = other.Push - push;
        }
        _ovals.push_back(oval);
    }

    // A boss makes his entrance on the spot that is lit for him, and the hero backs out of it.
    static Vector2 MakeWay(const Oval& hero, const Oval& boss) {
        const float way = hero.Feet.X - boss.Feet.X;
        const float room = (hero.Radii.X + boss.Radii.X) / Airiness;
        const float goal = boss.Feet.X + std::copysign(std::max(room, std::abs(way)), way);
        return {(goal - hero.Middle.X) * HeroFirmness, 0};
    }

    static Oval OvalOf(const Entity& actor) {
        const Vector2 lag = actor.GetGameObject().Lag();
        const Vector2 half = actor.GetFigureSize() * 0.5F;
        return {actor.GetStance(),
                Flat(actor.GetPosition()) + lag,
                Flat(actor.GetShownPosition()) + lag + Vector2{0, half.Y},
                half * Airiness,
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
        shift = shift + AtMost(oval.Push - shift * Homing, TopSpeed) * seconds;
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
