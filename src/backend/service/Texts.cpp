/*
 * Finds shipped texts by key and language, and checks what players send. A Phrase is read once
 * against the known keys and stays independent of language until Word looks up its text and fills
 * in the value.
 */
#include "backend/service/Texts.h"

#include <algorithm>

#include "backend/GuildLimits.h"
#include "engine/base/Text.h"

namespace game::service {

std::string TextOf(const engine::Csv& texts, const std::string& key, const std::string& language) {
    const auto column = std::ranges::find(texts.Columns, language);
    if (column == texts.Columns.end()) throw BadArgument("language");
    for (const engine::Csv::Row& row : texts.Rows) {
        if (row.Cells.front() != key) continue;
        // Cells line up with Columns by position. The file writes a line end as a backslash and an
        // n, which become a real one here.
        return engine::ReplaceAll(row.Cells[column - texts.Columns.begin()], "\\n", "\n");
    }
    return key;
}

Phrases::Phrases(const Call& call)
    : _texts(engine::Csv::ReadFile(call.Setup.Assets + "/texts/guild.csv")) {
    engine::Csv more = engine::Csv::ReadFile(call.Setup.Assets + "/texts/villager_guilds.csv");
    // Only rows are taken over, so both files must have their languages in the same order.
    std::ranges::move(more.Rows, std::back_inserter(_texts.Rows));
}

Phrase Phrases::Read(const JsonValue& given) const {
    const Phrase phrase{given["key"].ToText(), given["value"].ToText()};
    const auto isIt = [&](const engine::Csv::Row& row) { return row.Cells.front() == phrase.Key; };
    if (std::ranges::none_of(_texts.Rows, isIt)) throw BadArgument("phrase");
    CheckPlayerText(phrase.Value, GuildLimits::ChatLine, "phrase");
    return phrase;
}

std::string Phrases::Word(const Phrase& phrase, const std::string& language) const {
    return engine::Format(TextOf(_texts, phrase.Key, language), phrase.Value);
}

void CheckPlayerText(std::string_view text, int mostCharacters, std::string_view name) {
    // Counts UTF-8 characters, not bytes: "é" is C3 A9, and A9 is skipped as a continuation byte,
    // which makes 1. Tabs and carriage returns are refused as control characters.
    const auto beginsCharacter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
    const auto isControl = [](unsigned char byte) {
        return (byte < ' ' && byte != '\n') || byte == 0x7F;
    };
    if (std::ranges::count_if(text, beginsCharacter) > mostCharacters ||
        std::ranges::any_of(text, isControl)) {
        throw BadArgument(name);
    }
}

}  // namespace game::service
