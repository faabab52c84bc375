#include "playerdata/growth/SkillUserData.h"

#include <algorithm>
#include <limits>

#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/common/Counters.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/hero/SkillTables.h"

namespace game {

RECORD(SkillRuneUserData);
RECORD(SkillRunePreset);
RECORD(SkillUserData);
RECORD(SkillEquipList);
RECORD(SkillPresetList);
RECORD(SkillUserDatas);

namespace {

constexpr std::size_t SkillTypeCount = 3;

// Null for a name that is no type of skill.
std::vector<int>* SlotsOf(std::string_view skillType) {
    const std::optional<int> type = NamesOf<eSkillType>().Find(skillType);
    if (!type || static_cast<std::size_t>(*type) >= SkillTypeCount) return nullptr;
    return &KxUserData::GetEquipSkills(static_cast<eSkillType>(*type));
}

int& SlotAt(std::vector<int>& slots, int slot) {
    if (std::ssize(slots) < slot) slots.resize(slot);
    return slots[slot - 1];
}

bool EquipInFreeSlot(std::vector<int>& slots, int skillId) {
    const int unlocked = Utils::GetMaxSkillSlot();
    for (int slot = 1; slot <= unlocked; ++slot) {
        if (SlotAt(slots, slot) != 0) continue;
        SlotAt(slots, slot) = skillId;
        return true;
    }
    return false;
}

}  // namespace

const SkillRuneSpecData* SkillRuneUserData::GetSkillRuneSpecData() const {
    return KxSpecData::GetSkillRune(_runeId);
}

float SkillRuneUserData::GetRuneValue(int grade) const {
    const SkillRuneSpecData* row = GetSkillRuneSpecData();
    return row ? row->GetGradeValue(grade == -1 ? _grade : grade) : 0;
}

SkillRunePreset& SkillUserData::GetSkillRunePreset(int presetIdx) {
    const int preset = ResolvePreset(presetIdx);
    return _skillRunePreset.Get(preset, [&](SkillRunePreset& added) {
        if (preset == 0) added._skillRuneSlotIdx = _skillRuneIdx;
    });
}

int SkillUserData::GetSkillRuneIdx(int presetIdx) {
    return GetSkillRunePreset(presetIdx)._skillRuneSlotIdx;
}

SkillUserData::RuneSet& SkillUserData::GetSkillRuneList() {
    return ChosenSet(GetSkillRuneIdx(), {&_skillRune, &_skillRune2, &_skillRune3, &_skillRune4});
}

SkillRuneUserData* SkillUserData::GetSkillRuneUserData(int runeId) {
    return FindBy(GetSkillRuneList(), &SkillRuneUserData::_runeId, runeId);
}

int SkillUserDatas::GetSSSTotalLevel() const {
    int total = 0;
    for (const SkillUserData& skill : _list) {
        const SkillSpecData* row =
            skill._level == 0 ? nullptr : KxSpecData::GetSkill(skill._skillId);
        if (row && row->grade == "sss") AddTo(total, skill._level);
    }
    return total;
}

std::vector<SkillEquipList>& SkillUserDatas::GetSkillEquipLists(int presetIdx) {
    const int preset = ResolvePreset(presetIdx, _userDataEntity);
    SkillPresetList& lists = _equipPresets.Get(preset, [&](SkillPresetList& added) {
        if (preset == 0) added._equipSkills = ChosenSet(_curSlotId, {&_equip, &_equip2, &_equip3});
    });
    lists._equipSkills.resize(SkillTypeCount);
    return lists._equipSkills;
}

bool SkillUserDatas::IsEmptyPreset(int preset) const {
    const auto* lists = FindBy(_equipPresets, &SkillPresetList::_presetIdx, preset);
    return !lists || std::ranges::all_of(lists->_equipSkills, [](const SkillEquipList& list) {
        return std::ranges::count(list._slot, 0) == std::ssize(list._slot);
    });
}

void KxUserData::AddSkill(int skillId, int count) {
    const SkillSpecData* row = KxSpecData::GetSkill(skillId);
    if (!row) return ReportError("There is no skill " + ToText(skillId));

    SkillUserData& skill = Mine().GetSkill(skillId);
    const bool isNew = count > 0 && skill._level == 0 && skill._cnt == 0;
    if (isNew) skill._level = KxSpecData::GetOptionInt("skill_start_level_grade_" + row->grade, 1);
    AddCopies(skill._cnt, count, isNew);
    Wallet::Changed(eItemType::skill)();

    if (isNew) {
        KxNoti::Check(eNoti::SkillNewNoti, skillId);
        KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::skill));
    }
}

