// How the driver switches between battle modes, and the maps that it keeps for them.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/paths/WendixPathfinder.h"
#include "battle/view/Follower.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "engine/base/Random.h"
#include "engine/base/Token.h"
#include "engine/device/Application.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/sound/Sound.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/ModeGauge.h"
#include "game/looks/Transitioner.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Alerts.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/hud/CvsInGame.h"
#include "skills/HeroSkillEntity.h"
#include "tables/guide/GuideTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using enum eStageType;

// The two ids name the pending steps of an opening, so that StartStage can cancel them when
// another mode takes over.
constexpr TweenId HeroOpening = "HERO_OPENING";
constexpr TweenId ModeStart = "HERO_OPENING_2";
constexpr std::size_t MostCachedMaps = 6;
constexpr int StageTunes = 8;
constexpr int BossTunes = 6;

// The boss fights on the map of the stage, which is why his start needs neither fade nor swap.
bool IsOnStageMap(eStageType type) { return type == Stage || type == StageBoss; }

HeroEntity& Hero() { return *Ref(KxEntity::GetHeroEntity()); }

void PlayMusicOf(eStageType type) {
    // The setting is a percentage: 70 becomes a volume of 0.7, and without a saved setting it is
    // full.
    Sound::SetVolume("Music1", KxUserData::GetKeyValue("settings_bgm", 100).valueInt * 0.01F);
    // The upper end of the range is excluded, hence the 1 added: a stage draws from bgm1 to bgm8,
    // all other modes from boss1 to boss6.
    const int tune = Random::Looks().Range(1, (type == Stage ? StageTunes : BossTunes) + 1);
    Sound::PlayMusic((type == Stage ? "bgm" : "boss") + ToText(tune));
}

// Whoever still fades away would haunt the next map, as would blows, numbers and drops.
void ClearField() {
    const GameObject& pool = KxMonsterPool::instance->GetGameObject();
    for (Entity* actor : pool.GetComponentsInChildren<Entity>()) {
        if (actor->IsDeath() && actor->GetGameObject().IsActiveSelf()) actor->DeathEnd();
    }
    Pooled::ReturnAllBelow(KxObjectPool::instance->GetGameObject());
}

}  // namespace

void KxGame::SetStageType(eStageType type) {
    // A stage or boss asked for during a switch is dropped here. ReturnToStage goes around this
    // test, so its request waits its turn.
    if (IsOnStageMap(type) && _isLoadingStage) return;
    StartRoutine(WaitStage(type));
}

void KxGame::ReturnToStage() { StartRoutine(WaitStage(Stage)); }

Routine KxGame::WaitStage(eStageType type) {
    if (_isLoadingStage) {
        // Listed while it waits, so that IsOnOrComes already answers yes for it. One entry is
        // added per request and one is taken out, which keeps a second request for the same mode
        // in the list.
        gameState.ComingModes.push_back(type);
        const ModeGauge* gauge = CvsInGame::ins->GetGauge(type);
        // The buttons go as soon as the mode is asked for, so the player cannot use them during
        // the wait.
        if (gauge && gauge->_hidesButtons) CvsInGame::ins->HidUI(true);
        while (_isLoadingStage) co_await EndOfFrame();
        gameState.ComingModes.erase(std::ranges::find(gameState.ComingModes, type));
    }
    StartStage(type);
}

void KxGame::StartStage(eStageType type) {
    // The opening of the previous mode may still be pending. Left alive, it would show the hero
    // and call StartMode for a mode that is no longer on.
    Tween::Kill(HeroOpening, this);
    Tween::Kill(ModeStart, this);
    _isLoadingStage = true;
    // The old map stops before the mode changes.
    if (_curMap) _curMap->Stop();
    gameState.StageType = type;
    const ModeGauge* gauge = CvsInGame::ins->GetGauge(type);
    CvsInGame::ins->HidUI(gauge && gauge->_hidesButtons);
    CvsInGame::ins->BackBottomRootHidUI(gauge && gauge->_hidesShade);
    PlayMusicOf(type);
    type == StageBoss ? StartBossInPlace() : FadeToMode(type);
}

