#include "backend/service/Texts.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace game::service {

std::string TextOf(const engine::Csv& texts, const std::string& key, const std::string& language) {
    const auto column = std::ranges::find(texts.Columns, language);
    if (column == texts.Columns.end()) throw BadArgument("language");
    for (const engine::Csv::Row& row : texts.Rows) {
        if (row.Cells.front() != key) continue;
        return engine::ReplaceAll(row.Cells[column - texts.Columns.begin()], "\\n", "\n");
    }
    return key;
}

void CheckPlayerText(std::string_view text, int mostCharacters, std::string_view name) {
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
