#pragma once

#include "Prelude.h"
#include "engine/base/Token.h"
#include "engine/ui/Widgets.h"

namespace game {

// A box with a title and some words that stands above what it explains, until the next touch or the
// back key.
class TooltipPanel : public Component {
public:
    DESCRIBE(TooltipPanel);

    void SetText(std::string_view titleKey, std::string_view descKey);
    void SetTitle(const std::string& text);  // in place of its key
    void SetDesc(const std::string& text);
    void Show() { GetGameObject().SetActive(true); }
    // With `left` its left edge lies at that of the target. It never leaves the screen sideways,
    // and stands below a target that has no room above it.
    void Show(const Rect& target, float widthSize, eAlign alignment = eAlign::center);

private:
    FIELD(Ref<Rect>, _content);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);

    void OnEnable() override;
    void OnDisable() override { _backKey.Release(); }
    void OnUpdate() override;
    HANDLER(Hide) { GetGameObject().SetActive(false); }

    Token _backKey;
};

namespace KxUi {
// The values fill the "{0}" of the title and of the words.
void ShowTooltip(const Rect& target, float width, std::string_view titleKey,
                 std::string_view descKey, const std::string& titleValue = "",
                 const std::string& descValue = "");
}  // namespace KxUi

}  // namespace game
