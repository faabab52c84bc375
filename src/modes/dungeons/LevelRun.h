#pragma once

#include "modes/dungeons/DungeonRun.h"

namespace game {

// A dungeon whose levels are won one after another. Its record is the number of levels won.
class LevelRun : public DungeonRun {
public:
    DESCRIBE(LevelRun, DungeonRun);

    static int GetLevelsWon(eStageType dungeon);
    // Whether a win there may lead on by itself: it is the newest level, and not the last.
    static bool LeadsOn(eStageType dungeon, int diff);

    int _curDiff = 0;  // from 0

    const DungeonRewardSpecData* GetLevel() const override;
    Routine Arrange(int level) override;

protected:
    void OnOpen() override;
    void Win() override;

private:
    FIELD(std::string, _levelKey) = "diff";
    FIELD(bool, _needsTicket) = true;
    FIELD(Ref<GameObject>, _checkBox);

    bool MayGoOn() const;  // if the player wishes to but cannot, he is told why
};

}  // namespace game
