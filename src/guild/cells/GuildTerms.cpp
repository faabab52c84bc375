/*
 * Translates between the steps of the stepper and hero levels, and shows both terms of joining.
 * The wording and the colour come from a temporary GuildInfo filled with the value in question.
 */
#include "guild/cells/GuildTerms.h"

#include "guild/client/GuildInfo.h"

namespace game {

COMPONENT(GuildTerms);

static constexpr int LevelStep = 500;

// The last step is cut to the maximum: if that is 1200, steps 0 to 3 give 0, 500, 1000 and 1200.
static int LevelAt(int step) {
    return std::min(step * LevelStep, KxSpecData::GetOptionInt("guild_condition_max_hero_level"));
}

void GuildTerms::Show(bool isJoinImmediate, int joinLevel) {
    const int top = KxSpecData::GetOptionInt("guild_condition_max_hero_level");
    // Rounds up, so that a maximum between two steps gets a step of its own: (1200 + 499) / 500 is
    // 3.
    const auto stepsTo = [](int level) { return (level + LevelStep - 1) / LevelStep; };
    _levelSteps->Wording = [](int step) {
        GuildInfo guild;
        guild._joinConditionLevel = LevelAt(step);
        return guild.GetJoinConditionLevelToString();
    };
    _levelSteps->SetRange(0, stepsTo(top));
    _levelSteps->SetValue(stepsTo(joinLevel));
    ShowMode(isJoinImmediate);
}

int GuildTerms::JoinLevel() const { return LevelAt(_levelSteps->Value()); }

void GuildTerms::ShowMode(bool isJoinImmediate) {
    GuildInfo guild;
    guild._immediateRegistration = _isJoinImmediate = isJoinImmediate;
    _txtJoinSelect->Value = guild.GetImmediateToString();
    _txtJoinSelect->Tint = guild.GetImmediateColor();
}

}  // namespace game
