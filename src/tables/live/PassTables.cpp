/*
 * Checks the numbering of passes and groups the rows by family and pass, so that a pass is found
 * by its position. GetPassDic holds the groups, GetPassList picks a family from them, and
 * GetAttendanceCheckList picks one pass by its number; the queries about a single calendar build
 * on that. The direct indexing in GroupPasses relies on the rule that RequirePassesInOrder keeps.
 * Unknown families and passes give a shared empty list.
 */
#include "tables/live/PassTables.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "tables/UniqueRows.h"

namespace game {

static void RequirePassesInOrder(std::vector<PassSpecData>& rows) {
    std::map<ePassType, int> counts;
    for (auto row = rows.begin(); row != rows.end(); ++row) {
        // A new family starts at 0, so its first row must be pass 1. Ids 1, 1, 2, 1 are accepted;
        // a 3 right after the first 1 is refused, because the range is then 1 to 2.
        int& count = counts[row->pass_type];
        if (row->pass_id < 1 || row->pass_id > count + 1)
            RefuseFrom(rows, row, Format("column pass_id must be from 1 to {0}", count + 1));
        count = std::max(count, row->pass_id);
    }
}

static const Table<PassSpecData> steps("Pass", &RequirePassesInOrder);

static std::vector<PassFamily> GroupPasses() {
    std::vector<PassFamily> families;
    for (const PassSpecData& step : steps.All()) {
        auto family = std::ranges::find(families, step.pass_type, &PassFamily::Type);
        // Inserting at the end keeps the table's order, and the returned iterator replaces the one
        // that growth may have invalidated.
        if (family == families.end()) family = families.insert(family, {step.pass_type, {}});
        // One new list is enough, as an id is at most one above the highest so far.
        if (std::ssize(family->Passes) < step.pass_id) family->Passes.emplace_back();
        family->Passes[step.pass_id - 1].push_back(&step);
    }
    return families;
}

static std::vector<PassSteps> ListCalendars() {
    std::vector<PassSteps> calendars;
    if (!steps.IsWhole()) return calendars;
    for (const auto& [type, passes] : KxSpecData::GetPassDic()) {
        if (type == ePassType::attendance_check || type == ePassType::special_attendance_check ||
            type == ePassType::special_continuous_attendance_check) {
            calendars.insert(calendars.end(), passes.begin(), passes.end());
        }
    }
    return calendars;
}

const std::vector<PassFamily>& KxSpecData::GetPassDic() {
    static const Derived families(&GroupPasses);
    return *families;
}

const std::vector<PassSteps>& KxSpecData::GetPassList(ePassType passType) {
    static const std::vector<PassSteps> none;
    const std::vector<PassFamily>& families = GetPassDic();
    const auto family = std::ranges::find(families, passType, &PassFamily::Type);
    return family == families.end() ? none : family->Passes;
}

const std::vector<PassSteps>& KxSpecData::GetAttendanceCheckAllList() {
    static const Derived calendars(&ListCalendars);
    return *calendars;
}

const PassSteps& KxSpecData::GetAttendanceCheckList(ePassType type, int passId) {
    static const PassSteps none;
    const std::vector<PassSteps>& passes = GetPassList(type);
    return passId >= 1 && passId <= std::ssize(passes) ? passes[passId - 1] : none;
}

const PassSpecData* KxSpecData::GetAttendanceCheckData(ePassType type, int passId, int day) {
    return FirstRow(GetAttendanceCheckList(type, passId),
                    [&](const PassSpecData& row) { return row.condtion_cnt == day; });
}

bool KxSpecData::IsAttendanceCheckLoop(ePassType type, int passId) {
    const PassSteps& days = GetAttendanceCheckList(type, passId);
    return !days.empty() && days.front()->pass_idx == 1;
}

int KxSpecData::GetAttendanceCheckMaxDay(ePassType type, int passId) {
    const PassSteps& days = GetAttendanceCheckList(type, passId);
    // Takes the last row, not the largest day, so the days of a calendar have to ascend in the
    // table.
    return days.empty() ? 0 : Truncate<int>(days.back()->condtion_cnt);
}

}  // namespace game
