#pragma once

#include "shell/Screen.h"

namespace game {

// `guild-exp-gauge`: a guild's level, and its way to the next.
class GuildExpGauge : public Component {
public:
    DESCRIBE(GuildExpGauge);

    // `maxExp` is 0 at the top level.
    void RefreshGauge(int level, int exp, int maxExp);
    void PlayColorAnim();  // somebody has just added to it

private:
    FIELD(Ref<engine::Gauge>, _imgGauge);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtExp);

    void OnDisable() override { KillColorAnim(); }
    void KillColorAnim();
};

}  // namespace game
