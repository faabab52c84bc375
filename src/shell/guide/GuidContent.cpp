/*
 * Finds the control for the guide's hand and turns screens towards it. Controls enter a shared
 * list while they are enabled, and FurthestOn compares their paths with the guide path through
 * EndOf.
 */
#include "shell/guide/GuidContent.h"

#include <algorithm>
#include <vector>

#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"

namespace game {

COMPONENT(GuidContent);

namespace {

std::vector<GuidContent*> shown;  // in the order in which they appeared

// Where the segments end in the path; 0 when they are not in it.
std::size_t EndOf(std::string_view segments, std::string_view path) {
    if (segments.empty()) return 0;
    // Searches on after a partial hit: in "tab_skill/btn_skill_equip", "btn_skill" is refused
    // because "_" follows it, while "tab_skill" ends at 9 and "btn_skill_equip" at 25.
    for (std::size_t at = path.find(segments); at != path.npos; at = path.find(segments, at + 1)) {
        const std::size_t end = at + segments.size();
        if ((at == 0 || path[at - 1] == '/') && (end == path.size() || path[end] == '/'))
            return end;
    }
    return 0;
}

}  // namespace

bool LiesOn(std::string_view segments, std::string_view guidePath) {
    return EndOf(segments, guidePath) > 0;
}

void GuideStop::LeadThrough(const GameObject& screen, const std::string& guidePath) {
    std::vector<const Component*> told;
    const auto tellNext = [&] {
        // Searched afresh after each stop, because ShowWay may bring others to show. The told list
        // lets each be told once, which ends the loop.
        for (GuideStop* stop : screen.GetComponentsInChildren<GuideStop>()) {
            // A GuideStop must also be a Component, as the cast is used without a test.
            const auto* part = dynamic_cast<const Component*>(stop);
            if (!part->IsActiveAndEnabled() || std::ranges::count(told, part) > 0) continue;
            told.push_back(part);
            stop->ShowWay(guidePath);
            return true;
        }
        return false;
    };
    while (tellNext()) continue;
}

void GuidContent::SetPath(std::string path) { _myPath = std::move(path); }

void GuidContent::SetPath(std::string path, float delay) {
    SetPath(std::move(path));
    _delay = delay;
    // A new delay counts from now, even if the control has long been visible.
    _shownAt = Time::RealNow();
}

GuidContent* GuidContent::FurthestOn(std::string_view guidePath) {
    GuidContent* furthest = nullptr;
    // Starting at 1 rules out paths that do not match, whose end is 0.
    std::size_t furthestEnd = 1;
    for (GuidContent* content : shown) {
        const std::size_t end = EndOf(content->_myPath, guidePath);
        if (end < furthestEnd || !Reach::FindBelow(content->GetGameObject())) continue;
        furthest = content;
        furthestEnd = end;
    }
    return furthest;
}

bool GuidContent::IsSettled() const { return Time::RealNow() >= _shownAt + _delay; }

void GuidContent::OnEnable() {
    shown.push_back(this);
    _shownAt = Time::RealNow();
}

// Keeps pointers to hidden or destroyed controls out of the list.
void GuidContent::OnDisable() { std::erase(shown, this); }

}  // namespace game
