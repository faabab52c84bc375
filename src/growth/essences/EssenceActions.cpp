/*
 * Keeps the rules for wing essences: appraising, levelling up, redrawing option lines and taking
 * them apart into pieces, along with the notification dots and the stored filter for the
 * disassembly list. The actions hold only an essence's number and look its record up again at each
 * step, so their answers follow the current inventory. Obstacle guards the lookups that Do then
 * makes without checks. Static initialization registers the dot rules, while the filter goes
 * through the player's key-value data.
 */
#include "growth/essences/EssenceActions.h"

#include "core/rules/PlayRules.h"
#include "engine/base/Random.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "shell/Screen.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

namespace {

constexpr std::string_view TopLevelKey = "essence_max_level_desc_1";

const WingEssenceSpecData* RowOfEssence(int rNo) {
    const EssenceUserData* essence = KxUserData::GetInvenEssence(rNo);
    return essence ? essence->GetWingEssenceSpecData() : nullptr;
}

// The row for the level that lies this many steps above the current one. Callers take null for
// ahead 1 as the sign that the top level is reached.
const WingEssenceLevelSpecData* LevelRowOf(const EssenceUserData& essence, int ahead) {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    return row ? KxSpecData::GetEssenceLevel(row->group_item_type, essence._essenceLv + ahead)
               : nullptr;
}

std::string FilterKey(std::string_view choice) {
    return "wingessence_option_check_" + std::string(choice);
}

std::string FilterKeyOfGrade(std::size_t grade) {
    return FilterKey(Format("grade_{0}", ToName(static_cast<eGrade>(grade))));
}

void SetEssenceDot(std::string_view kind, int rNo, bool isLit) {
    // While the wing content is locked, a request to light a dot puts it out instead.
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_wing);
    KxNoti::Set(Format("tab_training/subtab_wing/essence_inven/{0}_{1}", kind, rNo),
                isLit && isOpen);
}

// Goes through the inventory and sets each dot either way, so it also clears the dots of essences
// that have been appraised since.
void CheckEssenceNoti(int) {
    for (const EssenceUserData* essence : KxUserData::GetInvenEssenceList(true))
        SetEssenceDot("new", essence->_rNo, essence->_isAppraise == 0);
}

// Initializing this constant is what registers the rules. The chain stops at the first AddRule
// that returns false, and the rules after it would then not be added.
const bool haveEssenceRules =
    KxNoti::AddRule(eNoti::CheckEssenceNoti, &CheckEssenceNoti) &&
    KxNoti::AddRule(eNoti::AddEssenceNoti, [](int rNo) { SetEssenceDot("new", rNo, true); },
                    {.TellsNew = true}) &&
    KxNoti::AddRule(eNoti::RemoveEssenceNoti, [](int rNo) { SetEssenceDot("new", rNo, false); },
                    {.TellsNew = true}) &&
    KxNoti::AddRule(eNoti::AddWingEssenceAppraiseNoti,
                    [](int rNo) { SetEssenceDot("appraise", rNo, true); }, {.TellsNew = true}) &&
    KxNoti::AddRule(eNoti::RemoveWingEssenceAppraiseNoti,
                    [](int rNo) { SetEssenceDot("appraise", rNo, false); }, {.TellsNew = true});

}  // namespace

void AppraiseEssence(EssenceUserData& essence) {
    // The exchange marks and tests in one step, so appraising an essence again changes no dot.
    if (std::exchange(essence._isAppraise, 1) != 0) return;
    KxNoti::Check(eNoti::AddWingEssenceAppraiseNoti, essence._rNo);
    KxNoti::Check(eNoti::RemoveEssenceNoti, essence._rNo);
}

const WingEssenceLevelSpecData* LevelUpEssence::LevelRow(int ahead) const {
    const EssenceUserData* essence = KxUserData::GetInvenEssence(_rNo);
    return essence ? LevelRowOf(*essence, ahead) : nullptr;
}

bool LevelUpEssence::IsGradeUp() const {
    return LevelRow(0) && LevelRow(1) && LevelRow(0)->grade != LevelRow(1)->grade;
}

// Walks upward until the grade differs. If levels 1 to 10 share a grade and level 11 begins the
// next, an essence at level 4 gets 11. Running out of rows, or having no essence, gives 0.
int LevelUpEssence::NextGradeLevel() const {
    const WingEssenceLevelSpecData* now = LevelRow(0);
    for (int ahead = 1; now && LevelRow(ahead); ++ahead) {
        if (LevelRow(ahead)->grade != now->grade) return LevelRow(ahead)->level;
    }
    return 0;
}

