#include "shop/quests/QuestBoard.h"

#include "shop/quests/QuestClaim.h"

namespace game {

COMPONENT(QuestBoard);

// An advert never slides under the finger that has just claimed the top row.
static int PlaceInList(const ClaimItem& item) {
    constexpr eClaim Order[] = {eClaim::Ready, eClaim::Locked, eClaim::Advert, eClaim::Taken};
    return static_cast<int>(std::ranges::find(Order, item.Offer->State()) - Order);
}

void QuestBoard::Show(eQuestType type) {
    _type = type;
    Refresh();
    _list->ScrollTo(0);
}

void QuestBoard::OnEnable() {
    for (Event<>* change : {&KxEventHandler::CallQuestRefresh, &KxEventHandler::CallDayPass,
                            &KxEventHandler::CallWeek5HourdPass}) {
        change->Add(
            this, [this] { _isStale = true; }, eSpan::Enabled);
    }
}

void QuestBoard::OnLateUpdate() {
    if (_isStale && _type) Refresh();
}

void QuestBoard::Refresh() {
    _isStale = false;
    Claims milestones;
    std::vector<ClaimItem> tasks;
    for (const QuestSpecData* row : KxSpecData::GetQuests(*_type)) {
        const auto quest = std::make_shared<QuestClaim>(*row);
        quest->RefreshDot();
        quest->IsMilestone() ? milestones.push_back(quest)
                             : tasks.push_back({quest, quest->Text()});
    }
    std::ranges::stable_sort(tasks, {}, &PlaceInList);
    _milestones->GetGameObject().SetActive(!milestones.empty());
    _milestones->Show(milestones);
    _list->Show(std::move(tasks));
    _btnAllRec->LooksEnabled = AllThatIsReady().IsAllowed();
}

// Chosen beforehand: a milestone that these tasks reach is a gift for the next tap.
ClaimAll QuestBoard::AllThatIsReady() const {
    Claims ready;
    for (const bool areMilestones : {false, true}) {
        for (const QuestSpecData* row : KxSpecData::GetQuests(*_type)) {
            const QuestClaim quest(*row);
            if (quest.IsMilestone() == areMilestones && quest.IsAllowed()) {
                ready.push_back(std::make_shared<QuestClaim>(*row));
            }
        }
    }
    return ClaimAll(std::move(ready), QuestClaim::LogTagOfAll(*_type));
}

void QuestBoard::OnClickAllRec() {
    if (!_type || !KxUi::Try(AllThatIsReady())) return;
    Celebrate({.Sparks = &_btnAllRec->GetGameObject(), .Sound = ""});
    Refresh();
    ClaimedAll();
}

}  // namespace game
