// The stages of one chapter with their drops, and the way back to an earlier one.

#include "core/Constants.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"
#include "game/stage/StageGauge.h"
#include "modes/stage/DropRates.h"
#include "playerdata/ProfileUserData.h"
#include "shell/KxUi.h"
#include "shell/kinds/Controls.h"
#include "shell/kinds/ItemList.h"
#include "shell/widgets/TwoTouchChecker.h"
#include "tables/modes/StageTables.h"

namespace game {

struct CellStageInfoData {
    static constexpr std::size_t DropsInARow = 5;

    int _stage = 0;

    std::string CellTemplate() const {
        // The 1 is the experience that GetDropRates puts before the drops: 4 drops make 5 cells
        // and fit one row, 5 make 6 and need the tall cell. Keep it in line with what that
        // function adds.
        const bool isTall = KxSpecData::GetStageDropItemList(_stage).size() + 1 > DropsInARow;
        return isTall ? "CellStageInfoTall" : "CellStageInfo";
    }
};

// One stage with its drops and a button to go there. Show decides whether the button is seen, and
// OnClickStageMove checks again at the press, as the hero's stage may have changed since.
class CellStageInfo : public ListCell<CellStageInfoData> {
public:
    DESCRIBE(CellStageInfo);

    void Show(const CellStageInfoData& data) override {
        _stage = data._stage;
        const int best = KxUserData::GetBestStage();
        const bool isHere = _stage == KxUserData::GetStage();
        // With a best stage of 120 and a range of 50, stages 70 to 120 can be chosen.
        const bool isInReach = _stage <= best && _stage >= best - Utils::Shared().STAGE_MOVE_RANGE;
        _txtStageName->Value = Utils::GetStageName(_stage);
        _cells->Show(GetDropRates(_stage));
        _goHere->SetActive(isHere);
        _btn->GetGameObject().SetActive(isHere || isInReach);
        // The button of the present stage is only drawn as disabled; a press on it is met with an
        // alert of its own.
        _btn->LooksEnabled = !isHere;
        _txtVerb->Key = isHere ? "stage_move_btn_2" : "stage_move_btn_1";
    }

private:
    static constexpr double SecondsToConfirm = 2;

    FIELD(Ref<Text>, _txtStageName);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _goHere);
    FIELD(Ref<Button>, _btn);
    FIELD(Ref<Text>, _txtVerb);

    HANDLER(OnClickStageMove) {
        if (_stage == KxUserData::GetStage())
            return KxUi::ShowAlert(ToLocalizedString("stage_move_alert2"));
        // The first press only brings up the alert. It stays for as long as _confirm was given, so
        // the player can see how long a second press is awaited.
        if (!_confirm.IsTwoTouch(_stage))
            return KxUi::ShowAlert(ToLocalizedString("stage_move_alert"), SecondsToConfirm);
        // Checked after the confirmation, so the refusal is shown only to a player who really
        // means to move.
        if (KxGame::ins->IsLoadingStage())
            return KxUi::ShowAlert(ToLocalizedString("stage_move_impossible_alert"));
        StageGauge::MoveTo(_stage);
        KxUi::AllClosePopup();
    }

    TwoTouchChecker _confirm{*this, SecondsToConfirm};
    int _stage = 0;
};
COMPONENT(CellStageInfo);

// What is shown depends on two values: _diff, an index into GetStageDic, and the chapter held by
// the stepper. ShowRegion sets both and redraws; a change of chapter alone needs just RefreshList.
class PopupStageInfo : public Popup {
public:
    DESCRIBE(PopupStageInfo, Popup);

private:
    FIELD(Ref<ItemList>, _scroll);
    FIELD(Ref<Image>, _imgLand);
    FIELD(Ref<Text>, _txtDiff);
    FIELD(Ref<GameObject>, _goLeft);
    FIELD(Ref<GameObject>, _goRight);
    FIELD(Ref<Stepper>, _chapter);
    FIELD(Ref<Button>, _btnHere);

    // The chapter number is carried over to the next region. ShowRegion clamps the index, so a
    // step past either end stays where it is.
    HANDLER(OnClickRegion, int step) { ShowRegion(_diff + step, _chapter->Value()); }
    HANDLER(OnClickChapterTab) { RefreshList(); }

    HANDLER(OnClickCurStage) {
        const StageSpecData& here = *KxSpecData::GetStage();
        const std::vector<StageGroup>& regions = KxSpecData::GetStageDic();
        const auto region = std::ranges::find(regions, here.difficulty, &StageGroup::Difficulty);
        // If no region has this difficulty, the index is one past the end and ShowRegion clamps it
        // to the last region.
        ShowRegion(static_cast<int>(region - regions.begin()), here.chapter);
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        // Set before OnClickCurStage gives the stepper its first value, so that the wording is
        // there when it is needed.
        _chapter->Wording = [](int chapter) { return ToLocalizedStringFormat("chapter", chapter); };
        OnClickCurStage();
    }

    // Needs at least one region, and at least one stage in it, for the clamp and for front()
    // below.
    void ShowRegion(int index, int chapter) {
        const int last = static_cast<int>(KxSpecData::GetStageDic().size()) - 1;
        _diff = std::clamp(index, 0, last);
        const StageGroup& region = KxSpecData::GetStageDic()[_diff];
        _goLeft->SetActive(_diff > 0);
        _goRight->SetActive(_diff < last);
        _txtDiff->Key = std::string(region.Difficulty);
        // Backgrounds count from 0 and the pictures from 1: bg_idx 0 is lands/land_1. The first
        // stage of the region decides for all its chapters.
        _imgLand->Sprite = Format("lands/land_{0}", region.Stages.front()->bg_idx + 1);
        // Has to come before RefreshList, which reads the chapter back from the stepper.
        _chapter->SetValue(chapter);
        RefreshList();
    }

    void RefreshList() {
        const StageSpecData& own = *KxSpecData::GetStage();
        // The way back looks enabled as soon as the region or the chapter differs from the hero's
        // own.
        _btnHere->LooksEnabled = own.difficulty != KxSpecData::GetStageDic()[_diff].Difficulty ||
                                 own.chapter != _chapter->Value();
        std::vector<CellStageInfoData> stages;
        int here = 0;
        for (const StageSpecData* stage : KxSpecData::GetStageDic()[_diff].Stages) {
            if (stage->chapter != _chapter->Value()) continue;
            // The size before the push is the stage's place among the rows of this chapter. In a
            // chapter without the hero's stage it stays 0, and the list starts at the top.
            if (stage->rNo == KxUserData::GetStage()) here = static_cast<int>(stages.size());
            stages.push_back({stage->rNo});
        }
        _scroll->Show(std::move(stages));
        // Stops one row early, so the stage before the present one is in view too: place 7 scrolls
        // to 6, and 0 stays 0.
        _scroll->ScrollTo(std::max(here - 1, 0));
    }

    int _diff = 0;  // among the regions
};
COMPONENT(PopupStageInfo);

// The second state is added only if the first Add returns true.
static const bool isStageInfoShown =
    Showcase::Add("PopupStageInfo/first") && Showcase::Add("PopupStageInfo/late", {.Day = 365});

}  // namespace game
