#pragma once

#include <map>
#include <string>

namespace game {

// What our hero gets out of a fight on his stage, by name. Of all of it more is better.
using Yields = std::map<std::string, double>;

// By the formulas alone, as he stands there: no chance is left to blur the difference of two.
Yields MeasureHero();

constexpr char PartMark[] = "- ";           // begins the names of single kinds of blows
constexpr char CountMark[] = " (counted)";  // ends those that chance blurs, too

struct Change {
    std::string Where;
    double Share = 0;  // 0.1 is a tenth more
};
Change GreatestChange(const Yields& before, const Yields& after, bool takesParts);

}  // namespace game
