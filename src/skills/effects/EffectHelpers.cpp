// Small classes by which the templates of effects shape their look whenever they are shown.

#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Trail.h"
#include "playerdata/KeyValueUserData.h"
#include "skills/effects/FX_DemonAttack.h"
#include "skills/effects/FxRandomColor.h"

namespace game {

COMPONENT(FX_DemonAttack);
COMPONENT(FxRandomColor);

void FxRandomColor::SetRandomColor() {
    SetColor(_randomColors[Random::Looks().Range(0, static_cast<int>(_randomColors.size()))]);
}

void FxRandomColor::SetColor(Color color) {
    for (const Ref<Graphic>& part : _fxs) part->Tint = color;
    for (const Ref<Trail>& trail : _trails) trail->StartColor = trail->EndColor = color;
}

namespace {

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

// Lets a picture that loops fade away some seconds after each showing.
class FxFade : public Component {
public:
    DESCRIBE(FxFade);

private:
    void OnEnable() override {
        auto* picture = GetGameObject().GetComponent<Graphic>();
        picture->Alpha = 1;
        Tween::Kill("", this);
        Tween::Start(this).Wait(_after).To(picture, &Graphic::Alpha, 0, 0.18);
    }

    FIELD(float, _after) = 1;
};
COMPONENT(FxFade);

// Thrusts its object along the upward axis of its parent.
class FX_SpearTween : public Component {
public:
    DESCRIBE(FX_SpearTween);

private:
    void OnEnable() override {
        GetGameObject().Position = Vector3{0, _startPosY, 0};
        Tween::Kill("", this);
        Tween::Start(this).MoveY(GetGameObject(), _endPosY, _speed);
    }

    FIELD(float, _startPosY) = 0;
    FIELD(float, _endPosY) = 0;
    FIELD(float, _speed) = 0;  // the seconds that it takes
};
COMPONENT(FX_SpearTween);

// Lets the clip of a figure hide its own object.
class HideEvent : public Component {
public:
    DESCRIBE(HideEvent);

private:
    HANDLER(OnHide) { GetGameObject().SetActive(false); }
};
COMPONENT(HideEvent);

}  // namespace
}  // namespace game
