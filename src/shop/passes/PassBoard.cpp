/*
 * Shows the passes of one type as tabs, and the chosen pass as a track of steps with a free and a
 * paid reward each. Show sets the type and picks a tab, OnClickLeftBtn sets the pass, and Refresh
 * draws both, so type and pass must be in place before it runs. Taking all rewards, buying the
 * pass or a changed count leads back to Refresh, which reads the state of the claims anew.
 */
#include "shop/passes/PassBoard.h"

#include "core/rules/PlayRules.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/kinds/ListTab.h"
#include "shop/passes/PassClaim.h"
#include "shop/store/BuyButton.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

static constexpr double EventPurchaseSeconds = 6;
static constexpr int TabsInSight = 6;

// Text keys are built from the enumerator's name, so renaming a pass type would change the keys it
// looks for.
static std::string PassKey(const char* prefix, ePassType type) {
    return prefix + std::string(ToName(type));
}

// One step: its threshold on the track, the free reward and the paid one.
class CellPass : public ListCell<const PassSpecData*> {
public:
    DESCRIBE(CellPass);

    void Show(const PassSpecData* const& row) override {
        const bool isReached = PassClaim::IsReached(*row);
        const std::string need = Utils::GetThousandCommaText(row->condtion_cnt);
        _txtDesc->Value = ToLocalizedStringFormat(PassKey("pass_desc_", row->pass_type),
                                                  "<size=30>" + need + "</size>");
        // The row is marked while it has something to take, but the track stays lit for as long as
        // the step is reached.
        _imgRow->Skin = PassClaim::IsAnyReady(*row) ? "row-ready" : "row";
        _imgStep->Sprite = isReached ? "boards/track-on" : "boards/track-off";
        _goTrackLit->SetActive(isReached);
        ShowReward(*_rewardFree, *_goLockFree,
                   std::make_shared<PassClaim>(*row, ePassRewardType::free));
        ShowReward(*_rewardPass, *_goLockPass,
                   std::make_shared<PassClaim>(*row, ePassRewardType::paid));
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgStep);
    FIELD(Ref<GameObject>, _goTrackLit);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<ClaimView>, _rewardFree);
    FIELD(Ref<ClaimView>, _rewardPass);
    FIELD(Ref<GameObject>, _goLockFree);
    FIELD(Ref<GameObject>, _goLockPass);
    HANDLER(OnClaimed) { TellOfChange(); }

    static void ShowReward(ClaimView& view, GameObject& lock, std::shared_ptr<Claim> claim) {
        // The state is read before the claim is moved into the view.
        lock.SetActive(claim->State() == eClaim::Locked);
        view.Show({std::move(claim)});
    }
};

COMPONENT(CellPass);
COMPONENT(PassBoard);

// An event's pass counts its coins apart from the rest.
static std::string PaidTotalText(const PassSteps& pass) {
    double coins = 0;
    double others = 0;
    for (const PassSpecData* row : pass) {
        (Contains(row->paid_reward_type, "_exchange") ? coins : others) += row->paid_reward_count;
    }
    const auto written = [](double count) { return Utils::GetThousandCommaText(count); };
    // The pass must have a step. ShowOffer sees to that, as it looks for a product only when the
    // pass isn't empty.
    const ePassType type = pass.front()->pass_type;
    // Take 100 coins and 50 of other rewards. A common pass tells of 150, an event whose own text
    // has a second placeholder tells of 50 and 100, and any other event tells of the 100 coins in
    // the shared text.
    if (!PassClaim::IsOfEvent(type))
        return ToLocalizedStringFormat("pass_pay_desc2", written(coins + others));
    const std::string own = ToLocalizedString(PassKey("", type) + "_pass_total_cnt_desc");
    return Contains(own, "{1}")
               ? Format(own, written(others), written(coins))
               : ToLocalizedStringFormat("event_pass_total_cnt_desc_common", written(coins));
}

void PassBoard::OnEnable() {
    // Compares the count with the one last drawn. Refresh stores the new one, so a change is drawn
    // once and not at every tick.
    const auto followCount = [this] {
        if (Utils::GetPassMyCnt(_curType) != _shownCount) Refresh();
    };
    KxEventHandler::CallOneSecend.Add(this, followCount, eSpan::Enabled);
}

