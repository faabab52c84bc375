#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "engine/data/RowList.h"
#include "tables/OptionSpecData.h"

namespace game {

struct RewardData;

struct GuildDungeonStarBonusInfo {
    int _needStarCount = 0;
    double _addRewardPer = 0;
    double _addWeakDamageMul = 0;
    double _addBossAtkDownMul = 0;
};

struct CoreRuneMergeInfo {
    int NeedLevelSum = 0;  // of the five runes
    int NeedPieces = 0;
};

struct BoostTicketInfo {
    eItemType Type{};
    int Minutes = 0;
};

struct PetAdventureTimeDownBonus {
    eGrade Grade{};
    float Per = 0;
};

// One step of the skill master or the card master.
struct MasterStep {
    int Threshold = 0;
    double Value = 0;
};

// Where a player stands on such a ladder. What lies beyond its ends is 0.
struct MasterInfo {
    int Step = 0;  // how many are reached
    double Value = 0;
    double NextValue = 0;
    int NextThreshold = 0;

    static MasterInfo Of(const std::vector<MasterStep>& steps, int total);
    bool operator==(const MasterInfo&) const = default;
};

struct CardTranscendStep {
    double StatPer = 0;
    int NeedMat = 0;  // 0 marks the last step
    int SuccessPer = 0;
};

struct CardUpgradeGrade {
    double BasePer = 0;
    double LevelPer = 0;
    int MaxLevel = 0;
    int Weight = 0;
};

struct TranscendDungeonBuff {
    std::string Stat;
    double Value0 = 0;
    double Value1 = 0;
};

struct TranscendDungeonDebuff {
    std::string Stat;
    double Value = 0;
};

struct CostumeTranscendPrice {
    int SuccessPer = 0;
    double NeedMat = 0;
    double NeedLevelMat = 0;
};

// What the numbered families of the table "Option" amount to.
struct OptionLists {
    RowList<OptionSpecData> _specialEventWarmingUpInfoList;           // ascending by `value_0`
    std::vector<GuildDungeonStarBonusInfo> _guildStarBonusList;       // ascending by stars
    std::vector<CoreRuneMergeInfo> _guildBuffMergeNeedRunePieceList;  // ascending by levels
    std::vector<PetAdventureTimeDownBonus> _petAdventureTimeDownBonusList;
    std::vector<BoostTicketInfo> _boostTicketInfoList;
    std::vector<MasterStep> _skillMasterSSSList;
    std::vector<MasterStep> _cardMasterInfoList;
    std::map<eGrade, CardUpgradeGrade> _cardUpgradeInfoDic;
    std::vector<CardTranscendStep> _cardTranscendInfoList;  // by transcend star, from 0
    std::array<std::vector<TranscendDungeonBuff>, 4> _transcendDungeonBuffDic;  // by group
    std::vector<TranscendDungeonDebuff> _transcendDungeonDebuffList;
    std::vector<int> _transcendDungeonAugmentationDrawWaveList;
    std::vector<CostumeTranscendPrice> _transcendCostumePriceInfoList;
};

namespace KxSpecData {

const OptionLists& GetOptionLists();  // all empty unless `AreOptionsComplete`

// New rewards from the rows key_N, each with its item in `desc2` and its count in `value_0`.
std::vector<RewardData> GetRewardsList(std::string_view key, int startIdx = 1);

// What one day of a two-day package gives: "day_pack1_d1_rewards" to "day_pack2_d2_rewards".
// Made anew each time, since a reward may point to a card of the player who is signed in.
std::vector<RewardData> GetD2Rewards(std::string_view key);

}  // namespace KxSpecData
}  // namespace game
