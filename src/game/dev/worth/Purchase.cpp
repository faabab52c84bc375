#include "game/dev/worth/Purchase.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"

namespace game::Purchases {

static auto& Known() {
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

Purchase NextStep(std::string name, const Ladder& ladder, bool isUnlocked) {
    const int levels = std::max(ladder.Top / 10, 1);
    const bool isFull = ladder.Level >= ladder.Top;
    const int from = isFull ? ladder.Top - levels : ladder.Level;
    const int to = std::min(from + levels, ladder.Top);
    Purchase step{.Name = std::move(name),
                  .Said = ladder.Say(from, to),
                  .Give = [reach = ladder.Reach, to] { reach(to); },
                  .Level = ladder.Level,
                  .IsOnSale = isUnlocked && !isFull,
                  .SaidOfAll = ladder.Say(from, ladder.Top),
                  .GiveAll = [reach = ladder.Reach, top = ladder.Top] { reach(top); }};
    if (isFull) step.Prepare = [reach = ladder.Reach, from] { reach(from); };
    return step;
}

Purchase StatLine(std::string name, const std::string& key, double value) {
    return {.Name = std::move(name), .Said = Promise::OfStat(key, 0, value), .Give = [key, value] {
                KxEntity::GetHero()->SetAddValueByKey(key, value);
                KxEventHandler::CallHeroTotalStatsRefresh();
            }};
}

}  // namespace game::Purchases
