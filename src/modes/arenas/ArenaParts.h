#pragma once

#include "modes/arenas/Arena.h"
#include "shell/Screen.h"

// What the screens of both arenas are made of. Their kinds stand in Arenas.ui.
namespace game {

// `tier-panel`
class TierPanel : public Component {
public:
    DESCRIBE(TierPanel);

    void Refresh(int tier);

private:
    FIELD(Ref<Image>, _imgTierIcon);
    FIELD(Ref<Image>, _imgTierNum);
};

// An item that the player may switch on for his matches, in a list with `cell=CellArenaItem`.
struct ArenaItem {
    eStageType Mode;
    int Index;

    static std::vector<ArenaItem> AllOf(eStageType mode);
};

// Writes the gems that the items cost, and the ticket or else the adverts that are left for one.
void ShowArenaCosts(Arena arena, Text& txtGem, Text& txtTicket);

// On an `arena-result`.
class ArenaResultPopup : public Popup {
public:
    DESCRIBE(ArenaResultPopup, Popup);

    void OnClosed() override;

protected:
    // Shows what `Arena::Settle` answered; without that it tells of the error and closes. The
    // callback runs once, however it closes.
    void ShowResult(Arena arena, const std::optional<PvpResultData>& result, int tierBefore,
                    std::function<void()> onClose);

private:
    FIELD(Ref<GameObject>, _goWin);
    FIELD(Ref<GameObject>, _goLose);
    FIELD(Ref<GameObject>, _goTierUp);
    FIELD(Ref<Image>, _imgGradient);
    FIELD(Ref<TierPanel>, _tierPanel);
    FIELD(Ref<Text>, _txtTier);
    FIELD(Ref<Text>, _txtPvpScore);
    FIELD(Ref<Text>, _txtPvpExchange);

    std::function<void()> _callbackClose;
};

// `arena-history-row`. A class derived from it may say more than the opponent's name.
class CellArenaResult : public ListCell<PvpResultData> {
public:
    DESCRIBE(CellArenaResult);

    void Show(const PvpResultData& result) override;

protected:
    FIELD(Ref<Text>, _txtDesc);

private:
    FIELD(Ref<Image>, _imgResult);
    FIELD(Ref<Text>, _txtResult);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtScore);
    FIELD(Ref<Text>, _txtExchange);
};

}  // namespace game
