/*
 * Runs the profile popup, where the player sees their picture, name and level and browses titles
 * by tab, and a panel with the summed stats of the titles. RefreshUI rebuilds the popup from the
 * user data, and it runs on a tab change, in AgainEnable and on the icon and title events.
 * OnEnable notes the worn title, and OnHidden compares with it to decide whether to save. The rest
 * registers an errand that claims and wears titles, and the states for the showcase.
 */
#include "collection/profile/CellUserTitle.h"
#include "core/text/Names.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/collection/CostumeTables.h"

namespace game {

// What all owned titles give together.
class TitleStatsInfo : public Component {
public:
    DESCRIBE(TitleStatsInfo);

    HANDLER(Close) { GetGameObject().SetActive(false); }

private:
    FIELD(Ref<ItemList>, _lines);

    // The sum is taken anew each time the panel is enabled, so titles gained in between count.
    void OnEnable() override {
        const UserDataEntity& player = KxUserData::Mine();
        const Stat stats = player.Title().GetAllStats(player, HeroView::GetStats());
        std::vector<StatText> lines;
        for (int i = 0; i < static_cast<int>(eStat::Count); ++i) {
            const double value = stats.Get(eStat{i});
            // A value of 0 or less gets no line.
            if (value > 0) lines.push_back(LineOf(Stat::NameOf(eStat{i}), value));
        }
        _lines->Show(std::move(lines));
    }

    static StatText LineOf(std::string_view key, double value) {
        const bool isGreat = Contains(key, "hyper_") || Contains(key, "ultra_");
        return StatText::Of(key, Format(isGreat ? "<color=yellow>{0}</color>" : "{0}",
                                        Utils::GetNumberByKMBT(value)));
    }
};
COMPONENT(TitleStatsInfo);

// The player's picture, nickname and titles.
class PopupProfile : public Popup {
public:
    DESCRIBE(PopupProfile, Popup);

    void AgainEnable(ePopup) override { RefreshUI(); }

    // Others see the title in the player's public row.
    void OnHidden() override {
        _goStatInfo->SetActive(false);
        // A title that is the same as on opening costs no save: 5 and then 5 writes nothing, 5 and
        // then 8 does.
        if (KxUserData::GetEquipTitleRno() != _preTitleRno) KxUserData::SaveGuildUserData();
    }

private:
    enum class eTab { All, Have, NotHave, Obtainable };

