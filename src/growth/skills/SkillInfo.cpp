#include "growth/skills/SkillInfo.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/enums/Grade.h"
#include "core/looks/GradeText.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "growth/skills/SkillActions.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/KxUi.h"
#include "shell/cells/CellSkill.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillData.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(SkillInfo);

constexpr int RuneSlotCount = 5;

// Slots count from 1.
static int LevelForRuneSlot(int slot) {
    return KxSpecData::GetOptionInt("skill_enhancemont_unlock_level_slot_0" + ToText(slot));
}

static std::string LevelText(const SkillSpecData& row, int level, int bonus) {
    const SkillLevelUpSpecData* step =
        level > 0 ? KxSpecData::GetSkillLevelUp(row.grade, level) : nullptr;
    return (step && step->need_count == 0 ? "Max " : "") +
           Format(bonus != 0 ? "Lv.<color=green>{0}</color><color=yellow>+{1}"
                             : "Lv.<color=green>{0}</color>",
                  level, bonus);
}

static std::string CoolTimeText(const SkillSpecData& row) {
    if (row.cooltime == 0) return ToLocalizedString("empty");
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    const HeroSkillEntity* skills = hero ? hero->GetSkillEntity() : nullptr;
    const SkillData* held = skills ? skills->GetSkillData(row.rNo) : nullptr;
    return Format("<color=green>{0:##.##}</color>{1}", held ? held->GetMaxCoolTime() : row.cooltime,
                  ToLocalizedString("sec"));
}

static std::string RuneText(const SkillSpecData& skill, const SkillRuneUserData& rune) {
    const SkillRuneSpecData* row = rune.GetSkillRuneSpecData();
    if (!row) return "";
    const std::string key =
        skill.skill_type != "passive"
            ? Format("skill_rune_{0}", row->rNo)
            : Format(skill.grade == "sss" ? "skill_rune_passive_sss_{0}" : "skill_rune_passive_{0}",
                     row->enchancement_type);
    return Utils::GetColoredGrade(ToName(eGrade{rune._grade})) + " " +
           ToLocalizedStringFormat(key, Format("<color=green>{0}</color>", rune.GetRuneValue()));
}

static std::string RuneSetText(const SkillSpecData& row, int gradeSSCnt) {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    const double bonus = hero ? hero->_heroStats.GetSSRuneEffectAddPer(row.skill_type) : 0;
    const std::vector<double>& values = row.all_ss_stats_value;
    std::string value = "0";
    if (bonus > 0) {
        const Utils::EffectText text = Utils::GetSkillRuneValueToString(values, bonus, gradeSSCnt);
        value = text.Total + text.Breakdown;
    } else if (!values.empty()) {
        value =
            ToText(values[std::clamp<std::ptrdiff_t>(gradeSSCnt - 2, 0, std::ssize(values) - 1)]);
    }
    return Format(gradeSSCnt > 1 ? "<color=#FFB500>{0}({1}): </color>{2}"
                                 : "<color=grey>{0}({1}): </color><color=grey>{2}</color>",
                  ToLocalizedString("ss_set_stats"), gradeSSCnt,
                  ToLocalizedStringFormat(Format("skill_ss_set_{0}", row.rNo), value));
}

int SkillInfo::GetRuneSlotMaxCnt(int skillLevel) {
    int slots = RuneSlotCount;
    while (slots > 0 && LevelForRuneSlot(slots) > skillLevel) --slots;
    return slots;
}

void SkillInfo::Init(const SkillSpecData& row) {
    if (std::exchange(_skillSpecData, &row) != &row) ScrollTo(1, 0.1);
    RefreshUI();
}

void SkillInfo::RefreshUI() {
    if (!_skillSpecData) return;
    const SkillSpecData& row = *_skillSpecData;
    const int level = GetSkillLevel(row);
    const int bonus = CellSkill::BonusLevelsOf(row);
    _txtType->Key = row.skill_type + "_type";
    _txtName->Key = "skill_name_" + ToText(row.rNo);
    _txtLevel->Value = LevelText(row, level, bonus);
    _txtDesc->Value = row.GetSkillDesc(level + bonus);
    _txtCoolTime->Value = CoolTimeText(row);
    _cellSkill->Init(&row);
    _btnSkillMerge->SetActive(row.grade == "sss" &&
                              !Utils::IsContentLock(eButtonUnlockType::btn_skill_merge));
    RefreshSkillRune();
}

GameObject& SkillInfo::Icon() const { return _cellSkill->GetGameObject(); }

void SkillInfo::RefreshSkillRune() {
    const SkillSpecData& row = *_skillSpecData;
    SkillUserData* owned = KxUserData::Mine().Skills()._list.Find(row.rNo);
    std::span<const SkillRuneUserData> runes;
    if (owned) runes = owned->GetSkillRuneList();
    int gradeSSCnt = 0;
    for (int i = 0; i < std::ssize(_skillRuneText); ++i) {
        Property<std::string>& line = _skillRuneText[i]->Value;
        const int need = LevelForRuneSlot(i + 1);
        const bool isFilled = i < std::ssize(runes);
        const bool isLocked = !isFilled && GetSkillLevel(row) < need;
        _goRuneLocks[i]->SetActive(isLocked);
        _txtRuneLocks[i]->Value = "Lv." + ToText(need);
        if (isFilled) {
            line = RuneText(row, runes[i]);
            gradeSSCnt += eGrade{runes[i]._grade} == eGrade::ss;
        } else {
            line = isLocked ? "" : "<color=grey>" + ToLocalizedString("skillrune_get");
        }
    }
    _txtSkillRuneTitle->Value = RuneSetText(row, gradeSSCnt);
}

void SkillInfo::OnclickOpenSkillMergePopup() { KxUi::OpenPopup(ePopup::PopupSkillMerge); }

void SkillInfo::OnScrolled() { _goScrollArrow->SetActive(_scroll->Position().Y > 0.2F); }

void SkillInfo::ScrollTo(float position, double seconds) {
    const auto move = [this](double y) { _scroll->SetPosition({0, static_cast<float>(y)}); };
    Tween::Kill("", this);
    Tween::Start(this).Animate(_scroll->Position().Y, position, seconds, move).RealTime();
}

}  // namespace game
