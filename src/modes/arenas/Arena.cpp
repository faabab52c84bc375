/*
 * Gives both arenas one set of rules by choosing, on _isOfPets, the matching record, option key or
 * service call. A match takes two steps. Enter checks Refusal, sends the score with the entry
 * points already in it and, once the service agrees, lets Pay charge the player and write the
 * match down as lost. Settle later replaces that entry with the true result and adds what a win
 * brings on top. An Arena holds only the flag, so it is cheap to copy into callbacks; the progress
 * itself lives in KxUserData.
 */
#include "modes/arenas/Arena.h"

#include <cmath>

#include "backend/BackendReply.h"
#include "core/Constants.h"
#include "core/online/GameLogs.h"
#include "core/rules/ArenaRules.h"
#include "engine/base/Numbers.h"
#include "engine/time/Clock.h"
#include "game/KxGame.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "shell/Screen.h"

namespace game {

std::string Arena::Key(const std::string& rest) const {
    // Key("item_1") gives "pvp_item_1" for heroes and "pvp_pet_item_1" for pets. Options, sprites
    // and texts are looked up by such names, so a new one needs both forms.
    return (_isOfPets ? "pvp_pet_" : "pvp_") + rest;
}

std::optional<std::string> Arena::RankingId() const {
    return _isOfPets ? Utils::GetBackEndPvpPetuuid() : Utils::GetBackEndPVPuuid();
}

const PvpHistory& Arena::History() const {
    return _isOfPets ? KxUserData::GetPvpPetResultDatas() : KxUserData::GetPVPResultDatas();
}

void Arena::Record(const PvpResultData& result, bool replacesLast) const {
    (_isOfPets ? KxUserData::PushPvpPetResultData : KxUserData::PushPvpResultData)(result,
                                                                                   replacesLast);
}

int Arena::Score() const {
    return _isOfPets ? KxUserData::GetPvpPetScore() : KxUserData::GetPVPScore();
}

void Arena::AddScore(int points) const {
    _isOfPets ? KxUserData::AddPvpPetScore(points) : KxUserData::AddPVPScore(points);
}

void Arena::PushScore(Utils::ScorePushed callback) const {
    (_isOfPets ? Utils::UpdatePvpPetUserScore : Utils::UpdateUserScore)(std::move(callback));
}

void Arena::AddCoins(int count) const {
    _isOfPets ? KxUserData::AddPvpPetExchangeCurrencyCnt(count)
              : KxUserData::AddPVPExchangeCurrencyCnt(count);
}

int Arena::TierOf(double score) const {
    return _isOfPets ? static_cast<int>(Utils::GetPvpPetTier(score))
                     : static_cast<int>(Utils::GetPVPTier(score));
}

int Arena::MyTier() const {
    return _isOfPets ? TierOf(Score()) : static_cast<int>(KxUserData::GetMyPVPTier());
}

std::string Arena::TierName(int tier) const {
    return _isOfPets ? Utils::GetPvpPetTierName(ePvpPetTier{tier})
                     : Utils::GetPVPTierName(eTier{tier});
}

double Arena::TierScore(int tier) const {
    return _isOfPets ? Utils::GetNeedTierScore(ePvpPetTier{tier})
                     : Utils::GetNeedTierScore(eTier{tier});
}

std::vector<RewardData> Arena::TierRewards(int tier) const {
    return _isOfPets ? Utils::GetPvpPetTierRewards(ePvpPetTier{tier})
                     : Utils::GetPVPTierRewards(eTier{tier});
}

int Arena::ItemCount() const { return _isOfPets ? Utils::PVP_PET_ITEM_CNT : 3; }

bool Arena::HasItemPack() const {
    const UserDataEntity& mine = KxUserData::Mine();
    return _isOfPets ? mine.IsPvpPetItemInfinity() : mine.IsPVPItemInfinity();
}

bool Arena::IsItemOn(int item) const {
    const UserDataEntity& mine = KxUserData::Mine();
    // With the pack every item counts as on, whatever the stored switches say.
    return HasItemPack() || (_isOfPets ? mine.IsOnPvpPetItem(item) : mine.IsOnPVPItem(item));
}

void Arena::SwitchItem(int item, bool isOn) const {
    // Item 2 of the heroes is stored under "is_use_pvp_item_2", as 1 or 0.
    KxUserData::SetKeyValue("is_use_" + Key("item_" + ToText(item)), isOn ? 1 : 0);
    KxUserData::SaveData();
}

int Arena::ItemGems(int item) const {
    if (HasItemPack()) return 0;
    // The pets' items share one price, while each item of the heroes has its own, such as
    // "pvp_item_gem_price_2".
    return KxSpecData::GetOptionInt(
        Key(_isOfPets ? "item_gem_price" : "item_gem_price_" + ToText(item)));
}

int Arena::GetUseTotalGem() const {
    int gems = 0;
    // With items 1 and 3 on, at 10 and 30 gems, the sum is 40. With the pack each costs 0, and so
    // does the match.
    for (int item = 1; item <= ItemCount(); ++item) gems += IsItemOn(item) ? ItemGems(item) : 0;
    return gems;
}

float Arena::CoinBonus() const {
    // Item 1 is the one that raises the coins. Its option holds a percentage: 50 becomes 0.5.
    return IsItemOn(1)
               ? static_cast<float>(KxSpecData::GetOptionValue(Key("item_effect_1"))) * 0.01F
               : 0;
}

std::string_view Arena::Refusal() const {
    // The first reason found is the one the player is told: the ticket, then maintenance, then the
    // gems.
    if (KxUserData::GetTicketCnt(Mode()) <= 0) return "popup_pvp_lack_pvp_ticket";
    // A missing option counts as open; only the value 1 shuts the arenas.
    if (const auto* closed = KxSpecData::GetOption("pvp_work_out"); closed && closed->value_0 == 1)
        return "pvp_maintenance";
    if (Wallet::Count(eItemType::gem) < GetUseTotalGem()) return "need_currency_desc";
    // Looked for ahead of time, because Pay reads both options after the service has already
    // accepted the score.
    const bool hasOptions = KxSpecData::GetOption(Key("default_score_point")) &&
                            KxSpecData::GetOption(Key("default_exchange_point"));
    return hasOptions ? "" : "specData Error";
}

// The points are sent ahead, and come into the record only together with the payment: a save in
// between must not hold them.
void Arena::Enter(const std::string& opponentName, std::function<void()> onPaid,
                  std::function<void(bool)> onResult) const {
    if (const std::string_view refusal = Refusal(); !refusal.empty()) {
        KxUi::ShowAlert(ToLocalizedString(refusal));
        return onResult(false);
    }
    const int points = KxSpecData::GetOptionInt(Key("default_score_point"));
    // PushScore must take the score during the call. With 100 points and 10 for entry it sends
    // 110, and the record is back at 100 without waiting for the answer.
    AddScore(points);
    // The copy of *this lets the answer outlive the Arena on which Enter was called.
    PushScore([=, *this, game = KxGame::ins](const BackendReply* reply) {
        if (!game) return;
        if (!reply || !reply->IsSuccess()) {
            KxUi::ShowAlert(ToLocalizedString("pvp_maintenance") +
                            (reply ? " 에러코드: " + ToText(reply->StatusCode) : ""));
            return onResult(false);
        }
        Pay(opponentName, onPaid);
        (_isOfPets ? Utils::LogPvpPetEnter : Utils::PvpEnter)([] { KxUserData::SavePvpData(); });
        onResult(true);
    });
    AddScore(-points);
    _isOfPets ? KxUserData::RefreshMyPvpPetLastTier() : KxUserData::RefreshMyPVPLastTier();
}

void Arena::Pay(const std::string& opponentName, const std::function<void()>& onPaid) const {
    const int points = KxSpecData::GetOptionInt(Key("default_score_point"));
    // Now the points stay. They are the same that were sent ahead, so record and ranking agree
    // again.
    AddScore(points);
    _isOfPets ? KxUserData::RefreshMyPvpPetLastTier() : KxUserData::RefreshMyPVPLastTier();
    onPaid();
    KxUserData::AddTicketCnt(Mode(), -1);
    const int gems = GetUseTotalGem();
    // For heroes this runs whenever there is no pack, even with a sum of 0; for pets only when
    // there is something to pay.
    if (_isOfPets ? gems > 0 : !HasItemPack()) KxUserData::AddGem(-gems, Key("item"));
    _isOfPets ? KxUserData::AddPvpPetEnterCount() : KxUserData::AddPVPEnterCount();
    KxGame::ins->SetStageType(Mode());

    const int coins = KxSpecData::GetOptionInt(Key("default_exchange_point"));
    const float bonus = CoinBonus();
    // A fraction of a coin is dropped. 20 coins with a bonus of 0.5 are credited as 30.
    AddCoins(Truncate<int>(static_cast<float>(coins) * (1 + bonus)));
    // Rounded to two decimals for the text only. 20 coins at 0.5 are written as "20 +10", and
    // CoinText splits this at the space, so the form must stay.
    const double extra = std::round(coins * 100.0 * bonus) / 100;
    // _myWin keeps its default, so a match that is never settled stays in the history as a loss.
    Record({._targetNick = opponentName,
            ._score = static_cast<double>(points),
            ._strExchange = bonus != 0 ? Format("{0} +{1}", coins, extra) : ToText(coins),
            ._endTime = ToDateString(Clock::LocalNow())},
           false);
    KxUserData::SaveData();
    KxUserData::SavePvpData({}, true);
}

std::optional<PvpResultData> Arena::Settle(bool isWin, const RankItemData& opponent,
                                           const BigInt& mine, const BigInt& his) const {
    // All four options are read before anything is credited, so a missing one leaves the record
    // untouched. The names must stand in the order in which the amounts are unpacked below.
    int amounts[4];
    int* next = amounts;
    for (const char* name : {"default_score_point", "win_score_point", "default_exchange_point",
                             "win_exchange_point"}) {
        const OptionSpecData* option = KxSpecData::GetOption(Key(name));
        if (!option) return std::nullopt;
        *next++ = Truncate<int>(option->value_0);
    }
    const auto [entryPoints, winPoints, entryCoins, winCoins] = amounts;
    const float factor = 1 + CoinBonus();
    const auto withBonus = [=](int coins) {
        return Truncate<int>(factor * static_cast<float>(coins));
    };
    const int coins = entryCoins + (isWin ? winCoins : 0);
    if (isWin) {
        AddScore(winPoints);
        // Pay has already credited the entry coins, truncated. With 10 for entry, 10 for the win
        // and a factor of 1.25, the total is 25 and 12 are already there, so 13 are added. The
        // win's share truncated alone would be 12 and lose a coin.
        AddCoins(withBonus(coins) - withBonus(entryCoins));
    }
    const PvpResultData result{
        ._myWin = isWin,
        ._targetNick = opponent.nickname,
        ._myDmg = Utils::ToShortDouble(mine),
        ._targetDmg = Utils::ToShortDouble(his),
        ._score = static_cast<double>(entryPoints + (isWin ? winPoints : 0)),
        ._strExchange =
            factor != 1 ? Format("{0} +{1}", coins, withBonus(coins) - coins) : ToText(coins),
        ._endTime = ToDateString(Clock::LocalNow())};
    // Takes the place of the loss that Pay wrote, so one match leaves one entry.
    Record(result, true);
    PushScore();
    Debug::FBLog(Key("result"));
    KxUserData::SaveData();
    KxUserData::SavePvpData({}, !isWin);
    (_isOfPets ? Utils::PvpPetResult : Utils::PvpResult)(result, &opponent);
    return result;
}

}  // namespace game
