/*
 * Renumbers the lifted canvases so that one of them, with those inside it, comes in front of the
 * others.
 */
#include "shell/frames/OnTop.h"

#include <algorithm>

#include "Prelude.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/layout/Canvas.h"

namespace game {

void PutOnTop(Canvas& canvas) {
    // The canvas leads its own group, so what it contains lands above it.
    std::vector<Canvas*> below, own{&canvas};
    for (Canvas* layer : Canvas::Layers()) {  // from back to front
        if (layer == &canvas || layer->Order < LowestLifted || layer->Order > HighestLifted)
            continue;
        const bool isOwn = Reach::IsInside(layer->GetGameObject(), canvas.GetGameObject());
        (isOwn ? own : below).push_back(layer);
    }
    int order = LowestLifted;
    for (const auto& layers : {below, own}) {
        // Two others at 30 and 34 become 30 and 31, and the canvas gets 32. Beyond ten layers the
        // rest share 39.
        for (Canvas* layer : layers) layer->Order = std::min(order++, HighestLifted);
    }
}

class OnTop : public Component {
public:
    DESCRIBE(OnTop);

private:
    Canvas& Own() const { return *GetGameObject().GetComponent<Canvas>(); }

    // Read before PutOnTop can change it.
    void OnCreate() override { _hasOwnOrder = Own().Order != 0; }
    void OnEnable() override {
        if (!_hasOwnOrder) PutOnTop(Own());
    }

    bool _hasOwnOrder = false;
};

COMPONENT(OnTop);

}  // namespace game
