#pragma once

#include "shell/Screen.h"

namespace game {

struct EventDrawSpecData;

// A square of a dice or draw board: its reward, or what it does.
class CellEventGame : public Component {
public:
    DESCRIBE(CellEventGame);

    void Init(const EventDrawSpecData& row, bool isWon = false);
    void SetSelected(bool isSelected) { _goSelect->SetActive(isSelected); }
    void Lift(double seconds);  // takes the cover off, as a won square is shown without

private:
    FIELD(Ref<Group>, _front);
    FIELD(Ref<Image>, _imgBG);
    FIELD(Ref<GameObject>, _goReward);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<Text>, _txtMoveCnt, eRule::Optional);
    FIELD(Ref<GameObject>, _goRewarded, eRule::Optional);
    HANDLER(Explain);

    void PoseFront(float share);  // 0 at rest, 1 gone

    std::string _rewardType;
};

}  // namespace game
