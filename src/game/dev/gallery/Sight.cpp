/*
 * Boils the visible tree down to a map from places to looks, both of them hashes, so that two
 * moments can be compared without holding on to objects. Now lays out the canvases and sends each
 * layer through Visit, which mixes the names on the way down into a key and stores what LooksOf
 * makes of the object. ChangedSince compares two such maps key by key.
 */
#include "game/dev/gallery/Sight.h"

#include <cmath>
#include <map>

#include "Prelude.h"
#include "engine/figure/Figure.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/widgets/Slider.h"

namespace game {

namespace {

// Order counts, since each part is folded into the result of those before it. Types count too, as
// they pick the std::hash, so a place must be mixed from the same types each time.
template <class... Parts>
std::size_t Mixed(std::size_t seed, const Parts&... parts) {
    ((seed = (seed ^ std::hash<Parts>()(parts)) * 0x9E3779B97F4A7C15ULL), ...);
    return seed;
}

// A press changes none of it but the look of an image.
std::size_t LooksOf(const GameObject& object) {
    const Vector3 at = object.Position;
    // Rounding hides a slight drift: an X of 10.2 and one of 10.4 both give 10. A scale that goes
    // from 1.02 to 1.06 does show, as 10 and then 11.
    std::size_t looks = Mixed(1, std::lround(at.X), std::lround(at.Y),
                              std::lround(*object.Rotation), std::lround(object.Scale->X * 10));
    for (const auto& component : object.ComponentList()) {
        if (const auto* text = Cast<Text>(*component)) {
            looks = Mixed(looks, *text->Value);
        } else if (const auto* image = Cast<Image>(*component)) {
            const Color tint = image->Tint;
            looks = Mixed(looks, *image->Sprite, *image->Skin, *image->Amount, tint.R + 2 * tint.G,
                          tint.B + 2 * tint.A, image->Look == eLook::Off);
        } else if (const auto* gauge = Cast<Gauge>(*component)) {
            looks = Mixed(looks, *gauge->Value);
        } else if (const auto* slider = Cast<Slider>(*component)) {
            looks = Mixed(looks, *slider->Value);
        } else if (const auto* group = Cast<Group>(*component)) {
            looks = Mixed(looks, *group->Alpha);
        } else if (const auto* figure = Cast<Figure>(*component)) {
            looks = Mixed(looks, *figure->ModelName, std::string(figure->StateName()));
        }
    }
    return looks;
}

}  // namespace

void Sight::Visit(const GameObject& object, std::size_t place) {
    if (&object == _without) return;
    _looks[place] = LooksOf(object);
    std::map<std::string_view, int> namesakes;
    for (const auto& child : object.ChildList()) {
        const Canvas* canvas = child->GetComponent<Canvas>();
        // A layer is left to Now, which visits it as a root of its own.
        const bool isElsewhere = canvas && (!canvas->IsEnabled() || canvas->IsLayer());
        // Hidden children are numbered too. Of three named alike, the others keep 1 and 2 when the
        // first is hidden, and so keep their places.
        const int number = namesakes[child->Name]++;
        if (child->IsActiveSelf() && !isElsewhere) Visit(*child, Mixed(place, child->Name, number));
    }
}

Sight Sight::Now(const GameObject* without) {
    Sight sight;
    // Compare only Sights that leave out the same object, or what it holds comes out as new or
    // gone.
    sight._without = without;
    Canvas::LayOutAll();
    std::map<std::string_view, int> namesakes;
    for (const Canvas* layer : Canvas::Layers()) {
        const GameObject& object = layer->GetGameObject();
        sight.Visit(object, Mixed(2, object.Name, namesakes[object.Name]++));
    }
    return sight;
}

Sight::Places Sight::ChangedSince(const Sight& before) const {
    Places changed;
    for (const auto& [place, looks] : _looks) {
        const auto old = before._looks.find(place);
        if (old == before._looks.end() || old->second != looks) changed.insert(place);
    }
    // The loop above cannot meet what is gone. If a and b were there and now a and c are, it finds
    // c, and this one finds b.
    for (const auto& [place, looks] : before._looks) {
        if (!_looks.contains(place)) changed.insert(place);
    }
    return changed;
}

}  // namespace game