void PassBoard::Show(ePassType type) {
    _curType = type;
    // The dots are worked out first, because the loop below chooses its tab by them.
    KxNoti::Check(eNoti::CheckPassNoti, static_cast<int>(type));
    std::vector<TabItem> tabs;
    int chosen = 0;
    for (const PassSteps& pass : KxSpecData::GetPassList(type)) {
        const int index = static_cast<int>(tabs.size());
        tabs.push_back({ToText(pass.front()->pass_id), PassClaim::DotPathOf(*pass.front())});
        // The last tab with a lit dot wins; with none lit, the first stays chosen.
        if (KxNoti::IsShow(tabs.back().DotPath)) chosen = index;
    }
    // With 10 tabs 4 are out of sight, so tab 3 puts the strip at (3 - 1) / 4 = 0.5, which leaves
    // a tab before it in view. The lower bound of 1 avoids a division by zero for six tabs or
    // fewer, and the clamp catches the -1 of the first tab.
    const float hidden = static_cast<float>(std::max<int>(std::ssize(tabs) - TabsInSight, 1));
    _passTabs->Show(std::move(tabs));
    _strip->SetPosition({std::clamp(static_cast<float>(chosen - 1) / hidden, 0.0F, 1.0F), 1});
    OnClickLeftBtn(chosen);
}

void PassBoard::OnClickLeftBtn(int index) {
    const std::vector<PassSteps>& passes = KxSpecData::GetPassList(_curType);
    // An index past the end, as with a type that has no passes, gives an empty pass, which the
    // code below allows for.
    _pass = index < std::ssize(passes) ? passes[index] : PassSteps();
    _passTabs->Select(index);
    _txtName->Value =
        Format("{0} {1}", ToLocalizedString(PassKey("pass_title_", _curType)), index + 1);
    Refresh();
    const auto next = std::ranges::find_if(_pass, [](const PassSpecData* row) {
        return !PassClaim::IsReached(*row) || PassClaim::IsAnyReady(*row);
    });
    // Stops one step before the first that is unreached or has a reward to take: found at 5 it
    // scrolls to 4. A finished pass starts at the top.
    _steps->ScrollTo(next == _pass.end() ? 0 : std::max<int>(next - _pass.begin() - 1, 0));
}

void PassBoard::Refresh() {
    _shownCount = Utils::GetPassMyCnt(_curType);
    _txtMyCnt->Value = ToLocalizedStringFormat(
        PassKey("pass_my_", _curType),
        "<color=#FF9800>" + Utils::GetThousandCommaText(_shownCount) + "</color>");
    _steps->Show(_pass);
    _btnAllReceive->LooksEnabled = AllOfPass().IsAllowed();
    ShowOffer();
    KxNoti::Check(eNoti::CheckPassNoti, static_cast<int>(_curType));
}

// All events share their products, so that of an event that is over would buy the next one's pass.
void PassBoard::ShowOffer() {
    const ShopSpecData* product = nullptr;
    const bool isOver =
        PassClaim::IsOfEvent(_curType) && ToName(_curType) != KxSpecData::GetEventTypeToString();
    if (!isOver && !_pass.empty()) {
        // An event's pass with the id 2 is sold as "pass_event_2", whichever event it is. Other
        // types put their own name in the middle.
        const std::string_view family = PassClaim::IsOfEvent(_curType) ? "event" : ToName(_curType);
        product = KxSpecData::GetShop(Format("pass_{0}_{1}", family, _pass.front()->pass_id));
    }
    const bool isForSale = product && KxUserData::IsForSale(*product);
    _goPaidBtn->SetActive(isForSale);
    if (!isForSale) return;
    _txtPassTotalGem->Value = PaidTotalText(_pass);
    Purchase::Offer offer = Purchase::Offer::Of(*product);
    if (PassClaim::IsOfEvent(_curType)) offer.Seconds = EventPurchaseSeconds;
    _buy->Show(std::move(offer));
}

ClaimAll PassBoard::AllOfPass() const {
    Claims claims;
    for (const PassSpecData* row : _pass) {
        // A step with any reward ready brings in both its tracks, so the list may hold a claim
        // that can't be taken yet.
        if (!PassClaim::IsAnyReady(*row)) continue;
        for (const ePassRewardType track : {ePassRewardType::free, ePassRewardType::paid}) {
            claims.push_back(std::make_shared<PassClaim>(*row, track));
        }
    }
    return ClaimAll(std::move(claims));
}

void PassBoard::OnClickAllReceive() {
    if (KxUi::Try(AllOfPass(), PassClaim::Seconds)) {
        Celebrate({.Sparks = &_btnAllReceive->GetGameObject(), .Sound = ""});
    }
    // Drawn again whether or not the claim went through, so that steps and button match the data.
    Refresh();
}

void PassBoard::OnBought() {
    // The paid track is redrawn first, so that the effects play over its new state.
    Refresh();
    Celebrate({.Sparks = _goPaidTrack.Get(),
               .Flash = &_steps->GetGameObject(),
               .Pop = _goPaidTrack.Get(),
               .Sound = "chest"});
}

}  // namespace game
