#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "backend/GuildLimits.h"

namespace game::Utils {

// Keys and types of the shop's products.
constexpr char PRODUCT_TRAINING_DISCOUNT[] = "pack_training_discount_per";
constexpr char PRODUCT_CRYSTAL_DUNGEON_ADD_PER[] = "pack_crystal_dungeon_add_per";
constexpr char PRODUCT_OFFLINE_REWARD_ADD_PER[] = "pack_offline_reward_add_per";
constexpr char PRODUCT_KEY_ADS_REMOVE[] = "pack_ads_remove";
constexpr char PRODUCT_KEY_TRANSCEND_DUNGEON_PACKAGE[] = "pack_transcend_dungeon";
constexpr char PRODUCT_TYPE_LIMIT_MISSION[] = "limit_mission";
constexpr char PRODUCT_TYPE_LIMIT_STAGE[] = "limit_stage";
constexpr char PRODUCT_TYPE_PACKAGE[] = "package";

// Texts that cells of the tables are compared with.
constexpr char ALTAR_KEY_DAGGER[] = "dagger_altar";
constexpr char ALTAR_KEY_BOW[] = "bow_altar";
constexpr char ALTAR_KEY_ARMOR[] = "armor_altar";
constexpr char ALTAR_KEY_BOOTS[] = "boots_altar";
constexpr char SKILL_TYPE_ACTIVE[] = "active";
constexpr char SKILL_TYPE_BUFF[] = "buff";
constexpr char SKILL_TYPE_PASSIVE[] = "passive";
constexpr char EVENT_TYPE_HOT_TIME[] = "hot_time";
constexpr char EVENT_TYPE_SPECIAL[] = "special";

constexpr char NO_GUILD[] = "NO_GUILD";  // saved in place of a guild's in-date
constexpr int EMBLEM_MAX_COUNT = GuildLimits::Emblems;

// The event numbers under which the lasting exchanges keep their rows.
constexpr int PVP_EXCHANGE_EVENT_RNO = 444;
constexpr int GUILD_EXCHANGE_EVENT_RNO = 445;
constexpr int PVP_PET_EXCHANGE_EVENT_RNO = 446;
constexpr int TRANSCEND_EXCHANGE_EVENT_RNO = 447;

constexpr int PRESET_CNT = 5;
constexpr int MAX_PVP_SKILL_SLOT = 4;
constexpr int PVP_PET_ITEM_CNT = 4;
constexpr int WING_ESSENCE_MAX_SLOT_CNT = 2;
constexpr int ESSENCE_INVEN_MAX_CNT = 800;

// Tickets a day.
constexpr int DUNGEON_KEY_MAX_CNT = 2;
constexpr int PVP_ADS_MAX_CNT = 2;
constexpr int PVP_PET_ADS_MAX_CNT = 2;

constexpr std::uint8_t COSTUME_TRANS_GRADE_NONE = 0;
constexpr std::uint8_t COSTUME_TRANS_GRADE_NORMAL = 1;
constexpr std::uint8_t COSTUME_TRANS_GRADE_LEGENDARY = 2;
constexpr std::uint8_t COSTUME_TRANS_GRADE_MYTHICAL = 3;

// The three "sss" pieces of one star, for each `eEquipmentType`.
constexpr std::array<std::array<int, 3>, 4> EQUIPMENT_SSS_STAR_1_ARRAY{
    {{25, 29, 33}, {61, 65, 69}, {97, 101, 105}, {133, 137, 141}}};

// What is learnt while the game runs and then holds for all of it, also across scenes.
struct SharedValues {
    // From the options; a count of tickets is 0 until the record first needs it.
    int PVP_FREE_MAX_CNT = 0;
    int PVP_PET_FREE_MAX_CNT = 0;
    int TRANSCEND_DUNGEON_MAX_CNT = 0;
    int STAGE_MOVE_RANGE = 50;  // how far back from the best stage the player may go
    double ATTACK_SPEED_OVER_RIMIT = 250;
    double DAGGER_SUMMON_PER = 0;  // from the table of skills

    // From a ranking's key, such as "RANK_PVP_KR", to its id at the backend.
    std::map<std::string, std::string, std::less<>> RANK_KEY;
    std::string CURRENCY_COUNTRY;

    // The in-dates of the player's rows at the backend.
    std::string USER_DATA_IN_DATE;
    std::string NEW_USER_DATA_IN_DATE;
    std::string ANALYSIS_DATA_IN_DATE;
    std::string PVP_USER_DATA_IN_DATE;

    // A score has changed since the ranking was last loaded.
    bool IsRefreshPvpPet = false;
    bool IsRefreshTranscendRanking = false;
    bool IsRefreshTranscendRankingList = false;

    double PRESET_DURATION = 0;              // seconds of the running cool-down that have passed
    std::vector<std::string> ReportedDates;  // texts that were logged as unreadable
};

// `Utils::Shared().STAGE_MOVE_RANGE`; a test begins with `Utils::Shared() = {}`.
inline SharedValues& Shared() {
    static SharedValues values;
    return values;
}

}  // namespace game::Utils
