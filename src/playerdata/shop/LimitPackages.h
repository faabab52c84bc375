#pragma once

#include "playerdata/shop/ProductUserData.h"

namespace game {

struct ShopSpecData;

// Offers that start at a stage or a guide mission, run out, and may come back once.
namespace KxUserData {

// Starts the plain packages that are due, and those of "limit_stage" or "limit_mission".
void CheckLimitPackage(std::string_view productType);
void AddProgressLimitPackage(const ShopSpecData& product, bool isReShow);

// Finishes those that have run out or are bought up.
void CheckDoneAllLimitPackage();
void AddDoneLimitPackage(std::string productKey);
void RemoveLimitPackage(std::string productKey);

bool IsDoneLimitPackage(std::string_view productKey);
bool IsProgressLimitPackage(std::string_view productKey);
bool IsEndLimitPackage(std::string_view productKey);

ProductList& GetProgressLimitPackageList();
ProductUserData* GetProgressLimitPackage(std::string_view productKey);

// Only those of the type that can still be bought, the most urgent first.
std::vector<ProductUserData*> GetProgressLimitPackageList(std::string_view productType);
ProductUserData* GetProgressLimitPackage(std::string_view productKey, std::string_view productType);

}  // namespace KxUserData
}  // namespace game
