#pragma once

#include "Prelude.h"
#include "playerdata/common/SharedList.h"

namespace game {

enum class eItemType : int;
struct WingEssenceDiceOptionSpecData;
struct WingEssenceSpecData;

// One rolled line of an essence. The grade that its functions take is that of the essence.
struct EssenceDiceOptionUserData {
    SAVED(EssenceDiceOptionUserData);
    FIELD(std::string, _statName);
    FIELD(int, _unitStep) = 0;
    FIELD(int, _optionChanged) = 0;

    void SetEssenceDiceOption(std::string stat, int step);
    const WingEssenceDiceOptionSpecData* GetDiceOptionSpecData(std::string_view grade) const;
    double GetStatValue(std::string_view grade) const;
};

// A rolled gem, in the inventory and perhaps set into a wing as well.
struct EssenceUserData {
    SAVED(EssenceUserData);
    FIELD(int, _rNo) = 0;  // a serial number that is never used again
    FIELD(int, _essenceId) = 0;
    FIELD(int, _slotIdx) = 0;  // from 1
    FIELD(int, _essenceLv) = 0;
    FIELD(int, _equipWingId) = 0;
    FIELD(int, _isLock) = 0;
    FIELD(int, _isAppraise) = 0;
    FIELD(std::vector<EssenceDiceOptionUserData>, _optionList);

    const WingEssenceSpecData* GetWingEssenceSpecData() const;
    bool IsLock() const { return _isLock == 1; }
    // What may be drawn for a line, from 1: the options whose stat it does not have yet.
    std::vector<const WingEssenceDiceOptionSpecData*> GetFreeOptions(int line) const;

    bool _isSelect = false;  // marked for taking apart
};

using EssenceList = SharedList<EssenceUserData>;

namespace KxUserData {

void AddEssencePiece(double count);
double GetEssencePiece();

// Null when the tables have no such essence, or, with an alert, when the inventory is full.
EssenceUserData* CreateEssence(eItemType group, std::string_view grade);
EssenceUserData* CreateEssence(int essenceId);
EssenceUserData* AddEssence(EssenceUserData essence);

// Rolls the lines that are missing, each with a stat of its own.
void AddEssenceDiceOption(EssenceUserData& essence);
void UpgradeEssenceUserData(EssenceUserData& essence);  // to the next grade
void ChangeEssenceDiceOption(EssenceUserData& essence, int changeIdx, int line, std::string stat,
                             int step);  // lines count from 1

EssenceUserData* GetInvenEssence(int rNo);

// All, or only those that may be taken apart.
std::vector<EssenceUserData*> GetInvenEssenceList(bool isAll);

// Both take an essence out of its wing first. The records are gone afterwards.
void RemoveEssence(EssenceUserData& essence);
void RemoveEssenceList(const std::vector<EssenceUserData*>& essences);

void SortWingEssence();

// False, with an alert, when the essences of the product would not fit into the inventory.
bool CanBuyWingEssence(std::string_view productKey);

}  // namespace KxUserData
}  // namespace game
