/*
 * Keeps the player's items, their skills and dice per preset, and what is worn in each preset.
 * AddEquipment is the way in: it finds or creates the record, books the copies, and gives a new
 * item its level, skills and place in the list. Presets are created when they are first asked for
 * and start from the fields of older saves or from another preset, so even a getter can change the
 * save. Init has to run first, as it stores the owner for whom GetEquipPresetData resolves the
 * active preset.
 */
#include "playerdata/growth/EquipmentUserData.h"

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/common/Counters.h"
#include "shell/KxNoti.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

RECORD(DiceStatsUserData);
RECORD(EquipmentDicePreset);
RECORD(EquipEnhancePreset);
RECORD(EquipmentUserData);
RECORD(EquipmentEquipData);
RECORD(EquipmentUserDatas);

namespace {

// Null for an item without enhance skills.
const RowList<EnhanceSkillSpecData>* EnhanceSkillsOf(const EquipmentUserData& item) {
    const EquipmentSpecData* row = item.GetEquipmentSpecData();
    if (!row || row->enhanced_attack_group_id == 0) return nullptr;
    const auto& skills = KxSpecData::GetEnhanceSkills(row->enhanced_attack_group_id);
    // An empty group becomes null as well, so that Random::Pick gets a list with at least one row.
    return skills.empty() ? nullptr : &skills;
}

int RollEnhanceSkill(const EquipmentUserData& item) {
    const auto* skills = EnhanceSkillsOf(item);
    return skills ? Random::Pick(*skills)->rNo : 0;
}

// The first roll reaches the later presets too, because their entries start with it.
void GiveEnhanceSkills(EquipmentUserData& item, int chosenSkillId) {
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        int& skillId = item.GetEquipEnhancePreset(preset)._enhanceSkillId;
        if (skillId == 0) skillId = chosenSkillId;
        // Only a rolled skill goes past this point. If preset 0 rolls skill 7, the item remembers
        // 7, and a preset created in a later round starts with 7 and stops here. A preset that
        // already existed with 0 rolls its own.
        if (skillId != 0) continue;
        skillId = RollEnhanceSkill(item);
        if (skillId == 0) continue;
        item._enhanceSkillId = skillId;
        if (!Holds(item._enhanceSkills, skillId)) item._enhanceSkills.push_back(skillId);
    }
}

bool OwnsAnyOf(eGrade grade, int star) {
    return std::ranges::any_of(KxSpecData::GetEquipments(grade, star), [](const auto* row) {
        // A record alone does not prove ownership, since looking an item up can create one with
        // level 0.
        const EquipmentUserData* item = KxUserData::GetEquipmentUserDatas().Find(row->rNo);
        return item && item->_level > 0;
    });
}

}  // namespace

EquipEnhancePreset& EquipmentUserData::GetEquipEnhancePreset(int presetIdx) {
    return _presetEnhanceSkillId.Get(ResolvePreset(presetIdx), [&](EquipEnhancePreset& added) {
        added._enhanceSkillId = _enhanceSkillId;
    });
}

EquipmentDicePreset& EquipmentUserData::GetDicePreset(int presetIdx) {
    const int preset = ResolvePreset(presetIdx);
    return _dicePresetList.Get(preset, [&](EquipmentDicePreset& added) {
        // The slot of an older save belongs to preset 0 alone. Later presets begin with slot 0.
        if (preset == 0) added._diceSlotIdx = _diceSlot;
    });
}

EquipmentUserData::DiceSet& EquipmentUserData::GetDiceStat(int presetIdx) {
    // A preset stores only which of the four sets it uses. Two presets with the same slot index
    // share one set, and a change made under one shows under the other.
    return ChosenSet(GetDicePreset(presetIdx)._diceSlotIdx,
                     {&_diceStats, &_diceStats2, &_diceStats3, &_diceStats4});
}

const EnhanceSkillSpecData* EquipmentUserData::GetEnhanceSkillSpecData() {
    // Asking for the preset can create it, which is why this method is not const.
    const int skillId = GetEquipEnhancePreset()._enhanceSkillId;
    return skillId == 0 ? nullptr : KxSpecData::GetEnhanceSkill(skillId);
}

const EquipmentSpecData* EquipmentUserData::GetEquipmentSpecData() const {
    return KxSpecData::GetEquipment(_equipId);
}

int* EquipmentEquipData::Slot(eEquipmentType type) {
    switch (type) {
        case eEquipmentType::dagger:
            return &_eqDaggerId;
        case eEquipmentType::bow:
            return &_eqBowId;
        case eEquipmentType::ring:
            return &_eqRingId;
        case eEquipmentType::necklace:
            return &_eqNeckId;
        default:
            return nullptr;
    }
}

// An enhance skill that is in use counts as unlocked.
void EquipmentUserDatas::Init(const UserDataEntity& owner) {
    // Only the address is kept, so the owner must stay in place for as long as this record is
    // used.
    _userDataEntity = &owner;
    for (EquipmentUserData& item : _list) {
        // Only the active preset is looked at. If it does not exist yet, this creates it with the
        // item's own _enhanceSkillId, which is then unlocked below.
        const int skillId = item.GetEquipEnhancePreset()._enhanceSkillId;
        if (skillId != 0 && !Holds(item._enhanceSkills, skillId))
            item._enhanceSkills.push_back(skillId);
    }
}

