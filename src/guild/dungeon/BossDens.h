#pragma once

#include "core/enums/StageType.h"
#include "engine/figure/Figure.h"
#include "shell/Screen.h"

namespace game {

int GetGuildBossNumber(eStageType dungeon);  // 1 to 3

// `boss-dens`: the boss of a guild dungeon at home.
class BossDens : public Component {
public:
    DESCRIBE(BossDens);

    void Show(eStageType dungeon);

private:
    FIELD(std::vector<Ref<GameObject>>, _dens);
    FIELD(Ref<Figure>, _boss);
};

}  // namespace game
