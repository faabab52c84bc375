#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/progress/QuestUserData.h"
#include "shop/quests/QuestBoard.h"

namespace game {

class PopupQuest : public Popup {
public:
    DESCRIBE(PopupQuest, Popup);

private:
    FIELD(Ref<QuestBoard>, _board);
    FIELD(Ref<CommonTab>, _tabs);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Countdown>, _txtEndTime);

    void OnEnable() override { _tabs->Select(static_cast<int>(_selectQuestType)); }

    HANDLER(OnClickTab, int id) {
        _selectQuestType = eQuestType{id};
        Refresh();
    }

    // Asking for an end resets the quests whose time is over.
    HANDLER(Refresh) {
        QuestUserData& quests = KxUserData::Mine().Quest();
        const DateTime dayEnd = quests.GetQuestDayEndTime(true);
        const DateTime weekEnd = quests.GetQuestWeekEndTime(true);
        _txtName->Key = "quest_title_" + std::string(ToName(_selectQuestType));
        _txtEndTime->Until(_selectQuestType == eQuestType::weekly ? weekEnd : dayEnd);
        _txtEndTime->GetGameObject().SetActive(_selectQuestType != eQuestType::repeat);
        KxNoti::Check(eNoti::CheckQuestNoti);
        _board->Show(_selectQuestType);
    }

    eQuestType _selectQuestType = eQuestType::daily;
};
COMPONENT(PopupQuest);

static void ShowBusyQuests(const char* tab) {
    using enum eQuestCondiType;
    for (const eQuestCondiType condition : {MonsterKill, Training, SummonEq, DungeonPlay}) {
        KxUserData::AddQuestValue(condition, condition == MonsterKill ? 99'999 : 20);
    }
    Showcase::Ready();
    Showcase::Open(ePopup::PopupQuest);
    Finger::Tap(tab);
}

static const bool areQuestsShown =
    Showcase::Add("PopupQuest/new") &&
    Showcase::Add("PopupQuest/daily", {.Day = 30},
                  [] {
                      ShowBusyQuests("tabDaily");
                      Finger::TapAll("btnClaim", 2);
                      Finger::Wait(KxUi::RewardSeconds);
                  }) &&
    Showcase::Add("PopupQuest/weekly", {.Day = 30}, [] { ShowBusyQuests("tabWeekly"); }) &&
    Showcase::Add("PopupQuest/repeat", {.Day = 365}, [] { ShowBusyQuests("tabRepeat"); }) &&
    Showcase::Measure("quests_open_ms", "PopupQuest") &&
    Showcase::Measure("quests_claim_all_ms", "PopupQuest/repeat",
                      [] { Finger::Tap("btnClaimAll"); });

static const bool hasQuestErrand =
    Errands::Add({.Name = "quests",
                  .Screen = ePopup::PopupQuest,
                  .Rest = 1,
                  .IsDue = [] { return KxNoti::IsShow("btn_quest"); },
                  .Do = [] { Finger::FollowDots([] { Finger::TapAll("btnClaimAll", 2); }); }});

}  // namespace game
