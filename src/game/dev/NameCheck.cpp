// The ways in which the game's code names what lies in the data.

#include "Prelude.h"
#include "engine/dev/CodeNames.h"
#include "engine/draw/Atlas.h"
#include "engine/figure/States.h"
#include "engine/sound/Sound.h"
#include "tables/Localized.h"

namespace game {
namespace {

bool IsArt(std::string_view name) { return Atlas::FindPicture(name) || Atlas::FindSkin(name); }
bool IsModel(std::string_view name) { return Atlas::FindModel(name); }

struct Naming {
    std::string_view What;
    bool (*Exists)(std::string_view name);
    std::vector<std::string_view> Leads;
};

void CheckNames(Checks::Faults& faults) {
    const Naming namings[] = {
        {"sound", &Sound::Has, {"Sound::Play(", "Sound::PlayMusic(", "Sound::Stop(", "Sound = "}},
        {"text",
         &KxSpecData::HasLocalized,
         {"ToLocalizedString(", "ToLocalizedStringFormat(", "GetLocalized(", "->Key = "}},
        {"picture", &IsArt, {"->Sprite = ", "->Skin = ", "->Image = ", ".Image = "}},
        {"model", &IsModel, {"ModelName = "}},
        {"template", &Templates::Has, {"Templates::Create(", "CreateFx(", "PopFromPool("}},
        {"state", &States::IsPlayable, {"->Play(", ".Play(", "LengthOf(", "ShowInstead("}},
        {"event", &States::IsRaised, {"event == ", "event != "}}};
    for (const Naming& naming : namings) {
        for (const std::string_view lead : naming.Leads) {
            CodeNames::Demand(lead, naming.What, naming.Exists, faults);
        }
    }
}

[[maybe_unused]] const bool isChecked = Checks::Add(eCheck::Tables, &CheckNames);

}  // namespace
}  // namespace game
