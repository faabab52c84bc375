/*
 * Records which sheets, meaning the layers and the active popups in them, show at one moment, and
 * later finds the newer ones that older things cover. Now takes the record; once something has
 * opened, FaultsOfNew calls Added, which takes a second record and keeps what the first lacks, and
 * then probes the widgets in reach on those sheets. CanFingerTouch and FaultsOfRewardStrip need no
 * record. The probes read laid-out places, so Canvas::LayOutAll has to come before them.
 */
#include "game/dev/gallery/Pile.h"

#include <algorithm>

#include "engine/object/GameObject.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Targets.h"
#include "engine/ui/layout/Boxes.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Rect.h"
#include "engine/ui/tools/ShownFaults.h"
#include "engine/ui/widgets/Button.h"
#include "shell/PopupReward.h"
#include "shell/frames/OnTop.h"

namespace game {

namespace {

using Objects = std::vector<const GameObject*>;

bool IsInAny(const GameObject& object, const Objects& sheets) {
    return std::ranges::any_of(
        sheets, [&](const GameObject* sheet) { return Reach::IsInside(object, *sheet); });
}

// An inactive child ends the descent, so a popup under it is not recorded. A popup within a popup
// becomes a sheet of its own.
void AddPopupsBelow(const GameObject& object, std::vector<Ref<GameObject>>& sheets) {
    const Popup* popup = object.GetComponent<Popup>();
    if (popup && popup->IsActive()) sheets.emplace_back(&object);
    for (const auto& child : object.ChildList()) {
        if (child->IsActiveSelf()) AddPopupsBelow(*child, sheets);
    }
}

// Adverts, power saving and the loading overlay rightly cover every popup.
bool MayCover(const GameObject& cover, const GameObject& sheet) {
    const Canvas* layer = cover.GetComponentInParent<Canvas>();
    // The nearest canvas may be a nested one, so this climbs until it meets a layer, whose Order
    // is the one that counts.
    while (layer && !layer->IsLayer())
        layer = layer->GetGameObject().Parent()->GetComponentInParent<Canvas>();
    return sheet.GetComponent<Popup>() && layer && layer->Order > HighestLifted;
}

bool ShowsButton(const GameObject& sheet) {
    return std::ranges::any_of(sheet.GetComponentsInChildren<Button>(),
                               &Component::IsActiveAndEnabled);
}

// Only for widgets that have a Rect, as its area is read straight away.
Box PlaceOf(const GameObject& widget) {
    return Placed(widget.WorldMatrix(), widget.GetComponent<Rect>()->Area());
}

// What a finger touches in the middle of a widget, unless that has scrolled out of sight.
const GameObject* InFrontOf(const GameObject& widget) {
    const Vector2 middle = Flat(widget.WorldPosition());
    // A widget that is cut off counts as its own front, so the callers find nothing foreign over
    // it.
    return Targets::IsCutOff(widget, middle) ? &widget : Targets::At(middle);
}

}  // namespace

Pile Pile::Now() {
    Pile pile;
    for (const Canvas* layer : Canvas::Layers()) {
        const GameObject& object = layer->GetGameObject();
        pile._sheets.emplace_back(&object);
        AddPopupsBelow(object, pile._sheets);
    }
    return pile;
}

bool Pile::CanFingerTouch(const GameObject& widget) {
    Canvas::LayOutAll();
    const GameObject* front = InFrontOf(widget);
    return front && Reach::IsInside(*front, widget);
}

std::vector<const GameObject*> Pile::Added() const {
    Objects added;
    // The loop binds to a member of the temporary Pile, which keeps that whole Pile alive until
    // the loop ends.
    for (const Ref<GameObject>& sheet : Now()._sheets) {
        if (std::ranges::count(_sheets, sheet) == 0) added.push_back(sheet.Get());
    }
    return added;
}

std::vector<std::string> Pile::FaultsOfNew() const {
    std::vector<std::string> faults;
    const Objects added = Added();
    Canvas::LayOutAll();
    const std::vector<GameObject*> inReach = Reach::All();
    const std::vector<GameObject*> fromFront = Targets::FromFront();
    for (const GameObject* sheet : added) {
        Objects widgets;
        for (const GameObject* widget : inReach) {
            if (Reach::IsInside(*widget, *sheet)) widgets.push_back(widget);
        }
        const std::string name = ShownFaults::PathOf(*sheet);
        if (widgets.empty()) {
            // Without a widget in reach there is no middle to probe, so the last entry of
            // FromFront is taken as the cover.
            const GameObject* cover = fromFront.empty() ? nullptr : fromFront.back();
            if (!cover || IsInAny(*cover, added) || MayCover(*cover, *sheet)) continue;
            if (!ShowsButton(*sheet)) continue;
            faults.push_back(name + ": it has opened behind " + ShownFaults::PathOf(*cover));
        }
        for (const GameObject* widget : widgets) {
            if (Targets::TraitsOf(*widget).IsBackdrop) continue;
            const GameObject* front = InFrontOf(*widget);
            // Any new sheet may lie in front, not just this one: if two popups open together, the
            // second may cover the first without a fault.
            if (!front || IsInAny(*front, added)) continue;
            faults.push_back(ShownFaults::PathOf(*widget) + ": it has opened under " +
                             ShownFaults::PathOf(*front));
        }
    }
    return faults;
}

std::vector<std::string> FaultsOfRewardStrip() {
    const GameObject* strip = ShownFaults::FindShown("_goStrip");
    // At a scale of 0.8, say, XX is not 1 and the answer is empty, so the check tells something
    // only once the strip has its full size.
    if (!strip || strip->WorldMatrix().XX != 1) return {};  // it still grows
    Canvas::LayOutAll();
    std::vector<std::string> faults;
    const Box covered = PlaceOf(*strip);
    for (const GameObject* widget : Reach::All()) {
        if (!PopupReward::StaysClear(*widget) || !Overlap(covered, PlaceOf(*widget))) continue;
        faults.push_back(ShownFaults::PathOf(*widget) + ": the strip of rewards lies over it");
    }
    return faults;
}

}  // namespace game
