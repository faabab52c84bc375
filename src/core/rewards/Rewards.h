#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/enums/Grade.h"
#include "core/rewards/RewardData.h"

// Tables, mails and coupons name a reward by a text and a count. The text is the name of a kind
// ("gold") or picks an item ("equipment_12_select", "skill_a_random", "essence_random_s").
namespace game::Utils {

eItemType ReplaceItemType(std::string_view itemType);

// None when the text names no kind or no item. A random equipment, card or skill is drawn here, so
// the same text may give another item each time. Only mails and coupons have a product key.
std::optional<RewardData> ReplaceRewardData(std::string_view itemType, double cnt,
                                            std::string_view productKey = {});

// A copy with its random choice drawn anew. Random pets and essences are left to the record.
RewardData RandomRewardDataConvert(const RewardData& reward);

// Draws an index in proportion to its weight; 0 when nothing has any.
int GetRandomIdx(std::span<const int> weights);

// "d" to "sss" in any case give 0 to 6, every other text 0.
int GetGradeToInt(std::string_view grade);
// Any grade in any case; what is no grade counts as the lowest.
eGrade GetStringToGrade(std::string_view grade);
int GetGradeToIdx(std::string_view grade);

// Which of the player's four counters holds this SSS material.
int GetSSSIdx(eItemType type);

// The caption above a reward cell's icon; most kinds have none.
std::string GetRewardUpperText(eItemType type);

std::string GetPetCharItemTypeToString(int petId);

}  // namespace game::Utils
