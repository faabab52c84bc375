#include "engine/ui/templates/Setting.h"

#include <algorithm>
#include <string>
#include <utility>

namespace engine {

static constexpr std::pair<std::string_view, std::string_view> ColorNames[] = {
    {"white", "ffffff"},  {"grey", "b4b9dc"},   {"green", "8be86b"}, {"yellow", "ffe066"},
    {"orange", "ffa845"}, {"red", "ff6f61"},    {"blue", "7cc4ff"},  {"brown", "4a3030"},
    {"night", "140f28"},  {"none", "00000000"},
};

std::vector<std::string_view> SplitSetting(std::string_view text, char separator) {
    std::vector<std::string_view> entries;
    for (std::size_t start = 0; !text.empty() && start <= text.size();) {
        const std::size_t end = std::min(text.find(separator, start), text.size());
        entries.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return entries;
}

// Empty when one of them is no number.
static std::vector<float> ReadNumbers(std::string_view text) {
    std::vector<float> numbers;
    if (!ReadSetting(text, numbers)) numbers.clear();
    return numbers;
}

bool ReadSetting(std::string_view text, bool& value) {
    return ReadCell(text.empty() ? "1" : text, eRule::Strict, value);
}

bool ReadSetting(std::string_view text, std::optional<float>& value) {
    if (text != "none") return ReadCell(text, eRule::Strict, value.emplace());
    value.reset();
    return true;
}

bool ReadSetting(std::string_view text, Color& value) {
    for (const auto& [name, digits] : ColorNames) {
        if (text == name) text = digits;
    }
    std::string digits(text);
    if (!digits.starts_with('#')) digits.insert(0, 1, '#');
    return ReadCell(digits, eRule::Strict, value);
}

bool ReadSetting(std::string_view text, Vector2& value) {
    const std::vector<float> numbers = ReadNumbers(text);
    if (numbers.empty() || numbers.size() > 2) return false;
    value = {numbers.front(), numbers.back()};
    return true;
}

bool ReadSetting(std::string_view text, Vector3& value) {
    const std::vector<float> n = ReadNumbers(text);
    switch (n.size()) {
        case 1:
            value = {n[0], n[0], n[0]};
            return true;
        case 2:
            value = {n[0], n[1], value.Z};
            return true;
        case 3:
            value = {n[0], n[1], n[2]};
            return true;
        default:
            return false;
    }
}

bool ReadSetting(std::string_view text, Box& value) {
    const std::vector<float> n = ReadNumbers(text);
    if (n.size() != 1 && n.size() != 2 && n.size() != 4) return false;
    const auto edge = [&](std::size_t index) { return n[index % n.size()]; };
    value = {.Left = edge(0), .Bottom = edge(3), .Right = edge(2), .Top = edge(1)};
    return true;
}

}  // namespace engine
