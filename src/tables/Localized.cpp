/*
 * Finds the text for a key in the language in use. Loading the table checks that this language is
 * complete, turns spelled-out line breaks into real ones and adds the result to the readings. A
 * lookup goes from the newest reading to the oldest, then to the built-in start texts, and
 * GetLocalized at last falls back to the key itself. SettleLanguage decides the language and
 * announces a change, so every way of setting it passes through there.
 */
#include "tables/Localized.h"

#include <atomic>

#include "backend/Connection.h"
#include "core/text/Extensions.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/base/Token.h"
#include "engine/data/Table.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Translation.h"
#include "tables/StartTexts.h"

namespace game {

// Outranks the saved choice and the device while it is set, and is never written to the
// preferences.
static std::optional<eLanguage> languageOfRun;
// Lets the first GetLanguage settle the language by itself, and keeps that first settling from
// being announced as a change.
static bool isLanguageSettled = false;
static std::atomic<eLanguage> language = eLanguage::en;  // tables are read on other threads

static void DemandLanguage(std::vector<LocalizedSpecData>& rows) {
    // Read once, so that a change on another thread can't mix two languages in one check.
    const eLanguage needed = language;
    const auto row = std::ranges::find_if(rows, [&](const auto& row) { return !row.In(needed); });
    if (row == rows.end()) return;
    // The message is made before the rows are cleared, because clearing invalidates the iterator.
    // Rows are counted from 1.
    const std::string fault =
        Format("row {0}, column {1} is missing", row - rows.begin() + 1, ToName(needed));
    rows.clear();
    throw DataError(fault);
}

// A cell holds one line, and spells out its line breaks.
static void PrepareRows(std::vector<LocalizedSpecData>& rows) {
    DemandLanguage(rows);
    for (LocalizedSpecData& row : rows) {
        for (std::optional<std::string>* text : {&row.kr, &row.jp, &row.tw, &row.en}) {
            if (*text && Contains(**text, "\\n")) *text = ReplaceAll(**text, "\\n", "\n");
        }
    }
}

static void ShowNewTexts() {
    Translation::Refresh();
    KxSpecData::TextsChanged()();
}

// Declared early because the table takes it as a callback, while its body needs both the table and
// the keys.
static void TakeTexts();

static const Table<LocalizedSpecData> table("Localized", &PrepareRows, &TakeTexts);
static const RowsBy keys(table, &LocalizedSpecData::key);

// Each reading of the table since the title screen, the newest last. A key that a live reload has
// dropped may still be on a screen, so it keeps its text.
static std::vector<const decltype(keys)::Groups*> readings;

static void TakeTexts() {
    if (table.IsWhole()) {
        // A reading that is already listed moves to the end instead of appearing twice.
        std::erase(readings, keys.Now());
        readings.push_back(keys.Now());
    } else {
        readings.clear();
    }
    ShowNewTexts();
}

static void ForEachLanguage(const Translation::Visit& visit) {
    // Puts the former setting back on leaving, also when a visit throws. An empty one returns to
    // the player's choice or the device.
    const Token restore([before = languageOfRun] { KxSpecData::SetLanguage(before); });
    for (const EnumNames::Member& column : NamesOf<eLanguage>().Members()) {
        KxSpecData::SetLanguage(static_cast<eLanguage>(column.Value));
        visit(column.Name);
    }
}

static const Translation::Source untranslated =
    Translation::Use({&ToLocalizedString, &KxSpecData::HasLocalized, &ForEachLanguage});

const std::optional<std::string>& LocalizedSpecData::In(eLanguage column) const {
    // The order must match that of eLanguage, whose value is the index: tw is 2 and picks the
    // third.
    const std::optional<std::string>* texts[] = {&kr, &jp, &tw, &en};
    return *texts[static_cast<int>(column)];
}

static std::optional<std::string_view> FindText(std::string_view key) {
    if (key.empty()) return std::nullopt;
    const eLanguage column = KxSpecData::GetLanguage();
    for (auto reading = readings.rbegin(); reading != readings.rend(); ++reading) {
        const auto rows = (*reading)->find(key);
        if (rows == (*reading)->end()) continue;
        // Of several rows with one key the last counts. An empty column, possible after a change
        // of language since only the one in use is demanded, sends the search on to older
        // readings.
        if (const auto& text = rows->second.back()->In(column)) return *text;
    }
    return FindStartText(key, column);
}

std::string_view KxSpecData::GetLocalized(std::string_view key) {
    return FindText(key).value_or(key);
}

bool KxSpecData::HasLocalized(std::string_view key) { return FindText(key).has_value(); }

static eLanguage LanguageOfDevice() {
    switch (Device::SystemLanguage()) {
        case eSystemLanguage::Korean:
            return eLanguage::kr;
        case eSystemLanguage::Japanese:
            return eLanguage::jp;
        case eSystemLanguage::Chinese:
        case eSystemLanguage::ChineseSimplified:
        case eSystemLanguage::ChineseTraditional:
            return eLanguage::tw;
        default:
            return eLanguage::en;
    }
}

static eScript ScriptOf(eLanguage written) {
    if (written == eLanguage::jp) return eScript::Japanese;
    // English shares the Korean script here.
    return written == eLanguage::tw ? eScript::TraditionalChinese : eScript::Korean;
}

static void SettleLanguage() {
    const auto chosen =
        NamesOf<eLanguage>().Find(Preferences::GetText(KxSpecData::LanguagePreference));
    const eLanguage usual = chosen ? static_cast<eLanguage>(*chosen) : LanguageOfDevice();
    // Exchange hands back the old language, which the last line needs to tell whether anything has
    // changed.
    const eLanguage before = language.exchange(languageOfRun.value_or(usual));
    Fonts::SetScript(ScriptOf(language));
    const bool wasSettled = std::exchange(isLanguageSettled, true);
    if (wasSettled && before != language) ShowNewTexts();
}

void KxSpecData::PreloadLocalized() {
    // Cleared first, so that widgets refreshed by a change of language already find only the start
    // texts.
    readings.clear();
    SettleLanguage();
}

eLanguage KxSpecData::GetLanguage() {
    if (!isLanguageSettled) SettleLanguage();
    return language;
}

void KxSpecData::SetLanguage(std::optional<eLanguage> newLanguage) {
    languageOfRun = newLanguage;
    SettleLanguage();
}

void KxSpecData::ChooseLanguage(eLanguage newLanguage) {
    // Saved before settling, which reads the preference. The empty value then drops a language set
    // for the run, which would otherwise win over the choice.
    Preferences::SetText(LanguagePreference, std::string(ToName(newLanguage)));
    SetLanguage(std::nullopt);
}

Event<>& KxSpecData::TextsChanged() {
    // Made on first use, so that static initialisers elsewhere can subscribe whatever their order.
    static Event<> event;
    return event;
}

// The comma expression runs the assignment at program start, and the variable exists only for
// that. The function asks for the language whenever it is called, so later changes are followed.
static const bool doRequestsCarryIt = (
    Backend::ReadersLanguage = [] { return std::string(ToName(KxSpecData::GetLanguage())); }, true);

}  // namespace game
