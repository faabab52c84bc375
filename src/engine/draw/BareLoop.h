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

    // What it needs as a process of its own: this program with `--bench bare`.
    static constexpr const char* BenchName = "bare";
    struct Needs {
        double FirstFrameSeconds = 0;
        double MemoryMB = 0;
    };
    static Needs Alone();

private:
    std::vector<DrawList::Vertex> _vertices;
    std::vector<int> _indices;
    float _step = 1;
};

}  // namespace engine
