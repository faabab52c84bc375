#pragma once

#include "Prelude.h"
#include "playerdata/common/OwnedList.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eGrade : int;
struct CardSpecData;
struct CardTranscendInfo;
struct CardUpgradeResult;

// The upgrade of one stat line of a transcended card.
struct CardUpgradeInfo {
    SAVED(CardUpgradeInfo);
    FIELD(eGrade, _grade) = {};
    FIELD(int, _level) = 0;
    FIELD(int, _isLock) = 0;
};

// Whether a stat line is shut, and how many stars open it.
struct CardLineLock {
    int Need;
    bool IsLocked;

    bool operator==(const CardLineLock&) const = default;
};

// One card. The stars of an SSS card have ids that follow each other, and the first one's record
// holds the progress of all.
struct CardUserData {
    static constexpr int LineCount = 6;

    SAVED(CardUserData);
    FIELD(int, _id) = 0;
    FIELD(int, _cnt) = 0;  // spare copies
    FIELD(int, _have) = 0;
    FIELD(std::vector<int>, _synergy);
    FIELD(int, _star) = 0;
    FIELD(int, _transcendStar) = 0;
    FIELD(std::vector<CardUpgradeInfo>, _upgradeInfo) = std::vector<CardUpgradeInfo>(LineCount);

    // The row of the star reached; for a collection, the row of the id.
    const CardSpecData* GetCardSpecData(bool isCollection = false);
    bool IsHave();  // of our own player's cards
    std::string_view GetStatType(int line);

    void AddRandomSynergy();
    void ChangeSynergy(int slotIdx);  // to another value, if the slot has one

    void Transcend();
    CardTranscendInfo GetTranscendInfo() const;
    CardUpgradeResult ModifyRandomUpgradeAndResult(int line);
    double GetTranscendUpgradeStatPer(int line);
    int GetLockUpgradeInfoCnt() const;
    int GetCanUpgradeLength(int addedStars) const;
    CardLineLock GetTranscendLockInfo(int line) const;
    CardLineLock GetTranscendUpgradeLockInfo(int line) const;
};

// The card in each slot of one preset; 0 is an empty slot.
struct CardEquipList {
    static constexpr int SlotCount = 6;

    SAVED(CardEquipList);
    FIELD(int, _presetIdx) = -1;
    FIELD(std::vector<int>, _list);
};

struct CardUserDatas {
    using List = OwnedList<CardUserData, &CardUserData::_id>;

    SAVED(CardUserDatas);
    FIELD(List, _list);
    FIELD(std::vector<CardEquipList>, _eqList);  // of saves without presets
    FIELD(PresetList<CardEquipList>, _presetList);
    FIELD(int, _presetIdx) = 1;  // which of `_eqList` was in use, from 1

    void Init(const UserDataEntity& owner);
    CardUserData& GetCardUserData(int id);
    CardEquipList& GetEqIdxList(int presetIdx = ActivePreset);
    void EquipCard(int id, int presetIdx, int slot);  // slots count from 1; -1 takes it off
    std::vector<CardUserData*> GetEquipCards(int presetIdx = ActivePreset);  // null: empty slot
    int GetTotalMasterExp();
    void SortingGrade();

    const UserDataEntity* _userDataEntity = nullptr;
};

namespace KxUserData {

// A negative count spends spare copies.
CardUserData& AddCard(int id, int count, bool isCollectionCheck = false);
CardUserData& GetCard(int id);
CardUserDatas::List& GetCardList();
void CardListSorting();

void SetEquipCard(int id, int presetIdx, int slot);
bool IsEquipCard(int id, int presetIdx = ActivePreset);
int GetEquipCardIdx(const CardUserData& card, int presetIdx = ActivePreset);  // from 0, or -1

void AddCardUpgradeMat(double count);
double GetCardUpgradeMat();

}  // namespace KxUserData
}  // namespace game
