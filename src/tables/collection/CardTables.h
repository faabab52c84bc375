#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/Grade.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"

namespace game {

struct UserData;

// A row of the table "Card". Row N is card N; the rows of one `card_type` are its stars.
struct CardSpecData {
    DESCRIBE(CardSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, card_type) = 0;
    FIELD(std::string, grade);
    FIELD(int, star) = 0;
    FIELD(int, need_upgrade_count) = 0;
    FIELD(int, synergy_change_cnt) = 0;
    FIELD(int, synergy_slot_cnt) = 0;
    FIELD(std::string, card_stat_type_01);
    FIELD(double, card_stat_value_01) = 0;
    FIELD(std::string, card_stat_type_02);
    FIELD(double, card_stat_value_02) = 0;
    FIELD(std::string, card_stat_type_03);
    FIELD(double, card_stat_value_03) = 0;
    FIELD(std::string, card_stat_type_04);
    FIELD(double, card_stat_value_04) = 0;
    FIELD(std::string, card_stat_type_05);
    FIELD(double, card_stat_value_05) = 0;
    FIELD(std::string, card_stat_type_06);
    FIELD(double, card_stat_value_06) = 0;
    FIELD(std::string, card_title);  // the creature that it shows
    FIELD(std::string, leader_stat);
    FIELD(double, leader_value) = 0;  // 0 means none

    struct StatLine {
        std::string_view Type;
        double Value;
    };
    std::array<StatLine, 6> GetStatLines() const;
};

// A row of the table "CardSynergy": one step of a set.
struct CardSynergySpecData {
    DESCRIBE(CardSynergySpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, synergy_type) = 0;
    FIELD(int, slot) = 0;
    FIELD(int, synergy_cnt) = 0;
    FIELD(double, value_0) = 0;
};

struct CardTranscendInfo {
    double StatPer = 0;
    double NextStatPer = 0;
    int NeedMat = 0;
    int SuccessPer = 0;
};

// What a roll of one grade can come to, and how likely it is.
struct CardUpgradeRange {
    double MinPer = 0;
    double MaxPer = 0;
    int Weight = 0;
};

struct CardUpgradeResult {
    std::optional<eGrade> Grade;  // none when no grade has a weight
    int Level = 0;
    double StatPer = 0;
    bool IsMaxLevel = false;
};

namespace KxSpecData {

const CardSpecData* GetCard(int id);
const CardSpecData* GetCard(int id, int star);  // the same card at another star; 0 is its own
const std::vector<CardSpecData>& GetCards();
const RowList<CardSpecData>& GetCards(std::string_view grade);

const RowList<CardSynergySpecData>& GetCardSynergysType(int synergyType);
const RowList<CardSynergySpecData>& GetCardSynergysSlot(int slot);
int GetCardSynergyMaxCnt(int synergyType);

MasterInfo GetCardMasterInfo(UserData& userData);
CardTranscendInfo GetCardTranscendInfo(int transcendStar);
CardUpgradeRange GetCardUpgradeInfo(eGrade grade);
double GetCardUpgradeStatPer(eGrade grade, int level);
CardUpgradeResult GetRandomCardUpgradeResultInfo();
double GetCardUpgradeNeedMat(int lockCnt);  // more than anyone has when no option names it

}  // namespace KxSpecData
}  // namespace game
