/*
 * Offers the skills of one grade in groups by type and grants copies of the chosen one. `Init`
 * fills the groups and selects a first skill, `OnClickCell` moves the choice, and
 * `OnClickExchange` grants the copies, runs the callback and closes.
 */
#include "growth/skills/PopupSkillSelectExchange.h"

#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/skills/SkillInfo.h"
#include "growth/skills/SkillMerge.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(PopupSkillSelectExchange);

void PopupSkillSelectExchange::Init(std::string_view itemType, int copies) {
    // Takes what follows the last underscore: "skill_exchange_ss" gives "ss".
    const std::string_view grade = itemType.substr(itemType.rfind('_') + 1);
    _addCnt = copies;
    _chosen = nullptr;
    for (int group = 0; group < std::ssize(_groups); ++group) {
        std::vector<const SkillSpecData*> skills = KxSpecData::GetSkills(grade);
        std::erase_if(skills,
                      [&](auto* it) { return it->weapon_type != ToName(eSkillType{group}); });
        _groups[group]->GetGameObject().Parent()->SetActive(!skills.empty());
        _groups[group]->Show(skills);
        // Only the first group with skills gets a mark. It must be set before `OnClickCell`, which
        // reads the selected index.
        _groups[group]->Select(_chosen ? ItemList::None : 0);
        if (!_chosen && !skills.empty()) OnClickCell(group);
    }
    if (!_chosen) ClosePopup();
}

void PopupSkillSelectExchange::OnClickCell(int group) {
    const ItemList& list = *_groups.at(group);
    _chosen = list.Items<const SkillSpecData*>().at(list.SelectedIndex());
    // Each group keeps its own selection, so the others are cleared to leave one skill marked
    // overall.
    for (const Ref<ItemList>& other : _groups) {
        if (other.Get() != &list) other->Select(ItemList::None);
    }
    _cellChosen->Init(RewardOf(*_chosen, _addCnt));
    _skillInfo->Init(*_chosen);
    _skillInfo->SetAddCnt(_addCnt);
}

void PopupSkillSelectExchange::OnClickExchange() {
    // Once the popup is closing, a further tap must not grant the copies twice.
    if (!_chosen || !IsActive()) return;
    const std::vector<RewardData> given = Grant({RewardOf(*_chosen, _addCnt)});
    // Has to run before `ClosePopup`, since closing drops the callback. It is emptied before the
    // call, so it can't run again.
    if (const auto takeVoucher = std::exchange(CallBackReward, nullptr)) takeVoucher();
    ClosePopup();
    KxUi::ShowRewards(given, 3.5);
}

static const bool isSkillExchangeShown =
    Errands::Answer(ePopup::PopupSkillSelectExchange, [] { Finger::Tap("btnExchange"); }) &&
    Showcase::Add("PopupSkillSelectExchange/new",
                  [] { KxUi::Open<PopupSkillSelectExchange>("skill_exchange_b", 40); }) &&
    Showcase::Add("PopupSkillSelectExchange/day120", {.Day = 120},
                  [] { KxUi::Open<PopupSkillSelectExchange>("skill_exchange_ss", 3); });

}  // namespace game
