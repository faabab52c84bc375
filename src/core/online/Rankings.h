#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/BigInt.h"

namespace game {

struct BackendReply;

namespace Utils {

// The backend's id of a ranking in the player's country group; none without a group or a ranking.
std::optional<std::string> GetBackEndCrystalUUID();
std::optional<std::string> GetBackEndPVPuuid();
std::optional<std::string> GetBackEndPvpPetuuid();
std::optional<std::string> GetBackEndGuildDungeonUUID();
std::optional<std::string> GetBackEndTransUUID();

// Runs on every path, also after its asker is gone; with null when nothing was sent.
using ScorePushed = std::function<void(const BackendReply*)>;

// Nothing is sent for a mode that is still locked.
void UpdateUserScore(ScorePushed callback = {});
void UpdatePvpPetUserScore(ScorePushed callback = {});
void UpdateTranscendenceScore(double newScore, int newLevel, ScorePushed callback = {});

// A damage of any size as a score that sorts in the same order: 1,234,567 is 6000.123456.
double ToShortDouble(const engine::BigInt& damage);
// Back again, with four digits left.
engine::BigInt ScoreToDamage(double score);

// Fills the fraction of an in-date up to three digits.
std::string ConvertInDate(std::string_view inDate);

}  // namespace Utils
}  // namespace game
