/*
 * Turns weights into percentages for consecutive grades and shows one grade with its share in a
 * list cell.
 */
#include "growth/dice/CellGradeOdds.h"

#include <numeric>

#include "engine/base/Text.h"

namespace game {

COMPONENT(CellGradeOdds);

std::vector<GradeOdds> GradeOdds::OfWeights(eGrade first, const std::vector<double>& weights) {
    const double total = std::accumulate(weights.begin(), weights.end(), 0.0);
    std::vector<GradeOdds> odds;
    // Weights 1 and 3 add up to 4 and give 25 and 75. A total of 0 gives 0 everywhere instead of a
    // division by zero.
    for (int grade = static_cast<int>(first); const double weight : weights)
        odds.push_back({eGrade{grade++}, total > 0 ? weight / total * 100 : 0});
    return odds;
}

void CellGradeOdds::Show(const GradeOdds& odds) {
    _imgGrade->Skin = Format("cell-{0}", ToName(odds.Grade));
    _txtGrade->Value = ToUpper(ToName(odds.Grade));
    _txtPer->Value = Format("{0:0.##}%", odds.Percent);
}

}  // namespace game
