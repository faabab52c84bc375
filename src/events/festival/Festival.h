#pragma once

#include "core/Claim.h"

// The rules of the Sun Festival, the special event that runs beside the regular one.
namespace game {

struct OptionSpecData;

// The gift for passing one of five stages. It is given once, not once a festival.
class WarmingUpClaim : public Claim {
public:
    explicit WarmingUpClaim(int index) : _index(index) {}

    static int Count();
    int Stage() const;
    RewardData Reward() const;

    eClaim State() const override;
    std::string_view Obstacle() const override;
    std::vector<RewardData> Offer() const override;
    std::string DotPath() const override;
    double ShownSeconds() const override;
    std::string_view LockedKey() const override;
    std::string_view TakenKey() const override;

private:
    void Take() override;
    eSave Saving() const override { return eSave::Upload; }
    const OptionSpecData& Row() const;

    int _index;
};

// The gift of each day, for those who have all warm-ups.
class FestivalDailyClaim : public Claim {
public:
    eClaim State() const override;
    std::vector<RewardData> Offer() const override;
    std::string DotPath() const override { return "btn_special_event/daily_reward/button"; }
    double ShownSeconds() const override;
    std::string_view LockedKey() const override { return "special_event_daily_reward_lock"; }
    std::string_view TakenKey() const override { return "special_event_reward_desc"; }

private:
    void Take() override;
    eSave Saving() const override { return eSave::Upload; }
};

class BuyFestivalBuff : public PlayerAction {
public:
    static constexpr char DotPath[] = "btn_special_event/btn_special_buff/btn_active";

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "special_event_buff_lack_stuff"; }

private:
    void Do() override;
    eSave Saving() const override { return eSave::Upload; }
};

}  // namespace game
