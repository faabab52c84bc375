/*
 * Holds the rules of the guild's runes: what a level gives, when a rune may be raised, how pieces
 * of the core are made, and which red dots this lights. Levels come from the player's guild
 * record, values and prices from the spec tables, and costume, hero and title data add to them or
 * follow them. The pages and the dot rule ask the same two actions, UpgradeRune and
 * MergeCorePieces, so a dot and its button agree on what is allowed.
 */
#include "guild/goods/RuneRules.h"

#include "core/KxEventHandler.h"
#include "core/online/MyGuildData.h"
#include "engine/base/Text.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/KxNoti.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"

namespace game {

static double BonusOf(eCostumeBonus bonus) { return CostumeBonus(KxUserData::Mine(), bonus); }

// Asking must make no entry in the record.
static RuneBuffUserData RecordOf(eRuneBuffType rune) {
    const RuneBuffUserData* record = KxUserData::Mine().Guild()._runeBuffData.Find(rune);
    if (record) return *record;
    RuneBuffUserData unlearned;
    unlearned._runeType = rune;
    return unlearned;
}

int LevelOfRune(eRuneBuffType rune) { return RecordOf(rune)._runeLevel; }

std::string RuneDotPath(eRuneBuffType rune) {
    return Format("btn_guild/tab_rune_buff/cell_{0}", ToName(rune));
}

static double CoreFactor() { return 1 + BonusOf(eCostumeBonus::CoreRune) / 100; }

// The share of the other runes' values that counts. A core row of 50 with a costume bonus of 20
// percent gives 50 * 1.2 = 60; a core without a row gives 0, which silences the rest.
double CoreRunePercent() {
    const RuneBuffSpecData* core = RecordOf(eRuneBuffType::core).GetSpecData();
    return core ? core->stat_value * CoreFactor() : 0;
}

// The core's own value is a percentage, so it is raised by its bonus alone. Another rune is scaled
// by the core: a listed 10 under a core of 60 percent applies as 6.
RuneGain RuneGain::Of(const RuneBuffSpecData& row) {
    const bool isCore = row.rune_type == eRuneBuffType::core;
    return {row.stat_value, row.stat_value * (isCore ? CoreFactor() : CoreRunePercent() / 100)};
}

const RuneBuffSpecData* UpgradeRune::Next() const { return RecordOf(_rune).GetNextSpecData(); }

// Being at the top level is asked first, so that a finished core isn't told to wait for the sum of
// levels. An empty text means that nothing stands in the way.
std::string_view UpgradeRune::Obstacle() const {
    if (!Next()) return "popup_guild_rune_buff_can_not_upgrade";
    const bool isReady =
        _rune != eRuneBuffType::core || KxUserData::Mine().Guild().IsConditionCoreRuneSumLevel();
    return isReady ? "" : "popup_guild_rune_buff_merge_failed_1";
}

std::vector<Price> UpgradeRune::Prices() const { return {RecordOf(_rune).GetUpgradePrice()}; }

double UpgradeRune::Percent() const {
    // The costume bonus is added in points before the cap: 95 and 10 make 100, not 105.
    return Next()
               ? std::min(BonusOf(eCostumeBonus::RuneUpgradeChance) + Next()->upgrade_prob, 100.0)
               : 0;
}

ChanceAction::Words UpgradeRune::Wording() const {
    return {.FailureKey = "popup_guild_rune_buff_upgrade_failed"};
}

int UpgradeRune::Roll() const { return GuildUserData::GetRuneProb(_rune); }

void UpgradeRune::OnSuccess() {
    // The level must rise before the calls below, since the dots are worked out from it.
    // GetRuneUserData is used here, and not RecordOf, because RecordOf returns a copy and the
    // change would be lost.
    ++KxUserData::Mine().Guild().GetRuneUserData(_rune)._runeLevel;
    TitleUserData::RegisterGuildRuneLevel(_rune);
    KxNoti::Check(eNoti::CheckRuneBuffNoti);
    KxEventHandler::CallRuneBuffStatsRefresh();
}

// Reads the percentage from the row's first value and the number of pieces from its second. A
// missing row gives a chance of 0 and no pieces.
static MergeCorePieces::Chance ReadChance(std::string_view option) {
    const OptionSpecData* row = KxSpecData::GetOption(option);
    return row ? MergeCorePieces::Chance{row->value_0, Truncate<int>(row->value_1)}
               : MergeCorePieces::Chance();
}

MergeCorePieces::Chance MergeCorePieces::Usual() {
    Chance chance = ReadChance("guild_rune_buff_need_rune_piece_success_prob");
    // Whole points count: a bonus of 2.7 adds 2.
    chance.Percent += std::trunc(BonusOf(eCostumeBonus::CoreMergeChance));
    return chance;
}

MergeCorePieces::Chance MergeCorePieces::Great() {
    Chance chance = ReadChance("guild_rune_buff_need_rune_piece_grate_success_prob");
    const double factor = HeroView::GetStats().pack_core_piece_merge_greate_success_multiply;
    // A factor of 0 means that there is no such bonus; multiplying by it would wipe out the
    // chance.
    if (factor > 0) chance.Percent *= factor;
    chance.Pieces += Truncate<int>(BonusOf(eCostumeBonus::CoreMergePieces));
    return chance;
}

int MergeCorePieces::NeedOfCore() {
    const RuneBuffUserData core = RecordOf(eRuneBuffType::core);
    return core.IsMaxLevel() ? 0 : Truncate<int>(core.GetUpgradePrice().Amount);
}

std::string_view MergeCorePieces::Obstacle() const {
    if (NeedOfCore() == 0) return "popup_guild_rune_buff_can_not_upgrade";
    if (!KxUserData::Mine().Guild().IsConditionCoreRuneSumLevel())
        return "popup_guild_rune_buff_merge_failed_1";
    const bool isFull = KxUserData::GetGuildCoreRunePieceCnt() >= NeedOfCore();
    // Having enough core pieces is named as the obstacle only if another merge could be paid for.
    // Otherwise the text stays empty, and the price is what stands in the way.
    return isFull && Wallet::Has(Prices()) ? "popup_guild_rune_buff_full_core_piece" : "";
}

std::vector<Price> MergeCorePieces::Prices() const {
    const int pieces =
        KxSpecData::GetNextCoreRuneMergeInfo(LevelOfRune(eRuneBuffType::core)).NeedPieces;
    // A negative need in the table becomes a price of 0.
    return {{eItemType::guild_buff_rune_piece, static_cast<double>(std::max(pieces, 0))}};
}

// A roll that equals the chance wins, too.
void MergeCorePieces::Do() {
    const Chance usual = Usual();
    const Chance great = Great();
    const int roll = GuildUserData::GetRuneProb(eRuneBuffType::core);
    // One roll is held against two bands, the great one lowest. With 5 percent great and 30 usual,
    // a roll up to 5 is a great success, from there up to 35 a usual one, and above that nothing.
    _outcome = roll <= great.Percent                   ? GreatSuccess
               : roll <= great.Percent + usual.Percent ? Success
                                                       : Nothing;
    if (_outcome == Nothing) return;
    Give(ToName(eItemType::guild_buff_core_rune_piece),
         (_outcome == GreatSuccess ? great : usual).Pieces);
}

// Where the core rune can be raised, its pieces need no merge.
static void CheckRuneDots(int) {
    // Outside a guild all these dots are set to off, not left as they were, so none stays lit
    // after the player leaves.
    const bool isMember = MyGuildData::Get().HaveGuild();
    for (const eRuneBuffType rune : GuildRunes)
        KxNoti::Set(RuneDotPath(rune) + "/btn_upgrade", isMember && UpgradeRune(rune).IsAllowed());
    KxNoti::Set(RuneDotPath(eRuneBuffType::core) + "/btn_merge",
                isMember && MergeCorePieces().IsAllowed());
}

static const bool hasRuneRule = KxNoti::AddRule(
    eNoti::CheckRuneBuffNoti, &CheckRuneDots,
    {.Currencies = {eItemType::guild_buff_rune_piece, eItemType::guild_buff_core_rune_piece}});

}  // namespace game
