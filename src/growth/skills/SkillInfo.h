#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/widgets/ScrollArea.h"

namespace game {

class CellSkill;
class ItemList;
class ItemTile;
class ProgressBar;
class UIRedDot;

struct SkillSpecData;

// Our hero, dressed for the weapon of a skill: "dagger", "bow", or "passive" for the one in hand.
std::string HeroModelFor(std::string_view weaponType);

// All that there is to know of one skill: level, effect and cooldown. Its template adds `runes=1`,
// `merge=1` and `preview=1`.
class SkillInfo : public Component {
public:
    DESCRIBE(SkillInfo);

    void Init(const SkillSpecData& row);
    void RefreshUI();
    void SetAddCnt(int copies);  // shows what so many more would make of it; needs `preview`
    GameObject& Icon() const;

private:
    FIELD(Ref<CellSkill>, _cellSkill);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtType);
    FIELD(Ref<Text>, _txtCoolTime);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<ItemTile>, _cellTile);
    FIELD(Ref<ItemList>, _runeLines, eRule::Optional);
    FIELD(Ref<Text>, _txtSkillRuneTitle, eRule::Optional);
    FIELD(Ref<GameObject>, _btnSkillMerge, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotMerge, eRule::Optional);
    FIELD(Ref<GameObject>, _skillStuffInfo, eRule::Optional);
    FIELD(Ref<ItemList>, _needs, eRule::Optional);
    FIELD(Ref<ProgressBar>, _copiesLeft, eRule::Optional);
    FIELD(Ref<Text>, _txtNextRuneCnt, eRule::Optional);
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<GameObject>, _goScrollArrow);
    HANDLER(OnClickScrollArrow) { ScrollTo(0, 0.15); }
    HANDLER(OnClickSkillRuneSetInfo);
    HANDLER(OnclickOpenSkillMergePopup);

    void OnLateUpdate() override;
    void RefreshMerge();
    void RefreshSkillRune();
    void ScrollTo(float position, double seconds);

    const SkillSpecData* _skillSpecData = nullptr;
};

}  // namespace game
