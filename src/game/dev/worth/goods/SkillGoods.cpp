// Skills with their levels and runes, and the power attacks of weapons.

#include "core/KxEventHandler.h"
#include "game/dev/worth/Hunt.h"
#include "game/dev/worth/Purchase.h"
#include "growth/runes/RuneDice.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

using Skill = const SkillSpecData&;

// Called after each change to slots, levels or runes. The worn skills are refreshed before the
// stats.
void TellOfSkills() {
    KxEventHandler::CallEquipSkillRefresh();
    KxEventHandler::CallSkillStatsRefresh();
}

int OwnedLevel(Skill row) { return KxUserData::Mine().GetSkill(row.rNo)._level; }

bool IsWorn(Skill row) { return std::ranges::count(KxUserData::GetEquipSkills(), row.rNo) > 0; }

// Into the first slot. Whatever stands there makes room first, so that nothing else changes.
void MakeRoom(Skill row) {
    // Two steps, because the skill may already stand in another slot. The first empties slot 1,
    // the second takes the skill itself off, so that it has no part in the state before Give.
    KxUserData::SetEquipSkills(row.weapon_type, 1, 0);
    KxUserData::SetSkillUnEquip(row.weapon_type, row.rNo);
    TellOfSkills();
}

void Wear(Skill row) {
    // A skill that he does not own is added at level 1 before it goes into the slot. An owned one
    // keeps its level.
    if (OwnedLevel(row) == 0) KxUserData::AddSkill(row.rNo, 1);
    KxUserData::SetEquipSkills(row.weapon_type, 1, row.rNo);
    TellOfSkills();
}

std::vector<Purchase> ListSkills() {
    std::vector<Purchase> skills;
    for (Skill row : KxSpecData::GetSkills()) {
        const int level = OwnedLevel(row);
        // A skill not yet owned is described as at level 1, the level at which Wear would add it.
        // Level here is 1 or 0 for owned or not. Give and Prepare refer to the table row itself,
        // so the row must stay in place as long as the purchase is used.
        skills.push_back({.Name = row.skill_type + "/" + ToText(row.rNo),
                          .Said = Promise::OfTexts("", row.GetSkillDesc(std::max(level, 1))),
                          .Give = [&row] { Wear(row); },
                          .Prepare = [&row] { MakeRoom(row); },
                          .Level = level > 0,
                          .IsOnSale = level > 0,
                          .IsOneBlow = true});
    }
    return skills;
}

// Climbs from level 1 until a level has no further step or its step needs nothing. With needs of
// 2, 5 and 0 at levels 1, 2 and 3, the top is 3. The loop relies on the table to end in one of
// these ways.
int TopLevelOf(Skill row) {
    int level = 1;
    while (true) {
        const SkillLevelUpSpecData* step = KxSpecData::GetSkillLevelUp(row.grade, level);
        if (!step || step->need_count == 0) return level;
        ++level;
    }
}

std::vector<Purchase> ListSkillLevels() {
    std::vector<Purchase> levels;
    for (Skill row : KxSpecData::GetSkills()) {
        // The level of a skill that is not worn would not show in a fight.
        if (!IsWorn(row)) continue;
        const auto reach = [&row](int level) {
            KxUserData::Mine().GetSkill(row.rNo)._level = level;
            TellOfSkills();
        };
        // The promise comes from the two descriptions, as a skill may change in more than one
        // stat.
        const auto say = [&](int from, int to) {
            return Promise::OfTexts(row.GetSkillDesc(from), row.GetSkillDesc(to));
        };
        levels.push_back(
            Purchases::NextStep(row.skill_type + "/" + ToText(row.rNo), {.Level = OwnedLevel(row),
                                                                         .Top = TopLevelOf(row),
                                                                         .Reach = reach,
                                                                         .Say = say,
                                                                         .IsOneBlow = true}));
    }
    return levels;
}

