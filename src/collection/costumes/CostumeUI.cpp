/*
 * Runs the wardrobe page, where a dagger or bow costume is looked at, worn, bought or raised, and
 * registers the scripted taps that tend it. The pointer to the chosen row is the state everything
 * hangs on: tabs and cells set it through Select, and RefreshCells redraws the list, both info
 * panels and the buttons from it. The buttons show by the rules of the same action objects that
 * their handlers run or lead to. The errand and the showcase scenes at the end work the page by
 * tapping buttons by name, so they depend on those names.
 */
#include "collection/costumes/CostumePreview.h"
#include "collection/costumes/PopupCostumeLevelUp.h"
#include "core/Constants.h"
#include "core/PlayerPrefEx.h"
#include "core/rules/PlayRules.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/widgets/ListView.h"
#include "game/dev/Errands.h"
#include "game/dev/GemSavings.h"
#include "game/dev/Showcase.h"
#include "shell/cells/ItemTile.h"

namespace game {

// One costume in the list. Show writes every part whatever the costume's state, with an empty text
// or sprite where there is nothing to tell, so a cell that is shown again for another row keeps
// nothing of the last one.
class CellCostume : public ListCell<Costume> {
public:
    DESCRIBE(CellCostume);

    void Show(const Costume& row) override {
        const CostumeUserData costume = RecordOf(*row);
        _row = row;
        _imgBG->Tint = costume._isHave ? row->ui_bg_color : Mix(row->ui_bg_color, Night, 0.6F);
        _imgRays->Sprite = costume._isHave ? KxRes::GetCostumeCellBG(row->costume_id) : "";
        _imgCharacter->Sprite = KxRes::GetCostumeIcon(row->costume_id);
        _imgCharacter->Tint = costume._isHave ? White : Mix(ItemTile::Unowned, White, 0.55F);
        _imgFrame->Skin = Format("costume-frame-{0}", row->ui_frame_idx);
        _txtLevel->Value =
            costume._isHave && !IsDefaultCostume(*row) ? "Lv." + ToText(costume._level) : "";
        // The first grade has no star and each further one adds a star: grade 1 lights none, grade
        // 3 lights the first two, since 1 < 3 and 2 < 3 but not 3 < 3.
        for (int i = 0; i < std::ssize(_goStars); ++i) {
            _goStars[i]->SetActive(i + 1 < costume._transcendGrade);
        }
        // OnClickPurchase runs this same action, so the price shows by the rule that the purchase
        // itself obeys.
        const BuyCostume buy(*row);
        _goPrice->SetActive(buy.Obstacle().empty());
        _txtGemPrice->Value = AmountText(eItemType::gem, row->purchase_amount);
        _goEvent->SetActive(!costume._isHave && IsSoldByEvent(*row));
        _goWorn->SetActive(IsWorn(*row));
        _goNew->SetActive(IsNewCostume(*row));
    }

    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }
    Costume Row() const { return _row; }

private:
    static constexpr Color Night{0.14F, 0.14F, 0.29F, 1};

    FIELD(Ref<Image>, _imgBG);
    FIELD(Ref<Image>, _imgRays);
    FIELD(Ref<Image>, _imgCharacter);
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtGemPrice);
    FIELD(std::vector<Ref<GameObject>>, _goStars);
    FIELD(Ref<GameObject>, _goPrice);
    FIELD(Ref<GameObject>, _goEvent);
    FIELD(Ref<GameObject>, _goWorn);
    FIELD(Ref<GameObject>, _goNew);
    FIELD(Ref<GameObject>, _goSelect);

    Costume _row = nullptr;
};
COMPONENT(CellCostume);

// What the chosen costume gives.
class CostumeInfo : public Component {
public:
    DESCRIBE(CostumeInfo);

