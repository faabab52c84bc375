#pragma once

#include "Prelude.h"

namespace game {

class Entity;

// Moves the camera on its own object: it trails the hero and leans towards the monsters around.
// Nothing in the battle depends on it.
class Follower : public Component {
public:
    DESCRIBE(Follower);
    static inline Ref<Follower> Instance;

    FIELD(float, cameraTrackingSpeed) = 0.2F;  // share of the way in each frame
    bool forceCorrectMode = false;             // somebody else moves the camera
    bool IsPvpPetMode = false;                 // it leans towards the middle of the fighting pets

    void SetPosition(Vector3 position);  // at once
    void SetUpdate(bool follows) { _update = follows; }
    void Follow(const GameObject* leader);  // closely, without leaning; with null the hero again

    // Zooms in on a place and comes back after `duration` seconds there.
    void ShowBossCamFx(Vector3 position, float duration);
    void BackBossCam();
    void EndBossCam();                                   // at once, since another map opens
    static Vector3 FrameOfEntrance(const Entity& boss);  // shows him and the hero whole

    // Takes the place of a shake that runs. Nothing if the player has switched shakes off.
    void PlayShake(float duration, float power);

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void Lean(Vector2 camera, Vector2 hero);
    Vector2 KeepingBossInView(Vector2 goal, float heroX);

    Ref<GameObject> playerObject;  // without one, the hero
    Vector2 corrector;             // drifts to the middle between the camera and the monsters
    Vector2 offSet;                // from the hero to where the camera wants to be
    Vector2 _boss;                 // his x, and the lowest y from which his head is clear
    double _bossUntil = 0;
    float _beforeCamSize = 0;
    bool _notArea = false;  // it does not lean
    bool _update = true;
};

}  // namespace game
