#pragma once

enum class eSummonType : int;

// How the stand-in divides his gems. He keeps the price of the next wings that he could wear, and a
// tenth for costumes. The rest goes to each kind of summon in turn, thirty draws at a time.
namespace game::GemSavings {

double ForWings();
double ForCostumes();
bool AreForSummon(eSummonType type);

}  // namespace game::GemSavings
