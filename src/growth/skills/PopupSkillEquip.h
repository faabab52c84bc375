#pragma once

#include "shell/Popup.h"

namespace engine {
class Text;
}

namespace game {

class CellSkill;
class SkillSlot;
struct SkillSpecData;

// Asks which slot a skill is to take when none is free.
class PopupSkillEquip : public Popup {
public:
    DESCRIBE(PopupSkillEquip, Popup);

    void Init(const SkillSpecData& skill);

private:
    FIELD(std::vector<Ref<SkillSlot>>, _slotCells);
    FIELD(Ref<CellSkill>, _curCell);
    FIELD(Ref<engine::Text>, _txtTitle);
    HANDLER(OnClickSlot, int slotIdx);

    const SkillSpecData* _specSkill = nullptr;
};

}  // namespace game
