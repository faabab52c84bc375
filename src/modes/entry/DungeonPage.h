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

// The power and the accuracy that a level asks for, with a tick where the hero has them.
class LevelNeeds : public Component {
public:
    DESCRIBE(LevelNeeds);

    static bool AreMet(const DungeonRewardSpecData& level);
    void Show(const DungeonRewardSpecData& level);

private:
    FIELD(std::vector<Ref<Text>>, _txtNeeds);
    FIELD(std::vector<Ref<GameObject>>, _goTicks);

    void ShowLine(int line, const char* key, bool isMet, const std::string& need);
};

void EnterDungeon(eStageType dungeon);  // and closes all popups

}  // namespace game
