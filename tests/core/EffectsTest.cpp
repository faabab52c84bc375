/*
 * Checks the camera shake and the volume of the field, both of which obey the player's settings.
 * One test samples the view while a shake runs, the other changes the open popups and refreshes
 * the sound.
 */
#include "core/scene/Effects.h"

#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "playerdata/KeyValueUserData.h"
#include "shell/Alerts.h"
#include "shell/ePopup.h"
#include "tables/PlayerTablesTest.h"

namespace game {

using EffectsTest = PlayerTablesTest;

TEST_F(EffectsTest, AShakeLeavesTheViewAndTheGamesChancesAsTheyWere) {
    Camera& camera = GameObject::Create("Camera").AddComponent<Camera>();
    const Matrix atRest = camera.ToPixels();
    const std::uint64_t chances = Random::State();
    camera.StartRoutine(Utils::NewEarthQuake(0.25F, 0.25F, 0.35F));
    // The three samples fall at 0.125, 0.375 and 0.625 seconds: before the shake, during it and
    // after it.
    Run(0.125);
    EXPECT_EQ(camera.ToPixels(), atRest);
    Run(0.25);
    EXPECT_NE(camera.ToPixels(), atRest);
    Run(0.25);
    EXPECT_EQ(camera.ToPixels(), atRest);
    EXPECT_EQ(Random::State(), chances);

    KxUserData::GetKeyValue("settings_cam").valueInt = 0;
    camera.StartRoutine(Utils::NewEarthQuake(1, 0, 0.35F));
    Run();
    EXPECT_EQ(camera.ToPixels(), atRest);
}

TEST_F(EffectsTest, TheFieldIsHalfAsLoudBehindAnyPopupButTheSettings) {
    using Popups = std::vector<ePopup>;
    KxUserData::GetKeyValue("settings_sound").valueInt = 55;
    // Half of 55 is 27.5, and the fraction is dropped, which gives 0.27.
    for (const auto& [popups, field] : {std::pair{Popups{ePopup::PopupSettings}, 0.55F},
                                        {{ePopup::PopupSettings, ePopup::PopupMessage}, 0.27F},
                                        {{ePopup::PopupMessage}, 0.27F},
                                        {{}, 0.55F}}) {
        shellState.OpenPopups = popups;
        Utils::RefreshSound();
        EXPECT_FLOAT_EQ(Sound::Volume("ui"), 0.55F);
        EXPECT_FLOAT_EQ(Sound::Volume("ingame"), field);
        EXPECT_FLOAT_EQ(Sound::Volume("hit"), field);
    }
    // The volumes belong to Sound and not to this test, so they are put back to full for whatever
    // runs next.
    KxUserData::GetKeyValue("settings_sound").valueInt = 100;
    Utils::RefreshSound();
}

}  // namespace game
