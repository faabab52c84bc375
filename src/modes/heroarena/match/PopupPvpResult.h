/*
 * Shows how a hero match ended, the player's side against the opponent's; Init takes the result as
 * an optional, so a caller may have none to give.
 */
#pragma once

#include "modes/arenas/ArenaParts.h"

namespace game {

class WingedHero;

class PopupPvpResult : public ArenaResultPopup {
public:
    DESCRIBE(PopupPvpResult, ArenaResultPopup);

    void Init(const std::optional<PvpResultData>& result, std::function<void()> onClose);

private:
    void ShowHeroes(bool hasWon);

    FIELD(Ref<WingedHero>, _myHero);
    FIELD(Ref<WingedHero>, _hisHero);
    FIELD(Ref<Text>, _txtMyName);
    FIELD(Ref<Text>, _txtHisName);
    FIELD(Ref<Text>, _txtMyDamage);
    FIELD(Ref<Text>, _txtHisDamage);
};

}  // namespace game
