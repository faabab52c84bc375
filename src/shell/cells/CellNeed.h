#pragma once

#include "playerdata/Wallet.h"
#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

// One material of a recipe. With an amount of 0 it only shows what the player has.
struct Need {
    Price Cost;
    std::string Hindrance{};  // a word on why it cannot serve yet, in place of the count

    static std::vector<Need> Of(const std::vector<Price>& prices) {
        std::vector<Need> needs;
        for (const Price& price : prices) needs.push_back({price});
        return needs;
    }
};

// The cell of `needs size=`, which is an `ItemList`.
class CellNeed : public ListCell<Need> {
public:
    DESCRIBE(CellNeed);

    void Show(const Need& need) override;

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<Text>, _txtCount);
};

}  // namespace game
