#pragma once

// What the service refuses beyond (400), and so what the text boxes allow. Texts are counted in
// characters, not bytes.
namespace game::GuildLimits {

constexpr int Description = 120;
constexpr int Notice = 200;
constexpr int ChatLine = 120;  // without its tags

constexpr int Emblems = 27;      // from 0
constexpr int ChatHistory = 50;  // lines that a channel keeps

}  // namespace game::GuildLimits
