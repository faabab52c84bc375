#include "core/text/Names.h"

#include "core/enums/PetEnums.h"
#include "core/text/Extensions.h"
#include "playerdata/ProfileUserData.h"
#include "tables/collection/TitleTable.h"
#include "tables/modes/StageTables.h"

namespace game::Utils {

static std::string_view TitleColor(eGrade grade) {
    constexpr std::string_view ByGrade[] = {"#FFFFFF", "#21FF02", "#40F0FD", "#E240FD",
                                            "#FFBF4F", "#FFF245", "#FF534F"};
    const auto index = static_cast<std::size_t>(grade);
    return ByGrade[index < std::size(ByGrade) ? index : 0];
}

std::string GetStageName(int stage) {
    const StageSpecData* row = KxSpecData::GetStage(stage);
    if (!row) return "";
    return Format("{0} {1}-{2}", ToLocalizedString(row->difficulty), row->chapter, row->stage);
}

std::string GetTitleName(int titleRno, bool isBrackets, bool isEnter) {
    const TitleSpecData* title = KxSpecData::GetTitle(titleRno);
    if (!title) return "";
    const std::string name = ToLocalizedString(title->title_key);
    return Format("<color={0}>{1}</color>{2}", TitleColor(title->grade),
                  isBrackets ? '[' + name + ']' : name, isEnter ? "\n" : "");
}

std::string GetMyTitleName(bool isBrackets) {
    return GetTitleName(KxUserData::GetEquipTitleRno(), isBrackets, false);
}

std::string GetElementalName(eElemental element) { return ToLocalizedString(ToName(element)); }

}  // namespace game::Utils
