#pragma once

#include <memory>

#include "modes/arenas/Arena.h"
#include "playerdata/UserDataEntity.h"

namespace game {

// The opponent who has been found. The device keeps him, for each account, until he is fought.
class PvpTargetData {
public:
    // False for a record that cannot be read; the one in memory then stays.
    bool Load();
    bool Set(const ArenaOpponent& opponent);
    static void Clear();

    std::unique_ptr<UserDataEntity> UserData;  // null before the first; his deck can fight
    RankItemData RankData;

private:
    bool ConvertData(const std::string& saveText, const std::string& arenaJson);
};

// The way into the pet arena, and what lasts from one match to the next.
class PvpPet : public Component {
public:
    static PvpPet& Get();  // of this game's scene
    static Arena Rules() { return Arena(eStageType::PvpPet); }

    PvpTargetData TargetData;
    int MyBeforeTier = 0;
    bool _autoChallengeNextPvpPet = false;

    // Each calls back once, and has told the player why if that is with false.
    void FindPvpTargets(std::function<void(bool)> onResult);
    void StartPvp(std::function<void(bool)> onResult);
};

// For states and the command `mode`: an opponent with such pets as the player has, who gets six
// himself if his deck is empty.
ArenaOpponent MakeSparringPartner();

}  // namespace game
