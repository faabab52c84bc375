#pragma once

#include "core/rewards/RewardData.h"
#include "engine/figure/Effect.h"
#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

// How a reward comes to be seen: plainly, or from behind a cover, after some suspense or at once.
enum class eReveal { None, Slow, AtOnce };

// The tile with which every screen shows a reward. It keeps a copy of it.
class CellReward : public ListCell<RewardData> {
public:
    DESCRIBE(CellReward);

    void Init(const RewardData& reward, eReveal fx = eReveal::None);
    void Show(const RewardData& reward) override { Init(reward); }
    void SetSelected(bool isSelected) override { _tile->SetSelected(isSelected); }
    HANDLER(Explain);  // in a tooltip, if there are words for it
    void Refresh(eReveal fx = eReveal::None);
    const RewardData& GetRewardData() const { return _rewardData; }
    void SetAddedCount(const std::string& text) { _txtUpper->Value = text; }

    // Grades below A only make a sound, unless they are told to count as A.
    void ShowFx(std::string_view grade, eReveal fx, bool isGradeConditionIgnore);

protected:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtUpper);
    FIELD(Ref<Text>, _txtSub);

    virtual void RefreshCnt();
    void Reveal();

    RewardData _rewardData;

private:
    FIELD(Ref<Image>, _imgBlind);
    FIELD(Ref<Effect>, _fx);

    bool IsNarrowerThan(float width) const;  // false while the layout decides
};

// The same with a count that can run, and a place for an advert.
class CellRewardNew : public CellReward {
public:
    DESCRIBE(CellRewardNew, CellReward);

    void InitAds();
    void ChangeCount(int count, bool isPlayAnim);

private:
    void RefreshCnt() override;
};

}  // namespace game
