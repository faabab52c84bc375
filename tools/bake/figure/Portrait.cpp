#include "figure/Portrait.h"

#include <algorithm>

#include "sheet/Figure.h"

namespace bake {

namespace {

constexpr int Size = 128;    // pixels along the longer side
constexpr int Reach = 320;   // in units; no figure goes further from its origin
constexpr int Fineness = 2;  // drawn so much larger and then shrunk

// From a small drawing, which is quick and exact enough.
Area Measure(const Art& art, const std::string& colours, const Gallery& gallery) {
    constexpr int Step = 3;
    const int reach = static_cast<int>(Reach * art.Scale / Step);
    Canvas canvas(2 * reach, 2 * reach);
    cairo_translate(canvas.Context(), reach, reach);
    cairo_scale(canvas.Context(), 1.0 / Step, 1.0 / Step);
    DrawFigure(canvas.Context(), art, colours, {}, gallery);
    const Area area = VisibleArea(ToImage(canvas));
    return {(area.Left - reach) * Step, (area.Top - reach) * Step, (area.Right - reach) * Step,
            (area.Bottom - reach) * Step};
}

Page PaintStill(const std::string& name, const Art& art, const std::string& colours,
                const Gallery& gallery, int size) {
    const Area area = Measure(art, colours, gallery);
    const int longerSide = std::max(area.Right - area.Left, area.Bottom - area.Top);
    const double zoom = Fineness * (size - 2.0) / longerSide;
    Canvas canvas(Fineness * size, Fineness * size);
    cairo_t* context = canvas.Context();
    cairo_translate(context, canvas.Width() / 2.0, canvas.Height() / 2.0);
    cairo_scale(context, zoom, zoom);
    cairo_translate(context, -(area.Left + area.Right) / 2.0, -(area.Top + area.Bottom) / 2.0);
    DrawFigure(context, art, colours, {}, gallery);
    return {name, {{name, -size / 2, -size / 2, ToImage(canvas, Fineness)}}};
}

}  // namespace

std::vector<Page> PaintPortraits(const Art& art, const Page& parts, float density) {
    if (std::ranges::count(art.Animations, "idle", &Animation::Name) == 0) return {};
    const Gallery gallery(Bundle{{parts}, {}, {}, {}});
    const int size = static_cast<int>(Size * density);
    Art still = art;
    still.Scale *= density;
    std::vector<Page> pages{PaintStill(parts.Name + "/portrait", still, parts.Name, gallery, size)};
    std::erase_if(still.Parts,
                  [&](const Part& part) { return art.Bones[part.Bone].Name != "head"; });
    if (!still.Parts.empty())
        pages.push_back(PaintStill(parts.Name + "/profile", still, parts.Name, gallery, size));
    return pages;
}

}  // namespace bake
