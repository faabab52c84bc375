#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

class UIRedDot;
struct SkillSpecData;

// A skill of the hero, and what the player has of it.
class CellSkill : public ListCell<const SkillSpecData*> {
public:
    DESCRIBE(CellSkill);

    static ItemLook LookOf(const SkillSpecData& row, bool isRandom);

    // While it is set, cells mark the skills that this week's transcend dungeon bans.
    static inline bool IsShowTranscendDungeonBanSkill = false;
    static bool IsResting(const SkillSpecData& row);  // it bears that mark
    static void TellOfResting(engine::Text& line);    // in yellow if one must be swapped

    void Init(const SkillSpecData* row, bool isRandom = false);  // no row leaves its place empty
    void Show(const SkillSpecData* const& row) override { Init(row); }
    void RefreshUI();
    void RefreshEquip();
    void SetSelected(bool isSelected) override { _tile->SetSelected(isSelected); }
    const SkillSpecData* Row() const { return _skillSpecData; }

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(std::vector<Ref<UIRedDot>>, _redDots, eRule::Optional);  // new, level, dice, merge

    const SkillSpecData* _skillSpecData = nullptr;
    bool _isRandom = false;
};

}  // namespace game
