/*
 * Sells the rows of an exchange for coins. An ExchangeShop holds what differs between exchanges,
 * Exchange turns one row into a purchase with price, obstacle and reward, and the page draws a
 * cell for each row. A click builds a fresh Exchange, asks for a second tap if the purchase is
 * allowed, and hands it to KxUi::Try. After a success the cell celebrates, may request an upload
 * for the time the page is hidden, and tells of the change. What is left of a row comes from its
 * limit and the player's event records.
 */
#include "shop/exchange/ExchangePage.h"

#include "core/online/GameLogs.h"
#include "game/dev/Showcase.h"
#include "playerdata/Resets.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/shop/Orders.h"
#include "shell/widgets/TooltipPanel.h"
#include "shell/widgets/TwoTouchChecker.h"
#include "tables/live/EventTables.h"

namespace game {

namespace {

constexpr double ExchangeRewardSeconds = 3;
constexpr double SecondTapSeconds = 2;
constexpr float ExchangeTooltipWidth = 350;

// Drawing must make no entry in the record.
int TimesExchanged(const EventExchangeSpecData& row) {
    const EventUserData& events = KxUserData::Mine().Event();
    // Daily, weekly and one-time purchases are recorded in separate lists. Any other reset type
    // would be looked up in the last one.
    const auto& list = row.purchase_reset_type == eResetDate::daily    ? events._exchangeList
                       : row.purchase_reset_type == eResetDate::weekly ? events._exchangeWeeklyList
                                                                       : events._exchangeOnceList;
    const EventExchangeUserData* record = list.Find(row.rNo);
    return record ? record->_buyCnt : 0;
}

const char* ByReset(const EventExchangeSpecData& row, const char* daily, const char* weekly,
                    const char* once) {
    if (row.purchase_reset_type == eResetDate::daily) return daily;
    return row.purchase_reset_type == eResetDate::weekly ? weekly : once;
}

std::string CountText(const EventExchangeSpecData& row, int left) {
    return ToLocalizedStringFormat(
        ByReset(row, "event_buy_cnt_desc", "event_week_buy_cnt_desc", "event_once_buy_cnt_desc"),
        Format(left > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}", left, row.purchase_count));
}

}  // namespace

ExchangeShop ExchangeShop::OfEvent(int eventRno) {
    ExchangeShop shop{
        .Id = eventRno, .LogTag = "이벤트 교환소", .LackKey = "event_need_currency_desc1"};
    shop.Log = [](const Row& row, int, int left) {
        Utils::BackendLog_EventExchange(row.rNo, left);
    };
    shop.IsOpen = [](const Row& row) {
        // The coin's name decides which event must be running, so rows of the same exchange can
        // differ in being open.
        const bool isSpecial = row.exchange_type.starts_with("special_");
        return (isSpecial ? KxSpecData::GetSpecialEvent() : KxSpecData::GetEvent()) != nullptr;
    };
    shop.IsWorthUpload = [](const Row& row) {
        return Contains(row.reward_type, "equip") || Contains(row.reward_type, "random");
    };
    return shop;
}

std::vector<const EventExchangeSpecData*> ExchangeShop::Rows() const {
    std::vector<const Row*> rows;
    for (const Row& row : KxSpecData::GetEventExchangeList()) {
        const eResetDate reset = row.purchase_reset_type;
        // Relies on the order of the enum: whatever lies from `daily` to `once` is taken in.
        const bool isCounted = reset >= eResetDate::daily && reset <= eResetDate::once;
        if (row.event_rNo == Id && isCounted) rows.push_back(&row);
    }
    return rows;
}

Exchange::Exchange(ExchangeShop shop, const EventExchangeSpecData& row)
    : _shop(std::move(shop)), _row(&row) {
    const bool hasOwn = _shop.Currency != eItemType::none;
    _price.Kind = hasOwn ? _shop.Currency : Utils::ReplaceItemType(row.exchange_type);
    // The amount is fixed here, so that Prices and the log entry in Do agree within one purchase.
    _price.Amount = _shop.Discount ? _shop.Discount(row.exchange_count) : row.exchange_count;
}

int Exchange::Left() const { return _row->purchase_count - TimesExchanged(*_row); }

bool Exchange::IsEndless() const {
    constexpr int BeyondAnybody = 999;
    // Such a row still counts down in Left and can in principle sell out.
    return _row->purchase_count >= BeyondAnybody;
}

std::optional<RewardData> Exchange::Reward() const {
    return Utils::ReplaceRewardData(_row->reward_type, _row->reward_count);
}

// The first test that hits decides, and "" means that nothing stands in the way. Room for essences
// comes last and is checked only if the wallet can pay, so that a full inventory is not named to
// somebody who lacks the coins anyway.
std::string_view Exchange::Obstacle() const {
    if (_shop.IsOpen && !_shop.IsOpen(*_row)) return Silent;
    if (Left() <= 0) {
        if (!_shop.SoldOutKey.empty()) return _shop.SoldOutKey;
        return ByReset(*_row, "event_exchange_desc2", "event_exchange_desc4",
                       "event_exchange_desc3");
    }
    if (Utils::ReplaceItemType(_row->reward_type) == eItemType::none) return Silent;
    if (!Contains(_row->reward_type, "essence") || !Wallet::Has(_price)) return "";
    const std::optional<RewardData> reward = Reward();
    return !reward || KxUserData::HasRoomForEssences({*reward}) ? "" : "essence_max_inven_desc";
}

void Exchange::Do() {
    // Reckons with a price that has already been taken: 70 in the wallet after paying 30 is logged
    // as 100 before and 70 after.
    const int left = Truncate<int>(Wallet::Count(_price.Kind));
    if (_shop.Log) _shop.Log(*_row, left + Truncate<int>(_price.Amount), left);
    KxUserData::AddExchange(_row->rNo);
    Give(_row->reward_type, _row->reward_count);
}

eSave Exchange::Saving() const {
    return _shop.Upload == ExchangeShop::AtOnce ? eSave::UploadAll : eSave::Local;
}

class BaseCellExchange : public ListCell<const EventExchangeSpecData*> {
public:
    DESCRIBE(BaseCellExchange);

