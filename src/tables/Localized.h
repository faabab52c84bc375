#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Prelude.h"
#include "engine/data/Enum.h"

namespace game {

// The languages of the game, by the names of their columns.
ENUM(eLanguage, kr, jp, tw, en);

// A row of the table "Localized". Only the column of the language in use has to be there.
struct LocalizedSpecData {
    DESCRIBE(LocalizedSpecData);
    FIELD(std::string, key);
    FIELD(std::optional<std::string>, kr, eRule::Optional);
    FIELD(std::optional<std::string>, jp, eRule::Optional);
    FIELD(std::optional<std::string>, tw, eRule::Optional);
    FIELD(std::optional<std::string>, en, eRule::Optional);

    const std::optional<std::string>& In(eLanguage language) const;
};

namespace KxSpecData {

// The text in the present language, valid for ever. An unknown key is answered itself, and that
// answer lasts only as long as the key does.
std::string_view GetLocalized(std::string_view key);
bool HasLocalized(std::string_view key);

// Forgets all texts but the built-in ones of the title screen, until the table is loaded again.
void PreloadLocalized();

constexpr std::string_view LanguagePreference = "Language";

// The one that was set for this run, else the player's choice, else that of the device. The last
// two are looked up again by `PreloadLocalized`.
eLanguage GetLanguage();
void SetLanguage(std::optional<eLanguage> language);  // for `--lang` and tests
void ChooseLanguage(eLanguage language);              // for the settings: it stays on the device

// Raised when the language or the table has changed: widgets that show a key follow by themselves,
// and whoever has composed a text makes it anew.
Event<>& TextsChanged();

}  // namespace KxSpecData
}  // namespace game