    void Show(const CostumeSpecData& row) {
        const CostumeUserData costume = RecordOf(row);
        // There may be no level row. Both effect texts are then left empty instead of being read
        // from it.
        const CostumeLevelSpecData* level = costume.GetLevelInfo();
        const std::string name = ToLocalizedString(row.name_key);
        _txtName->Value = costume._isHave && !IsDefaultCostume(row)
                              ? ToLocalizedStringFormat("costume_name", name, costume._level)
                              : name;
        _txtGrade->Value = costume.GetGradeText(true);
        _txtHaveEffect->Value = level ? level->GetBasicOptionToString() : "";

        _goSkillPanel->SetActive(row.special_stat_type != 0);
        _imgSkill->Sprite = KxRes::GetPVPSkillIcon(row.special_stat_type);
        _txtSkillName->Value = row.GetCostumeSkillName(true);
        _txtSkillEffect->Value = level ? level->GetSkillOptionToString() : "";

        // A costume he does not own is judged by the grade it would start with, so one that starts
        // high enough shows its special effect unlocked before it is bought.
        const int grade = costume._isHave ? costume._transcendGrade : row.default_transcend_grade;
        _goSpecialEffectPanel->SetActive(row.new_special_stat_type != 0);
        _goSpecialStatLock->SetActive(grade < Utils::COSTUME_TRANS_GRADE_LEGENDARY);
        // The lock's own flag, set just above, is read here. It holds even while the panel around
        // it is hidden.
        _txtSpecialTitle->Key =
            _goSpecialStatLock->IsActiveSelf() ? "costume_special_lock" : "costume_special_effect";
        _txtSpecialEffect->Value = row.new_special_stat_type != 0 ? row.GetSpecialStatInfo() : "";
        // Height 1 is the top and 0 the bottom, so a newly chosen costume is read from its first
        // line.
        _scroll->SetPosition({0, 1});
    }

private:
    FIELD(Ref<GameObject>, _goScrollArrow);
    HANDLER(OnClickScrollArrow) { _scroll->SetPosition({0, 0}); }

    // Asked anew each frame, because new texts and the player's own scrolling both change whether
    // something is left below.
    void OnLateUpdate() override { _goScrollArrow->SetActive(_scroll->HasMoreBelow()); }

    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<Text>, _txtHaveEffect);
    FIELD(Ref<GameObject>, _goSkillPanel);
    FIELD(Ref<Image>, _imgSkill);
    FIELD(Ref<Text>, _txtSkillName);
    FIELD(Ref<Text>, _txtSkillEffect);
    FIELD(Ref<GameObject>, _goSpecialEffectPanel);
    FIELD(Ref<GameObject>, _goSpecialStatLock);
    FIELD(Ref<Text>, _txtSpecialTitle);
    FIELD(Ref<Text>, _txtSpecialEffect);
};
COMPONENT(CostumeInfo);

// The wardrobe, a page of the training screen.
class CostumeUI : public UIPopupChild {
public:
    DESCRIBE(CostumeUI, UIPopupChild);

    // The order matters. The fold is reset first, because ShowFold and RefreshCells read the flag.
    // The choice is cleared before the tab is selected, or OnClickTab would take the dagger
    // costume of the last visit for the current one and return early.
    void OnEnableParentPopup() override {
        _isReduce = false;
        ShowFold(0);
        _selected = nullptr;
        _tab->Select(0);
    }

    void AgainEnable(ePopup) override { RefreshCells(); }

private:
    static constexpr TweenId Folding = "Folding";
    static constexpr TweenId Gliding = "Gliding";

