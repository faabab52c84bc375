// The page with all essences of the player.

#include "core/rules/PlayRules.h"
#include "growth/essences/EssenceActions.h"
#include "growth/essences/EssencePopups.h"
#include "growth/essences/WingEssenceInfo.h"

namespace game {

class WingEssenceLayout : public UIPopupChild {
public:
    DESCRIBE(WingEssenceLayout, UIPopupChild);

    void OnEnableParentPopup() override { _scroll->Init(WingEssenceScroll::AnyWing); }

    // Whichever popup is passed in, the list is drawn again, since the essences may have changed
    // while the page was covered. Init is not repeated here.
    void AgainEnable(ePopup) override { _scroll->RefreshUI(); }

private:
    FIELD(Ref<WingEssenceScroll>, _scroll);
    FIELD(Ref<Text>, _txtInvenCount);
    FIELD(Ref<GameObject>, _btnBatchAppraise);
    FIELD(Ref<Button>, _btnBatchDisassemble);

    // Red is tried before orange. With a capacity of 500, 400 is still plain, 401 to 449 are
    // orange, and from 450 on, with 50 places or fewer left, the count is red.
    static std::string CountText(int count, int capacity) {
        constexpr int NearlyFull = 50;  // places left
        constexpr float Crowded = 0.8F;
        const bool isCrowded = count > static_cast<int>(static_cast<float>(capacity) * Crowded);
        return Format(count >= capacity - NearlyFull ? "<color=red>{0}</color>/{1}"
                      : isCrowded                    ? "<color=orange>{0}</color>/{1}"
                                                     : "{0}/{1}",
                      count, capacity);
    }

    HANDLER(OnRefreshed) {
        const std::vector<EssenceUserData*> all = KxUserData::GetInvenEssenceList(true);
        _txtInvenCount->Value =
            CountText(static_cast<int>(all.size()), Utils::GetWingEssenceInventorySize());
        // One essence with _isAppraise at 0 is enough to show the button; with none, or with an
        // empty list, it is hidden.
        _btnBatchAppraise->SetActive(std::ranges::count(all, 0, &EssenceUserData::_isAppraise) > 0);
        _btnBatchDisassemble->LooksEnabled = !KxUserData::GetInvenEssenceList(false).empty();
    }

    HANDLER(OnClickBatchAppraise) {
        for (EssenceUserData* essence : KxUserData::GetInvenEssenceList(true))
            AppraiseEssence(*essence);
        // Saved once after the loop, so that the whole batch goes into a single save.
        KxUserData::SaveData();
        KxUi::ShowAlert(ToLocalizedString("alert_appraise_all_wing_essence"));
        Celebrate({.Sparks = &*_btnBatchAppraise, .Sound = "collect_levelup"});
        _scroll->RefreshUI();
    }

    HANDLER(OnClickBatchDisassemble) { OpenEssenceDisassembleMany(); }
};
COMPONENT(WingEssenceLayout);

}  // namespace game
