#pragma once

#include <functional>
#include <string_view>

namespace engine {
class JsonValue;
}

namespace game {

struct EquipmentUserData;
struct PetAdventureSpecData;
struct PvpResultData;
struct RankItemData;

// What the operators watch. The option "backend_log" at 1 silences all but the payments and the
// forced log.
namespace Utils {

// Reports unexpected data. Of all reports with one index a player sends only the first.
void BugLog(std::string_view log, int bugIdx);
// Runs a step whose failure must not cost the others, and reports it under the heading.
void Attempt(std::string_view heading, int bugIdx, const std::function<void()>& step);

// A type with "funnel_" keeps that word only when a device first sends the content.
void BackendLog(std::string_view type, std::string_view logContent, bool isMission = false);

void AdsLog(std::string_view where);

// `next` runs when the log is answered, or at once when none is sent.
void PvpEnter(std::function<void()> next);
void LogPvpPetEnter(std::function<void()> next);
// Nothing is sent without an opponent.
void PvpResult(const PvpResultData& result, const RankItemData* opponent);
void PvpPetResult(const PvpResultData& result, const RankItemData* opponent);

// `paidWith` is "None", "Ticket" or "Gem".
void EqDisassembleLog(const EquipmentUserData& equipment, std::string_view paidWith, int count);

void PvpExchange(int rNo, int exchangeCnt);
void PvpPetExchange(int rNo, std::string_view itemType, int exchangeCnt);
void GuildExchange(int rNo, int exchangeCnt);
void TranscendExchange(int rNo, std::string_view itemType, int exchangeCnt);
void BackendLog_EventExchange(int rNo, int exchangeCnt);

void BackendLog_PetAdventureBegin(const PetAdventureSpecData& adventure);
void BackendLog_PetAdventureEnd(const PetAdventureSpecData& adventure);
void BackendLog_GuildDungeon(int weekNumber, int stageNum);
void BackendLog_GuildDungeonReward(const engine::JsonValue& values);  // also when logs are off

// Before the balance changes; what is spent is negative.
void BackendLog_UseGem(int useGem, std::string_view log);
void BackendLog_BackUpData();
void BackendLog_ForceLog();
void BackendLog_Payment(std::string_view productKey);
void BackendLog_FirstPayment(int stage, int playTime, float price, std::string_view productKey);

}  // namespace Utils

namespace Debug {

// A named event for the analytics service.
void FBLog(std::string_view message);

}  // namespace Debug
}  // namespace game
