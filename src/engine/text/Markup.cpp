#include "engine/text/Markup.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

constexpr std::size_t LongestTag = 24;
constexpr float LargestSize = 200;
constexpr char32_t Replacement = 0xFFFD;
// Has no width; behind "<" it keeps a tag from being read.
constexpr char32_t WordJoiner = 0x2060;
constexpr std::string_view WordJoinerBytes = "\u2060";

// Softer than the pure colours, to suit the pictures.
constexpr std::pair<std::string_view, std::string_view> ColorNames[] = {
    {"green", "#7ee65c"}, {"white", "#ffffff"}, {"yellow", "#ffe14d"}, {"orange", "#ffa53a"},
    {"red", "#ff5f5f"},   {"grey", "#aeaabd"},  {"black", "#261830"}};

char32_t TakeCode(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text[0]);
    text.remove_prefix(1);
    if (first < 0x80) return first;
    if (first < 0xC2 || first > 0xF4) return Replacement;
    const int more = first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t code = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (text.empty() || (text[0] & 0xC0) != 0x80) return Replacement;
        code = code << 6 | (text[0] & 0x3F);
        text.remove_prefix(1);
    }
    return code < 0x80 ? Replacement : code;
}

// The tags that are open, each kind by itself.
class OpenTags {
public:
    // For what stands between "<" and ">"; false if that is no tag.
    bool Read(std::string_view tag) {
        if (tag.starts_with("color=")) return OpenColor(tag.substr(6));
        if (tag.starts_with("size=")) return OpenSize(tag.substr(5));
        if (tag == "/color") {
            if (!_tints.empty()) _tints.pop_back();
        } else if (tag == "/size") {
            if (!_sizes.empty()) _sizes.pop_back();
        } else if (tag == "bounce" || tag == "/bounce") {
            _bounces = std::max(0, _bounces + (tag == "bounce" ? 1 : -1));
        } else {
            return false;
        }
        return true;
    }

    MarkedLetter Mark(char32_t code) const {
        return {code, _tints.empty() ? std::nullopt : std::optional(_tints.back()),
                _sizes.empty() ? 0 : _sizes.back(), _bounces > 0};
    }

private:
    bool OpenColor(std::string_view value) {
        for (const auto& [name, code] : ColorNames) {
            if (value == name) value = code;
        }
        const std::optional<Color> color = ParseColor(value);
        if (color) _tints.push_back(*color);
        return color.has_value();
    }

    bool OpenSize(std::string_view value) {
        float size = 0;
        const char* end = value.data() + value.size();
        if (std::from_chars(value.data(), end, size).ptr != end || !(size > 0)) return false;
        _sizes.push_back(std::min(size, LargestSize));
        return true;
    }

    std::vector<Color> _tints;
    std::vector<float> _sizes;
    int _bounces = 0;
};

}  // namespace

void ReadMarkup(std::string_view text, bool readsTags, std::vector<MarkedLetter>& letters) {
    letters.clear();
    OpenTags tags;
    while (!text.empty()) {
        if (readsTags && text[0] == '<') {
            const std::size_t end = text.substr(0, LongestTag).find('>');
            if (end != std::string_view::npos && tags.Read(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
                continue;
            }
        }
        const char32_t code = TakeCode(text);
        const bool isControl = code < ' ' && code != '\n' && code != '\t';
        if (!isControl && code != WordJoiner)
            letters.push_back(tags.Mark(code == '\t' ? ' ' : code));
    }
}

std::string EscapeTags(std::string_view text) {
    std::string escaped;
    for (const char byte : text) {
        escaped += byte;
        if (byte == '<') escaped += WordJoinerBytes;
    }
    return escaped;
}

}  // namespace engine
