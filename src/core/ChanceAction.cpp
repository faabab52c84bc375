/*
 * Runs upgrades that can fail: one roll picks OnSuccess or OnFailure, and TryChance then tells the
 * player with an alert and a sound.
 */
#include "core/ChanceAction.h"

#include "core/text/Extensions.h"
#include "engine/base/Random.h"
#include "engine/sound/Sound.h"
#include "shell/Alerts.h"

namespace game {

std::string ChanceAction::ChanceText(std::string_view key) const {
    const std::string chance =
        ToLocalizedStringFormat(key, Format("{0:0.##}", std::clamp(Percent(), 0.0, 100.0)));
    // A certain success needs no note on what a failure costs.
    if (Percent() >= 100) return chance;
    return Format("{0}\n<size=20><color=white>{1}", chance,
                  ToLocalizedString("chance_failure_desc"));
}

int ChanceAction::Roll() const { return Random::Range(0, 100); }

void ChanceAction::Do() {
    // At 35 percent the rolls 0 to 34 succeed; 0 percent always fails and 100 always succeeds.
    _hasSucceeded = Roll() < Percent();
    _hasSucceeded ? OnSuccess() : OnFailure();
}

bool KxUi::TryChance(ChanceAction& action) {
    // Read before the run, since the run may change the record that the wording is drawn from.
    const ChanceAction::Words words = action.Wording();
    if (!Try(action)) return false;
    const std::string_view key = action.HasSucceeded() ? words.SuccessKey : words.FailureKey;
    const std::string_view sound = action.HasSucceeded() ? words.SuccessSound : words.FailureSound;
    if (!key.empty()) ShowAlert(ToLocalizedString(key), words.Seconds);
    if (!sound.empty()) Sound::Play(sound);
    return true;
}

}  // namespace game
