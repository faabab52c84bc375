// The page of the training screen with the crystals, and the popup in which the hero awakens.

#include "core/looks/GradeText.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/awakening/AwakeningActions.h"
#include "growth/wings/WingedHero.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "shell/Screen.h"
#include "shell/guide/UIMission.h"
#include "shell/widgets/UIRedDot.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

namespace {

using Crystal = const AwakeningCrystalSpecData*;

// The lists hold pointers into the table, so a crystal is compared by the address of its row.
std::vector<Crystal> AllCrystals() {
    std::vector<Crystal> crystals;
    for (const auto& row : KxSpecData::GetAwakeningCrystals()) crystals.push_back(&row);
    return crystals;
}

// ShowWay compares this text with the path of the guide, and each cell registers itself under it,
// so both must build it here.
std::string GuidePathOf(Crystal row) {
    return "tab_training/subtab_awakening/btn_crystal" + ToText(row->rNo);
}

// "A", or "SSS +3". Beside a later grade SSS itself reads "+0".
std::string GradeTextOf(const AwakeningSpecData& row, bool showsZero = false) {
    // The distance from SSS is taken from the enum values: three grades above SSS gives 3 and
    // reads "SSS +3", while a grade below SSS gives a negative number and keeps its own name.
    const eGrade grade = Utils::GetStringToGrade(row.awakening_grade);
    const int beyond = static_cast<int>(grade) - static_cast<int>(eGrade::sss);
    // SSS itself has distance 0, which is below 1 but not below 0, so only showsZero lets it
    // through to the "+0" form.
    if (beyond < (showsZero ? 0 : 1)) return Utils::GetColoredGrade(row.awakening_grade);
    return Format("{0} <color=yellow>+{1}</color>", Utils::GetColoredGrade("sss"), beyond);
}

std::string TimesText(double factor) {
    return ToLocalizedStringFormat("times", Utils::GetThousandCommaText(factor, 2));
}

// Without a bonus from the hero's stats the plain value is enough. With one, the text shows the
// total followed by its breakdown.
std::string CrystalStatText(const AwakeningCrystalSpecData& row, int level) {
    const double value = row.GetStatValue(level);
    const double bonus = HeroView::GetStats().add_awakening_option_add_per;
    if (bonus <= 0) return Stat::GetStatName(row.crystal_stat_type, value);
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, bonus, true);
    return Stat::GetStatName(row.crystal_stat_type, text.Total, true) + text.Breakdown;
}

}  // namespace

// The two conditions of the next grade, each with its tick.
class AwakeningNeeds : public Component {
public:
    DESCRIBE(AwakeningNeeds);

    // Both numbers come from the row of the present grade, not from that of the next, just as the
    // checks in Awaken read them.
    void RefreshText() {
        const AwakeningSpecData& grade = GetMyAwakening();
        Show(0, "awaken_condition_hero_level", grade.level_condition, Awaken::HasHeroLevel());
        Show(1, "awaken_condition_hero_crystal", grade.crystal_max_level, Awaken::HasCrystals());
    }

private:
    // Both lists are indexed by line: 0 is the hero level and 1 the crystals, so each needs two
    // entries in that order.
    FIELD(std::vector<Ref<GameObject>>, _goTicks);
    FIELD(std::vector<Ref<Text>>, _txtNeeds);

    // This only subscribes. The first texts come from the owner, which calls RefreshText in its
    // own refresh.
    void OnEnable() override {
        KxEventHandler::CallHeroLevelUp.Add(this, &AwakeningNeeds::RefreshText, eSpan::Enabled);
    }

    void Show(int line, std::string_view key, int need, bool isMet) {
        _goTicks[line]->SetActive(isMet);
        // An unmet number turns red. The colour goes around the number alone, before it is put
        // into the localized sentence.
        _txtNeeds[line]->Value =
            ToLocalizedStringFormat(key, Format(isMet ? "{0}" : "<color=red>{0}</color>", need));
    }
};
COMPONENT(AwakeningNeeds);

// One crystal with its level, stat and price button. It redraws itself after each level bought,
// but tells its surroundings only once per hold.
class CellAwakeningCrystal : public ListCell<Crystal> {
public:
    DESCRIBE(CellAwakeningCrystal);

    Crystal Row() const { return _row; }

