/*
 * Runs the equipment page: a tab per type, a grid of pieces, the details of the chosen one and the
 * buttons that act on it. ShowTab picks a piece, SelectCell stores it in _lastSpec, and Refresh
 * redraws hero, details, buttons, grid and guide from it. Data events only mark the page stale,
 * and OnLateUpdate then redraws once. Button handlers run an action or open a popup; on return
 * from one, AgainEnable has the stats worked out again and redraws. The end of the file registers
 * showcases of the page.
 */
#include "core/rules/PlayRules.h"
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipCell.h"
#include "growth/equipment/EquipmentInfo.h"
#include "growth/equipment/EquipmentMerges.h"
#include "growth/equipment/EquipmentPopups.h"
#include "growth/equipment/dice/PopupDiceOption.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/kinds/CelebrateItem.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {

COMPONENT(EquipCell);

// The hero's daggers, bows, rings and necklaces, and the way to all that makes them grow.
class PopupEquipment : public Popup {
public:
    DESCRIBE(PopupEquipment, Popup);

    void CelebratePiece(const EquipmentSpecData& row) {
        CelebrateItem(*_list, _list->IndexOf(EquipCellData{&row}));
    }

private:
    FIELD(Ref<Stand>, _hero);
    FIELD(Ref<EquipmentInfo>, _equipInfo);
    FIELD(Ref<CommonTab>, _tabs);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<GameObject>, _goOwned);
    FIELD(Ref<GameObject>, _goNotOwned);
    FIELD(Ref<GameObject>, _btnEquip);
    FIELD(Ref<GameObject>, _goWorn);
    FIELD(Ref<PriceButton>, _btnLevelUp);
    FIELD(Ref<GuidContent>, _levelGuide);
    FIELD(Ref<GameObject>, _btnDice);
    FIELD(Ref<UIRedDot>, _redDotDice);
    FIELD(Ref<GameObject>, _btnAltar);
    FIELD(Ref<GameObject>, _btnMerge);
    FIELD(Ref<GameObject>, _goMergeReady);
    FIELD(Ref<GameObject>, _btnEnhance);
    FIELD(Ref<GameObject>, _btnChange);
    FIELD(Ref<GameObject>, _btnDisassemble);
    FIELD(Ref<Button>, _autoEquip);
    FIELD(Ref<Button>, _allMergeBtn);
    FIELD(Ref<GuidContent>, _autoEquipGuide);
    HANDLER(OnClickEquipmentType, int tab);
    HANDLER(OnClickCell, int index);
    HANDLER(OnClickEquip);
    HANDLER(OnClickLevelUp);
    HANDLER(OnClickMerge) { OpenEquipmentMerge(*_lastSpec); }
    HANDLER(OnClickDice) { KxUi::Open<PopupDiceOption>(*_lastSpec); }
    HANDLER(OnClickEnhanceSkillChange) { OpenEnhanceSkillChange(*_lastSpec); }
    HANDLER(OnClickOpenEquipChange) { OpenEquipChange(_type); }
    HANDLER(OnClickOpenEquipDisassemble) { OpenEquipDisassemble(*_lastSpec); }
    HANDLER(OnClickOpenAltarPopup) { KxUi::OpenPopup(ePopup::PopupAltarOfDeity); }
    HANDLER(OnClickAutoEquip);
    HANDLER(OnClickAllMerge);

    void OnCreate() override;
    void OnLateUpdate() override;
    void Opened() override;
    void AgainEnable(ePopup closedAbove) override;
    void OnClosed() override;
    void OnDisablePopup() override;

    // Works on the current _type, so a caller that changes tabs must call it before ShowTab.
    void ClearNewDots() const {
        KxNoti::ClearAll(Format("tab_equip/subtab_{0}/cell_new", ToName(_type)));
    }
    void ShowTab(eEquipmentType type);
    void SelectCell(const EquipmentSpecData& row);
    void Refresh();
    void RefreshCells();
    void RefreshBtn();
    void PointToNextStep();

    eEquipmentType _type = eEquipmentType::dagger;
    // Null until the first ShowTab. The click handlers use it unchecked, so it must stay set from
    // then on.
    const EquipmentSpecData* _lastSpec = nullptr;
    // Several events within one frame cost a single Refresh.
    bool _isStale = false;
    bool _isCovered = false;  // by a popup whose changes the stats have not heard of
};
COMPONENT(PopupEquipment);

