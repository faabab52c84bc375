#include "shop/passes/PassClaim.h"

#include "core/rewards/RewardList.h"
#include "core/rules/PlayRules.h"
#include "shell/Screen.h"
#include "shell/flows/EventLink.h"
#include "tables/live/EventTables.h"

namespace game {

bool PassClaim::IsReached(const PassSpecData& row) {
    if (IsOfEvent(row.pass_type) && !IsRunningEvent(ToName(row.pass_type))) return false;
    return Utils::GetPassMyCnt(row.pass_type) >= row.condtion_cnt;
}

bool PassClaim::IsBought(const PassSpecData& row) {
    return KxUserData::GetPassUserData().GetPaid(row.pass_type, row.pass_id) != nullptr;
}

std::string PassClaim::DotPathOf(const PassSpecData& row) {
    return Format("{0}/subtab_{1}/lefttab_{2}",
                  IsOfEvent(row.pass_type) ? "btn_event/pass" : "btn_pass", ToName(row.pass_type),
                  row.pass_id);
}

bool PassClaim::IsAnyReady(const PassSpecData& row) {
    if (!IsReached(row)) return false;
    const auto* taken =
        KxUserData::GetPassUserData().GetReward(row.pass_type, row.pass_id, row.pass_idx);
    return !taken || taken->_free != 1 || (taken->_pass != 1 && IsBought(row));
}

eClaim PassClaim::State() const {
    const auto* taken =
        KxUserData::GetPassUserData().GetReward(_row.pass_type, _row.pass_id, _row.pass_idx);
    if (taken && (IsFree() ? taken->_free : taken->_pass) == 1) return eClaim::Taken;
    return IsReached(_row) && !LacksPass() ? eClaim::Ready : eClaim::Locked;
}

std::vector<RewardData> PassClaim::Offer() const {
    return IsFree() ? Utils::RewardsOf(_row.free_reward_type, _row.free_reward_count)
                    : Utils::RewardsOf(_row.paid_reward_type, _row.paid_reward_count);
}

void PassClaim::Take() {
    KxUserData::GetPassUserData().SetReward(_row.pass_type, _row.pass_id, _row.pass_idx, _track);
}

static void CheckPassDots(int subject) {
    const ePassType type{subject};
    if (PassClaim::IsOfEvent(type) && !IsRunningEvent(ToName(type))) return;
    const auto isReady = [](const PassSpecData* row) { return PassClaim::IsAnyReady(*row); };
    for (const PassSteps& pass : KxSpecData::GetPassList(type)) {
        KxNoti::Set(PassClaim::DotPathOf(*pass.front()), std::ranges::any_of(pass, isReady));
    }
}

static void CheckEventPassDots(int) {
    if (const auto type = NamesOf<ePassType>().Find(KxSpecData::GetEventTypeToString())) {
        CheckPassDots(*type);
    }
}

static void CheckAllPassDots(int) {
    using enum ePassType;
    for (const ePassType type : {stage, level, attendance, summon})
        CheckPassDots(static_cast<int>(type));
    KxNoti::Check(eNoti::CheckEventPassNoti);
}

static const bool hasPassRules = KxNoti::AddRule(eNoti::CheckPassNoti, &CheckPassDots) &&
                                 KxNoti::AddRule(eNoti::CheckEventPassNoti, &CheckEventPassDots) &&
                                 KxNoti::AddRule(eNoti::CheckPassAllNoti, &CheckAllPassDots);

}  // namespace game
