// In how many ways the hero grows from one visit to the next.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"

namespace game {
namespace {

using Sheet = std::map<eStatSource, std::vector<double>>;

// Those below come and go, whatever he does.
bool IsGrowth(eStatSource source) {
    using enum eStatSource;
    return source != Buff && source != EventBuff && source != Pvp && source != TranscendDungeon;
}

Sheet ReadSheet(const HeroEntity& hero) {
    Sheet sheet;
    for (int place = 0; place < static_cast<int>(eStatSource::Count); ++place) {
        const eStatSource source{place};
        if (!IsGrowth(source)) continue;
        const Stat& stats = hero._heroStats.GetSource(source).GetStat();
        for (int stat = 0; stat < static_cast<int>(eStat::Count); ++stat)
            sheet[source].push_back(stats.Get(eStat{stat}));
    }
    return sheet;
}

struct StepCounter {
    Sheet Last;
    std::vector<double> Steps;

    void Count() {
        const HeroEntity* hero = KxEntity::GetHeroEntity();
        if (!hero) return;
        const Sheet sheet = ReadSheet(*hero);
        if (!Last.empty()) {
            Steps.push_back(static_cast<double>(std::ranges::count_if(
                sheet, [&](const auto& entry) { return Last[entry.first] != entry.second; })));
        }
        Last = sheet;
    }
};

StepCounter stepCounter;

const bool areStepsCounted = [] {
    Visits::CallBegun.Add(
        nullptr, [] { StandIn::CallErrandsDone.Add(nullptr, [] { stepCounter.Count(); }); });
    return Visits::AddToSum("systems_with_a_step",
                            [] { return Visits::Median(stepCounter.Steps); });
}();

}  // namespace
}  // namespace game