// Does nothing while the page is not open.
void CelebrateEquipment(const EquipmentSpecData& row) {
    if (auto* page = KxUi::GetOpenPopup<PopupEquipment>()) page->CelebratePiece(row);
}

// Sets the padding and order of the grid in RefreshCells and the scroll offset in ShowTab, so the
// list must show as many cells in a row.
constexpr int PiecesInRow = 4;
constexpr auto LevelStep = "btn_eq_level_up";  // of the guide

// Pieces also drop while the screen is open.
void PopupEquipment::OnCreate() {
    KxEventHandler::CallEquipRefresh.Add(this, [this] { _isStale = true; });
    Wallet::Changed(eItemType::equipment).Add(this, [this] { _isStale = true; });
    // Starting hidden lets RefreshBtn notice the first time that the altar is open, and ask for
    // the free shop notice then.
    _btnAltar->SetActive(false);
}

void PopupEquipment::OnLateUpdate() {
    // Once set, the flag stays until AgainEnable or OnClosed takes it back, even if the other
    // popup is gone by the next frame.
    _isCovered = _isCovered || (IsActive() && shellState.OpenPopups.back() != Kind());
    // Before the first tab is shown there is no piece to redraw.
    if (_isStale && _lastSpec) Refresh();
}

void PopupEquipment::Opened() {
    Popup::Opened();
    const bool isGuided = KxUserData::GetMissionCondition() == eMissionCondition::eq_equip;
    // The guide moves the player to the bows, so the tab left behind loses its dots just as it
    // would on a click.
    if (isGuided && _type != eEquipmentType::bow) ClearNewDots();
    ShowTab(isGuided ? eEquipmentType::bow : _type);
}

// The stats refresh comes before the redraw, so that the panel does not show the stats from before
// the popup.
void PopupEquipment::AgainEnable(ePopup closedAbove) {
    _isCovered = false;
    KxEventHandler::CallEquipStatsRefresh(true);
    // After these two popups the page chooses its piece afresh and scrolls to it; after others the
    // player's choice stays.
    const bool listsAnew =
        closedAbove == ePopup::PopupAltarOfDeity || closedAbove == ePopup::PopupEquipDisassemble;
    listsAnew ? ShowTab(_type) : Refresh();
}

void PopupEquipment::OnClosed() {
    // If the page closes while still covered, AgainEnable has not run, and the stats would miss
    // the changes made above it. The exchange also resets the flag for the next opening.
    if (std::exchange(_isCovered, false)) KxEventHandler::CallEquipStatsRefresh(true);
}

void PopupEquipment::OnDisablePopup() {
    Popup::OnDisablePopup();
    ClearNewDots();
}

void PopupEquipment::OnClickEquipmentType(int tab) {
    // Must come first: ShowTab overwrites _type, and the dots of the wrong tab would go.
    ClearNewDots();
    ShowTab(eEquipmentType{tab});
}

// It chooses what is worn, else the best that the player has. The row above stays in sight.
void PopupEquipment::ShowTab(eEquipmentType type) {
    _type = type;
    _tabs->OnClickCell(static_cast<int>(type));
    const std::vector<const EquipmentSpecData*> pieces = GetShownEquipment(type);
    // With nothing owned or worn the first piece is chosen. An empty list would make at(0) throw.
    const EquipmentSpecData* chosen = pieces.at(0);
    // The last owned piece in table order wins unless the worn one ends the loop. With pieces 1 to
    // 5 owned, wearing 3 chooses 3; wearing none of them chooses 5. Main stats are not compared,
    // unlike in BestEquipmentId.
    for (const EquipmentSpecData* row : pieces) {
        if (IsOwned(*row)) chosen = row;
        if (IsWorn(*row)) break;
    }
    SelectCell(*chosen);
    // Index 9 scrolls to 5, one row higher; an index in the first row stops at 0.
    _list->ScrollTo(std::max(_list->SelectedIndex() - PiecesInRow, 0));
}

void PopupEquipment::OnClickCell(int index) {
    // Cells that only fill up a row have no piece; a tap on one selects the current piece again.
    const EquipmentSpecData* row = _list->Items<EquipCellData>().at(index).Row;
    SelectCell(row ? *row : *_lastSpec);
}

void PopupEquipment::SelectCell(const EquipmentSpecData& row) {
    _lastSpec = &row;
    KxNoti::ClearNoti(Format("tab_equip/subtab_{0}/cell_new{1}", row.equipment_type, row.rNo));
    Refresh();
}

