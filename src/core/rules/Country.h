#pragma once

#include <string>
#include <string_view>

namespace engine {
enum class eSystemLanguage : int;
}

// Every ranking exists once for each country group: "KR", "CN", "JP", "US", "RU" (several
// countries) and "SA" (everyone else).
namespace game::Utils {

std::string GetCountryCode(engine::eSystemLanguage language);
std::string GetCountryCode(std::string_view isoCurrency);  // in any letter case
// By the name of a country; where that does not decide, by the device's language.
std::string GetCountryCodeOfPlace(std::string_view country);

// Of the device's language, and of the place where the backend sees the device.
std::string GetDeviceCountry();
std::string GetLocalCountry();

// The store's currency, or else the name of the system language.
std::string GetIsoCurrencyCode();

// Whether the player has a group, or the store knows the currency that will give one.
bool HasCountryGroup();

}  // namespace game::Utils
