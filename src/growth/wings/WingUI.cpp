// The page of the training screen with the wings; its second tab holds the essences.

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/wings/BuyWing.h"
#include "growth/wings/CellWing.h"
#include "growth/wings/WingedHero.h"
#include "playerdata/growth/WingUserData.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

// The list of wings with the hero above it. RefreshUI redraws the whole page from the user data,
// and _wornId remembers which wing it showed last.
class WingLayout : public UIPopupChild {
public:
    DESCRIBE(WingLayout, UIPopupChild);

    void OnEnableParentPopup() override {
        // Set before the refresh, so that RefreshUI finds no difference and the hero doesn't cheer
        // just because the page opens.
        _wornId = KxUserData::Mine().GetWingEquipId();
        RefreshUI();
    }

    // Leaves _wornId alone, so a wing changed in the meantime is still noticed and cheered on the
    // return.
    void AgainEnable(ePopup) override { RefreshUI(); }

private:
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<Text>, _txtWorn);
    FIELD(Ref<Text>, _txtOption);
    FIELD(Ref<StatLine>, _owned);
    FIELD(Ref<ItemList>, _list);

    HANDLER(RefreshUI) {
        const std::vector<int> ids = KxSpecData::GetWingIdList();
        const int worn = KxUserData::Mine().GetWingEquipId();
        const WingLevelSpecData* level = KxSpecData::GetWingLevel(worn);
        _hero->ShowPreset();
        // The exchange stores the new id in any case. Going from 0 to 3 or from 2 to 3 cheers;
        // from 3 to 0, or staying at 3, does not.
        if (std::exchange(_wornId, worn) != worn && worn != 0) _hero->Cheer();
        _txtWorn->Value =
            level ? KxSpecData::GetWingNameToString(worn) : ToLocalizedString("wing_none_worn");
        _txtOption->GetGameObject().SetActive(level != nullptr);
        if (level) _txtOption->Value = level->OptionToString();
        // Counts over the same ids that the list shows, so with 4 of 12 owned it reads 4/12.
        _owned->Show({ToLocalizedString("wing_owned"),
                      Format("{0}/{1}", std::ranges::count_if(ids, HasWing), ids.size())});
        _list->Show(ids);
    }

    int _wornId = 0;
};
COMPONENT(WingLayout);

class WingUI : public Component {
public:
    DESCRIBE(WingUI);

private:
    FIELD(Ref<Text>, _txtTitle);

    HANDLER(OnClickTab, int index) { _txtTitle->Key = "wing_tab_" + ToText(index); }

    // Raised once on leaving, not at each change of a wing on the page.
    void OnDisable() override { KxEventHandler::CallWingStatsRefresh(true); }
};
COMPONENT(WingUI);

namespace {

// The first that the gems are enough for, or 0.
int GetWingToBuy() {
    // A locked page yields 0 as well, which the errand takes as nothing to buy.
    if (Utils::IsContentLock(eButtonUnlockType::btn_wing)) return 0;
    for (const int id : KxSpecData::GetWingIdList()) {
        const WingSpecData& row = *KxSpecData::GetWing(id);
        // The first in the order of the list wins, whatever the later ones cost. Wings with an
        // event are passed over.
        if (row.event_id == 0 && BuyWing(row).IsAllowed()) return id;
    }
    return 0;
}

bool WantsToWearWings() {
    return KxUserData::Mine().GetWingEquipId() == 0 &&
           KxUserData::Mine().Wing().GetHaveCount() > 0 &&
           !Utils::IsContentLock(eButtonUnlockType::btn_wing);
}

void BuyAndWearWings() {
    // Without the tab there is nothing to do, so the errand ends here.
    if (!Finger::TryTap("tabWing")) return;
    Finger::Tap("tabWings");
    if (const int id = GetWingToBuy()) {
        const auto* cell = Finger::Find<CellWing>([=](auto& it) { return it.WingId() == id; });
        // The tap on equip is tried only once the one on purchase has succeeded.
        if (Finger::TryTap({cell, "_btnPurchase"})) Finger::TryTap({cell, "_btnEquip"});
    }
    // Asked anew after the purchase: if the bought wing is already worn, the worn id is no longer
    // 0 and nothing more is tapped. This also serves the player who owns wings but wears none and
    // can buy none.
    if (WantsToWearWings()) Finger::TapAll("_btnEquip", 1);
}

// The constant is there for its initialiser, which registers the errand before anything asks for
// it by name.
const bool hasWingErrand =
    Errands::Add({.Name = "wings",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .IsDue = [] { return GetWingToBuy() != 0 || WantsToWearWings(); },
                  .Do = &BuyAndWearWings});

void ShowWings() {
    Showcase::Open(ePopup::PopupTraining);
    Finger::Tap("tabWing");
}

// The calls are chained with &&, so each later scene is added only if the one before it returned
// true.
const bool areWingsShown = Showcase::Add("PopupTraining/wings-none", {.Day = 30},
                                         [] {
                                             // The list and the worn id are emptied together, and
                                             // before the screen opens. Otherwise the page would
                                             // name a worn wing that is not in the list.
                                             KxUserData::Mine().Wing()._wingList.clear();
                                             KxUserData::SetWingEquip(0);
                                             ShowWings();
                                         }) &&
                           Showcase::Add("PopupTraining/wings-day30", {.Day = 30}, &ShowWings) &&
                           Showcase::Add("PopupTraining/wings-day365", {.Day = 365}, &ShowWings);

}  // namespace

}  // namespace game
