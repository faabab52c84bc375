#pragma once

enum class eSummonType : int;

// How the stand-in divides his gems. He keeps the price of the next wings that he could wear, and a
// tenth for costumes. The rest goes to the kind of summon that has had the fewest.
namespace game::GemSavings {

double ForWings();
double ForCostumes();
bool AreForSummon(eSummonType type);

}  // namespace game::GemSavings
