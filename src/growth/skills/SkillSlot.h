#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

class CellSkill;
struct SkillSpecData;

// One of the six places of a tab's equipped skills.
class SkillSlot : public Component {
public:
    DESCRIBE(SkillSlot);

    // A skill that comes into an empty slot makes it bounce.
    void Show(std::string_view skillType, int slotIdx, bool isPunch);
    void MarkIf(const SkillSpecData& chosen);

    static eButtonUnlockType LockOf(int slotIdx);

private:
    FIELD(Ref<CellSkill>, _cell);
    FIELD(Ref<GameObject>, _goEmpty);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<Text>, _txtLock);
};

void ShowSkillSlots(const std::vector<Ref<SkillSlot>>& slots, std::string_view skillType,
                    bool isPunch);

}  // namespace game
