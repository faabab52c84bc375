#pragma once

#include "pets/common/PetPage.h"
#include "shell/Screen.h"

namespace game {

// The lobby of an arena, over which its pages lie.
class ArenaPopup : public Popup {
public:
    DESCRIBE(ArenaPopup, Popup);

    bool StepBack() override;  // closes the uppermost page
    void OnHidden() override;

protected:
    // Above those that it has, and made later than the rest.
    void AddPages(const std::vector<Ref<PetPage>>& pages);

private:
    FIELD(std::vector<Ref<PetPage>>, _pages);  // the lowest first
};

}  // namespace game
