#pragma once

#include "game/runs/TimedRun.h"
#include "shell/hud/CvsInGame.h"

namespace game {

struct DungeonRewardSpecData;

const BigInt& GetDungeonRecord(eStageType dungeon);  // 0 for one that was never played

// What the runs of the timed dungeons and the tower share. Their templates begin with
// `dungeon-hud`.
class DungeonRun : public TimedRun {
public:
    DESCRIBE(DungeonRun, TimedRun);

    template <class Run>
    static Run& Of(eStageType dungeon) {
        return *Ref(dynamic_cast<Run*>(CvsInGame::ins->GetGauge(dungeon)));
    }

    // The level that is being played; null when the table has none.
    virtual const DungeonRewardSpecData* GetLevel() const { return nullptr; }
    const StageMonsterSpecData* GetMonster() const;

    void BeginFight();  // the clock, and what the hero's costumes give at the start

protected:
    static constexpr double SecondsToLookAtReward = 2;

    double Duration() const override { return std::trunc(TimedRun::Duration()); }
    void OnOpen() override;
    void OnBegin() override { BeginFight(); }
    void OnTick() override;
    void OnEnd() override;

    FIELD(std::string, _titleKey);

private:
    FIELD(Ref<GameObject>, _goGoal);
    FIELD(Ref<Text>, _txtGoalTime);

    void ShowGoal();
};

}  // namespace game
