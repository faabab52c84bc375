#include "engine/ui/Translation.h"
#include "engine/ui/input/Touches.h"
#include "game/dev/Showcase.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shop/store/Purchase.h"
#include "tables/live/ShopTables.h"

namespace game {

// The question of the `TrialStore`, where a phone shows the sheet of its own store.
class TrialSheet : public Component {
public:
    DESCRIBE(TrialSheet);

private:
    FIELD(Ref<GameObject>, _goRoot);
    FIELD(Ref<Text>, _txtProduct);
    FIELD(Ref<Text>, _txtPrice);

    void OnCreate() override {
        if (TrialStore* store = TrialStore::InUse()) store->Asked.Add(this, &TrialSheet::Ask);
    }
    void OnUpdate() override {
        if (_goRoot->IsActiveSelf() && Touches::IsBackPressed()) OnAnswer(0);
    }
    void OnDestroy() override {
        if (TrialStore* store = TrialStore::InUse()) store->Answer(false);
    }

    void Ask(const Store::Listing& listing) {
        const ShopSpecData* row = KxSpecData::GetShop(listing.Id);
        const bool hasName = row && !Translation::Has(listing.Id);
        _txtProduct->Value = ToLocalizedString(hasName ? row->product_name : listing.Id);
        _txtPrice->Value = listing.Price;
        _goRoot->SetActive(true);
        _backKey = KxUi::TakeBackKey();
        CvsLoading::CallChanged();
    }

    // The back key stays taken for this frame, or it would close the screen below as well.
    HANDLER(OnAnswer, int isYes) {
        _goRoot->SetActive(false);
        Tween::After(0, this, [key = std::exchange(_backKey, {})] {}).RealTime();
        if (TrialStore* store = TrialStore::InUse()) store->Answer(isYes == 1);
        CvsLoading::CallChanged();
    }

    Token _backKey;
};

COMPONENT(TrialSheet);

static const bool isTrialSheetShown = Showcase::Add("StoreLink/question", [] {
    Purchase::Buy(Purchase::Offer::Of(*KxSpecData::GetShop("gem_3")));
});

}  // namespace game
