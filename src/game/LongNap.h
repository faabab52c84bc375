#pragma once

#include "engine/app/App.h"

namespace game {

// The game, as the running program sees it.
class LongNap final : public engine::Game {
public:
    std::string Title() const override;
    void Start(const engine::Options& options) override;
    void Stop() override;
    void Work(const engine::Options& options) override;
    void Report(engine::JsonValue& report) override;
};

}  // namespace game
