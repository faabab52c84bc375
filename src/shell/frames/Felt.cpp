/*
 * Answers an action with a sound, rising sparks, a flash and a swelling number. Celebrate first
 * asks ComesTooSoon, which thins out only the sound and the sparks; flash and swelling start anew
 * on each call while the display is open. Their tweens share one id, so a new one can replace the
 * one still running on the same object.
 */
#include "shell/frames/Felt.h"

#include "engine/base/Random.h"
#include "engine/draw/Display.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"

namespace game {

namespace {

constexpr TweenId Feeling = "Felt";
constexpr float FlashAlpha = 0.5F;
constexpr double FlashSeconds = 0.3;
constexpr float PopScale = 1.35F;
constexpr double PopSeconds = 0.25;
constexpr double SparkSeconds = 0.55;
constexpr double SecondsBetweenBursts = 0.05;

// On a canvas of their own, so that no list cuts them off.
void RaiseSparks(const GameObject& source) {
    struct Spark {
        GameObject* Object;
        Vector3 From;
        Vector3 Way;
        float Size;
    };
    const Rect* box = source.GetComponent<Rect>();
    // A button 200 wide lets sparks start up to 84 to either side of its middle; without a Rect
    // all start at the middle.
    const float reach = box ? box->Size().X * 0.42F : 0;
    GameObject& burst = Templates::Create("FeltSparks");
    Generator& chance = Random::Looks();
    std::vector<Spark> sparks;
    for (GameObject* object : burst.Children()) {
        const float side = chance.Range(-1.0F, 1.0F);
        sparks.push_back({object,
                          source.WorldPosition() + Vector3{side * reach, 12, 0},
                          {side * 44, chance.Range(56.0F, 150.0F), 0},
                          chance.Range(0.6F, 1.2F)});
        // Invisible until the first step of the tween gives them a size.
        object->Scale = {0, 0, 1};
    }
    const auto fly = [sparks = std::move(sparks)](double time) {
        const auto share = static_cast<float>(time);
        for (const Spark& spark : sparks) {
            // Grows fast, then shrinks to nothing: the factor is 0.8 at a share of 0.1, 0.75 at
            // 0.5 and 0 at 1.
            const float size = spark.Size * std::min(share * 8, 1 - share * share);
            // Slows towards the end: half the time covers 0.75 of the way. The tween itself is
            // linear for that reason.
            spark.Object->SetWorldPosition(spark.From + spark.Way * (share * (2 - share)));
            spark.Object->Scale = {size, size, 1};
            spark.Object->Rotation = spark.Way.X * 3 * share;
        }
    };
    Tween::Start(&burst)
        .Animate(0, 1, SparkSeconds, fly, eEase::Linear)
        .Call([&burst] { burst.Destroy(); })
        .RealTime();
}

void LightUp(GameObject& target) {
    GameObject* light = target.Find("FeltFlash");
    if (!light) light = &Templates::Create("FeltFlash", &target);
    Group* group = light->GetComponent<Group>();
    light->SetActive(true);
    group->Alpha = FlashAlpha;
    // An older fade would go on lowering the alpha and switch the light off too early.
    Tween::Kill(Feeling, light);
    Tween::Start(light)
        .To(group, &Group::Alpha, 0, FlashSeconds, eEase::OutQuad)
        .Call([light] { light->SetActive(false); })
        .RealTime()
        .Id(Feeling);
}

void Swell(GameObject& target) {
    // Set and not multiplied, so quick repeats do not add up. The target ends at scale 1, whatever
    // it had before.
    target.Scale = {PopScale, PopScale, 1};
    Tween::Kill(Feeling, &target);
    Tween::Start(&target)
        .To(&target, &Transform::Scale, {1, 1, 1}, PopSeconds, eEase::OutBack)
        .RealTime()
        .Id(Feeling);
}

// A held button acts in every frame, which is too fast for sparks and sounds.
bool ComesTooSoon(const Felt& felt) {
    static double lastTime = 0;
    static const GameObject* lastSource = nullptr;
    if (!felt.Sparks) return false;
    // The exchange notes the source on each call, so a different button is never held up by the
    // last one.
    const bool isRepeated = felt.Sparks == std::exchange(lastSource, felt.Sparks) &&
                            std::abs(Time::RealNow() - lastTime) < SecondsBetweenBursts;
    // Measured from the last burst let through: calls at 0, 0.02, 0.04 and 0.06 seconds burst at 0
    // and 0.06.
    if (!isRepeated) lastTime = Time::RealNow();
    return isRepeated;
}

}  // namespace

void Celebrate(const Felt& felt) {
    const bool isBurst = !ComesTooSoon(felt);
    if (isBurst && !felt.Sound.empty()) Sound::Play(std::string(felt.Sound));
    // With the display closed only the sound is left.
    if (!Display::IsOpen()) return;
    if (isBurst && felt.Sparks) RaiseSparks(*felt.Sparks);
    if (felt.Flash) LightUp(*felt.Flash);
    if (felt.Pop) Swell(*felt.Pop);
}

}  // namespace game
