/*
 * Places pooled effects in the scene, shakes the camera and sets the volume of three sound groups.
 * The CreateFx overload with a world position builds on the one that attaches to a parent. The
 * shake is a routine that adds a new random offset in every unpaused frame until its time is up.
 * RefreshSound computes its result from the current popups, so it has to be called again when they
 * or the setting change.
 */
#include "core/scene/Effects.h"

#include "core/pools/KxPool.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "playerdata/KeyValueUserData.h"
#include "shell/Alerts.h"
#include "shell/ePopup.h"

namespace game {

GameObject* Utils::CreateFx(std::string_view name, GameObject* parent, Vector3 position) {
    // Taken from the pool without being shown, so that the effect is not switched on at its
    // parent's place before it is moved.
    GameObject* effect = CreateFx(name, parent, false);
    if (!effect) return nullptr;
    effect->SetWorldPosition(position);
    effect->SetActive(true);
    return effect;
}

GameObject* Utils::CreateFx(std::string_view name, GameObject* parent, bool showActive) {
    if (!KxObjectPool::instance) return nullptr;
    GameObject* effect = KxObjectPool::instance->PopFromPool(name, parent);
    if (!effect) return nullptr;
    // A pooled object may still have the place and size of its last use.
    effect->Position = Vector3();
    effect->Scale = Vector3{1, 1, 1};
    if (showActive) effect->SetActive(true);
    return effect;
}

static bool CanShake() {
    // A player who has never touched the setting gets 1, which means on.
    return Camera::ins && Camera::ins->GetGameObject().IsActive() &&
           KxUserData::GetKeyValue("settings_cam", 1).valueInt != 0;
}

// A shake lasts one frame, so each frame gets its own. Its chances are those of the looks: the
// player's setting must not change the course of a battle.
Routine Utils::NewEarthQuake(float duration, float delay, float factor) {
    // Checked once, before the delay; switching the setting off later does not stop a shake that
    // has begun.
    if (!CanShake()) co_return;
    if (delay > 0) co_await Seconds(delay);
    // A factor of 4 moves the view by -2 to 2 on each axis.
    const float reach = factor / 2;
    // Taken after the delay, so the delay does not shorten the shake.
    const double end = Time::Now() + duration;
    // The camera may disappear between two frames, so it is checked again each time.
    while (Time::Now() < end && Camera::ins) {
        if (!Time::IsPaused()) {
            Generator& chance = Random::Looks();
            Camera::ins->AddShake({chance.Range(-reach, reach), chance.Range(-reach, reach)});
        }
        co_await NextFrame();
    }
}

void Utils::RefreshSound() {
    const int volume = KxUserData::GetKeyValue("settings_sound", 100).valueInt;
    const int popups = KxUi::GetPopupCount();
    const bool isFieldHeard =
        popups == 0 || (popups == 1 && KxUi::IsPopupActive(ePopup::PopupSettings));
    // Whole-number halving: 75 becomes 37. The "ui" group keeps the full volume. Settings opened
    // on top of another popup make a count of 2, so the field stays quiet.
    const int fieldVolume = isFieldHeard ? volume : volume / 2;
    Sound::SetVolume("ui", volume * 0.01F);
    Sound::SetVolume("ingame", fieldVolume * 0.01F);
    Sound::SetVolume("hit", fieldVolume * 0.01F);
}

}  // namespace game
