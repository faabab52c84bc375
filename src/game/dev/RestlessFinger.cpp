// A finger that knows nothing: it taps, holds, drags, types and goes back at random over all that
// is shown, while requests fail and the clock jumps. Whatever it does, nothing may report an error,
// no lock may stay, no balance may fall below 0, and the way back to the fight is open.

#include "backend/BackendFaults.h"
#include "engine/base/ErrorCount.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/tools/ShownFaults.h"
#include "engine/ui/widgets/InputField.h"
#include "game/GameState.h"
#include "game/dev/Finger.h"
#include "game/dev/StandIn.h"
#include "game/dev/gallery/Sandbox.h"
#include "playerdata/Wallet.h"
#include "shell/CvsLoading.h"

namespace game {
namespace {

// Plays in rounds: forty random acts, each followed by a look at the balances, then the way back
// to the fight and a comparison of the stats. Faults are printed as they occur and counted, and
// Play throws at the end if there were any. Since the notes of the last acts go into each report,
// an act must be noted before it is done.
class RestlessFinger {
public:
    void Play(double seconds) {
        // Both tokens are held until Play returns, so errors and frames reach this object during
        // the whole run.
        const Token catching = CatchErrors([this](const std::string& text) { Fail(text); });
        // "Quit" is among what it taps. That ends the game, but not the run.
        const Token driving = Script::Drive([this] {
            Scene::RunFrame(1.0 / Application::FrameRate);
            if (!Application::IsQuitting()) return;
            Application::Reset();
            _hasQuit = true;
        });
        // The time is looked at only between rounds, so a round that has begun is finished even if
        // it goes past the end.
        for (const double end = Time::RealNow() + seconds; Time::RealNow() < end;) {
            for (int act = 0; act < ActsBetweenReturns; ++act) {
                Guard([this] { Act(); });
                CheckBalances();
            }
            // A failed act does not stop the round, but without a way back to the fight the next
            // round has nothing to start from.
            if (!Guard([this] { ReturnToFight(); })) break;
            StandIn::CompareStats();
        }
        if (_faults > 0) throw DataError(Format("the restless finger found {0} faults", _faults));
    }

private:
    static constexpr int ActsBetweenReturns = 40;
    static constexpr std::size_t ActsTold = 8;
    static constexpr int MostStarts = 5;  // until the last failing request is through

    void Act() {
        if (MustStartAnew()) ReturnToFight();
        Finger::Settle();
        const std::vector<GameObject*> widgets = Reach::All();
        // Out of 100: 0 to 3 disturbs, 4 to 11 goes back, 12 to 19 drags, 20 to 27 holds, and the
        // rest taps. An input field is typed into instead of the last three.
        const int chance = _chances.Range(0, 100);
        if (chance < 4) return Disturb();
        if (chance < 12 || widgets.empty()) {
            Note("back");
            return Finger::Back();
        }
        GameObject& widget = *widgets[_chances.Range(0, static_cast<int>(widgets.size()))];
        // Taken before the touch, which may destroy the widget.
        const std::string path = ShownFaults::PathOf(widget);
        if (widget.GetComponent<InputField>()) {
            Note("type into " + path);
            Type(widget);
        } else if (chance < 20) {
            Note("drag " + path);
            Drag(widget);
        } else if (chance < 28) {
            Note("hold " + path);
            Hold(widget);
        } else {
            Note("tap " + path);
            Reach::Tap(widget);
        }
        Finger::Wait(_chances.Range(0.0F, 1.2F));
    }

    void Hold(GameObject& widget) {
        // Frames run during the wait and may destroy the widget, so it is released only if the
        // reference still holds.
        const Ref<GameObject> held = &widget;
        Reach::Press(widget);
        Finger::Wait(_chances.Range(0.1F, 3.0F));
        if (held) Reach::Release(*held);
    }

    void Drag(GameObject& widget) {
        // The start of the swipe comes from the widget's matrix, so the layout must be up to date
        // first.
        Canvas::LayOutAll();
        Finger::Swipe(Screen::ToPixels() * widget.WorldMatrix() * Vector2(),
                      {_chances.Range(-60.0F, 60.0F), _chances.Range(-60.0F, 60.0F)});
    }

