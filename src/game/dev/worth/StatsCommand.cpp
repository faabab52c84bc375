#include <cstdio>

#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

static Routine PrintStats(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    const std::string part = words.empty() ? "" : words[0];
    for (int i = 0; i < static_cast<int>(eStat::Count); ++i) {
        const std::string_view name = Stat::NameOf(eStat{i});
        const double value = HeroView::GetStats().Get(eStat{i});
        if (value != 0 && Contains(name, part))
            std::printf("%-45s %.10g\n", std::string(name).c_str(), value);
    }
}

static const bool isStatsKnown =
    Commands::Add("stats [PART]", "prints the hero's stats whose names hold this", &PrintStats);

}  // namespace game