std::string_view LevelUpEssence::Obstacle() const {
    const EssenceUserData* essence = KxUserData::GetInvenEssence(_rNo);
    // An essence that is gone or not yet appraised is refused without a message of its own; the
    // top level has a text, which RefusalText fills in.
    if (!essence || essence->_isAppraise == 0) return Silent;
    return LevelRow(0) && LevelRow(1) ? "" : TopLevelKey;
}

std::vector<Price> LevelUpEssence::Prices() const {
    constexpr double LeastShare = 0.1;
    // Beyond refusing, this ensures that LevelRow(0) exists for the price below.
    if (!Obstacle().empty()) return {};
    const double discount = CostumeBonus(KxUserData::Mine(), eCostumeBonus::EssenceDiscount);
    // The costume discount is in percent: 30 leaves a share of 0.7, while 95 would leave 0.05 and
    // is held at 0.1. A level that begins a new grade costs the full amount whatever the discount.
    const double share = IsGradeUp() ? 1 : std::max(LeastShare, 1 - discount * 0.01);
    return {{eItemType::essence_piece, share * LevelRow(0)->need_essence_piece}};
}

std::string LevelUpEssence::RefusalText() const {
    if (Refusal() != TopLevelKey) return PlayerAction::RefusalText();
    // Obstacle returns this key only after it has found the essence, so the lookup can be
    // dereferenced.
    return ToLocalizedStringFormat(TopLevelKey, KxUserData::GetInvenEssence(_rNo)->_essenceLv);
}

void LevelUpEssence::Do() {
    EssenceUserData& essence = *KxUserData::GetInvenEssence(_rNo);
    // Must be read before the level rises, since IsGradeUp compares the current level with the
    // next. Saving also goes by this flag, so a level that changed the grade is uploaded soon and
    // others are saved locally.
    _hasRolled = IsGradeUp();
    ++essence._essenceLv;
    if (_hasRolled) KxUserData::UpgradeEssenceUserData(essence);
}

const EssenceDiceOptionUserData* ChangeEssenceOption::Line() const {
    const EssenceUserData* essence = KxUserData::GetInvenEssence(_rNo);
    const bool exists = essence && _line >= 1 && _line <= std::ssize(essence->_optionList);
    return exists ? &essence->_optionList[_line - 1] : nullptr;
}

// Counts changed lines, not redraws: with 2 changes allowed and one line redrawn five times, 1 is
// still left.
int ChangeEssenceOption::ChangesLeft() const {
    const WingEssenceSpecData* row = RowOfEssence(_rNo);
    if (!row) return 0;
    const auto isChanged = [](const auto& line) { return line._optionChanged != 0; };
    const auto& lines = KxUserData::GetInvenEssence(_rNo)->_optionList;
    return row->change_option_count - static_cast<int>(std::ranges::count_if(lines, isChanged));
}

int ChangeEssenceOption::ChangeIdx() const {
    const WingEssenceSpecData* row = RowOfEssence(_rNo);
    const int count = row ? row->change_option_count : 0;
    if (count == 0) return 0;
    // A line that was changed before keeps its number, so it can be redrawn at that same price
    // even when no changes are left for other lines.
    if (Line() && Line()->_optionChanged != 0) return Line()->_optionChanged;
    const int left = ChangesLeft();
    // For an untouched line the number follows from what is left. With 2 allowed, the first line
    // gets 1 and the second gets 2; with 1 allowed, the only one gets 1. With none left the result
    // is 0, which means no price and no change.
    return left == 2 ? 1 : left == 1 && count <= 2 ? count : 0;
}

const OptionSpecData* ChangeEssenceOption::PriceRow() const {
    const int change = ChangeIdx();
    if (change == 0) return nullptr;
    return KxSpecData::GetOption(
        (change == 1 ? "essence_change_price_" : "essence_change_price_2_") +
        ToUpper(RowOfEssence(_rNo)->grade));
}

std::vector<const WingEssenceDiceOptionSpecData*> ChangeEssenceOption::Candidates() const {
    if (!Line() || !PriceRow()) return {};
    return KxUserData::GetInvenEssence(_rNo)->GetFreeOptions(_line);
}

std::string_view ChangeEssenceOption::Obstacle() const {
    // Comes before the test for a line, because ChangeIdx works without one. An essence with no
    // changes left says so at once instead of first asking for a line.
    if (!PriceRow()) return "essence_change_max_desc";
    if (!Line()) return "PopupEssenceOptionChange_desc2";
    return Candidates().empty() ? "essence_no_candidate_desc" : "";
}

std::vector<Price> ChangeEssenceOption::Prices() const {
    const OptionSpecData* price = PriceRow();
    if (!price) return {};
    return {{eItemType::essence_piece, price->value_0}, {eItemType::dice, price->value_1}};
}

