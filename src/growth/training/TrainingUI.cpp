// The first page of the training screen.

#include "core/looks/GradeText.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/training/BuyTrainingLevel.h"
#include "shell/Screen.h"
#include "shell/guide/UIMission.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/GrowthTables.h"

namespace game {

namespace {

using Training = const TrainingSpecData*;

std::string GuidePathOf(Training row) {
    return "tab_training/subtab_training/btn_training" + ToText(row->type);
}

// Of all grades of the type together; before the first level, what that will give.
std::string TrainedStatText(const TrainingSpecData& row) {
    const RowList<TrainingSpecData>& grades = KxSpecData::GetTrainings(row.type);
    double value = 0;
    for (const Training grade : grades) value += grade->GetStatValue();
    if (value == 0) value = grades.front()->GetStatValue(1);

    const double bonus = HeroView::GetStats().add_training_effect_per;
    if (bonus <= 0) return Stat::GetStatName(row.stat, value);
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, bonus, true);
    return ToLocalizedStringFormat(row.stat, text.Total) + text.Breakdown;
}

std::string LockText(const TrainingSpecData& row) {
    const Training key = KxSpecData::GetTraining(row.unlcok_rNo);
    if (!key) return "";
    const auto green = [](const auto& text) { return Format("<color=green>{0}</color>", text); };
    return ToLocalizedStringFormat("cell_training_lock_desc", green(row.unlock_level),
                                   Utils::GetColoredGrade(key->grade),
                                   green(ToLocalizedString("name_" + key->stat)));
}

// A grade that has just been filled gives way to the next one.
Training OrNextGrade(Training row) {
    const Training next = KxSpecData::GetTraining(row->rNo + 1);
    return BuyTrainingLevel(*row).IsFull() && next && next->type == row->type ? next : row;
}

}  // namespace

// One stat that the player trains, and the button that buys levels of it while it is held.
class CellTraining : public ListCell<Training> {
public:
    DESCRIBE(CellTraining);

    Training Row() const { return _row; }

    void Show(const Training& row) override {
        _row = row;
        const BuyTrainingLevel step(*row);
        _imgIcon->Sprite = KxRes::GetTrainingIconSprite(row->type);
        _txtCurLevel->Value = "Lv." + ToText(step.Level());
        _txtStat->Value = TrainedStatText(*row);
        ShowGrades(step.Level());
        _goLevelUpBtn->Show(step);
        _goLevelUpBtn->GetGameObject().SetActive(!step.IsFull() && step.IsUnlocked());
        _guidContent->SetPath(GuidePathOf(row));
        _goMaxLevel->SetActive(step.IsFull());
        _goLock->SetActive(!step.IsUnlocked());
        if (!step.IsUnlocked()) _txtLock->Value = LockText(*row);
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCurLevel);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Text>, _txtNextGrade);
    FIELD(Ref<ProgressBar>, _progress);
    FIELD(Ref<PriceButton>, _goLevelUpBtn);
    FIELD(Ref<GuidContent>, _guidContent);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<Text>, _txtLock);

    HANDLER(OnClickLevelUp) {
        if (!KxUi::Try(BuyTrainingLevel(*_row))) return _goLevelUpBtn->Stop();
        Celebrate({.Sparks = &_goLevelUpBtn->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Pop = &_txtCurLevel->GetGameObject()});
        Show(OrNextGrade(_row));
    }

    HANDLER(OnTouchOut) { TellOfChange(); }

    void ShowGrades(int level) {
        const std::string grade = Utils::GetColoredGrade(_row->grade);
        const bool isLast = _row->grade == "sss";
        const eGrade next{Utils::GetGradeToInt(_row->grade) + 1};
        _txtGrade->Value = isLast ? "" : grade;
        _txtNextGrade->Value = isLast ? "" : Utils::GetColoredGrade(ToName(next));
        _progress->ShowShare(static_cast<double>(level) / std::max(_row->max_level, 1),
                             isLast ? "SSS" : Format("{0:N0}/{1:N0}", level, _row->max_level));
    }

    Training _row = nullptr;
};
COMPONENT(CellTraining);

class TrainingUI : public Component, public GuideStop {
public:
    DESCRIBE(TrainingUI);

    // The row before the wanted one shows, too.
    void ShowWay(std::string_view guidePath) override {
        for (int index = 0; const Training row : _list->Items<Training>()) {
            if (GuidePathOf(row) == guidePath) _list->ScrollTo(std::max(index - 1, 0));
            ++index;
        }
    }

private:
    FIELD(Ref<ItemList>, _list);

    void OnEnable() override {
        const std::vector<Training> rows = GetOpenTrainings();
        const auto isFull = [](Training row) { return BuyTrainingLevel(*row).IsFull(); };
        _list->Show(rows);
        _list->ScrollTo(static_cast<int>(std::ranges::find_if_not(rows, isFull) - rows.begin()));
        if (UIMission::ins) ShowWay(UIMission::ins->GetGuidPath());
    }

    // The stats follow once, when the finger is lifted.
    HANDLER(OnBought) {
        KxEventHandler::CallTrainingStatsRefresh();
        _list->Show(GetOpenTrainings());
    }
};
COMPONENT(TrainingUI);

// The cheapest, a tenth of its level at a time.
static void BuyTrainings() {
    constexpr int MostHolds = 12, FewestLevels = 50;
    if (!Finger::TryTap("tabTraining")) return;
    for (int holds = 0; holds < MostHolds && GetCheapestTraining(); ++holds) {
        const TrainingSpecData* row = GetCheapestTraining();
        const BuyTrainingLevel step(*row);
        const int goal = step.Level() + std::max(step.Level() / 10, FewestLevels);
        const auto* cell = Finger::Find<CellTraining>([=](auto& it) { return it.Row() == row; });
        if (!Finger::HoldUntil(cell, [&] { return step.Level() >= goal; })) return;
    }
}

static const bool hasTrainingErrand =
    Errands::Add({.Name = "training",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .Rest = 150,
                  .IsDue = [] { return GetCheapestTraining() != nullptr; },
                  .Do = &BuyTrainings});

static const bool isTrainingShown = Showcase::Add("PopupTraining/new") &&
                                    Showcase::Add("PopupTraining/day30", {.Day = 30}) &&
                                    Showcase::Add("PopupTraining/day365", {.Day = 365});

}  // namespace game
