/*
 * Shows rewards that can be claimed, as tiles, as task rows or as a line of milestones, and claims
 * them on a tap. ClaimView::Show fills the parts that all views share and hands the state to the
 * ShowState of the tile or row. The state is asked of the claim each time and not stored, so a
 * view is brought up to date by showing its item again.
 */
#include "shell/kinds/Claims.h"

#include "core/text/NumberText.h"
#include "shell/cells/CellReward.h"
#include "shell/flows/TryClaim.h"
#include "shell/frames/Felt.h"
#include "shell/kinds/Readouts.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

static bool IsDue(eClaim state) { return state == eClaim::Ready || state == eClaim::Advert; }

void ClaimView::Show(const ClaimItem& item) {
    _item = item;
    const eClaim state = _item.Offer->State();
    _txtLabel->Value = _item.Label;
    _redDot->SetPath(_item.Offer->DotPath());
    _goAdvert->SetActive(state == eClaim::Advert);
    _goTaken->SetActive(state == eClaim::Taken);
    ShowState(*_item.Offer, state);
}

void ClaimView::OnClickClaim() {
    if (!_item.Offer) return;
    // A claim that is not due and has nothing to say about it leaves the tap to the view: a tile
    // explains its reward. Any other refusal goes on to TryClaim.
    if (!IsDue(_item.Offer->State()) && _item.Offer->Refusal() == PlayerAction::Silent) {
        return OnClickIdle();
    }
    KxUi::TryClaim(_item.Offer, this, [this] {
        Celebrate({.Sparks = &GetGameObject(), .Sound = ""});
        // Drawn anew before anybody is told, so that the view already has the state after the
        // claim when Claimed and TellOfChange run.
        Show(_item);
        Claimed();
        TellOfChange();
    });
}

// A reward as a tile: a day of attendance, a step of a pass.
class ClaimCell : public ClaimView {
public:
    DESCRIBE(ClaimCell, ClaimView);

private:
    static constexpr Color Spent{0.5F, 0.5F, 0.6F, 1};

    FIELD(Ref<CellReward>, _reward);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<GameObject>, _goReady);

    void ShowState(const Claim& claim, eClaim state) override {
        const std::vector<RewardData> rewards = claim.Offer();
        // A claim may offer nothing, and front() on an empty vector is undefined, so a blank
        // reward stands in.
        _reward->Show(rewards.empty() ? RewardData() : rewards.front());
        _shade->Tint = state == eClaim::Taken ? Spent : White;
        _goReady->SetActive(IsDue(state));
    }

    void OnClickIdle() override { _reward->Explain(); }
};

// A task with its rewards, its progress and its button.
class ClaimRow : public ClaimView {
public:
    DESCRIBE(ClaimRow, ClaimView);

private:
    static constexpr float AlphaWhenTaken = 0.55F;

    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<ItemList>, _rewards);
    FIELD(Ref<ProgressBar>, _progress);
    FIELD(Ref<Button>, _btnClaim);
    FIELD(Ref<Image>, _imgButton);

    void ShowState(const Claim& claim, eClaim state) override {
        const bool isTaken = state == eClaim::Taken;
        const auto [count, target] = claim.Progress();
        _imgRow->Skin = isTaken ? "row-done" : state == eClaim::Ready ? "row-ready" : "row";
        _shade->Alpha = isTaken ? AlphaWhenTaken : 1;
        _rewards->Show(claim.Offer());
        _progress->GetGameObject().SetActive(target > 0);
        // An advert or a taken reward means that the task is done, so the bar is shown full
        // whatever the count says.
        _progress->Show(isTaken || state == eClaim::Advert ? target : count, target);
        _btnClaim->GetGameObject().SetActive(!isTaken);
        // Only the look changes. What a tap does is decided in OnClickClaim.
        _btnClaim->LooksEnabled = IsDue(state);
        _imgButton->Skin = state == eClaim::Advert ? "button-blue" : "button-green";
    }
};

// The bar reaches each cell as its target is reached.
void Milestones::Show(const Claims& claims) {
    std::vector<ClaimItem> items;
    double steps = 0;
    double count = 0;
    double before = 0;
    for (const std::shared_ptr<Claim>& claim : claims) {
        const Claim::Steps progress = claim->Progress();
        const double target = progress.Target;
        count = std::max<double>(count, progress.Count);
        // A target no higher than the one before adds nothing, which also avoids a division by
        // zero.
        steps += target > before ? std::clamp((count - before) / (target - before), 0.0, 1.0) : 0;
        before = target;
        items.push_back({claim, Utils::GetThousandCommaText(target)});
    }
    // With no claims the divisor is 1 and the gauge is 0.
    _gauge->Value = static_cast<float>(steps / std::max<double>(std::ssize(claims), 1));
    _txtCount->Value = Utils::GetThousandCommaText(std::min(count, before)) + "/" +
                       Utils::GetThousandCommaText(before);
    _steps->Show(std::move(items));
}

COMPONENT(ClaimCell);
COMPONENT(ClaimRow);
COMPONENT(Milestones);

}  // namespace game
