// The popups in which an essence gains levels and changes its options.

#include "growth/essences/EssenceActions.h"
#include "growth/essences/EssencePopups.h"
#include "growth/essences/EssenceStats.h"
#include "shell/cells/CellWingEssence.h"

namespace game {

class PopupEssenceLevelUp : public Popup {
public:
    DESCRIBE(PopupEssenceLevelUp, Popup);

    void Init(int rNo) {
        _rNo = rNo;
        const LevelUpEssence step(rNo);
        if (!step.Obstacle().empty()) {
            KxUi::ShowAlert(step.RefusalText());
            _btnLevelUp->Stop();
            return ClosePopup();
        }
        const EssenceUserData& essence = *KxUserData::GetInvenEssence(rNo);
        const WingEssenceSpecData& row = *essence.GetWingEssenceSpecData();
        const WingEssenceSpecData* next =
            step.IsGradeUp() ? KxSpecData::GetEssence(row.essence_id + 1) : nullptr;
        _cellEssence->Init(&row, essence._essenceLv, false);
        _cellNext->Init(next ? next : &row, essence._essenceLv + 1, false);
        _txtBefore->Value = "Lv." + ToText(essence._essenceLv);
        _txtNext->Value = "Lv." + ToText(essence._essenceLv + 1);
        _txtBeforeStat->Value = GetBasicOptionText(row);
        _goGradeUp->SetActive(next != nullptr);
        _goStats->SetActive(next != nullptr);
        const char* verb = next ? "essence_grade_up" : "btn_level_up";
        _txtTitle->Key = verb;
        _btnLevelUp->SetVerb(verb);
        _btnLevelUp->Show(step);
        const int nextGrade = next ? 0 : step.NextGradeLevel();
        _txtNextGrade->GetGameObject().SetActive(nextGrade > 0);
        _txtNextGrade->Value = ToLocalizedStringFormat("essence_next_grade", nextGrade);
        if (!next) return;

        const bool opensLine = next->sub_option_slot_count > row.sub_option_slot_count;
        _txtNextStat->Value =
            GetBasicOptionText(*next) +
            (opensLine ? "\n<color=yellow>" + ToLocalizedString("essence_grade_up_add_stat") : "");
        Tween::Start(this).Wait(PauseBeforeGradeUp).Id(TouchLock).RealTime();
    }

    // The stats follow once, for all levels together.
    void OnHidden() override { KxEventHandler::CallWingStatsRefresh(true); }

private:
    static constexpr double PauseBeforeGradeUp = 0.1;
    static constexpr TweenId TouchLock = "ESSENCE_LONG_TOUCH_DELAY";

    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CellWingEssence>, _cellEssence);
    FIELD(Ref<CellWingEssence>, _cellNext);
    FIELD(Ref<GameObject>, _goGradeUp);
    FIELD(Ref<GameObject>, _goStats);  // which only a grade changes
    FIELD(Ref<Text>, _txtBefore);
    FIELD(Ref<Text>, _txtNext);
    FIELD(Ref<Text>, _txtBeforeStat);
    FIELD(Ref<Text>, _txtNextStat);
    FIELD(Ref<Text>, _txtNextGrade);
    FIELD(Ref<PriceButton>, _btnLevelUp);

    HANDLER(OnClickLevelUp) {
        if (Tween::IsRunning(TouchLock, this)) return;
        const bool isGradeUp = LevelUpEssence(_rNo).IsGradeUp();
        if (!KxUi::Try(LevelUpEssence(_rNo))) return _btnLevelUp->Stop();
        Celebrate(
            {.Sparks = &_btnLevelUp->GetGameObject(),
             .Flash = &_cellEssence->GetGameObject(),
             .Pop = &(isGradeUp ? _cellEssence->GetGameObject() : _txtBefore->GetGameObject()),
             .Sound = isGradeUp ? "merge" : "useCurrency"});
        Init(_rNo);
    }

    HANDLER(OnClickLongTouchOut) { Tween::Kill(TouchLock, this); }

    int _rNo = -1;
};
COMPONENT(PopupEssenceLevelUp);

class PopupEssenceOptionChange : public Popup {
public:
    DESCRIBE(PopupEssenceOptionChange, Popup);

    void Init(int rNo) {
        _rNo = rNo;
        _myStats->Select(ItemList::None);
        RefreshUI();
        if (KxUserData::GetInvenEssence(rNo)->_optionList.size() != 1) return;
        _myStats->Select(0);
        RefreshUI();
    }

    void OnHidden() override {
        if (std::exchange(_isChange, false)) KxEventHandler::CallWingStatsRefresh(true);
    }

private:
    FIELD(Ref<CellWingEssence>, _cellEssence);
    FIELD(Ref<Text>, _txtChangeCnt);
    FIELD(Ref<ItemList>, _myStats);
    FIELD(Ref<ItemList>, _changeStats);
    FIELD(Ref<Text>, _txtNoCandidates);
    FIELD(Ref<PriceButton>, _btnRoll);

    ChangeEssenceOption Roll() const { return {_rNo, _myStats->SelectedIndex() + 1}; }

    HANDLER(RefreshUI) {
        const EssenceUserData* essence = KxUserData::GetInvenEssence(_rNo);
        const WingEssenceSpecData* row = essence ? essence->GetWingEssenceSpecData() : nullptr;
        if (!row) return;
        const ChangeEssenceOption roll = Roll();
        const int left = std::max(roll.ChangesLeft(), 0);
        _cellEssence->Init(row, essence->_essenceLv, false);
        _txtChangeCnt->Value =
            ToLocalizedStringFormat("essence_option_change_desc",
                                    Format(left > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}",
                                           left, int{row->change_option_count}));
        _myStats->Show(GetEssenceLines(*essence, true));

        std::vector<CellStatKeyValueData> candidates;
        for (const auto* option : roll.Candidates())
            candidates.push_back(GetCandidateLine(*option));
        const bool isChosen = _myStats->SelectedIndex() != ItemList::None;
        _txtNoCandidates->Value =
            !candidates.empty()
                ? ""
                : ToLocalizedString(isChosen ? roll.Obstacle() : "PopupEssenceOptionChange_desc2");
        _changeStats->Show(std::move(candidates));
        _btnRoll->Show(roll);
    }

    HANDLER(OnClickChange) {
        if (!KxUi::Try(Roll())) return;
        _isChange = true;
        RefreshUI();
        GameObject& line =
            _myStats->Cells<AnyListCell>().at(_myStats->SelectedIndex())->GetGameObject();
        Celebrate({.Sparks = &line,
                   .Flash = &line,
                   .Pop = &_cellEssence->GetGameObject(),
                   .Sound = "eqLevelUp"});
    }

    int _rNo = -1;
    bool _isChange = false;  // since it opened
};
COMPONENT(PopupEssenceOptionChange);

void OpenEssenceLevelUp(int rNo) {
    const LevelUpEssence step(rNo);
    if (!step.Obstacle().empty()) return KxUi::ShowAlert(step.RefusalText());
    KxUi::Open<PopupEssenceLevelUp>(rNo);
}

void OpenEssenceOptionChange(int rNo) { KxUi::Open<PopupEssenceOptionChange>(rNo); }

}  // namespace game
