#include "game/dev/Shortcuts.h"

#include "engine/base/Numbers.h"
#include "engine/dev/Commands.h"
#include "engine/ui/input/Touches.h"
#include "game/KxGame.h"
#include "game/dev/StandIn.h"
#include "playerdata/common/Search.h"
#include "playerdata/progress/HeroProgress.h"
#include "tables/guide/GuideTables.h"
#include "tables/modes/StageTables.h"

namespace game {

void Shortcuts::SkipTutorials() {
    using enum eTutorialCondition;
    for (const eTutorialCondition condition : {start, mission, level, tutorial}) {
        for (const TutorialDialogueSpecData* line : KxSpecData::GetTutorials(condition)) {
            if (Holds(KxUserData::GetTutorialClearList(), line->dialogue_id)) continue;
            KxUserData::SetTutorialClear(line->dialogue_id);
        }
    }
}

Routine Shortcuts::ReachFight() {
    co_await StandIn::EnterGame();
    SkipTutorials();
    Touches::CountAsTouch();
    while (!KxGame::ins->IsStarted() || KxGame::ins->IsLoadingStage()) co_await NextFrame();
}

static Routine GoToStage(Commands::Words words) {
    const int stage = Truncate<int>(Commands::ToNumber(words[0]));
    co_await Shortcuts::ReachFight();
    if (stage < 1 || stage > KxSpecData::StageCount())
        throw DataError("there is no stage " + words[0]);
    KxUserData::SetBestStage(stage);
    KxGame::ins->SetStageType(eStageType::Stage);
}

static Routine StartBoss(Commands::Words) {
    co_await Shortcuts::ReachFight();
    KxGame::ins->SetStageType(eStageType::StageBoss);
}

[[maybe_unused]] static const bool areKnown =
    Commands::Add("stage N", "goes there as to the best stage, without tutorials", &GoToStage) &&
    Commands::Add("boss", "starts the fight against the stage's boss", &StartBoss);

}  // namespace game
