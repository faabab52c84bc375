#pragma once

#include <optional>
#include <string>
#include <vector>

#include "villagers/Villager.h"

// The other players, whom the service plays: see docs/villagers.md. All of this folder runs on the
// service's thread, and so never reads the game's tables or the live record.
namespace game::villagers {

// The first call makes them, with names in the reader's language.
std::vector<Villager> AllVillagers(Call& call);
bool HasVillage(Call& call);
std::vector<Villager> ReadVillagers(Call& call, const JsonValue& rows);  // of the table "villagers"
std::optional<Villager> FindVillager(Call& call, const std::string& account);

std::uint32_t SeedOf(const std::string& inDate);

// For what concerns the village as a whole.
Generator VillageChances(Call& call, eChance purpose, std::int64_t day = 0);

// Through his own requests. The row is made when he has none in that table.
void WriteRow(Call& call, const Villager& villager, const char* table, const JsonValue& columns);

}  // namespace game::villagers
