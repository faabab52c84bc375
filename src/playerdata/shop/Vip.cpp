/*
 * Turns VIP experience into levels and hands out what they bring. AddVipExp buys one level after
 * another, and each rise updates the titles, lists the packs for the new level and gives its
 * gifts. The gifts already given are kept as marks in _vipBuffReceived, so the check can be
 * repeated. The packs wait in _showVipPack, where UpdateShowVipPackCoolTime counts them down one
 * at a time and a purchase removes them.
 */
#include "playerdata/shop/Vip.h"

#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "game/GameState.h"
#include "playerdata/Resets.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Counters.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

namespace game {

namespace {

constexpr int MaxVipLevel = 20;
// Row 7 leaves the marks 7 and 107. Row numbers have to stay at 100 or below, or a first gift
// would share its mark with the second gift of another row.
constexpr int SecondGiftOffset = 100;  // to the row's number, in the list of the gifts received

constexpr std::pair<eVipBuffType, eStageType> AdsTicketGifts[] = {
    {eVipBuffType::crystal_add_key, eStageType::DungeonCrystal},
    {eVipBuffType::gold_add_key, eStageType::DungeonGold},
    {eVipBuffType::eq_add_key, eStageType::DungeonEq},
    {eVipBuffType::card_add_key, eStageType::DungeonCard}};

// 0 when the experience does not suffice, or the level has no next one.
int AffordableStep(const ProfileUserData& profile) {
    const VipSpecData* row = KxSpecData::GetVip(profile._vipLv);
    // A need of 0 also reads as no step, which keeps the loop in AddVipExp from running on without
    // spending anything.
    return row && profile._vipExp >= row->need_exp ? row->need_exp : 0;
}

void RaiseVipLevel(ProfileUserData& profile, int needExp) {
    profile._vipExp -= needExp;
    // The level goes up before the calls below, because the gifts are chosen by the level that
    // they read from the record.
    ++profile._vipLv;
    TitleUserData::RegisterVIPHighGrade();
    KxUserData::AddShowVipPack(profile._vipLv);
    KxUserData::VipBuffRewardCheck();
    KxEventHandler::CallVipLevelRefresh();
}

}  // namespace

void KxUserData::AddVipExp(int exp) {
    ProfileUserData& profile = Mine().Profile();
    AddTo(profile._vipExp, exp);
    if (AffordableStep(profile) == 0) return;
    // With 250 points and two steps of 100 it rises twice and keeps 50, if the third step costs
    // more than that.
    while (const int needExp = AffordableStep(profile)) {
        const bool canRise = profile._vipLv < MaxVipLevel;
        if (canRise) RaiseVipLevel(profile, needExp);
        VipDailyGemCheck();
        // At level 20 nothing is spent, so the same step would stay affordable and the loop would
        // not end.
        if (!canRise) break;
    }
    KxNoti::Check(eNoti::CheckVipNoti);
}

int KxUserData::GetVipExp() { return Mine().Profile()._vipExp; }

void KxUserData::AddVipRewarded(int rNo) { Mine().Profile()._vipRewarded.push_back(rNo); }

bool KxUserData::IsVipRewarded(int rNo) { return Holds(Mine().Profile()._vipRewarded, rNo); }

void KxUserData::VipBuffRewardCheck() {
    // While VIP is locked no marks are set, so a later call still gives the gifts of levels gained
    // meanwhile.
    if (Utils::IsContentLock(eButtonUnlockType::btn_vip)) return;
    std::vector<int>& received = Mine().Data()._vipBuffReceived;
    const auto give = [&](int mark, eVipBuffType type, float value) {
        // The mark is set after OnVipBuff has accepted the type. A row whose first gift is not
        // accepted comes up again, and the second gift's own mark keeps it from being given twice.
        if (!Holds(received, mark) && OnVipBuff(type, Truncate<int>(value)))
            received.push_back(mark);
    };
    for (const VipSpecData& row : KxSpecData::GetVips(GetVipLevel())) {
        if (Holds(received, row.rNo)) continue;
        give(row.rNo, row.buff_type_01, row.buff_value_01);
        give(row.rNo + SecondGiftOffset, row.buff_type_02, row.buff_value_02);
    }
}

bool KxUserData::OnVipBuff(eVipBuffType type, int value) {
    if (type == eVipBuffType::mastery_add_point) {
        AddMasteryPoint(value);
        return true;
    }
    if (type == eVipBuffType::daily_gem) {
        CreateVipDailyGem(value);
        VipDailyGemCheck();
        return true;
    }
    for (const auto& [gift, dungeon] : AdsTicketGifts) {
        if (gift != type) continue;
        AddAdsTicketCnt(dungeon, value);
        return true;
    }
    return false;
}

void KxUserData::AddShowVipPack(int vipLevel) {
    for (const ShopSpecData* pack : KxSpecData::GetShops("vip_pack")) {
        // reward_count_01 is the level at which the pack is offered, unlike reward_count_02, the
        // level to which it lifts.
        if (pack->reward_count_01 != vipLevel) continue;
        if (Mine().GetProductBuyCnt(pack->product_key) != 0) continue;
        ProductUserData& offer = Mine().Data()._showVipPack.emplace_back();
        offer.product_key = pack->product_key;
        // purchase_type2 holds the seconds of the countdown. If it is no number, the offer gets 0
        // and is listed without one, as the update skips it.
        offer.coolTime = ParseInt(pack->purchase_type2).value_or(0);
    }
}

void KxUserData::RemoveShowVipPack(std::string_view productKey) {
    RemoveFirst(Mine().Data()._showVipPack, &ProductUserData::product_key, productKey);
}

// It would lift him no further.
static bool IsReached(const ProductUserData& offer) {
    const ShopSpecData* pack = KxSpecData::GetShop(offer.product_key);
    // An offer whose pack the shop does not know counts as reached too, and so leaves the list.
    return !pack || pack->reward_count_02 <= KxUserData::GetVipLevel();
}

ProductUserData* KxUserData::UpdateShowVipPackCoolTime() {
    if (!gameState.HasDriver) return nullptr;
    ProductList& offers = Mine().Data()._showVipPack;
    // Goes before the countdown, so that a pack that has become useless is neither shown nor
    // returned.
    offers.remove_if(&IsReached);
    for (auto offer = offers.begin(); offer != offers.end();) {
        if (offer->coolTime <= 0) {
            ++offer;
            continue;
        }
        if (offer->isShow == 0 && KxUi::GetPopupCount() == 0) shellState.ShowVipPackage(&*offer);
        // The first offer with time left ends the call, so those behind it keep their time. One
        // that runs out is erased, and the next with time left loses its first second in the same
        // call. The pointer returned is good until its offer is removed.
        if (--offer->coolTime > 0) return &*offer;
        offer = offers.erase(offer);
    }
    return nullptr;
}

}  // namespace game
