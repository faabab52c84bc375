/*
 * Looks up rune buffs by type and level, and works out what the next core rune merge costs after
 * the player's costume discount.
 */
#include "tables/collection/RuneBuffTable.h"

#include "core/text/Extensions.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"

namespace game {

static const Table<RuneBuffSpecData> table("RuneBuff");
static const RowsBy runes(table, &RuneBuffSpecData::rune_type, &RuneBuffSpecData::rune_level);

std::string RuneBuffSpecData::GetName() const { return ToLocalizedString(ToName(rune_type)); }

namespace KxSpecData {

const RowList<RuneBuffSpecData>& GetRuneBuffList(eRuneBuffType runeType) {
    return runes.All(runeType);
}

const RuneBuffSpecData* GetRuneBuff(eRuneBuffType runeType, int level) {
    return runes.At(runeType, level);
}

CoreRuneMergeInfo GetNextCoreRuneMergeInfo(int level) {
    const auto& merges = GetOptionLists()._guildBuffMergeNeedRunePieceList;
    // The level is an index from 0, so with 10 merges level 9 is the last. Outside the list both
    // numbers are -1, which cannot be mistaken for a merge made free by discounts.
    if (level < 0 || level >= std::ssize(merges)) return {-1, -1};
    // A discount of 15 leaves a share of 0.85, and 30 pieces become 25.5, cut down to 25. Above
    // 100 percent the share stays at 0.
    const double share =
        std::max(1 - CostumeBonus(KxUserData::Mine(), eCostumeBonus::CoreMergeDiscount) / 100, 0.0);
    return {merges[level].NeedLevelSum, Truncate<int>(merges[level].NeedPieces * share)};
}

}  // namespace KxSpecData
}  // namespace game
