#pragma once

#include <functional>
#include <vector>

#include "engine/draw/DrawList.h"

namespace engine {

// What SDL alone needs for some triangles, as the measure of the benchmarks: one texture, vertices
// moved in a plain array, one call a frame, one pixel read back.
class BareLoop {
public:
    explicit BareLoop(const DrawList& list);
    explicit BareLoop(int quadCount);

    void RunFrame();

    // How many times as long as the bare loop the display needs for the present scene. `change`
    // runs before each of its pictures and is not measured.
    static double Ratio(const std::function<void()>& change = {});

    // As `--bench` of a process of its own, which tells its first frame and its memory.
    static constexpr const char* BenchName = "bare";

private:
    std::vector<DrawList::Vertex> _vertices;
    std::vector<int> _indices;
    float _step = 1;
};

}  // namespace engine
