#pragma once

#include <string>
#include <string_view>

#include "Prelude.h"

namespace game {

// Whether these whole segments are a part of the guide path.
bool LiesOn(std::string_view segments, std::string_view guidePath);

// A component of a screen that turns to what the guide wants when the guide has opened that screen:
// tabs choose their page, a list scrolls to its row.
class GuideStop {
public:
    virtual void ShowWay(std::string_view guidePath) = 0;

    // Tells all that show in the screen, also those that come to show by it.
    static void LeadThrough(const GameObject& screen, const std::string& guidePath);

protected:
    ~GuideStop() = default;
};

// Marks a control at which the guide's hand can point. Its path is some whole segments of a guide
// path: "tab_skill" and "btn_skill_equip" both lie on "tab_skill/btn_skill_equip".
class GuidContent : public Component {
public:
    DESCRIBE(GuidContent);

    void SetPath(std::string path);  // "" attracts no hand
    void SetPath(std::string path, float delay);

    // Of the controls that are in the player's reach the one that lies furthest along the guide
    // path; of equals the one that appeared last.
    static GuidContent* FurthestOn(std::string_view guidePath);

    bool IsSettled() const;  // it has been shown for its delay

private:
    FIELD(std::string, _myPath);
    FIELD(float, _delay) = 0;

    void OnEnable() override;
    void OnDisable() override;

    double _shownAt = 0;
};

}  // namespace game
