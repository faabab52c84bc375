#include "growth/skills/SkillSlot.h"

#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "growth/skills/SkillActions.h"
#include "shell/cells/CellSkill.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

COMPONENT(SkillSlot);

eButtonUnlockType SkillSlot::LockOf(int slotIdx) {
    return eButtonUnlockType{static_cast<int>(eButtonUnlockType::slot_skill_1) + slotIdx};
}

void SkillSlot::Show(std::string_view skillType, int slotIdx, bool isPunch) {
    const SkillSpecData* skill = GetSkillInSlot(skillType, slotIdx);
    if (isPunch && skill && !_cell->Row()) {
        const GameObject* cell = &_cell->GetGameObject();
        Tween::Start(this)
            .To(cell, &Transform::Scale, {1.25F, 1.25F, 1}, 0.2)
            .To(cell, &Transform::Scale, {0.85F, 0.85F, 1}, 0.2)
            .To(cell, &Transform::Scale, {1, 1, 1}, 0.1)
            .RealTime();
    }
    _cell->Init(skill);

    const eButtonUnlockType lock = LockOf(slotIdx);
    const bool isLocked = Utils::IsContentLock(lock);
    _goEmpty->SetActive(!skill && !isLocked);
    _goLock->SetActive(!skill && isLocked);
    const ContentsUnlockSpecData* row = KxSpecData::GetContentsUnlock(lock);
    const bool opensByLevel = row && row->unlock_codition == eButtonUnlockCondition::hero_level;
    _txtLock->Value = opensByLevel ? "Lv." + ToText(row->unlock_codition_cnt) : "";
}

void SkillSlot::MarkIf(const SkillSpecData& chosen) {
    _goSelect->SetActive(_cell->Row() == &chosen);
}

void ShowSkillSlots(const std::vector<Ref<SkillSlot>>& slots, std::string_view skillType,
                    bool isPunch) {
    for (int i = 0; i < std::ssize(slots); ++i) slots[i]->Show(skillType, i, isPunch);
}

}  // namespace game
