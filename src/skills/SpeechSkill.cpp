#include "skills/SpeechSkill.h"

#include "battle/hero/HeroEntity.h"
#include "battle/view/DamageText.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/text/WorldText.h"
#include "shell/Alerts.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "tables/Localized.h"

namespace game {
namespace {

constexpr TweenId Showing = "SpeechSkill";
constexpr TweenId Hiding = "SpeechSkill_HideTween";

constexpr float Margins = 32;
constexpr float FlashRim = 16;
constexpr double LongestStay = 10;

}  // namespace

COMPONENT(SpeechSkill);

void HeroSkillEntity::SpeechSkill(std::string_view key, float seconds) {
    if (_noSpeech) return;
    SpeechSkillCheck();
    if (shellState.IsSafeMode || !shellState.IsHudDrawn()) return;
    GameObject* bubble = Utils::CreateFx("SpeechSkill_1", &_heroEntity->GetHpBarTransform(), true);
    if (!bubble) return;
    _speechSkill = bubble->GetComponent<game::SpeechSkill>();
    _speechSkill->ShowSpeech(KxSpecData::GetLocalized(key), seconds);
}

// A bubble that hangs elsewhere has been to the pool, and may be another hero's by now.
void HeroSkillEntity::SpeechSkillCheck() {
    if (!_speechSkill) return;
    const GameObject* anchor = _speechSkill->GetGameObject().Parent();
    if (anchor == &_heroEntity->GetHpBarTransform()) _speechSkill->HideCheck();
}

// The return to the pool ends all of these tweens.
void SpeechSkill::ShowSpeech(std::string_view text, float seconds) {
    GameObject* bubble = &GetGameObject();
    Tween::After(LongestStay, this, [this] { ReturnToPool(*this); });

    _txt->Value = _words.assign(text);
    _txt->Alpha = 1;
    FitToText();
    for (const Ref<Sprite>& sprite : _sprList) sprite->Alpha = 1;
    _sprFxBg->Alpha = 0.6F;
    bubble->Position = Vector3();

    Tween::Start(this)
        .To(bubble, &Transform::Scale, {1.2F, 1.2F, 1.2F}, 0.15)
        .To(bubble, &Transform::Scale, {1, 1, 1}, 0.15);
    Tween::Start(this)
        .Id(Showing)
        .To(_sprFxBg, &Graphic::Alpha, 0, 0.325)
        .Wait(seconds)
        .Call([this] { HideTween(); });
}

// Whole between the columns of buttons, wherever on the screen he stands.
void SpeechSkill::OnLateUpdate() {
    const GameObject* hero = GetGameObject().Parent();
    if (!hero || !Camera::ins) return;
    const float halfWidth = _sprBubble->Width / (2 * CanvasUnits);
    Vector3 place = GetGameObject().WorldPosition();
    place.X = DamageText::BetweenColumns(hero->WorldPosition().X, halfWidth);
    GetGameObject().SetWorldPosition(place);
}

void SpeechSkill::FitToText() {
    const float width = _txt->Measure().X + Margins;
    _sprBubble->Width = width;
    _sprFxBg->Width = width + FlashRim;
}

// The next bubble takes its place: this one must not look like it in a frame, nor show words
// through it or through others that still leave.
void SpeechSkill::HideCheck() {
    constexpr float Leaving = 0.4F;
    _sprFxBg->Alpha = 0;
    for (const Ref<Sprite>& sprite : _sprList)
        sprite->Alpha = std::min<float>(sprite->Alpha, Leaving);
    _txt->Alpha = 0;
    Tween::Kill(Showing, this);
    if (!Tween::IsRunning(Hiding, this)) HideTween();
}

void SpeechSkill::HideTween() {
    constexpr double Flight = 0.85;
    Tween& tween = Tween::Start(this).Id(Hiding).MoveY(GetGameObject(), 0.75F, Flight);
    for (const Ref<Sprite>& sprite : _sprList) tween.Join().To(sprite, &Graphic::Alpha, 0, 0.5);
    tween.Join().To(_txt, &Graphic::Alpha, 0, 0.95);
    tween.At(Flight).Call([this] { ReturnToPool(*this); });
}

}  // namespace game
