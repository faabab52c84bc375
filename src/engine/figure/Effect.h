#pragma once

#include "engine/figure/Figure.h"

namespace engine {

// A figure with the clips "play", "loop", "warn" or "burst". Whenever it is shown it plays `Start`
// anew, or else the first of "play" and "loop" that it has. It is seen only while a clip runs, and
// its parts below the depth of 0 lie under the figures.
class Effect : public Figure {
public:
    DESCRIBE(Effect, Figure);
    FIELD(bool, HidesAtEnd) = false;  // its object, when a clip ends

    Effect();

    Event<> Ended;  // a clip has run to its end

    using Figure::Play;
    void Play() { Play(MainClip()); }
    float Duration() { return LengthOf(MainClip()); }

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
    void Enter(World& world, const Matrix& place) override;
    void DrawPiece(DrawList& out, const Matrix& place, int piece) override;

private:
    std::string_view FirstState() override { return Start.empty() ? MainClip() : Start; }
    void OnEnded() override;
    std::string_view MainClip();
};

}  // namespace engine
