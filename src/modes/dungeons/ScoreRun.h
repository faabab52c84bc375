#pragma once

#include "modes/dungeons/DungeonRun.h"

namespace game {

// A dungeon that cannot be lost: its score climbs through the levels until the time is up or the
// hero falls. Its record is the best score, and a run pays the level of the record.
class ScoreRun : public DungeonRun {
public:
    DESCRIBE(ScoreRun, DungeonRun);

    // "Best: Level 12", for the level that belongs to the score.
    static std::string GetBestText(eStageType dungeon, const BigInt& score);

    const DungeonRewardSpecData* GetLevel() const override { return _level; }
    bool AddScore(const BigInt& points);  // true when it has reached a new level

    virtual std::string Describe(const BigInt& /*score*/) const { return ""; }

protected:
    void PayScore();

    void OnOpen() override;
    void OnTimeOut() override { Finish(eOutcome::Won); }
    void OnHeroDeath() override;
    void ShowProgress() override;

private:
    FIELD(Ref<Text>, _txtBest);
    FIELD(Ref<Group>, _imgDiffFx);

    void Celebrate();

    BigInt _score;
    const DungeonRewardSpecData* _level = nullptr;
};

}  // namespace game
