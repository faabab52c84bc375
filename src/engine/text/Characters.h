#pragma once

#include <string_view>

namespace engine {

constexpr bool IsBlank(char32_t code) { return code == ' ' || code == U'\u3000'; }

// Kana, Han and the marks of their width. Hangul is not: Korean has blanks between its words.
constexpr bool IsIdeographic(char32_t code) {
    const bool isHangul = code >= 0x3130 && code <= 0x318F;
    return (code >= 0x2E80 && code <= 0x9FFF && !isHangul) || (code >= 0xF900 && code <= 0xFAFF) ||
           (code >= 0xFF00 && code <= 0xFFEF) || (code >= 0x20000 && code <= 0x3FFFF);
}

constexpr bool IsHan(char32_t code) { return code >= U'一' && code <= U'\u9FFF'; }
constexpr bool IsHiragana(char32_t code) { return code >= U'ぁ' && code <= U'ゖ'; }
constexpr bool IsKatakana(char32_t code) {
    return (code >= U'ァ' && code <= U'ヺ') || code == U'ー';
}

// No line begins with it.
constexpr bool IsClosingMark(char32_t code) {
    constexpr std::u32string_view marks =
        U"!%),.:;?]}~"
        U"…’”、。々〉》」』】〕〜・ー！％），．：；？］｝～ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    return marks.find(code) != marks.npos;
}

// No line ends with it.
constexpr bool IsOpeningMark(char32_t code) {
    constexpr std::u32string_view marks = U"([{‘“〈《「『【〔（［｛";
    return marks.find(code) != marks.npos;
}

constexpr bool MayBreakBetween(char32_t before, char32_t after) {
    if ((IsKatakana(before) && IsKatakana(after)) || (before == U'っ' && IsHiragana(after)))
        return false;
    return (IsBlank(before) || IsIdeographic(before) || IsIdeographic(after)) && !IsBlank(after) &&
           !IsClosingMark(after) && !IsOpeningMark(before);
}

}  // namespace engine
