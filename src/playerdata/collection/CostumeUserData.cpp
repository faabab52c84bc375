/*
 * Tracks which costumes are owned, their level and transcend grade, and which one each weapon
 * preset wears. The special stats of owned costumes are cached in _newStatDic, which is not saved
 * but rebuilt from the list and the tables. Whatever changes ownership or grade must therefore
 * call RefreshNewStatDic, as AddCostume and Transcend do, before it announces the change.
 */
#include "playerdata/collection/CostumeUserData.h"

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"

namespace game {

RECORD(CostumeUserData);
RECORD(CostumePresetData);
RECORD(CostumeUserDatas);

namespace {

int MaxLevelAt(std::int64_t transcendGrade) {
    // The cap grows with the grade: with a multiplier of 10, grade 2 allows level 20. The 64-bit
    // grade lets GetNextMaxLevel add one without overflow.
    return Saturate<int>(transcendGrade *
                         KxSpecData::GetOptionInt("transcend_costume_max_level_mul"));
}

std::string GradeText(int gradeIdx, bool isColored) {
    // Text indices lie one below the grade, so grade 3 uses index 2. Grade 0 would give -1 and
    // shares the text of grade 1.
    return ToLocalizedString(Format("costume_transcend_grade_{0}{1}", std::max(0, gradeIdx),
                                    isColored ? "" : "_none_color"));
}

}  // namespace

const CostumeSpecData* CostumeUserData::GetSpecData() const {
    return KxSpecData::GetCostume(_costumeId);
}

const CostumeLevelSpecData* CostumeUserData::GetLevelInfo() const {
    return KxSpecData::GetCostumeLevelInfo(_costumeId, _level);
}

int CostumeUserData::GetMaxLevel() const { return MaxLevelAt(_transcendGrade); }

int CostumeUserData::GetNextMaxLevel() const {
    return MaxLevelAt(std::int64_t{_transcendGrade} + 1);
}

bool CostumeUserData::IsCanTranscend() const {
    // Besides standing at its present cap, the costume needs further levels in the table, or a
    // higher cap would gain nothing.
    return _transcendGrade < Utils::COSTUME_TRANS_GRADE_MYTHICAL && IsMaxLevel() &&
           _level < KxSpecData::GetCostumeLevelSpecCount(_costumeId);
}

// The new grade may bring a special stat.
void CostumeUserData::Transcend() {
    // The grade has to rise first, because the refresh reads it and listeners then read the
    // refreshed stats.
    AddTo(_transcendGrade, 1);
    KxUserData::Mine().Costume().RefreshNewStatDic();
    KxEventHandler::CallCostumeStatsRefresh();
}

CostumeTranscendPrice CostumeUserData::GetTranscendPriceInfo() const {
    return KxSpecData::GetNeedCostumeTranscendPriceInfo(_transcendGrade);
}

std::string CostumeUserData::GetGradeText(bool isColored) const {
    const CostumeSpecData* row = GetSpecData();
    // A costume not yet owned shows the grade that AddCostume will give it.
    return GradeText((_isHave || !row ? _transcendGrade : row->default_transcend_grade) - 1,
                     isColored);
}

std::string CostumeUserData::GetNextGradeText(bool isColored) const {
    // The next grade is one higher and its index one lower, so the present grade is already the
    // index.
    return GradeText(_transcendGrade, isColored);
}

void CostumeUserDatas::RefreshNewStatDic() {
    _newStatDic.clear();
    for (const CostumeUserData& costume : _costumeList) {
        if (!costume._isHave || costume._transcendGrade < Utils::COSTUME_TRANS_GRADE_LEGENDARY)
            continue;
        const CostumeSpecData* row = costume.GetSpecData();
        if (!row || row->new_special_stat_type == 0) continue;
        // try_emplace keeps the entry that is there: if two costumes give the same type with 10
        // and 20, the one earlier in the list counts.
        _newStatDic.try_emplace(row->new_special_stat_type, row->new_special_stat_value,
                                row->new_special_stat_value2);
    }
}

CostumeUserDatas::SpecialStat CostumeUserDatas::GetNewspecialStat(int type) const {
    const auto stat = _newStatDic.find(type);
    return stat == _newStatDic.end() ? SpecialStat() : stat->second;
}

CostumeUserData* CostumeUserDatas::GetCostumeUserData(int costumeId) {
    if (CostumeUserData* costume = _costumeList.Find(costumeId)) return costume;
    if (!KxSpecData::GetCostume(costumeId)) return nullptr;
    CostumeUserData& added = _costumeList.Get(costumeId);
    // A new record starts out unowned at level 0, except for the two starting outfits, which are
    // owned at level 1.
    added._isHave =
        costumeId == CostumeUserData::DefaultDaggerId || costumeId == CostumeUserData::DefaultBowId;
    added._level = added._isHave ? 1 : 0;
    return &added;
}

CostumePresetData& CostumeUserDatas::GetEquipCostumeId(eWeaponType type, int presetIdx) {
    // Any type other than bow uses the dagger presets.
    return (type == eWeaponType::bow ? _bowPreset : _daggerPreset).Get(ResolvePreset(presetIdx));
}

void KxUserData::AddCostume(int costumeId) {
    const CostumeSpecData* row = KxSpecData::GetCostume(costumeId);
    if (!row) return ReportError("There is no costume " + ToText(costumeId));
    // The dereference holds because the row was found above; GetCostumeUserData returns null only
    // for an id without one.
    CostumeUserData& costume = *Mine().Costume().GetCostumeUserData(costumeId);
    // A second grant ends here, so it neither resets level and grade nor hands out the tickets
    // below again.
    if (costume._isHave) return;

    costume._isHave = true;
    costume._level = 1;
    costume._transcendGrade = row->default_transcend_grade;
    Mine().Costume().RefreshNewStatDic();
    KxEventHandler::CallCostumeStatsRefresh();
    KxNoti::Check(eNoti::AddProfileIconNoti, costumeId);
    TitleUserData::RegisterCostumeData();
    // This bonus is paid out as tickets once, when the costume arrives.
    if (BonusOfSpecialStat(row->new_special_stat_type) == eCostumeBonus::SkillDungeonEntries) {
        AddAdsTicketCnt(eStageType::DungeonSkill, Truncate<int>(row->new_special_stat_value));
    }
}

void KxUserData::EquipCostume(eWeaponType type, int costumeId) {
    const CostumeSpecData* row = KxSpecData::GetCostume(costumeId);
    // A costume of the other weapon type, or an unknown one, leaves the active preset as it is.
    if (row && row->weapon_type == type)
        Mine().Costume().GetEquipCostumeId(type)._equipId = costumeId;
}

}  // namespace game
