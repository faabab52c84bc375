#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// An object lies on one of 32 layers, by which colliders find each other. Some have names.
namespace engine::Layers {

using Mask = std::uint32_t;

constexpr int UI = 5;
constexpr int Wall = 8;
constexpr Mask All = ~Mask{0};

constexpr std::optional<int> Find(std::string_view name) {
    if (name == "UI") return UI;
    if (name == "Wall") return Wall;
    return std::nullopt;
}

template <class... Numbers>
constexpr Mask MaskOf(Numbers... layers) {
    return (... | (Mask{1} << layers));
}

}  // namespace engine::Layers
