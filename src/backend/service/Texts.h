#pragma once

#include <string>

#include "backend/service/Call.h"
#include "engine/data/Csv.h"

namespace game::service {

// A row of one of the game's files of texts in a language ("en"); the key itself without a row.
std::string TextOf(const engine::Csv& texts, const std::string& key, const std::string& language);

// A shipped text in place of one that is typed: kept as its key, and worded for each reader. In
// requests it is an object, {"key": ..., "value": ...}.
struct Phrase {
    std::string Key;    // "" for none
    std::string Value;  // what stands for {0}
};

// The phrases that there are.
class Phrases {
public:
    explicit Phrases(const Call& call);

    Phrase Read(const JsonValue& given) const;  // refuses an unknown one; null gives none
    std::string Word(const Phrase& phrase, const std::string& language) const;

private:
    engine::Csv _texts;
};

// Refuses what a player wrote if it has more characters, or control characters but line ends.
void CheckPlayerText(std::string_view text, int mostCharacters, std::string_view name);

}  // namespace game::service
