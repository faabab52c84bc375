#pragma once

#include <vector>

namespace game {

// A list of essences has too many cells in sight to make them in one frame, so its first showing
// grows by two rows a frame.
class FirstRows {
public:
    std::vector<int> Of(std::vector<int> items) {
        if (items.size() <= _count || _count >= InSight) _isDone = true;
        if (!_isDone) items.resize(_count);
        return items;
    }

    void Finish() { _isDone = true; }  // all from now on

    // True if the list is to be shown again.
    bool Grow() {
        if (!_isDone) _count += Step;
        return !_isDone;
    }

private:
    static constexpr std::size_t Step = 12;
    static constexpr std::size_t InSight = 84;

    std::size_t _count = Step;
    bool _isDone = false;
};

}  // namespace game
