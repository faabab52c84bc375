/*
 * Sorts players into the country groups by currency, by place name or by system language. The
 * currency and language lookups end in "SA" when nothing fits, whereas a place name that fits
 * nothing is passed on to the device's language. GetLocalCountry feeds the backend's idea of the
 * country into that chain. The functions keep no state of their own and read the device, the store
 * and the player's record anew on each call.
 */
#include "core/rules/Country.h"

#include "backend/Backend.h"
#include "core/online/KxIap.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "playerdata/KxUserData.h"

namespace game::Utils {

using namespace engine;

namespace {

struct GroupOf {
    std::string_view Name;
    const char* Group;
};

// Compared as whole codes, so a currency that is not listed here goes to "SA".
constexpr GroupOf Currencies[] = {{"KRW", "KR"}, {"JPY", "JP"}, {"CNY", "CN"}, {"TWD", "CN"},
                                  {"USD", "US"}, {"RUB", "RU"}, {"IDR", "RU"}, {"MYR", "RU"},
                                  {"PHP", "RU"}, {"INR", "RU"}, {"VND", "RU"}, {"THB", "RU"},
                                  {"BRL", "RU"}};

// Parts of the names of countries.
constexpr GroupOf Places[] = {{"philippines", "RU"}, {"vietnam", "RU"},   {"thailand", "RU"},
                              {"malaysia", "RU"},    {"indo", "RU"},      {"brazil", "RU"},
                              {"russia", "RU"},      {"argentina", "RU"}, {"unitedstates", "US"},
                              {"korea", "KR"},       {"japan", "JP"}};

// The group for a currency or language that has no entry of its own.
constexpr auto EveryoneElse = "SA";

}  // namespace

std::string GetCountryCode(eSystemLanguage language) {
    switch (language) {
        using enum eSystemLanguage;
        case Chinese:
        case ChineseSimplified:
        case ChineseTraditional:
            return "CN";
        case English:
            return "US";
        case Japanese:
            return "JP";
        case Korean:
            return "KR";
        // This group is wider than its code suggests: Spanish, Portuguese and Finnish devices land
        // here too.
        case Finnish:
        case Indonesian:
        case Portuguese:
        case Russian:
        case Spanish:
        case Thai:
        case Vietnamese:
            return "RU";
        default:
            return EveryoneElse;
    }
}

std::string GetCountryCode(std::string_view isoCurrency) {
    for (const auto& [currency, group] : Currencies) {
        if (EqualsIgnoreCase(isoCurrency, currency)) return group;
    }
    return EveryoneElse;
}

std::string GetCountryCodeOfPlace(std::string_view country) {
    // The parts in Places are lower case and without spaces, so the name is brought into the same
    // form: "United States" becomes "unitedstates", and "South Korea" becomes "southkorea", which
    // contains "korea".
    const std::string name = ReplaceAll(ToLower(country), " ", "");
    for (const auto& [part, group] : Places) {
        if (Contains(name, part)) return group;
    }
    // A country without an entry, such as China, is decided by the language: a device set to
    // Chinese still gives "CN".
    return GetDeviceCountry();
}

std::string GetDeviceCountry() { return GetCountryCode(Device::SystemLanguage()); }

std::string GetLocalCountry() { return GetCountryCodeOfPlace(Backend::DeviceCountry()); }

std::string GetIsoCurrencyCode() {
    const std::string& currency = KxIap::IsoCurrencyCode();
    // The fallback is a language name and not a currency code. Given to GetCountryCode as a
    // currency, it matches no entry and yields "SA".
    return currency.empty() ? std::string(ToName(Device::SystemLanguage())) : currency;
}

bool HasCountryGroup() {
    // Asks the store directly, because GetIsoCurrencyCode hides an empty currency behind the
    // language name.
    return !KxUserData::Mine().CountryCode().empty() || !KxIap::IsoCurrencyCode().empty();
}

}  // namespace game::Utils
