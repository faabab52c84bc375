/*
 * Shows the clovers in a popup where the player starts and levels them. A click on a cell runs an
 * action, the action raises CallCloverRefresh, and the list redraws its cells in answer, so the
 * handlers only celebrate. An errand taps the same cells and buttons, and the showcase fills
 * records to display different states.
 */
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/clover/CloverActions.h"
#include "shell/Screen.h"
#include "shell/ads/KxAds.h"
#include "shell/widgets/UIRedDot.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

namespace {

std::string CloverStatText(Clover clover) {
    const std::string& stat = clover.Tuning().desc2;
    const double bonus = HeroView::GetStats().add_clover_effect_per;
    // Without a bonus the plain value is enough. With one, the total is followed by its breakdown.
    if (bonus <= 0) return Stat::GetStatName(stat, clover.StatValue());
    const Utils::EffectText text =
        Utils::GetAddPerEffectValueToThousandCommaString(clover.StatValue(), bonus, true, 2);
    return Stat::GetStatName(stat, text.Total, true) + text.Breakdown;
}

std::string CloverTimeText(Clover clover) {
    // Tested first, because IsOn() is also true without adverts, when _endTime may well be 0.
    if (KxUserData::Mine().IsAdsRemove()) return ToLocalizedString("clover_always_on");
    if (!clover.IsOn()) return "<color=grey>" + ToLocalizedString("clover_off");
    return Utils::ReplaceTimeLocalizedType1(TimeSpan(clover.Record()._endTime));
}

}  // namespace

class CellClover : public ListCell<Clover> {
public:
    DESCRIBE(CellClover);

    int Id() const { return _clover.Id; }

    void Show(const Clover& clover) override {
        constexpr Color Resting{0.6F, 0.6F, 0.72F, 1};
        _clover = clover;
        const bool isOn = clover.IsOn();
        const bool isFull = clover.IsMaxLevel();
        // At the top level the bar is full and the need isn't consulted. Otherwise 900 of 1200
        // gives 0.75, shown as 75.0%, and experience beyond the need stays at 1.
        const double share =
            isFull ? 1 : std::clamp(1.0 * clover.Record()._exp / clover.NeedExp(), 0.0, 1.0);
        _imgRow->Skin = isOn ? "row-ready" : "row";
        _imgIcon->Sprite = "marks/clover_" + ToText(clover.Id);
        _imgIcon->Tint = isOn ? White : Resting;
        _goActive->SetActive(isOn);
        _txtStat->Value = CloverStatText(clover);
        _txtLv->Value = Format(isFull ? "<color=green>Max Lv.{0}</color>"
                                      : "<color=green>Lv.{0}</color><size=18> EXP {1:0.0}%",
                               clover.Record()._lv, share * 100);
        _sld->Value = static_cast<float>(share);
        _txtTimer->Value = CloverTimeText(clover);

        // Exactly one of three things shows: the level button while it runs below the top, the
        // mark of the top level while it runs there, or the start button while it rests.
        _btnLevelUp->GetGameObject().SetActive(isOn && !isFull);
        _btnLevelUp->LooksEnabled = LevelUpClover(clover).IsAllowed();
        _goMaxLevel->SetActive(isOn && isFull);
        _goBuffBtn->SetActive(!isOn);
        // A clover at level 1 without experience starts without an advert, so the advert mark is
        // hidden.
        _goAdvert->SetActive(!clover.IsFree());
        _txtAdsBtn->Key = clover.IsFree() ? "clover_ads_free" : "clover_desc_4";
        _dotLevelUp->SetPath("btn_clover/btn_levelup_" + ToText(clover.Id));
        _dotStart->SetPath("btn_clover/btn_ads_" + ToText(clover.Id));
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<GameObject>, _goActive);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtLv);
    FIELD(Ref<engine::Gauge>, _sld);
    FIELD(Ref<Text>, _txtTimer);
    FIELD(Ref<Button>, _btnLevelUp);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<GameObject>, _goBuffBtn);
    FIELD(Ref<GameObject>, _goAdvert);
    FIELD(Ref<Text>, _txtAdsBtn);
    FIELD(Ref<UIRedDot>, _dotLevelUp);
    FIELD(Ref<UIRedDot>, _dotStart);

    HANDLER(OnClickLevelUp) {
        if (KxUi::Try(LevelUpClover(_clover))) Rejoice();
    }

    // The advert may outlast the cell.
    HANDLER(OnClick) {
        if (_clover.IsOn()) return;
        // The clover is copied and the cell is held by a Ref, which is tested before use. The buff
        // therefore starts even if the popup has gone.
        const auto start = [clover = _clover, cell = Ref(this)] {
            StartClover(clover).Run();
            KxUi::ShowAlert(ToLocalizedString("clover_desc_4"));
            if (cell && cell->IsActiveAndEnabled()) cell->Rejoice();
        };
        // A free start runs at once. Otherwise the advert gets the same function to call.
        _clover.IsFree() ? start() : KxAds::ShowRewardedAd(start, "clover_buff");
    }

    void Rejoice() {
        Celebrate({.Sparks = &_imgIcon->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Pop = &_imgIcon->GetGameObject(),
                   .Sound = "eqLevelUp"});
    }

    Clover _clover;
};
COMPONENT(CellClover);

