#pragma once

#include <vector>

// How far the hero has come: level, stage and the tutorials behind him.
namespace game::KxUserData {

// Levels up as often as the experience allows, with the gifts. Refuses what is no number.
void AddHeroExp(double exp);
float GetHeroExpPer();  // 0 to 1
void HeroLevelUp(int levels);
void AddHeroLevel(int levels);  // without the gifts

bool IsBestStge();
void SetStage(int stage);
void SetBestStage(int stage);
void AddStage(int count);  // after a boss has fallen; nothing beyond the last stage

const std::vector<int>& GetTutorialClearList();
void SetTutorialClear(int dialogueId);

}  // namespace game::KxUserData
