#pragma once

#include "Prelude.h"
#include "core/PlayerAction.h"
#include "engine/base/Token.h"
#include "engine/ui/Widgets.h"
#include "playerdata/Wallet.h"

namespace game {

// "1,234" for what is counted by the piece, "12.34A" for what grows without end.
std::string AmountText(eItemType kind, double amount);

// `money item=eqOverStone`: what the player has of it, for as long as it shows.
class CurrencyItem : public Component {
public:
    DESCRIBE(CurrencyItem);

    void Show(eItemType item);

    // For rewards that the record holds and an animation has yet to bring: no `money` shows them
    // before the token goes.
    [[nodiscard]] static Token HoldBack(std::vector<RewardData> rewards);

private:
    FIELD(eItemType, Item) = eItemType::none;
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCnt);

    void OnEnable() override { Show(Item); }
    void OnLateUpdate() override;
    void Write();
    double HeldBack() const;

    double _shown = 0;
    bool _isAwaiting = false;  // something that is held back
};

// `price-button "verb" click=` and `price-hold "verb" act= done=`. It keeps a copy of the action
// and follows the wallet: a price that the player lacks is red, and the button dull whenever the
// action would be refused. Taps arrive all the same, so that `KxUi::Try` can tell why.
class PriceButton : public Component {
public:
    DESCRIBE(PriceButton);

    template <std::derived_from<PlayerAction> Action>
    void Show(Action action) {
        _action = std::make_shared<Action>(std::move(action));
        Follow(_action->Prices());
    }
    void Show(const Price& price);  // for what is no action
    void Stop();                    // ends the repeats of a `price-hold`
    void SetVerb(std::string_view key) { _txtVerb->Key = key; }

private:
    FIELD(Ref<Button>, _button);
    FIELD(Ref<Text>, _txtVerb);
    FIELD(Ref<GameObject>, _goPrices);
    FIELD(std::vector<Ref<Image>>, _imgPrices);
    FIELD(std::vector<Ref<Text>>, _txtPrices);

    void OnEnable() override { _isStale = true; }
    void OnLateUpdate() override;
    void Follow(std::vector<Price> prices);
    void ShowLook();

    std::shared_ptr<const PlayerAction> _action;
    std::vector<Price> _prices;
    std::vector<eItemType> _followed;
    bool _isStale = false;
};

}  // namespace game
