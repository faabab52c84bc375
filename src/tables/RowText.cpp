#include "tables/RowText.h"

#include "core/text/NumberText.h"
#include "playerdata/KxUserData.h"

namespace game {

std::string RowText::WithBonus(double value, double addPer) {
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, addPer, true);
    return text.Total + text.Breakdown;
}

double RowText::CostumeBonus(std::initializer_list<int> specialStats) {
    double sum = 0;
    for (const int type : specialStats)
        sum += KxUserData::Mine().GetCostumeNewSpecialStat(type).first;
    return sum;
}

}  // namespace game
