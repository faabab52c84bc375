/*
 * Finds the unlock rule of a button by its type, taking the first row if the table has several for
 * it.
 */
#include "tables/guide/ContentsUnlockTable.h"

#include "engine/data/Table.h"

namespace game {

static const Table<ContentsUnlockSpecData> table("ContentsUnlock");
static const RowsBy buttons(table, &ContentsUnlockSpecData::button);

const ContentsUnlockSpecData* KxSpecData::GetContentsUnlock(eButtonUnlockType unlockBtnType) {
    return buttons.First(unlockBtnType);
}

}  // namespace game
