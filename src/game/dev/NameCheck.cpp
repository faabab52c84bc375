// The ways in which the game's code names what lies in the data.

#include "Prelude.h"
#include "engine/dev/CodeNames.h"
#include "engine/draw/Atlas.h"
#include "engine/figure/States.h"
#include "engine/sound/Sound.h"
#include "engine/ui/templates/Library.h"
#include "tables/Localized.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

bool IsArt(std::string_view name) { return Atlas::FindPicture(name) || Atlas::FindSkin(name); }
bool IsModel(std::string_view name) { return Atlas::FindModel(name); }

// One kind of name: the word for it in a fault, the lookup that tells whether it exists, and the
// pieces of code after which such a name stands. A new way of naming something in the code needs
// its lead added here, or its names go unchecked.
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

// A button's own name may stand for the path of a dot that it does not have.
bool IsLitByRules(const std::string& button) {
    // For a button "btnA" one of three is enough: a member btnA of eButtonUnlockType, code with
    // "btnA/ at the start of a string, or a call of KxNoti::Set that begins with "btnA".
    return NamesOf<eButtonUnlockType>().Find(button) || CodeNames::Mentions('"' + button + '/') ||
           CodeNames::Mentions("KxNoti::Set(\"" + button + '"');
}

void CheckDotPaths(Checks::Faults& faults) {
    // Two of the three ways in IsLitByRules search the code, so without sources the check would
    // have no sound basis.
    if (!CodeNames::HasSources()) return;
    for (const std::string& name : Templates::Names()) {
        const auto plan = Library::PlanOf(name);
        for (const Plan::Setting& setting : plan->Settings) {
            const bool isPath = setting.Field.Entry->Name == "_myPath" &&
                                plan->Parts[setting.Field.Part].Type->Name() == "UIRedDot";
            // Only the part before the first slash names the button: "btnA/row" gives "btnA".
            // Without a slash, find returns npos and the whole text is kept.
            const std::string button = setting.Text.substr(0, setting.Text.find('/'));
            if (isPath && !IsLitByRules(button))
                faults.push_back(setting.From.Say("no rule lights a dot on " + button));
        }
    }
}

// The second check is added only if the first Add returns true.
const bool isChecked =
    Checks::Add(eCheck::Tables, &CheckNames) && Checks::Add(eCheck::Templates, &CheckDotPaths);

}  // namespace
}  // namespace game
