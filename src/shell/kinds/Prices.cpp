/*
 * Shows what the player owns and what things cost. A CurrencyItem compares the wallet, less the
 * rewards held back, with its last number in every late update and rewrites itself on a
 * difference. A PriceButton instead subscribes to the kinds it is priced in; a change only marks
 * it stale, and the next late update redoes its colours, so many changes in a frame cost one pass.
 */
#include "shell/kinds/Prices.h"

#include <list>

#include "core/looks/KxRes.h"
#include "core/text/NumberText.h"
#include "shell/frames/Felt.h"

namespace game {

COMPONENT(CurrencyItem);
COMPONENT(PriceButton);

constexpr Color Lacking{1, 0.66F, 0.6F, 1};  // still red on a dull button

std::string AmountText(eItemType kind, double amount) {
    const std::string_view name = ToName(kind);
    const bool isExact = kind == eItemType::gem || kind == eItemType::masteryPoint ||
                         kind == eItemType::trans_upgrade_mat || Contains(name, "ticket") ||
                         name.ends_with("exchange") || name.ends_with("draw");
    // Piece-counted kinds keep their commas below this: 9,999,999 gems are written in full,
    // 10,000,000 in the short form.
    constexpr double TooLongForCommas = 1e7;
    return isExact && amount < TooLongForCommas ? Utils::GetThousandCommaText(amount)
                                                : Utils::GetNumberByKMBT(amount);
}

void CurrencyItem::Show(eItemType item) {
    Item = item;
    _imgIcon->Sprite = Utils::GetNewRewardIcon(item);
    Write();
}

// A list, because each token holds an iterator into it that must survive other entries coming and
// going in any order.
static std::list<std::vector<RewardData>> heldBack;

Token CurrencyItem::HoldBack(std::vector<RewardData> rewards) {
    const auto held = heldBack.insert(heldBack.end(), std::move(rewards));
    return Token([held] { heldBack.erase(held); });
}

double CurrencyItem::HeldBack() const {
    double sum = 0;
    for (const std::vector<RewardData>& rewards : heldBack) {
        for (const RewardData& reward : rewards) {
            if (reward._eItemType == Item) sum += reward._cnt;
        }
    }
    return sum;
}

// Coins come by the dozen in a frame, so it looks once instead of following each.
void CurrencyItem::OnLateUpdate() {
    if (Item == eItemType::none) return;
    const double held = HeldBack();
    if (Wallet::Count(Item) - held != _shown) Write();
    // The flag keeps whether something was held back at the last look, so the flash comes once,
    // when the sum falls to zero. Going from 50 to 20 only rewrites the number; from 20 to 0 also
    // celebrates.
    if (std::exchange(_isAwaiting, held > 0) && held == 0)
        Celebrate({.Flash = &GetGameObject(), .Pop = &_txtCnt->GetGameObject(), .Sound = ""});
}

void CurrencyItem::Write() {
    if (Item == eItemType::none) return;
    _shown = Wallet::Count(Item) - HeldBack();
    _txtCnt->Value = AmountText(Item, std::floor(_shown));  // bonuses leave fractions
}

void PriceButton::Show(const Price& price) {
    // Without an action ShowLook asks the wallet alone; one left from an earlier Show would go on
    // deciding whether the button looks enabled.
    _action = nullptr;
    Follow({price});
}

void PriceButton::Stop() {
    // Does nothing on a button that is no HoldButton.
    if (auto* hold = dynamic_cast<HoldButton*>(&*_button)) hold->Stop();
}

void PriceButton::Follow(std::vector<Price> prices) {
    _prices = std::move(prices);
    // Free entries take up no slot, and if nothing else remains the whole price area is hidden.
    std::erase_if(_prices, [](const Price& price) { return price.Amount == 0; });
    _goPrices->SetActive(!_prices.empty());
    for (std::size_t i = 0; i < _txtPrices.size(); ++i) {
        _txtPrices[i]->GetGameObject().Parent()->SetActive(i < _prices.size());
        if (i >= _prices.size()) continue;
        _imgPrices[i]->Sprite = Utils::GetNewRewardIcon(_prices[i].Kind);
        _txtPrices[i]->Value = AmountText(_prices[i].Kind, _prices[i].Amount);
    }
    for (const Price& price : _prices) {
        // Kinds are never unfollowed, so this check keeps repeated calls of Show from piling up
        // callbacks for the same kind.
        if (std::ranges::count(_followed, price.Kind) > 0) continue;
        _followed.push_back(price.Kind);
        Wallet::Changed(price.Kind).Add(this, [this] { _isStale = true; });
    }
    ShowLook();
}

void PriceButton::OnLateUpdate() {
    if (_isStale) ShowLook();
}

void PriceButton::ShowLook() {
    _isStale = false;
    const bool isPossible = _action ? _action->IsAllowed() : Wallet::Has(_prices);
    _button->LooksEnabled = isPossible;
    for (std::size_t i = 0; i < std::min(_prices.size(), _txtPrices.size()); ++i) {
        _txtPrices[i]->Tint = Wallet::Has(_prices[i]) ? White : Lacking;
    }
}

}  // namespace game
