#pragma once

#include <string_view>
#include <vector>

namespace game {

struct RewardData;

namespace KxUserData {

// The one way by which a reward reaches the record. What was left to chance is settled in `reward`,
// so never pass a row of a table. `isUiRefresh` concerns the gem counter only. False only when no
// essence found room. The caller saves.
bool AddItem(RewardData& reward, bool isUiRefresh = true);
bool AddItem(RewardData&& reward, bool isUiRefresh = true);

// The same, and answers all that came, for those who show it: random pets may be of several kinds.
std::vector<RewardData> AddItems(RewardData reward);

// Removes so many local mails that carry the item, but at least one.
void RemovePostItem(std::string_view itemType, int count);

}  // namespace KxUserData
}  // namespace game
