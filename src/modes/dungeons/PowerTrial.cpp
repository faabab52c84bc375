// The command that tells whether the power which a dungeon asks for is honest.

#include <cstdio>

#include "battle/KxEntity.h"
#include "battle/hits/Accuracy.h"
#include "engine/base/Random.h"
#include "engine/dev/Commands.h"
#include "game/KxGame.h"
#include "game/dev/Shortcuts.h"
#include "modes/dungeons/LevelRun.h"
#include "shell/KxUi.h"
#include "stats/HeroPower.h"
#include "stats/Stat.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

constexpr int TrialRuns = 10;

Routine CountWins(eStageType dungeon, int level, std::shared_ptr<int> wins) {
    const Ref<LevelRun> run = &DungeonRun::Of<LevelRun>(dungeon);
    for (int seed = 1; level > 0 && seed <= TrialRuns; ++seed) {
        KxUi::AllClosePopup();
        Random::SetSeed(seed);
        co_await run->Arrange(level);
        KxGame::ins->SetStageType(dungeon);
        while (run->IsUndecided()) co_await NextFrame();
        *wins += run->GetOutcome() == eOutcome::Won;
        while (!run->IsOver() || KxGame::ins->IsLoadingStage()) co_await NextFrame();
    }
}

Routine TryPower(Commands::Words words) {
    const auto dungeon = static_cast<eStageType>(NamesOf<eStageType>().Find(words[0]).value_or(0));
    co_await Shortcuts::ReachFight();
    if (!dynamic_cast<LevelRun*>(CvsInGame::ins->GetGauge(dungeon)))
        throw DataError(words[0] + " is no dungeon with levels");
    if (words.size() > 1) {
        const auto wins = std::make_shared<int>();
        co_await CountWins(dungeon, static_cast<int>(Commands::ToNumber(words[1])), wins);
        std::printf("%d of %d won\n", *wins, TrialRuns);
        co_return;
    }
    const BigInt power = Utils::GetHeroPower();
    const double hit = EffectiveHit(KxEntity::GetHero()->GetStats(), eAttackType::NormalAttack);
    int suited = 0, beyond = 0;
    for (const DungeonRewardSpecData* level : KxSpecData::GetDungeonRewardList(dungeon)) {
        if (level->need_power <= power && level->need_hit <= hit) suited = level->difficulty;
        if (beyond == 0 && level->need_power >= power * 10) beyond = level->difficulty;
    }
    const auto winsThere = std::make_shared<int>(), winsBeyond = std::make_shared<int>();
    co_await CountWins(dungeon, suited, winsThere);
    co_await CountWins(dungeon, beyond, winsBeyond);
    std::printf(
        "%s, power %.3g: level %d suits, %d of %d won; level %d asks ten times the power, %d won\n",
        words[0].c_str(), power.ToDouble(), suited, *winsThere, TrialRuns, beyond, *winsBeyond);
}

const bool hasTrial = Commands::Add(
    "trial MODE [LEVEL]", "ten runs there, or where his power suits and far above", &TryPower);

}  // namespace
}  // namespace game
