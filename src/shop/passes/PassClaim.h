#pragma once

#include "core/Claim.h"
#include "playerdata/daily/PassUserData.h"
#include "tables/live/PassTables.h"

namespace game {

// The free or the paid reward of one step of a pass.
class PassClaim final : public Claim {
public:
    static constexpr double Seconds = 2;

    PassClaim(const PassSpecData& row, ePassRewardType track) : _row(row), _track(track) {}

    static bool IsReached(const PassSpecData& row);
    static bool IsBought(const PassSpecData& row);
    static bool IsOfEvent(ePassType type) { return ToName(type).starts_with("event"); }
    static std::string DotPathOf(const PassSpecData& row);  // one for a whole pass
    static bool IsAnyReady(const PassSpecData& row);

    eClaim State() const override;
    std::vector<RewardData> Offer() const override;
    std::string_view LockedKey() const override {
        return LacksPass() ? "pass_desc1" : "pass_desc2";
    }
    double ShownSeconds() const override { return Seconds; }

private:
    bool IsFree() const { return _track == ePassRewardType::free; }
    bool LacksPass() const { return !IsFree() && !IsBought(_row); }
    void Take() override;
    std::string LogTag() const override { return "pass"; }

    const PassSpecData& _row;
    ePassRewardType _track;
};

}  // namespace game
