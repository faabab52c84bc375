#include "game/dev/Errands.h"

#include "engine/base/Token.h"

namespace game::Errands {

namespace {

struct Known {
    std::vector<Errand> Errands;
    std::map<ePopup, std::function<void()>> Answers;
};

// Filled before `main` runs, so it is made by its first use.
Known& Get() {
    static Known known;
    return known;
}

}  // namespace

bool Add(Errand errand) {
    const auto order = [](const Errand& entry) { return std::tie(entry.Kind, entry.Name); };
    std::vector<Errand>& all = Get().Errands;
    const auto place = std::ranges::upper_bound(all, order(errand), {}, order);
    all.insert(place, std::move(errand));
    return true;
}

bool Answer(ePopup popup, std::function<void()> tap) {
    Get().Answers[popup] = std::move(tap);
    return true;
}

const std::vector<Errand>& All() { return Get().Errands; }

void GiveAnswer(ePopup popup) {
    static bool isAnswering = false;  // an answer may itself close the popup
    const auto answer = Get().Answers.find(popup);
    if (answer == Get().Answers.end() || isAnswering) return;
    isAnswering = true;
    const Token done([] { isAnswering = false; });
    answer->second();
}

}  // namespace game::Errands
