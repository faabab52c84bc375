#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Page;
struct Picture;

// Reads pictures in the background before they are first shown, so that no frame has to. It creates
// no object. Pixels that have not been drawn by its end are given up.
class Preload {
public:
    Preload();
    ~Preload();
    Preload(const Preload&) = delete;

    void AddArt(std::string_view name);  // a picture, skin, model or field; others are left out
    void AddTemplate(const std::string& name);  // all art that its words name

    float Progress() const;  // 1 when all is there

private:
    void Add(const Picture* picture);

    std::vector<const Page*> _pages;
    std::shared_ptr<int> _readCount;  // results that come after the end find it gone
};

}  // namespace engine
