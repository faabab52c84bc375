/*
 * Turns the key of a stat into its localized text and puts a number into it, either a raw one that
 * is shortened and coloured here or one that comes as text.
 */
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "stats/Stat.h"
#include "tables/RowText.h"

namespace game {

using namespace engine;

// The numbered layers of a stat share one text: "costume_hp_perper3" has that of
// "costume_hp_perper".
static std::string TextOfStat(std::string_view key) {
    if (!Contains(key, "perper")) return ToLocalizedString(key);
    // The cut is at the last underscore: "costume_hp_perper3" becomes "costume_hp" and gets
    // "_perper" back.
    return ToLocalizedString(std::string(key.substr(0, key.rfind('_'))) + "_perper");
}

std::string Stat::GetStatName(std::string_view key, double value) {
    const std::string text = TextOfStat(key);
    if (!Contains(text, "{0}")) return text;
    // WithoutValue leaves the place of the number empty.
    return Format(text, value == WithoutValue ? "" : RowText::Green(Utils::GetNumberByKMBT(value)));
}

std::string Stat::GetStatName(std::string_view key, const std::string& value, bool onColor) {
    return Format(TextOfStat(key), onColor ? RowText::Green(value) : value);
}

}  // namespace game
