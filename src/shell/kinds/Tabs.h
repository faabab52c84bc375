#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"
#include "shell/ePopup.h"
#include "shell/guide/GuidContent.h"

namespace game {

class UiUnlockBtn;

// One tab of a strip: `tab "key" sprite= page= path= type=`.
class CellTab : public Component {
public:
    DESCRIBE(CellTab);

    void SetEnable(bool enable);
    bool IsEnable() const { return _enable; }
    bool IsLocked() const;
    void SetGuidePath(std::string path);  // the hand leaves the chosen tab alone

private:
    friend class CommonTab;

    FIELD(TemplateName, _template);                 // of its page
    FIELD(Ref<GameObject>, Body, eRule::Optional);  // the page, once made or if written in place
    FIELD(ePopup, _opens) = ePopup::None;           // in place of being chosen
    FIELD(std::string, _guidePath);
    FIELD(Ref<GuidContent>, _guide);
    FIELD(Ref<UiUnlockBtn>, _unlock);
    FIELD(Ref<Image>, _imgTab);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Color, _enableColor) = White;
    FIELD(Color, _disableColor) = {0.74F, 0.76F, 0.9F, 1};
    HANDLER(OnClickSelf);

    void OnCreate() override { SetGuidePath(_guidePath); }

    bool _enable = false;
};

// A strip of tabs, of which one is chosen: the first that is open, unless its screen chooses
// before the first frame. A page is made in `pages=` when it is first shown, and then kept.
class CommonTab : public Component, public GuideStop {
public:
    DESCRIBE(CommonTab);

    HANDLER(OnClickCell, int idx);  // marks the tab and shows its page
    void Select(int idx);           // and calls `change=`, as a tap does
    int Selected() const { return _selected; }

    CellTab& Tab(int idx) const { return *Tabs().at(idx); }

    // A component of a page, which is made if need be.
    template <class T>
    T* Page(int idx) {
        const GameObject* page = PageOf(Tab(idx));
        return page ? page->GetComponent<T>() : nullptr;
    }

    void AgainEnable(ePopup closedAbove);  // hands it on to the `UIPopupChild`s of the page
    void ShowWay(std::string_view guidePath) override;

private:
    friend class CellTab;

    FIELD(Event<int>, Change);
    FIELD(Ref<GameObject>, Pages, eRule::Optional);
    FIELD(Ref<GameObject>, _tsLine, eRule::Optional);  // glides to the chosen tab
    FIELD(bool, _isMoveY) = false;
    FIELD(Vector3, _scale) = {0.8F, 1, 1};  // of the line

    void OnStart() override;
    std::vector<CellTab*> Tabs() const;
    GameObject* PageOf(CellTab& tab);
    void GlideTo(CellTab& tab);

    int _selected = -1;
};

}  // namespace game
