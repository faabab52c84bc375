#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

struct Picture;

// What `Amount` leaves of an image: its left part, or what the hand of a clock has swept.
ENUM(eCut, along, wedge);

// How a button wants its image to look.
enum class eLook { Plain, Pressed, Off };

// A skin over its box, a picture fitted into it, or plain colour. Unknown names show nothing.
class Image final : public Widget {
public:
    DESCRIBE(Image, Widget);
    FIELD(Property<std::string>, Sprite){this};   // a picture; the name of a skin serves, too
    FIELD(Property<std::string>, Skin){this};     // lies behind the picture
    FIELD(Property<bool>, Solid){this, false};    // fills the box with its tint
    FIELD(Property<bool>, Stretch){this, false};  // the picture gives up its proportions
    FIELD(Property<Box>, Pad){this};              // between box and picture

    FIELD(Property<float>, Amount){this, 1};
    FIELD(Property<eCut>, Cut){this, eCut::along};
    FIELD(Property<float>, WedgeStart){this, 0};  // in degrees, clockwise from the top
    FIELD(Property<bool>, Clockwise){this, true};

    // Takes the skin "NAME-down" or "button-off" where there is one, and is darker otherwise.
    Property<eLook> Look{this, eLook::Plain};

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
    float NaturalWidth(float height) override;
    float NaturalHeight(float width) override;
    bool HasOwnSize() override;

private:
    const Picture* FindPicture() const;
    void DrawBack(DrawList& out, const std::string& name, const Matrix& place, Color tint) const;
    void DrawPicture(DrawList& out, const Picture& picture, const Matrix& place, Box box,
                     Color tint) const;
};

}  // namespace engine
