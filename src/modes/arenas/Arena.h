#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/enums/StageType.h"
#include "core/online/RankItemData.h"
#include "core/online/Rankings.h"
#include "core/rewards/RewardData.h"
#include "playerdata/arena/PVPUserData.h"

namespace game {

class UserDataEntity;

// Another player, as the service has him. Both texts are outside input, for `OfOpponent`.
struct ArenaOpponent {
    RankItemData Row;
    std::string SaveText;
    std::string ArenaJson;  // may be empty
};

// The rules that the arenas of heroes (`Pvp`) and of pets (`PvpPet`) share.
class Arena {
public:
    static constexpr int HighestTier = 30;  // the tiers of both have the same numbers

    explicit Arena(eStageType mode) : _isOfPets(mode == eStageType::PvpPet) {}

    eStageType Mode() const { return _isOfPets ? eStageType::PvpPet : eStageType::Pvp; }
    std::string Key(const std::string& rest) const;  // after "pvp_" or "pvp_pet_"
    std::optional<std::string> RankingId() const;
    const PvpHistory& History() const;
    int Score() const;
    void PushScore(Utils::ScorePushed callback = {}) const;

    int TierOf(double score) const;
    int MyTier() const;  // of heroes, by the row that the ranking gave last
    std::string TierName(int tier) const;
    double TierScore(int tier) const;
    std::vector<RewardData> TierRewards(int tier) const;

    // Items count from 1.
    int ItemCount() const;
    bool HasItemPack() const;
    bool IsItemOn(int item) const;
    void SwitchItem(int item, bool isOn) const;
    int GetUseTotalGem() const;    // for one match
    int ItemGems(int item) const;  // of one match, none with the pack

    // Draws a neighbour in the ranking and loads his records, with the input blocked. The callback
    // comes once, unless the asker is gone; null when the player has been told why not.
    void FindOpponent(const Object& asker,
                      std::function<void(const ArenaOpponent*)> onResult) const;

    // The key of what keeps the player out, or "".
    std::string_view Refusal() const;

    // Pays, enters the match as lost and switches to the mode, after `onPaid`; or tells why not and
    // changes nothing. `onResult` comes once in either case, unless the game's scene is gone.
    void Enter(const std::string& opponentName, std::function<void()> onPaid,
               std::function<void(bool)> onResult) const;

    // Credits what a win adds, puts the true result into the history, saves and logs. None, and
    // nothing done, while an option is missing.
    std::optional<PvpResultData> Settle(bool isWin, const RankItemData& opponent,
                                        const BigInt& mine, const BigInt& his) const;

private:
    void AddScore(int points) const;
    void AddCoins(int count) const;
    void Record(const PvpResultData& result, bool replacesLast) const;
    float CoinBonus() const;
    void Pay(const std::string& opponentName, const std::function<void()>& onPaid) const;

    bool _isOfPets;
};

}  // namespace game
