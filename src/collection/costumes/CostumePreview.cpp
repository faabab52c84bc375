#include "collection/costumes/CostumePreview.h"

#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(CostumePreview);

constexpr TweenId NextClip = "NextClip";

void CostumePreview::Show(int costumeId) {
    if (const auto data = KxRes::GetUICostumeData(costumeId))
        Play(*data, costumeId >= CostumeSpecData::FirstBowId);
}

void CostumePreview::Play(UICostumeData data, bool isBow) {
    Tween::Kill(NextClip, this);
    _anim->ModelName = data.Figure;
    _animOrder = data.ClipOrder;
    _curAnimIdx = 0;
    if (!_anim->Has("transform")) return PlayNext();
    _fx->ModelName = isBow ? "FeatherPuff_dark" : "FeatherPuff";
    _fx->GetGameObject().SetActive(true);
    _fx->Play();
    PlayClip("transform");
}

// A run of half a second is over before it is seen, so what loops goes on for a while.
void CostumePreview::PlayClip(std::string_view clip) {
    const int rounds = clip == "run" ? 3 : 1;
    _anim->Play(clip);
    Tween::After(rounds * _anim->LengthOf(clip), this, [this] { PlayNext(); })
        .RealTime()
        .Id(NextClip);
}

// One turn without a clip that the figure has ends the show.
void CostumePreview::PlayNext() {
    for (std::size_t tries = 0; tries < _animOrder.size(); ++tries) {
        const std::string_view clip = _animOrder[_curAnimIdx++ % _animOrder.size()];
        if (_anim->Has(clip)) return PlayClip(clip);
    }
    _anim->Play("idle");
}

void CostumePreview::OnDisable() {
    Tween::Kill(NextClip, this);
    _fx->GetGameObject().SetActive(false);
}

}  // namespace game
