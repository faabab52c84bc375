#include "engine/draw/BareLoop.h"

#include <SDL.h>

#include <algorithm>

#include "engine/dev/Bench.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"

namespace engine {

BareLoop::BareLoop(const DrawList& list) : _vertices(list.Vertices()), _indices(list.Indices()) {}

static DrawList PlainQuads(int count) {
    DrawList quads;
    for (int i = 0; i < count; ++i) quads.Fill(Screen::ToPixels(), {-8, -8, 8, 8}, White);
    return quads;
}

BareLoop::BareLoop(int quadCount) : BareLoop(PlainQuads(quadCount)) {}

void BareLoop::RunFrame() {
    _step = -_step;
    for (DrawList::Vertex& vertex : _vertices) vertex.X += _step;
    Renderer& renderer = Renderer::OfDisplay();
    SDL_RenderClear(renderer.Handle());
    SDL_RenderGeometry(renderer.Handle(), renderer.SheetTexture(),
                       reinterpret_cast<const SDL_Vertex*>(_vertices.data()), _vertices.size(),
                       _indices.data(), _indices.size());
    renderer.ReadPixels(0, 0, {1, 1});
}

// The two take turns, so that whatever else the machine does slows both alike.
double BareLoop::Ratio(const std::function<void()>& change) {
    constexpr int Rounds = 41;
    Display::ReadPixel(0, 0);
    DrawList picture;
    Display::AppendLastPicture(picture);
    BareLoop bare(picture);
    std::vector<double> ratios(Rounds);
    for (double& ratio : ratios) {
        if (change) change();
        ratio = Bench::Milliseconds(1, [] { Display::ReadPixel(0, 0); });
        ratio /= Bench::Milliseconds(1, [&] { bare.RunFrame(); });
    }
    std::ranges::sort(ratios);
    return ratios[Rounds / 2];
}

}  // namespace engine
