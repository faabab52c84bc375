#pragma once

#include "core/enums/ShopEnums.h"
#include "shell/Screen.h"

namespace game {

// `quest-board`: the milestones, the rows and the button for all, of one type of quests. It follows
// their progress and their resets by itself.
class QuestBoard : public Component {
public:
    DESCRIBE(QuestBoard);

    void Show(eQuestType type);

private:
    FIELD(Event<>, ClaimedAll);
    FIELD(Ref<Milestones>, _milestones);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<Button>, _btnAllRec);
    HANDLER(Refresh);
    HANDLER(OnClickAllRec);

    void OnEnable() override;
    void OnLateUpdate() override;
    ClaimAll AllThatIsReady() const;

    std::optional<eQuestType> _type;
    bool _isStale = false;
};

}  // namespace game
