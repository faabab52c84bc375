#pragma once

#include "shell/Screen.h"

namespace game {

struct EventExchangeSpecData;

// What tells one exchange from another.
struct ExchangeShop {
    enum eUpload { WhenHidden, AtOnce };  // with the arena's and the guild's record
    using Row = EventExchangeSpecData;

    int Id = 0;                            // the `event_rNo` of its rows; 0 shows none
    eItemType Currency = eItemType::none;  // none: each row's own `exchange_type`
    std::string LogTag{};
    std::string LackKey = "need_currency_desc";
    std::string SoldOutKey{};  // "": the words for the row's kind of reset
    eUpload Upload = WhenHidden;

    // Each may be left out.
    std::function<void(const Row&, int balanceBefore, int balanceAfter)> Log{};
    std::function<double(double listed)> Discount{};
    std::function<bool(const Row&)> IsOpen{};  // else a tap is passed over
    std::function<bool(const Row&)> IsWorthUpload{};
    std::function<DateTime()> NextReset{};  // is counted down in the head

    static ExchangeShop OfEvent(int eventRno);  // regular or special
    std::vector<const Row*> Rows() const;       // in their order, without those that nobody counts
};

// One purchase of a row.
class Exchange : public PlayerAction {
public:
    Exchange(ExchangeShop shop, const EventExchangeSpecData& row);

    int Left() const;        // in this day, week or event
    bool IsEndless() const;  // its limit is beyond what anybody buys
    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override { return {_price}; }
    std::string_view LackKey() const override { return _shop.LackKey; }
    std::optional<RewardData> Reward() const;

private:
    void Do() override;
    std::string LogTag() const override { return _shop.LogTag; }
    eSave Saving() const override;

    ExchangeShop _shop;
    const EventExchangeSpecData* _row;
    Price _price;
};

// `exchange-page "title" topic=`: the market's head with the player's money, and the offers. It
// follows wallet and resets, and asks for a second tap.
class ExchangePage : public Component {
public:
    DESCRIBE(ExchangePage);

    void Show(ExchangeShop shop);
    void RefreshCells();
    void RequestSaveServerData() { _isSaveServerData = true; }
    const ExchangeShop& Shop() const { return _shop; }

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Countdown>, _countdown);
    FIELD(std::vector<Ref<CurrencyItem>>, _money, eRule::Optional);
    HANDLER(OnTimeUp);

    void OnEnable() override;
    void OnDisable() override;

    ExchangeShop _shop;
    bool _isSaveServerData = false;
};

}  // namespace game
