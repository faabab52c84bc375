/*
 * Offers the removal of adverts, and uses the gems that the player has missed as the reason to buy
 * it. The popup and its button read the same two helpers on every refresh and keep no copy of the
 * answer, so they can't disagree. The button needs an offer, waiting gems and an open store to be
 * seen.
 */
#include "core/Constants.h"
#include "core/online/KxIap.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "shop/offers/OfferPopup.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

// Those of the stages' advert gifts that the player has let pass.
int WaitingGems() {
    return KxUserData::Mine().Profile()._stageClearAdsData.GetTotalMissingGemCount();
}

// Null stands for nothing to sell, either since the removal is owned or since there is no record
// of the product. Both callers treat the two cases alike.
const ProductUserData* AdsRemovalOffer() {
    if (KxUserData::Mine().IsAdsRemove()) return nullptr;
    return KxUserData::GetProduct(Utils::PRODUCT_KEY_ADS_REMOVE);
}

}  // namespace

class PopupRemoveAds : public OfferPopup {
public:
    DESCRIBE(PopupRemoveAds, OfferPopup);
    static constexpr ePopup OwnKind = ePopup::PopupADRemovePackage;

private:
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(std::vector<Ref<GameObject>>, _goMissingReward);
    FIELD(Ref<CellReward>, _missingReward);
    FIELD(Ref<Text>, _txtRemainingTime);

    void RefreshUI() override {
        const ProductUserData* offer = AdsRemovalOffer();
        const ShopSpecData* row = KxSpecData::GetShop(Utils::PRODUCT_KEY_ADS_REMOVE);
        // Once the removal is owned the offer is null, so the first refresh after that closes the
        // popup.
        if (!offer || !row) return Popup::ClosePopup();
        ShowProduct(*row);
        _cellRewards->Show(row->GetRewardDatas());
        _missingReward->Init(Utils::ReplaceRewardData("gem", WaitingGems()).value());
        // With no gems missed these parts go dark, and the popup still works as a plain offer.
        for (const Ref<GameObject>& part : _goMissingReward) part->SetActive(WaitingGems() > 0);
        _txtRemainingTime->Value = CellPackage::PlayTimeLeftText(offer->coolTime);
        _txtRemainingTime->GetGameObject().SetActive(offer->coolTime > 0);
    }
};

COMPONENT(PopupRemoveAds);

// Shows while gems wait for a player who still has adverts.
class BTN_RemoveAds : public Component {
public:
    DESCRIBE(BTN_RemoveAds);

private:
    FIELD(Ref<Text>, _txtRewardCount);
    HANDLER(OnClickSelf) { KxUi::Open<PopupRemoveAds>(); }

    void OnCreate() override {
        // No eSpan::Enabled is passed here: the button switches its own object off, and must still
        // hear the change that brings it back.
        for (Event<>* change : {&shellState.RefreshRemoveAdsButton, &KxEventHandler::CallOneSecend,
                                &Purchase::CallGranted}) {
            change->Add(this, &BTN_RemoveAds::RefreshUI);
        }
        RefreshUI();
    }

    void RefreshUI() {
        // Without an offer the gems count as none, so the single test below hides the button in
        // that case too.
        const int gems = AdsRemovalOffer() ? WaitingGems() : 0;
        _txtRewardCount->Value = "x" + Utils::GetThousandCommaText(gems);
        GetGameObject().SetActive(gems > 0 && !KxIap::IsStoreClosed);
    }
};

COMPONENT(BTN_RemoveAds);

static void LetGiftsPass() {
    KxUserData::Mine().Profile()._stageClearAdsData._missingStepList = {1, 2, 3, 4, 5, 6, 7, 8};
}

// The && chain registers the scenes in order while this constant is initialised. A false from one
// would skip those after it.
static const bool isAdsRemovalShown =
    Showcase::Add("PopupADRemovePackage/new") &&
    Showcase::Add("PopupADRemovePackage/gems", {.Day = 30},
                  [] {
                      LetGiftsPass();
                      Showcase::Open(ePopup::PopupADRemovePackage);
                  }) &&
    Showcase::Add("CvsInGame/offers", {.Day = 120}, [] {
        LetGiftsPass();
        Showcase::Give("vip", 5000);
        Finger::WaitUntil([] { return KxUi::GetPopupCount() > 0; });
        Finger::BackToField();
    });

}  // namespace game
