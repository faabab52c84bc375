#pragma once

#include <map>

#include "engine/object/Manager.h"
#include "shell/Screen.h"

namespace game {

// Stands on the HUD, and lets each calendar open by itself once a day while a stamp is due.
class AttendanceOffer : public Manager<AttendanceOffer> {
public:
    DESCRIBE(AttendanceOffer);

    struct Calendar {
        ePopup Kind;
        bool (*IsOpen)();
        bool (*IsDue)();
        bool IsFirst = false;  // it takes its turn before the others
    };

    static bool Add(Calendar calendar);
    static void NoteShowing(ePopup kind);

private:
    void OnPublished() override;
    bool IsFirstOpen(ePopup kind) const;
    void FirstOpen(const Calendar& calendar);

    std::map<ePopup, std::string> _shownOn;
};

}  // namespace game
