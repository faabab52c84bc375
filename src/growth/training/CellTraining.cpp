#include "growth/training/CellTraining.h"

#include "core/KxEventHandler.h"
#include "core/enums/Grade.h"
#include "core/looks/GradeText.h"
#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/sound/Sound.h"
#include "growth/training/BuyTrainingLevel.h"
#include "growth/training/PopupTraining.h"
#include "playerdata/CurrencyUserData.h"
#include "shell/Alerts.h"
#include "shell/guide/GuidContent.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/GrowthTables.h"

namespace game {

COMPONENT(CellTraining);

// Of all grades of the type together; before the first level, what that will give.
static std::string StatLine(const TrainingSpecData& row) {
    const RowList<TrainingSpecData>& grades = KxSpecData::GetTrainings(row.type);
    double value = 0;
    for (const TrainingSpecData* grade : grades) value += grade->GetStatValue();
    if (value == 0 && !grades.empty()) value = grades.front()->GetStatValue(1);

    const double bonus = HeroView::GetStats().add_training_effect_per;
    if (bonus <= 0) return Stat::GetStatName(row.stat, value);
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, bonus, true);
    return ToLocalizedStringFormat(row.stat, text.Total) + text.Breakdown;
}

static std::string LockText(const TrainingSpecData& row) {
    const TrainingSpecData* key = KxSpecData::GetTraining(row.unlcok_rNo);
    if (!key) return "";
    const auto green = [](const auto& text) { return Format("<color=green>{0}</color>", text); };
    return ToLocalizedStringFormat("cell_training_lock_desc", green(row.unlock_level),
                                   Utils::GetColoredGrade(key->grade),
                                   green(Trim(Stat::GetStatName(key->stat, Stat::WithoutValue))));
}

void CellTraining::SetParent(Component& popup) {
    _popupTraining = dynamic_cast<PopupTraining*>(&popup);
}

void CellTraining::Refresh(const TrainingSpecData* const& row) {
    _trainingSpecData = row;
    _imgIcon->Sprite = KxRes::GetTrainingIconSprite(row->type);
    _guidContent->SetPath(GuidePath());
    RefreshChangeStats();
}

std::string CellTraining::GuidePath() const {
    return "tab_training/subtab_training/btn_training" + ToText(_trainingSpecData->type);
}

void CellTraining::RefreshChangeStats() {
    if (BuyTrainingLevel(*_trainingSpecData).IsFull() && _trainingSpecData->grade != "sss") {
        const TrainingSpecData* next = KxSpecData::GetTraining(_trainingSpecData->rNo + 1);
        if (next && next->type == _trainingSpecData->type) _trainingSpecData = next;
    }
    const TrainingSpecData& row = *_trainingSpecData;
    const BuyTrainingLevel step(row);
    const bool isLast = row.grade == "sss";
    _txtGrade->Value = isLast ? "" : Utils::GetColoredGrade(row.grade);
    _txtNextGrade->Value =
        isLast ? "" : Utils::GetColoredGrade(ToName(eGrade{Utils::GetGradeToInt(row.grade) + 1}));
    _rtGauge->Value =
        static_cast<float>(step.Level()) / static_cast<float>(std::max(row.max_level, 1));
    _txtExp->Value =
        isLast ? Utils::GetColoredGrade(row.grade) : Format("{0}/{1}", step.Level(), row.max_level);
    _txtCurLevel->Value = "Lv." + ToText(step.Level());
    _txtStat->Value = StatLine(row);
    _goLock->SetActive(!step.IsUnlocked());
    if (!step.IsUnlocked()) _txtLock->Value = LockText(row);
    RefreshPriceColor();
}

void CellTraining::RefreshPriceColor() {
    const BuyTrainingLevel step(*_trainingSpecData);
    const double price = step.Gold();
    const bool isAffordable = price <= KxUserData::GetGold();
    if (std::exchange(_shownPrice, price) != price)
        _txtPrice->Value = Utils::GetNumberByKMBT(price);
    _txtPrice->Tint = isAffordable ? White : Color{1, 0.45F, 0.42F, 1};
    _goLevelUpBtn->LooksEnabled = isAffordable && !step.IsFull();
    _goMaxLevel->SetActive(step.IsFull());
    LevelUpButton().SetActive(!step.IsFull() && step.IsUnlocked());
}

bool CellTraining::Buy() {
    BuyTrainingLevel step(*_trainingSpecData);
    if (!step.Run()) {
        if (step.Refusal() == step.LackKey()) KxUi::ShowAlert(step.RefusalText());
        return false;
    }
    Sound::Play("useCurrency");
    GameObject& icon = _imgIcon->GetGameObject();
    icon.Scale = {1.25F, 1.25F, 1};
    Tween::Kill("", this);
    Tween::Start(this).To(&icon, &Transform::Scale, {1, 1, 1}, 0.18).RealTime();
    RefreshChangeStats();
    return true;
}

void CellTraining::OnTouchDown() { _wasHeld = false; }

// A finger that comes down on the button may still mean to scroll; one that stays there does not.
void CellTraining::OnHold() {
    _wasHeld = true;
    _popupTraining->CellTouchDown();
    if (!Buy()) _goLevelUpBtn->Stop();
}

// The stats follow once, when the finger is lifted.
void CellTraining::OnTouchOut() {
    if (!_wasHeld || !_popupTraining) return;
    _popupTraining->CellTouchOut();
    KxEventHandler::CallTrainingStatsRefresh();
    _popupTraining->RefreshUI();
}

void CellTraining::OnClickLevelUp() {
    if (_wasHeld || !Buy()) return;
    KxEventHandler::CallTrainingStatsRefresh();
    _popupTraining->RefreshUI();
}

}  // namespace game
