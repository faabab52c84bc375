/*
 * Shows the rune screens of a skill: the main one for rolling, one with the odds and value ranges,
 * and one with what each size of the SS set gives. The main popup makes a `RuneDice` for the row
 * and shares it with the dice panel, so both work on the same runes. The two info popups open from
 * its buttons and take just the row. The rest adds an automatic errand that spends dice on the
 * skills in use, and showcase entries that prepare a player and open each screen.
 */
#include "growth/runes/RunePopups.h"

#include <limits>

#include "core/looks/GradeText.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/dice/CellGradeOdds.h"
#include "growth/dice/DiceFinger.h"
#include "growth/dice/DicePanel.h"
#include "growth/runes/RuneDice.h"
#include "growth/skills/SkillInfo.h"
#include "shell/cells/CellSkill.h"

namespace game {

// The odds of each grade, and what each rune of a skill can come to.
class PopupSkillRunePer : public Popup {
public:
    DESCRIBE(PopupSkillRunePer, Popup);

    // The range of each rune runs from its grade C value to its grade SS value, the two ends of
    // what a draw can give.
    void Init(const SkillSpecData& row) {
        _odds->Show(GradeOdds::OfWeights(eGrade::c, GetRuneGradeWeights()));
        std::vector<StatText> ranges;
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(row.rNo))
            ranges.push_back({RuneText(*rune, rune->grade_c, rune->grade_ss)});
        _ranges->Show(std::move(ranges));
        _ranges->ScrollTo(0);
    }

private:
    FIELD(Ref<ItemList>, _odds);
    FIELD(Ref<ItemList>, _ranges);
};
COMPONENT(PopupSkillRunePer);

class PopupSkillOptionInfo : public Popup {
public:
    DESCRIBE(PopupSkillOptionInfo, Popup);

    void Init(const SkillSpecData& row) {
        constexpr int SmallestSet = 2;
        std::vector<StatText> sizes;
        // Entry 0 stands for a set of two, entry 1 for three, and so on, one for each value in the
        // row.
        for (int size = SmallestSet; const double value : row.all_ss_stats_value) {
            sizes.push_back({Format("{0} x{1}", Utils::GetColoredGrade("ss"), size++),
                             ToLocalizedStringFormat(Format("skill_ss_set_{0}", row.rNo), value)});
        }
        _sizes->Show(std::move(sizes));
        // Marks the size the player has now. Five SS runes with three entries give min(3, 2), so
        // the last entry is marked; fewer than two give a negative index, which matches no entry.
        _sizes->Select(std::min(RuneDice(row).SetSize() - SmallestSet, _sizes->Count() - 1));
    }

private:
    FIELD(Ref<ItemList>, _sizes);
};
COMPONENT(PopupSkillOptionInfo);

// Rolls the runes of a skill.
class PopupSkillRune : public Popup {
public:
    DESCRIBE(PopupSkillRune, Popup);

    // The dice must exist before the panel and the title are filled, as `RefreshStats` reads them.
    void Init(const SkillSpecData& row) {
        _runes = std::make_shared<RuneDice>(row);
        _hero->Show(HeroModelFor(row.weapon_type));
        _skillInfo->Init(row);
        _dice->Show(_runes);
        RefreshStats();
    }

private:
    FIELD(Ref<Stand>, _hero);
    FIELD(Ref<SkillInfo>, _skillInfo);
    FIELD(Ref<DicePanel>, _dice);
    FIELD(Ref<Text>, _txtSkillRuneTitle);
    // An added percentage of 0 makes `SetText` show the plain value from the table, without a
    // breakdown.
    HANDLER(RefreshStats) { _txtSkillRuneTitle->Value = _runes->SetText(0); }
    HANDLER(OnRolled) { _skillInfo->RefreshUI(); }
    HANDLER(OnClickSkillRuneInfo) { KxUi::Open<PopupSkillRunePer>(_runes->Row()); }
    HANDLER(OnClickSkillRuneSetInfo) { OpenSkillOptionInfo(_runes->Row()); }

