#include "growth/wings/BuyWing.h"

#include "core/text/Names.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "shell/Screen.h"

namespace game {

constexpr std::string_view StageLockKey = "purchase_unlock_stage_desc";

static const WingUserData* FindWing(int wingId) {
    return KxUserData::Mine().Wing()._wingList.Find(wingId);
}

bool HasWing(int wingId) { return FindWing(wingId) && FindWing(wingId)->_have == 1; }

int GetWingEssenceLevel(int wingId) {
    const WingUserData* wing = FindWing(wingId);
    return wing ? wing->GetTotalEssenceLevel() : 0;
}

bool BuyWing::IsStageLocked() const { return KxUserData::GetBestStage() < _row.unlock_stage_num; }

std::string_view BuyWing::Obstacle() const {
    if (HasWing(_row.wing_id)) return Silent;
    if (IsStageLocked()) return StageLockKey;
    return _row.purchase_item_type == ToName(eItemType::gem) ? "" : LackKey();
}

std::vector<Price> BuyWing::Prices() const {
    const std::optional<int> kind = NamesOf<eItemType>().Find(_row.purchase_item_type);
    if (!kind) return {};
    return {{eItemType{*kind}, static_cast<double>(_row.need_item_amount)}};
}

std::string BuyWing::RefusalText() const {
    if (Refusal() != StageLockKey) return PlayerAction::RefusalText();
    return ToLocalizedStringFormat(StageLockKey, Utils::GetStageName(_row.unlock_stage_num));
}

void BuyWing::Do() {
    KxUserData::AddWing(_row.wing_id);
    KxEventHandler::CallMissionUiRefresh();
}

}  // namespace game
