/*
 * Declares one leaf of the board, which Show draws at rest, the other public methods set in motion
 * or still, and a tap reports through OnTap.
 */
#pragma once

#include "events/leaves/LeafRules.h"

namespace game {

// One leaf, and what lies under it.
class CellMapleCard : public Component {
public:
    DESCRIBE(CellMapleCard);

    // The page waits for their sum, 0.485 seconds, before it goes on.
    static constexpr double FoldSeconds = 0.3, UnfoldSeconds = 0.185;

    void Show(const LeafBoard& board, int place);
    void ShowShakeTween(bool isOn);
    void OpenCard();
    void Rattle(double seconds);
    void FallIn(double delay);

    // Must be set before the first tap, as calling an empty std::function throws.
    std::function<void()> OnTap;

private:
    static constexpr TweenId Motion = "LeafMotion";

    FIELD(Ref<GameObject>, _tsRoot);
    FIELD(Ref<Image>, _imgBack);
    FIELD(Ref<GameObject>, _goReward);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<GameObject>, _goBoom);
    FIELD(Ref<Figure>, _ani);
    HANDLER(OnClickLeaf) { OnTap(); }

    // A leaf hidden in mid-motion would otherwise come back tilted or half folded.
    void OnDisable() override { Rest(); }
    Tween& Animate() { return Tween::Start(this).Id(Motion).RealTime(); }

    void Rest();
    void SetOpen(bool isOpen);

    bool _isClock = false;
    bool _isOpen = false;
};

}  // namespace game
