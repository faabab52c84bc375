// Small classes by which the templates of effects shape their look whenever they are shown.

#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/States.h"
#include "playerdata/KeyValueUserData.h"
#include "skills/effects/FX_DemonAttack.h"

namespace game {

COMPONENT(FX_DemonAttack);

namespace {

// For effects that open with "play" and then stay.
[[maybe_unused]] const bool isDefined =
    States::Define("lasting", {{.Name = "play", .Clip = "play", .Next = "loop"}, {.Name = "loop", .Clip = "loop"}});

// Shows the parts of an effect that the player's level of effects allows.
class FxShow : public Component {
public:
    DESCRIBE(FxShow);

private:
    enum eLevel { Middle, Full, Lowest };

    void OnEnable() override {
        const int level = KxUserData::GetKeyValue("ShowFx", Full).valueInt;
        if (level < Middle || level > Lowest) return;
        for (const Ref<GameObject>& part : _goAllFx) part->SetActive(level != Lowest);
        for (const Ref<GameObject>& part : _goFx) part->SetActive(level == Full);
    }

    FIELD(std::vector<Ref<GameObject>>, _goFx, eRule::Optional);     // only at the full level
    FIELD(std::vector<Ref<GameObject>>, _goAllFx, eRule::Optional);  // also at the middle one
};
COMPONENT(FxShow);

// Turns a hit effect, so that no two look alike.
class FX_DaggerHit : public Component {
public:
    DESCRIBE(FX_DaggerHit);

private:
    void OnEnable() override {
        GetGameObject().Rotation = static_cast<float>(Random::Looks().Range(0, 350));
    }
};
COMPONENT(FX_DaggerHit);

// Marks the ground on which arrows begin to rain.
class FX_ArrowSkill2 : public Component {
public:
    DESCRIBE(FX_ArrowSkill2);

private:
    void OnEnable() override {
        _spr->Tint = Red;
        _spr->Alpha = 0.25F;
        Tween::Start(this).To(_spr, &Graphic::Alpha, 0, 1);
    }

    FIELD(Ref<Sprite>, _spr);
};
COMPONENT(FX_ArrowSkill2);

}  // namespace
}  // namespace game
