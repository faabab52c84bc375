#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/text/TextBlock.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

class Text;

// The localisation key of a text. Setting it sets the text's `Value`, which then follows the
// language until something else is written there.
class TextKey {
public:
    explicit TextKey(Text* owner) : _owner(owner) {}
    TextKey(const TextKey&) = delete;

    TextKey& operator=(std::string_view key);
    const std::string& operator*() const { return _key; }
    void Refresh();

private:
    Text* _owner;
    std::string _key;
    std::string _shown;
};

bool ReadSetting(std::string_view text, TextKey& value);

// Text in a box. What is too long shrinks to 18, then wraps.
class Text final : public Widget {
public:
    DESCRIBE(Text, Widget);
    // The styles 0 to 6 stand for the grades, and are in their colours.
    static constexpr int PlainStyle = 7;
    static constexpr int TitleStyle = 8;  // from gold to orange

    FIELD(Property<std::string>, Value){this};
    FIELD(TextKey, Key){this};
    FIELD(Property<float>, Size){this, 24};
    FIELD(Property<Color>, Outline){this, TextStyle().Outline};  // none when clear
    FIELD(Property<float>, OutlineWidth){this, 0};               // 0 is the usual
    FIELD(Property<int>, Style){this, PlainStyle};
    FIELD(Property<eAlign>, Align){this, eAlign::center};
    FIELD(Property<eVertical>, Vertical){this, eVertical::middle};
    FIELD(Property<Box>, Pad){this};
    FIELD(Property<bool>, Wrap){this, false};  // a paragraph: wraps first, shrinks only then
    FIELD(Property<bool>, Shrinks){this, true};
    FIELD(Property<bool>, Tags){this, true};  // otherwise they are printed

    Property<int> ShownLetters{this, -1};  // -1 is all

    // These lay the text out, also without a display.
    bool Fits();
    float SizeInBox(float size);    // to which letters of this size would shrink
    float WidthWithin(float room);  // of its lines, which may leave some of the room free
    std::vector<std::u32string> Lines() { return LaidInBox().Lines(); }
    Vector2 End();  // where a caret stands

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
    bool IsAnimated() const override { return _block.IsAnimated(); }
    float NaturalWidth(float height) override;
    float NaturalHeight(float width) override;

private:
    TextStyle MakeStyle() const;
    void ForgetWhatChanged();
    const TextBlock& LaidIn(Vector2 room);
    const TextBlock& LaidInBox();
    Box Inner() const;

    TextBlock _block;
    std::string _laidValue;
    TextStyle _laidStyle;
    int _fontsVersion = -1;
    std::optional<Vector2> _laidRoom;
    std::optional<float> _openWidth;      // with all the room that it likes
    std::optional<Vector2> _wrappedSize;  // the height for one width
};

}  // namespace engine
