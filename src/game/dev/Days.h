#pragma once

#include <array>

#include "Prelude.h"

// Players of several ages to try things with. They are the saves in "assets/players".
namespace game::Days {

inline constexpr std::array All{1, 7, 30, 120, 365};

// Puts that player in the place of ours, and the clock forward to his day; it never goes back. It
// is his first day at this service, where he has no score yet. No gift, offer or dialogue is
// waiting for him. The scene "Game" must not be open: a `PlayTest` calls this before `StartGame`.
// Throws a DataError when there is no player of that day.
void Adopt(int day);

// The same from anywhere, as the command `day N`. It ends when he fights on his stage.
Routine Load(int day);

// Writes our own player to "day30.jsonl" in that folder, as `Adopt` reads him.
void Keep(int day, const std::string& folder);

// With the day, when record and clock are in place and before the scene is built:
//   static const bool joins = (Days::CallAdopted().Add(nullptr, [](int day) { ... }), true);
Event<int>& CallAdopted();

}  // namespace game::Days
