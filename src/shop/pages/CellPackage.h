#pragma once

#include "shell/Screen.h"

namespace game {

class BuyButton;
class SaleBadge;
struct ShopSpecData;

// A card on a shelf of packages.
struct Package {
    const ShopSpecData* Row = nullptr;
    std::string Cell{};  // another template than the shelf's own

    const std::string& CellTemplate() const { return Cell; }
    bool operator==(const Package&) const = default;

    // Those of a `product_type` that can be had now or after their pause, in the table's order.
    static std::vector<Package> OnSale(std::string_view productType);
};

// The wash or land behind a product, and its picture.
class PackageBgPanel : public Component {
public:
    DESCRIBE(PackageBgPanel);

    void Refresh(const ShopSpecData& row);

private:
    FIELD(Ref<Image>, _imgBg);
    FIELD(Ref<Image>, _imgCharacter);
    FIELD(Ref<GameObject>, _goShade);  // between a land and the words on it
};

// Shows a product and sells it. Its dot and guide path follow from the row's type.
class CellPackage : public ListCell<Package> {
public:
    DESCRIBE(CellPackage);

    void Show(const Package& package) override;
    const ShopSpecData& Row() const { return *_shopSpecData; }

    static std::string PictureOf(const ShopSpecData& row);
    static std::string TitleOf(const ShopSpecData& row);
    static std::string DescriptionOf(const ShopSpecData& row);  // "" for most
    static std::string DotPathOf(const ShopSpecData& row);
    static std::string PlayTimeLeftText(int seconds);  // of an offer, which waits while he is away

private:
    FIELD(Ref<PackageBgPanel>, _packageBgPanel);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtEndTime);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<SaleBadge>, _sale);
    FIELD(Ref<BuyButton>, _buy);
    FIELD(bool, _isLimitPackage) = false;  // it stands in their group, not on a shelf of a shop

    void OnEnable() override;
    void ShowTime();
    void ShowAsLimited();

    const ShopSpecData* _shopSpecData = nullptr;
};

// `package-shelf`: a list of cards that keeps up with purchases, dates and resets while it shows.
class PackageShelf : public Component {
public:
    DESCRIBE(PackageShelf);

    void Show(std::function<std::vector<Package>()> packages);
    void PackageScroll(std::string_view productKey);

private:
    FIELD(Ref<ItemList>, _list);

    void OnEnable() override;
    void Refresh();

    std::function<std::vector<Package>()> _packages;
};

}  // namespace game
