#pragma once

#include "Prelude.h"
#include "core/Claim.h"
#include "engine/ui/Widgets.h"
#include "shell/kinds/ItemList.h"

namespace game {

class CellReward;
class ProgressBar;
class UIRedDot;

// The item of a list of claims.
struct ClaimItem {
    std::shared_ptr<Claim> Offer;
    std::string Label{};  // what to do for it, or "Day 3"
};

// What row and cell share: a tap takes what is due, after its advert if it has one, and then calls
// `change=` of the list.
class ClaimView : public ListCell<ClaimItem> {
public:
    DESCRIBE(ClaimView);

    void Show(const ClaimItem& item) override;

    FIELD(Event<>, Claimed);  // for one that stands in no list

protected:
    HANDLER(OnClickClaim);
    virtual void ShowState(const Claim& claim, eClaim state) = 0;
    virtual void OnClickIdle() {}  // nothing is due, and the claim has no words for that

private:
    FIELD(Ref<Text>, _txtLabel);
    FIELD(Ref<UIRedDot>, _redDot);
    FIELD(Ref<GameObject>, _goAdvert);
    FIELD(Ref<GameObject>, _goTaken);

    ClaimItem _item;
};

// `milestones change=`: claims along a bar, evenly spaced, each above its target.
class Milestones : public Component {
public:
    DESCRIBE(Milestones);

    void Show(const Claims& claims);

private:
    FIELD(Ref<ItemList>, _steps);
    FIELD(Ref<Gauge>, _gauge);
    FIELD(Ref<Text>, _txtCount);
};

}  // namespace game
