#pragma once

#include <string>
#include <string_view>

namespace game {

// What a text says that a thing will change, as a share of what there is: 0.2 for "+20%", and the
// same for the step from there to "+44%". A plain number, such as "Attack +100", is one of what the
// hero has.
struct Promise {
    static constexpr double Vague = 0.01;  // of texts that do not say how much
    static constexpr double Any = 1e-15;   // of those that say what they add to a sum

    std::string Text;
    double Share = 0;
    bool IsStat = false;  // a plain stat, of which the formulas tell all

    static Promise OfStat(std::string_view key, double from, double to);
    // By what differs between the texts of two levels; an empty one is that of nothing.
    static Promise OfTexts(const std::string& from, const std::string& to);

    bool IsVague() const;  // it gives no share, or one that comes by chance

    // Whether it promises more of something without naming a kind of blow: then all should gain.
    bool IsAboutAll() const;
};

}  // namespace game