bool KxUserData::SetEquipSkills(std::string_view skillType, int slot, int skillId) {
    std::vector<int>* slots = SlotsOf(skillType);
    if (!slots) return false;
    if (slot == -1) return EquipInFreeSlot(*slots, skillId);
    std::ranges::replace(*slots, skillId, 0);
    if (slot < 1) return false;
    SlotAt(*slots, slot) = skillId;
    return true;
}

void KxUserData::SetSkillUnEquip(std::string_view skillType, int skillId) {
    if (std::vector<int>* slots = SlotsOf(skillType)) std::ranges::replace(*slots, skillId, 0);
}

std::vector<int> KxUserData::GetEquipSkills(int presetIdx) {
    std::vector<int> all;
    for (const SkillEquipList& list : Mine().Skills().GetSkillEquipLists(presetIdx)) {
        all.insert(all.end(), list._slot.begin(), list._slot.end());
    }
    return all;
}

std::vector<int>& KxUserData::GetEquipSkills(eSkillType type, int presetIdx) {
    return Mine().GetEquipSkills(type, presetIdx);
}

bool KxUserData::HaveSssSkillLevel(int level) {
    return std::ranges::any_of(Mine().Skills()._list,
                               [&](const SkillUserData& skill) { return skill._level >= level; });
}

std::vector<Price> KxUserData::GetsssSkillRecipe(const SkillSpecData& skill, int mergeCount) {
    std::vector<Price> recipe;
    for (std::size_t i = 0; i < skill.need_skill_rno.size(); ++i) {
        if (const int id = skill.need_skill_rno[i]; id != 0)
            recipe.push_back({eItemType::skill, 1.0 * skill.need_skill_cnt[i] * mergeCount, id});
    }
    if (skill.need_item_type == eItemType::sss_skill_merge_mat)
        recipe.push_back({skill.need_item_type, 1.0 * skill.need_item_cnt * mergeCount});
    return recipe;
}

bool KxUserData::CanServeInMerge(const Price& ingredient) {
    if (ingredient.Kind != eItemType::skill) return true;
    const SkillUserData* skill = Mine().Skills()._list.Find(ingredient.Id);
    return skill && skill->_level >= SssMergeLevel;
}

bool KxUserData::CansssSkillMerge(const SkillSpecData& skill, int mergeCount) {
    const std::vector<Price> recipe = GetsssSkillRecipe(skill, mergeCount);
    return std::ranges::all_of(recipe, &CanServeInMerge) && Wallet::Has(recipe);
}

int KxUserData::GetsssSkillMaxMergeCount(const SkillSpecData& skill) {
    const std::vector<Price> recipe = GetsssSkillRecipe(skill, 1);
    const bool takesSkills = std::ranges::count(recipe, eItemType::skill, &Price::Kind) != 0;
    if (!takesSkills || !std::ranges::all_of(recipe, &CanServeInMerge)) return 0;
    double most = std::numeric_limits<int>::max();
    for (const Price& price : recipe) {
        const double held = Wallet::Count(price.Kind, price.Id);
        most = std::min(most, price.Amount == 0 ? 0 : held / price.Amount);
    }
    return static_cast<int>(most);
}

}  // namespace game
