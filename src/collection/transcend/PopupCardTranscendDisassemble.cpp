/*
 * Turns the spare copies of top-star cards into dust at one tap, after showing the cards and the
 * amount. The tap gathers the cards anew, so what is paid and given follows the list at that
 * moment and not the one on show.
 */
#include "collection/transcend/TranscendActions.h"
#include "shell/Screen.h"

namespace game {

class PopupCardTranscendDisassemble : public Popup {
public:
    DESCRIBE(PopupCardTranscendDisassemble, Popup);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        const ReleaseCards release;
        _cards->Show(release.Cards());
        _cards->GetGameObject().SetActive(!release.Cards().empty());
        _txtRewardCnt->Value = "+" + Utils::GetNumberByKMBT(release.Dust());
        _txtDesc->Value = ToLocalizedStringFormat("card_release_desc", ReleaseCards::DustPerCopy());
        _btnAllRelease->LooksEnabled = release.IsAllowed();
    }

private:
    static constexpr double ShownSeconds = 3;

    FIELD(Ref<ItemList>, _cards);
    FIELD(Ref<Text>, _txtRewardCnt);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Button>, _btnAllRelease);

    // The dust keeps the fraction that a costume's bonus leaves, so it is no `Give`.
    HANDLER(OnClickAllRelease) {
        ReleaseCards release;
        if (!KxUi::Try(release)) return;
        ClosePopup();
        // This only shows the dust, which was added during Try. The sum is still at hand because
        // the action worked it out in its constructor.
        if (const auto dust = Utils::ReplaceRewardData("card_upgrade_mat", release.Dust()))
            KxUi::ShowRewards({*dust}, ShownSeconds);
    }
};
COMPONENT(PopupCardTranscendDisassemble);

}  // namespace game
