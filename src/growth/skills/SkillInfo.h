#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/widgets/ScrollArea.h"

namespace game {

class CellSkill;

struct SkillSpecData;

// All that there is to know of one skill: level, effect, cooldown and runes.
class SkillInfo : public Component {
public:
    DESCRIBE(SkillInfo);

    static int GetRuneSlotMaxCnt(int skillLevel);

    void Init(const SkillSpecData& row);
    void RefreshUI();
    GameObject& Icon() const;

private:
    FIELD(Ref<CellSkill>, _cellSkill);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtType);
    FIELD(Ref<Text>, _txtCoolTime);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtSkillRuneTitle);
    FIELD(std::vector<Ref<Text>>, _skillRuneText);
    FIELD(std::vector<Ref<GameObject>>, _goRuneLocks);
    FIELD(std::vector<Ref<Text>>, _txtRuneLocks);
    FIELD(Ref<GameObject>, _btnSkillMerge);
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<GameObject>, _goScrollArrow);
    HANDLER(OnClickScrollArrow) { ScrollTo(0, 0.15); }
    HANDLER(OnScrolled);
    HANDLER(OnclickOpenSkillMergePopup);

    void RefreshSkillRune();
    void ScrollTo(float position, double seconds);

    const SkillSpecData* _skillSpecData = nullptr;
};

}  // namespace game
