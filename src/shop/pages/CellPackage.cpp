/*
 * Fills the cards on which packages are sold and keeps a shelf of them up to date. The shelf holds
 * a function instead of a fixed list, asks it again on ticks, day changes and grants, and shows
 * the cards anew when the answer differs. A card keeps a pointer to its table row, which must
 * outlive it, and renews its line of time by itself. Other screens use the static helpers too, so
 * that titles, pictures and dot paths agree between them.
 */
#include "shop/pages/CellPackage.h"

#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "engine/ui/Translation.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/LimitPackages.h"
#include "shop/store/BuyButton.h"
#include "tables/live/ShopTables.h"

namespace game {

COMPONENT(PackageBgPanel);
COMPONENT(CellPackage);
COMPONENT(PackageShelf);

namespace {

constexpr float SmallPicturePad = 40;  // keeps the picture of an item at the size it is made for
constexpr Box BesideLandmark{.Right = 104, .Top = 104};
constexpr std::size_t MostRewardsBesideWords = 2;

// A row that is sold out counts as not running, even if its record is still there.
ProductUserData* RunningOf(const ShopSpecData& row) {
    ProductUserData* running = KxUserData::GetProgressLimitPackage(row.product_key);
    return KxUserData::IsSoldOut(row) ? nullptr : running;
}

}  // namespace

std::vector<Package> Package::OnSale(std::string_view productType) {
    std::vector<Package> packages;
    for (const ShopSpecData* row : KxSpecData::GetShops(productType)) {
        if (KxUserData::IsForSale(*row)) packages.push_back({row});
    }
    return packages;
}

void PackageBgPanel::Refresh(const ShopSpecData& row) {
    const std::optional<UICellPackageBGData> look = KxRes::GetPackageBG(row.ui_bg_key);
    GetGameObject().SetActive(look.has_value());
    if (!look) return;
    const bool isLand = look->Background.starts_with("lands/");
    _goShade->SetActive(isLand);
    _imgBg->Sprite = look->Background;
    // A land keeps its own colours under a white tint. Any other background takes the row's
    // colour, or the default Color when that text can't be parsed.
    _imgBg->Tint = isLand ? White : ParseColor(row.ui_gradation_color).value_or(Color());
    _imgCharacter->Sprite = look->Character;
    const bool isLarge = look->Character.starts_with("packs/") ||
                         look->Character.starts_with("draws/") ||
                         look->Character.ends_with("/portrait");
    // Pictures from the folders above fill their box, while others get 40 on each side. A land
    // sets both aside for its own margins.
    const float pad = isLarge ? 0 : SmallPicturePad;
    _imgCharacter->Pad = isLand ? BesideLandmark : Box{pad, pad, pad, pad};
}

std::string CellPackage::PictureOf(const ShopSpecData& row) {
    return KxRes::GetPackageBG(row.ui_bg_key).value_or(UICellPackageBGData()).Character;
}

// Events share the keys of their products, and so name them in another column.
std::string CellPackage::TitleOf(const ShopSpecData& row) {
    return ToLocalizedString(Translation::Has(row.product_key) ? row.product_key
                                                               : row.product_name);
}

// Where the plain text also names a stat, another one tells that what is bought lasts.
std::string CellPackage::DescriptionOf(const ShopSpecData& row) {
    // The order matters: where a product has both texts, "_lasts" wins.
    for (const char* end : {"_lasts", "_desc"}) {
        const std::string key = row.product_key + end;
        if (Translation::Has(key)) return ToLocalizedStringFormat(key, row.reward_count_01);
    }
    return "";
}

std::string CellPackage::DotPathOf(const ShopSpecData& row) {
    // The narrower word is tested first, because a type such as "special_event_a" contains
    // "event_" as well and would land on the wrong shelf.
    const char* shelf = Contains(row.product_type, "special_") ? "btn_special_event/shop"
                        : Contains(row.product_type, "event_") ? "btn_event/shop"
                                                               : "tab_shop";
    return Format("{0}/subtab_pack/{1}", shelf, row.product_key);
}

static std::string TimeText(const char* key, TimeSpan left) {
    return ToLocalizedStringFormat(
        key, Format("<color=green>{0}</color>", Utils::ReplaceTimeLocalizedType1(left)));
}

std::string CellPackage::PlayTimeLeftText(int seconds) {
    return TimeText("play_time_left", TimeSpan(seconds));
}

void CellPackage::Show(const Package& package) {
    const ShopSpecData& row = *package.Row;
    // Stored before anything else is called, as ShowTime does nothing without a row and
    // ShowAsLimited reads it through Row().
    _shopSpecData = &row;
    _packageBgPanel->Refresh(row);
    _txtTitle->Value = TitleOf(row);
    _txtTitle->Tint = ParseColor(row.ui_title_text_color).value_or(White);
    _sale->Show(row.sale_value);
    _cellRewards->Show(row.GetRewardDatas());
    ShowTime();
    if (_isLimitPackage) return ShowAsLimited();

    // Counted after the rewards have been shown. Two rewards leave room for the words, a third one
    // takes it.
    const bool hasRoom = static_cast<std::size_t>(_cellRewards->Count()) <= MostRewardsBesideWords;
    _txtDesc->Value = hasRoom ? DescriptionOf(row) : "";
    _buy->Show(Purchase::Offer::OfPackage(row));
    _buy->SetDotPath(DotPathOf(row));
    // Cleared for each row, or a card that once showed the removal of adverts would go on opening
    // that popup for its next product.
    _buy->InPlaceOfBuying = {};
    if (row.product_key == Utils::PRODUCT_KEY_ADS_REMOVE) {
        _buy->InPlaceOfBuying = [] { KxUi::OpenPopup(ePopup::PopupADRemovePackage); };
    }
    const bool isOfShop = row.product_type == Utils::PRODUCT_TYPE_PACKAGE;
    // A row of the shop with rNo 7 gets "tab_shop/subtab_package/pack_7", whose last part
    // RootShopPackage builds in the same way to find the product again.
    _buy->GetGameObject().GetComponentInChildren<GuidContent>()->SetPath(
        isOfShop ? Format("tab_shop/subtab_package/pack_{0}", row.rNo) : "", 0.05F);
}

void CellPackage::ShowAsLimited() {
    const ProductUserData* running = RunningOf(Row());
    const bool isReShow = running && running->isReShow;
    _txtDesc->Value = DescriptionOf(Row());
    _txtDesc->Tint = HexToColor(isReShow ? "#FF8D97" : "#E2B265");
    _buy->Show(Purchase::Offer::Of(Row()));
}

void CellPackage::OnEnable() {
    // This runs each time the card is enabled, so the handler's span has to end with that. A
    // longer one would pile up handlers.
    KxEventHandler::CallOneSecend.Add(this, &CellPackage::ShowTime, eSpan::Enabled);
}

void CellPackage::ShowTime() {
    if (!_shopSpecData) return;
    const ShopSpecData& row = Row();
    const ProductUserData* running = RunningOf(row);
    const int pause = Purchase::Offer::Of(row).SecondsToWait();
    std::string words;
    // The first case that fits wins. A product with 90 seconds left to run and an end date next
    // week shows the 90 seconds, and one without any of these hides the line.
    if (row.product_key == "nick_change_pack") {
        words = ToLocalizedString("nick_change_pack_desc_2");
    } else if (running && running->coolTime > 0) {
        words = PlayTimeLeftText(running->coolTime);
    } else if (pause > 0) {
        words = TimeText("wait_left", TimeSpan(pause));
    } else if (row.end_date != MinimumDateTime) {
        words = TimeText("limit_time", row.end_date - KxTimer::GetTime());
    }
    _txtEndTime->Value = words;
    _txtEndTime->GetGameObject().SetActive(!words.empty());
}

void PackageShelf::Show(std::function<std::vector<Package>()> packages) {
    _packages = std::move(packages);
    // The member is called, not the parameter, which has just been moved from.
    _list->Show(_packages());
}

void PackageShelf::OnEnable() {
    KxEventHandler::CallOneSecend.Add(this, &PackageShelf::Refresh, eSpan::Enabled);
    KxEventHandler::CallDayPass.Add(this, &PackageShelf::Refresh, eSpan::Enabled);
    Purchase::CallGranted.Add(this, &PackageShelf::Refresh, eSpan::Enabled);
    // A purchase can leave the same packages on sale. Refresh then sees no difference, so the
    // cards are redrawn here in any case.
    Purchase::CallGranted.Add(&*_list, &ItemList::Redraw, eSpan::Enabled);
    // Things may have changed while the shelf was off, so it doesn't wait for the next tick.
    // Before the first Show there is no function to ask.
    if (_packages) _list->Show(_packages());
}

void PackageShelf::Refresh() {
    if (!_packages) return;
    std::vector<Package> packages = _packages();
    // Packages are equal when they share row and template, so a tick without news leaves the list
    // alone.
    if (packages == _list->Items<Package>()) return;
    _list->Show(std::move(packages));
    KxUi::SleepAtFirst();  // a second tap must not buy the card that comes after
}

// Looks through the cards now in the list; a product that isn't among them leaves the scroll where
// it is.
void PackageShelf::PackageScroll(std::string_view productKey) {
    const std::vector<Package>& packages = _list->Items<Package>();
    for (int index = 0; index < std::ssize(packages); ++index) {
        if (packages[index].Row->product_key == productKey) return _list->ScrollTo(index);
    }
}

}  // namespace game
