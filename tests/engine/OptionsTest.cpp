#include "engine/app/Options.h"

#include "EngineTest.h"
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

TEST(OptionsTest, AReleaseKnowsOnlyWhatPlayersNeed) {
    EXPECT_EQ(Options::Parse(Words{"--data", "mine", "--lang", "en"}, false).Data, "mine");
    for (const Words& words :
         {Words{"--do", "wait 1s"}, Words{"--headless", "--for", "2m"}, Words{"--check"}}) {
        EXPECT_NO_THROW(Options::Parse(words, true));
        EXPECT_THROW(Options::Parse(words, false), DataError) << testing::PrintToString(words);
    }
    EXPECT_EQ(Options::Usage(false).find("--do"), std::string::npos);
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
