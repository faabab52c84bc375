// What grows by levels, beside training and masteries.

#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "game/GameState.h"
#include "game/dev/worth/Purchase.h"
#include "growth/awakening/AwakeningActions.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/modes/TranscendDungeonUserData.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

// Each crystal row gives one purchase, the step from its present level to the next. Reaching a
// level writes it into the crystal's user data and refreshes the awakening stats, since the
// written level alone would leave them as they were.
std::vector<Purchase> ListCrystals() {
    std::vector<Purchase> crystals;
    for (const AwakeningCrystalSpecData& row : KxSpecData::GetAwakeningCrystals()) {
        const auto reach = [id = row.rNo](int level) {
            KxUserData::GetAwakeningCrystal(id)._level = level;
            KxEventHandler::CallAwakeningStatsRefresh();
        };
        // At level 0 there is no value to look up, so the step starts from 0. From 0 to 1 it
        // promises the whole value of level 1, from 4 to 5 the values of both levels.
        const auto say = [&](int from, int to) {
            return Promise::OfStat(row.crystal_stat_type, from > 0 ? row.GetStatValue(from) : 0,
                                   row.GetStatValue(to));
        };
        crystals.push_back(Purchases::NextStep(
            row.crystal_stat_type,
            {RaiseCrystal(row).Level(), GetMyAwakening().crystal_max_level, reach, say}));
    }
    return crystals;
}

std::vector<Purchase> ListAltars() {
    std::vector<Purchase> altars;
    for (const std::string& key : KxSpecData::GetAltarKeyList(eAltarOfDeity::Equipment)) {
        // AltarLevelUp takes a difference and not a level, so the present level is read anew on
        // each call. At level 7, reaching 10 passes 3, and reaching 7 passes 0.
        const auto reach = [key](int level) {
            KxUserData::AltarLevelUp(key, level - KxUserData::GetAltarLevel(key));
            KxEventHandler::CallAltarStatsRefresh();
        };
        // An altar at a level without a row, such as one not yet raised, starts from 0. The target
        // level has to have a row, because it is used without a check.
        const auto say = [&](int from, int to) {
            const AltarOfDeitySpecData* before = KxSpecData::GetAltar(key, from);
            const AltarOfDeitySpecData& after = *KxSpecData::GetAltar(key, to);
            return Promise::OfStat(after.stat_type_01, before ? before->stat_value_01 : 0,
                                   after.stat_value_01);
        };
        // The last argument is false while the equipment altar is still locked, though the altar
        // is listed all the same.
        altars.push_back(Purchases::NextStep(
            key, {KxUserData::GetAltarLevel(key), KxSpecData::GetAltarMaxLevel(key), reach, say},
            !Utils::IsContentLock(eButtonUnlockType::btn_equipment_altar)));
    }
    return altars;
}

// Hands out a reference into the guild's data, so the same call serves to read a level and to
// write it. A write has to be followed by CallRuneBuffStatsRefresh, as reach and prepare do.
int& GuildRuneLevel(eRuneBuffType type) {
    return KxUserData::Mine().Guild().GetRuneUserData(type)._runeLevel;
}

// A level without a row counts as 0.
double ValueOf(const RuneBuffSpecData* row) { return row ? row->stat_value : 0; }

// What all but the core rune add, as a share.
double StrengthOfGuildRunes() {
    // The core rune is left out because it gives no strength of its own here. Runes of 12 and 8
    // percent sum to 20 and return 0.2.
    double percent = 0;
    for (const eRuneBuffType type : Purchases::AllOf<eRuneBuffType>()) {
        if (type != eRuneBuffType::core)
            percent += ValueOf(KxUserData::Mine().Guild().GetRuneUserData(type).GetSpecData());
    }
    return percent / 100;
}

