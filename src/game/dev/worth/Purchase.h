#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "game/dev/worth/Promise.h"
#include "game/dev/worth/Yields.h"

namespace game {

// Something that our player can buy. Its functions run in a copy of the game, so they need not put
// anything back.
struct Purchase {
    std::string Name;
    Promise Said;
    std::function<void()> Give;
    std::function<void()> Prepare{};  // what he has to have before, if he has not
    std::string Start{};              // names what that leaves, where several things begin alike
    int Level = 0;                    // that he owns
    bool IsOnSale = true;             // to him, now
    bool IsOneBlow = false;           // it speaks of a kind of blow that its text does not name
    // In place of the hero's yields, for what changes none of them. It is asked with some luck.
    std::function<Yields(int seed)> Show{};

    // Many of them, or all levels, for what rounding or the chances of a fight hide in a step.
    std::shared_ptr<const Purchase> Whole{};
};

// The things of one kind, read from their table, so that new rows are found by themselves:
//   static const bool areSold = Purchases::Add("training", &ListTrainings);
namespace Purchases {

using List = std::vector<Purchase> (*)();
bool Add(std::string family, List list);

struct Family {
    std::string Name;
    List All;
};
const std::vector<Family>& Families();

// What has levels. He buys a tenth of them at once, since some formulas count whole percents only.
// Of what is nearly full, the last ones are measured.
struct Ladder {
    int Level;
    int Top;
    std::function<void(int level)> Reach;
    std::function<Promise(int from, int to)> Say;
    std::function<void()> Prepare{};
    bool IsOneBlow = false;
};
Purchase NextStep(const std::string& name, const Ladder& ladder, bool isUnlocked = true);

// The members of an enumeration, but not its "none".
template <class Enum>
std::vector<Enum> AllOf() {
    std::vector<Enum> all;
    for (const engine::EnumNames::Member& member : engine::NamesOf<Enum>().Members()) {
        if (member.Value >= 0 && member.Name != "none") all.push_back(Enum{member.Value});
    }
    return all;
}

// A line that adds so much to a stat of the hero.
Purchase StatLine(std::string name, const std::string& key, double value);

}  // namespace Purchases
}  // namespace game