// Redraws everything from _lastSpec. The flag is cleared first, so a change reported during the
// redraw leads to another one in a later frame.
void PopupEquipment::Refresh() {
    _isStale = false;
    // After a star merge the chosen row is no longer the best star; this moves the choice on, and
    // RefreshCells can find it among the shown pieces.
    _lastSpec = &BestStarOf(*_lastSpec);
    const UserDataEntity& player = KxUserData::Mine();
    // The dagger and bow tabs show the hero with that weapon, the other tabs with the one in use.
    const eWeaponType weapon = _type == eEquipmentType::dagger ? eWeaponType::dagger
                               : _type == eEquipmentType::bow  ? eWeaponType::bow
                                                               : player.GetWeaponType();
    _hero->Show("costume_" + ToText(player.GetEquipCostumeId(weapon)));
    _equipInfo->Init(*_lastSpec);
    RefreshBtn();
    RefreshCells();
    PointToNextStep();
}

// The best row stands on top, and within a row the stars rise to the right.
void PopupEquipment::RefreshCells() {
    // Ten pieces are filled up to twelve with two nulls. The loop below then emits 8 to 11, 4 to 7
    // and 0 to 3. Without whole rows its last step would reach below index 0.
    std::vector<const EquipmentSpecData*> pieces = GetShownEquipment(_type);
    while (pieces.size() % PiecesInRow != 0) pieces.push_back(nullptr);
    std::vector<EquipCellData> cells;
    for (auto end = std::ssize(pieces); end > 0; end -= PiecesInRow) {
        for (auto i = end - PiecesInRow; i < end; ++i) cells.push_back({pieces[i]});
    }
    _list->Show(std::move(cells));
    // The rows were turned round, so the selection is found by piece and not by its place in the
    // table.
    _list->Select(_list->IndexOf(EquipCellData{_lastSpec}));
}

void PopupEquipment::RefreshBtn() {
    const EquipmentSpecData& row = *_lastSpec;
    const bool isOwned = IsOwned(row);
    _goOwned->SetActive(isOwned);
    _goNotOwned->SetActive(!isOwned);
    _btnEquip->SetActive(!IsWorn(row));
    _goWorn->SetActive(IsWorn(row));
    // One button serves both steps, and its verb and price follow whichever is due.
    if (GetDueOverLevel(row)) {
        _btnLevelUp->SetVerb("over_level");
        _btnLevelUp->Show(OverLevelEquipment(row));
    } else {
        _btnLevelUp->SetVerb(IsAtTopLevel(row) ? "max_level" : "btn_level_up");
        _btnLevelUp->Show(LevelUpEquipment(row));
    }
    _btnDice->SetActive(row.dice_slot_count != 0);
    _redDotDice->SetPath(Format("tab_equip/subtab_{0}/cell_dice{1}", row.equipment_type, row.rNo));

    const bool isAltarOpen = !Utils::IsContentLock(eButtonUnlockType::btn_equipment_altar);
    // Asked only on the change from hidden to open, not on each refresh.
    if (isAltarOpen && !_btnAltar->IsActiveSelf()) KxNoti::Check(eNoti::CheckShopFreeNoti);
    _btnAltar->SetActive(isAltarOpen);
    _btnMerge->SetActive(isOwned && MergesWithMaterial(row) && row.need_upgrade_count != 0);
    _goMergeReady->SetActive(MergeSssEquipment(row).IsAllowed());
    // The comparison relies on the order of the enum's values.
    _btnEnhance->SetActive(isOwned && IsSss(row) && _type <= eEquipmentType::bow);
    _btnChange->SetActive(IsSss(row) && OwnsAllSss(_type));
    _btnDisassemble->SetActive(IsTopOfSs(row) &&
                               !Utils::IsContentLock(eButtonUnlockType::btn_equipment_disassemble));
    // These two change only the look; the click handlers still go through Try.
    _autoEquip->LooksEnabled = WearBestEquipment().IsAllowed();
    _allMergeBtn->LooksEnabled = MergeAllEquipment().IsAllowed();
}

// For stones alone, without a breakthrough.
static bool CanRise(const EquipmentSpecData* row) {
    // Obstacle leaves the price out, so a piece counts even when stones are short. A null row, as
    // an equipped id without a table row may give, counts as unable.
    return row && LevelUpEquipment(*row).Obstacle().empty();
}

