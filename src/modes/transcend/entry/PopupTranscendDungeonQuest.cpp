/*
 * Shows the transcend quests on a shared board with a countdown to the weekly reset, and redraws
 * both when the reset passes while the popup is enabled. Requests to save are only noted, and
 * carried out when the popup is hidden.
 */
#include "core/clock/GameDay.h"
#include "shop/quests/QuestBoard.h"

namespace game {

// The week's rewards for waves that were reached.
class PopupTranscendDungeonQuest : public Popup {
public:
    DESCRIBE(PopupTranscendDungeonQuest, Popup);

private:
    FIELD(Ref<QuestBoard>, _board);
    FIELD(Ref<Countdown>, _txtResetTimer);

    HANDLER(RequestSaveServerData) { _isSaveServerData = true; }

    void OnEnable() override {
        KxEventHandler::CallWeek5HourdPass.Add(this, &PopupTranscendDungeonQuest::RefreshUI,
                                               eSpan::Enabled);
        RefreshUI();
    }

    void RefreshUI() {
        _board->Show(eQuestType::dungeon_transcend);
        _txtResetTimer->Until(Utils::GetNext5HourWeek());
    }

    void OnHidden() override {
        // The exchange clears the flag as it reads it, so many requests lead to one save and the
        // next opening starts without any.
        if (std::exchange(_isSaveServerData, false)) KxUserData::SaveServerData();
    }

    bool _isSaveServerData = false;
};
COMPONENT(PopupTranscendDungeonQuest);

}  // namespace game
