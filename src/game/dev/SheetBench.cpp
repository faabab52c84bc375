// How full the one texture gets. `WalkBench` measures what it costs when it runs over.

#include "battle/monsters/Enemy.h"
#include "engine/app/FrameLoop.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Script.h"
#include "engine/draw/Display.h"
#include "engine/draw/Sheet.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "game/dev/gallery/Sandbox.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

class SheetBench {
public:
    void Run() {
        const Token driving = Script::Drive([] { FrameLoop::RunFrame(); });
        Sandbox::Start(LastDay);
        Sheet::Reset();
        for (int picture = 0; picture < 200; ++picture) {
            Script::RunFor(0.1);
            Draw();
        }
        Bench::Report("sheet_battle_percent", Percent());

        MeasureBosses();

        std::vector<Showcase::State> states = Showcase::Select("Popup");
        std::erase_if(states, [](const auto& state) { return state.Who.Day != LastDay; });
        MeasureFullest(states);
    }

private:
    static constexpr int LastDay = 365;

    // Of the sheet at its first size.
    static double Percent() { return 100.0 * Sheet::UsedRows() * Sheet::Width() / (2048 * 4096); }

    static void Draw() { Display::ReadPixel(0, 0); }

    // The library of the skill dungeon with as many of them as it can hold, each another one.
    static void MeasureBosses() {
        constexpr int MostBosses = 17;
        Sandbox::Start(LastDay);
        Showcase::StartMode(eStageType::DungeonSkill);
        const std::vector<TemplateName>& names = KxGame::ins->_curMap->_bossNames;
        for (auto name = names.end() - MostBosses; name != names.end(); ++name)
            Enemy::Spawn(name->Name, *KxSpecData::GetStageMonster(), {});
        Script::RunFor(1);
        Sheet::Reset();
        Draw();
        Bench::Report("sheet_bosses_percent", Percent());
    }

    // What one picture needs, with the battle behind it.
    static void MeasureFullest(const std::vector<Showcase::State>& states) {
        std::pair<double, std::string> fullest;
        for (const Showcase::State& state : states) {
            Sandbox::Start(LastDay);
            Showcase::Enter(state);
            Sheet::Reset();
            Draw();
            fullest = std::max(fullest, {Percent(), state.Name});
        }
        Bench::Report("sheet_fullest_percent", fullest.first);
        Bench::Report("sheet_fullest_screen", fullest.second);
    }
};

const bool isSheetMeasured = Bench::AddLast("sheet", [] { SheetBench().Run(); });

}  // namespace
}  // namespace game
