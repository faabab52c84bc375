#pragma once

#include "playerdata/daily/PostData.h"

namespace game {

// The largest time away that the player has not answered yet. Its reward is paid. Its bonus is paid
// with it to those who have bought the adverts away, and to all others it is an advert's offer.
struct OfflineUserData {
    SAVED(OfflineUserData);
    FIELD(int, _seconds) = 0;  // that were counted
    FIELD(double, _killCnt) = 0;
    FIELD(double, _packageKillCnt) = 0;  // on top of these
    FIELD(std::vector<PostItemData>, _rewards);
    FIELD(std::vector<PostItemData>, _bonus);
    FIELD(bool, _isBonusPaid) = false;

    bool IsAnswered() const { return _seconds == 0; }
    double AllKills() const { return _killCnt + _packageKillCnt; }
    std::vector<RewardData> Paid() const;  // with the bonus, if that is

    // For our own player only. Pays once; the caller saves.
    void PayBonus();

    // The share that the bonus adds, and what that makes of a count.
    static double BonusFactor();
    static double BonusOf(double count);
};

}  // namespace game
