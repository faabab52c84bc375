#pragma once

#include "Prelude.h"

namespace engine {
class Button;
}

namespace game {

// A dot that shows while something waits at the end of its path, but never on a locked button. In
// templates: `reddot _myPath=...`.
class UIRedDot : public Component {
public:
    DESCRIBE(UIRedDot);

    const std::string& Path() const { return _myPath; }
    bool IsLit() const { return _goRedDot->IsActiveSelf(); }

    void SetPath(std::string path);
    void Refresh();
    void ClearNoti();  // puts out the dot of exactly this path

private:
    FIELD(Ref<GameObject>, _goRedDot);
    FIELD(std::string, _myPath);
    FIELD(Ref<Button>, _uiButton, eRule::Optional);    // looks enabled while the dot shows
    FIELD(Ref<GameObject>, _goMenu, eRule::Optional);  // it stands for the dots in there

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnLateUpdate() override;
    bool LeadsOn() const;
    void Show(bool isLit);

    int _version = -1;  // of the paths, when it last looked
};

}  // namespace game
