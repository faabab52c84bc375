/*
 * Sells the guild pack, listing its effects and rewards, and closes itself once the product is
 * sold out or has no shop row. A purchase also refreshes the guild's screens.
 */
#include "game/dev/Showcase.h"
#include "playerdata/shop/Deliveries.h"
#include "shop/offers/OfferPopup.h"
#include "shop/vip/VipWidgets.h"
#include "tables/live/ShopTables.h"

namespace game {

// Whoever opens it may set `_callBackClose`; the guild's screens also hear of a purchase.
class PopupGuildPlusPackage : public OfferPopup {
public:
    DESCRIBE(PopupGuildPlusPackage, OfferPopup);

private:
    static constexpr std::string_view ProductKey = "pack_guild_dungeon_reward_add_per";

    FIELD(Ref<ItemList>, _txtOptions);
    FIELD(Ref<ItemList>, _cellRewards);
    HANDLER(OnBought) { KxEventHandler::CallGuildUIRefresh(); }

    void RefreshUI() override {
        const ShopSpecData* row = KxSpecData::GetShop(ProductKey);
        if (!row || KxUserData::IsSoldOut(*row)) return ClosePopup();
        ShowProduct(*row);
        std::vector<VipBuff> effects;
        // Options are numbered from 1 without gaps. With no effects yet the key ends in `_1`, with
        // two in `_3`; the first missing one ends the loop, so options after a gap would not show.
        while (const OptionSpecData* option =
                   KxSpecData::GetOption(Format("{0}_{1}", ProductKey, effects.size() + 1))) {
            effects.push_back({ToLocalizedStringFormat(
                option->desc2, Format("<color=green>{0}</color>", option->value_0))});
        }
        _txtOptions->Show(std::move(effects));
        _cellRewards->Show(row->GetRewardDatas());
    }
};

COMPONENT(PopupGuildPlusPackage);

static const bool isGuildPackShown = Showcase::Add("PopupGuildPlusPackage");

}  // namespace game
