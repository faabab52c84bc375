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

// By what they add to all that he deals to a boss, at the levels that they usually have.
constexpr std::array BestFirst = {
    10, 43, 11, 12, 37, 4,  38, 3,  7,  42, 1,  6,  2,  9,  5,  8,   // dagger
    40, 44, 22, 39, 45, 16, 18, 17, 14, 24, 23, 13, 21, 19, 20, 15,  // bow
    41, 34, 27, 26, 32, 46, 25, 36, 35, 29, 33, 28, 30, 31};         // passive

// As many as he has slots.
std::vector<const SkillSpecData*> BestSkills(eSkillType type) {
    std::vector<const SkillSpecData*> skills = KxSpecData::GetSkills(type);
    std::erase_if(skills, [](auto* skill) { return !EquipSkill(*skill, 1).IsAllowed(); });
    std::ranges::sort(skills, {},
                      [](auto* skill) { return std::ranges::find(BestFirst, skill->rNo); });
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
