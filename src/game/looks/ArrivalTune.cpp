#include "Prelude.h"
#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "engine/sound/Sound.h"
#include "tables/modes/StageTables.h"

namespace game {

// Greets the hero in another region than that of his last stage.
class ArrivalTune : public Component {
public:
    DESCRIBE(ArrivalTune);

private:
    static constexpr int Nowhere = -1;
    static constexpr double SecondsOfFade = 0.6;

    void OnCreate() override { KxEventHandler::CallStageChange.Add(this, &ArrivalTune::Follow); }

    void Follow(eStageType type) {
        const StageSpecData* stage = type == eStageType::Stage ? KxSpecData::GetStage() : nullptr;
        if (!stage) return;
        const int last = std::exchange(_region, stage->bg_idx);
        if (last == Nowhere || last == _region) return;
        Tween::After(SecondsOfFade, this, [] { Sound::Play("arrival"); });
    }

    int _region = Nowhere;
};

COMPONENT(ArrivalTune);

}  // namespace game
