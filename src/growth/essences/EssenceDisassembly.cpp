// The popups in which essences are taken apart, and the filter that keeps the good ones.

#include "growth/essences/EssenceActions.h"
#include "growth/essences/EssencePopups.h"
#include "growth/essences/FirstRows.h"
#include "shell/Screen.h"
#include "shell/cells/CellWingEssence.h"

namespace game {

// Confirms taking a single essence apart. It shows the pieces that the action itself would yield,
// costume bonus included, and builds the action anew when the button is pressed.
class PopupEssenceDisassembleMini : public Popup {
public:
    DESCRIBE(PopupEssenceDisassembleMini, Popup);

    void Init(int rNo) {
        _rNo = rNo;
        _cellEssence->Init(KxUserData::GetInvenEssence(rNo));
        _txtPiece->Value = Utils::GetNumberByKMBT(DisassembleEssences({rNo}).Yield());
    }

private:
    FIELD(Ref<CellWingEssence>, _cellEssence);
    FIELD(Ref<Text>, _txtPiece);

    HANDLER(OnClickDisassemble) {
        // On a refusal the popup stays open and nothing is celebrated.
        if (!KxUi::Try(DisassembleEssences({_rNo}))) return;
        Celebrate({.Sparks = &_txtPiece->GetGameObject(), .Sound = "merge"});
        ClosePopup();
    }

    int _rNo = -1;
};
COMPONENT(PopupEssenceDisassembleMini);

// Edits the stored filter. The boxes are only a draft: Chosen reads them into an EssenceFilter,
// and nothing is written until the player confirms a complete choice. Closing it any other way
// leaves the stored filter as it was.
class PopupWingEssenceOptionFilter : public Popup {
public:
    DESCRIBE(PopupWingEssenceOptionFilter, Popup);

    void Init(std::function<void()> onConfirm) { _onConfirm = std::move(onConfirm); }
    // Lets go of the caller's callback, so that a later showing cannot run it.
    void OnHidden() override { _onConfirm = {}; }

private:
    FIELD(Ref<CheckBox>, _checkHyper);
    FIELD(Ref<CheckBox>, _checkUltra);
    FIELD(Ref<Stepper>, _optionNum);
    FIELD(std::vector<Ref<CheckBox>>, _checkGrades);
    FIELD(Ref<Button>, _btnConfirm);

    void OnEnable() override {
        const EssenceFilter filter = EssenceFilter::Load();
        _checkHyper->SetCheckBox(filter.IsHyper);
        _checkUltra->SetCheckBox(filter.IsUltra);
        // The range is set before the value, so that the stored count meets the limits that apply
        // to it.
        _optionNum->SetRange(1, EssenceFilter::MostOptions);
        _optionNum->SetValue(filter.OptionCount);
        for (std::size_t i = 0; i < _checkGrades.size(); ++i)
            _checkGrades[i]->SetCheckBox(filter.Grades.at(i));
        // Called by hand so that the button's look fits the loaded values before the player
        // touches a box.
        OnCheck();
    }

    EssenceFilter Chosen() const {
        EssenceFilter filter{_checkHyper->IsCheck(), _checkUltra->IsCheck(), _optionNum->Value()};
        for (std::size_t i = 0; i < _checkGrades.size(); ++i)
            filter.Grades.at(i) = _checkGrades[i]->IsCheck();
        return filter;
    }

    // Changes only the look of the button. A press still arrives at OnclickEnter, which tests the
    // choice again and tells the player what is missing.
    HANDLER(OnCheck) { _btnConfirm->LooksEnabled = Chosen().Obstacle().empty(); }

    HANDLER(OnclickEnter) {
        const EssenceFilter filter = Chosen();
        if (!filter.Obstacle().empty())
            return KxUi::ShowAlert(ToLocalizedString(filter.Obstacle()));
        // Storing comes first because the callback loads the filter back from the player's data.
        // Closing comes last because OnHidden drops the callback.
        filter.Store();
        if (_onConfirm) _onConfirm();
        ClosePopup();
    }

    std::function<void()> _onConfirm;
};
COMPONENT(PopupWingEssenceOptionFilter);

// Only what is listed can be marked, and the marks go whenever the list is made anew.
class PopupEssenceDisassemble : public Popup {
public:
    DESCRIBE(PopupEssenceDisassemble, Popup);

    void OnClosed() override { ClearMarks(); }

private:
    FIELD(Ref<ItemList>, _scroll);
    FIELD(Ref<CheckBox>, _checkAll);
    FIELD(Ref<Text>, _txtHideCount);
    FIELD(Ref<Text>, _txtTotalPiece);
    FIELD(Ref<Button>, _btnDisassemble);
    FIELD(Ref<Text>, _txtDisassemble);
    FIELD(Ref<GameObject>, _goPieces);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        // Each showing begins with the whole list, even if a filter is stored. The stored one
        // takes effect once the player confirms it in the filter popup.
        _filter.reset();
        ShowList();
    }

    void OnUpdate() override {
        // The list is filled in steps: whenever FirstRows lets more rows in, the rows are shown
        // again, without touching marks or scroll position.
        if (_firstRows.Grow()) ShowRows();
    }

    // Marks are kept on the essence records themselves and would outlast the popup, so they are
    // cleared on closing and before each new list.
    static void ClearMarks() {
        for (EssenceUserData* essence : KxUserData::GetInvenEssenceList(true))
            essence->_isSelect = false;
    }

    static std::set<int> Marked() {
        std::set<int> rNos;
        for (const EssenceUserData* essence : KxUserData::GetInvenEssenceList(false)) {
            if (essence->_isSelect) rNos.insert(essence->_rNo);
        }
        return rNos;
    }

