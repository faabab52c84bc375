#pragma once

#include "shell/Screen.h"

namespace game {

class SkillInfo;
struct SkillSpecData;

// Lets the player choose the skill of which a voucher gives copies.
class PopupSkillSelectExchange : public Popup {
public:
    DESCRIBE(PopupSkillSelectExchange, Popup);

    void Init(std::string_view itemType, int copies);  // "skill_exchange_ss"

    // Takes the voucher away. It runs once, right after the grant, and is dropped at a close.
    std::function<void()> CallBackReward;

private:
    FIELD(Ref<SkillInfo>, _skillInfo);
    FIELD(Ref<CellReward>, _cellChosen);
    FIELD(std::vector<Ref<ItemList>>, _groups);  // by `eSkillType`
    HANDLER(OnClickCell, int group);
    HANDLER(OnClickExchange);

    void OnClosed() override { CallBackReward = nullptr; }

    const SkillSpecData* _chosen = nullptr;
    int _addCnt = 0;
};

}  // namespace game
