/*
 * Draws the settings popup and stores what the player changes in it. The switches, the effect
 * level, auto swap, push and the language are stored first and then read back by RefreshUI, so the
 * controls show what is kept and not what was tapped. The two volume handlers only store and apply
 * their value, as the slider already stands where it was dragged. The account and the coupon are
 * panels of their own inside the popup.
 */
#include "core/rules/Country.h"
#include "core/scene/Effects.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/widgets/Slider.h"
#include "game/dev/Showcase.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/store/PushSetting.h"
#include "services/ServiceSettings.h"
#include "shell/KxUi.h"
#include "shell/Links.h"
#include "shell/UIPopupChild.h"
#include "shell/hud/BTN_AutoSwap.h"
#include "tables/Localized.h"

namespace game {

namespace {

constexpr int FullVolume = 100;

// By the stored value of "ShowFx".
struct FxLevel {
    float Knob;
    const char* Label;
    int Next;
};
// The index is the stored value, and Next is the value after a tap. The steps go 1, 0, 2 and back
// to 1, which takes the knob from 1 over 0.5 to 0 and up again.
constexpr FxLevel FxLevels[] = {
    {0.5F, "setting_fx_2", 2}, {1, "setting_fx_1", 0}, {0, "setting_fx_3", 1}};

int Stored(std::string_view key, int usual = 1) {
    return KxUserData::GetKeyValue(key, usual).valueInt;
}

// The stored number picks a row of the table, so it is held within 0 to 2: a 7 reads as 2.
const FxLevel& StoredFxLevel() { return FxLevels[std::clamp(Stored("ShowFx"), 0, 2)]; }

// The local country decides here, while the community buttons go by the country in the player's
// record. The two can differ.
void OpenForRegion(const char* korean, const char* global) {
    Links::Open(Utils::GetLocalCountry() == "KR" ? korean : global);
}

}  // namespace

// All but the language is kept in the player's record, and so travels with the account.
class PopupSettings : public Popup {
public:
    DESCRIBE(PopupSettings, Popup);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        RefreshUI();
        // The account panel redraws through this call, so it shows the mode of this opening and
        // not of the last.
        _account->OnEnableParentPopup();
        const bool isKorea = KxUserData::Mine().CountryCode() == "KR";
        _goCafeBtn->SetActive(isKorea);
        _goDiscordBtn->SetActive(!isKorea);
    }

    // The next opening then starts without the coupon panel.
    void OnHidden() override { _goCoupon->SetActive(false); }

private:
    FIELD(Ref<Slider>, _sldBgm);
    FIELD(Ref<Slider>, _sldSound);
    FIELD(Ref<Slider>, _sldCam);
    FIELD(Ref<Slider>, _sldSafeMode);
    FIELD(Ref<Slider>, _sldFx);
    FIELD(Ref<Slider>, _sldDamage);
    FIELD(Ref<Slider>, _sldSwap);
    FIELD(Ref<Slider>, _sldNoti);
    FIELD(Ref<Text>, _txtFxDesc);
    FIELD(std::vector<Ref<Image>>, _imgLanguages);
    FIELD(Ref<UIPopupChild>, _account);
    FIELD(Ref<GameObject>, _goCoupon);
    FIELD(Ref<GameObject>, _goCafeBtn);
    FIELD(Ref<GameObject>, _goDiscordBtn);

    HANDLER(OnValueChangedBgm, float volume) {
        KxUserData::SetKeyValue("settings_bgm", static_cast<int>(volume));
        // The sound takes a share: 70 becomes 0.7. The stored volume is cut to a whole number, the
        // one that plays is not.
        Sound::SetVolume("Music1", volume / FullVolume);
    }

    HANDLER(OnValueChangedSound, float volume) {
        KxUserData::SetKeyValue("settings_sound", static_cast<int>(volume));
        Utils::RefreshSound();
    }

    // One handler serves all switches that pass it their key. Any stored value other than 1 counts
    // as off and turns into 1.
    HANDLER(OnClickSwitch, std::string key) {
        KxUserData::SetKeyValue(key, Stored(key) == 1 ? 0 : 1);
        RefreshUI();
    }

    // The event brings no value, so each change moves one step on from the stored level, wherever
    // the knob was dragged.
    HANDLER(OnValueChangedFx) {
        KxUserData::SetKeyValue("ShowFx", StoredFxLevel().Next);
        RefreshUI();
    }

    HANDLER(OnValueChangedSwap) {
        KxUserData::SetAutoSwap(!KxUserData::Mine().IsAutoSwap());
        KxUserData::SaveData();
        // The button shows the same setting but need not exist while this popup is open.
        if (BTN_AutoSwap::ins) BTN_AutoSwap::ins->RefreshUI();
        RefreshUI();
    }

    HANDLER(OnValueChangedNoti) {
        // The redraw waits for the callback, so the knob follows the outcome. The popup may be
        // gone by then, hence the Ref.
        KxUserData::SetPush(!KxUserData::IsPush(), [self = Ref(this)] {
            if (self) self->RefreshUI();
        });
    }

    HANDLER(OnClickLanguage, eLanguage language) {
        KxSpecData::ChooseLanguage(language);
        RefreshUI();
    }

    HANDLER(OnClickContact) { KxUi::OpenPopup(ePopup::PopupContact); }
    HANDLER(OnClickCafe) { Links::Open(ServiceSettings::ForumLink); }
    HANDLER(OnClickDiscord) { Links::Open(ServiceSettings::ChatServerLink); }
    HANDLER(OnClickPrivacy) {
        OpenForRegion(ServiceSettings::PrivacyLinkKorea, ServiceSettings::PrivacyLinkGlobal);
    }
    HANDLER(OnClickService) {
        OpenForRegion(ServiceSettings::TermsLinkKorea, ServiceSettings::TermsLinkGlobal);
    }

    void RefreshUI() {
        const auto show = [](const Ref<Slider>& slider, int value) {
            slider->Value = static_cast<float>(value);
        };
        // Volumes run from 0 to 100, so their usual value is FullVolume and not the 1 of the
        // switches.
        show(_sldBgm, Stored("settings_bgm", FullVolume));
        show(_sldSound, Stored("settings_sound", FullVolume));
        show(_sldCam, Stored("settings_cam"));
        show(_sldSafeMode, Stored("settings_safe"));
        show(_sldDamage, Stored("ShowDamageText"));
        show(_sldSwap, KxUserData::Mine().IsAutoSwap());
        show(_sldNoti, KxUserData::IsPush());
        _sldFx->Value = StoredFxLevel().Knob;
        _txtFxDesc->Key = StoredFxLevel().Label;
        // Images and languages are matched by position, so the list must keep the order of
        // eLanguage, beginning with the value 0.
        for (int language = 0; const Ref<Image>& tab : _imgLanguages) {
            tab->Skin = eLanguage{language++} == KxSpecData::GetLanguage() ? "tab-on" : "tab-off";
        }
    }
};

COMPONENT(PopupSettings);

// The constant is only a means to register both entries during static initialisation. The second
// is added only if the first call returns true.
static const bool areSettingsShown =
    Showcase::Add("PopupSettings/guest") && Showcase::Add("PopupSettings/coupon", [] {
        Showcase::Open(ePopup::PopupSettings);
        Finger::Tap("btnCoupon");
    });

}  // namespace game