    // The essences open to marking, less those that a confirmed filter keeps. While _filter is
    // empty, nothing is hidden.
    std::vector<EssenceUserData*> Listed() const {
        std::vector<EssenceUserData*> spare = KxUserData::GetInvenEssenceList(false);
        std::erase_if(spare, [this](auto* it) { return _filter && _filter->Keeps(*it); });
        return spare;
    }

    void ShowRows() {
        std::vector<int> rNos;
        for (const EssenceUserData* essence : Listed()) rNos.push_back(essence->_rNo);
        // Counts what the filter hides, not rows still waiting to be shown: with 40 essences and
        // 25 listed it says 15, however many rows FirstRows has let in.
        _txtHideCount->Value =
            ToLocalizedStringFormat("popup_disassemble_hide_essence_count",
                                    KxUserData::GetInvenEssenceList(false).size() - rNos.size());
        _scroll->Show(_firstRows.Of(std::move(rNos)));
    }

    void ShowList() {
        // Clearing the marks before the rows are built keeps an essence that the filter now hides
        // from staying marked and being taken apart unseen.
        ClearMarks();
        _checkAll->SetCheckBox(false);
        ShowRows();
        _scroll->ScrollTo(0);
        RefreshTotalCnt();
    }

    void RefreshTotalCnt() {
        const std::set<int> marked = Marked();
        const double pieces = DisassembleEssences(marked).Yield();
        _txtTotalPiece->Value = Utils::GetNumberByKMBT(pieces);
        _txtDisassemble->Value = ToLocalizedStringFormat("popup_disassemble_btn", marked.size());
        // The look follows the pieces, not the number of marks, in line with the test in
        // OnClickDisassemble.
        _btnDisassemble->LooksEnabled = pieces > 0;
        _scroll->Select(ItemList::None);
        _scroll->Redraw();
    }

    HANDLER(OnClickCell, int index) {
        // The cell's index leads to a number, and the record is looked up from it, so an essence
        // that has gone is skipped.
        if (EssenceUserData* essence = KxUserData::GetInvenEssence(_scroll->Items<int>().at(index)))
            essence->_isSelect = !essence->_isSelect;
        RefreshTotalCnt();
    }

    // The two best grades are marked only by hand.
    HANDLER(OnCheckAll, bool isChecked) {
        // Unticking clears every mark, including those made by hand. Ticking only adds marks and
        // leaves earlier ones in place.
        if (!isChecked) ClearMarks();
        for (EssenceUserData* essence : Listed()) {
            const WingEssenceSpecData* row = essence->GetWingEssenceSpecData();
            // The prefix covers both SS and SSS in either case. An essence without a row is not
            // marked either.
            if (isChecked && row && !ToLower(row->grade).starts_with("ss"))
                essence->_isSelect = true;
        }
        RefreshTotalCnt();
        if (isChecked) ShowFirstMarked();
    }

    // The best lie on top, so that those which will go may be far below.
    void ShowFirstMarked() {
        // All rows must be in the list before the search, otherwise the first marked one could lie
        // beyond those shown so far.
        _firstRows.Finish();
        ShowRows();
        const std::vector<int>& listed = _scroll->Items<int>();
        const auto first = std::ranges::find_if(
            listed, [marked = Marked()](int rNo) { return marked.contains(rNo); });
        // The position among the numbers is also the row to scroll to: if the first three are
        // unmarked, it scrolls to index 3. With nothing marked the list stays where it is.
        if (first != listed.end()) _scroll->ScrollTo(static_cast<int>(first - listed.begin()));
    }

    HANDLER(OnclickShowFilter) {
        // The callback holds a Ref and tests it, as the list popup may be gone by the time the
        // filter is confirmed.
        KxUi::Open<PopupWingEssenceOptionFilter>([popup = Ref(this)] {
            if (popup) popup->ApplyFilter();
        });
    }

    void ApplyFilter() {
        _filter = EssenceFilter::Load();
        ShowList();
    }

    HANDLER(OnClickDisassemble) {
        DisassembleEssences action(Marked());
        // Catches an empty selection, and also marked essences that would give no pieces, before
        // the action is tried.
        if (action.Yield() == 0)
            return KxUi::ShowAlert(ToLocalizedString("OnClickDisassemble_desc1"));
        if (!KxUi::Try(action)) return;
        KxUi::ShowAlert(ToLocalizedString("OnClickDisassemble_desc2"));
        Celebrate({.Sparks = &_btnDisassemble->GetGameObject(),
                   .Flash = &_scroll->GetGameObject(),
                   .Pop = &*_goPieces,
                   .Sound = "merge"});
        // The numbers in the list still include the essences just removed, so it is built again,
        // which also resets the total and the tick for all.
        ShowList();
    }

    FirstRows _firstRows;
    std::optional<EssenceFilter> _filter;  // once the player has confirmed it in this showing
};
COMPONENT(PopupEssenceDisassemble);

void OpenEssenceDisassemble(int rNo) {
    const DisassembleEssences action({rNo});
    // Asks the action beforehand, so that an essence that is set, locked or not appraised gives
    // its reason instead of a popup that could only refuse.
    if (!action.IsAllowed()) return KxUi::ShowAlert(action.RefusalText());
    KxUi::Open<PopupEssenceDisassembleMini>(rNo);
}

void OpenEssenceDisassembleMany() {
    if (KxUserData::GetInvenEssenceList(false).empty())
        return KxUi::ShowAlert(ToLocalizedString("OnClickDisassemble_desc3"));
    KxUi::Open<PopupEssenceDisassemble>();
}

}  // namespace game
