#pragma once

#include <string>
#include <vector>

#include "core/RewardData.h"
#include "shell/Popup.h"

namespace engine {
class Grid;
class Text;
}  // namespace engine

namespace game {

class CellReward;

// Shows rewards that were granted already; `KxUi::ShowRewards` opens and fills it. It never stands
// on the stack of popups.
class PopupReward : public Popup {
public:
    DESCRIBE(PopupReward, Popup);

    // Closes by itself after the real seconds, or with 0 only by a tap.
    void Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
              const std::string& titleKey = "");

    void OnDisablePopup() override;

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Grid>, _rtLayoutRoot);

    void ShowCells(const std::vector<RewardData>& rewards);

    std::vector<Ref<CellReward>> _cellList;
};

}  // namespace game
