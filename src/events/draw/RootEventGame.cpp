#include "engine/base/Random.h"
#include "events/draw/BoardDraw.h"
#include "events/games/CellEventGame.h"
#include "events/host/EventCalendar.h"
#include "game/dev/Showcase.h"
#include "shell/widgets/TwoTouchChecker.h"

namespace game {

class RootEventGame : public EventGamePage {
public:
    DESCRIBE(RootEventGame, EventGamePage);

private:
    static constexpr double SecondTapSeconds = 1.5;
    static constexpr double PickSeconds = 1;
    static constexpr double LiftSeconds = 0.6;  // the last of these
    static constexpr int NoSquare = -1;

    FIELD(std::vector<Ref<CellEventGame>>, _cells);
    FIELD(Ref<GameObject>, _goSelectArrow);
    FIELD(Ref<Text>, _txtDrawInfo);
    FIELD(Ref<PriceButton>, _btnDraw);
    FIELD(Ref<Button>, _btnReset);
    FIELD(std::string, _rulesKey);
    FIELD(std::string, _untouchedKey);
    FIELD(int, _rollCnt) = 20;
    FIELD(float, _rollDelay) = 0.1F;

    void ShowAtRest() override {
        const EventSpecData& event = OwnEvent();
        const BoardDraw draw(event);
        const auto& rows = KxSpecData::GetEventDrawList(event.rNo);
        if (rows.size() != _cells.size()) throw DataError("EventDraw: the draw board does not fit");
        const std::vector<int> left = draw.SquaresLeft();
        for (int i = 0; i < std::ssize(_cells); ++i) {
            _cells[i]->Init(*rows[i], std::ranges::count(left, i) == 0);
        }
        Frame(NoSquare);
        _goSelectArrow->SetActive(false);
        _txtDrawInfo->Value = ToLocalizedStringFormat(_rulesKey, event.need_cnt, event.need_cnt_up);
        _btnDraw->Show(draw);
        _btnReset->LooksEnabled = BoardReset(event, _untouchedKey).IsAllowed();
    }

    HANDLER(OnClickRoll) {
        BoardDraw draw(OwnEvent());
        const std::vector<int> left = draw.SquaresLeft();
        if (!Begin(draw)) return;
        Tween& play = Timeline();
        const int hops = IsSkipping() ? 0 : _rollCnt - 1;
        for (int hop = 0; hop < hops; ++hop) {
            const int square = left[Random::Looks().Range(0, static_cast<int>(left.size()))];
            play.At(hop * _rollDelay).Call([this, square] {
                Frame(square);
                Sound::Play("tick");
            });
        }
        GameObject* picked = &_cells[draw.Pick()]->GetGameObject();
        play.At(hops * _rollDelay).Call([this, picked, square = draw.Pick()] {
            Frame(square);
            _goSelectArrow->SetWorldPosition(picked->WorldPosition());
            _goSelectArrow->SetActive(true);
            Celebrate({.Sparks = picked, .Flash = picked, .Pop = picked, .Sound = "chest"});
        });
        play.Wait(PickSeconds - LiftSeconds).Call([cell = _cells[draw.Pick()]] {
            cell->Lift(LiftSeconds);
        });
        play.Wait(LiftSeconds).Call([this, picked] {
            Finish();
            Celebrate({.Sparks = picked, .Pop = picked, .Sound = ""});
        });
    }

    HANDLER(OnClickReset) {
        if (IsPlaying()) return;
        BoardReset reset(OwnEvent(), _untouchedKey);
        if (reset.IsAllowed() && !_secondTap.IsTwoTouch()) {
            return KxUi::ShowAlert(ToLocalizedString("event_reset_desc1"), SecondTapSeconds);
        }
        if (!KxUi::Try(reset)) return;
        ShowAtRest();
        for (const Ref<CellEventGame>& cell : _cells) {
            Celebrate({.Pop = &cell->GetGameObject(), .Sound = ""});
        }
        Sound::Play("merge");
    }

    void Frame(int square) {
        for (int i = 0; i < std::ssize(_cells); ++i) _cells[i]->SetSelected(i == square);
    }

    TwoTouchChecker _secondTap{*this, SecondTapSeconds};
};
COMPONENT(RootEventGame);

static const bool isDrawGame = EventGame::Add(
    {.Type = "draw",
     .CanMove = [](const EventSpecData& event) { return BoardDraw(event).IsAllowed(); },
     .Move = [] { EventGamePage::TapAndWatch("btnDraw"); }});

static void ShowBegunBoard(const char* eventKey) {
    EventCalendar::Visit(eventKey, 60);
    for (int draw = 0; draw < 2; ++draw) EventGamePage::TapAndWatch("btnDraw");
    Finger::Wait(2 * KxUi::RewardSeconds);
    Finger::ClearTheWay();
}

static const bool areDrawBoardsShown =
    Showcase::Add("PopupEvent/quilt", {.Day = 7}, [] { ShowBegunBoard("event_200"); }) &&
    Showcase::Add("PopupEvent/table", {.Day = 7}, [] { ShowBegunBoard("event_600"); }) &&
    Showcase::Measure("event_draw_move_ms", "PopupEvent/quilt",
                      [] { EventGamePage::TapAndWatch("btnDraw"); });

}  // namespace game
