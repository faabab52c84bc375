#pragma once

#include "engine/dev/Ignored.h"
#include "shell/Screen.h"
#include "tables/live/EventTables.h"

// What the games of the regular events share. The page of a game is the template "Game_" and the
// `event_key`; the host makes it anew for each event.
namespace game {

// A move in the game of one event. It is refused when that event is no longer the running one.
class EventMove : public PlayerAction {
public:
    explicit EventMove(const EventSpecData& event) : _event(&event) {}

    std::string_view Obstacle() const override;

protected:
    const RowList<EventDrawSpecData>& Board() const {
        return KxSpecData::GetEventDrawList(_event->rNo);
    }

    const EventSpecData* _event;
};

// What dots and the stand-in know of a game without its page.
struct EventGame {
    static constexpr char DotPath[] = "btn_event/draw/shot";

    std::string Type;  // the `event_type` of its events
    bool (*CanMove)(const EventSpecData&) = nullptr;
    ForTools<void (*)()> Move{};  // one, with `Finger` on its page, to the end of its animation

    static bool Add(EventGame game);
    static std::string RunningPage();  // "" without an event
};

// Base of a game's page. A move is paid, granted and saved before anything moves; the page only
// plays it, and may be hidden at any time.
class EventGamePage : public Component {
public:
    DESCRIBE(EventGamePage);

    static bool IsAnyPlaying();
    static void TapAndWatch(const char* button);  // for scripts

protected:
    const EventSpecData& OwnEvent() const { return *_event; }
    bool IsPlaying() const { return _isPlaying; }
    bool IsSkipping() const { return _skip && _skip->IsCheck(); }

    // False while another move plays, or if this one is refused, which the player is told.
    bool Begin(PlayerAction& move);
    Tween& Timeline() { return Tween::Start(this).RealTime(); }
    void ShowRewardsNow(double seconds, const std::string& titleKey = "");  // before `Finish`
    void Finish();  // shows the rewards, and lets the next move come

    // Shows the record with nothing in motion: at each showing and after each move.
    virtual void ShowAtRest() = 0;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<RewardData> TakeRewards();

    FIELD(Ref<CheckBox>, _skip, eRule::Optional);
    HANDLER(OnClickSkip, bool isOn);

    const EventSpecData* _event = nullptr;
    std::vector<RewardData> _rewards;
    // Until the rewards are shown, counters do without them and other gifts wait.
    Token _counters, _gifts;
    bool _isPlaying = false;
};

}  // namespace game
