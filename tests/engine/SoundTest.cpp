#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

#include "EngineTest.h"

namespace engine {
namespace {

class SoundTest : public EngineTest {
protected:
    static constexpr char Loop[] = "[loop]pet_mushroom_1";

    ~SoundTest() override { Sound::Close(); }

    static void Open(const char* driver) {
        setenv("SDL_AUDIODRIVER", driver, true);
        Sound::Open();
    }
};

TEST_F(SoundTest, WithoutASoundCardNamesAreKnownAndAllIsSilent) {
    Open("none-at-all");
    Sound::Play("hit");
    Sound::PlayMusic("bgm1");
    Sound::PauseAll();
    EXPECT_TRUE(Sound::Has("hit") && Sound::Has(Loop));
    EXPECT_FALSE(Sound::Has("no such sound"));
}

TEST_F(SoundTest, EffectsDoNotPileUpAndFollowTheirGroup) {
    Open("dummy");
    Sound::Play("no such sound");
    for (int i = 0; i < 20; ++i) Sound::Play("rareFind");
    EXPECT_EQ(Mix_Playing(-1), 1);
    Sound::SetVolume("ingame", 0);
    Sound::Play("roll");
    EXPECT_EQ(Mix_Playing(-1), 1);
}

TEST_F(SoundTest, ALoopThatBeganMutedIsHeardWhenTheVolumeReturns) {
    Open("dummy");
    Sound::SetVolume("ingame", 0);
    Sound::Play(Loop);
    Run(1);
    Sound::Play(Loop);
    EXPECT_EQ(Mix_Playing(-1), 1);
}

TEST_F(SoundTest, ATuneKeepsVolumeAndPauseOfTheOneBefore) {
    Open("dummy");
    Sound::PlayMusic("bgm1");
    Sound::SetVolume("Music1", 0.5);
    Sound::PauseAll();
    Sound::PlayMusic("boss1");
    EXPECT_TRUE(Mix_PlayingMusic() && Mix_PausedMusic());
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);
}

}  // namespace
}  // namespace engine
