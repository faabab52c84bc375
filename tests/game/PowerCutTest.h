#pragma once

#include "TempFolder.h"
#include "game/PlayTest.h"

namespace game {

// The running game on real files, for actions that must come through an end of the process:
//   StartGame();
//   ExpectOnce([] { Finger::Tap("btnBuy"); }, [] { return Goods{GetGem(), GetTickets()}; });
class PowerCutTest : public PlayTest {
protected:
    using Goods = std::vector<double>;

    PowerCutTest();
    ~PowerCutTest() override;

    // Saves, and does the action once. Then, for each storage operation and each commit of the
    // service in it, starts the game from the files as they were just before, and checks it. The
    // last start finds the files as they were a second after the action.
    void AtEveryCut(const std::function<void()>& action, const std::function<void()>& check);

    // Each start finds the goods as before the action or as after it, and the last one as after it.
    // With `again`, which is then done after each start, they must always end as after it.
    void ExpectOnce(const std::function<void()>& action, const std::function<Goods()>& goods,
                    const std::function<void()>& again = {});

private:
    static void MoveTo(const std::string& folder);

    TempFolder _device;
    TempFolder _cuts;
};

}  // namespace game
