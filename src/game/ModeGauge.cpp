#include "game/ModeGauge.h"

#include "core/text/Extensions.h"
#include "engine/draw/Camera.h"
#include "engine/ui/widgets/Group.h"
#include "game/KxGame.h"
#include "playerdata/store/AutoSave.h"
#include "shell/Alerts.h"
#include "tables/guide/GuideTables.h"

namespace game {

COMPONENT(ModeGauge);

namespace {

using enum eStageType;

constexpr TweenId ExitWindow = "ExitWindow";
constexpr TweenId FadeTween = "CG_GAUGE_TWEEN";
constexpr double SecondsToConfirm = 2;
constexpr double SecondsBeforeSpeech = 1.5;

float CameraSizeOf(eStageType type) {
    if (type == Pvp || type == PvpPet) return 16;
    return type > StageBoss ? 14 : Camera::UsualSize;
}

}  // namespace

int DungeonOfSpeech(eStageType type) {
    if (type == DungeonSkill) return 6;
    if (type < DungeonCrystal || type > DungeonTower) return 0;
    return static_cast<int>(type) - static_cast<int>(StageBoss);
}

void ModeGauge::StartStage() {
    _waitExit = false;
    if (!IsShown() || _stageType == DungeonSkill) return;
    Tween::Start(this).To(Camera::ins, &Camera::Size, CameraSizeOf(_stageType), 0.4);
}

void ModeGauge::ExitStage(bool isForce) {
    Tween::Kill(ExitWindow, this);
    if (!isForce && !_waitExit) {
        KxUi::ShowAlert(
            ToLocalizedString(_stageType == StageBoss ? "boss_exit_desc" : "dungeon_exit_desc"));
        _waitExit = true;
        Tween::After(SecondsToConfirm, this, [this] { _waitExit = false; }).Id(ExitWindow);
        return;
    }
    KxGame::HeroReset();
    KxGame::ins->SetStageType(Stage);
    StopAllRoutines();
    if (std::exchange(_waitExit, false)) {
        CallBackButtonExit();
        KxGame::ins->_autoChallengerNextLevel = false;
    }
}

void ModeGauge::Win() {
    ActAfterRun([type = _stageType] {
        if (type == DungeonCrystal) KxUserData::UpdateCrystalRank();
        if (type == StageBoss) gameState.ShowSpeech(eSpeechType::boss_win, -1);
        if (const int dungeon = DungeonOfSpeech(type)) {
            gameState.ShowSpeech(eSpeechType::dungeon_win, dungeon);
        }
    });
}

// The crystal and the gold dungeon cannot be lost.
void ModeGauge::Fail() {
    ActAfterRun([type = _stageType] {
        if (type == StageBoss) gameState.ShowSpeech(eSpeechType::boss_fail, -1);
        if (const int dungeon = DungeonOfSpeech(type); dungeon > DungeonOfSpeech(DungeonGold)) {
            gameState.ShowSpeech(eSpeechType::dungeon_fail, dungeon);
        }
    });
}

void ModeGauge::ActAfterRun(std::function<void()> action) {
    StopAllRoutines();
    if (IsShown()) Tween::After(SecondsBeforeSpeech, this, std::move(action));
}

void ModeGauge::SetCgActive(bool isActive, double delay) {
    if (!IsShown()) return;
    Group* group = &GetGameObject().GetOrAddComponent<Group>();
    Tween::Kill(FadeTween, this);
    Tween::Start(this).Id(FadeTween).Delay(delay).To(group, &Group::Alpha, isActive ? 1 : 0, 0.25);
}

void ModeGauge::SetActive(bool isActive) {
    if (isActive == IsShown()) return;
    GetGameObject().SetActive(isActive);
    GetGameObject().GetOrAddComponent<Group>().Alpha = 0;
}

}  // namespace game
