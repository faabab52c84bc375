#include "growth/skills/SkillMerge.h"

#include "core/rules/PlayRules.h"
#include "game/dev/Showcase.h"
#include "growth/skills/SkillActions.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellSkill.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

constexpr int LastLevelWithMergeDot = 44;

RewardData RewardOf(const SkillSpecData& row, int count) {
    RewardData reward;
    reward._eItemType = eItemType::skill;
    reward._id = row.rNo;
    reward._cnt = count;
    reward._skillSpecData = &row;
    return reward;
}

std::string_view MergeSkill::Obstacle() const {
    const bool isPossible =
        _count > 0 && !Prices().empty() && KxUserData::CansssSkillMerge(_row, _count);
    return isPossible ? "" : "popup_skill_merge_production_failed";
}

std::vector<Price> MergeSkill::Prices() const {
    return KxUserData::GetsssSkillRecipe(_row, _count);
}

std::vector<Need> MergeSkill::Needs() const {
    std::vector<Need> needs = Need::Of(Prices());
    for (Need& need : needs) {
        if (!KxUserData::CanServeInMerge(need.Cost))
            need.Hindrance = "Lv." + ToText(KxUserData::SssMergeLevel);
    }
    return needs;
}

void MergeSkill::Do() { Give(RewardOf(_row, _count)); }

static void CheckSkillMergeDots(int) {
    if (Utils::IsContentLock(eButtonUnlockType::btn_skill_merge)) return;
    for (const SkillSpecData* row : KxSpecData::GetSkills("sss")) {
        KxNoti::Set(
            Format("tab_skill/subtab_{0}/cell_merge{1}", row->weapon_type, row->rNo),
            GetSkillLevel(*row) <= LastLevelWithMergeDot && MergeSkill(*row, 1).IsAllowed());
    }
}

static const bool hasSkillMergeRule =
    KxNoti::AddRule(eNoti::ChecksssSkillMergeNoti, &CheckSkillMergeDots,
                    {.Currencies = {eItemType::skill, eItemType::sss_skill_merge_mat}});

class PopupSkillMerge : public Popup {
public:
    DESCRIBE(PopupSkillMerge, Popup);

    void Init(const SkillSpecData& row) {
        _row = &row;
        _txtName->Key = "skill_name_" + ToText(row.rNo);
        _count->SetValue(1);
        RefreshUI();
    }

private:
    FIELD(Ref<CellSkill>, _haveCellSkill);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<ItemList>, _needs);
    FIELD(Ref<Stepper>, _count);
    FIELD(Ref<Button>, _btnMerge);
    FIELD(Ref<GameObject>, _goReddot);

    HANDLER(RefreshUI) {
        _count->SetRange(1, std::max(KxUserData::GetsssSkillMaxMergeCount(*_row), 1));
        const MergeSkill merge(*_row, _count->Value());
        _haveCellSkill->Init(_row);
        _needs->Show(merge.Needs());
        _btnMerge->LooksEnabled = merge.IsAllowed();
        _goReddot->SetActive(merge.IsAllowed());
    }

    HANDLER(OnclickMerge) {
        if (!KxUi::Try(MergeSkill(*_row, _count->Value()), 2)) return;
        RefreshUI();
        GameObject* result = &_haveCellSkill->GetGameObject();
        Celebrate({.Sparks = result, .Flash = result, .Pop = result, .Sound = "merge"});
    }

    const SkillSpecData* _row = nullptr;
};
COMPONENT(PopupSkillMerge);

void OpenSkillMerge(const SkillSpecData& row) { KxUi::Open<PopupSkillMerge>(row); }

void GiveAllFor(const MergeSkill& merge) {
    for (const Price& price : merge.Prices()) {
        if (Wallet::Receive(price.Kind, price.Amount, "", false)) continue;
        KxUserData::AddSkill(price.Id, 1 + static_cast<int>(price.Amount));
        KxUserData::Mine().GetSkill(price.Id)._level = KxUserData::SssMergeLevel;
    }
}

static void ShowSssSkill() {
    GiveAllFor({*KxSpecData::GetSkill(38), 5});
    KxNoti::Check(eNoti::ChecksssSkillMergeNoti);
    Showcase::Open(ePopup::PopupSkill);
    Finger::Tap("tab_dagger");
    Finger::Tap(
        Finger::Find<CellSkill>([](auto& it) { return it.Index() >= 0 && it.Row()->rNo == 38; }));
}

static const bool isSkillMergeShown =
    Showcase::Add("PopupSkill/sss", {.Day = 30}, &ShowSssSkill) &&
    Showcase::Add("PopupSkillMerge/new", [] { OpenSkillMerge(*KxSpecData::GetSkill(37)); }) &&
    Showcase::Add("PopupSkillMerge/ready", {.Day = 30}, [] {
        ShowSssSkill();
        Finger::Tap("_btnSkillMerge");
    });

}  // namespace game
