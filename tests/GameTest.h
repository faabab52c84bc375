#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "EngineTest.h"
#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "engine/time/Pending.h"
#include "playerdata/KxUserData.h"

namespace game {

// A new player in a game that has just started, on Monday 2027-01-04 at 09:00 server time: with the
// shipped tables, and with service and preferences in memory. He is loaded but not signed in, so
// nothing is uploaded before `SignInAndLoad`. The scenes "Intro" and "Game" are not loaded.
class GameTest : public EngineTest {
protected:
    GameTest();
    ~GameTest() override;

    // Sets the server's clock: "2027-01-04 09:00:00".
    static void SetNow(std::string_view time);

    // Makes the account if there is none, and loads it as the intro does.
    static bool SignInAndLoad(const std::string& id = "tester");

    // Takes a record from its JSON, in place of the new player's.
    static void LoadPlayer(std::string_view json);

    // Changes or adds rows of the table "Option"; all other rows stay.
    struct Option {
        std::string Key;
        double Value = 0;
        std::string Text{};
    };
    void SetOptions(const std::vector<Option>& options);

    // Runs frames until the answer is there.
    template <class T>
    static T Await(const Pending<T>& answer) {
        for (int frame = 0; frame < MostFramesToWait && !answer.await_ready(); ++frame) Run();
        EXPECT_TRUE(answer.await_ready()) << "no answer came";
        return answer.await_resume();
    }

    // Whether the text of that key was shown since the last question.
    bool WasTold(std::string_view key);

    Lines Alerts;  // all that were shown

private:
    static constexpr int MostFramesToWait = 1000;
    struct : Object {
    } _dots;  // follow the wallet
};

}  // namespace game
