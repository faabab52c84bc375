#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// The gold prices of training: for each stat, grade and band of levels a straight line.
class TrainingPrice {
public:
    // Of the step from `level`, less our player's discount. `grade` counts from 0 for "d"; a stat
    // or grade without prices costs 0.
    static double GetTrainingPrice(std::string_view statType, int grade, std::uint64_t level);

    // The same before any discount.
    static double GetListPrice(std::string_view statType, int grade, std::uint64_t level);
};

}  // namespace game
