/*
 * Measures how long the tables take to read from files, to load through a backend that is opened
 * in memory, to reload while frames run, and to be looked up. Routines are driven by hand:
 * background work is finished and one frame is run, again and again, until the routine ends. The
 * order of the measurements counts, because the first load fills the cache that the later ones
 * read.
 */
#include <array>

#include "backend/Backend.h"
#include "engine/base/Background.h"
#include "engine/base/Errors.h"
#include "engine/data/Csv.h"
#include "engine/data/TableBase.h"
#include "engine/dev/Bench.h"
#include "engine/device/Folders.h"
#include "engine/object/Scene.h"
#include "tables/Localized.h"
#include "tables/OptionLists.h"
#include "tables/live/PassTables.h"
#include "tables/live/VipTables.h"
#include "tables/loading/ShippedTables.h"
#include "tables/loading/TableLoading.h"
#include "tables/modes/StageTables.h"

namespace game {

constexpr int Runs = 5;

// Answers the longest frame in milliseconds. Work that is done aside ends between the frames.
static double RunToEnd(Routine routine) {
    constexpr int MostFrames = 1000;
    const int id = Routines::Start(std::move(routine));
    double longest = 0;
    for (int frame = 0; Routines::IsRunning(id); ++frame) {
        // A load that waits for the player's answer after a failed request would never end here,
        // so the limit turns that into an error.
        if (frame == MostFrames) throw DataError("the tables do not finish loading");
        // Outside the timed call, so that waiting for background work does not count as frame
        // time.
        Background::Finish();
        longest = std::max(longest, Bench::Milliseconds(1, [] { Scene::RunFrame(1.0 / 60); }));
    }
    return longest;
}

static void ReadFiles() {
    for (const std::string& name : ShippedTableNames(Folders::Assets())) {
        TableBase* table = TableBase::Find(name);
        if (table) table->Read(ReadShippedTable(Folders::Assets(), name));
    }
}

static void LoadAnew() {
    TableBase::ClearAll();
    RunToEnd(KxSpecData::LoadTables());
}

// What is worked out from the tables is made anew by whoever asks first after a reload.
static void AskForDerivedLists() {
    KxSpecData::GetOptionLists();
    KxSpecData::GetStageDic();
    KxSpecData::GetStageMonster(1);
    KxSpecData::GetAttendanceCheckAllList();
    KxSpecData::GetVipBuffValue(eVipBuffType::none);
}

// Each table counts with the best of some runs, since other processes also hold up frames.
static double LongestReloadFrame() {
    double longest = 0;
    for (const std::string& name : ShippedTableNames(Folders::Assets())) {
        std::array<double, Runs> frames;
        for (double& frame : frames) {
            // ReloadTable ends early for a chart whose file id and version are still those in use,
            // so the table is filled from elsewhere first.
            KxSpecData::LoadShippedTables();
            Backend::DeleteLocalChart(name);
            frame = RunToEnd(KxSpecData::ReloadTable(name));
            // Added as if the lists were asked for in the longest frame itself, which is the worst
            // case.
            frame += Bench::Milliseconds(1, &AskForDerivedLists);
        }
        longest = std::max(longest, std::ranges::min(frames));
    }
    return longest;
}

static void LookUpAThousandTimes() {
    for (int i = 0; i < 500; ++i) {
        KxSpecData::GetOption("hero_item_drop_per");
        KxSpecData::GetLocalized("dungeon_clear_reward");
    }
}

static void MeasureTables() {
    Bench::Report("tables_from_files_ms", Bench::Milliseconds(Runs, &ReadFiles));
    Backend::OpenInMemory();
    Backend::Initialize();
    // Timed once, because a repeat would find the charts that this load has cached. That case is
    // what the next line measures.
    Bench::Report("tables_first_start_ms", Bench::Milliseconds(1, &LoadAnew));
    Bench::Report("tables_second_start_ms", Bench::Milliseconds(Runs, &LoadAnew));
    Bench::Report("tables_reload_frame_ms", LongestReloadFrame());
    Bench::Report("tables_1000_lookups_ms", Bench::Milliseconds(Runs, &LookUpAThousandTimes));
    Backend::Close();
}

static const bool isMeasured = Bench::Add("tables", &MeasureTables);

}  // namespace game
