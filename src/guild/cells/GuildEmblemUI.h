/*
 * A component with a single image, which shows the emblem of a guild.
 */
#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// `guild-emblem`
class GuildEmblemUI : public Component {
public:
    DESCRIBE(GuildEmblemUI);

    void SetEmblem(int emblemId);

private:
    FIELD(Ref<Image>, _imgIcon);
};

}  // namespace game
