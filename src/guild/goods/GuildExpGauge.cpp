/*
 * Shows a guild's level, its experience as text and as the filled share of a bar, and blinks that
 * bar red on demand. RefreshGauge sets the bar's Value and the blink its Tint, so a refresh
 * doesn't disturb a running blink.
 */
#include "guild/goods/GuildExpGauge.h"

namespace game {

COMPONENT(GuildExpGauge);

constexpr TweenId ExpAnim = "exp_anim";

void GuildExpGauge::RefreshGauge(int level, int exp, int maxExp) {
    _txtLevel->Value = "Lv." + ToText(level);
    _txtExp->Value = maxExp > 0
                         ? ToLocalizedStringFormat("exp_desc", Utils::GetThousandCommaText(exp),
                                                   Utils::GetThousandCommaText(maxExp))
                         : ToLocalizedString("max_level");
    // At the top level maxExp is 0 and must not divide, so the bar stands empty; 300 of 1200 fills
    // 0.25.
    _imgGauge->Value = maxExp > 0 ? static_cast<float>(exp) / static_cast<float>(maxExp) : 0;
}

void GuildExpGauge::PlayColorAnim() {
    constexpr double BlinkSeconds = 0.5;
    constexpr int Blinks = 3;
    KillColorAnim();
    Tween::Start(this)
        .Animate(1, 0, BlinkSeconds,
                 [this](double rest) {
                     const auto share = static_cast<float>(rest);
                     _imgGauge->Tint = {1, share, share, 1};
                 })
        .Loop(Blinks, eLoop::BackAndForth)
        .OnComplete([this] { _imgGauge->Tint = White; })
        .RealTime()
        .Id(ExpAnim);
}

void GuildExpGauge::KillColorAnim() {
    Tween::Kill(ExpAnim, this);
    // A blink cut short, as by OnDisable, would otherwise leave the bar reddish.
    _imgGauge->Tint = White;
}

}  // namespace game
