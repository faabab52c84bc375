#pragma once

#include <string>

namespace game {

enum class eSummonType : int;

// The free turns of the wheel, and the counters of the summons.
namespace KxUserData {

void ResetFreeSpinCoolTime();
void AddFreeSpinCoolTime(int seconds);  // stops at 0
int GetFreeSpinCoolTime();
void AddFreeSpinCnt(int count);
int GetFreeSpinMaxCnt();

void AddSummonCount(int count);
int GetSummonCount();
bool GetFirstSummon(eSummonType type);  // whether the first one has been made
void SetFirstSummon(eSummonType type);
void AddSummonAdsCnt(eSummonType type, int count);
int GetSummonAdsCnt(eSummonType type);

void AddSummonExp(eSummonType type, int exp);
int GetSummonLevel(eSummonType type);
std::string GetSummonExpText(eSummonType type);
float GetSummonExpPer(eSummonType type);
void SetSummonReward(eSummonType type, int summonRewardId);
int GetSummonRewardedCnt(eSummonType type, int summonRewardId);

}  // namespace KxUserData
}  // namespace game