    void Type(GameObject& widget) {
        constexpr const char* Texts[] = {"",    "7",          "-1",      "99999999999",
                                         "Ann", "<b>{0}</b>", "밥 먹자", "'; DROP TABLE users; --"};
        Reach::Tap(widget);
        Touches::Text(Texts[_chances.Range(0, static_cast<int>(std::size(Texts)))]);
        // Lets the game take in the text for a frame before Enter may follow.
        Script::RunFrame();
        if (_chances.Range(0, 2) == 0) Touches::Key(eKey::Enter);
    }

    // What the world outside does to a game.
    void Disturb() {
        constexpr eFailure Failures[] = {eFailure::Client, eFailure::Server,
                                         eFailure::TooManyRequests, eFailure::Other};
        const int request = _chances.Range(1, 5);
        BackendFaults::Clear();  // two in a row would keep him waiting too long
        // Six equal chances, 0 to 5; the default takes the 5.
        switch (_chances.Range(0, 6)) {
            case 0:
                Note("lose an answer");
                return BackendFaults::LoseAnswer(request);
            case 1:
                Note("delay an answer");
                return BackendFaults::Delay(request, _chances.Range(1.0F, 8.0F));
            case 2:
                Note("take the network away");
                // Stays away through the acts that follow, until ReturnToFight brings the network
                // back.
                return Device::SetNetworkReachable(false);
            case 3:
                Note("put the device away");
                return Finger::Sleep(_chances.Range(1.0F, 100'000.0F));
            case 4:
                Note("set the clock back");
                return Clock::Skip(-_chances.Range(1.0F, 10'000.0F));
            default:
                Note("refuse a request");
                const int kind = _chances.Range(0, static_cast<int>(std::size(Failures)));
                return BackendFaults::Fail(request, Failures[kind]);
        }
    }

    // Runs after each act, so a balance that stays below 0 is reported and counted again every
    // time.
    void CheckBalances() {
        for (const EnumNames::Member& kind : NamesOf<eItemType>().Members()) {
            const eItemType item{kind.Value};
            if (!Wallet::IsCounted(item) || Wallet::Count(item) >= 0) continue;
            Fail(Format("he has {0} of {1}", Wallet::Count(item), kind.Name));
        }
    }

    // Some failures leave the player nothing but to quit.
    bool MustStartAnew() const { return _hasQuit || CvsLoading::IsForceError(); }

    // Tries up to six times, the first and five more. A DataError is forgiven only if the game
    // must start anew or stands on its title; any other goes to Play, which then ends the rounds.
    // The network comes back first, since an earlier act may have taken it away.
    void ReturnToFight() {
        Note("return to the fight");
        Device::SetNetworkReachable(true);
        for (int starts = 0;; ++starts) {
            if (MustStartAnew()) Sandbox::Restart();
            // Cleared after the restart and before the attempt, so a quit during the attempt is
            // noticed in the catch.
            _hasQuit = false;
            try {
                return StandIn::ReturnToField();
            } catch (const DataError&) {
                const bool isOnTitle = !gameState.HasDriver;  // a failed upload leads there
                if (!(MustStartAnew() || isOnTitle) || starts == MostStarts) throw;
            }
        }
    }

    // Keeps the last eight acts, oldest first, by dropping the front one when full.
    void Note(std::string act) {
        if (_acts.size() == ActsTold) _acts.erase(_acts.begin());
        _acts.push_back(std::move(act));
    }

    // Prints at once and lets the run go on, so one run can show several faults. It also lists
    // what is in reach at that moment, which may already differ from what the last act touched.
    void Fail(const std::string& problem) {
        ++_faults;
        std::string text = Format("{0}, after", problem);
        for (const std::string& act : _acts) text += "\n  " + act;
        text += "\nin reach:";
        for (const GameObject* widget : Reach::All()) text += ' ' + ShownFaults::PathOf(*widget);
        std::fprintf(stderr, "fault: %s\n", text.c_str());
    }

    Generator _chances{Random::State()};
    std::vector<std::string> _acts;
    int _faults = 0;
    // Set by the frame driver in Play and cleared by ReturnToFight. It remembers the quit, because
    // Application::Reset is called in the same frame.
    bool _hasQuit = false;
};

// The game must be entered before the first act, so the time given counts from there.
void PlayRestlessly(const Commands::Words& words) {
    Script::Await(StandIn::EnterGame());
    RestlessFinger().Play(Commands::ToSeconds(words[0]));
}

const bool isRestlessKnown =
    Commands::Add("restless TIME", "taps at random while requests fail and the clock jumps",
                  &Script::Command<&PlayRestlessly>);

}  // namespace
}  // namespace game