// They count for a member of a guild alone, and as much as the core rune says. Its first level only
// lets the others count, and each further one promises a little more of what they give.
std::vector<Purchase> ListGuildRunes() {
    std::vector<Purchase> runes;
    const bool isMember = KxUserData::Mine().Guild().NamesGuild();
    // Taken once, before the loop, from the levels that the runes have now. The core rune's
    // promise and its place on sale both rest on it.
    const double strength = StrengthOfGuildRunes();
    for (const eRuneBuffType type : Purchases::AllOf<eRuneBuffType>()) {
        const bool isCore = type == eRuneBuffType::core;
        const RowList<RuneBuffSpecData>& rows = KxSpecData::GetRuneBuffList(type);
        const auto reach = [type](int level) {
            GuildRuneLevel(type) = level;
            KxEventHandler::CallRuneBuffStatsRefresh();
        };
        // It borrows the loop's own variables by reference, so it may be called only until this
        // turn of the loop ends. What has to last longer, as reach does, copies the type instead.
        const auto say = [&](int from, int to) {
            Promise said = Promise::OfStat(rows.front()->stat_type,
                                           ValueOf(KxSpecData::GetRuneBuff(type, from)),
                                           ValueOf(KxSpecData::GetRuneBuff(type, to)));
            // The core rune works on what the others give, so its share shrinks with their
            // strength: a share of 0.05 at a strength of 0.2 becomes 0.01. The cap keeps a
            // strength above 1 from enlarging it.
            if (isCore) said.Share *= std::min(strength, 1.0);
            return said;
        };
        // Without the core rune the others would show no gain, so it is lifted to level 1 first. A
        // core rune already at 4 stays at 4.
        const auto prepare = [] {
            int& core = GuildRuneLevel(eRuneBuffType::core);
            core = std::max(core, 1);
            KxEventHandler::CallRuneBuffStatsRefresh();
        };
        const int level = GuildRuneLevel(type);
        // The last row gives the top level, so the rows must not be empty and must rise by level.
        // The core rune is offered only from level 1 on and only when other runes give something
        // to strengthen.
        runes.push_back(Purchases::NextStep(std::string(ToName(type)),
                                            {level, rows.back()->rune_level, reach, say, prepare},
                                            isMember && (!isCore || (level > 0 && strength > 0))));
    }
    return runes;
}

// The main stat of what he wears.
std::vector<Purchase> ListGear() {
    std::vector<Purchase> gear;
    for (const eEquipmentType type : Purchases::AllOf<eEquipmentType>()) {
        // An id of 0 means that nothing is worn there. Such a slot, or an item without a stat row,
        // is passed over.
        const int id = KxUserData::Mine().GetEquippedID(type);
        const EquipmentStatSpecData* row = id ? KxSpecData::GetEquipmentStat(id) : nullptr;
        if (!row) continue;
        const auto reach = [id](int level) {
            KxUserData::Mine().GetEquipmentUserData(id)->_level = level;
            KxEventHandler::CallEquipStatsRefresh(true);
        };
        const auto say = [row](int from, int to) {
            return Promise::OfStat(row->equip_stat_type_01, row->GetStatValue(from),
                                   row->GetStatValue(to));
        };
        gear.push_back(Purchases::NextStep(std::string(ToName(type)),
                                           {KxUserData::Mine().GetEquipmentUserData(id)->_level,
                                            KxSpecData::GetEquipment(id)->max_level, reach, say}));
    }
    return gear;
}

// The stage type has to be set before the refresh, so that the stats are worked out for this
// dungeon. It stays set afterwards.
void EnterTranscendDungeon() {
    gameState.StageType = eStageType::DungeonTranscend;
    KxEventHandler::CallDungeonTranscendStatsRefresh();
}

std::vector<Purchase> ListTranscendUpgrades() {
    std::vector<Purchase> upgrades;
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon);
    // Lines are numbered from 0 without gaps, and the first one whose top level is 0 ends the
    // list.
    for (int line = 0; KxSpecData::GetBuffMaxLevel(line) > 0; ++line) {
        const auto reach = [line](int level) {
            KxUserData::Mine().Transcend().GetBuffInfo(line)._level = level;
            EnterTranscendDungeon();
        };
        const auto say = [=](int from, int to) {
            return Promise::OfStat(KxSpecData::GetBuffInfo(line, to).Stat,
                                   KxSpecData::GetBuffInfo(line, from).Value0,
                                   KxSpecData::GetBuffInfo(line, to).Value0);
        };
        const int level = KxUserData::Mine().Transcend().GetBuffInfo(line)._level;
        const int top = KxSpecData::GetBuffMaxLevel(line);
        // Entering the dungeon is the preparation too. Otherwise the state before the step would
        // be taken on another stage than the state after it, and the difference would not be the
        // upgrade's alone.
        upgrades.push_back(Purchases::NextStep(
            ToText(line), {level, top, reach, say, &EnterTranscendDungeon}, isOpen));
    }
    return upgrades;
}

// The constant is there for its initializer, which enters the lists by name at start-up. The chain
// stops at the first Add that returns false, and the lists after it are then not entered.
const bool areGrowthsSold =
    Purchases::Add("crystal", &ListCrystals) && Purchases::Add("altar", &ListAltars) &&
    Purchases::Add("gear", &ListGear) && Purchases::Add("guild-rune", &ListGuildRunes) &&
    Purchases::Add("transcend-upgrade", &ListTranscendUpgrades);

}  // namespace
}  // namespace game
