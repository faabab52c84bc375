/*
 * Joins the total and the breakdown from one shared formatting call, with nothing between them.
 */
#include "tables/RowText.h"

#include "core/text/NumberText.h"

namespace game {

std::string RowText::WithBonus(double value, double addPer) {
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, addPer, true);
    return text.Total + text.Breakdown;
}

}  // namespace game
