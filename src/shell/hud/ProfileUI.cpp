/*
 * Keeps the profile corner of the battle screen up to date. Refresh events are gathered by a short
 * timer into one Redraw, which reads level, experience and power from the player's data. ShowPower
 * then writes the power and, once the scene has settled, announces a change through a second short
 * timer. The icon has its own event and is drawn at once.
 */
#include "core/KxEventHandler.h"
#include "core/looks/KxRes.h"
#include "core/text/NumberText.h"
#include "engine/base/BigInt.h"
#include "engine/ui/Widgets.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "shell/KxUi.h"
#include "stats/HeroPower.h"
#include "tables/collection/CostumeTables.h"

namespace game {

// The hero's face, level, experience and power. It tells when the power has changed.
class ProfileUI : public Component {
public:
    DESCRIBE(ProfileUI);

private:
    static constexpr TweenId RedrawTimer = "DELAY_TWEEN_ProfileUI";
    static constexpr TweenId ToastTimer = "PowerUI";
    static constexpr double CalmSeconds = 0.1;  // changes come in bursts
    static constexpr double SettleSeconds = 3;  // the stats of a scene that has just begun
    static constexpr double ToastSeconds = 1.3;

    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtPower);
    FIELD(Ref<Gauge>, _rtExp);
    FIELD(Ref<Image>, _imgProfile);

    void OnCreate() override {
        KxEventHandler::CallProfileUiRefresh.Add(this, &ProfileUI::RefreshUI);
        KxEventHandler::CallProfileIconRefresh.Add(this, &ProfileUI::RefreshProfileIcon);
        RefreshProfileIcon();
        Tween::After(SettleSeconds, this, [this] { _waitPowerShow = true; });
    }

    void OnStart() override { Redraw(); }

    // In real time, as the first dialogue stops the game before the hero's stats are there.
    void RefreshUI() {
        // Each call restarts the wait, so a burst ends in one Redraw, 0.1 seconds after its last
        // event.
        Tween::Kill(RedrawTimer, this);
        Tween::After(CalmSeconds, this, [this] { Redraw(); }).Id(RedrawTimer).RealTime();
    }

    void Redraw() {
        const float share = KxUserData::GetHeroExpPer();
        _rtExp->Value = share;
        _txtLevel->Value = Format("<color=green>Lv.{0}<size=17></color> EXP {1:0.00}%",
                                  KxUserData::GetHeroLevel(), share * 100);
        ShowPower(Utils::GetHeroPower());
    }

    void ShowPower(const BigInt& power) {
        // The exchange stores the new power and yields the old one: from 100 to 120 it compares
        // 100 < 120, which is a rise.
        const bool isUp = std::exchange(_tempPower, power) < power;
        const std::string text = Utils::GetNumberByKMBTBig(power);
        // A change too small to alter the shortened text is not announced, though _tempPower has
        // already moved on.
        if (_txtPower->Value == text) return;
        _txtPower->Value = text;
        // The label is already written by now, so during the first three seconds only the
        // announcement is left out.
        if (!_waitPowerShow) return;
        Tween::Kill(ToastTimer, this);
        Tween::After(CalmSeconds, this, [=] {
            KxUi::ShowPower(text, isUp, ToastSeconds);
        }).Id(ToastTimer);
    }

    void RefreshProfileIcon() {
        const CostumeSpecData* costume = KxSpecData::GetCostume(KxUserData::GetProfileIcon());
        if (costume) _imgProfile->Sprite = KxRes::GetProfileIcon(costume->costume_id);
    }

    BigInt _tempPower;
    bool _waitPowerShow = false;
};
COMPONENT(ProfileUI);

}  // namespace game
