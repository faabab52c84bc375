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
    Sound::Play("daggerHit");
    Sound::PlayMusic("bgm1");
    Sound::PauseAll();
    EXPECT_TRUE(Sound::Has("daggerHit") && Sound::Has(Loop));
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
    const int full = Mix_VolumeMusic(-1);
    Sound::SetVolume("Music1", 0.5);
    Sound::PauseAll();
    Sound::PlayMusic("boss1");
    EXPECT_TRUE(Mix_PlayingMusic() && Mix_PausedMusic());
    EXPECT_EQ(Mix_VolumeMusic(-1), full / 2);
}

TEST_F(SoundTest, ATuneFadesOutBeforeTheNextBegins) {
    Open("dummy");
    Sound::PlayMusic("bgm1");
    const int full = Mix_VolumeMusic(-1);
    Sound::PlayMusic("boss1");
    Sound::Advance(0.15);
    Sound::PlayMusic("bgm2");
    EXPECT_NEAR(Mix_VolumeMusic(-1), full / 2, 1);
    Sound::Advance(0.16);
    EXPECT_EQ(Mix_VolumeMusic(-1), full);
    Sound::StopMusic();
    EXPECT_TRUE(Mix_PlayingMusic());
    Sound::Advance(0.31);
    EXPECT_FALSE(Mix_PlayingMusic());
}

}  // namespace
}  // namespace engine
