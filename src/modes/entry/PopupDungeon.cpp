// The hub of all dungeons. Its tabs hold the timed dungeons, the transcend dungeon and the tower.

#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/dungeons/ScoreRun.h"
#include "modes/entry/DungeonPage.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/guide/GuidContent.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/kinds/Readouts.h"
#include "shell/kinds/Tabs.h"
#include "tables/modes/DungeonTables.h"

namespace game {

// Keeps the entry pages it has made, by the name of their template, and switches them off with
// itself, so a page is created once and shown again later.
class PopupDungeon : public Popup {
public:
    DESCRIBE(PopupDungeon, Popup);

    void OpenPage(const TemplateName& name) {
        // A name not seen before gets an empty entry here, which the next line fills with a page
        // made as a child of the hub.
        Ref<DungeonPage>& page = _goPopupList[name.Name];
        if (!page) page = &name.Create<DungeonPage>(&GetGameObject(), false);
        page->SetActiveCanvas(true);
        page->Opened();
    }

private:
    FIELD(Ref<CommonTab>, _tab);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        // Every opening starts at the first tab, whichever was on show at the last closing.
        _tab->Select(0);
    }

    void OnDisablePopup() override {
        Popup::OnDisablePopup();
        // Of the dots set at the end of this file, this covers those of the first tab. The paths
        // of the tower and the transcend dungeon lie outside it.
        KxNoti::ClearAll("tab_dungeon/tab_1");
        for (const auto& [name, page] : _goPopupList) page->SetActiveCanvas(false);
        // The ranking is opened from the crystal's page, so it must not stay behind when the hub
        // closes.
        shellState.ClosePopup(ePopup::PopupCrystalRank);
    }

    std::map<std::string, Ref<DungeonPage>> _goPopupList;
};
COMPONENT(PopupDungeon);

// The first tab, with the time to the next tickets.
class RootDailyDungeons : public Component {
public:
    DESCRIBE(RootDailyDungeons);

private:
    FIELD(Ref<Countdown>, _txtResetTimer);

    HANDLER(ResetTimer) { CountDown(false); }
    void OnEnable() override { CountDown(true); }

    void CountDown(bool refills) {
        _txtResetTimer->Until(KxUserData::Mine().Dungeon().GetDungeonResetTime(refills));
    }
};
COMPONENT(RootDailyDungeons);

// A dungeon in the hub's list.
class CellDungeon : public Component, public GuideStop {
public:
    DESCRIBE(CellDungeon);

    // The guide goes the same way as a tap, but only if this cell lies on its path and is
    // unlocked.
    void ShowWay(std::string_view guidePath) override {
        if (LiesOn(_guidePath, guidePath) && !_unlock->IsLocked()) OnClickDungeon();
    }

private:
    FIELD(eStageType, _stageType) = eStageType::None;
    FIELD(TemplateName, _entryPage);
    FIELD(std::string, _guidePath);
    FIELD(Ref<UiUnlockBtn>, _unlock);
    FIELD(Ref<Text>, _txtBest);

    HANDLER(OnClickDungeon) {
        // The hub is looked up among the parents, so the cell works only inside a PopupDungeon.
        GetGameObject().GetComponentInParent<PopupDungeon>()->OpenPage(_entryPage);
    }

    void OnEnable() override {
        // A record has two meanings. For gold and crystal it is a score, and the level comes from
        // the row that the score belongs to; elsewhere it is the level itself. A score whose row
        // has difficulty 12 and a plain record of 12 both read as level 12.
        const bool hasScore =
            _stageType == eStageType::DungeonGold || _stageType == eStageType::DungeonCrystal;
        const BigInt& record = GetDungeonRecord(_stageType);
        const DungeonRewardSpecData* level = KxSpecData::GetDungeonRewardData(_stageType, record);
        // A record without a row hides the cell, and the method leaves before the row is used.
        GetGameObject().SetActive(level != nullptr);
        if (!level) return;
        const int best = hasScore ? level->difficulty : record.ToInt();
        // Without a record the text stays empty, where it would otherwise speak of level 0.
        _txtBest->Value =
            record == 0 ? ""
                        : ToLocalizedStringFormat(
                              "label_value", ToLocalizedString("best_rec"),
                              "<color=yellow>" + ToLocalizedStringFormat("dungeon_level", best));
    }
};
COMPONENT(CellDungeon);

namespace {

void CheckDungeonNoti(int) {
    using enum eStageType;
    using Lock = eButtonUnlockType;
    constexpr std::tuple<Lock, eStageType, const char*> Dots[] = {
        {Lock::content_dungeon_crystal, DungeonCrystal,
         "tab_dungeon/tab_1/subtab_DungeonCrystal/enter"},
        {Lock::content_dungeon_gold, DungeonGold, "tab_dungeon/tab_1/subtab_DungeonGold/enter"},
        {Lock::content_dungeon_eq, DungeonEq, "tab_dungeon/tab_1/subtab_DungeonEq/enter"},
        {Lock::content_dungeon_tower, DungeonTower, "tab_dungeon/tab_3/subtab_DungeonTower/enter"},
        {Lock::content_dungeon_skill, DungeonSkill, "tab_dungeon/tab_1/subtab_DungeonSkill/enter"},
        {Lock::btn_transcendence_dungeon, DungeonTranscend,
         "tab_dungeon/tab2/tab_transcend_dungeon/btn_enter"}};
    for (const auto& [lock, dungeon, path] : Dots) {
        // The dot stands for advert tickets, not for ordinary ones. It is set to false as well, so
        // it goes out when the last advert is used.
        KxNoti::Set(path, !Utils::IsContentLock(lock) && KxUserData::GetAdsTicketCnt(dungeon) != 0);
    }
}

// Registered while the program's statics are set up. The currencies are the tickets of the
// dungeons in the table above, except for the tower, which takes none.
const bool hasDungeonDots = KxNoti::AddRule(
    eNoti::CheckDungeonNoti, &CheckDungeonNoti,
    {.Currencies = {eItemType::ticket_crystal, eItemType::ticket_gold, eItemType::ticket_eq,
                    eItemType::ticket_skill, eItemType::ticket_trans}});

}  // namespace
}  // namespace game
