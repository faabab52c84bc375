#pragma once

#include "shell/kinds/ItemList.h"

namespace game {

// Answers what a popup above the list has done to one of its items, when that popup has gone. The
// item is scrolled into sight.
void CelebrateItem(ItemList& list, int index);

}  // namespace game
