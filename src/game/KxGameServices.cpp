// What other parts of the game ask of the driver: speed, speech, tutorials and red dots.

#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Random.h"
#include "engine/time/Time.h"
#include "engine/ui/layout/Canvas.h"
#include "game/KxGame.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/store/Loading.h"
#include "shell/KxNoti.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/guide/UISpeech.h"
#include "shell/hud/CvsInGame.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

// Counted down once per real second by UpdateOneSecRealTime.
constexpr int SecondsBetweenNeedHits = 300;

// After a delay by chance, so that players who start together do not all ask at once.
void AskServerForNews(const KxGame& driver) {
    constexpr int AsksServer = 1;
    // The three questions follow one another with 1.5 seconds between them. With a draw of 4 they
    // are asked after 4, 5.5 and 7 seconds.
    Tween::Start(&driver)
        .Wait(Random::Range(0, 10))
        .Call([] { KxNoti::Check(eNoti::CheckPostNoti, AsksServer); })
        .Wait(1.5)
        .Call([] { KxNoti::Check(eNoti::CheckRankPostNoti); })
        .Wait(1.5)
        .Call([] { KxNoti::Check(eNoti::CheckNotice); });
}

}  // namespace

void KxGame::RefreshNoti(bool notProtocol) {
    if (!notProtocol) AskServerForNews(*this);
    // Runs at once and does not wait for the server's answers, which are asked for later.
    KxNoti::CheckAll();
    KxEventHandler::CallEventDrawCurrencyRefresh();
}

float KxGame::GetTimeScale() {
    return KxUserData::GetGameSpeedMode() != 0 ? Utils::GetAddGameSpeed() : 1;
}

void KxGame::SetGameSpeed() {
    if (Time::IsPaused()) return;
    // Mode 1 goes to 0 and every other value to 1. The new mode must be stored first, because
    // GetTimeScale reads it back.
    KxUserData::SetGameSpeedMode(KxUserData::GetGameSpeedMode() == 1 ? 0 : 1);
    Time::SetSpeed(GetTimeScale());
}

void KxGame::ShowSpeech(eSpeechType type, int condition) {
    // Without a speech bubble, or with the canvas of the HUD switched off, the remark is dropped
    // and not kept for later.
    if (!_uiSpeech || !CvsInGame::ins->_cvs->IsEnabled()) return;
    if (type == eSpeechType::game_start && KxUserData::IsNewUser()) return;
    _uiSpeech->ShowSpeech(type, condition);
}

void KxGame::NeedHit() {
    // The counter begins at 0, so the first miss speaks at once and later ones are silent for 300
    // seconds.
    if (_needHitSec > 0) return;
    _needHitSec = SecondsBetweenNeedHits;
    ShowSpeech(eSpeechType::need_hit);
}

void KxGame::TutorialCheck(eTutorialCondition condition, int value) {
    const RowList<TutorialDialogueSpecData>& rows = KxSpecData::GetTutorials(condition);
    // Picks the first row with exactly this value whose dialogue the player has not finished.
    const auto first = std::ranges::find_if(rows, [&](const TutorialDialogueSpecData* row) {
        return row->trigger_value == value &&
               !Holds(KxUserData::GetTutorialClearList(), row->dialogue_id);
    });
    if (first == rows.end() || !TutorialDialogue::ins) return;

    // A copy, since rows refers to the list of the tables and erasing there would lose the other
    // dialogues. What remains are all lines of the chosen dialogue, including those with another
    // trigger value.
    RowList<TutorialDialogueSpecData> lines = rows;
    std::erase_if(lines,
                  [&](const auto* row) { return row->dialogue_id != (*first)->dialogue_id; });
    TutorialDialogue::ins->Init(std::move(lines));
}

}  // namespace game
