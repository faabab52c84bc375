// What the monsters of the stage have given so far, and what they may give.

#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "core/text/NumberText.h"
#include "core/text/TimeText.h"
#include "engine/ui/Widgets.h"
#include "game/KxGame.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "game/stage/Kills.h"
#include "modes/stage/DropRates.h"
#include "playerdata/ProfileUserData.h"
#include "shell/KxUi.h"
#include "shell/kinds/ItemList.h"

namespace game {

// The text is written once on enable, so a drop percent that changes while the text stays visible
// shows only after it is enabled again.
class ItemDropInfo : public Component {
public:
    DESCRIBE(ItemDropInfo);

private:
    FIELD(Ref<Text>, _txtInfo);

    void OnEnable() override {
        _txtInfo->Value = Format("{0} <color=green>{1:#,0.##}%",
                                 ToLocalizedString("item_drop_per_title"), GetDropPercent());
    }
};
COMPONENT(ItemDropInfo);

// A routine redraws the whole tally every few seconds, reading it straight from the running game.
// The tally and the drop rates share one popup, and ShowChances alone switches between them.
class PopupStageRewards : public Popup {
public:
    DESCRIBE(PopupStageRewards, Popup);

private:
    static constexpr double RefreshSeconds = 4;

    FIELD(Ref<ItemList>, _cllReward);
    FIELD(Ref<ItemList>, _stageRewardCells);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtKillCnt);
    FIELD(Ref<Text>, _txtStageName);
    FIELD(Ref<GameObject>, _goDropPer);
    FIELD(Ref<GameObject>, _goReset);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDropPer);

    // The active state of _goDropPer is itself the record of which view is open, so no second flag
    // can disagree with it.
    HANDLER(OnClickDropPer) { ShowChances(!_goDropPer->IsActiveSelf()); }

    // The title names the open view and _txtDropPer names the other one, so the two keys must be
    // swapped together. The reset object is hidden while the rates are shown.
    void ShowChances(bool areShown) {
        _goDropPer->SetActive(areShown);
        _goReset->SetActive(!areShown);
        _txtTitle->Key = areShown ? "stage_drop_rates" : "stage_tally";
        _txtDropPer->Key = areShown ? "stage_tally" : "stage_drop_rates";
    }

    HANDLER(OnClickStageInfo) {
        ShowChances(false);
        KxUi::OpenPopup(ePopup::PopupStageInfo);
    }

    HANDLER(OnClickReset) {
        KxGame::ins->ResetStageRewards();
        // Running OnEnable again draws the emptied tally at once; otherwise the old numbers could
        // stand for up to four seconds.
        OnEnable();
    }

    void OnEnable() override {
        ShowChances(false);
        // OnClickReset comes here while a loop is already running. Without this stop, each reset
        // would add one more loop.
        StopAllRoutines();
        StartRoutine(FollowTally());
    }

    Routine FollowTally() {
        while (true) {
            RefreshUI();
            co_await Seconds(RefreshSeconds);
        }
    }

    void RefreshUI() {
        const StageTally& tally = KxGame::ins->_stageRewards;
        std::vector<RewardData> rewards;
        for (const auto& [kind, amount] : tally._rewardsDic) {
            // Kinds for which no reward comes back are left out of the list.
            if (const auto reward = Utils::ReplaceRewardData(kind, amount))
                rewards.push_back(*reward);
        }
        _cllReward->Show(std::move(rewards));
        _txtKillCnt->Value = Utils::GetThousandCommaText(tally._monsterKillCnt);
        // Despite its name the field holds a length of time in seconds, not a moment: the errand
        // below compares it with 6 * 3600.
        _txtTime->Value = Utils::ReplaceTimeLocalizedType1(TimeSpan(tally._stageRewardStartTime));
        _txtStageName->Value = Utils::GetStageName(KxUserData::GetStage());
        _stageRewardCells->Show(GetDropRates(KxUserData::GetStage()));
    }
};
COMPONENT(PopupStageRewards);

// Now and then the stand-in looks what his hunt has brought, and counts anew.
static const bool hasTallyErrand = Errands::Add(
    {.Name = "hunting-tally",
     .Screen = ePopup::PopupStageRewards,
     .IsDue = [] { return KxGame::ins->_stageRewards._stageRewardStartTime > 6 * 3600; },
     .Do = [] { Finger::Tap("btnReset"); }});

static void ShowTally() {
    StageTally& tally = KxGame::ins->_stageRewards;
    // This overwrites the tally of the running game. 45'296 seconds are 12 hours, 34 minutes and
    // 56 seconds.
    tally = {{}, 123'456, 45'296};
    // Each drop gets its own amount, so a count of 2 becomes 2,468. If an item type drops twice,
    // the later amount replaces the earlier.
    for (const DropRate& drop : GetDropRates(KxUserData::GetStage()))
        tally.Of(drop.Reward._itemType) = drop.Reward._cnt * 1234;
    Showcase::Open(ePopup::PopupStageRewards);
}

// The constant exists for its initialiser, which registers the states at start-up. A state is
// added only if the one before it returned true.
static const bool isTallyShown =
    Showcase::Add("PopupStageRewards/new") &&
    Showcase::Add("PopupStageRewards/filled", {.Day = 365}, &ShowTally) &&
    Showcase::Add("PopupStageRewards/rates", {.Day = 365}, [] {
        ShowTally();
        Finger::Tap("btnDropPer");
    });

}  // namespace game
