#include "engine/draw/Screen.h"

#include <algorithm>
#include <utility>

namespace engine {

static constexpr Vector2 FittingUnits{720, 1280};
static constinit Vector2 pixels = FittingUnits;
static constinit Box unsafeEdges;
static int shapeVersion = 1;

void Screen::SetSize(int pixelsWide, int pixelsHigh) {
    const Vector2 size{1.0F * std::max(pixelsWide, 1), 1.0F * std::max(pixelsHigh, 1)};
    if (std::exchange(pixels, size) != size) ++shapeVersion;
}

void Screen::SetUnsafeEdges(Box widths) {
    if (std::exchange(unsafeEdges, widths) != widths) ++shapeVersion;
}

Vector2 Screen::Pixels() { return pixels; }

Vector2 Screen::Units() { return {pixels.X / PixelsPerUnit(), pixels.Y / PixelsPerUnit()}; }

Box Screen::SafeArea() {
    const Vector2 half = Units() * 0.5F;
    const float scale = PixelsPerUnit();
    return {unsafeEdges.Left / scale - half.X, unsafeEdges.Bottom / scale - half.Y,
            half.X - unsafeEdges.Right / scale, half.Y - unsafeEdges.Top / scale};
}

float Screen::PixelsPerUnit() {
    return std::min(pixels.X / FittingUnits.X, pixels.Y / FittingUnits.Y);
}

Matrix Screen::ToPixels() {
    return Matrix::Move(pixels * 0.5F) * Matrix::Stretch(PixelsPerUnit(), -PixelsPerUnit());
}

int Screen::Version() { return shapeVersion; }

}  // namespace engine