    void Show(const EventExchangeSpecData* const& row) override {
        _spec = row;
        const Exchange exchange(Page().Shop(), *row);
        const int left = exchange.Left();
        _cellReward->Init(exchange.Reward().value_or(RewardData()));
        _txtBuyCnt->Value = CountText(*row, left);
        _shade->Alpha = left > 0 ? 1 : 0.45F;
        _goTooltipButton->SetActive(!row->desc_key.empty());
        _btnExchange->Show(exchange);
    }

private:
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<Text>, _txtBuyCnt);
    FIELD(Ref<GameObject>, _goTooltipButton);
    FIELD(Ref<PriceButton>, _btnExchange);

    HANDLER(OnClickTooltipButton) {
        KxUi::ShowTooltip(*_goTooltipButton->GetComponent<Rect>(), ExchangeTooltipWidth,
                          _spec->reward_type, _spec->desc_key);
    }

    HANDLER(OnClickBuy) {
        const ExchangeShop& shop = Page().Shop();
        Exchange exchange(shop, *_spec);
        // A purchase that is not allowed skips the question and goes straight to Try. The row's
        // number is the subject, so a cell that now shows another row starts again with a first
        // tap.
        if (exchange.IsAllowed() && !_twoTouchChecker.IsTwoTouch(_spec->rNo)) {
            return KxUi::ShowAlert(ToLocalizedString("buy_two_touch"));
        }
        if (!KxUi::Try(exchange, ExchangeRewardSeconds)) return;
        Celebrate({.Sparks = &_btnExchange->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Pop = &_txtBuyCnt->GetGameObject()});
        // A shop without a test of worth requests the upload after each purchase. The request only
        // sets a flag, so many purchases in one visit lead to a single upload.
        if (shop.Upload == ExchangeShop::WhenHidden &&
            (!shop.IsWorthUpload || shop.IsWorthUpload(*_spec))) {
            Page().RequestSaveServerData();
        }
        TellOfChange();
    }

    ExchangePage& Page() const { return *GetGameObject().GetComponentInParent<ExchangePage>(); }

    const EventExchangeSpecData* _spec = nullptr;
    TwoTouchChecker _twoTouchChecker{*this, SecondTapSeconds};
};

COMPONENT(BaseCellExchange);
COMPONENT(ExchangePage);

void ExchangePage::Show(ExchangeShop shop) {
    _shop = std::move(shop);
    RefreshCells();
}

void ExchangePage::RefreshCells() {
    const std::vector<const EventExchangeSpecData*> rows = _shop.Rows();
    std::vector<eItemType> kinds;
    for (const EventExchangeSpecData* row : rows) {
        const eItemType kind = Exchange(_shop, *row).Prices().front().Kind;
        // Each counted coin appears once, in the order in which the rows first ask for it.
        if (Wallet::IsCounted(kind) && std::ranges::count(kinds, kind) == 0) kinds.push_back(kind);
    }
    // Spare slots are hidden, and coins beyond the number of slots are not shown.
    for (std::size_t i = 0; i < _money.size(); ++i) {
        _money[i]->GetGameObject().SetActive(i < kinds.size());
        if (i < kinds.size()) _money[i]->Show(kinds[i]);
    }
    _shop.NextReset ? _countdown->Until(_shop.NextReset()) : _countdown->Clear();
    _cells->Show(rows);
}

void ExchangePage::OnEnable() {
    for (Event<>* reset :
         {&KxEventHandler::CallDayPass, &KxEventHandler::CallWeekPass,
          &KxEventHandler::CallDay5HourPass, &KxEventHandler::CallWeek5HourdPass}) {
        reset->Add(this, &ExchangePage::RefreshCells, eSpan::Enabled);
    }
    // The listeners last only while the page is enabled, so this catches up on resets that came
    // while it was hidden.
    RefreshCells();
}

void ExchangePage::OnTimeUp() { KxUserData::Check5HourPass(); }

void ExchangePage::OnDisable() {
    // Clears the flag in the same step, so that hiding the page again without a new request
    // uploads nothing.
    if (std::exchange(_isSaveServerData, false)) KxUserData::SaveAllServerData();
}

static void ShowSampleExchange() {
    const ExchangeShop shop = ExchangeShop::OfEvent(100);
    Showcase::Give("event_exchange", 45);
    // Buys out the third row, so that the sample includes a sold-out cell. The event needs at
    // least three counted rows, as `at` throws otherwise.
    const EventExchangeSpecData& soldOut = *shop.Rows().at(2);
    for (int i = 0; i < soldOut.purchase_count; ++i) KxUserData::AddExchange(soldOut.rNo);
    Templates::Create("ExchangeSample").GetComponentInChildren<ExchangePage>()->Show(shop);
}

// Exists for its initialiser, which registers the sample while static objects are being set up.
static const bool isExchangeShown = Showcase::Add("ExchangeSample", &ShowSampleExchange);

}  // namespace game
