/*
 * Sells a step up in VIP level as an offer that runs out, through a popup and a button that leads
 * to it. The offers live in the _showVipPack list of the user data. Popup and button remember a
 * product and look its offer up again when they need it, because the record may have gone in the
 * meantime.
 */
#include "core/online/KxIap.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/shop/Vip.h"
#include "shop/offers/OfferPopup.h"
#include "shop/pages/CellPackage.h"
#include "shop/vip/VipWidgets.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

namespace game {

// The result points into the live list and can be null, so callers test it and use it at once.
static ProductUserData* FindVipOffer(const std::string& productKey) {
    return FindBy(KxUserData::Mine().Data()._showVipPack, &ProductUserData::product_key,
                  productKey);
}

// A row's first two counts are the level at which it is offered and the one to which it leads.
class PopupVipPackage : public OfferPopup {
public:
    DESCRIBE(PopupVipPackage, OfferPopup);

    void Init(ProductUserData* offer) {
        // Marked before the checks, so that a reserved opening that comes up later for this offer
        // finds the mark and stays away.
        offer->isShow = 1;
        _shopData = KxSpecData::GetShop(offer->product_key);
        // A missing shop row makes the target null as well, so one test covers both gaps.
        const VipSpecData* target =
            _shopData ? KxSpecData::GetVip(_shopData->reward_count_02) : nullptr;
        if (!target) return ClosePopup();
        ShowProduct(*_shopData);
        _beforeIcon->Init(_shopData->reward_count_01);
        _afterIcon->Init(target->level);
        // The second argument is the first level that is gained: counts of 3 and 5 ask for UpTo(5,
        // 4).
        _cells->Show(VipBuff::UpTo(target->level, _shopData->reward_count_01 + 1));
        _cells->ScrollTo(0);
        _cellRewards->Show(target->GetRewardDatas());
        RefreshUI();
    }

    void OnOpenedFromHud() override {
        ProductList& offers = KxUserData::Mine().Data()._showVipPack;
        // Opened this way the popup is handed no offer and takes the first. An empty list has no
        // front, so it closes instead.
        offers.empty() ? ClosePopup() : Init(&offers.front());
    }
    // Without a row RefreshUI returns at once, so a refresh that comes late does nothing to a
    // hidden popup.
    void OnHidden() override { _shopData = nullptr; }

private:
    FIELD(Ref<VipIcon>, _beforeIcon);
    FIELD(Ref<VipIcon>, _afterIcon);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<Text>, _txtEndTime);

    // The offer's record goes when it is bought or over.
    void RefreshUI() override {
        if (!_shopData) return;
        const ProductUserData* offer = FindVipOffer(_shopData->product_key);
        if (!offer) return ClosePopup();
        _txtEndTime->Value = CellPackage::PlayTimeLeftText(offer->coolTime);
    }

    const ShopSpecData* _shopData = nullptr;
};

COMPONENT(PopupVipPackage);

class BTN_VipPack : public Component {
public:
    DESCRIBE(BTN_VipPack);

private:
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<VipIcon>, _vipIcon);

    HANDLER(OnClickBtn) {
        if (ProductUserData* offer = FindVipOffer(_productKey)) KxUi::Open<PopupVipPackage>(offer);
    }

    void OnCreate() override {
        // A null offer switches the button off until CallVipPack brings a real one.
        Init(nullptr);
        if (KxGame::ins) KxGame::ins->_offers.CallVipPack.Add(this, &BTN_VipPack::Init);
        shellState.ShowVipPackage.Add(this, [](ProductUserData* offer) {
            // The key is copied because this runs later, when the offer's pointer may no longer
            // hold. Whether it still exists, has been shown or may be sold is asked at that
            // moment.
            KxUi::ReservePopup(ePopup::PopupVipPackage, [key = offer->product_key] {
                ProductUserData* due = FindVipOffer(key);
                if (due && !due->isShow && !KxIap::IsStoreClosed) KxUi::Open<PopupVipPackage>(due);
            });
        });
    }

    void Init(ProductUserData* offer) {
        const bool isOnOffer = offer && !KxIap::IsStoreClosed;
        const ShopSpecData* row = isOnOffer ? KxSpecData::GetShop(offer->product_key) : nullptr;
        GetGameObject().SetActive(row != nullptr);
        if (!row) return;
        _productKey = row->product_key;
        _txtTime->Value = ShortTimeText(offer->coolTime);
        _vipIcon->Init(row->reward_count_02);
    }

    std::string _productKey;
};

COMPONENT(BTN_VipPack);

static void ShowVipOffer(int level) {
    // The offer has to be in the list before the popup opens, since OnOpenedFromHud closes on an
    // empty one.
    KxUserData::Mine().Profile()._vipLv = level;
    KxUserData::AddShowVipPack(level);
    KxUi::OpenFromHud(ePopup::PopupVipPackage);
}

static const bool isVipOfferShown = Showcase::Add("PopupVipPackage/low", [] { ShowVipOffer(2); }) &&
                                    Showcase::Add("PopupVipPackage/high", [] { ShowVipOffer(15); });

}  // namespace game
