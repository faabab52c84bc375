/*
 * Lets the player choose the face of a costume as profile picture. RefreshCells fills the list,
 * selects the icon in use and calls ShowChoice, which previews the chosen face; OnClickSave writes
 * it to the user data. RefusalOf decides both how the button looks and whether a save goes
 * through, so the two agree. IconDotOf makes the path that the notification rule lights, the cells
 * show and ShowChoice clears.
 */
#include "collection/costumes/CostumeActions.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Screen.h"
#include "shell/cells/ItemTile.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

static std::string IconDotOf(int costumeId) {
    return Format("btn_profile/main_profile_icon/list_profile_icon_{0}", costumeId);
}

class CellProfile : public ListCell<Costume> {
public:
    DESCRIBE(CellProfile);

    void Show(const Costume& row) override {
        const bool isOwned = RecordOf(*row)._isHave;
        _img->Sprite = KxRes::GetProfileIcon(row->costume_id);
        _img->Tint = isOwned ? White : ItemTile::Unowned;
        _goNotHave->SetActive(!isOwned);
        _goEquip->SetActive(row->costume_id == KxUserData::GetProfileIcon());
        _imgFrame->GetGameObject().SetActive(row->ui_frame_idx == 1);
        _imgFrame->Tint = Color{1, 1, 1, isOwned ? 0.6F : 0.2F};
        _redDot->SetPath(IconDotOf(row->costume_id));
    }

    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }

private:
    FIELD(Ref<Image>, _img);
    FIELD(Ref<GameObject>, _goNotHave);
    FIELD(Ref<GameObject>, _goEquip);
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<UIRedDot>, _redDot);
};
COMPONENT(CellProfile);

// The face of any owned costume may be the player's picture.
class PopupProfileSelect : public Popup {
public:
    DESCRIBE(PopupProfileSelect, Popup);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        RefreshCells();
        _cells->ScrollTo(0);
    }

    void AgainEnable(ePopup) override { ShowChoice(); }

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<PlayerBadge>, _badge);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Button>, _btn);

    void RefreshCells() {
        std::vector<Costume> costumes;
        for (const CostumeSpecData& row : KxSpecData::GetCostumeList()) {
            if (row.IsShow()) costumes.push_back(&row);
        }
        // Owned costumes move to the front, and both groups keep the order of the table, which a
        // plain partition would not promise.
        std::stable_partition(costumes.begin(), costumes.end(),
                              [](Costume row) { return RecordOf(*row)._isHave; });
        _cells->Show(std::move(costumes));
        // The choice returns to the saved icon, so a face that was only previewed is dropped.
        _cells->Select(_cells->IndexOf(KxSpecData::GetCostume(KxUserData::GetProfileIcon())));
        ShowChoice();
    }

    Costume Chosen() const {
        const int index = _cells->SelectedIndex();
        return index == ItemList::None ? nullptr : _cells->Items<Costume>()[index];
    }

    static std::string_view RefusalOf(const CostumeSpecData& row) {
        // Tested before ownership, so the icon in use gets its own message. Both callers take an
        // empty answer as leave to save.
        if (row.costume_id == KxUserData::GetProfileIcon()) return "profile_desc_1";
        return RecordOf(row)._isHave ? "" : "profile_desc_2";
    }

    HANDLER(ShowChoice) {
        const Costume row = Chosen();
        // This is a local copy, so the preview leaves the user data alone until OnClickSave.
        PlayerLook look = PlayerLook::Mine();
        if (row) {
            look.ProfileIcon = row->costume_id;
            // Choosing a face is enough to clear its dot, whether or not it is owned or saved.
            KxNoti::ClearNoti(IconDotOf(row->costume_id));
        }
        _badge->Show(look);
        _txtName->Value = row ? ToLocalizedString(row->name_key) : "";
        _btn->LooksEnabled = row && RefusalOf(*row).empty();
    }

    HANDLER(OnClickSave) {
        const Costume row = Chosen();
        // Without a choice there is nothing to save, and the list goes back to the icon in use.
        if (!row) return RefreshCells();
        if (const std::string_view why = RefusalOf(*row); !why.empty())
            return KxUi::ShowAlert(ToLocalizedString(why));
        KxUserData::SetProfileIcon(row->costume_id);
        // Has to follow SetProfileIcon, since the cells and the selection read the saved icon. The
        // button then looks disabled, as the chosen face is now the one in use.
        RefreshCells();
        Celebrate(
            {.Sparks = &_btn->GetGameObject(), .Flash = &_badge->GetGameObject(), .Sound = "eq"});
        KxUi::ShowAlert(ToLocalizedString("profile_desc_3"));
    }

    HANDLER(OnClickNickChange) { KxUi::OpenPopup(ePopup::PopupNickChange); }
};
COMPONENT(PopupProfileSelect);

static void LightIconDot(int costumeId) { KxNoti::SetNoti(IconDotOf(costumeId)); }

static const bool hasIconRule =
    KxNoti::AddRule(eNoti::AddProfileIconNoti, &LightIconDot, {.TellsNew = true});

// He tries each new face, and keeps the last.
static void ChangeFace() {
    Finger::Tap("btnProfileIcon");
    Finger::FollowDots([] { Finger::TryTap("btnSaveIcon"); });
}

static const bool hasFaceErrand =
    Errands::Add({.Name = "profile-picture",
                  .Screen = ePopup::PopupProfile,
                  .IsDue = [] { return KxNoti::IsShow("btn_profile/main_profile_icon"); },
                  .Do = &ChangeFace});

static const bool isIconChoiceShown = Showcase::Add("PopupProfileSelect", {.Day = 30});

}  // namespace game