    std::shared_ptr<RuneDice> _runes;
};
COMPONENT(PopupSkillRune);

void OpenSkillRune(const SkillSpecData& row) { KxUi::Open<PopupSkillRune>(row); }

void OpenSkillOptionInfo(const SkillSpecData& row) { KxUi::Open<PopupSkillOptionInfo>(row); }

// Each lock makes the next roll dearer, so every skill gets a good line before any gets a second.
static const SkillSpecData* FindSkillForRunes() {
    const SkillSpecData* next = nullptr;
    int fewest = std::numeric_limits<int>::max();
    for (const int skillId : KxUserData::GetEquipSkills()) {
        const SkillSpecData* row = KxSpecData::GetSkill(skillId);
        // A skill that has nothing left to roll for is passed over, so a null result means that
        // all are done.
        if (!row || !DiceFinger::WantsToRoll(RuneDice(*row))) continue;
        const int lines = DiceFinger::CountGood(RuneDice(*row));
        // On a tie the skill that comes first among the equipped ones stays chosen.
        if (lines >= fewest) continue;
        next = row;
        fewest = lines;
    }
    return next;
}

// Picks the skill again after each visit, since a roll may change which one has the fewest good
// lines. The cap of 12 ends the errand even if luck stays bad. Up to two good lines it rolls for
// one more line; from three on it uses the general `Roll`.
static void RollForSkillsInUse() {
    constexpr int MostRolls = 12, CheapLines = 3;
    const SkillSpecData* row = FindSkillForRunes();
    for (int rolls = 0; row && rolls < MostRolls; ++rolls, row = FindSkillForRunes()) {
        Finger::Tap("tab_" + row->weapon_type);
        Finger::Tap(Finger::Find<CellSkill>([=](auto& it) { return it.Row() == row; }));
        Finger::Tap("btnRune");
        const RuneDice dice(*row);
        DiceFinger::CountGood(dice) < CheapLines ? DiceFinger::RollForOneLine(dice)
                                                 : DiceFinger::Roll(dice);
        Finger::Back();
    }
}

// The errand is due by the same search that drives its work, so it does not start when no skill
// wants a roll.
static const bool hasRuneErrand =
    Errands::Add({.Name = "runes",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupSkill,
                  .Rest = 3600,
                  .IsDue = [] { return FindSkillForRunes() != nullptr; },
                  .Do = &RollForSkillsInUse});

// The level is set before the roll because it decides how many slots get a rune. It has to open at
// least `setSize` slots, or `at` throws below.
static void ShowRunes(int skillId, int level, int setSize) {
    const SkillSpecData& row = *KxSpecData::GetSkill(skillId);
    KxUserData::AddSkill(skillId, 1);
    SkillUserData& skill = KxUserData::Mine().GetSkill(skillId);
    skill._level = level;
    Showcase::Give("dice", 500);
    // A real roll fills the slots with valid runes; afterwards just the grade and the lock are
    // changed to form the set.
    if (setSize > 0) RuneDice(row).PayAndRoll();
    for (int slot = 0; slot < setSize; ++slot) {
        skill.GetSkillRuneList().at(slot)._grade = static_cast<int>(eGrade::ss);
        skill.GetSkillRuneList().at(slot)._isLock = 1;
    }
    Showcase::Ready();
    OpenSkillRune(row);
}

// The chain stops at the first `Add` that returns false, and the later entries are then not
// registered.
static const bool areRunesShown =
    Showcase::Add("PopupSkillRune/empty", [] { ShowRunes(1, 12, 0); }) &&
    Showcase::Add("PopupSkillRune/set", {.Day = 365}, [] { ShowRunes(37, 50, 3); }) &&
    Showcase::Add("PopupSkillRunePer",
                  [] { KxUi::Open<PopupSkillRunePer>(*KxSpecData::GetSkill(38)); }) &&
    Showcase::Add("PopupSkillOptionInfo", [] {
        ShowRunes(4, 50, 3);
        Finger::Tap("btnRuneSet");
    });

}  // namespace game
