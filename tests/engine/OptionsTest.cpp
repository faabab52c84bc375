#include "engine/app/Options.h"

#include <set>
#include "EngineTest.h"
#include "engine/base/Text.h"
#include "engine/dev/Commands.h"
#include "engine/time/Clock.h"

namespace engine {
namespace {

using Words = std::vector<const char*>;

TEST(OptionsTest, OnlyPlayAndTimedRunsOpenAWindow) {
    const std::pair<Words, bool> cases[] = {{{}, true},
                                            {{"--for", "2m"}, true},
                                            {{"--for", "2m", "--headless"}, false},
                                            {{"--do", "wait 1s"}, false},
                                            {{"--do", "wait 1s", "--window"}, true},
                                            {{"--shot", "a.png"}, false}};
    for (const auto& [words, hasWindow] : cases) {
        EXPECT_EQ(Options::Parse(words).HasWindow(), hasWindow) << testing::PrintToString(words);
    }
}

TEST(OptionsTest, MistakesAreRefused) {
    for (const Words& words :
         {Words{"--fast"}, Words{"--for"}, Words{"--for", "soon"}, Words{"--data", "--fresh"},
          Words{"--size", "720"}, Words{"--size", "99999x99999"}, Words{"--headless"}}) {
        EXPECT_THROW(Options::Parse(words), DataError) << testing::PrintToString(words);
    }
}

// Every option that the usage names, also those to come.
TEST(OptionsTest, AReleaseKeepsADevelopersOptionsFromThePlayersFiles) {
    const std::set<std::string> harmless{"--lang", "--size",  "--notch",
                                         "--data", "--fresh", "--help"};
    const std::string usage = Options::Usage();
    for (const std::string_view line : Split(usage, '\n')) {
        if (!line.starts_with("  --")) continue;
        const std::string option(line.substr(2, line.find(' ', 2) - 2));
        if (harmless.contains(option)) continue;
        for (const Words& words : {Words{"--data", "mine", option.c_str()},
                                   Words{"--data", "mine", option.c_str(), "1"}}) {
            EXPECT_THROW(Options::Parse(words, false), DataError) << option;
        }
    }
    EXPECT_TRUE(Options::Parse(Words{"--scene", "Demo"}, false).IsKeptFromPlayers);
    EXPECT_FALSE(Options::Parse(Words{"--data", "mine", "--lang", "en"}, false).IsKeptFromPlayers);
    EXPECT_FALSE(
        Options::Parse(Words{"--data", "mine", "--do", "wait 1s"}, true).IsKeptFromPlayers);
}

using CommandsTest = EngineTest;

TEST_F(CommandsTest, AScriptWithAMistakeDoesNothing) {
    Clock::FollowFrames(MakeDateTime(2027, 1, 4));
    Routines::Start(Commands::Run("skip 8h; wait"));
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1U);
    EXPECT_EQ(Clock::UtcNow(), MakeDateTime(2027, 1, 4));

    Routines::Start(Commands::Run("wait 2s; skip 8h"));
    Run(2);
    EXPECT_EQ(Clock::UtcNow(), MakeDateTime(2027, 1, 4, 8, 0, 2));
}

}  // namespace
}  // namespace engine
