/*
 * Shows the VIP levels as tabs, each with its buffs, gift and progress, and lets the player take
 * the gift of a reached level once. VipReward alone decides whether a gift is locked, ready or
 * taken; the popup, the red dots and the errand at the end all ask it. The level on view is
 * _curLevel, which is not the player's own: OnClickLevel sets it and RefreshUI redraws everything
 * from it.
 */
#include "engine/ui/widgets/ScrollArea.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Vip.h"
#include "shell/widgets/UIRedDot.h"
#include "shop/vip/VipWidgets.h"
#include "tables/live/VipTables.h"

namespace game {

namespace {

// The gift of one level.
class VipReward : public Claim {
public:
    // Keeps a reference, so the row must outlive the claim. The callers here pass rows of the VIP
    // table and use the claim at once.
    explicit VipReward(const VipSpecData& row) : _row(row) {}

    eClaim State() const override {
        // Taken is tested first, so a gift once taken stays so whatever the level. For a player at
        // level 5, an untaken gift of level 3 is Ready and that of level 6 is Locked.
        if (KxUserData::IsVipRewarded(_row.rNo)) return eClaim::Taken;
        return KxUserData::GetVipLevel() >= _row.level ? eClaim::Ready : eClaim::Locked;
    }
    std::vector<RewardData> Offer() const override { return _row.GetRewardDatas(); }
    // The tab and the claim button share this path, such as "btn_vip/subtab_vip3" for level 3, so
    // they light and go out together.
    std::string DotPath() const override { return Format("btn_vip/subtab_vip{0}", _row.level); }

private:
    void Take() override { KxUserData::AddVipRewarded(_row.rNo); }
    std::string LogTag() const override { return "vip_reward"; }

    const VipSpecData& _row;
};

void CheckVipNoti(int) {
    // Goes through all levels, since one purchase can lift the player past several and make
    // several gifts ready.
    for (const VipSpecData& row : KxSpecData::GetVips()) VipReward(row).RefreshDot();
}

const bool hasVipRule = KxNoti::AddRule(eNoti::CheckVipNoti, &CheckVipNoti);

}  // namespace

class CellVipBtn : public ListCell<const VipSpecData*> {
public:
    DESCRIBE(CellVipBtn);

    void Show(const VipSpecData* const& row) override {
        _txtLevel->Value = ToText(row->level);
        _goCurLevel->SetActive(row->level == KxUserData::GetVipLevel());
        _redDot->SetPath(VipReward(*row).DotPath());
    }
    void SetSelected(bool isSelected) override {
        _imgTab->Skin = isSelected ? "tab-on" : "tab-off";
    }

private:
    FIELD(Ref<Image>, _imgTab);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<GameObject>, _goCurLevel);
    FIELD(Ref<UIRedDot>, _redDot);
};

COMPONENT(CellVipBtn);

class PopupVip : public Popup {
public:
    DESCRIBE(PopupVip, Popup);

