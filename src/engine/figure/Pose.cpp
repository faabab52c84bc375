#include "engine/figure/Pose.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/DrawList.h"
#include "engine/draw/Model.h"
#include "engine/draw/Screen.h"

namespace engine {

// Added this often, even the dark colours of a figure come near white.
static constexpr int FlashLayers = 2;

static float ValueAt(const Clip::Track& track, float time) {
    const auto to = std::ranges::upper_bound(track.Keys, time, {}, &Clip::Key::Time);
    if (to == track.Keys.begin()) return to->Value;
    const auto from = to - 1;
    if (to == track.Keys.end()) return from->Value;
    const float share = (time - from->Time) / (to->Time - from->Time);
    const float eased = track.IsSteady ? share : share * share * (3 - 2 * share);
    return from->Value + (to->Value - from->Value) * eased;
}

void Pose::Take(const Model& model, const Clip* clip, float share, Twist twist) {
    const Skeleton& body = *model.Body;
    _model = &model;
    _joints.assign(body.Bones.size(), {});
    _pictures.clear();
    for (const auto& poses : model.Pictures) _pictures.push_back(poses.front());
    if (clip) {
        for (const Clip::Track& track : clip->Tracks) {
            _joints[track.Bone].Channels[static_cast<int>(track.Channel)] = ValueAt(track, share);
        }
        for (const Clip::Show& show : clip->Shows) {
            if (show.Time <= share) _pictures[show.Part] = model.Pictures[show.Part][show.Pose];
        }
    }
    // The drawing's y runs down, so its places and turns change their sign.
    for (std::size_t i = 0; i < _joints.size(); ++i) {
        const Skeleton::Bone& bone = body.Bones[i];
        Joint& joint = _joints[i];
        const auto [turn, x, y, width, height, opacity] = joint.Channels;
        joint.Place =
            Matrix::Move(Vector2{bone.X + x, -bone.Y - y} * body.Scale) *
            Matrix::Turn(-bone.Turn - turn + (bone.Name == twist.Bone ? twist.Degrees : 0)) *
            Matrix::Stretch(bone.Size * width, bone.Size * height);
        joint.Opacity = opacity;
        if (bone.Parent < 0) continue;
        joint.Place = _joints[bone.Parent].Place * joint.Place;
        joint.Opacity *= _joints[bone.Parent].Opacity;
    }
}

// By the area, which a figure keeps while it is squashed.
static bool IsCloseUp(const Matrix& place) {
    constexpr float FromScale = 1.15F;
    const auto areaOf = [](const Matrix& matrix) {
        const Vector2 across = matrix * Vector2{1, 0} - matrix * Vector2();
        const Vector2 up = matrix * Vector2{0, 1} - matrix * Vector2();
        return Length(across) * Length(up);
    };
    return areaOf(place) > FromScale * FromScale * areaOf(Screen::ToPixels());
}

void Pose::Draw(DrawList& out, const Matrix& place, Color tint, eParts parts, float flash) const {
    const bool isClose = IsCloseUp(place);
    for (std::size_t i = 0; i < _pictures.size(); ++i) {
        const Skeleton::Part& part = _model->Body->Parts[i];
        const eParts side = part.Depth < 0 ? eParts::Below : eParts::Above;
        if (!_pictures[i] || (parts != eParts::All && parts != side)) continue;
        const Joint& joint = _joints[part.Bone];
        const Matrix partPlace = place * joint.Place;
        const Color color = Faded(tint, joint.Opacity);
        const Picture* closeUp = isClose ? _pictures[i]->CloseUp : nullptr;
        const Picture& picture = closeUp ? *closeUp : *_pictures[i];
        out.Add(picture, partPlace, color);
        for (int layer = 0; flash > 0 && layer < FlashLayers; ++layer) {
            out.AddLight(picture, partPlace, Faded(White, flash * color.A));
        }
    }
}

std::optional<Matrix> Pose::PlaceOf(std::string_view bone) const {
    const int index = IndexOfName(_model->Body->Bones, bone);
    return index < 0 ? std::nullopt : std::optional(_joints[index].Place);
}

float Pose::OpacityOf(std::string_view bone) const {
    const int index = IndexOfName(_model->Body->Bones, bone);
    return index < 0 ? 1 : _joints[index].Opacity;
}

Box Pose::Bounds(std::string_view name) const {
    std::optional<Box> bounds;
    for (std::size_t i = 0; i < _pictures.size(); ++i) {
        const Skeleton::Part& part = _model->Body->Parts[i];
        const Joint& joint = _joints[part.Bone];
        if (!_pictures[i] || joint.Opacity <= 0 || (!name.empty() && part.Name != name)) continue;
        const auto [left, bottom, right, top] = _pictures[i]->Area;
        for (const Vector2 corner :
             {Vector2{left, top}, {right, top}, {right, bottom}, {left, bottom}}) {
            const auto [x, y] = joint.Place * corner;
            const Box sofar = bounds.value_or(Box{x, y, x, y});
            bounds = {std::min(sofar.Left, x), std::min(sofar.Bottom, y), std::max(sofar.Right, x),
                      std::max(sofar.Top, y)};
        }
    }
    return bounds.value_or(Box());
}

}  // namespace engine
