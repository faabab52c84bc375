#pragma once

#include <string>
#include <string_view>

// Every ranking exists once for each country group: "KR", "CN", "JP", "US", "RU" (several
// countries) and "SA" (everyone else).
namespace game::Utils {

// Of a system language by its name, such as "Korean".
std::string GetCountryCodeOfLanguage(std::string_view language);
// Of an ISO 4217 code in any case.
std::string GetCountryCodeOfCurrency(std::string_view currency);
// Of the name of a country; where that does not decide, of the language.
std::string GetCountryCodeOfPlace(std::string_view country, std::string_view language);

// Of the device's language, and of the place where the backend sees the device.
std::string GetDeviceCountry();
std::string GetLocalCountry();

// The store's currency, or else the name of the system language.
std::string GetIsoCurrencyCode();

// Whether the player has a group, or the store knows the currency that will give one.
bool HasCountryGroup();

}  // namespace game::Utils
