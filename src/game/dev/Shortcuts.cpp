/*
 * Brings a game quickly to a wanted point and offers this as the commands mode, stage and boss.
 * Each command first awaits ReachFight, which signs in, clears the tutorials and waits until the
 * field is running. The stage command also makes the hero strong enough, by training first and by
 * loading the record of a later day when training does not suffice. They all end by asking KxGame
 * or a mode's gauge for the change, and do not wait until the new field has loaded.
 */
#include "game/dev/Shortcuts.h"

#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "engine/base/Numbers.h"
#include "engine/dev/Commands.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Touches.h"
#include "game/GameState.h"
#include "game/KxGame.h"
#include "game/ModeGauge.h"
#include "game/dev/Days.h"
#include "game/dev/StandIn.h"
#include "growth/training/BuyTrainingLevel.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/shop/LimitPackages.h"
#include "shell/CvsLoading.h"
#include "shell/hud/CvsInGame.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/live/ShopTables.h"
#include "tables/modes/StageTables.h"

namespace game {

void Shortcuts::SkipTutorials() {
    using enum eTutorialCondition;
    for (const eTutorialCondition condition : {start, mission, level, tutorial}) {
        for (const TutorialDialogueSpecData* line : KxSpecData::GetTutorials(condition)) {
            // Lines already cleared are skipped, so calling this again adds nothing to the list.
            if (Holds(KxUserData::GetTutorialClearList(), line->dialogue_id)) continue;
            KxUserData::SetTutorialClear(line->dialogue_id);
        }
    }
}

void Shortcuts::SkipOffers() {
    KxUserData::SetKeyValue("day_pack_1_state", -1);
    for (const ShopSpecData& row : KxSpecData::GetShops()) {
        if (!row.product_type.starts_with("limit_")) continue;
        KxUserData::AddDoneLimitPackage(row.product_key);
    }
}

Routine Shortcuts::ReachFight() {
    co_await StandIn::EnterGame();
    SkipTutorials();
    Touches::CountAsTouch();
    // A dialogue that has begun holds the game until it is read.
    while (!KxGame::ins->IsStarted() || KxGame::ins->IsLoadingStage() || Time::IsPaused()) {
        if (GameObject* next = Reach::Find("btnTutorialNext")) Reach::Tap(*next);
        // After a network error the conditions of this loop might never be met, so it ends with
        // the error's text instead of waiting on.
        if (CvsLoading::IsForceError()) throw DataError(CvsLoading::NetworkErrorText());
        co_await NextFrame();
    }
}

Routine Shortcuts::EnsureGame() {
    if (!gameState.HasDriver) co_await ReachFight();
}

// The damage of one normal attack, worked out by the hero's own GetHitInfo without striking
// anybody. It needs a hero on the field.
static BigInt Blow() {
    return KxEntity::GetHero()
        ->GetHitInfo(HitInfo::NormalAttackIdx, eWeaponType::dagger, eAttackType::NormalAttack)
        ._damage;
}

// Raises the open trainings together until one blow does, or all are complete.
static void TrainAgainst(const StageMonsterSpecData& monster) {
    // The flag is cleared at the start of each round and set again only if some training rose. The
    // loop ends when one blow is enough or when a whole round changed nothing.
    for (bool hasGrown = true; std::exchange(hasGrown, false) && Blow() < monster.monster_hp;) {
        for (const TrainingSpecData* row : GetOpenTrainings()) {
            const BuyTrainingLevel step(*row);
            if (step.IsFull() || !step.IsUnlocked()) continue;
            // The step grows with the level, which keeps the number of rounds low: 1 at level 0, 5
            // at level 20, 21 at level 100. It is cut to what is left, so level 100 of 110 gains
            // 10.
            const int levels = std::min(1 + step.Level() / 5, row->max_level - step.Level());
            KxUserData::AddTrainingLevel(row->rNo, levels);
            hasGrown = true;
        }
        // Sent once a round and before the next Blow(), which would otherwise be worked out from
        // the stats before the training.
        KxEventHandler::CallTrainingStatsRefresh();
    }
}

// False when training alone leaves the hero too weak there.
static bool PrepareForStage(int stage) {
    constexpr int BlowsToKill = 4;
    ProfileUserData& profile = KxUserData::Mine().Profile();
    // The stage is written first, because GetStageMonster takes no argument and has to find it in
    // the record.
    profile._stage = profile._bestStage = stage;
    const StageMonsterSpecData& monster = *KxSpecData::GetStageMonster();
    if (stage > 1) TrainAgainst(monster);
    // Training aims at one blow, but four will do: a monster with 1000 hp is accepted from a
    // damage of 250 on.
    return Blow() * BlowsToKill >= monster.monster_hp;
}

static Routine GoToStage(Commands::Words words) {
    const int stage = Truncate<int>(Commands::ToNumber(words[0]));
    co_await Shortcuts::ReachFight();
    if (stage < 1 || stage > KxSpecData::StageCount())
        throw DataError("there is no stage " + words[0]);
    for (const int day : Days::All) {
        // Only days beyond the record's own are tried, so the player is never set back to a
        // younger one.
        if (day <= KxUserData::GetDailyCount()) continue;
        if (PrepareForStage(stage)) break;
        co_await Days::Load(day);
    }
    // Loading a day brings another record, and after the last one the loop ends without preparing
    // it. When the loop broke off early, this only repeats what is already done.
    PrepareForStage(stage);
    KxGame::ins->SetStageType(eStageType::Stage);
}

// A boss enters the field on which the hero stands, so that has to be the stage's.
static Routine ReachStage() {
    co_await Shortcuts::ReachFight();
    if (IsStageMode()) co_return;
    KxGame::ins->ReturnToStage();
    // Waits again, now for the stage's field, since ReturnToStage leaves a load under way.
    co_await Shortcuts::ReachFight();
}

static Routine StartBoss(Commands::Words) {
    co_await ReachStage();
    KxGame::ins->SetStageType(eStageType::StageBoss);
}

static Routine StartMode(Commands::Words words) {
    const auto mode = static_cast<eStageType>(NamesOf<eStageType>().Find(words[0]).value_or(0));
    const int level = words.size() > 1 ? Truncate<int>(Commands::ToNumber(words[1])) : 0;
    co_await Shortcuts::ReachFight();
    if (mode == eStageType::StageBoss) co_await ReachStage();
    ModeGauge* gauge = CvsInGame::ins->GetGauge(mode);
    if (!gauge) throw DataError("there is no mode " + words[0]);
    co_await gauge->Arrange(level);
    // Arrange may have begun the mode itself, which shows as the right type with a load under way.
    // If the mode was already being played, nothing is loading and it is started afresh.
    if (gameState.StageType != mode || !KxGame::ins->IsLoadingStage())
        KxGame::ins->SetStageType(mode);
}

static const bool areKnown =
    Commands::Add("mode NAME [LEVEL]", "starts a battle mode, such as DungeonGold", &StartMode) &&
    Commands::Add("stage N", "goes there, trained for it; far on, as an older player",
                  &GoToStage) &&
    Commands::Add("boss", "starts the fight against the stage's boss", &StartBoss);

}  // namespace game
