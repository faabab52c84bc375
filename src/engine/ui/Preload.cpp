#include "engine/ui/Preload.h"

#include <algorithm>

#include "engine/base/Background.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Display.h"
#include "engine/draw/Model.h"
#include "engine/draw/Scenery.h"
#include "engine/draw/Sheet.h"
#include "engine/ui/templates/Library.h"

namespace engine {

using Pixels = std::vector<std::uint8_t>;

Preload::Preload() : _readCount(std::make_shared<int>(0)) {}

Preload::~Preload() {
    for (const Page* page : _pages) page->Painted = Pixels();
}

void Preload::AddArt(std::string_view name) {
    if (!Display::IsOpen()) return;
    Add(Atlas::FindPicture(name));
    if (const Skin* skin = Atlas::FindSkin(name)) Add(skin->Look);
    if (const Model* model = Atlas::FindModel(name)) {
        for (const auto& poses : model->Pictures) {
            for (const Picture* pose : poses) Add(pose);
        }
    }
    if (const Scenery* scenery = Atlas::FindScenery(name)) {
        for (const Scenery::Layer& layer : scenery->Layers) {
            Add(layer.Look);
            for (const Scenery::Prop& prop : layer.Props) Add(prop.Look);
        }
    }
}

void Preload::AddTemplate(const std::string& name) {
    for (const Plan::Setting& setting : Library::PlanOf(name)->Settings) {
        for (const std::string_view word : SplitSetting(setting.Text, ',')) AddArt(word);
    }
}

float Preload::Progress() const {
    return _pages.empty() ? 1 : static_cast<float>(*_readCount) / _pages.size();
}

void Preload::Add(const Picture* picture) {
    const Page* page = picture ? picture->Source : nullptr;
    if (!page || page->SheetVersion == Sheet::Version() || std::ranges::count(_pages, page)) return;
    _pages.push_back(page);
    const auto pixels = std::make_shared<Pixels>();
    Background::Run(
        [=] {
            pixels->resize(4 * page->Width * page->Height);
            page->Paint(pixels->data());
        },
        [=, readCount = std::weak_ptr(_readCount)] {
            const std::shared_ptr<int> count = readCount.lock();
            if (!count) return;
            ++*count;
            page->Painted = std::move(*pixels);
        });
}

}  // namespace engine