// Five buffs that run for half an hour each, and grow while they do.
class PopupClover : public Popup {
public:
    DESCRIBE(PopupClover, Popup);

private:
    FIELD(Ref<ItemList>, _cellClover);

    void OnEnable() override {
        _cellClover->Show(AllClovers());
        // Redraws the cells after each start or level, as the actions raise this event.
        KxEventHandler::CallCloverRefresh.Add(&*_cellClover, &ItemList::Redraw, eSpan::Enabled);
        KxNoti::Check(eNoti::CheckCloverBuffNoti);
    }
};
COMPONENT(PopupClover);

namespace {

// IsFree() stays true while a first buff runs without experience gained, so a running clover must
// be excluded.
bool StartsForFree(Clover clover) { return clover.IsFree() && !clover.IsOn(); }
bool WantsTending(Clover clover) {
    return StartsForFree(clover) || LevelUpClover(clover).IsAllowed();
}

void TendClovers() {
    for (const Clover clover : AllClovers()) {
        // Clovers that would need an advert are left alone.
        if (!StartsForFree(clover)) continue;
        Finger::TryTap(
            Finger::Find<CellClover>([=](auto& cell) { return cell.Id() == clover.Id; }));
    }
    // Taps the level buttons after the free starts.
    Finger::TapAll("_btnLevelUp");
}

// Due for a free start or a level that can be taken, the same two things that TendClovers does.
const bool hasCloverErrand =
    Errands::Add({.Name = "clovers",
                  .Screen = ePopup::PopupClover,
                  .IsDue = [] { return std::ranges::any_of(AllClovers(), WantsTending); },
                  .Do = &TendClovers});

void ShowEveryLookOfAClover() {
    // Writes level, experience and seconds left in one go: 2, 900, 1500 is level 2 with 900
    // experience and 25 minutes to run.
    const auto set = [](int id, int level, int exp, int seconds) {
        CloverData& clover = KxUserData::Mine().Clover()._cloverList.GetEnlisted(id);
        std::tie(clover._lv, clover._exp, clover._endTime) = std::tuple(level, exp, seconds);
    };
    set(1, 2, 900, 1500);
    set(2, 12, 9000, 95);
    set(3, 7, 4000, 0);
    set(4, 50, 0, 1800);
    set(5, 50, 0, 0);
    // Opened last, because the direct writes raise no event that would redraw the cells.
    Showcase::Open(ePopup::PopupClover);
}

const bool areCloversShown =
    Showcase::Add("PopupClover/new") && Showcase::Add("PopupClover/mixed", &ShowEveryLookOfAClover);

}  // namespace

}  // namespace game
