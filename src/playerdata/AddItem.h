#pragma once

namespace game {

struct RewardData;

namespace KxUserData {

// The one way by which a reward reaches the record. What was left to chance is settled in `reward`,
// so never pass a row of a table. `isUiRefresh` concerns the gem counter only. False only when an
// essence found no room. The caller saves.
bool AddItem(RewardData& reward, bool isUiRefresh = true);
bool AddItem(RewardData&& reward, bool isUiRefresh = true);

}  // namespace KxUserData
}  // namespace game