    FIELD(Ref<GameObject>, _goStage);
    FIELD(Ref<GameObject>, _goLower);
    FIELD(Ref<GameObject>, _imgArrow);
    FIELD(Ref<CostumePreview>, _preview);
    FIELD(Ref<CostumeInfo>, _info);
    FIELD(Ref<CostumeInfo>, _infoFolded);
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<ListView>, _scrollRect);
    FIELD(Ref<CurrencyItem>, _cloth);
    FIELD(Ref<Button>, _btnEquip);
    FIELD(Ref<Text>, _txtEquip);
    FIELD(Ref<GameObject>, _goBtnLevelUp);
    FIELD(Ref<GameObject>, _goBtnTranscend);
    FIELD(Ref<PriceButton>, _btnPurchaseGem);
    FIELD(Ref<GameObject>, _goBtnPurchaseShop);
    FIELD(Ref<GameObject>, _goNotForSale);

    HANDLER(OnClickTab, int tab) {
        const eWeaponType weapon = tab == 0 ? eWeaponType::dagger : eWeaponType::bow;
        // A second tap on the open tab keeps the choice, the scroll position and a glide that is
        // under way.
        if (_selected && _selected->weapon_type == weapon) return;
        const Costume worn = KxUserData::Mine().GetMyCostumeSpecData(weapon);
        // With nothing worn the first of the wardrobe is taken. `at` throws on an empty one, so
        // each weapon needs at least one released costume.
        Select(worn ? worn : GetWardrobe(weapon).at(0));
        _list->ScrollTo(std::max(_list->SelectedIndex(), 0));

        // Each tab has its own mark: tab 0 uses FIRST_COSTUME_VIEW1 and tab 1 uses
        // FIRST_COSTUME_VIEW2. It is set before the glide starts, so a glide that is cut short
        // does not come again.
        const std::string seen = "FIRST_COSTUME_VIEW" + ToText(tab + 1);
        // This stands before the early return so that a glide begun on the other tab cannot move
        // the list of this one.
        Tween::Kill(Gliding, this);
        if (PlayerPrefEx::getInt(seen) != 0) return;
        PlayerPrefEx::setInt(seen, 1);
        Tween::After(0.1, this, [this] { GlideToNewest(); }).RealTime().Id(Gliding);
    }

    // The list was scrolled to the worn costume. This takes it up to the top, where the new ones
    // stand behind the default. The wait before it and the movement share one id, so a single Kill
    // stops whichever is running.
    void GlideToNewest() {
        const float from = _scrollRect->Position().Y;
        if (from >= 1) return;
        const auto glide = [this](double y) {
            _scrollRect->SetPosition({0, static_cast<float>(y)});
        };
        Tween::Start(this).Animate(from, 1, 1.5, glide).RealTime().Id(Gliding);
    }

    HANDLER(OnClickCell, int index) { Select(_list->Items<Costume>().at(index)); }

    void Select(Costume row) {
        _selected = row;
        _preview->Show(row->costume_id);
        RefreshCells();
    }

    void RefreshCells() {
        // Nothing is chosen until the first tab has been selected, and a refresh that comes before
        // that has nothing to draw.
        if (!_selected) return;
        const CostumeSpecData& row = *_selected;
        // The list is filled before the choice is marked, because the index is looked up in what
        // the list now holds. Folded, that is the chosen costume alone.
        _list->Show(_isReduce ? std::vector{_selected} : GetWardrobe(row.weapon_type));
        _list->Select(_list->IndexOf(_selected));
        _info->Show(row);
        _infoFolded->Show(row);
        _cloth->Show(row.level_item_type);

        const bool isOwned = RecordOf(row)._isHave;
        const BuyCostume buy(row);
        _btnEquip->GetGameObject().SetActive(isOwned);
        _btnEquip->LooksEnabled = !IsWorn(row);
        _txtEquip->Key = IsWorn(row) ? "costume_btn_worn" : "costume_btn_wear";
        _goBtnLevelUp->SetActive(LevelUpCostume(row).Obstacle().empty());
        _goBtnTranscend->SetActive(TranscendCostume(row).IsDue());
        _goBtnPurchaseShop->SetActive(!isOwned && IsSoldByEvent(row));
        _btnPurchaseGem->GetGameObject().SetActive(buy.Obstacle().empty());
        _btnPurchaseGem->Show(buy);
        // Shown only when he lacks the costume and neither way to get it is open: no event sells
        // it now and the gem purchase has an obstacle.
        _goNotForSale->SetActive(!isOwned && !IsSoldByEvent(row) && !buy.Obstacle().empty());
    }

    HANDLER(OnClickEquip) {
        if (!KxUi::Try(WearCostume(*_selected))) return;
        // Select instead of a mere refresh, so that the preview starts its show again as well.
        Select(_selected);
        Celebrate({.Sparks = &_btnEquip->GetGameObject(), .Sound = "swap"});
    }

    HANDLER(OnClickPurchase) {
        if (!KxUi::Try(BuyCostume(*_selected))) return;
        KxUi::ShowAlert(ToLocalizedString("costume_purchase"));
        // The flash goes to whichever info panel is visible. Select comes after the celebration,
        // because its refresh decides anew whether the purchase button stays.
        Celebrate({.Sparks = &_btnPurchaseGem->GetGameObject(),
                   .Flash = &(_isReduce ? _infoFolded : _info)->GetGameObject(),
                   .Sound = "eqOver1"});
        Select(_selected);
    }

    HANDLER(OnClickGoShopPackage) {
        // Ownership is asked at the tap, not taken from what was drawn. If he has got the costume
        // meanwhile, the page stays and the refresh puts the buttons right.
        if (!RecordOf(*_selected)._isHave) GoToCostumeEvent(*_selected);
        RefreshCells();
    }

    HANDLER(OnClickLevelUp) { KxUi::Open<PopupCostumeLevelUp>(*_selected); }

    // The list folds down to the chosen costume, with its texts beside it. The figure takes the
    // room.
    HANDLER(OnClickLayoutRegulate) {
        _isReduce = !_isReduce;
        RefreshCells();
        _list->ScrollTo(std::max(_list->SelectedIndex(), 0));
        // The lambda holds the lock, so touches stay blocked for as long as the tween keeps it,
        // and a second tap cannot start an opposite fold.
        const auto fold = [this, lock = Touches::Block()](double share) { ShowFold(share); };
        // The flag has already been turned, so folding runs from 0 to 1 and unfolding from 1 to 0.
        Tween::Start(this).Animate(!_isReduce, _isReduce, 0.2, fold).RealTime().Id(Folding);
    }

    // Places everything for a share between 0, open, and 1, folded. At 1 the lower part drops by
    // 224, the figure stands 176 * 1.42 = 249.92 to the side at 1.42 times its size, and the arrow
    // has turned from -90 to 90.
    void ShowFold(double folded) {
        constexpr float Drop = 224, Zoom = 0.42F, ToMiddle = 176;
        const auto share = static_cast<float>(folded);
        _goLower->GetComponent<Rect>()->Top = Drop * share;
        _goStage->GetComponent<Rect>()->At = Vector2{ToMiddle * (1 + Zoom) * share, 0};
        _goStage->Scale = Vector3{1 + Zoom * share, 1 + Zoom * share, 1};
        _imgArrow->Rotation = -90 + 180 * share;
        // The two panels go by different rules. The wide one waits for a share of exactly 0, the
        // folded one follows the flag. So on unfolding the folded one leaves at the first step and
        // the wide one returns at the last.
        _info->GetGameObject().SetActive(share == 0);
        _infoFolded->GetGameObject().SetActive(_isReduce);
    }

    Costume _selected = nullptr;
    // Where the fold is heading, not how it looks: it turns before the animation starts.
    bool _isReduce = false;
};
COMPONENT(CostumeUI);