    void Show(const Crystal& row) override {
        _row = row;
        const RaiseCrystal step(*row);
        const int cap = GetMyAwakening().crystal_max_level;
        // True at the cap of the grade and also where the level table ends, so the cell looks
        // finished in both cases. Lacking crystals are no obstacle and don't count here.
        const bool isAtTop = !step.Obstacle().empty();
        _imgIcon->Sprite = KxRes::GetAwakenIconSprite(row->rNo);
        _txtCellGrade->Value = GradeTextOf(GetMyAwakening());
        _txtName->Key = "crystal_name_" + ToText(row->rNo);
        _txtLevel->Value =
            Format("<color={0}>{1}</color>/{2}", isAtTop ? "green" : "grey", step.Level(), cap);
        _txtStatValue->Value = CrystalStatText(*row, step.Level());
        // Level 30 under a cap of 40 fills 0.75. A crystal at the top skips the division, which
        // also covers level 0 under a cap of 0.
        _gauge->Value = isAtTop ? 1 : static_cast<float>(step.Level()) / static_cast<float>(cap);
        _gauge->Skin = isAtTop ? "fill-gold" : "fill-blue";
        _uiButton->SetVerb(isAtTop ? "max_level" : "btn_level_up");
        _uiButton->Show(step);
        _guidContent->SetPath(GuidePathOf(row));
        // Must match the path that CheckCrystalNoti sets for this crystal, or the dot stays
        // unconnected.
        _redDot->SetPath("tab_training/subtab_awakening/cell" + ToText(row->rNo));
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCellGrade);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtStatValue);
    FIELD(Ref<engine::Gauge>, _gauge);
    FIELD(Ref<PriceButton>, _uiButton);
    FIELD(Ref<GuidContent>, _guidContent);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnClickLevelUp) {
        // A refused purchase ends the hold, so the button doesn't go on repeating it.
        if (!KxUi::Try(RaiseCrystal(*_row))) return _uiButton->Stop();
        _hasBought = true;
        Celebrate({.Sparks = &_uiButton->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Pop = &_imgIcon->GetGameObject()});
        // The level, price and gauge have changed, and RaiseCrystal::Do raises no event that would
        // redraw the cell.
        Show(_row);
    }

    HANDLER(OnTouchOut) {
        // The exchange reads and clears the flag in one step, so a touch that bought nothing stays
        // silent and a purchase is reported once.
        if (std::exchange(_hasBought, false)) TellOfChange();
    }

    Crystal _row = nullptr;
    bool _hasBought = false;  // in this hold
};
COMPONENT(CellAwakeningCrystal);

// How far a crystal is from its cap.
class CrystalProgress : public ListCell<Crystal> {
public:
    DESCRIBE(CrystalProgress);

    void Show(const Crystal& row) override {
        const RaiseCrystal step(*row);
        _imgIcon->Sprite = KxRes::GetAwakenIconSprite(row->rNo);
        // Red marks a level below the cap, for instance 35 in "35/40". At the cap the text is
        // plain.
        _txtLevel->Value = Format(step.IsAtCap() ? "{0}/{1}" : "<color=red>{0}</color>/{1}",
                                  step.Level(), GetMyAwakening().crystal_max_level);
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtLevel);
};
COMPONENT(CrystalProgress);

// Compares the present grade with the next one and lets the player take the step. It closes itself
// on success, and the page beneath finds out by comparing rows.
class PopupAwakening : public Popup {
public:
    DESCRIBE(PopupAwakening, Popup);

private:
    FIELD(Ref<Text>, _txtGradeCur);
    FIELD(Ref<Text>, _txtGradeNext);
    FIELD(Ref<ItemList>, _changes);
    FIELD(Ref<ItemList>, _crystals);
    FIELD(Ref<AwakeningNeeds>, _needs);
    FIELD(Ref<Button>, _uiButton);

    void OnEnable() override {
        RefreshUI();
        // A hero level gained while the popup is open can meet the last condition, so the button
        // has to be judged anew.
        KxEventHandler::CallHeroLevelUp.Add(this, &PopupAwakening::RefreshUI, eSpan::Enabled);
    }