EquipmentUserData& EquipmentUserDatas::GetEquipmentUserData(int equipId) {
    return _list.Get(equipId, [](EquipmentUserData& added) {
        const auto* skills = EnhanceSkillsOf(added);
        // Where there is no choice, the active preset gets its skill as soon as the record exists,
        // even before the item is owned. With several skills, the choice is left to AddEquipment.
        if (skills && skills->size() == 1)
            added.GetEquipEnhancePreset()._enhanceSkillId = skills->front()->rNo;
    });
}

EquipmentEquipData& EquipmentUserDatas::GetEquipPresetData(int presetIdx) {
    const int preset = ResolvePreset(presetIdx, _userDataEntity);
    // Every request is remembered, also one that only reads. After a request for preset 1, a first
    // request for preset 2 finds 1 here and copies it.
    const int before = std::exchange(_beforePresetIdx, preset);
    return _equipList.Get(preset, [&](EquipmentEquipData& added) {
        if (const EquipmentEquipData* source = preset == 0 ? nullptr : _equipList.Find(before)) {
            added = *source;
            return;
        }
        // Reached for preset 0, and for a later preset when the one asked for before has no entry.
        added._eqDaggerId = _eqDaggerId;
        added._eqBowId = _eqBowId;
        added._eqRingId = _eqRingId;
        added._eqNeckId = _eqNeckId;
    });
}

void KxUserData::AddEquipment(int equipId, int count, bool isNoti, int enhanceSkillId) {
    if (equipId == 0) return;
    const EquipmentSpecData* row = KxSpecData::GetEquipment(equipId);
    if (!row) return ReportError("There is no equipment " + ToText(equipId));

    EquipmentUserData& item = Mine().Equipments().GetEquipmentUserData(equipId);
    // Must be read before AddCopies, which changes the count it depends on. A record with level 0
    // and no copies counts as not owned, and a negative count never makes an item new.
    const bool isNew = count > 0 && item._level == 0 && item._cnt == 0;
    AddCopies(item._cnt, count, isNew);
    if (isNew) {
        item._level = 1;
        GiveEnhanceSkills(item, enhanceSkillId);
        AddEquipList(item);
        if (isNoti) KxNoti::Check(eNoti::EquipAddNoti, equipId);
        KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::equipment));
        TitleUserData::RegisterHaveEquipmentCount(row->grade);
    }
    // Also sent for further copies and for spent ones, not just for a new item.
    Wallet::Changed(eItemType::equipment)();
}

void KxUserData::AddEnhanceBugEquip(int equipId) {
    EquipmentUserData* item = GetEquipmentUserDatas().Find(equipId);
    if (!item || (item->_level == 0 && item->_cnt == 0)) return;
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        int& skillId = item->GetEquipEnhancePreset(preset)._enhanceSkillId;
        // Unlike in GiveEnhanceSkills, the roll is not stored on the item, so each preset without
        // a skill rolls for itself and they may differ. The value stays 0 for an item without
        // enhance skills.
        if (skillId == 0) skillId = RollEnhanceSkill(*item);
    }
}

void KxUserData::AddEquipList(const EquipmentUserData& equipment) {
    GetEquipmentUserDatas().Enlist(equipment._equipId);
}

EquipmentUserDatas::List& KxUserData::GetEquipmentUserDatas() { return Mine().Equipments()._list; }

EquipmentEquipData& KxUserData::GetEquipPresetData(int presetIdx) {
    return Mine().Equipments().GetEquipPresetData(presetIdx);
}

void KxUserData::SetEquipmentUserData(eEquipmentType type, int equipId, int presetIdx) {
    // This also makes the preset the last one asked for, from which the next new preset is copied.
    int* slot = GetEquipPresetData(presetIdx).Slot(type);
    if (!slot) return;
    *slot = equipId;
    KxNoti::Check(eNoti::EquipDiceNoti);
}

void KxUserData::SetPresetIdx(int presetIdx) {
    // The new index is stored before the event goes out, so handlers already see it. Choosing the
    // active preset again sends nothing.
    if (std::exchange(Mine().Data()._presetIdx, presetIdx) != presetIdx)
        KxEventHandler::CallChangePreset();
}

EquipmentUserData& KxUserData::GetEquipmentSssStar1(int equipId) {
    const EquipmentSpecData* row = KxSpecData::GetEquipment(equipId);
    // The stars of an item have consecutive ids: 504 with 4 stars leads to 504 - 4 + 1 = 501. An
    // id without a table row is used as it is. The record is created if it is missing, even when
    // only the count is wanted.
    return Mine().Equipments().GetEquipmentUserData(row ? equipId - row->star + 1 : equipId);
}

int KxUserData::GetEquipmentSssCnt(int equipId) { return GetEquipmentSssStar1(equipId)._cnt; }

bool KxUserData::HaveEquipmentSSSStar(int star) { return OwnsAnyOf(eGrade::sss, star); }

bool KxUserData::HaveEquipmentSS4Star() { return OwnsAnyOf(eGrade::ss, 4); }

}  // namespace game
