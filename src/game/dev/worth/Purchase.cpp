/*
 * Keeps the list of purchase families and builds the purchases themselves. NextStep cuts a ladder
 * into a step and StatLine makes one from a plain stat; both attach a larger purchase as Whole.
 */
#include "game/dev/worth/Purchase.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"

namespace game::Purchases {

static auto& Known() {
    // Being local, the list is built at the first call, so Add works during static initialisation
    // in whatever order the files come.
    static std::vector<Family> families;
    return families;
}

bool Add(std::string family, List list) {
    Known().push_back({std::move(family), list});
    return true;
}

const std::vector<Family>& Families() {
    std::ranges::sort(Known(), {}, &Family::Name);
    return Known();
}

static Purchase StepOf(const std::string& name, const Ladder& ladder, int from, int to) {
    Purchase step{.Name = name,
                  .Said = ladder.Say(from, to),
                  .Give = [reach = ladder.Reach, to] { reach(to); },
                  .Prepare = ladder.Prepare,
                  .IsOneBlow = ladder.IsOneBlow};
    if (from == ladder.Level) return step;
    // The step does not start where the hero stands, so he is first brought to its lower end.
    step.Prepare = [prepare = ladder.Prepare, reach = ladder.Reach, from] {
        if (prepare) prepare();
        reach(from);
    };
    return step;
}

Purchase NextStep(const std::string& name, const Ladder& ladder, bool isUnlocked) {
    const int levels = std::max(ladder.Top / 10, 1);
    const bool isFull = ladder.Level >= ladder.Top;
    // With a Top of 100 and a Level of 95, the step runs from 90 to 100.
    const int from = std::min(ladder.Level, ladder.Top - levels);
    Purchase step = StepOf(name, ladder, from, from + levels);
    step.Level = ladder.Level;
    step.IsOnSale = isUnlocked && !isFull;
    const int half = ladder.Top / 2;
    // At level 70 of 100 a stat starts from 50 and anything else from 0.
    const int start = ladder.Level <= half ? ladder.Level : step.Said.IsStat ? half : 0;
    step.Whole = std::make_shared<Purchase>(StepOf(name, ladder, start, ladder.Top));
    return step;
}

Purchase StatLine(std::string name, const std::string& key, double value) {
    constexpr int Many = 10;
    const auto lines = [&](int count) {
        const double sum = count * value;
        return Purchase{.Name = name, .Said = Promise::OfStat(key, 0, sum), .Give = [key, sum] {
                            KxEntity::GetHero()->SetAddValueByKey(key, sum);
                            KxEventHandler::CallHeroTotalStatsRefresh();
                        }};
    };
    Purchase line = lines(1);
    line.Whole = std::make_shared<Purchase>(lines(Many));
    return line;
}

}  // namespace game::Purchases