// The boss lets the field move again when his entrance is over.
void KxGame::StartBossInPlace() {
    // Reads the flag and clears it in one step, so the skip holds for a single stage. After a skip
    // the pet is still hidden from SwapMap, and StartMode, which would show it, was cancelled.
    std::exchange(_isStageSkip, false) ? Hero().SetHidePet(false)
                                       : Hero().SetAnimation(eState::Idle);
    Hero().SetHideHpBar(false);  // a skipped stage comes here in the middle of his entrance
    SetEntityAllStop(true);
    Hero().GetSkillEntity()->AllSkillCoolReset();
    HeroReset();
    KxEventHandler::CallStageChange(StageBoss);
    Hero().SetUpdateLock(false);
    KxEntity::ins->RemoveAllDagger();
    Tween::After(0.1, this, [] { KxEntity::ins->EnemyAllKill(); });
    // Nothing is loaded here, so the switch is over within the same call.
    _isLoadingStage = false;
}

// The tween only begins here. The lines after it run at once, while the screen still darkens, and
// SwapMap follows half a second later when it is black.
void KxGame::FadeToMode(eStageType type) {
    _sprFade->GetGameObject().SetActive(true);
    Tween::Start(this).To(_sprFade, &Fade::Alpha, 1, 0.5).Call([=, this] { SwapMap(type); });
    Hero().GetSkillEntity()->AllSkillCoolReset();
    SetEntityAllStop(true);
    KxEventHandler::CallStageChange(type);
    KxEventHandler::CallChangePreset();
    Hero().GetSkillEntity()->MakeSkillsReady();  // the mode may bring skills of its own
    // Holds the hero until StartMode releases him.
    Hero().SetUpdateLock(true);
    KxEntity::ins->EnemyAllKill();
    Hero().SetAnimation(eState::Idle);
    HeroReset();
}

void KxGame::SwapMap(eStageType type) {
    KxEntity::ins->RemoveAllDagger();
    // Repeated, because half a second has passed since FadeToMode did the same.
    KxEntity::ins->EnemyAllKill();
    ClearField();
    if (_curMap) _curMap->CloseMap();
    Follower::Instance->EndBossCam();
    _curMap = GetMap(type);
    if (!_curMap) {
        ReportError("the scene has no map for the mode " + std::string(ToName(type)));
        // A mode without a map falls back to the stage. The test keeps a missing stage map from
        // restarting itself without end.
        if (type != Stage) StartStage(Stage);
        return;
    }
    _curMap->OpenMap();
    // The hero is placed on the opened map first, since the camera then takes over his position.
    Hero().SetPosition(_curMap->GetHeroPos());
    Hero().SetHideCharacter(true);
    Hero().SetHideShadow(true);
    Hero().SetHidePet(true);
    Follower::Instance->SetPosition(Hero().GetPosition());
    Camera::ins->Background = _curMap->_camColor;
    // The path finder reads the obstacles of the new map, so this must follow OpenMap.
    WendixPathfinder::ins->CalculateColliders();

    _sprFade->GetGameObject().SetActive(false);
    _sprFade->Alpha = 0;
    // The hero appears 0.3 seconds after the swap and StartMode follows one second later, so the
    // fight begins about 1.3 seconds after the fade is lifted.
    Tween::After(0.3, this, [=, this] { OpenWithHero(type); }).Id(HeroOpening);
    ShowTransitioner();
}

void KxGame::OpenWithHero(eStageType type) {
    Hero().SetHideCharacter(false);
    Hero().SetHideShadow(false);
    Hero().SetHideHpBar(true);
    Hero().SetAnimation(eState::HeroOpening, true);  // the field still stands
    // Comes before the step below is due: the boss starts at 0.3 seconds, and StartStage cancels
    // the StartMode that waits for 1.
    if (_isStageSkip) Tween::After(0.3, this, [this] { StartStage(StageBoss); });
    Tween::After(1, this, [=, this] { StartMode(type); }).Id(ModeStart);
}

