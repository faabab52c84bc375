#pragma once

#include "pets/common/PetPage.h"
#include "shell/Screen.h"

namespace game {

// The lobby of an arena, over which its pages lie.
class ArenaPopup : public Popup {
public:
    DESCRIBE(ArenaPopup, Popup);

    void OnHidden() override;

protected:
    // Those that are made later than the rest.
    void AddPages(const std::vector<Ref<PetPage>>& pages);

private:
    FIELD(std::vector<Ref<PetPage>>, _pages);
};

}  // namespace game
