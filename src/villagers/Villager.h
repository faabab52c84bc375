#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/service/Call.h"
#include "engine/base/Random.h"

namespace game::villagers {

using engine::Generator;
using engine::JsonValue;
using service::Call;
using service::Moment;

constexpr int VillagerCount = 240;

// Server days begin at 05:00, so seven of them make a week of the rankings.
std::int64_t DayOf(Moment moment);

Moment ToMoment(const std::string& date);  // any form of a date, such as an in-date

// What chances are drawn for. Stored villages rely on these numbers: add at the end.
enum class eChance {
    Nature,
    Name,
    Visit,
    HeroMatches,
    PetMatches,
    Weapon,
    Costumes,
    Title,
    Pets,
    Guilds,
    Approval,
    Newcomers,
    Lines,
    Wings,
    ArenaSkills
};

// All about him follows from the village's seed and his number, however often it is asked.
struct Villager {
    Villager(std::uint64_t seed, int number);

    Generator Chances(eChance purpose, std::int64_t day = 0) const;
    std::optional<Moment> VisitOn(std::int64_t day) const;  // none when he stays away
    // Those from `from` on and before `to`, in their order.
    std::vector<Moment> Visits(Moment from, Moment to) const;
    int WinsOn(eChance arena, std::int64_t day) const;

    std::uint64_t Seed;
    int Number;
    double Strength;                 // 1 is the player's
    int MatchesADay;                 // in each arena
    std::chrono::minutes VisitTime;  // after the day has begun

    std::string Account;
    std::string ScoreRow;  // the in-date of the row through which scores are pushed
};

template <class List>
void Shuffle(List& list, Generator chances) {
    for (int count = static_cast<int>(list.size()); count > 1; --count)
        std::swap(list[count - 1], list[chances.Range(0, count)]);
}

}  // namespace game::villagers
