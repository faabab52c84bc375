#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/Constants.h"
#include "engine/data/RecordList.h"
#include "playerdata/KxUserData.h"
#include "playerdata/Wallet.h"

namespace game {

enum class eRuneBuffType : int;
enum class eStageType : int;
struct RuneBuffSpecData;

struct RuneBuffUserData {
    SAVED(RuneBuffUserData);
    FIELD(eRuneBuffType, _runeType){};
    FIELD(int, _runeLevel) = 0;  // 0: not learned

    const RuneBuffSpecData* GetSpecData() const;
    const RuneBuffSpecData* GetNextSpecData() const;
    bool IsMaxLevel() const { return !GetNextSpecData(); }
    // Of the next level, less what our own player's costumes take off; whole pieces.
    Price GetUpgradePrice() const;
    bool CanUpgrade() const;  // with our own player's pieces
};

// How far the player came in the guild dungeon of one week.
struct GuildDungeonData {
    SAVED(GuildDungeonData);
    FIELD(int, _weekNumber) = 0;
    FIELD(int, _clearStageNum) = 0;

    eStageType GetDungeonType() const;
};

// What was given to the guild, until the service has confirmed it.
struct GuildGiftData {
    SAVED(GuildGiftData);
    FIELD(std::string, _id);  // by which the service counts it once
    FIELD(int, _goods) = 0;   // an `eGuildGoods`
    FIELD(int, _amount) = 0;
    FIELD(std::string, _rankingId);
    FIELD(int, _weekNumber) = 0;
};

// A founding that was asked for, until it is known whether the guild stands. Its price is due then.
struct GuildFoundingData {
    SAVED(GuildFoundingData);
    FIELD(std::string, _guildName);
    FIELD(bool, _isOpen) = false;
};

// What a player has of guilds. It is saved in the public row. Runes and pieces outlast a change of
// guild.
struct GuildUserData {
    using Runes = RecordList<RuneBuffUserData, &RuneBuffUserData::_runeType>;

    SAVED(GuildUserData);
    FIELD(std::string, _guildIndate);   // empty until the first guild, `NO_GUILD` after leaving one
    FIELD(int, _guildJoinWeekNum) = 0;  // the dungeon opens in the week after it
    FIELD(double, _guildExchangeCurrency) = 0;
    FIELD(double, _guildRunePiece) = 0;
    FIELD(double, _guildCoreRunePiece) = 0;
    FIELD(GuildDungeonData, _dungeonEvenData);
    FIELD(GuildDungeonData, _dungeonOddData);
    FIELD(Runes, _runeBuffData);
    FIELD(std::vector<GuildGiftData>, _gifts);
    FIELD(GuildFoundingData, _founding);

    bool NamesGuild() const { return !_guildIndate.empty() && _guildIndate != Utils::NO_GUILD; }

    // Follows the guild that the service reports; "" for none.
    void Reset(std::string_view guildInDate);

    static int GetRuneProb(eRuneBuffType type);  // a roll from 0 to 99
    RuneBuffUserData& GetRuneUserData(eRuneBuffType type) { return _runeBuffData.Get(type); }
    int GetTotalRuneLevel() const;  // without the core
    bool IsConditionCoreRuneSumLevel() const;

    // A week takes the place of the one two weeks before or after it.
    GuildDungeonData& GetDungeonData(int weekNumber);
    GuildDungeonData& GetCurrentDungeonData();
    GuildDungeonData& GetPreviousDungeonData();
};

namespace KxUserData {

double GetGuildExchangeCurrencyCnt();
void AddGuildExchangeCurrencyCnt(double count);
double GetGuildRunePieceCnt();
void AddGuildRunePieceCnt(double count);
double GetGuildCoreRunePieceCnt();
void AddGuildCoreRunePieceCnt(double count);

// Gives the guild one star and counts the stage.
void VictoryGuildDungeonStage(std::function<void(bool)> onResult);

// Takes the stages cleared this week from the stars that the service has counted.
void SyncGuildDungeonLevel(std::function<void(bool)> onResult);

}  // namespace KxUserData
}  // namespace game
