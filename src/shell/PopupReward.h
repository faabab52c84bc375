#pragma once

#include <string>
#include <vector>

#include "core/rewards/RewardData.h"
#include "shell/Popup.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

class ItemList;

// Shows rewards that were granted already; `KxUi::ShowRewards` opens and fills it. It never stands
// on the stack of popups.
class PopupReward : public Popup {
public:
    DESCRIBE(PopupReward, Popup);

    // Closes by itself after the real seconds, or with 0 only by a tap. A few rewards that leave by
    // themselves come as a strip, which keeps neither eye nor finger from the game.
    void Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
              const std::string& titleKey = "");

    void OnDisablePopup() override;

    static PopupReward* Window();  // null unless it shows, and not as a strip

    // An enabled button, unless it scrolls or stands in a list: no strip covers it.
    static bool StaysClear(const GameObject& widget);

private:
    FIELD(std::vector<Ref<Text>>, _txtTitle);
    FIELD(std::vector<Ref<GameObject>>, _goWindow);
    FIELD(Ref<GameObject>, _goOk);
    FIELD(Ref<GameObject>, _goStrip);
    FIELD(Ref<ItemList>, _windowGrid);
    FIELD(Ref<ItemList>, _stripGrid);

    void PlaceStrip(bool isNew);
    void ShowCells(std::vector<RewardData> rewards, ItemList& grid);
};

}  // namespace game