    void RefreshUI() {
        const AwakeningSpecData& now = GetMyAwakening();
        const AwakeningSpecData* next = GetNextAwakening();
        const std::string top = ToLocalizedString("max");
        // Builds one line of the comparison by applying the same textOf to both rows. At the last
        // grade there is no next row, and the localized "max" takes its place.
        const auto change = [&](std::string_view nameKey, const auto& textOf) {
            return StatText{ToLocalizedString(nameKey), textOf(now), next ? textOf(*next) : top};
        };
        // Zero is shown on this side only, so that a step from SSS reads "SSS +0" to "SSS +1".
        _txtGradeCur->Value = GradeTextOf(now, true);
        _txtGradeNext->Value = next ? GradeTextOf(*next) : top;
        _changes->Show(std::vector{
            change("name_attack_damage", [](auto& row) { return TimesText(row.atk_increase); }),
            change("name_hp", [](auto& row) { return TimesText(row.hp_increase); }),
            change("awaken_crystal_cap",
                   [](auto& row) { return "Lv." + ToText(row.crystal_max_level); })});
        _crystals->Show(AllCrystals());
        _needs->RefreshText();
        // Sets the look alone. A click still goes through KxUi::Try, which makes the decision.
        _uiButton->LooksEnabled = Awaken().IsAllowed();
    }

    HANDLER(OnClickAwakening) {
        // The popup stays open when the action is refused.
        if (KxUi::Try(Awaken())) ClosePopup();
    }
};
COMPONENT(PopupAwakening);

// The page itself. It remembers the row it last drew, and uses that to notice a grade gained in
// the popup.
class AwakeningUI : public UIPopupChild, public GuideStop {
public:
    DESCRIBE(AwakeningUI, UIPopupChild);

    void OnEnableParentPopup() override {
        RefreshUI();
        // Comes after RefreshUI, because ShowWay searches the items that the refresh puts into the
        // list. There may be no mission display, hence the null check.
        if (UIMission::ins) ShowWay(UIMission::ins->GetGuidPath());
    }

    void AgainEnable(ePopup) override {
        // Must be read before RefreshUI, which overwrites _spec with the present row. Comparing
        // addresses works because both point into the same table.
        const bool hasAwoken = _spec != &GetMyAwakening();
        RefreshUI();
        // Coming back without a new grade redraws the page but plays no effects.
        if (!hasAwoken) return;
        _fxAwaken->SetActive(true);
        _hero->Cheer();
        Celebrate({.Sparks = &_txtGrade->GetGameObject(),
                   .Flash = _txtGrade->GetGameObject().Parent(),
                   .Pop = &_txtGrade->GetGameObject(),
                   .Sound = "levelUp"});
    }

    void ShowWay(std::string_view guidePath) override {
        for (const Crystal row : _list->Items<Crystal>()) {
            // A path that belongs to no crystal matches nothing and leaves the list where it is.
            if (GuidePathOf(row) == guidePath) _list->ScrollTo(_list->IndexOf(row));
        }
    }

private:
    FIELD(Ref<WingedHero>, _hero);
    FIELD(Ref<GameObject>, _fxAwaken);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<StatLine>, _attack);
    FIELD(Ref<StatLine>, _hp);
    FIELD(Ref<GameObject>, _goBottomRoot);
    FIELD(Ref<AwakeningNeeds>, _needs);
    FIELD(Ref<ItemList>, _list);

    HANDLER(OnClickAwakening) { KxUi::Open<PopupAwakening>(); }

    // The stats follow once, when the finger is lifted.
    HANDLER(OnBought) {
        // RaiseCrystal::Do leaves the stats alone, so this call is what makes them catch up with
        // the levels bought.
        KxEventHandler::CallAwakeningStatsRefresh();
        // The last level bought may have brought all crystals to their cap, which changes a tick.
        _needs->RefreshText();
    }

    void RefreshUI() {
        _spec = &GetMyAwakening();
        _hero->ShowPreset();
        _txtGrade->Value = GradeTextOf(*_spec);
        _attack->Show({ToLocalizedString("name_attack_damage"), TimesText(_spec->atk_increase)});
        _hp->Show({ToLocalizedString("name_hp"), TimesText(_spec->hp_increase)});
        // At the last grade there is nothing left to awaken to, so the whole bottom part is
        // hidden.
        _goBottomRoot->SetActive(GetNextAwakening() != nullptr);
        _needs->RefreshText();
        _list->Show(AllCrystals());
    }

    // The row drawn last. It doesn't own the row, which belongs to the table.
    const AwakeningSpecData* _spec = nullptr;
};
COMPONENT(AwakeningUI);

