#include <cmath>
#include <numbers>

#include "Prelude.h"
#include "engine/device/Application.h"
#include "engine/time/Time.h"

namespace game {

// A movement for the eye alone, which repeats on real time.
class Ornament : public Component {
public:
    DESCRIBE(Ornament);

    void OnUpdate() override {
        if (Application::IsHeadless) return SetEnabled(false);
        Show(static_cast<float>(std::fmod(Time::RealNow() / seconds + phase, 1)));
    }

protected:
    static float Swell(float share) { return std::sin(share * std::numbers::pi_v<float>); }

private:
    FIELD(double, seconds) = 2;
    FIELD(double, phase) = 0;  // a share of a round, so that neighbours take turns

    virtual void Show(float share) = 0;
};

// Beams.
class Turning : public Ornament {
public:
    DESCRIBE(Turning, Ornament);

private:
    void Show(float share) override { GetGameObject().Rotation = -360 * share; }
};

// A sparkle that comes and goes.
class Twinkling : public Ornament {
public:
    DESCRIBE(Twinkling, Ornament);

private:
    void Show(float share) override {
        const float size = Swell(share) * Swell(share);
        GetGameObject().Scale = Vector3{size, size, 1};
    }
};

// What waits to be pressed.
class Breathing : public Ornament {
public:
    DESCRIBE(Breathing, Ornament);

private:
    void Show(float share) override {
        const float size = 1 + 0.04F * Swell(share) * Swell(share);
        GetGameObject().Scale = Vector3{size, size, 1};
    }
};

// A card above the album. Its node keeps no place of its own.
class Floating : public Ornament {
public:
    DESCRIBE(Floating, Ornament);

private:
    void Show(float share) override {
        GetGameObject().Position = Vector3{0, 6 * Swell(share * 2), 0};
        GetGameObject().Rotation = 1.2F * Swell(share * 2 + 0.5F);
    }
};

COMPONENT(Floating);
COMPONENT(Turning);
COMPONENT(Twinkling);
COMPONENT(Breathing);

}  // namespace game
