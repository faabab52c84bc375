// The packages that come at a stage or a mission: their popups and their buttons on the HUD.

#include "playerdata/shop/LimitPackages.h"

#include <deque>

#include "core/Constants.h"
#include "core/online/KxIap.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"
#include "shop/offers/OfferPopup.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/ShopTables.h"

namespace game {

// Offers one running package. `_shopData` is set by Init and emptied by OnHidden; while it is
// null, RefreshUI does nothing.
class PopupLimitShopPackage : public OfferPopup {
public:
    DESCRIBE(PopupLimitShopPackage, OfferPopup);

    // The package must not be null. Marking it as shown changes the player's own record, which is
    // why the data is saved at the end.
    void Init(ProductUserData* package) {
        _shopData = KxSpecData::GetShop(package->product_key);
        if (!_shopData) return Popup::ClosePopup();
        package->isShow = 1;
        // Depends on the type of product, so it is set at each Init and decides which button the
        // popup flies into.
        _home = KxUIBlackHole::OfProductType(_shopData->product_type);
        ShowProduct(*_shopData);
        Purchase::Offer offer = Purchase::Offer::Of(*_shopData);
        offer.LogTag = "limit_package";
        // ShowProduct has already filled the button with a plain offer; this replaces it with the
        // one that carries the log tag, so it has to come after.
        _buy->Show(std::move(offer));
        _txtPackageDesc->Value = CellPackage::DescriptionOf(*_shopData);
        _cellRewards->Show(_shopData->GetRewardDatas());
        RefreshUI();
        KxUserData::SaveData();
    }

    // Opened this way there is no package given, so the first running one is taken, and with none
    // the popup closes.
    void OnOpenedFromHud() override {
        ProductList& running = KxUserData::GetProgressLimitPackageList();
        running.empty() ? Popup::ClosePopup() : Init(&running.front());
    }

    void OnHidden() override {
        // Emptied before the check, so the check runs once per showing and a refresh during it
        // finds nothing to draw.
        if (const ShopSpecData* row = std::exchange(_shopData, nullptr); row && KxGame::ins) {
            KxUserData::CheckLimitPackage(row->product_type);
        }
    }

private:
    FIELD(Ref<Text>, _txtPackageDesc);
    FIELD(Ref<Text>, _txtTimeRemaining);
    FIELD(Ref<ItemList>, _cellRewards);

    // The package's record goes when it ends, so it is looked up each time.
    void RefreshUI() override {
        if (!_shopData) return;
        const ProductUserData* package =
            KxUserData::GetProgressLimitPackage(_shopData->product_key);
        // Calls the base directly and so skips the flight into the button.
        if (!package) return Popup::ClosePopup();
        _txtTimeRemaining->Value = CellPackage::PlayTimeLeftText(package->coolTime);
        _txtTimeRemaining->GetGameObject().SetActive(_shopData->hide_condition_type ==
                                                     ePackageHideCondition::limit_time_sec);
    }

    const ShopSpecData* _shopData = nullptr;
};

COMPONENT(PopupLimitShopPackage);

// Several of one type. Those that have come back stand last.
class PopupLimitShopPackageGroup : public Popup {
public:
    DESCRIBE(PopupLimitShopPackageGroup, Popup);

    void Init(const std::string& productType) {
        _productType = productType;
        _txtTitle->Key = productType + "_package";
        // The shelf gets a function, not a finished list, so that it can ask for the packages
        // again as they end.
        _shelf->Show([this] { return Running(); });
        CloseIfEmpty();
    }

    void OnOpenedFromHud() override { Init(std::string(Utils::PRODUCT_TYPE_LIMIT_STAGE)); }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<PackageShelf>, _shelf);

    void OnEnable() override {
        for (Event<>* change : {&KxEventHandler::CallOneSecend, &Purchase::CallGranted}) {
            change->Add(this, &PopupLimitShopPackageGroup::CloseIfEmpty, eSpan::Enabled);
        }
    }

    std::vector<Package> Running() const {
        std::vector<ProductUserData*> running =
            KxUserData::GetProgressLimitPackageList(_productType);
        // False sorts before true, and a stable sort keeps the given order within both halves.
        std::ranges::stable_sort(running, {}, &ProductUserData::isReShow);
        std::vector<Package> packages;
        bool isNoteDue = true;
        for (const ProductUserData* package : running) {
            // The exchange runs only for a package that has come back, so the first of those gets
            // the note card. Two new packages and two returned ones give cards of "", "",
            // "CellReShowCard" and "".
            const bool hasNote = package->isReShow && std::exchange(isNoteDue, false);
            packages.push_back(
                {KxSpecData::GetShop(package->product_key), hasNote ? "CellReShowCard" : ""});
        }
        return packages;
    }

    void CloseIfEmpty() {
        if (Running().empty()) ClosePopup();
    }

    std::string _productType;
};

COMPONENT(PopupLimitShopPackageGroup);

// Stands for all running packages of one type, and shows the time of the most urgent.
class CellLimitPackage : public Component {
public:
    DESCRIBE(CellLimitPackage);

