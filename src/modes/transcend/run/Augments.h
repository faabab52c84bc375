#pragma once

#include <array>

#include "shell/Screen.h"

namespace game {

// The gifts that were chosen in this run of the transcend dungeon.
namespace Augments {

constexpr int None = -1;
using Offer = std::array<int, 3>;  // `None` fills it up

const std::vector<int>& Chosen();
Offer DrawRandomAugmentationId();  // first levels that are new, and next levels of those chosen
void AddAgumentation(int rNo);
void Clear();

}  // namespace Augments

// Holds the game still until one of the offers is taken: by the player, or, if he has left his hero
// alone, by itself.
class PopupTranscendDungeonSelect : public Popup {
public:
    DESCRIBE(PopupTranscendDungeonSelect, Popup);

    void Init(const Augments::Offer& offer);

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Button>, _btnConfirm);

    HANDLER(OnclickCell) { _btnConfirm->LooksEnabled = true; }
    HANDLER(OnclickConfirm);

    Routine ChooseForTheAbsent();
    void OnClosed() override { _pause.Release(); }
    void OnHidden() override { _pause = _backKey = {}; }

    Token _pause;
    Token _backKey;  // a gift has to be chosen
};

}  // namespace game
