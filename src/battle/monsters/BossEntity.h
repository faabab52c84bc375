#pragma once

#include "battle/monsters/Enemy.h"

namespace game {

// A boss fights as any monster does, after an entrance for which the whole field waits: its end
// lifts the stop that the driver has set. A boss that dies meanwhile breaks its entrance off.
class BossEntity : public Enemy {
public:
    DESCRIBE(BossEntity, Enemy);

    void Init() override;

protected:
    void OnCreate() override;

    // Plays the clip "appear".
    virtual Routine Enter();

    void FocusCamera(float seconds);
    void Quake(float seconds, float strength);
    Routine DropIn(float quakeSeconds, float quakeStrength);

private:
    Routine MakeEntrance();

    Vector3 _bodyPlace;
};

}  // namespace game
