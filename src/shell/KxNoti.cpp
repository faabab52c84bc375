/*
 * Holds the lit dots as a set of paths, with an index by segment that answers IsShow without
 * scanning them all. Rules light and clear the paths, and each change raises the version and calls
 * the refresh. A wallet change only marks its rules as due; they run in CheckDue, which IsShow,
 * IsShowContains and Version call before they look.
 */
#include "shell/KxNoti.h"

#include <algorithm>
#include <cstdio>
#include <list>
#include <map>
#include <set>

#include "core/KxEventHandler.h"
#include "core/online/GameLogs.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/dev/Commands.h"
#include "playerdata/Wallet.h"

namespace game::KxNoti {

// The index holds views into these strings, so they must not move while stored. The nodes of a set
// stay in place.
static std::set<std::string, std::less<>> paths;
// Each segment with the paths that have it: with a dot on every essence there are too many to scan.
static std::set<std::pair<std::string_view, std::string_view>> segments;
static int version = 0;
// Spares the walk through the rules when no currency has changed.
static bool isAnyDue = false;

struct DotRule {
    void (*Check)(int subject);
    DotRuns Runs;
    bool IsDue = false;  // one of its currencies has changed

    void CheckSubjects() {
        constexpr int FailureLog = 13;
        // Cleared before the rule runs, so a currency that changes meanwhile marks it again.
        IsDue = false;
        for (int subject = 0; subject < Runs.Subjects; ++subject)
            Utils::Attempt("RefreshNoti => ", FailureLog, [&] { Check(subject); });
    }
};

// Rules keep their places, which the events of the wallet know.
static std::map<eNoti, std::list<DotRule>>& Rules() {
    // Made at the first call, since AddRule runs from static initialisers in other sources, whose
    // order is not fixed.
    static std::map<eNoti, std::list<DotRule>> rules;
    return rules;
}

static void ForEachRule(const auto& act) {
    for (auto& [name, rules] : Rules()) std::ranges::for_each(rules, act);
}

static void CheckDue() {
    // Also stops recursion: a rule that asks for a dot while it runs finds the flag down and gets
    // its answer at once.
    if (!std::exchange(isAnyDue, false)) return;
    ForEachRule([](DotRule& rule) {
        if (rule.IsDue) rule.CheckSubjects();
    });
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
    // Cuts one segment off the front for each step. For "tab_skill/subtab_bow/cell_new13" and
    // position 1, "subtab_bow/cell_new13" is left, and its part before the slash is compared as a
    // whole.
    for (; position > 0; --position) {
        const std::size_t slash = path.find('/');
        if (slash == std::string_view::npos) return false;
        path.remove_prefix(slash + 1);
    }
    return path.substr(0, path.find('/')) == segment;
}

static auto Erase(decltype(paths)::iterator stored) {
    // The index entries go first, as they view the string that is destroyed with the path.
    for (const std::string_view segment : engine::Split(*stored, '/'))
        segments.erase({segment, *stored});
    return paths.erase(stored);
}

void SetNoti(std::string_view path) {
    const auto [stored, isNew] = paths.emplace(path);
    // Lighting a lit dot is no change, so rules may repeat it without causing a refresh.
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
    CheckDue();
    const std::ptrdiff_t position = std::ranges::count(path, '/');
    const std::string_view last = path.substr(path.rfind('/') + 1);
    if (path.empty()) return false;
    // The empty path sorts before all others, so this starts at the first path with that segment.
    for (auto it = segments.lower_bound({last, ""}); it != segments.end() && it->first == last;
         ++it) {
        // Both tests are needed. For "tab_skill/subtab_bow", the path "tab_card/subtab_bow" has
        // the right segment at position 1 but does not hold the text; the second test refuses a
        // segment found at another depth.
        if (Holds(it->second, path) && HasSegment(it->second, position, last)) return true;
    }
    return false;
}

bool IsShowContains(std::string_view text) {
    CheckDue();
    return std::ranges::any_of(paths, [&](const std::string& path) { return Holds(path, text); });
}

int Version() {
    CheckDue();
    return version;
}

void Check(eNoti name, int subject) {
    for (const DotRule& rule : Rules()[name]) Guard([&] { rule.Check(subject); });
}

void CheckAll() {
    ForEachRule([](DotRule& rule) {
        if (!rule.Runs.AsksServer && !rule.Runs.TellsNew) rule.CheckSubjects();
    });
}

// Only rules that exist by now are followed, so it must be called after they are added. The
// handlers keep references to them, which a list leaves valid as it grows.
void FollowWallet(const Object* owner) {
    ForEachRule([owner](DotRule& rule) {
        for (const eItemType currency : rule.Runs.Currencies)
            Wallet::Changed(currency).Add(owner, [&rule] { rule.IsDue = isAnyDue = true; });
    });
}

bool HasRule(eNoti name) { return !Rules()[name].empty(); }

bool AddRule(eNoti name, void (*check)(int subject), DotRuns runs) {
    std::list<DotRule>& rules = Rules()[name];
    // The same function counts once under a name, and the first runs given for it stay.
    if (std::ranges::count(rules, check, &DotRule::Check) == 0)
        rules.push_back({check, std::move(runs)});
    return true;
}

static Routine Print(Commands::Words) {
    CheckDue();
    const std::vector<std::string> lit(paths.begin(), paths.end());
    std::printf("{\"dots\": %s}\n", ToJson(lit).c_str());
    co_return;
}

static const bool hasCommand = Commands::Add("dots", "prints the paths of the red dots", &Print);

}  // namespace game::KxNoti
