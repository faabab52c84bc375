/*
 * Shows a grade name in capitals and in its KxRes colour, either set on a label or wrapped in a
 * colour tag for rich text.
 */
#include "core/looks/GradeText.h"

#include "core/looks/KxRes.h"
#include "engine/base/Text.h"
#include "engine/ui/widgets/Text.h"

namespace game {

void Utils::ReplaceGradeText(Text& label, std::string_view grade) {
    label.Value = ToUpper(grade);
    label.Tint = KxRes::GetGradeColor(grade);
}

std::string Utils::GetColoredGrade(std::string_view grade) {
    return Format("<color=#{0}>{1}</color>", ColorToHex(KxRes::GetGradeColor(grade)),
                  ToUpper(grade));
}

}  // namespace game
