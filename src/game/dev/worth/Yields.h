#pragma once

#include <map>
#include <string>
#include <vector>

namespace game {

struct StageMonsterSpecData;

// He buys for the stages that come next, where more of his blows miss.
const StageMonsterSpecData& GetMonsterAhead();

// What our hero gets out of a fight on his stage, by name. Of all of it more is better.
using Yields = std::map<std::string, double>;

// By the formulas alone, as he stands there: no chance is left to blur the difference of two.
Yields MeasureHero();

// The names of single kinds of blows begin so.
constexpr char PartMark[] = "- ";

struct Change {
    std::string Where;
    double Share = 0;  // 0.1 is a tenth more
};
// What has grown, the most first. Each yield after stands beside the one before with the same luck,
// and only what this luck does not explain counts. Where nobody has said how much, less is enough.
std::vector<Change> FindGrowth(const std::vector<Yields>& before, const std::vector<Yields>& after,
                               bool takesParts, bool isVague = false);

}  // namespace game
