#include "engine/draw/DrawList.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/Screen.h"
#include "engine/draw/Sheet.h"

namespace engine {

// A tint as vertices hold it.
struct DrawList::Paint {
    unsigned char Red, Green, Blue, Alpha;

    explicit Paint(Color tint)
        : Red(ToByte(tint.R * tint.A)),
          Green(ToByte(tint.G * tint.A)),
          Blue(ToByte(tint.B * tint.A)),
          Alpha(ToByte(tint.A)) {}

    static unsigned char ToByte(float share) {
        return share >= 1 ? 255 : share > 0 ? static_cast<unsigned char>(share * 255 + 0.5F) : 0;
    }
    Vertex At(Vector2 point, float u, float v) const {
        return {point.X, point.Y, Red, Green, Blue, Alpha, u, v};
    }
};

namespace {

using Vertex = DrawList::Vertex;

// A convex shape: a quad gains at most one corner from each edge of a clip.
struct Shape {
    std::array<Vertex, 24> Corners;
    std::size_t Count = 0;

    void Add(const Vertex& corner) {
        if (Count < Corners.size()) Corners[Count++] = corner;
    }
};

Vertex Between(const Vertex& a, const Vertex& b, float share) {
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    const auto byte = [&](int from, int to) {
        return static_cast<unsigned char>(mix(from, to) + 0.5F);
    };
    return {mix(a.X, b.X),          mix(a.Y, b.Y),        byte(a.Red, b.Red),
            byte(a.Green, b.Green), byte(a.Blue, b.Blue), byte(a.Alpha, b.Alpha),
            mix(a.U, b.U),          mix(a.V, b.V)};
}

// Keeps what lies no farther than the reach in a direction.
Shape Cut(const Shape& shape, Vector2 direction, float reach) {
    const auto depthOf = [&](const Vertex& at) {
        return reach - (at.X * direction.X + at.Y * direction.Y);
    };
    Shape kept;
    for (std::size_t i = 0; i < shape.Count; ++i) {
        const Vertex& from = shape.Corners[i];
        const Vertex& to = shape.Corners[(i + 1) % shape.Count];
        const float fromDepth = depthOf(from), toDepth = depthOf(to);
        if (fromDepth >= 0) kept.Add(from);
        if (fromDepth * toDepth < 0) kept.Add(Between(from, to, fromDepth / (fromDepth - toDepth)));
    }
    return kept;
}

// Three straight cuts make each corner round enough below a rim.
Shape CutCorners(Shape shape, const Box& area, float radius) {
    static constexpr Vector2 Directions[] = {
        {0.9239F, 0.3827F}, {0.7071F, 0.7071F}, {0.3827F, 0.9239F}};
    for (const float sideX : {-1.0F, 1.0F}) {
        for (const float sideY : {-1.0F, 1.0F}) {
            const float x = sideX < 0 ? area.Left + radius : area.Right - radius;
            const float y = sideY < 0 ? area.Bottom + radius : area.Top - radius;
            for (const Vector2& direction : Directions) {
                const Vector2 outwards{direction.X * sideX, direction.Y * sideY};
                shape = Cut(shape, outwards, outwards.X * x + outwards.Y * y + radius);
            }
        }
    }
    return shape;
}

// The point at two shares of a box, from its upper left corner.
Vector2 PointOf(const Box& box, float across, float down) {
    return {box.Left + box.Width() * across, box.Top - box.Height() * down};
}

}  // namespace

Box DrawList::Bounds() const {
    if (!_clips.empty()) return _clips.back().Area;
    const Vector2 screen = Screen::Pixels();
    return {0, 0, screen.X, _looksBelow ? 2 * screen.Y : screen.Y};
}

// Answers the picture's corners on its texture, from 0 to 1.
std::optional<Box> DrawList::Use(const Picture& picture) {
    const Page& page = *picture.Source;
    if (!Sheet::Lay(page)) {
        ++_gaps;
        ++_holes;
        return std::nullopt;
    }
    const float width = Sheet::Width(), height = Sheet::Height();
    const int x = page.SheetX + picture.X, y = page.SheetY + picture.Y;
    return Box{x / width, (y + picture.Height) / height, (x + picture.Width) / width, y / height};
}

void DrawList::AddQuad(const Picture& picture, Box part, const Matrix& place, Box box,
                       const std::array<Paint, 4>& paints) {
    if (!picture.Source) return;
    const Vector2 middle = place * PointOf(box, 0.5F, 0.5F);
    const Vector2 right = Vector2{place.XX, place.XY} * (box.Width() / 2);
    const Vector2 up = Vector2{place.YX, place.YY} * (box.Height() / 2);
    const float reachX = std::abs(right.X) + std::abs(up.X);
    const float reachY = std::abs(right.Y) + std::abs(up.Y);
    const Box bounds = Bounds();
    const bool isSeen = middle.X + reachX > bounds.Left && middle.X - reachX < bounds.Right &&
                        middle.Y + reachY > bounds.Bottom && middle.Y - reachY < bounds.Top;
    if (!isSeen || reachX == 0 || reachY == 0) return;

    const std::optional<Box> texture = Use(picture);
    if (!texture) return;
    const Vector2 from = PointOf(*texture, part.Left, part.Top);
    const Vector2 to = PointOf(*texture, part.Right, part.Bottom);
    // Neighbours get the very same corners this way, so that no seam shows between them.
    const Vertex corners[] = {paints[0].At(place * Vector2{box.Left, box.Top}, from.X, from.Y),
                              paints[1].At(place * Vector2{box.Right, box.Top}, to.X, from.Y),
                              paints[2].At(place * Vector2{box.Right, box.Bottom}, to.X, to.Y),
                              paints[3].At(place * Vector2{box.Left, box.Bottom}, from.X, to.Y)};
    AddShape(corners);
}

void DrawList::AddShape(std::span<const Vertex> corners) {
    if (_clips.empty()) return AddFan(corners);
    const auto& [area, radius, softEdges] = _clips.back();
    // Between the corners' squares a shape needs no cut: neither beside nor above them.
    const auto isInside = [&area = area, &radius = radius](const Vertex& at) {
        return at.X >= area.Left + radius && at.X <= area.Right - radius && at.Y >= area.Bottom &&
               at.Y <= area.Top;
    };
    if (std::ranges::all_of(corners, isInside)) return AddFading(corners, softEdges);
    Shape shape;
    for (const Vertex& corner : corners) shape.Add(corner);
    shape = Cut(Cut(shape, {-1, 0}, -area.Left), {1, 0}, area.Right);
    shape = Cut(Cut(shape, {0, -1}, -area.Bottom), {0, 1}, area.Top);
    if (radius > 0) shape = CutCorners(shape, area, radius);
    AddFading({shape.Corners.data(), shape.Count}, softEdges);
}

// Cuts off what fades towards an edge, so that its corners can say how much.
void DrawList::AddFading(std::span<const Vertex> corners, std::span<const SoftEdge> edges) {
    if (corners.size() < 3) return;
    const auto edge = std::ranges::find_if(edges, [&](const SoftEdge& soft) {
        return std::ranges::any_of(corners,
                                   [&](const Vertex& at) { return soft.Depth(at) < soft.Length; });
    });
    if (edge == edges.end()) return AddFan(corners);
    Shape whole;
    for (const Vertex& corner : corners) whole.Add(corner);
    const float begin = edge->Reach - edge->Length;
    const Shape solid = Cut(whole, edge->Direction, begin);
    Shape fading = Cut(whole, -edge->Direction, -begin);
    for (Vertex& at : std::span(fading.Corners.data(), fading.Count)) {
        const float share = std::clamp(edge->Depth(at) / edge->Length, 0.0F, 1.0F);
        for (auto* part : {&at.Red, &at.Green, &at.Blue, &at.Alpha}) {
            *part = static_cast<unsigned char>(*part * share + 0.5F);
        }
    }
    const auto others = edges.subspan(edge - edges.begin() + 1);
    AddFading({solid.Corners.data(), solid.Count}, others);
    AddFading({fading.Corners.data(), fading.Count}, others);
}

void DrawList::AddFan(std::span<const Vertex> corners) {
    const int first = static_cast<int>(_vertices.size());
    _vertices.insert(_vertices.end(), corners.begin(), corners.end());
    for (int last = first + 2; last < std::ssize(_vertices); ++last) {
        _indices.insert(_indices.end(), {first, last - 1, last});
    }
}

void DrawList::Add(const Picture& picture, const Matrix& place, Color tint) {
    AddPart(picture, Whole, place, picture.Area, tint);
}

void DrawList::AddLight(const Picture& picture, const Matrix& place, Color tint) {
    Paint light(tint);
    light.Alpha = 0;
    if (tint.A > 0) AddQuad(picture, Whole, place, picture.Area, {light, light, light, light});
}

void DrawList::AddPart(const Picture& picture, Box part, const Matrix& place, Box box, Color tint) {
    const Paint paint(tint);
    if (paint.Alpha > 0) AddQuad(picture, part, place, box, {paint, paint, paint, paint});
}

void DrawList::AddPart(const Picture& picture, Box part, const Matrix& place, Box box,
                       const Tints& tints) {
    AddQuad(picture, part, place, box,
            {Paint(tints[0]), Paint(tints[1]), Paint(tints[2]), Paint(tints[3])});
}

// In a box that is too small for them the corners shrink, all by the same share.
void DrawList::AddSkin(const Skin& skin, const Matrix& place, Box box, Color tint) {
    const float shortSide = std::min(box.Width(), box.Height());
    if (shortSide <= 0) return;
    const float share = std::min(1.0F, shortSide / (2 * (skin.Border - skin.Margin)));
    const float out = skin.Margin * share;
    const float in = skin.Border * share - out;
    const float xs[] = {box.Left - out, box.Left + in, box.Right - in, box.Right + out};
    const float ys[] = {box.Top + out, box.Top - in, box.Bottom + in, box.Bottom - out};
    const Vector2 corner{skin.Border / skin.Look->Area.Width(),
                         skin.Border / skin.Look->Area.Height()};
    const float us[] = {0, corner.X, 1 - corner.X, 1};
    const float vs[] = {0, corner.Y, 1 - corner.Y, 1};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            AddPart(*skin.Look, {us[column], vs[row + 1], us[column + 1], vs[row]}, place,
                    {xs[column], ys[row + 1], xs[column + 1], ys[row]}, tint);
        }
    }
}

