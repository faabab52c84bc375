#include "game/looks/Transitioner.h"

#include "engine/draw/Screen.h"
#include "engine/ui/layout/Rect.h"
#include "engine/ui/widgets/Group.h"

namespace game {

COMPONENT(Transitioner);

void Transitioner::Reveal() {
    Tween& tween = Tween::Start(this).RealTime().Delay(_delay);
    tween.To(_cg, &Group::Alpha, 0, _seconds, _curtains.empty() ? eEase::Linear : eEase::OutQuad);
    for (const Ref<GameObject>& curtain : _curtains) {
        Rect* box = curtain->GetComponent<Rect>();
        const Vector2 way{std::copysign(Screen::Units().X * 1.2F, box->At->X), 0};
        tween.Join().To(box, &Rect::At, *box->At + way, _seconds, eEase::Linear);
    }
    tween.OnComplete([this] { GetGameObject().Destroy(); });
}

}  // namespace game
