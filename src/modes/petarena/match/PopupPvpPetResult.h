/*
 * Declares the popup shown after a pet match, which takes a result that may be missing, the damage
 * of each pet and a callback for closing.
 */
#pragma once

#include "modes/arenas/ArenaParts.h"
#include "modes/petarena/match/PvpPetTotalDamage.h"

namespace game {

class PopupPvpPetResult : public ArenaResultPopup {
public:
    DESCRIBE(PopupPvpPetResult, ArenaResultPopup);

    void Init(const std::optional<PvpResultData>& result, const std::vector<PetDamage>& ranking,
              std::function<void()> onClose);

private:
    FIELD(Ref<ItemList>, _slotPetDamageRank);
    FIELD(Ref<GameObject>, _goPleaseTouch);
    HANDLER(OnclickClose);
};

}  // namespace game
