/*
 * Works out a villager's strength, habits, visits and wins from the seed, his number and the day.
 * Nothing is stored: each question starts a generator of its own through Chances, so the order of
 * questions does not change the answers.
 */
#include "villagers/Villager.h"

#include "backend/service/Rankings.h"
#include "engine/base/DateTime.h"

namespace game::villagers {

static constexpr float Weakest = 0.4F, Strongest = 1.5F;
static constexpr int MatchCounts[] = {0, 1, 2, 3, 4, 5, 6, 7};
static constexpr int VisitPercent = 85;
// From 06:00 to midnight, when no ranking is being settled.
static constexpr int FirstVisitMinute = 60, EndOfVisits = 19 * 60;

std::int64_t DayOf(Moment moment) {
    // Rounded down, so a moment before day 0 falls on day -1 and not on 0.
    return std::chrono::floor<std::chrono::days>(moment - service::StartOf(0)).count();
}

Moment ToMoment(const std::string& date) {
    return engine::ParseAnyDateTime(date).value_or(engine::DateTime());
}

Villager::Villager(std::uint64_t seed, int number) : Seed(seed), Number(number) {
    // The order of the draws from this generator is part of a stored village: place first, then
    // visit time.
    Generator nature = Chances(eChance::Nature);
    // Spread evenly, so that no village is harder than another.
    const float place = (static_cast<float>(number) + nature.Range(0.0F, 1.0F)) / VillagerCount;
    // Number 120 with a draw of 0.5 has a place of about 0.502, and so a strength of about 0.95.
    Strength = Weakest + (Strongest - Weakest) * place;
    MatchesADay = MatchCounts[number % std::size(MatchCounts)];
    VisitTime = std::chrono::minutes(nature.Range(FirstVisitMinute, EndOfVisits));
}

Generator Villager::Chances(eChance purpose, std::int64_t day) const {
    std::uint64_t mixed = Seed;
    // The state is stirred before each part is mixed in, so that swapped parts, such as number 2
    // on day 3 and number 3 on day 2, do not cancel out.
    for (const std::int64_t part : {std::int64_t{Number}, static_cast<std::int64_t>(purpose), day})
        mixed = Generator(mixed).Next() ^ static_cast<std::uint64_t>(part);
    return Generator(Generator(mixed).Next());
}

std::optional<Moment> Villager::VisitOn(std::int64_t day) const {
    if (Chances(eChance::Visit, day).Range(0, 100) >= VisitPercent) return std::nullopt;
    return service::StartOf(0) + std::chrono::days(day) + VisitTime;
}

std::vector<Moment> Villager::Visits(Moment from, Moment to) const {
    std::vector<Moment> visits;
    for (std::int64_t day = DayOf(from); day <= DayOf(to); ++day) {
        const std::optional<Moment> visit = VisitOn(day);
        // Whole days are searched, so visits outside the span on its first and last day are
        // dropped here.
        if (visit && from <= *visit && *visit < to) visits.push_back(*visit);
    }
    return visits;
}

int Villager::WinsOn(eChance arena, std::int64_t day) const {
    // From 0.2 for the weakest to about 0.8 for the strongest; strength 1 wins 53 percent.
    const double chance = 0.2 + 0.55 * (Strength - Weakest);
    Generator matches = Chances(arena, day);
    int wins = 0;
    for (int i = 0; i < MatchesADay; ++i) wins += matches.Range(0.0F, 1.0F) < chance;
    return wins;
}

}  // namespace game::villagers
