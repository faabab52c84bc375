#pragma once

// The popups that work on essences. Whoever opens one redraws when it is the top again.
namespace game {

void OpenEssenceLevelUp(int rNo);  // at its top level it only says so
void OpenEssenceOptionChange(int rNo);
void OpenEssenceDisassemble(int rNo);  // or tells why this one cannot be taken apart
void OpenEssenceDisassembleMany();     // or tells that there is nothing to take apart

}  // namespace game
