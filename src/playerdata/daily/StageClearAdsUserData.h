#pragma once

#include "Prelude.h"

namespace game {

// Gems at milestones of the best stage, for an advert or for having removed the adverts. The
// milestones are the steps, counted from 1.
struct StageClearAdsUserData {
    static constexpr int NoStep = -1;

    SAVED(StageClearAdsUserData);
    FIELD(std::vector<int>, _haveStepList);
    FIELD(std::vector<int>, _missingStepList);  // reached, but not taken

    static int GetStageToStep();  // of our best stage
    static int GetStepToStage(int step);
    static int GetStepToGem(int step);
    int GetTotalMissingGemCount() const;

    // For the record of our own player only: these pay and save.
    void CheckAndShowForStageReward();
    void ReceiveReward(int step);
    void ReceiveAllMissingReward();

    // The oldest step whose offer has not been shown since the game started.
    int PopNoShowStep();

    std::vector<int> _noShowStepQ;
};

}  // namespace game