// The hand leads to wearing the chosen piece, else the best ones; and to a level by the chosen
// piece or what else is worn.
void PopupEquipment::PointToNextStep() {
    // While the chosen piece can be worn, the button for the best pieces gives up the step.
    _autoEquipGuide->SetPath(WearEquipment(*_lastSpec).IsAllowed() ? "" : "btn_equip");
    _levelGuide->SetPath(CanRise(_lastSpec) ? LevelStep : "");
    for (const eEquipmentType type : EquipmentTypes) {
        // Tabs carry the step only when the chosen piece cannot rise. With a chosen ring at its
        // top level and a worn bow that can still rise, the bow tab gets it.
        const bool leadsToLevel =
            !CanRise(_lastSpec) &&
            CanRise(KxSpecData::GetEquipment(KxUserData::Mine().GetEquippedID(type)));
        _tabs->Tab(static_cast<int>(type)).SetGuidePath(leadsToLevel ? LevelStep : "");
    }
}

void PopupEquipment::OnClickEquip() {
    if (!KxUi::Try(WearEquipment(*_lastSpec))) return;
    // Must come before the celebration, since it switches on _goWorn, where the sparks appear.
    Refresh();
    _hero->Cheer();
    Celebrate({.Sparks = &*_goWorn, .Pop = &_equipInfo->Icon(), .Sound = "eq"});
}

// Only the top level is answered here; a level and a breakthrough both lead to the same popup.
void PopupEquipment::OnClickLevelUp() {
    if (IsAtTopLevel(*_lastSpec)) return KxUi::ShowAlert(ToLocalizedString("popupequip_desc4"));
    OpenEquipmentLevelUp(*_lastSpec);
}

void PopupEquipment::OnClickAutoEquip() {
    if (!KxUi::Try(WearBestEquipment())) return;
    KxUi::ShowAlert(ToLocalizedString("popupequip_desc2"));
    // ShowTab rather than Refresh, so that the piece just put on becomes the chosen one.
    ShowTab(_type);
    _hero->Cheer();
    Celebrate({.Sparks = &_autoEquip->GetGameObject(),
               .Flash = &_equipInfo->GetGameObject(),
               .Pop = &_equipInfo->Icon(),
               .Sound = "eq"});
}

void PopupEquipment::OnClickAllMerge() {
    // Kept in a variable because Do fills Highest, which the reward window reads afterwards.
    MergeAllEquipment merge;
    if (!KxUi::Try(merge)) return;
    Refresh();
    Celebrate({.Sparks = &_allMergeBtn->GetGameObject(), .Sound = "merge"});
    KxUi::ShowRewards(merge.Highest, 1.5, "merge_reward_title");
}

// The tap looks for a cell with this id, so the piece has to be on the tab that the page opens
// with.
static void ShowEquipmentPiece(int equipId) {
    Showcase::Open(ePopup::PopupEquipment);
    Finger::Tap(Finger::Find<EquipCell>([=](auto& it) { return it.Id() == equipId; }));
}

// The chain stops at the first call that returns false, and the entries after it would not be
// registered.
static const bool isEquipmentShown =
    Showcase::Add("PopupEquipment/new") && Showcase::Add("PopupEquipment/day7", {.Day = 7}) &&
    Showcase::Add("PopupEquipment/day365", {.Day = 365}) &&
    Showcase::Add("PopupEquipment/top-of-ss", {.Day = 120},
                  [] {
                      // The copies are added before the page opens, so its first redraw already
                      // counts them.
                      KxUserData::AddEquipment(24, 3);
                      ShowEquipmentPiece(24);
                  }) &&
    Showcase::Add("PopupEquipment/spare-copies", {.Day = 365},
                  [] {
                      // The count fits into the int that MostMerges casts to. So many copies of
                      // each type's first piece keep the merge climbing through many rows, which
                      // is what the measurement below times.
                      for (const eEquipmentType type : EquipmentTypes)
                          KxUserData::AddEquipment(GetShownEquipment(type)[0]->rNo, 999'999'999);
                      ShowEquipmentPiece(1);
                      Showcase::Ready();
                  }) &&
    Showcase::Measure("growth_merge_all_ms", "PopupEquipment/spare-copies",
                      [] { Finger::Tap("_allMergeBtn"); });

}  // namespace game
