#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// The quoted texts of templates are keys; the game says what is shown for them. Until it does, a
// key shows itself.
class Translation {
public:
    using Visit = std::function<void(std::string_view language)>;
    struct Source {
        std::string (*Translate)(std::string_view key) = nullptr;

        // For the checks. `ForEachLanguage` makes each language the present one in turn.
        bool (*Has)(std::string_view key) = nullptr;
        void (*ForEachLanguage)(const Visit& visit) = nullptr;
    };

    static Source Use(Source source);  // answers the one before it

    static std::string Of(std::string_view key);
    static bool Has(std::string_view key);
    static void ForEachLanguage(const Visit& visit);

    // To be called when language or texts have changed: every text that shows a key follows.
    static void Refresh();
};

}  // namespace engine
