#include "game/LongNap.h"

#include "Prelude.h"
#include "backend/Backend.h"
#include "backend/EmbeddedConnection.h"
#include "engine/base/Errors.h"
#include "engine/device/Folders.h"
#include "engine/object/Scene.h"
#include "game/dev/RunRecorder.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"
#include "game/dev/gallery/Gallery.h"
#include "game/dev/worth/Worth.h"
#include "shell/overlay/Permanent.h"
#include "tables/Localized.h"

namespace game {

std::string LongNap::Title() const { return "The Sun's Long Nap"; }

void LongNap::Start(const Options& options) {
    if (!options.Language.empty()) {
        const std::optional<int> language = NamesOf<eLanguage>().Find(options.Language);
        if (!language) throw DataError("no language is called " + options.Language);
        KxSpecData::SetLanguage(eLanguage{*language});
    }
    RunRecorder::WatchesFight = options.Headless;
    Backend::OpenWithVillagers(Folders::Data());
    CreatePermanentObjects();
    Scene::Load(options.Scene.empty() ? "Intro" : options.Scene);
}

void LongNap::Stop() { Backend::Close(); }

void LongNap::Work(const Options& options) {
    if (!Build::IsDeveloper) return;
    if (options.ShowsStates()) return Gallery::Run(options);
    if (options.Worth) return Worth::Run(options);
    if (!options.Days) return StandIn().Play();
    Visits::Live(*options.Days, options.VisitSeconds.value_or(Visits::OrdinarySeconds),
                 options.Keep);
}

void LongNap::Report(JsonValue& report) {
    if (Build::IsDeveloper) RunRecorder::Report(report);
}

}  // namespace game
