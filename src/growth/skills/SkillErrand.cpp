// How the stand-in looks after his skills: he levels them and wears the best.

#include <array>

#include "collection/sets/LevelUpCollection.h"
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "growth/skills/SkillActions.h"
#include "growth/skills/SkillMerge.h"
#include "shell/Screen.h"
#include "shell/cells/CellSkill.h"
#include "tables/RandomRow.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

namespace {

constexpr eSkillType TendedTypes[] = {eSkillType::dagger, eSkillType::bow, eSkillType::passive};

// These skills tell against a boss more than others of a higher grade, up to SS.
constexpr std::array SkillsForBosses = {10, 11, 22, 27, 28, 29, 32, 34, 36};

auto WorthOf(const SkillSpecData* skill) {
    return std::tuple(skill->grade == "sss", Holds(SkillsForBosses, skill->rNo),
                      Utils::GetGradeToInt(skill->grade));
}

// As many as he has slots.
std::vector<const SkillSpecData*> BestSkills(eSkillType type) {
    std::vector<const SkillSpecData*> skills = KxSpecData::GetSkills(type);
    std::erase_if(skills, [](auto* skill) { return !EquipSkill(*skill, 1).IsAllowed(); });
    std::ranges::stable_sort(skills, std::greater(), &WorthOf);
    skills.resize(std::min<std::size_t>(skills.size(), Utils::GetMaxSkillSlot()));
    return skills;
}

bool NeedsTending(eSkillType type) {
    const auto canRise = [](auto* skill) { return LevelUpSkill(*skill).IsAllowed(); };
    const auto isWorn = [](auto* skill) { return IsSkillEquipped(*skill); };
    return std::ranges::any_of(KxSpecData::GetSkills(type), canRise) ||
           !std::ranges::all_of(BestSkills(type), isWorn);
}

bool ChooseSkill(const SkillSpecData* skill) {
    const auto isInList = [=](CellSkill& cell) { return cell.Row() == skill && cell.Index() >= 0; };
    return Finger::TryTap(Finger::Find<CellSkill>(isInList));
}

// Where all slots are taken, the first that holds none of the best is given up.
void WearSkill(const SkillSpecData* skill, const std::vector<const SkillSpecData*>& best) {
    if (!ChooseSkill(skill)) return;
    Finger::TryTap("_btnEquip");
    if (Finger::TopPopup() != ePopup::PopupSkillEquip) return;
    const std::vector<int>& worn = KxUserData::Mine().GetEquipSkills(skill->weapon_type);
    const auto poor = std::ranges::find_if_not(
        worn, [&](int id) { return std::ranges::count(best, id, &SkillSpecData::rNo) > 0; });
    Finger::Tap(Format("_slotCells[{0}]", poor - worn.begin()));
}

void LevelUpSets() {
    const bool canRise = std::ranges::any_of(GetCollections(eCollectionType::skill), [](auto* row) {
        return LevelUpCollection(*row).IsAllowed();
    });
    if (!canRise || !Finger::TryTap("tab_collection")) return;
    while (Finger::TryTap("btnSetLevelUp")) continue;
    Finger::Back();
}

void TendSkills() {
    for (const eSkillType type : TendedTypes) {
        if (!NeedsTending(type)) continue;
        Finger::Tap(Format("tab_{0}", ToName(type)));
        Finger::TryTap("_btnAllLevelUp");
        const std::vector<const SkillSpecData*> best = BestSkills(type);
        for (const SkillSpecData* skill : best) {
            if (!IsSkillEquipped(*skill)) WearSkill(skill, best);
        }
    }
    LevelUpSets();
}

const SkillSpecData* FindSkillToMerge() {
    if (Utils::IsContentLock(eButtonUnlockType::btn_skill_merge)) return nullptr;
    return FirstRow(KxSpecData::GetSkills("sss"), [](const SkillSpecData& row) {
        return KxNoti::IsShow(
                   Format("tab_skill/subtab_{0}/cell_merge{1}", row.weapon_type, row.rNo)) &&
               MergeSkill(row, 1).IsAllowed();
    });
}

void MergeSssSkill() {
    const SkillSpecData* skill = FindSkillToMerge();
    if (!skill) return;
    Finger::Tap("tab_" + skill->weapon_type);
    if (!ChooseSkill(skill)) return;
    Finger::Tap("_btnSkillMerge");
    Finger::TryTap("btnMax");
    Finger::Tap("_btnMerge");
}

const bool hasSkillMergeErrand =
    Errands::Add({.Name = "skill-merge",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupSkill,
                  .IsDue = [] { return FindSkillToMerge() != nullptr; },
                  .Do = &MergeSssSkill});

const bool hasSkillErrand =
    Errands::Add({.Name = "skills",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupSkill,
                  .IsDue = [] { return std::ranges::any_of(TendedTypes, NeedsTending); },
                  .Do = &TendSkills});

}  // namespace

}  // namespace game
