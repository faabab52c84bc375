#pragma once

// The ways by which an essence gets into a wing: from the wing, and from the essence.
namespace game {

struct EssenceUserData;

const EssenceUserData* GetEssenceInSlot(int wingId, int slot);  // slots count from 1
bool FitsWing(const EssenceUserData& essence, int wingId);      // by its type

void ChooseEssenceForWing(int wingId);
void ChooseWingForEssence(int rNo);
void AnswerWingChoice(int wingId);  // while that choice is open

// Into the first free slot; without one the player is asked which essence shall give way.
void PlaceEssence(int wingId, int rNo);

}  // namespace game