// One triangle from the middle to each edge of the box that the hand passes.
void DrawList::AddWedge(const Picture& picture, const Matrix& place, Box box, float start,
                        float amount, Color tint) {
    if (!picture.Source || !std::isfinite(start + amount)) return;
    amount = std::clamp(amount, -1.0F, 1.0F);
    const std::optional<Box> texture = Use(picture);
    if (!texture) return;
    const Paint paint(tint);
    const auto cornerAt = [&](float across, float down) {
        const Vector2 onTexture = PointOf(*texture, across, down);
        return paint.At(place * PointOf(box, across, down), onTexture.X, onTexture.Y);
    };
    const auto rimAt = [&](float turn) {
        const float x = std::sin(2 * std::numbers::pi_v<float> * turn);
        const float y = std::cos(2 * std::numbers::pi_v<float> * turn);
        const float toRim = 0.5F / std::max(std::abs(x), std::abs(y));
        return cornerAt(0.5F + x * toRim, 0.5F - y * toRim);
    };
    float from = std::fmod(start, 1.0F) + std::min(amount, 0.0F);
    const float end = from + std::abs(amount);
    for (float corner = std::floor(from * 4 + 0.5F) / 4 + 0.125F; from < end; corner += 0.25F) {
        const float to = std::min(corner, end);
        const Vertex corners[] = {cornerAt(0.5F, 0.5F), rimAt(from), rimAt(to)};
        AddShape(corners);
        from = to;
    }
}

