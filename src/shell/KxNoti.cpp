#include "shell/KxNoti.h"

#include <algorithm>
#include <vector>

#include "core/KxEventHandler.h"
#include "engine/base/Errors.h"

namespace game::KxNoti {

static std::vector<std::string> paths;
static int version = 0;

static auto& RulesOf(eNoti name) {
    static std::vector<void (*)(int subject)> rules[static_cast<int>(eNoti::Count)];
    return rules[static_cast<int>(name)];
}

static void Changed() {
    ++version;
    KxEventHandler::CallNotiRefresh();
}

static bool Holds(std::string_view path, std::string_view text) {
    return path.find(text) != std::string_view::npos;
}

// Counted from 0.
static bool HasSegment(std::string_view path, std::ptrdiff_t position, std::string_view segment) {
    for (; position > 0; --position) {
        const std::size_t slash = path.find('/');
        if (slash == std::string_view::npos) return false;
        path.remove_prefix(slash + 1);
    }
    return path.substr(0, path.find('/')) == segment;
}

void SetNoti(std::string_view path) {
    if (std::ranges::find(paths, path) != paths.end()) return;
    paths.emplace_back(path);
    Changed();
}

void ClearNoti(std::string_view path) {
    if (std::erase(paths, path) > 0) Changed();
}

void Set(std::string_view path, bool isLit) {
    if (path.empty()) return;
    isLit ? SetNoti(path) : ClearNoti(path);
}

void ClearAll(std::string_view text) {
    std::erase_if(paths, [&](const std::string& path) { return Holds(path, text); });
    Changed();
}

bool IsShow(std::string_view path) {
    const std::ptrdiff_t position = std::ranges::count(path, '/');
    const std::string_view last = path.substr(path.rfind('/') + 1);
    return !path.empty() && std::ranges::any_of(paths, [&](const std::string& stored) {
        return Holds(stored, path) && HasSegment(stored, position, last);
    });
}

bool IsShowContains(std::string_view text) {
    return std::ranges::any_of(paths, [&](const std::string& path) { return Holds(path, text); });
}

int Version() { return version; }

void Check(eNoti rule, int subject) {
    for (const auto check : RulesOf(rule)) Guard([&] { check(subject); });
}

bool AddRule(eNoti rule, void (*check)(int subject)) {
    if (std::ranges::count(RulesOf(rule), check) == 0) RulesOf(rule).push_back(check);
    return true;
}

}  // namespace game::KxNoti
