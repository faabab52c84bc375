// The switches around the skill slots.

#include "core/KxEventHandler.h"
#include "core/enums/GearEnums.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/widgets/Slider.h"
#include "game/KxGame.h"
#include "game/dev/Errands.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Alerts.h"
#include "shell/hud/BTN_AutoSwap.h"
#include "shell/hud/CvsInGame.h"
#include "skills/HeroSkillEntity.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/VipTables.h"

namespace game {

// Lets the hero use his skills by himself.
class ButtonAutoSkill : public Component {
public:
    DESCRIBE(ButtonAutoSkill);

private:
    FIELD(Ref<GameObject>, _goActiveImg);

    HANDLER(OnClickAutoSkill) {
        // The new state is worked out once, before saving, so the save and the alert agree;
        // Refresh reads the saved value back.
        const bool isOn = !KxUserData::Mine().IsAutoSkill();
        KxUserData::SetAutoSkill(isOn);
        Refresh();
        KxUserData::AddMission(eMissionCondition::auto_btn_click, 1);
        KxUi::ShowAlert(ToLocalizedString(isOn ? "auto_btn_on" : "auto_btn_off"));
    }

    void OnEnable() override { Refresh(); }
    void Refresh() { _goActiveImg->SetActive(KxUserData::Mine().IsAutoSkill()); }
};
COMPONENT(ButtonAutoSkill);

// Shows the other weapon, and how long the hero must wait for it.
class ButtonSwapWeapon : public Component {
public:
    DESCRIBE(ButtonSwapWeapon);

private:
    FIELD(Ref<Image>, _imgCoolTime);
    FIELD(Ref<GameObject>, _goIcon1);  // while he holds the bow
    FIELD(Ref<GameObject>, _goIcon2);  // while he holds the dagger

    void OnUpdate() override {
        // Null until CvsInGame has taken up a ready hero; until then the icons and the fill keep
        // their last look.
        const HeroSkillEntity* skills = CvsInGame::ins->GetHeroSkills();
        if (!skills) return;
        const bool holdsBow = KxUserData::Mine().GetWeaponType() == eWeaponType::bow;
        _goIcon1->SetActive(holdsBow);
        _goIcon2->SetActive(!holdsBow);
        // The source counts progress and the image shows what is left, so a progress of 0.25 fills
        // 0.75 of it.
        _imgCoolTime->Amount = 1 - skills->GetSwapCoolPer();
    }
};
COMPONENT(ButtonSwapWeapon);

// The fast game speed, which a VIP level gives. Until then it shows a lock.
class BtnGameSpeed : public Component {
public:
    DESCRIBE(BtnGameSpeed);

private:
    FIELD(Ref<GameObject>, _goFast);
    FIELD(Ref<GameObject>, _goNeedsVip);

    static bool IsLocked() {
        constexpr float NoBuff = -1;
        // The lookup's -1 stands for a buff that is not granted. A value of 0 would count as
        // unlocked.
        return KxSpecData::GetVipBuffValue(eVipBuffType::add_game_speed) == NoBuff;
    }

    HANDLER(OnClickSpeed) {
        if (IsLocked()) {
            KxUi::ShowAlert(ToLocalizedStringFormat(
                "speed_lock_desc", Utils::GetVipUnlockLevel(eVipBuffType::add_game_speed)));
            return;
        }
        // The call takes no target speed, so Refresh reads the resulting mode back instead of
        // assuming it.
        KxGame::SetGameSpeed();
        Refresh();
    }

    void OnEnable() override {
        // The VIP level can change while the button is on screen, and the lock has to follow
        // without a reopening.
        KxEventHandler::CallVipLevelRefresh.Add(this, &BtnGameSpeed::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        _goFast->SetActive(KxUserData::GetGameSpeedMode() == 1);
        _goNeedsVip->SetActive(IsLocked());
    }
};
COMPONENT(BtnGameSpeed);

// Due while the speed mode is 0, the added speed is above 1 and the button can be tapped. The
// cheap state checks come first, so the tap test is skipped once the fast mode is on.
static bool CouldBeFaster() {
    return KxUserData::GetGameSpeedMode() == 0 && Utils::GetAddGameSpeed() > 1 &&
           Finger::CanTap("btnSpeed");
}

// The variable exists for its initializer, which registers the errand during static
// initialization. The errand taps the button rather than setting the speed, so it passes through
// the same lock check as the player.
static const bool hasSpeedErrand =
    Errands::Add({.Name = "speed", .IsDue = &CouldBeFaster, .Do = [] { Finger::Tap("btnSpeed"); }});

COMPONENT(BTN_AutoSwap);

// The slider serves as a two-position switch: 1 is on, 0 is off. It is drawn from the saved
// setting, so a change made elsewhere needs a call to this.
void BTN_AutoSwap::RefreshUI() { _switch->Value = KxUserData::Mine().IsAutoSwap() ? 1 : 0; }

void BTN_AutoSwap::OnClickBtn() {
    KxUserData::SetAutoSwap(!KxUserData::Mine().IsAutoSwap());
    RefreshUI();
}

}  // namespace game