    void OnClickLevel(int level) {
        // A player at level 0 sees level 1, and a level past the table shows the last. The tabs
        // must be filled before this, as the clamp needs at least one.
        _curLevel = std::clamp(level, 1, _cellBtns->Count());
        _cellBtns->Select(_curLevel - 1);
        RefreshUI();
        _cells->ScrollTo(0);
        // The share of tabs to the left of the chosen one: with 20 tabs, level 6 gives 5 / 20 =
        // 0.25. Levels above 15 go to the far end instead.
        const float place =
            static_cast<float>(_curLevel - 1) / static_cast<float>(_cellBtns->Count());
        const auto scroll = [this](double x) { _scroll->SetPosition({static_cast<float>(x), 1}); };
        // Stops a glide still running from an earlier tap, or both would move the tabs at once.
        Tween::Kill(Glide, this);
        Tween::Start(this)
            .Animate(_scroll->Position().X, _curLevel > LastLevelOffEnd ? 1 : place, 0.2, scroll)
            .Id(Glide)
            .RealTime();
    }

private:
    static constexpr TweenId Glide = "VipTabs";
    static constexpr int LastLevelOffEnd = 15;
    static constexpr int MostLinesAboveKeeper = 6;

    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<ItemList>, _cellBtns);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<VipIcon>, _vipIcon);
    FIELD(Ref<VipIcon>, _vipIconNext);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtExpTitle);
    FIELD(Ref<ProgressBar>, _exp);
    FIELD(Ref<GameObject>, _goKeeper);
    FIELD(Ref<GameObject>, _goPointsHint);
    FIELD(Ref<GameObject>, _goTopLevel);
    FIELD(Ref<GameObject>, _goRewardRow);
    FIELD(Ref<GameObject>, _goRewardBtn);
    FIELD(Ref<GameObject>, _goRewarded);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<UIRedDot>, _redDot);

    // List indices start at 0, levels at 1.
    HANDLER(OnChoose, int index) { OnClickLevel(index + 1); }

    HANDLER(OnClickReward) {
        if (!KxUi::Try(VipReward(*KxSpecData::GetVip(_curLevel)), 2)) return;
        Celebrate(
            {.Sparks = _goRewardBtn.Get(), .Flash = _goRewardRow.Get(), .Pop = _goRewarded.Get()});
        // The gift now counts as taken, so this swaps the button for the mark and leaves the dot's
        // path as it was.
        RefreshUI();
    }

    void OnEnable() override {
        std::vector<const VipSpecData*> rows;
        for (const VipSpecData& row : KxSpecData::GetVips()) rows.push_back(&row);
        // Comes before OnClickLevel, which counts the tabs and selects one of them.
        _cellBtns->Show(std::move(rows));
        OnClickLevel(KxUserData::GetVipLevel());
    }

    void RefreshUI() {
        const VipSpecData& row = *KxSpecData::GetVip(_curLevel);
        const int own = KxUserData::GetVipLevel();
        // The last level is the one with no row after it. It has no next emblem, no hint and no
        // progress bar.
        const bool isLast = !KxSpecData::GetVip(_curLevel + 1);
        _txtTitle->Value = Format("VIP {0}", row.level);
        _vipIcon->Init(row.level);
        _vipIconNext->Init(row.level + 1);
        _vipIconNext->GetGameObject().SetActive(!isLast);
        _goPointsHint->SetActive(!isLast);
        _goTopLevel->SetActive(isLast);

        const VipReward reward(row);
        _cellRewards->Show(reward.Offer());
        // State gives one of these three answers, so exactly one of the mark, the button and the
        // lock is visible.
        _goRewarded->SetActive(reward.State() == eClaim::Taken);
        _goRewardBtn->SetActive(reward.State() == eClaim::Ready);
        _goLock->SetActive(reward.State() == eClaim::Locked);
        _redDot->SetPath(reward.DotPath());

        _txtExpTitle->Value = row.level < own ? ToLocalizedString("complete") : "";
        _exp->GetGameObject().SetActive(!isLast);
        // Levels below the player's show a full bar, the player's own shows the points gathered,
        // and higher ones show 0. At level 3 with 40 of 100 points, tab 3 reads 40 of 100 and tab
        // 4 starts from 0.
        if (row.level < own) {
            _exp->ShowShare(1, "Max");
        } else if (!isLast) {
            _exp->Show(row.level == own ? KxUserData::GetVipExp() : 0, row.need_exp);
        }
        // For a level not yet reached, its own buffs are marked new: viewing 5 from level 3 passes
        // 5 and 5. Otherwise the first new level lies one past the last row listed, so nothing is
        // marked.
        _cells->Show(VipBuff::UpTo(row.level, own < row.level ? row.level : row.level + 1));
        // Read after Show, since it depends on the number of lines: 6 still leave the keeper
        // visible, 7 hide it.
        _goKeeper->SetActive(_cells->Count() <= MostLinesAboveKeeper);
    }

    int _curLevel = 1;
};

COMPONENT(PopupVip);

namespace {

void TakeVipRewards() {
    for (const VipSpecData& row : KxSpecData::GetVips()) {
        if (VipReward(row).State() != eClaim::Ready) continue;
        // The tab has to be tapped first, because the reward button claims the gift of the level
        // on view.
        Finger::TryTap(Finger::Find<CellVipBtn>(
            [&](CellVipBtn& tab) { return tab.Index() == row.level - 1; }));
        Finger::TryTap("_goRewardBtn");
    }
}

const bool hasVipErrand = Errands::Add({.Name = "vip",
                                        .Screen = ePopup::PopupVip,
                                        .IsDue = [] { return KxNoti::IsShow("btn_vip"); },
                                        .Do = &TakeVipRewards});

void ShowVipLevel(double points, int level) {
    // Points go in before the popup opens, as OnEnable starts from the player's level. The level
    // on view is chosen afterwards.
    Showcase::Give("vip", points);
    for (ProductUserData& offer : KxUserData::Mine().Data()._showVipPack) offer.isShow = 1;
    Showcase::Ready();
    Showcase::Open(ePopup::PopupVip);
    KxUi::GetOpenPopup<PopupVip>()->OnClickLevel(level);
}

// Each Add runs only if the one before returned true, so a false would leave the later scenes
// unregistered.
const bool areVipLevelsShown = Showcase::Add("PopupVip/new") &&
                               Showcase::Add("PopupVip/ahead", [] { ShowVipLevel(3000, 8); }) &&
                               Showcase::Add("PopupVip/taken",
                                             [] {
                                                 KxUserData::AddVipRewarded(3);
                                                 ShowVipLevel(3000, 3);
                                             }) &&
                               Showcase::Add("PopupVip/top", [] { ShowVipLevel(999'999, 20); });

}  // namespace
}  // namespace game