    // Switches its own object off when nothing runs or the store is closed. The cell listens to no
    // event itself; the panel calls this and so brings it back.
    void Refresh() {
        const auto running = KxUserData::GetProgressLimitPackageList(_productType);
        const bool isShown = !running.empty() && !KxIap::IsStoreClosed;
        GetGameObject().SetActive(isShown);
        if (!isShown) return;
        _txtTime->Value = ShortTimeText(running.front()->coolTime);
        _txtCount->Value = ToText(running.size());
        // The count appears from two packages on; a single one shows just its time.
        _txtCount->GetGameObject().SetActive(running.size() > 1);
    }

private:
    FIELD(std::string, _productType);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtCount);

    HANDLER(OnClickSelf) {
        // Asked again at the tap, as packages may have ended since the last refresh. One opens its
        // own popup, several open the group, none does nothing.
        const auto running = KxUserData::GetProgressLimitPackageList(_productType);
        if (running.size() == 1) KxUi::Open<PopupLimitShopPackage>(running.front());
        if (running.size() > 1) KxUi::Open<PopupLimitShopPackageGroup>(_productType);
    }
};

COMPONENT(CellLimitPackage);

// Keeps the buttons on the HUD up to date and opens the popups of newly come packages one after
// another.
class LimitPackageButtonPanel : public Component {
public:
    DESCRIBE(LimitPackageButtonPanel);

private:
    FIELD(std::vector<Ref<CellLimitPackage>>, _cells);

    void OnCreate() override {
        ShowButtons();
        // Without a game there are no offers to listen to, so the buttons are drawn once and stay
        // so.
        if (!KxGame::ins) return;
        TimedOffers& offers = KxGame::ins->_offers;
        offers.CallShowLimitPackage.Add(this, &LimitPackageButtonPanel::Announce);
        offers.CallLimitPackagesChanged.Add(this, &LimitPackageButtonPanel::RefreshUI);
        Purchase::CallGranted.Add(this, &LimitPackageButtonPanel::ShowButtons);
        KxEventHandler::CallOneSecend.Add(this, &LimitPackageButtonPanel::ShowButtons);
    }

    void Announce(ProductUserData* package) {
        // The key is queued rather than the pointer, since the record may be gone by the time its
        // turn comes.
        _due.push_back(package->product_key);
        KxUi::ReservePopup(ePopup::PopupLimitShopPackage, [this] { OpenNext(); });
    }

    // Some may be over before their turn comes.
    void OpenNext() {
        while (!_due.empty()) {
            const std::string key = std::exchange(_due.front(), {});
            _due.pop_front();
            ProductUserData* running = KxUserData::GetProgressLimitPackage(key);
            // An ended package has already left the queue, so it is dropped for good and the next
            // one is tried in the same turn.
            if (!running || KxIap::IsStoreClosed) continue;
            KxUi::Open<PopupLimitShopPackage>(running);
            // One popup is opened per turn, and the rest wait for a new reservation. A reservation
            // that finds the queue empty does nothing.
            if (!_due.empty()) {
                KxUi::ReservePopup(ePopup::PopupLimitShopPackage, [this] { OpenNext(); });
            }
            return;
        }
    }

    void RefreshUI() {
        // Comes before the drawing, so that the buttons show the list as this check leaves it.
        KxUserData::CheckDoneAllLimitPackage();
        ShowButtons();
    }

    void ShowButtons() {
        for (const Ref<CellLimitPackage>& cell : _cells) cell->Refresh();
    }

    std::deque<std::string> _due;
};

COMPONENT(LimitPackageButtonPanel);

namespace {

// Removes an earlier record of the package first, so that each run starts from a new one. The key
// must have a shop row, as the result is dereferenced.
ProductUserData* RunLimitPackage(const char* key, bool isReShow = false) {
    KxUserData::RemoveLimitPackage(key);
    KxUserData::AddProgressLimitPackage(*KxSpecData::GetShop(key), isReShow);
    ProductUserData* package = KxUserData::GetProgressLimitPackage(key);
    package->isShow = 1;
    return package;
}

const bool areLimitPackagesShown =
    Showcase::Add("PopupLimitShopPackage/mission",
                  [] { KxUi::Open<PopupLimitShopPackage>(RunLimitPackage("limit_mission_4")); }) &&
    Showcase::Add("PopupLimitShopPackage/stage",
                  [] { KxUi::Open<PopupLimitShopPackage>(RunLimitPackage("limit_stage_8")); }) &&
    Showcase::Add("PopupLimitShopPackageGroup/two",
                  [] {
                      RunLimitPackage("limit_stage_4");
                      RunLimitPackage("limit_stage_10");
                      KxUi::OpenFromHud(ePopup::PopupLimitShopPackageGroup);
                  }) &&
    Showcase::Add("PopupLimitShopPackageGroup", [] {
        // The one returned package is added first, yet the sort puts it last, with the note card.
        RunLimitPackage("limit_stage_2", true);
        RunLimitPackage("limit_stage_4");
        RunLimitPackage("limit_stage_10");
        KxUi::OpenFromHud(ePopup::PopupLimitShopPackageGroup);
    });

}  // namespace
}  // namespace game