// Who left while Nodkin was speaking hears him out: the newest dialogue that is not read to its end
// begins anew, only one at each start.
static void ResumeTutorial(KxGame& game) {
    using enum eTutorialCondition;
    const auto isDue = [] { return !TutorialDialogue::ins->IsSpeaking(); };
    // Goes from the mission passed last down to the first: at mission level 5 it tries 4, 3, 2 and
    // 1. TutorialCheck ignores dialogues already read, and the loop ends once one is speaking.
    for (int passed = KxUserData::GetMission()._missionLv - 1; passed > 0 && isDue(); --passed) {
        const GuideMissionSpecData* row = KxSpecData::GetMission(passed);
        if (row) game.TutorialCheck(mission, row->rNo);
    }
    for (const TutorialDialogueSpecData* row : KxSpecData::GetTutorials(level)) {
        // Levels the hero has already passed count too, not just his present one.
        if (isDue() && row->trigger_value <= KxUserData::GetHeroLevel())
            game.TutorialCheck(level, row->trigger_value);
    }
}

void KxGame::StartMode(eStageType type) {
    // Clears the flag when the function is left, also by an exception; otherwise waiting modes
    // would wait forever. Until then the switch counts as under way, so a stage asked for by a
    // step below is dropped.
    const Token loading([this] { _isLoadingStage = false; });
    Hero().SetHidePet(false);
    Hero().SetHideHpBar(false);
    Hero().SetAnimation(eState::Idle);
    // True for the first mode of this driver only; the greeting and the resumed tutorial depend on
    // it.
    const bool isFirst = !std::exchange(_firstStart, true);
    if (isFirst) ShowSpeech(eSpeechType::game_start);
    ModeGauge* gauge = CvsInGame::ins->GetGauge(type);
    // A mode whose gauge starts frozen keeps the field still for now.
    if (!gauge || !gauge->_startsFrozen) SetEntityAllStop(false);
    Hero().SetUpdateLock(false);
    _curMap->StartStage();
    if (gauge) gauge->StartStage();
    if (gauge && gauge->_speech > 0) ShowSpeech(eSpeechType::dungeon_enter, gauge->_speech);
    TutorialCheck(eTutorialCondition::start, 0);
    if (isFirst && TutorialDialogue::ins) ResumeTutorial(*this);
}

void KxGame::ShowTransitioner() {
    if (shellState.IsSafeMode || Application::IsHeadless) return;
    // The size is the excluded upper end, so every index drawn is valid as long as the list is not
    // empty.
    const int choice = Random::Looks().Range(0, static_cast<int>(_transitioner.size()));
    _transitioner[choice].Create<Transitioner>().Reveal();
}

// Maps are kept and found again by the name of their object, which must equal the template's name.
// A new one is created only if a template of that name exists.
Map* KxGame::GetMap(eStageType type) {
    const std::string name = Map::NameOf(type);
    for (const Ref<Map>& map : _mapList) {
        if (map->GetGameObject().Name == name) return map.Get();
    }
    if (!Templates::Has(name)) return nullptr;
    // Makes room before the new map is added: with six kept and one of them open, five are
    // destroyed and the list then holds two.
    if (_mapList.size() >= MostCachedMaps) ClearMaps();
    Map& map = TemplateName{name}.Create<Map>(nullptr, false);
    _mapList.push_back(&map);
    return &map;
}

// Spares the map that is open.
void KxGame::ClearMaps() {
    std::erase_if(_mapList, [](const Ref<Map>& map) {
        GameObject& object = map->GetGameObject();
        if (object.IsActiveSelf()) return false;
        // Pooled objects go back first, or they would be destroyed together with the map they hang
        // on.
        Pooled::ReturnAllBelow(object);
        object.Destroy();
        return true;
    });
}

void KxGame::HeroReset() { Hero().Init(); }

void KxGame::StageLevelUp() {
    KxUserData::AddStage(1);
    // Saved at once, without waiting for the timer, so a stage gained is not lost if the game
    // closes.
    KxUserData::SaveData();
}

}  // namespace game
