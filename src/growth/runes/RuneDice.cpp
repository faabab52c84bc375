/*
 * Works out everything about the runes of one skill: which slots are open, what each line shows,
 * what a roll costs, whether it may happen, and the draw itself. Nothing but the table row is kept
 * here; `Skill()` and `Page()` look up the player's data anew at each call. A page holds runes for
 * filled slots only, so its length divides filled lines from empty ones. `Obstacle()` has to come
 * back empty before `Roll()`, which uses the skill without a null check. The end of the code
 * registers the rule that puts red dots on skills with an empty open slot.
 */
#include "growth/runes/RuneDice.h"

#include <numeric>

#include "shell/Screen.h"
#include "tables/RandomRow.h"
#include "tables/RowText.h"

namespace game {

// Slots count from 0 here but from 1 in the option keys, so slot 0 reads the key that ends in "01"
// and slot 4 the one in "05".
int LevelForRuneSlot(int slotIdx) {
    return KxSpecData::GetOptionInt("skill_enhancemont_unlock_level_slot_0" + ToText(slotIdx + 1));
}

// Counts down from the last slot and stops at the first one whose level is reached, so the levels
// must not fall from slot to slot. With levels 1, 10, 20, 30, 40 and a skill of level 25, slots 4
// and 3 drop out and 3 remain.
int OpenRuneSlots(int skillLevel) {
    int slots = RuneSlotCount;
    while (slots > 0 && LevelForRuneSlot(slots - 1) > skillLevel) --slots;
    return slots;
}

// Compares the number of runes on the page with the number of open slots, which works because
// runes fill a page from the front without gaps. An unknown skill gives false.
bool HasEmptyRuneSlot(int skillId) {
    SkillUserData* skill = KxUserData::Mine().Skills()._list.Find(skillId);
    return skill && std::ssize(skill->GetSkillRuneList()) < OpenRuneSlots(skill->_level);
}

// The position in the result is the distance from grade C, and `DrawRuneGrade` counts on that
// order.
std::vector<double> GetRuneGradeWeights() {
    std::vector<double> weights;
    for (int grade = 0; grade < 5; ++grade)
        weights.push_back(KxSpecData::GetOptionInt("skill_rune_prob_" + ToText(grade)));
    return weights;
}

static int TotalRuneWeight() {
    const std::vector<double> weights = GetRuneGradeWeights();
    return static_cast<int>(std::accumulate(weights.begin(), weights.end(), 0.0));
}

// Walks through the weights until the drawn number is used up. With weights 50, 30, 15, 4, 1 and a
// draw of 81, the rest goes 31, 1, -14, so the third grade is taken. A weight of 0 can't be hit,
// as the rest is still above 0 when its turn comes.
static int DrawRuneGrade() {
    double rest = Random::Range(1, TotalRuneWeight() + 1);
    int grade = static_cast<int>(eGrade::c);
    for (const double weight : GetRuneGradeWeights()) {
        if ((rest -= weight) <= 0) break;
        ++grade;
    }
    return grade;
}

// Passive skills share their texts by enhancement type, with separate ones for grade SSS; other
// skills have a text for each rune. A rune whose skill has no row is treated as one of the latter.
std::string RuneText(const SkillRuneSpecData& rune, float least, float most) {
    const SkillSpecData* skill = KxSpecData::GetSkill(rune.skill_id);
    const std::string key = !skill || skill->skill_type != "passive"
                                ? Format("skill_rune_{0}", rune.rNo)
                                : Format(skill->grade == "sss" ? "skill_rune_passive_sss_{0}"
                                                               : "skill_rune_passive_{0}",
                                         rune.enchancement_type);
    const bool isCut = Contains(ToLocalizedString(key), "-{0");  // a second minus in the range
    return ToLocalizedStringFormat(
        key, RowText::GreenNumber<float>{least, most, isCut ? "range_of_cuts" : "range_of_values"});
}

// The row is held by reference, so it must outlive the dice.
RuneDice::RuneDice(const SkillSpecData& row)
    : DiceSource({eGrade::a, eGrade::s, eGrade::ss}, 1, "SKILL_RUNE_STOP_GRADE"), _row(row) {}

// A skill at level 0 counts as not owned, even if the player's list has an entry for it.
SkillUserData* RuneDice::Skill() const {
    SkillUserData* skill = KxUserData::Mine().Skills()._list.Find(_row.rNo);
    return skill && skill->_level > 0 ? skill : nullptr;
}

// The span looks straight into the player's page. Take it again after a rune is added, since
// growth may move the elements.
std::span<const SkillRuneUserData> RuneDice::Page() const {
    if (SkillUserData* skill = Skill()) return skill->GetSkillRuneList();
    return {};
}

std::vector<DiceLine> RuneDice::Lines() const {
    const std::span<const SkillRuneUserData> page = Page();
    std::vector<DiceLine> lines(RuneSlotCount);
    for (int slot = 0; slot < RuneSlotCount; ++slot) {
        DiceLine& line = lines[slot];
        line.CanLock = slot < std::ssize(page);
        if (line.CanLock) {
            const SkillRuneSpecData* rune = page[slot].GetSkillRuneSpecData();
            // This rune already has its value, so both ends of the range are the same number.
            const float value = page[slot].GetRuneValue();
            if (rune) line.Text = RuneText(*rune, value, value);
            line.Grade = ToName(eGrade{page[slot]._grade});
            line.IsLocked = page[slot]._isLock == 1;
            continue;
        }
        const int level = LevelForRuneSlot(slot);
        line.IsOpen = Skill() && Skill()->_level >= level;
        line.Text = line.IsOpen ? ToLocalizedString("skillrune_get")
                                : ToLocalizedStringFormat("skillrune_open_desc", level);
    }
    return lines;
}

// Without the skill the page is empty, so the length check also keeps `Skill()` from being used
// when it is null.
void RuneDice::SetLock(int line, bool isLocked) {
    if (line < std::ssize(Page())) Skill()->GetSkillRuneList()[line]._isLock = isLocked;
}

// Each number of locks has its own option. A cost of 0 or less gives an empty list, not a price of
// zero.
std::vector<Price> RuneDice::Prices(int locks) const {
    const int cost = KxSpecData::GetOptionInt("need_skill_rune_count_lock_0" + ToText(locks));
    if (cost <= 0) return {};
    return {{eItemType::dice, static_cast<double>(cost)}};
}

// No rune stands twice on a page, but a slot may get its own again.
bool RuneDice::FitsSlot(const SkillRuneSpecData& rune, int slotIdx) const {
    const std::span<const SkillRuneUserData> page = Page();
    for (int slot = 0; slot < std::ssize(page); ++slot) {
        if (slot != slotIdx && page[slot]._runeId == rune.rNo) return false;
    }
    return true;
}

// The order matters: the later checks need an owned skill with an open slot. An empty result means
// that a roll may go ahead.
std::string_view RuneDice::Obstacle() const {
    if (!Skill() || Skill()->_level < LevelForRuneSlot(0)) return "skillrune_roll_desc1";
    const std::vector<DiceLine> lines = Lines();
    const auto firstFree = std::ranges::find_if(lines, &DiceLine::IsFree);
    if (firstFree == lines.end()) return "skillrune_roll_desc2";
    const bool hasCandidate = std::ranges::any_of(
        KxSpecData::GetSkillRunes(_row.rNo),
        [&](auto* it) { return FitsSlot(*it, static_cast<int>(firstFree - lines.begin())); });
    // Without a fitting rune, or with all weights at 0, a roll could not give a proper result, so
    // it is refused with the silent key in place of a message.
    return hasCandidate && TotalRuneWeight() > 0 ? "" : PlayerAction::Silent;
}

std::vector<int> RuneDice::Roll() {
    std::vector<int> fresh;
    SkillUserData::RuneSet& page = Skill()->GetSkillRuneList();
    const std::vector<DiceLine> lines = Lines();
    // The page may grow in this loop and its length is read again each time, so new runes join at
    // the end one by one. If an empty slot gets no rune, the next slot lies beyond the end and the
    // loop stops, which keeps the page free of gaps.
    for (int slot = 0; slot < RuneSlotCount && slot <= std::ssize(page); ++slot) {
        if (!lines[slot].IsFree()) continue;
        // The check sees the runes already drawn in this roll, so two slots can't get the same
        // one.
        const SkillRuneSpecData* rune = RandomRow(KxSpecData::GetSkillRunes(_row.rNo),
                                                  [&](auto& it) { return FitsSlot(it, slot); });
        if (!rune) continue;
        if (slot == std::ssize(page)) page.emplace_back();
        page[slot]._runeId = rune->rNo;
        page[slot]._grade = DrawRuneGrade();
        fresh.push_back(slot);
    }
    return fresh;
}

int RuneDice::ChosenSet() const { return Skill() ? Skill()->GetSkillRuneIdx() : 0; }

void RuneDice::ChooseSet(int set) {
    if (Skill()) Skill()->GetSkillRunePreset()._skillRuneSlotIdx = set;
}

int RuneDice::SetSize() const {
    return static_cast<int>(
        std::ranges::count(Page(), static_cast<int>(eGrade::ss), &SkillRuneUserData::_grade));
}

std::string RuneDice::SetText(double addedPercent) const {
    const std::vector<double>& values = _row.all_ss_stats_value;
    const int size = SetSize();
    std::string value = "0";
    if (addedPercent > 0) {
        const Utils::EffectText text = Utils::GetSkillRuneValueToString(values, addedPercent, size);
        value = text.Total + text.Breakdown;
    } else if (!values.empty()) {
        // The values start at a set of two, so three SS runes read index 1. Sizes 0 and 1 preview
        // the first value, and sizes past the table keep the last.
        value = ToText(values[std::clamp<std::ptrdiff_t>(size - 2, 0, std::ssize(values) - 1)]);
    }
    const std::string set =
        Format(size > 1 ? "{0} ({1})" : "{0} ({1}/2)", ToLocalizedString("ss_set_stats"), size);
    const std::string effect = ToLocalizedStringFormat(Format("skill_ss_set_{0}", _row.rNo), value);
    if (size <= 1) return "<color=grey>" + ToLocalizedStringFormat("label_value", set, effect);
    const std::string color = ColorToHex(KxRes::GetGradeColor(eGrade::ss));
    return ToLocalizedStringFormat("label_value", Format("<color=#{0}>{1}</color>", color, set),
                                   effect);
}

// Skills in use that have an open slot without a rune.
static void CheckRuneDots(int) {
    // All dots go first, so that a skill taken out of use or filled since the last check does not
    // keep its own.
    for (const std::string_view tab : {"dagger", "bow", "passive"})
        KxNoti::ClearAll(Format("tab_skill/subtab_{0}/cell_dice", tab));
    for (const int skillId : KxUserData::GetEquipSkills()) {
        const SkillSpecData* row =
            HasEmptyRuneSlot(skillId) ? KxSpecData::GetSkill(skillId) : nullptr;
        if (row)
            KxNoti::SetNoti(Format("tab_skill/subtab_{0}/cell_dice{1}", row->weapon_type, skillId));
    }
}

// The constant exists so that the rule is registered during static initialization.
static const bool hasRuneRule = KxNoti::AddRule(eNoti::SkillDiceNoti, &CheckRuneDots);

}  // namespace game
