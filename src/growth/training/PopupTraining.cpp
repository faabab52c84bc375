#include "growth/training/PopupTraining.h"

#include "core/KxEventHandler.h"
#include "engine/base/Text.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/training/BuyTrainingLevel.h"
#include "shell/KxUi.h"
#include "shell/guide/UIMission.h"
#include "shell/widgets/CommonTab.h"

namespace game {

COMPONENT(PopupTraining);

void PopupTraining::OnCreate() {
    _cells.emplace(*this, *_scroll);
    KxEventHandler::CallGoldCntRefresh.Add(this, &PopupTraining::RefreshPrices);
    OnClickTab(0);
}

void PopupTraining::OnClickTab(int page) {
    if (page < 0 || page >= std::ssize(_goMainUiList)) return KxUi::ShowToBeLater();
    for (int i = 0; i < std::ssize(_goMainUiList); ++i) _goMainUiList[i]->SetActive(i == page);
    _txtTitle->Key = "Training_Tab_" + ToText(page);
    _commonTab->OnClickCell(page);
}

// The cell at which the guide points must not lie out of view; the one before it shows, too.
void PopupTraining::Opened() {
    Popup::Opened();
    RefreshUI();
    if (!UIMission::ins) return;
    for (CellTraining* cell : _cells->GetCells()) {
        if (cell->IsUsed() && cell->GuidePath() == UIMission::ins->GetGuidPath())
            _cells->MoveY(std::max(cell->Index() - 1, 0));
    }
}

void PopupTraining::RefreshUI() { _cells->Refresh(GetOpenTrainings()); }

void PopupTraining::RefreshPrices() {
    if (!IsActive()) return;
    for (CellTraining* cell : _cells->GetCells()) {
        if (cell->IsUsed()) cell->RefreshPriceColor();
    }
}

void PopupTraining::CellTouchDown() { _scroll->Interactable = false; }

void PopupTraining::CellTouchOut() { _scroll->Interactable = true; }

CellTraining* PopupTraining::FindCell(const TrainingSpecData* row) const {
    for (CellTraining* cell : _cells->GetCells()) {
        if (cell->IsUsed() && cell->Row() == row) return cell;
    }
    return nullptr;
}

// The cheapest, a tenth of its level at a time.
static void BuyTrainings() {
    constexpr int MostHolds = 12;
    for (int holds = 0; holds < MostHolds && GetCheapestTraining(); ++holds) {
        const TrainingSpecData* row = GetCheapestTraining();
        const BuyTrainingLevel step(*row);
        const int goal = step.Level() + step.Level() / 10;
        const auto* cell = Finger::Find<CellTraining>([=](auto& it) { return it.Row() == row; });
        if (!Finger::HoldUntil(cell, [&] { return step.Level() >= goal; })) return;
    }
}

static const bool hasTrainingErrand =
    Errands::Add({.Name = "training",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .Rest = 15,
                  .IsDue = [] { return GetCheapestTraining() != nullptr; },
                  .Do = &BuyTrainings});

static const bool isTrainingShown = Showcase::Add("PopupTraining/new") &&
                                    Showcase::Add("PopupTraining/day30", {.Day = 30}) &&
                                    Showcase::Add("PopupTraining/day365", {.Day = 365});

}  // namespace game