// What a fight shows too seldom.
void ShowOnHunt(Purchase& rune, int skill) {
    // The kind of rune is told by its text alone, so a change of wording in the descriptions would
    // silently send a rune back to the usual measure. A text that fits both kinds is measured on a
    // hunt.
    const bool isSize = rune.Said.Text.starts_with("Size");
    const bool isMercy = Contains(rune.Said.Text, " HP ") && rune.Said.Text.ends_with(" at once");
    if (!isSize && !isMercy) return;
    const bool isAtHalf = Contains(rune.Said.Text, "below half HP");
    // The start is extended too, so that a rune with its own measure does not share a start with
    // the plain runes of its skill: "skill 12" becomes "skill 12 on a hunt".
    rune.Start += isSize ? " on a hunt" : " with mercy";
    // Copies its values and not the rune, because the purchase may move in memory as the list
    // grows.
    rune.Show = [=](int seed) {
        return isSize ? MeasureHunt(skill, seed) : MeasureMercy(skill, seed, isAtHalf);
    };
}

// Of the skills that he wears, each as the only rune of its skill.
std::vector<Purchase> ListRunes() {
    std::vector<Purchase> runes;
    for (Skill row : KxSpecData::GetSkills()) {
        if (!IsWorn(row)) continue;
        // Replaces the whole set of runes. Prepare passes an empty set and Give a set of one, so
        // his own runes do not mix into the measure.
        const auto setRunes = [id = row.rNo](SkillUserData::RuneSet set) {
            KxUserData::Mine().GetSkill(id).GetSkillRuneList() = std::move(set);
            TellOfSkills();
        };
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(row.rNo)) {
            // Each rune is judged at grade s, whatever he has rolled himself. The text and the
            // rune that Give sets in use the same grade, so promise and measure agree.
            const float value = rune->GetGradeValue(eGrade::s);
            const SkillRuneUserData rolled{._runeId = rune->rNo,
                                           ._grade = static_cast<int>(eGrade::s)};
            runes.push_back({.Name = ToText(row.rNo) + "/" + ToText(rune->rNo),
                             .Said = Promise::OfTexts("", RuneText(*rune, value, value)),
                             .Give = [=] { setRunes({rolled}); },
                             .Prepare = [=] { setRunes({}); },
                             .Start = "skill " + ToText(row.rNo),
                             .IsOnSale = OpenRuneSlots(OwnedLevel(row)) > 0,
                             .IsOneBlow = true});
            // Has to come after the push, since it reads the finished promise and adds to the
            // start.
            ShowOnHunt(runes.back(), row.rNo);
        }
    }
    return runes;
}

// Of the weapons that he carries.
std::vector<Purchase> ListPowerAttacks() {
    std::vector<Purchase> attacks;
    for (const eWeaponType type : {eWeaponType::dagger, eWeaponType::bow}) {
        const EquipmentUserData* weapon = KxUserData::Mine().GetEquippedWeapon(type);
        // Without a weapon of this type there is no group of attacks to choose from.
        if (!weapon) continue;
        // Finds the weapon by type on each call, so it acts on the one worn at that time, and one
        // must still be worn. Prepare writes 0 in place of an attack, which gives the state to
        // compare with.
        const auto choose = [type](int id) {
            KxUserData::Mine().GetEquippedWeapon(type)->GetEquipEnhancePreset()._enhanceSkillId =
                id;
            KxEventHandler::CallEquipStatsRefresh(true);
        };
        const int group = weapon->GetEquipmentSpecData()->enhanced_attack_group_id;
        for (const EnhanceSkillSpecData* attack : KxSpecData::GetEnhanceSkills(group)) {
            // Attacks of one weapon share a start, as Prepare brings them all to the same state.
            attacks.push_back({.Name = std::string(ToName(type)) + "/" + ToText(attack->rNo),
                               .Said = Promise::OfTexts("", attack->StatToString()),
                               .Give = [=, id = attack->rNo] { choose(id); },
                               .Prepare = [=] { choose(0); },
                               .Start = std::string(ToName(type)),
                               .IsOneBlow = true});
        }
    }
    return attacks;
}

// The four lists are entered in this order, each only if the one before it was accepted.
const bool areSkillsSold =
    Purchases::Add("skill", &ListSkills) && Purchases::Add("skill-level", &ListSkillLevels) &&
    Purchases::Add("rune", &ListRunes) && Purchases::Add("power-attack", &ListPowerAttacks);

}  // namespace
}  // namespace game
