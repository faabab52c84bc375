#pragma once

#include <string_view>

namespace game {

enum class eVipBuffType : int;
struct ProductUserData;

// VIP levels, their one-time gifts and the packs that a new level offers.
namespace KxUserData {

void AddVipExp(int exp);
int GetVipExp();
void AddVipRewarded(int rNo);
bool IsVipRewarded(int rNo);

// Hands out the gifts of all levels reached that are still due.
void VipBuffRewardCheck();
bool OnVipBuff(eVipBuffType type, int value);  // false for a buff that lasts and is no gift

void AddShowVipPack(int vipLevel);
void RemoveShowVipPack(std::string_view productKey);

// Once a second: drops the offers whose level he has reached, counts down the first of the others
// that has time left, and returns it.
ProductUserData* UpdateShowVipPackCoolTime();

}  // namespace KxUserData
}  // namespace game
