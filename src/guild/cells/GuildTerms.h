#pragma once

#include "shell/Screen.h"

namespace game {

// `guild-terms`: who may join a guild, and how. The form of a new guild and the master's editor
// have it.
class GuildTerms : public Component {
public:
    DESCRIBE(GuildTerms);

    void Show(bool isJoinImmediate, int joinLevel);
    bool IsJoinImmediate() const { return _isJoinImmediate; }
    int JoinLevel() const;  // of the hero; 0 is none

private:
    FIELD(Ref<Text>, _txtJoinSelect);
    FIELD(Ref<Stepper>, _levelSteps);
    HANDLER(OnClickJoinCondition) { ShowMode(!_isJoinImmediate); }

    void ShowMode(bool isJoinImmediate);

    bool _isJoinImmediate = true;
};

}  // namespace game
