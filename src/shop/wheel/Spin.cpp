/*
 * Builds the slices of a wheel from its table and carries out one spin: what stands in its way,
 * its price, the draw and the grant. An empty list of slices stands for a wheel that cannot be
 * used. Obstacle refuses it, and must be asked before Do, since the draw reads the first slice
 * unchecked.
 */
#include "shop/wheel/Spin.h"

#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "playerdata/AddItem.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/shop/Orders.h"
#include "shell/Screen.h"
#include "tables/live/ShopTables.h"

namespace game {

static constexpr std::size_t FewestSlices = 3;

std::vector<SpinItem> Spin::ItemsOf(eWheel wheel) {
    const double factor =
        CostumeFactor(KxUserData::Mine(), wheel == eWheel::Free ? eCostumeBonus::FreeWheelFactor
                                                                : eCostumeBonus::TicketWheelFactor);
    std::vector<SpinItem> items;
    for (const SpinSpecData* row : KxSpecData::GetSpinSpecDatas(static_cast<int>(wheel))) {
        // Counts stay whole and are cut, not rounded: a factor of 1.5 turns 3 into 4.
        const double count = std::trunc(factor * row->reward_count_01);
        const std::optional<RewardData> reward =
            Utils::ReplaceRewardData(row->reward_type_01, count);
        // One unusable row rejects the whole wheel, as leaving out just that slice would shift the
        // odds of the others.
        if (!reward || row->prob < 0) return {};
        items.push_back({*reward, row->prob});
    }
    if (items.size() < FewestSlices) return {};
    // If every chance is 0, all slices become equally likely. This also keeps the sum above 0,
    // without which SliceOf would run past the end.
    if (std::ranges::count(items, 0, &SpinItem::Chance) == std::ssize(items)) {
        for (SpinItem& item : items) item.Chance = 1;
    }
    return items;
}

int Spin::SliceOf(const std::vector<SpinItem>& items, int draw) {
    // Finds the slice whose share of the sum holds the draw, which must be from 0 to Draws - 1.
    // With chances 1 and 3, the first quarter of draws gives slice 0 and the rest slice 1. A slice
    // of chance 0 is stepped over. The sum is 64 bits wide because it is multiplied by the draw.
    std::int64_t sum = 0;
    for (const SpinItem& item : items) sum += item.Chance;
    int slice = 0;
    for (std::int64_t passed = items[0].Chance; passed * Draws <= draw * sum;)
        passed += items[++slice].Chance;
    return slice;
}

std::string_view Spin::Obstacle() const {
    if (!Device::IsNetworkReachable()) return "network_error_desc1";
    if (_wheel == eWheel::Free && KxUserData::GetFreeSpinMaxCnt() <= 0) return "spin_9";
    if (_wheel == eWheel::Free && KxUserData::GetFreeSpinCoolTime() > 0) return "spin_8";
    const auto fits = [](const SpinItem& item) {
        return KxUserData::HasRoomForEssences({item.Reward});
    };
    // Every slice must fit, not just the winner, since the draw comes only later in Do. An empty
    // list passes this test and is caught below.
    if (!std::ranges::all_of(_items, fits)) return "essence_max_inven_desc";
    return _items.empty() ? Silent : "";
}

std::vector<Price> Spin::Prices() const {
    return {{eItemType::ticketSpin, _wheel == eWheel::Ticket ? 1.0 : 0.0}};
}

std::string Spin::RefusalText() const {
    const TimeSpan wait(KxUserData::GetFreeSpinCoolTime());
    return Format(PlayerAction::RefusalText(), Utils::ReplaceTimeLocalizedType2(wait));
}

void Spin::Do() {
    if (_wheel == eWheel::Free) {
        KxUserData::ResetFreeSpinCoolTime();
        KxUserData::AddFreeSpinCnt(-1);
    }
    _slice = SliceOf(_items, Random::Range(0, Draws));
    RewardData& prize = _items[_slice].Reward;
    // Set before AddItem, so that the item is added with its tag.
    prize._log = "spin";
    // Gems pass false here; PopupSpin calls CallGemCntRefresh itself once the wheel stands.
    KxUserData::AddItem(prize, prize._eItemType != eItemType::gem);
}

}  // namespace game