namespace {

// The lowest that the crystals are enough for, or null.
Crystal GetNextCrystal() {
    std::vector<Crystal> open = AllCrystals();
    // Leaves the crystals whose next level can be bought right now.
    std::erase_if(open, [](Crystal row) { return !RaiseCrystal(*row).IsAllowed(); });
    const auto levelOf = [](Crystal row) { return RaiseCrystal(*row).Level(); };
    // min needs a non-empty range, so null is returned first. On equal levels the earlier row
    // wins: levels 3, 2, 2 give the second crystal.
    return open.empty() ? nullptr : std::ranges::min(open, {}, levelOf);
}

// Spends crystals evenly by always holding the button of the lowest one for a few levels, then
// tries to awaken.
void RaiseCrystalsAndAwaken() {
    constexpr int MostHolds = 24;
    constexpr int LevelsAtATime = 5;
    if (!Finger::TryTap("tabAwakening")) return;
    // The choice is made anew for each hold, because the last one changed the levels and the
    // crystals left. With 24 holds of 5 levels, one run aims for at most 120 levels.
    for (int holds = 0; holds < MostHolds && GetNextCrystal(); ++holds) {
        const Crystal row = GetNextCrystal();
        const RaiseCrystal step(*row);
        // The goal is fixed before the hold, while step.Level() looks the record up on each call.
        // From level 12 the hold lasts until 17.
        const int goal = step.Level() + LevelsAtATime;
        const auto isWanted = [=](CellAwakeningCrystal& cell) { return cell.Row() == row; };
        const auto* cell = Finger::Find<CellAwakeningCrystal>(isWanted);
        // A hold that misses its goal ends the loop, rather than trying the same crystal again.
        if (!Finger::HoldUntil(cell, [&] { return step.Level() >= goal; })) break;
    }
    // The confirming tap follows only if the first button could be tapped.
    if (Finger::TryTap("btnAwaken")) Finger::Tap("btnConfirm");
}

// Due while the red dot of this tab shows. CheckCrystalNoti sets its dots below that same path.
const bool hasAwakeningErrand =
    Errands::Add({.Name = "awakening",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .IsDue = [] { return KxNoti::IsShow("tab_training/subtab_awakening"); },
                  .Do = &RaiseCrystalsAndAwaken});

void ShowAwakening() {
    Showcase::Open(ePopup::PopupTraining);
    Finger::Tap("tabAwakening");
}

// Writes the levels straight into the records without spending anything, so the dots have to be
// checked by hand afterwards.
void FillCrystals() {
    for (const Crystal row : AllCrystals())
        KxUserData::GetAwakeningCrystal(row->rNo)._level = GetMyAwakening().crystal_max_level;
    KxNoti::Check(eNoti::CheckCrystalNoti);
}

// The joined conditions run the registrations in order when the program starts. One that returned
// false would keep the later ones from running.
const bool isAwakeningShown = Showcase::Add("PopupTraining/awakening-new", &ShowAwakening) &&
                              Showcase::Add("PopupTraining/awakening-day365", {.Day = 365},
                                            [] {
                                                Showcase::Give("crystal", 1e9);
                                                ShowAwakening();
                                            }) &&
                              Showcase::Add("PopupTraining/awakening-last", {.Day = 365},
                                            [] {
                                                KxUserData::Mine().Crystal()._awkGradeId =
                                                    KxSpecData::GetLastAwakening()->rNo;
                                                // Must come after the grade is set, since the levels
                                                // are filled up to the cap of the present grade.
                                                FillCrystals();
                                                ShowAwakening();
                                            }) &&
                              Showcase::Add("PopupAwakening/day365", {.Day = 365}) &&
                              Showcase::Add("PopupAwakening/ready", {.Day = 30}, [] {
                                  // The crystals are filled before the page opens, so it is drawn
                                  // with them at their cap.
                                  FillCrystals();
                                  ShowAwakening();
                                  Finger::Tap("btnAwaken");
                              });

}  // namespace

}  // namespace game
