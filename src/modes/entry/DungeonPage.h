#pragma once

#include "core/enums/StageType.h"
#include "shell/Screen.h"
#include "shell/kinds/ItemList.h"

namespace game {

struct DungeonRewardSpecData;

// The entry page of a timed dungeon, which opens above the hub.
class DungeonPage : public Popup {
public:
    DESCRIBE(DungeonPage, Popup);

    FIELD(eStageType, _stageType) = eStageType::None;

protected:
    virtual void RefreshUI() {}
    virtual void PrepareRun() {}
    virtual void ClearStage() {}  // pays a win without a run

    void OnEnable() override { RefreshUI(); }

    FIELD(Ref<ItemList>, _cellRewards);

private:
    HANDLER(OnClickEnter);
    HANDLER(OnClickClear);
};

// The power and the accuracy that a level asks for, in red where the hero has less.
class LevelNeeds : public Component {
public:
    DESCRIBE(LevelNeeds);

    static bool AreMet(const DungeonRewardSpecData& level);
    void Show(const DungeonRewardSpecData& level);

private:
    FIELD(Ref<Text>, _txtNeedPower);
    FIELD(Ref<Text>, _txtNeedHit);
};

void EnterDungeon(eStageType dungeon);  // and closes all popups

}  // namespace game