void ChangeEssenceOption::Do() {
    const auto candidates = Candidates();
    // Obstacle has refused an empty list, so there is something to pick. The change number passed
    // below is worked out while the line still has its old state.
    const WingEssenceDiceOptionSpecData* option = Random::Pick(candidates);
    KxUserData::ChangeEssenceDiceOption(*KxUserData::GetInvenEssence(_rNo), ChangeIdx(), _line,
                                        option->stat, Random::Range(0, option->unit_step));
}

// Filters the current inventory by the chosen numbers, so a number whose essence is gone drops out
// silently.
std::vector<EssenceUserData*> DisassembleEssences::Essences() const {
    std::vector<EssenceUserData*> essences = KxUserData::GetInvenEssenceList(true);
    std::erase_if(essences, [&](const auto* essence) { return !_rNos.contains(essence->_rNo); });
    return essences;
}

std::string_view DisassembleEssences::Obstacle() const {
    const std::vector<EssenceUserData*> essences = Essences();
    // The first essence that forbids it decides the text. An empty selection passes through the
    // loop and is refused after it.
    for (const EssenceUserData* essence : essences) {
        if (essence->_equipWingId != 0) return "OnClickDisassemble_desc4";
        if (essence->IsLock()) return "OnClickDisassemble_desc5";
        if (essence->_isAppraise == 0) return "essence_appraisal_desc";
    }
    return essences.empty() ? "OnClickDisassemble_desc1" : "";
}

double DisassembleEssences::Yield() const {
    double pieces = 0;
    for (const EssenceUserData* essence : Essences()) {
        if (const auto* level = LevelRowOf(*essence, 0)) pieces += level->disassemble_essence_piece;
    }
    // The costume bonus is in percent and applies to the whole sum: 100 pieces with a bonus of 20
    // give 120. An essence without a level row adds nothing.
    return pieces * (1 + CostumeBonus(KxUserData::Mine(), eCostumeBonus::EssencePieces) * 0.01);
}

void DisassembleEssences::Do() {
    // Worked out before the removal, because Yield reads the inventory and would find none of
    // these essences afterwards.
    const double pieces = Yield();
    KxUserData::RemoveEssenceList(Essences());
    KxUserData::AddEssencePiece(pieces);
}

EssenceFilter EssenceFilter::Load() {
    // Values that were never stored fall back to neither stat, one line and every grade, so a new
    // player has all grades ticked but must still choose a stat.
    const auto read = [](const std::string& key, int initial) {
        return KxUserData::GetKeyValue(key, initial).valueInt;
    };
    EssenceFilter filter{read(FilterKey("hyper_stat"), 0) == 1,
                         read(FilterKey("ultra_stat"), 0) == 1,
                         std::clamp(read(FilterKey("option_num"), 1), 1, MostOptions)};
    for (std::size_t grade = 0; grade < filter.Grades.size(); ++grade)
        filter.Grades[grade] = read(FilterKeyOfGrade(grade), 1) == 1;
    return filter;
}

void EssenceFilter::Store() const {
    KxUserData::SetKeyValue(FilterKey("hyper_stat"), IsHyper ? 1 : 0);
    KxUserData::SetKeyValue(FilterKey("ultra_stat"), IsUltra ? 1 : 0);
    KxUserData::SetKeyValue(FilterKey("option_num"), OptionCount);
    for (std::size_t grade = 0; grade < Grades.size(); ++grade)
        KxUserData::SetKeyValue(FilterKeyOfGrade(grade), Grades[grade] ? 1 : 0);
}

std::string_view EssenceFilter::Obstacle() const {
    if (!IsHyper && !IsUltra) return "popup_wing_essence_option_filter_toast";
    const bool hasGrade = std::ranges::count(Grades, true) > 0;
    return hasGrade ? "" : "popup_wing_essence_option_filter_no_sel_grade_toast";
}

// An essence is kept if its grade is ticked and one ticked stat kind appears in enough of its
// lines. Kinds are counted apart: with OptionCount 2 and both kinds ticked, two hyper lines
// suffice, but one hyper and one ultra do not.
bool EssenceFilter::Keeps(const EssenceUserData& essence) const {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    const std::optional<int> grade =
        row ? NamesOf<eGrade>().Find(ToLower(row->grade)) : std::nullopt;
    // An essence whose row is missing or whose grade is unknown is not kept, so the filter leaves
    // it in the disassembly list.
    if (!grade || *grade >= std::ssize(Grades) || !Grades[*grade]) return false;
    const auto hasEnough = [&](std::string_view word) {
        const auto isOfKind = [=](const auto& line) { return Contains(line._statName, word); };
        return std::ranges::count_if(essence._optionList, isOfKind) >= OptionCount;
    };
    return (IsHyper && hasEnough("hyper")) || (IsUltra && hasEnough("ultra"));
}

}  // namespace game
