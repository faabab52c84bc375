#include "shell/KxNoti.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "core/KxEventHandler.h"
#include "core/online/GameLogs.h"
#include "engine/base/Text.h"

namespace game::KxNoti {

static std::set<std::string, std::less<>> paths;
// Each segment with the paths that have it: with a dot on every essence there are too many to scan.
static std::set<std::pair<std::string_view, std::string_view>> segments;
static int version = 0;

struct DotRule {
    void (*Check)(int subject);
    int SubjectsAtStart;
};

static std::map<eNoti, std::vector<DotRule>>& Rules() {
    static std::map<eNoti, std::vector<DotRule>> rules;
    return rules;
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

static auto Erase(decltype(paths)::iterator stored) {
    for (const std::string_view segment : engine::Split(*stored, '/'))
        segments.erase({segment, *stored});
    return paths.erase(stored);
}

void SetNoti(std::string_view path) {
    const auto [stored, isNew] = paths.emplace(path);
    if (!isNew) return;
    for (const std::string_view segment : engine::Split(*stored, '/'))
        segments.emplace(segment, *stored);
    Changed();
}

void ClearNoti(std::string_view path) {
    const auto found = paths.find(path);
    if (found == paths.end()) return;
    Erase(found);
    Changed();
}

void Set(std::string_view path, bool isLit) {
    if (path.empty()) return;
    isLit ? SetNoti(path) : ClearNoti(path);
}

void ClearAll(std::string_view text) {
    for (auto stored = paths.begin(); stored != paths.end();)
        stored = Holds(*stored, text) ? Erase(stored) : std::next(stored);
    Changed();
}

bool IsShow(std::string_view path) {
    const std::ptrdiff_t position = std::ranges::count(path, '/');
    const std::string_view last = path.substr(path.rfind('/') + 1);
    if (path.empty()) return false;
    for (auto it = segments.lower_bound({last, ""}); it != segments.end() && it->first == last;
         ++it) {
        if (Holds(it->second, path) && HasSegment(it->second, position, last)) return true;
    }
    return false;
}

bool IsShowContains(std::string_view text) {
    return std::ranges::any_of(paths, [&](const std::string& path) { return Holds(path, text); });
}

int Version() { return version; }

void Check(eNoti name, int subject) {
    for (const DotRule& rule : Rules()[name]) Guard([&] { rule.Check(subject); });
}

void CheckAtStart() {
    constexpr int FailureLog = 13;
    for (const auto& [name, rules] : Rules()) {
        for (const DotRule& rule : rules) {
            for (int subject = 0; subject < rule.SubjectsAtStart; ++subject)
                Utils::Attempt("RefreshNoti => ", FailureLog, [&] { rule.Check(subject); });
        }
    }
}

bool HasRule(eNoti name) { return !Rules()[name].empty(); }

bool AddRule(eNoti name, void (*check)(int subject), eRun run, int subjects) {
    std::vector<DotRule>& rules = Rules()[name];
    if (std::ranges::count(rules, check, &DotRule::Check) == 0)
        rules.push_back({check, run == eRun::AlsoAtStart ? subjects : 0});
    return true;
}

}  // namespace game::KxNoti
