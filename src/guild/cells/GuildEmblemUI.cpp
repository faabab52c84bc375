/*
 * Looks up the picture of an emblem by its id.
 */
#include "guild/cells/GuildEmblemUI.h"

#include "core/looks/KxRes.h"

namespace game {

COMPONENT(GuildEmblemUI);

void GuildEmblemUI::SetEmblem(int emblemId) { _imgIcon->Sprite = KxRes::GetGuildEmblem(emblemId); }

}  // namespace game
