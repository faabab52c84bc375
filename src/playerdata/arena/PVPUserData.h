#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

enum class eTier : int;
enum class eWeaponType : int;

// One battle in the history of either arena.
struct PvpResultData {
    SAVED(PvpResultData);
    FIELD(int, _myWin) = 0;
    FIELD(std::string, _targetNick){};
    FIELD(double, _myDmg) = 0;  // both in the short form of big numbers
    FIELD(double, _targetDmg) = 0;
    FIELD(double, _score) = 0;
    FIELD(std::string, _strExchange){};  // as shown
    FIELD(std::string, _endTime){};      // on the device's clock

    bool operator==(const PvpResultData&) const = default;
};

// The last battles, oldest first.
struct PvpHistory : std::vector<PvpResultData> {
    static constexpr std::size_t Longest = 50;

    // A battle is entered as lost when it begins; its true result then replaces that entry.
    void Push(const PvpResultData& result, bool replacesLast);
};

// The costumes whose arena skills one preset takes into battle.
struct PvpSkillPresetData {
    SAVED(PvpSkillPresetData);
    FIELD(int, _presetIdx) = 0;
    FIELD(std::vector<int>, _equipList){};
    FIELD(std::vector<int>, _specialStatTypeList){};  // the skill of each of those costumes

    void Equip(int costumeId, int slot = -1);  // appends when there is no such slot
    void UnEquip(int costumeId);
    void RefreshSpecialStats();
    bool IsEquip(int costumeId) const;
    int GetCostumeId(int specialStatType) const;  // 0 for none

    // Slots beyond the third count only by our own player's arena item, for both fighters.
    bool IsEquipPvpSkill(int specialStatType) const;
};

// The hero arena.
struct PVPUserData {
    using Presets = RecordList<PvpSkillPresetData, &PvpSkillPresetData::_presetIdx>;

    SAVED(PVPUserData);
    FIELD(PvpHistory, _pvpResultList);
    FIELD(int, _pvpEnterCnt) = 0;
    FIELD(int, _pvpDayEnterCnt) = 0;
    FIELD(int, _myPVPScore) = 0;
    FIELD(eTier, _lastRewardTier){};  // at the last score push; the weekly reward pays it
    FIELD(Presets, _pvpSkillPresets);
    FIELD(eWeaponType, _lastWeaponType){};

    // -1 is our own player's arena preset.
    PvpSkillPresetData& GetEquipPvpSkills(int presetIdx = -1);
};

}  // namespace game
