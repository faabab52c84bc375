#pragma once

// What the stand-in does not spend on summons: the price of the next wings that he could wear, and
// a tenth of his gems for costumes.
namespace game::GemSavings {

double ForWings();
double ForCostumes();

}  // namespace game::GemSavings
