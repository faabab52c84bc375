#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "events/dice/DiceRoll.h"
#include "events/games/CellEventGame.h"
#include "events/host/EventCalendar.h"
#include "game/dev/Showcase.h"
#include "growth/wings/WingedHero.h"

namespace game {

class RootEventBoardGame : public EventGamePage {
public:
    DESCRIBE(RootEventBoardGame, EventGamePage);

private:
    struct Pace {
        double Step, Hop;  // from one step to the next, and of that in the air
    };
    static constexpr Pace Strolling{0.1555, 0.15}, Hurrying{0.0555, 0.05};
    static constexpr double ResultSeconds = 0.5;
    static constexpr int FirstSquareLeftwards = 5, LastSquareLeftwards = 13;

    FIELD(std::vector<Ref<CellEventGame>>, _cells);
    FIELD(std::vector<Ref<Image>>, _imgDice);
    FIELD(Ref<GameObject>, _tsSelect);
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<GameObject>, _goDiceResult);
    FIELD(Ref<GameObject>, _goDoubleFx);
    FIELD(Ref<Text>, _txtDiceCnt);
    FIELD(Ref<Text>, _txtDrawInfo);
    FIELD(Ref<PriceButton>, _btnRoll);

    void OnEnable() override {
        _hero->ShowPreset();
        EventGamePage::OnEnable();
    }

    void ShowAtRest() override {
        const EventSpecData& event = OwnEvent();
        const DiceRoll roll(event);
        const auto& rows = KxSpecData::GetEventDrawList(event.rNo);
        if (rows.size() != _cells.size()) throw DataError("EventDraw: the dice board does not fit");
        for (int i = 0; i < std::ssize(_cells); ++i) {
            _cells[i]->Init(*rows[i]);
            _cells[i]->SetSelected(i == roll.Position());
        }
        _tsSelect->Position = PlaceOf(roll.Position());
        Face(roll.Position());
        for (const Ref<Image>& die : _imgDice) Lift(*die, 0, 0);
        _goDiceResult->SetActive(false);
        _goDoubleFx->SetActive(false);
        _txtDrawInfo->Value = ToLocalizedStringFormat(Format("event_draw_desc_{0}", event.rNo),
                                                      event.need_cnt, event.need_cnt_up);
        _btnRoll->Show(roll);
    }

    void OnDisable() override {
        EventGamePage::OnDisable();
        if (std::exchange(_isSave, false)) KxUserData::SaveServerData();
    }

    HANDLER(OnClickRoll) {
        DiceRoll roll(OwnEvent());
        const int from = roll.Position();
        if (!Begin(roll)) return;
        _isSave = true;
        Tween& play = Timeline();
        const double landing = std::max(Toss(play, 0, roll), Toss(play, 1, roll));
        play.At(landing).Call([this, roll] { ShowResult(roll); });
        play.At(landing + ResultSeconds).Call([this, from] { _cells[from]->SetSelected(false); });
        const double arrival = Walk(play, landing + ResultSeconds, from, roll.Walk());
        play.At(arrival).Call([this, end = roll.Walk().End] {
            GameObject* square = &_cells[end]->GetGameObject();
            Celebrate({.Sparks = square, .Flash = square, .Pop = square, .Sound = ""});
            _hero->Cheer();
            Finish();
        });
    }

    // Answers when the die lands.
    double Toss(Tween& play, int index, const DiceRoll& roll) {
        constexpr float HeightPerSecond = 250;
        constexpr int FacesInFlight = 9;
        Image* die = _imgDice[index].Get();
        const int face = roll.Faces()[index];
        const float seconds = IsSkipping() ? 0 : 0.85F + Random::Looks().Range(0.2F, 0.5F);
        const auto fly = [die, face, seconds, spin = index == 0 ? 720.F : -720.F](double time) {
            const auto share = static_cast<float>(time);
            Lift(*die, 4 * HeightPerSecond * seconds * share * (1 - share), spin * share);
            ShowFace(*die, (face + static_cast<int>(share * FacesInFlight) * 5) % 6 + 1);
        };
        if (seconds > 0) play.At(0).Animate(0, 1, seconds, fly, eEase::Linear);
        play.At(seconds).Call([die, face] {
            Lift(*die, 0, 0);
            ShowFace(*die, face);
            Celebrate({.Pop = &die->GetGameObject(), .Sound = "eq"});
        });
        return seconds;
    }

    void ShowResult(const DiceRoll& roll) {
        _txtDiceCnt->Value = ToText(roll.Walk().Legs.front());
        _goDiceResult->SetActive(true);
        _goDoubleFx->SetActive(roll.IsDouble());
        if (roll.IsDouble()) Celebrate({.Sparks = _goDoubleFx.Get(), .Sound = "rareFind"});
    }

    // Answers when the piece has arrived.
    double Walk(Tween& play, double time, int square, const DiceWalk& walk) {
        constexpr float HopHeight = 44;
        const Pace pace = IsSkipping() ? Hurrying : Strolling;
        double arrival = time;
        for (const int leg : walk.Legs) {
            for (int left = std::abs(leg); left > 0; --left, time += pace.Step) {
                square = FloorModulo(square + (leg > 0 ? 1 : -1), static_cast<int>(_cells.size()));
                play.At(time).Call([this, left, square] {
                    _txtDiceCnt->Value = ToText(left);
                    Face(square);
                });
                play.At(time).Jump(*_tsSelect, PlaceOf(square), HopHeight, pace.Hop);
                arrival = time + pace.Hop;
                play.At(arrival).Call([this, square, isLap = square == 0 && leg > 0] {
                    GameObject* cell = &_cells[square]->GetGameObject();
                    Celebrate({.Sparks = isLap ? cell : nullptr,
                               .Pop = cell,
                               .Sound = isLap ? "coin" : "tick"});
                });
            }
            time = arrival + 2 * pace.Hop;
        }
        return arrival;
    }

    Vector3 PlaceOf(int square) const { return _cells[square]->GetGameObject().Position; }

    void Face(int square) {
        const bool isLeftwards = square >= FirstSquareLeftwards && square <= LastSquareLeftwards;
        _tsSelect->Scale = Vector3{isLeftwards ? -1.F : 1.F, 1, 1};
    }

    static void Lift(Image& die, float height, float degrees) {
        die.GetGameObject().Position = Vector3{0, height, 0};
        die.GetGameObject().Rotation = degrees;
    }

    static void ShowFace(Image& die, int face) { die.Sprite = Format("props/die{0}", face); }

    bool _isSave = false;
};
COMPONENT(RootEventBoardGame);

static const bool isDiceGame = EventGame::Add(
    {.Type = "dice",
     .CanMove = [](const EventSpecData& event) { return DiceRoll(event).IsAllowed(); },
     .Move = [] { EventGamePage::TapAndWatch("btnRoll"); }});

static const bool isDiceBoardShown =
    Showcase::Add("PopupEvent/dice", {.Day = 7}, [] { EventCalendar::Visit("event_100", 12); }) &&
    Showcase::Measure("slowest_move_ms", "PopupEvent/dice",
                      [] { EventGamePage::TapAndWatch("btnRoll"); });

}  // namespace game