// Needs the training screen open. The weapon's tab comes first because the list holds the costumes
// of one weapon only. The cell is known by the address of its row, so the caller must pass the
// table's row and not a copy.
static void ChooseCostume(const CostumeSpecData& row) {
    Finger::Tap("tabCostume");
    Finger::Tap(row.weapon_type == eWeaponType::bow ? "tabBowCostumes" : "tabDaggerCostumes");
    Finger::Tap(Finger::Find<CellCostume>([&](CellCostume& cell) { return cell.Row() == &row; }));
}

// Once he has the rare cloth for one that could transcend, the common cloth is kept for it.
static bool IsClothKept(eWeaponType weapon) {
    return std::ranges::any_of(KxSpecData::GetCostumeList(weapon), [](Costume row) {
        const TranscendCostume transcend(*row);
        if (!transcend.Obstacle().empty()) return false;
        // The rare cloth is the last of the prices, so their order in TranscendCostume matters
        // here. Having exactly the amount is enough.
        const Price rareCloth = transcend.Prices().back();
        return Wallet::Count(rareCloth.Kind) >= rareCloth.Amount;
    });
}

// One that his savings are enough for or that can transcend, or the one that is furthest behind.
static Costume GetCostumeToTend() {
    // Null means that there is nothing to do. A purchase or a transcendence ends the search at
    // once, so among those the order of the table decides. Levels are compared through to the end,
    // and a tie keeps the earlier row: of levels 8, 5 and 5 the first 5 wins.
    Costume best = nullptr;
    if (Utils::IsContentLock(eButtonUnlockType::btn_costume)) return best;
    for (const CostumeSpecData& row : KxSpecData::GetCostumeList()) {
        const bool isSavedFor = row.purchase_amount <= GemSavings::ForCostumes();
        if (isSavedFor && BuyCostume(row).IsAllowed()) return &row;
        if (row.IsShow() && TranscendCostume(row).IsAllowed()) return &row;
        const bool isBehind = !best || RecordOf(row)._level < RecordOf(*best)._level;
        if (isBehind && row.IsShow() && LevelUpCostume(row).IsAllowed() &&
            !IsClothKept(row.weapon_type))
            best = &row;
    }
    return best;
}

