#include "game/dev/StandIn.h"

#include "core/enums/StageType.h"
#include "engine/base/Errors.h"
#include "engine/dev/Commands.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/widgets/InputField.h"
#include "game/GameState.h"
#include "growth/training/BuyTrainingLevel.h"
#include "growth/training/PopupTraining.h"
#include "shell/KxUi.h"
#include "shell/guide/GuidHands.h"
#include "shell/guide/UIMission.h"

namespace game {

namespace {

constexpr double SecondsBetweenActs = 0.5;
constexpr double MostSecondsToEnter = 60;
constexpr int MostLevelsInVisit = 40;  // then he looks at the field again

bool Tap(std::string_view name) {
    GameObject* widget = Reach::Find(name);
    return widget && Reach::Tap(*widget);
}

bool SignUp() {
    if (const GameObject* field = Reach::Find("inputName")) {
        field->GetComponent<InputField>()->Value = "Sleepyhead";
        return Tap("btnName");
    }
    return Tap("btnGuestYes") || Tap("btnGuest") || Tap("btnStart");
}

// Something that a person does now and then, not at every glance.
class Habit {
public:
    explicit Habit(double seconds) : _seconds(seconds) {}

    bool IsDue() const { return Time::RealNow() >= _due; }
    void Rest() { _due = Time::RealNow() + _seconds; }
    bool Tap(std::string_view name) {
        if (!IsDue() || !game::Tap(name)) return false;
        Rest();
        return true;
    }

private:
    double _seconds;
    double _due = 0;
};

class Player {
public:
    // The first of these that can be done.
    bool Act() {
        if (Scene::Name() != "Game") return SignUp();
        Touches::CountAsTouch();
        if (gameState.StageType == eStageType::StageBoss) _boss.Rest();  // hunts after a loss
        return Tap("btnTutorialNext") || Tap("OnClickReward") || Tap("btnRewardOk") || Claim() ||
               FollowHand() || _boss.Tap("_goBossBtnOn") || Train() || Close() ||
               _askingTheWay.Tap("btnMission");
    }

private:
    static bool Claim() {
        return UIMission::ins && UIMission::ins->IsComplete() && Tap("btnMission");
    }

    // Where the hand points at something that cannot be done yet, he looks again later.
    bool FollowHand() {
        GameObject* target = _following.IsDue() ? GuidHands::Target() : nullptr;
        if (!target) return false;
        const Button* button = target->GetComponent<Button>();
        if (!button || button->LooksEnabled) return Reach::Tap(*target);
        _following.Rest();
        return false;
    }

    bool Train() {
        const auto* screen = KxUi::GetOpenPopup<PopupTraining>(ePopup::PopupTraining);
        if (!screen)
            return _training.IsDue() && GetCheapestTraining() && _training.Tap("tab_training");
        const CellTraining* cell = screen->FindCell(GetCheapestTraining());
        return cell && ++_levelsInVisit <= MostLevelsInVisit && Reach::Tap(cell->LevelUpButton());
    }

    bool Close() {
        if (KxUi::GetPopupCount() == 0) return false;
        Touches::Back(true);
        Touches::Back(false);
        _training.Rest();
        _levelsInVisit = 0;
        return true;
    }

    Habit _following{10};
    Habit _boss{45};
    Habit _training{15};
    Habit _askingTheWay{20};
    int _levelsInVisit = 0;
};

Routine Start(Commands::Words) { co_await StandIn::EnterGame(); }

Routine PlayFor(Commands::Words words) {
    co_await StandIn::EnterGame();
    co_await StandIn::Play(Commands::ToSeconds(words[0]));
}

const bool areKnown = Commands::Add("start", "signs in and enters the field", &Start) &&
                      Commands::Add("play TIME", "lets the stand-in play", &PlayFor);

}  // namespace

Routine StandIn::Play(double seconds) {
    Player player;
    for (const double end = Time::RealNow() + seconds; Time::RealNow() < end;) {
        co_await RealSeconds(SecondsBetweenActs);
        player.Act();
    }
}

Routine StandIn::EnterGame() {
    const double end = Time::RealNow() + MostSecondsToEnter;
    while (!gameState.IsOfflineInit) {
        if (Time::RealNow() > end)
            throw DataError("the game did not get beyond the scene " + Scene::Name());
        co_await RealSeconds(SecondsBetweenActs);
        if (Scene::Name() != "Game") SignUp();
    }
}

}  // namespace game
