// How full the one texture gets, and what it costs when it runs over.

#include "core/looks/KxRes.h"
#include "engine/app/FrameLoop.h"
#include "engine/data/Csv.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Commands.h"
#include "engine/device/Folders.h"
#include "engine/draw/Display.h"
#include "engine/draw/Sheet.h"
#include "engine/object/Scene.h"
#include "engine/ui/Widgets.h"
#include "game/KxGame.h"

namespace game {
namespace {

// Fuller than any real screen: a room, three figures in close-up, 35 items and 6 lines of text.
constexpr std::string_view FullScreen = R"(
canvas #{0} order=80
  panel Flow pad=16 gap=8
    image h=400 sprite=rooms/{1}
      figure model={2} 240x360 left=0
      figure model=costume_{3} 240x360
      figure model=Nodkin 240x360 right=0
    grid columns=7 gap=4
)";

class SheetBench {
public:
    void Run() {
        Scene::Load("Intro");
        const int way = Routines::Start(Commands::Run("day 365; wait 5s"));
        while (Routines::IsRunning(way)) FrameLoop::RunFrame();
        if (!KxGame::ins) return;

        Sheet::Reset();
        for (int picture = 0; picture < 200; ++picture) PlayAndDraw(6);
        Bench::Report("sheet_battle_percent", Percent());
        MeasurePopups();
        double fullest = 0;
        for (int number = 0; number < 12; ++number) {
            GameObject& screen = Open(number);
            Sheet::Reset();
            PlayAndDraw(1);
            fullest = std::max(fullest, Percent());
            screen.Destroy();
        }
        Bench::Report("sheet_fullest_percent", fullest);
    }

private:
    // Of the sheet at its first size.
    static double Percent() { return 100.0 * Sheet::UsedRows() * Sheet::Width() / (2048 * 4096); }

    static double PlayAndDraw(int frames) {
        while (frames-- > 0) FrameLoop::RunFrame();
        return Bench::Milliseconds(1, [] { Display::ReadPixel(0, 0); });
    }

    // The first picture of each, told apart by whether the sheet ran over in it.
    void MeasurePopups() {
        std::vector<double> times[2];
        for (int number = 0; number < 100; ++number) {
            GameObject& screen = Open(number);
            const int version = Sheet::Version();
            const double time = PlayAndDraw(1);
            times[Sheet::Version() != version].push_back(time);
            screen.Destroy();
            PlayAndDraw(30);
        }
        const auto median = [](std::vector<double>& list) {
            std::ranges::sort(list);
            return list.empty() ? 0 : list[list.size() / 2];
        };
        Bench::Report("sheet_overruns_in_100", std::ssize(times[1]));
        Bench::Report("sheet_opening_ms", median(times[0]));
        Bench::Report("sheet_overrun_ms", median(times[1]));
        Bench::Report("sheet_mb", 4.0 * Sheet::Width() * Sheet::Height() / (1 << 20));
    }

    // Each has other pictures and another language than the one before.
    GameObject& Open(int number) {
        constexpr const char* Rooms[] = {"attic",    "library", "wardrobe", "album",
                                         "workshop", "lawn",    "altar"};
        constexpr const char* Bosses[] = {"BossSlimeDemon", "BossMossStump", "BossClockGiant",
                                          "BossNightcap", "BossGhost"};
        const std::string name = Format("full-screen-{0}", ++_opened);
        std::string lines = Format(FullScreen, name, Rooms[number % std::size(Rooms)],
                                   Bosses[number % std::size(Bosses)], number % 13);
        for (int i = 0; i < 35; ++i) {
            const int id = 1 + (number * 9 + i) % 40;
            lines += Format("      image 88x88 skin=slot sprite={0}\n",
                            number % 2 == 0 ? KxRes::GetEqSprite(id) : KxRes::GetSkillSprite(id));
        }
        for (int i = 0; i < 6; ++i) lines += "    text h=48\n";
        Templates::Load(name, lines);
        GameObject& screen = Templates::Create(name);
        for (Text* text : screen.GetComponentsInChildren<Text>()) {
            text->Value = _texts.Rows[_shownTexts++ % _texts.Rows.size()].Cells.at(1 + number % 4);
        }
        return screen;
    }

    const Csv _texts = Csv::ReadFile(Folders::Assets() + "/texts/story.csv");
    int _opened = 0;
    int _shownTexts = 0;
};

[[maybe_unused]] const bool isSheetMeasured = Bench::Add("sheet", [] { SheetBench().Run(); });

}  // namespace
}  // namespace game
