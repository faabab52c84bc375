#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// One tab of a strip. In templates: `tab "key" click=OnClickTab:1`.
class CellTab : public Component {
public:
    DESCRIBE(CellTab);

    void SetEnable(bool enable);
    bool IsEnable() const { return _enable; }

private:
    FIELD(Ref<Image>, _imgTab);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Color, _enableColor) = White;
    FIELD(Color, _disableColor) = {0.74F, 0.76F, 0.9F, 1};

    bool _enable = false;
};

// A strip of tabs, of which one is chosen: the first, unless its screen chooses before that.
class CommonTab : public Component {
public:
    DESCRIBE(CommonTab);

    HANDLER(OnClickCell, int idx);
    void CancelAwakeGlide();

private:
    FIELD(std::vector<Ref<CellTab>>, _cells);
    FIELD(Ref<GameObject>, _tsLine, eRule::Optional);  // glides to the chosen tab
    FIELD(bool, _isMoveY) = false;
    FIELD(Vector3, _scale) = {0.8F, 1, 1};  // of the line

    void OnCreate() override;
};

}  // namespace game
