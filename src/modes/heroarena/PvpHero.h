#pragma once

#include <memory>

#include "modes/arenas/Arena.h"
#include "playerdata/UserDataEntity.h"

namespace game {

// The way into the hero arena, and what lasts from one match to the next.
class PvpHero : public Component {
public:
    static PvpHero& Get();  // of this game's scene
    static Arena Rules() { return Arena(eStageType::Pvp); }

    // Null before the first. His copy shares the record, since it is still on the field while the
    // next opponent is found.
    std::shared_ptr<UserDataEntity> Target;
    RankItemData TargetRow;
    int MyBeforeTier = 0;
    bool _autoChallengeNextPVP = false;

    // Finds an opponent, pays and enters. Calls back once, and has told the player why if that is
    // with false.
    void OnClickEnterPVP(std::function<void(bool)> onResult);

    bool SetTarget(const ArenaOpponent& opponent);  // false for a record that cannot be read
    static ArenaOpponent MakeOwnCopy();             // for states and the command `mode`

private:
    void StartPvp(std::function<void(bool)> onResult);
};

}  // namespace game
