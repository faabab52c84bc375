/*
 * Holds the levels of the transcend buffs, the popup that raises them and the red dots that point
 * to an affordable step. A tap builds an UpgradeTranscendBuff for the cell's line and hands it to
 * KxUi::Try. Raising the level fires the currency event, on which the popup's list and the entry
 * page redraw themselves. Levels are read from the user data each time, so the short-lived action
 * objects hold only their line.
 */
#include "modes/transcend/entry/TranscendBuffs.h"

#include "core/rules/PlayRules.h"
#include "modes/transcend/TranscendRecord.h"
#include "playerdata/modes/TranscendDungeonUserData.h"
#include "shell/Screen.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/modes/TranscendTables.h"

namespace game {

// The rule that sets a dot and the cell that shows it must build the same path, so both take it
// from here.
static std::string BuffDotPath(int line) {
    return "tab_dungeon/tab2/tab_transcend_dungeon/btn_upgrade/" + ToText(line);
}

static void CheckTranscendBuffDots(int) {
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_transcendence_dungeon);
    // Every line is written, also with false, so dots go out when the content is locked or the
    // material has been spent.
    for (int line = 0; line < UpgradeTranscendBuff::Lines; ++line)
        KxNoti::Set(BuffDotPath(line), isOpen && UpgradeTranscendBuff(line).IsAllowed());
}

static const bool hasTranscendBuffDots =
    KxNoti::AddRule(eNoti::CheckTranscendDungeonUpgradeNoti, &CheckTranscendBuffDots,
                    {.Currencies = {eItemType::trans_upgrade_mat}});

int UpgradeTranscendBuff::Level() const {
    const TranscendBuffUserData* buff = KxUserData::Mine().Transcend()._buffLevelList.Find(_line);
    // Reading adds no entry to the user data; a line that was never raised simply counts as level
    // 0.
    return buff ? buff->_level : 0;
}

TranscendDungeonBuff UpgradeTranscendBuff::Now() const {
    return KxSpecData::GetBuffInfo(_line, Level());
}

// The level is a parameter so that a cell can also show the value of the step ahead.
std::string UpgradeTranscendBuff::ValueText(int level) const {
    const double value = KxSpecData::GetBuffInfo(_line, level).Value0;
    return _line == FactorLine ? MonsterAttackText(value) : Utils::GetNumberByKMBT(value);
}

void UpgradeTranscendBuff::Do() {
    // Only the level changes here; the cost is declared in Prices. The event must come after the
    // change, or listeners would draw the old level.
    ++KxUserData::Mine().Transcend().GetBuffInfo(_line)._level;
    KxEventHandler::CallRefreshTranscendCurrency();
}

class CellTranscendBuff : public ListCell<int> {
public:
    DESCRIBE(CellTranscendBuff);

    void Show(const int& line) override {
        const UpgradeTranscendBuff step(line);
        const double next = KxSpecData::GetBuffInfo(line, step.Level() + 1).Value0;
        const auto key = [=](const std::string& part) {
            return "popup_transcend_upgrade_option_" + part + "_" + ToText(line);
        };
        _imgIcon->Sprite = _sprIcons[line];
        _txtTitle->Value =
            ToLocalizedStringFormat(key("title"), step.Level(), KxSpecData::GetBuffMaxLevel(line));
        std::string desc = ToLocalizedStringFormat(key("desc"), step.ValueText(step.Level()));
        // The part about the next level is added only if that level has a value above 0, so the
        // last level shows just its current effect.
        if (next > 0) {
            desc += ToLocalizedStringFormat(line == UpgradeTranscendBuff::FactorLine
                                                ? "popup_transcend_upgrade_option_mul_desc"
                                                : "popup_transcend_upgrade_option_add_desc",
                                            step.ValueText(step.Level() + 1));
        }
        _txtDesc->Value = desc;
        // The button and the mark for the full level take turns. IsFull reads a price of 0 as the
        // end of the line.
        _btnUpgrade->GetGameObject().SetActive(!step.IsFull());
        _goMax->SetActive(step.IsFull());
        _btnUpgrade->Show(step);
        _redDot->SetPath(BuffDotPath(line));
    }

private:
    FIELD(std::vector<std::string>, _sprIcons);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<PriceButton>, _btnUpgrade);
    FIELD(Ref<GameObject>, _goMax);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnclickLevelUp) {
        // The position in the list serves as the buff line, and a refused upgrade ends here
        // without the effects.
        if (!KxUi::Try(UpgradeTranscendBuff(Index()))) return;
        Celebrate({.Sparks = &_btnUpgrade->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Pop = &_imgIcon->GetGameObject()});
    }
};
COMPONENT(CellTranscendBuff);

class PopupTranscendDungeonUpgrade : public Popup {
public:
    DESCRIBE(PopupTranscendDungeonUpgrade, Popup);

private:
    FIELD(Ref<ItemList>, _list);

    void OnEnable() override {
        // The handlers belong to the list and not to the popup, so they last while the list is
        // enabled.
        KxEventHandler::CallRefreshTranscendCurrency.Add(&*_list, &ItemList::Redraw,
                                                         eSpan::Enabled);
        KxEventHandler::CallWeek5HourdPass.Add(&*_list, &ItemList::Redraw, eSpan::Enabled);
        // Each number must equal its position, because OnclickLevelUp takes the line from Index().
        // The entries must also match UpgradeTranscendBuff::Lines.
        _list->Show(std::vector{0, 1, 2});
    }
};
COMPONENT(PopupTranscendDungeonUpgrade);

}  // namespace game