static void TendCostumes() {
    constexpr int MostCostumes = 4, MostLevels = 10;
    // The choice is made anew each round, since what was spent or raised in the last one can
    // change it.
    for (int i = 0; i < MostCostumes && GetCostumeToTend(); ++i) {
        const CostumeSpecData& row = *GetCostumeToTend();
        ChooseCostume(row);
        if (Finger::TryTap("btnBuyCostume")) Finger::TryTap("btnWear");
        // Either button leads to the level-up popup. With neither there, the errand ends, even if
        // rounds are left.
        if (!Finger::TryTap("btnCostumeLevelUp") && !Finger::TryTap("btnCostumeTranscend")) return;
        // Counted from the level at this moment: one at level 12 is held until 22 at most.
        const int goal = RecordOf(row)._level + MostLevels;
        Finger::HoldUntil("btnLevelUp", [&] { return RecordOf(row)._level >= goal; });
        Finger::TryTap("btnTranscend");
        // The popup closes itself when no step is left, so it is closed here only if it is still
        // on top.
        if (Finger::TopPopup() == ePopup::PopupCostumeLevelUp) Finger::CloseTop();
    }
}

static const bool hasCostumeErrand =
    Errands::Add({.Name = "costumes",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupTraining,
                  .IsDue = [] { return GetCostumeToTend() != nullptr; },
                  .Do = &TendCostumes});

// A level of 0 leaves his costumes as they are. Otherwise the costume is added first, because its
// record is then written to, and all that happens before the screen opens and draws it.
static void ShowCostume(int costumeId, int level = 0, int grade = 1) {
    if (level > 0) {
        KxUserData::AddCostume(costumeId);
        KxUserData::Mine().GetCostume(costumeId)->_level = level;
        KxUserData::Mine().GetCostume(costumeId)->_transcendGrade = grade;
    }
    Showcase::Open(ePopup::PopupTraining);
    ChooseCostume(*KxSpecData::GetCostume(costumeId));
    Finger::Wait(1.2);
}

static void ShowCostumeGrowth(int costumeId, int level, int grade, const char* button) {
    // Plenty of cloth, given before the popup opens, so that the price does not stand in the way
    // of the scene.
    Showcase::Give("costume_dagger_level_up_mat", 99'999);
    ShowCostume(costumeId, level, grade);
    Finger::Tap(button);
}

static void ShowFoldedWardrobe() {
    ShowCostume(1010);
    Finger::Tap("btnFold");
}

// Registered while the program's statics are set up. The chain stops at the first call that
// returns false, so the scenes after it would be left out. The measurement comes after the scene
// it names.
static const bool isWardrobeShown =
    Showcase::Add("PopupTraining/costume-start", {.Day = 7}, [] { ShowCostume(0); }) &&
    Showcase::Add("PopupTraining/costume-offer", {.Day = 7}, [] { ShowCostume(1006); }) &&
    Showcase::Add("PopupTraining/costume-top", {.Day = 365}, [] { ShowCostume(4, 90, 3); }) &&
    Showcase::Add("PopupTraining/costume-folded", {.Day = 30}, &ShowFoldedWardrobe) &&
    Showcase::Add("PopupCostumeLevelUp/level", {.Day = 30},
                  [] { ShowCostumeGrowth(6, 12, 1, "btnCostumeLevelUp"); }) &&
    Showcase::Add("PopupCostumeLevelUp/transcend", {.Day = 30},
                  [] { ShowCostumeGrowth(4, 30, 1, "btnCostumeTranscend"); }) &&
    Showcase::Measure("costumes_tab_ms", "PopupTraining/costume-top",
                      [] { Finger::Tap("tabBowCostumes"); });

}  // namespace game
