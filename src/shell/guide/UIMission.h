#pragma once

#include <optional>
#include <string>

#include "Prelude.h"
#include "core/rewards/RewardData.h"
#include "engine/object/Manager.h"

namespace engine {
class Gauge;
class Text;
}  // namespace engine

namespace game {

class CellReward;
struct GuideMissionSpecData;

// The bar of the guide mission: what to do next, how far it has come and what it pays.
class UIMission : public Manager<UIMission> {
public:
    DESCRIBE(UIMission);

    void SetMission();  // takes up the mission that the player's record names
    const GuideMissionSpecData* GetMission() const { return _missionSpecData; }  // null after all
    bool IsComplete() const;

    // The way to the control that the mission needs; forgotten after a while.
    void SetGuidPath(std::string path);
    void ClearGuidPath();
    const std::string& GetGuidPath() const { return _guidPath; }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtProgress);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Gauge>, _rtGauge);
    FIELD(Ref<GameObject>, _goClearBtn);

    HANDLER(OnClickGuid);  // shows the way, or claims what is complete

    void OnPublished() override;
    void OnStart() override;
    void ShowTexts();
    void RefreshUI();
    void ShowClaim(bool isComplete);
    void ShowWay();
    Routine ShowWayAfterWords();
    void ClearMission();

    const GuideMissionSpecData* _missionSpecData = nullptr;
    std::optional<RewardData> _reward;
    std::string _guidPath;
    int _shownCount = -1;
};

}  // namespace game