    FIELD(Ref<Stand>, _figure);
    FIELD(Ref<Image>, _imgProfile);
    FIELD(Ref<Image>, _imgBG);
    FIELD(Ref<Text>, _txtNickname);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtEquipTitle);
    FIELD(Ref<Text>, _txtTitleHaveProgress);
    FIELD(Ref<Gauge>, _gaugeUI);
    FIELD(Ref<CommonTab>, _tabButtons);
    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<GameObject>, _goStatInfo);

    void OnEnable() override {
        _preTitleRno = KxUserData::GetEquipTitleRno();
        KxEventHandler::CallProfileIconRefresh.Add(this, &PopupProfile::RefreshUI, eSpan::Enabled);
        KxEventHandler::CallRefreshTitleList.Add(this, &PopupProfile::RefreshUI, eSpan::Enabled);
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        _tabButtons->Select(static_cast<int>(eTab::All));
    }

    HANDLER(OnClickTab, int tab) {
        _selectTab = eTab{tab};
        RefreshUI();
        _scrollView->ScrollTo(0);
    }

    // The worn one leads.
    std::vector<Title> GetTitles() const {
        std::vector<Title> titles;
        for (const TitleSpecData& title : KxSpecData::GetTitleAll()) {
            const bool isListed = _selectTab == eTab::Have         ? title.IsHaveTitle()
                                  : _selectTab == eTab::NotHave    ? !title.IsHaveTitle()
                                  : _selectTab == eTab::Obtainable ? IsReadyToAcquire(title)
                                                                   : true;
            if (isListed) titles.push_back(&title);
        }
        // The first part of the key is false for the worn title, and false sorts before true. With
        // title 7 worn, its key (false, 40) comes before (true, 1) of another. Titles with equal
        // keys keep the order of the table.
        std::ranges::stable_sort(titles, {}, [worn = KxUserData::GetEquipTitleRno()](Title title) {
            return std::pair(title->rNo != worn, title->sorting_idx);
        });
        return titles;
    }

    // Counts over the whole table and not the chosen tab, so the progress is the same on all tabs.
    static std::ptrdiff_t CountOwned() {
        return std::ranges::count_if(KxSpecData::GetTitleAll(), &TitleSpecData::IsHaveTitle);
    }

    void RefreshUI() {
        const PlayerLook me = PlayerLook::Mine();
        // An icon without a costume row leaves the figure, picture and background as they were,
        // while the texts below still change.
        if (const CostumeSpecData* costume = KxSpecData::GetCostume(me.ProfileIcon)) {
            _figure->Show("costume_" + ToText(me.ProfileIcon));
            _imgProfile->Sprite = KxRes::GetProfileIcon(me.ProfileIcon);
            _imgBG->Tint = costume->ui_bg_color;
        }
        _txtNickname->Value = me.Name;
        _txtLevel->Value = "Lv." + ToText(me.Level);
        const std::string title = Utils::GetMyTitleName(false);
        _txtEquipTitle->Value =
            ToLocalizedStringFormat("label_value", ToLocalizedString("title"),
                                    title.empty() ? ToLocalizedString("title_not_equip") : title);

        const std::ptrdiff_t owned = CountOwned(), all = std::ssize(KxSpecData::GetTitleAll());
        _txtTitleHaveProgress->Value = Format("({0}/{1})", owned, all);
        // The test for 0 also guards the division, since an empty table has 0 owned too. With 30
        // of 120 the gauge gets 0.25.
        _gaugeUI->Value = owned == 0 ? 0 : static_cast<float>(owned) / static_cast<float>(all);
        _scrollView->Show(GetTitles());
        // The rows may have moved or gone, so an old index could point at another title. The
        // choice is dropped here and in the list together.
        _scrollView->Select(_selected = ItemList::None);
    }

    HANDLER(OnClickTitle, int index) {
        // A second tap on the chosen row clears the choice: with 3 chosen, tapping 3 gives None
        // and tapping 5 gives 5.
        _selected = index == _selected ? ItemList::None : index;
        _scrollView->Select(_selected);
    }

    HANDLER(OnClickShowStatInfo) {
        if (CountOwned() > 0) return _goStatInfo->SetActive(true);
        KxUi::ShowAlert(ToLocalizedString("popup_profile_have_not_title"));
    }

    HANDLER(OnClickChangeNickname) { KxUi::OpenPopup(ePopup::PopupNickChange); }
    HANDLER(OnClickChangeProfileIcon) { KxUi::OpenPopup(ePopup::PopupProfileSelect); }

    eTab _selectTab = eTab::All;
    int _selected = ItemList::None;
    int _preTitleRno = 0;
};
COMPONENT(PopupProfile);

// The claims come first, so that the new titles take part in the choice of the best one to wear.
static void AcquireTitles() {
    Finger::Tap("tabObtainable");
    while (Finger::TryTap("btnAcquire")) continue;
    Finger::Tap("tabHave");
    Title best = nullptr;
    for (const TitleSpecData& title : KxSpecData::GetTitleAll()) {
        // The strict comparison keeps the first in table order among titles of equal grade.
        if (title.IsHaveTitle() && (!best || title.grade > best->grade)) best = &title;
    }
    if (!best || best->IsEquiped()) return;
    // The row has to be chosen before its wear button can be tapped.
    Finger::TryTap(Finger::Find<CellUserTitle>([=](auto& cell) { return cell.Row() == best; }));
    Finger::TryTap("btnWearTitle");
}

static const bool hasTitleErrand =
    Errands::Add({.Name = "titles",
                  .Screen = ePopup::PopupProfile,
                  .IsDue = [] { return KxNoti::IsShow("btn_profile/tab_obtainable"); },
                  .Do = &AcquireTitles});

// Claims titles such as 1, 2, 4 and 5 but not 3 or 6, and puts on each one right after its claim,
// so the last one claimed is put on last.
static void ShowTitles(const char* button) {
    for (const TitleSpecData& title : KxSpecData::GetTitleAll()) {
        if (title.rNo % 3 != 0 && KxUserData::AcquisitionTitle(title.rNo))
            KxUserData::EquipTitle(title.rNo);
    }
    Showcase::Open(ePopup::PopupProfile);
    Finger::Tap(button);
}

// The chain stops at the first Add that returns false, and the states after it would not be
// registered.
static const bool isProfileShown =
    Showcase::Add("PopupProfile/new") &&
    Showcase::Add("PopupProfile/chosen", {.Day = 30}, [] { ShowTitles("CellUserTitle"); }) &&
    Showcase::Add("PopupProfile/ahead", {.Day = 365}, [] { ShowTitles("tabNotHave"); }) &&
    Showcase::Add("PopupProfile/effects", {.Day = 365}, [] { ShowTitles("btnTitleStats"); });

}  // namespace game