void DrawList::Fill(const Matrix& place, Box box, Color tint) {
    AddPart(Sheet::Plain(), Whole, place, box, tint);
}

void DrawList::Fill(const Matrix& place, Box box, const Tints& tints) {
    AddPart(Sheet::Plain(), Whole, place, box, tints);
}

void DrawList::Fill(const std::array<Vector2, 4>& pixels, const Tints& tints) {
    const std::optional<Box> plain = Use(Sheet::Plain());
    if (!plain) return;
    const Vector2 white = PointOf(*plain, 0.5F, 0.5F);
    Vertex corners[4];
    for (int i = 0; i < 4; ++i) corners[i] = Paint(tints[i]).At(pixels[i], white.X, white.Y);
    AddShape(corners);
}

void DrawList::Clip(const Matrix& place, Box box, float radius, Box soft) {
    const Vector2 a = place * Vector2{box.Left, box.Top};
    const Vector2 b = place * Vector2{box.Right, box.Bottom};
    const Box outer = Bounds();
    const Box area{
        std::max(std::min(a.X, b.X), outer.Left), std::max(std::min(a.Y, b.Y), outer.Bottom),
        std::min(std::max(a.X, b.X), outer.Right), std::min(std::max(a.Y, b.Y), outer.Top)};
    const float scale = std::abs(place.XX);
    Window window{area, radius * scale};
    if (soft != Box()) {
        window.SoftEdges = {{{{-1, 0}, -area.Left, soft.Left * scale},
                             {{1, 0}, area.Right, soft.Right * scale},
                             {{0, -1}, -area.Bottom, soft.Top * scale},
                             {{0, 1}, area.Top, soft.Bottom * scale}}};
    } else if (!_clips.empty()) {
        window.SoftEdges = _clips.back().SoftEdges;
    }
    _clips.push_back(window);
}

void DrawList::Unclip() { _clips.pop_back(); }

void DrawList::Clear() {
    _vertices.clear();
    _indices.clear();
    _clips.clear();
    _gaps = 0;
    _holes = 0;
}

void DrawList::Shorten(const Length& length) {
    _vertices.resize(length.Vertices);
    _indices.resize(length.Indices);
    _holes = length.Holes;
}

void DrawList::Append(const DrawList& other) {
    const std::vector<Vertex>& vertices = other._vertices;
    const std::vector<int>& indices = other._indices;
    _gaps += other._gaps;
    _holes += other._holes;
    if (_clips.empty()) {
        const int offset = static_cast<int>(_vertices.size());
        _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
        for (const int index : indices) _indices.push_back(index + offset);
        return;
    }
    for (std::size_t i = 0; i < indices.size(); i += 3) {
        const Vertex corners[] = {vertices[indices[i]], vertices[indices[i + 1]],
                                  vertices[indices[i + 2]]};
        AddShape(corners);
    }
}

}  // namespace engine
