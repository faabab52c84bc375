/*
 * Sells two packs of two days each and lets the player claim each day's rewards. What has been
 * claimed and how many days have come are saved as key values, from which DayPart works out its
 * state afresh at each question. A claim fires `RefreshDayPack`, which brings the popup back to
 * RefreshUI to fill the slots again. Once all four parts are taken the offer is marked as retired
 * and the popup closes.
 */
#include "game/dev/Showcase.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "shop/offers/OfferPopup.h"
#include "shop/store/BuyButton.h"
#include "tables/OptionLists.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

constexpr std::string_view DayPackState = "day_pack_1_state";
constexpr int DayPackRetired = -1, DayPackOnOffer = 1;

int SavedNumber(std::string_view key) { return KxUserData::Mine().GetKeyValue(key).valueInt; }
std::string DayPackKey(int pack) { return Format("day_pack_{0}", pack); }
bool HasDayPack(int pack) { return KxUserData::Mine().GetProductBuyCnt(DayPackKey(pack)) > 0; }

// What one of the two packs gives on one of its two days.
class DayPart : public Claim {
public:
    DayPart(int pack, int day) : _pack(pack), _day(day) {}

    // The saved mark is tested first, so a taken part stays taken. Day 1 is ready as soon as the
    // pack is owned; day 2 needs a day count above 1, so a count of 1 gives Locked and 2 gives
    // Ready.
    eClaim State() const override {
        if (SavedNumber(Key()) != 0) return eClaim::Taken;
        const bool hasDayCome = _day == 1 || SavedNumber(DayPackKey(_pack) + "_day_count") > 1;
        return HasDayPack(_pack) && hasDayCome ? eClaim::Ready : eClaim::Locked;
    }
    std::vector<RewardData> Offer() const override { return KxSpecData::GetD2Rewards(Key()); }
    std::string DotPath() const override {
        return Format("btn_day_pack/tab_d{0}/{1}", _pack, Key());
    }
    std::string_view LockedKey() const override {
        return HasDayPack(_pack) ? "popup_d2_desc5" : "popup_d2_desc3";
    }
    std::string_view TakenKey() const override { return "popup_d2_desc4"; }

private:
    // Names both the row of rewards and the saved mark, such as `day_pack1_d2_rewards`. Unlike
    // DayPackKey it has no underscore before the pack's number, so the two must not be swapped.
    std::string Key() const { return Format("day_pack{0}_d{1}_rewards", _pack, _day); }
    void Take() override { KxUserData::SetKeyValue(Key(), 1); }
    eSave Saving() const override { return eSave::Upload; }

    int _pack;
    int _day;
};

bool IsDayPackTaken(int pack) {
    return DayPart(pack, 1).State() == eClaim::Taken && DayPart(pack, 2).State() == eClaim::Taken;
}

void CheckDayPack(int) {
    // In any other state the dots are left as they are, not cleared.
    if (SavedNumber(DayPackState) != DayPackOnOffer) return;
    for (const int pack : {1, 2}) {
        for (const int day : {1, 2}) DayPart(pack, day).RefreshDot();
    }
}

const bool hasDayPackRule = KxNoti::AddRule(eNoti::CheckDayPack, &CheckDayPack);

}  // namespace

class CellDaySlot : public Component {
public:
    DESCRIBE(CellDaySlot);

    void Init(int pack, int day) {
        // Built anew at each refresh, because the same slot serves whichever pack the tab has
        // selected.
        _part = std::make_unique<DayPart>(pack, day);
        const eClaim state = _part->State();
        _cellRewards->Show(_part->Offer());
        _txtReceive->Key = state == eClaim::Taken ? "popup_d2_btn2" : "popup_d2_btn1";
        _btnReceive->LooksEnabled = state == eClaim::Ready;
        _imgRow->Skin = state == eClaim::Ready   ? "row-ready"
                        : state == eClaim::Taken ? "row-done"
                                                 : "row";
        _redDot->SetPath(_part->DotPath());
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<Text>, _txtReceive);
    FIELD(Ref<Button>, _btnReceive);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnclickReceive) {
        if (!KxUi::Try(*_part, 3)) return;
        Celebrate({.Sparks = &_btnReceive->GetGameObject(), .Flash = &GetGameObject()});
        // Reaches the open popup's RefreshUI, which runs Init on this slot again and retires the
        // offer if this was the last part.
        shellState.RefreshDayPack();
    }

    std::unique_ptr<DayPart> _part;
};

COMPONENT(CellDaySlot);

class Popup2DayPackage : public OfferPopup {
public:
    DESCRIBE(Popup2DayPackage, OfferPopup);

    void OnHidden() override {
        // Told again after hiding, so that listeners outside the popup learn of the retirement
        // too.
        if (SavedNumber(DayPackState) == DayPackRetired) shellState.RefreshDayPack();
    }

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(std::vector<Ref<CellDaySlot>>, _daySlots);
    HANDLER(OnclickTab, int) { RefreshUI(); }

    void OnEnable() override {
        OfferPopup::OnEnable();
        // Opens on the second pack when both days of the first are taken.
        _tab->OnClickCell(IsDayPackTaken(1) ? 1 : 0);
        shellState.RefreshDayPack.Add(this, &Popup2DayPackage::RefreshUI, eSpan::Enabled);
    }

    void RefreshUI() override {
        const int pack = _tab->Selected() + 1;
        const ShopSpecData* row = KxSpecData::GetShop(DayPackKey(pack));
        if (!row) return ClosePopup();
        ShowProduct(*row);
        // The tabs appear once the first pack is owned, so the second is not on offer before that.
        _tab->GetGameObject().SetActive(HasDayPack(1));
        _buy->GetGameObject().SetActive(!HasDayPack(pack));
        // The slots follow the order of the days: the first holds day 1, the second day 2.
        for (int day = 1; const Ref<CellDaySlot>& slot : _daySlots) slot->Init(pack, day++);
        if (IsDayPackTaken(1) && IsDayPackTaken(2)) Retire();
    }

    void Retire() {
        // RefreshUI may run again before the popup has gone, so the state is written and saved
        // just the first time.
        if (SavedNumber(DayPackState) != DayPackRetired) {
            KxUserData::SetKeyValue(DayPackState, DayPackRetired);
            KxUserData::SaveServerData();
        }
        ClosePopup();
    }
};

COMPONENT(Popup2DayPackage);

static void ShowBoughtDayPack() {
    KxUserData::SetKeyValue(DayPackState, DayPackOnOffer);
    KxUserData::BuyProduct(DayPackKey(1));
    // A count of 1 leaves day 1 ready and day 2 locked, which shows both looks at once.
    KxUserData::SetKeyValue("day_pack_1_day_count", 1);
    KxNoti::Check(eNoti::CheckDayPack);
    Showcase::Open(ePopup::Popup2DayPackage);
}

static const bool isDayPackShown = Showcase::Add("Popup2DayPackage/new") &&
                                   Showcase::Add("Popup2DayPackage/bought", &ShowBoughtDayPack) &&
                                   Showcase::Add("Popup2DayPackage/second", [] {
                                       ShowBoughtDayPack();
                                       Finger::Tap("tabDayPack2");
                                   });

}  // namespace game
