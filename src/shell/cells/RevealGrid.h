#pragma once

#include "engine/ui/widgets/ScrollArea.h"
#include "shell/cells/CellReward.h"

namespace game {

class CellFind;

// `reveal-grid`: shows in turn what a draw has brought, under beams that come from the best of it.
// A few things stand large, in rows of two and three; very many scroll.
class RevealGrid : public Component {
public:
    DESCRIBE(RevealGrid);
    struct Find {
        RewardData Reward;
        bool IsNew = false;
    };

    // `Slow` brings each in a capsule, and keeps the rare ones shut for a while. It answers how
    // long it takes until the last one has popped in.
    double Show(std::vector<Find> finds, eReveal reveal);

private:
    FIELD(Ref<ScrollArea>, _scrollRect);
    FIELD(Ref<Rect>, _rtContent);
    FIELD(Ref<Group>, _beams);
    FIELD(Ref<Group>, _flash);
    FIELD(TemplateName, _cell);

    void OnDisable() override { Tween::Kill("", this); }
    void PlanPlaces();
    void PopIn(int index, eReveal reveal);
    void Shine(bool isAwaited);

    std::vector<Find> _finds;
    std::vector<Vector2> _places;
    std::vector<Ref<CellFind>> _cellList;
    float _cellSize = 0;
    int _best = 0;
};

}  // namespace game
