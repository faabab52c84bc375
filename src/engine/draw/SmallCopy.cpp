#include "engine/draw/SmallCopy.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace engine {
namespace {

constexpr float SmallFrom = 2;  // times wider than its place
constexpr int MostShrinking = 6;

int Shrunk(int pixels, int by) { return (pixels + by - 1) / by; }

// Each pixel is the mean of those that it stands for. A copy of the edge frames them, as on any
// page.
void PaintSmall(const Picture& picture, int by, const Page& page, std::uint8_t* pixels) {
    std::vector<std::uint8_t> large(4 * picture.Source->Width * picture.Source->Height);
    picture.Source->Paint(large.data());
    const auto meanOf = [&](int left, int top, int channel) {
        int sum = 0, count = 0;
        for (int y = top; y < std::min(top + by, picture.Height); ++y) {
            for (int x = left; x < std::min(left + by, picture.Width); ++x, ++count) {
                const int at = (picture.Y + y) * picture.Source->Width + picture.X + x;
                sum += large[4 * at + channel];
            }
        }
        return static_cast<std::uint8_t>((sum + count / 2) / count);
    };
    for (int y = 0; y < page.Height; ++y) {
        for (int x = 0; x < page.Width; ++x) {
            const int left = std::clamp(x - 1, 0, page.Width - 3) * by;
            const int top = std::clamp(y - 1, 0, page.Height - 3) * by;
            for (int channel = 0; channel < 4; ++channel) *pixels++ = meanOf(left, top, channel);
        }
    }
}

}  // namespace

Picture FitFor(const Picture& picture, float pixelsWide) {
    const float ratio = static_cast<float>(picture.Width) / std::max(pixelsWide, 1.0F);
    if (!picture.Source || picture.Height == 0 || ratio < SmallFrom) return picture;
    const int by = std::min(static_cast<int>(std::lround(ratio)), MostShrinking);

    // They stay, as the pages of the atlas do.
    static std::map<std::tuple<const Page*, int, int, int>, Page> pages;
    Page& page = pages[{picture.Source, picture.X, picture.Y, by}];
    Picture small = picture;
    small.Source = &page;
    small.X = small.Y = 1;
    small.Width = Shrunk(picture.Width, by);
    small.Height = Shrunk(picture.Height, by);
    if (!page.Paint) {
        page.Width = small.Width + 2;
        page.Height = small.Height + 2;
        page.Paint = [picture, by, &page](std::uint8_t* pixels) {
            PaintSmall(picture, by, page, pixels);
        };
    }
    return small;
}

}  // namespace engine
