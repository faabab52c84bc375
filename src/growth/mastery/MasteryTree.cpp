/*
 * Lays the rows of the mastery table over one fixed shape and answers what the player may do with
 * each node. GetMasteryTree sorts the rows by step and gives each the rows that its place needs;
 * the other methods of a node then compare those with the player's data. Levels are not stored in
 * a node but read at each call, so a copy made before a purchase still gives the current level.
 * LearnMastery and ResetMastery change that data first and then raise the events for others to
 * refresh.
 */
#include "growth/mastery/MasteryTree.h"

#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Screen.h"
#include "tables/RowText.h"
#include "tables/guide/GuideTables.h"

namespace game {

namespace {

// A single need has to come first: IsReachedAround takes None in front for the start of the tree.
// The start itself is written without At and keeps None in both.
constexpr MasteryPlace At(int column, int row, int first, int second = MasteryPlace::None) {
    return {column, row, {first, second}};
}

// Nodes follow in the order of their steps, and so of the hero levels that open them. All ways meet
// where an ability stands that nodes after it improve (MasteryCheck.cpp).
// clang-format off
constexpr MasteryPlace TreeShape[] = {
    {2, 0},
    At(1, 1, 0),        At(3, 1, 0),
    At(0, 2, 1),        At(4, 2, 2),
    At(2, 2, 1, 2),
    At(0, 3, 5),        At(4, 3, 5),
    At(1, 4, 6),        At(3, 4, 7),
    At(2, 5, 8, 9),
    At(1, 6, 10),       At(3, 6, 10),
    At(0, 7, 11),       At(4, 7, 12),
    At(2, 7, 11, 12),
    At(1, 8, 15),       At(3, 8, 15),
    At(0, 9, 16),       At(4, 9, 17),
    At(1, 10, 18),      At(3, 10, 19),
    At(2, 11, 20, 21),
    At(2, 12, 22),
    At(1, 13, 23),      At(3, 13, 23),
    At(0, 14, 24),
    At(2, 14, 24, 25),
    At(1, 15, 27),      At(3, 15, 27),
    At(0, 16, 28),      At(2, 16, 28, 29),  At(4, 16, 29),
    At(2, 17, 31),
};
// clang-format on

// The steps whose text also names values of an option.
constexpr std::pair<int, std::string_view> StepOptions[] = {
    {101, "mastery_70_option"}, {104, "mastery_73_option"}, {105, "mastery_74_option"},
    {205, "mastery_83_option"}, {207, "mastery_85_option"}, {208, "mastery_86_option"},
    {301, "mastery_88_option"}, {305, "mastery_92_option"},
};

// The dot appears from 5 unspent points on; with 4 it is off.
void CheckMasteryNoti(int) {
    constexpr int PointsWorthADot = 5;
    KxNoti::Set("tab_training/subtab_mastery", KxUserData::GetMasteryPoint() >= PointsWorthADot);
}

const bool hasMasteryRule = KxNoti::AddRule(eNoti::CheckMasteryNoti, &CheckMasteryNoti,
                                            {.Currencies = {eItemType::masteryPoint}});

}  // namespace

std::span<const MasteryPlace> MasteryPlaces() { return TreeShape; }

int MasteryNode::Level() const { return KxUserData::Mine().GetMastery(Row->rNo)._level; }

bool MasteryNode::HasHeroLevel() const {
    return KxUserData::Mine().GetHeroLevel() >= Row->unlock_level;
}

// One node before it is enough. A need of 0 stands for the full level of that node: if its
// max_level is 10, level 9 does not open the way and 10 does, while a need of 3 is met at 3. Empty
// Needs are tested apart, because any_of over nothing is false and the start would stay locked.
bool MasteryNode::IsNeedCellLevel() const {
    const int need = Row->unlock_pre_mastery_level;
    return Needs.empty() || std::ranges::any_of(Needs, [=](const MasterySpecData* before) {
               return MasteryNode{before}.Level() >= (need == 0 ? before->max_level : need);
           });
}

// The hero level is named first, and the node before only once that is met. An empty text means
// unlocked. Needs.front() exists in the last line, because a node without needs has already
// returned.
std::string MasteryNode::LockText() const {
    if (!HasHeroLevel()) return ToLocalizedStringFormat("need_hero_level_desc", Row->unlock_level);
    if (IsNeedCellLevel()) return "";
    const int need = Row->unlock_pre_mastery_level;
    return ToLocalizedStringFormat("need_mastery_level_desc",
                                   need == 0 ? Needs.front()->max_level : need);
}

std::string MasteryNode::GetMasteryDesc(int level) const {
    const std::string key = "mastery_desc_" + ToText(Row->step);
    const RowText::GreenNumber<double> value{RoundAway(Row->GetStatValue(level), 3)};
    // A step in this list whose option is found gets three more values for its text. All other
    // steps, and those whose option is missing, fall through to the text with one value.
    for (const auto& [step, name] : StepOptions) {
        if (const OptionSpecData* option =
                step == Row->step ? KxSpecData::GetOption(name) : nullptr)
            return ToLocalizedStringFormat(key, value, option->value_0, option->value_1,
                                           option->value_2);
    }
    return ToLocalizedStringFormat(key, value);
}

std::vector<MasteryNode> GetMasteryTree(eMasteryType type) {
    RowList<MasterySpecData> rows = KxSpecData::GetMasteryDatas(type);
    // The position after sorting decides the place, so a new step in the middle of the table moves
    // all later rows. Rows with equal steps keep their order from the table.
    std::ranges::stable_sort(rows, {}, &MasterySpecData::step);
    std::vector<MasteryNode> nodes;
    for (std::size_t place = 0; place < std::min(rows.size(), std::size(TreeShape)); ++place) {
        MasteryNode& node = nodes.emplace_back(MasteryNode{rows[place]});
        for (const int before : TreeShape[place].Needs) {
            // Places need only earlier ones, so the index is within rows even when the table is
            // shorter than the shape. Place 5, for example, gets rows 1 and 2.
            if (before != MasteryPlace::None) node.Needs.push_back(rows[before]);
        }
    }
    return nodes;
}

std::string_view LearnMastery::Obstacle() const {
    // Full is tested before locked, so a full node gives its own key. An empty text means that
    // nothing stands in the way.
    if (_node.IsMaxLevel()) return "max_level";
    return _node.IsLocked() ? Silent : "";
}

std::vector<Price> LearnMastery::Prices() const {
    return {{eItemType::masteryPoint, static_cast<double>(_node.Row->need_point)}};
}

void LearnMastery::Do() {
    KxUserData::AddMastery(_node.Row->rNo, 0);  // the wallet has taken the points
    // Counts one for each level bought, whatever its need_point was.
    KxUserData::AddMission(eMissionCondition::masteryPointUse, 1);
    KxEventHandler::CallMasteryStatsRefresh();
}

void ResetMastery::Do() {
    // The count of uses falls by as many levels as were cleared: 7 levels taken back add -7. The
    // events follow, so that listeners find the cleared data.
    KxUserData::AddMasteryUseCnt(-KxUserData::ClearMasteryCategory(_type).Levels);
    KxEventHandler::CallMasteryStatsRefresh();
    KxEventHandler::CallMasteryPointRefresh();
    KxEventHandler::CallMissionUiRefresh();
}

// Works for any preset, while MasteryNode::Level knows just the active one. Each level costs the
// same, so level 4 at 2 points gives 8. Entries whose row is no longer in the table are passed
// over.
int GetSpentMasteryPoints(eMasteryType type, int presetIdx) {
    int points = 0;
    for (const MasteryUserData& node : KxUserData::GetMasterys(presetIdx)) {
        const MasterySpecData* row = node.GetMasterySpecData();
        if (row && row->GetMasteryType() == type) points += node._level * row->need_point;
    }
    return points;
}

}  // namespace game
