/*
 * Pushes the player's scores to the rankings of his country group, and packs damages of any size
 * into doubles that a ranking can sort. A push first checks that the group is set and the mode
 * unlocked, then looks up the ranking's id and starts a routine that sends the columns and hands
 * the reply to the callback. Where a check fails or no id is found, the callback gets null
 * instead.
 */
#include "core/online/Rankings.h"

#include <cmath>

#include "backend/Backend.h"
#include "core/Constants.h"
#include "core/online/GameLogs.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game::Utils {
namespace {

using RankingId = std::optional<std::string>;

// The lookups that report share this index, and a player sends only the first report of an index,
// so a second missing ranking goes unreported.
constexpr int MissingRankingBug = 16;

// A score is this much for each power of ten, plus the first digits as a fraction.
constexpr double DIGIT = 1000;
// Scores come from other players, who must not make us build a number of any length.
constexpr int HighestExponent = 4000;

const std::string& MyGroup() { return KxUserData::Mine().CountryCode(); }

// With a `reporter`, a group without its ranking is logged under that name.
RankingId FindRanking(const char* keyPrefix, std::string_view reporter = {}) {
    if (MyGroup().empty()) return std::nullopt;
    const auto found = Shared().RANK_KEY.find(keyPrefix + MyGroup());
    if (found != Shared().RANK_KEY.end()) return found->second;
    if (!reporter.empty()) {
        BugLog(Format("{0} >> find not rank key. KxUserData.ins._countryCode: {1}", reporter,
                      MyGroup()),
               MissingRankingBug);
    }
    return std::nullopt;
}

bool MayPush(eButtonUnlockType mode) { return !MyGroup().empty() && !IsContentLock(mode); }

void Answer(const ScorePushed& callback, const BackendReply* reply) {
    if (callback) callback(reply);
}

// Takes its arguments by value because the routine outlives the call that starts it. The reply
// lives in the routine's frame, so a callback must copy what it wants to keep beyond its own run.
Routine Push(RankingId ranking, JsonValue columns, ScorePushed callback) {
    if (!ranking) {
        Answer(callback, nullptr);
        co_return;
    }
    const Backend::Request request =
        Backend::UpdateScore(*ranking, "AnalysisData", Shared().ANALYSIS_DATA_IN_DATE, columns);
    const BackendReply reply = co_await request;
    Answer(callback, &reply);
}

JsonValue ArenaColumns(const char* scoreColumn, int score) {
    return JsonValue::Object({{scoreColumn, score}, {"heroLv", KxUserData::Mine().GetHeroLevel()}});
}

}  // namespace

RankingId GetBackEndCrystalUUID() { return FindRanking("RANK_"); }

RankingId GetBackEndPVPuuid() { return FindRanking("RANK_PVP_", "GetBackEndPVPuuid"); }

RankingId GetBackEndPvpPetuuid() { return FindRanking("RANK_PVP_PET_", "GetBackEndPvpPetuuid"); }

RankingId GetBackEndGuildDungeonUUID() { return FindRanking("RANK_GUILD_DUNGEON_"); }

RankingId GetBackEndTransUUID() { return FindRanking("KEY_RANK_TRANS_", "GetBackEndTransUUID"); }

void UpdateUserScore(ScorePushed callback) {
    if (!MayPush(eButtonUnlockType::btn_pvp)) return Answer(callback, nullptr);
    KxUserData::RefreshMyPVPLastTier();
    Routines::Start(Push(GetBackEndPVPuuid(), ArenaColumns("pvpPoint", KxUserData::GetPVPScore()),
                         std::move(callback)));
}

void UpdatePvpPetUserScore(ScorePushed callback) {
    if (!MayPush(eButtonUnlockType::btn_pvp_pet_enter)) return Answer(callback, nullptr);
    KxUserData::RefreshMyPvpPetLastTier();
    Routines::Start(Push(GetBackEndPvpPetuuid(),
                         ArenaColumns("pvpPetPoint", KxUserData::GetPvpPetScore()),
                         std::move(callback)));
}

void UpdateTranscendenceScore(double newScore, int newLevel, ScorePushed callback) {
    if (!MayPush(eButtonUnlockType::btn_transcendence_dungeon)) return Answer(callback, nullptr);
    const JsonValue columns =
        JsonValue::Object({{"transcendenceScore", newScore}, {"transcendenceLevel", newLevel}});
    // The flags are set before the callback runs, so it already finds them raised; a push that was
    // not sent or failed leaves them as they were.
    const auto markAndAnswer = [callback = std::move(callback)](const BackendReply* reply) {
        if (reply && reply->IsSuccess()) {
            Shared().IsRefreshTranscendRanking = true;
            Shared().IsRefreshTranscendRankingList = true;
        }
        Answer(callback, reply);
    };
    Routines::Start(Push(GetBackEndTransUUID(), columns, markAndAnswer));
}

double ToShortDouble(const BigInt& damage) {
    if (damage <= 0) return 0;
    const std::string digits = damage.ToText();
    const int exponent = static_cast<int>(digits.size()) - 1;
    // The exponent is the number of digits less one: 1,234,567 has 6, which gives 6 * 1000 +
    // 0.123456. The lower bound of 1 keeps a digit for damages below ten, so 7 becomes 0.7.
    return exponent * DIGIT + *ParseDouble("0." + digits.substr(0, std::clamp(exponent, 1, 6)));
}

BigInt ScoreToDamage(double score) {
    if (score <= 0) return BigInt::FromDouble(score);
    const int exponent = Truncate<int>(score / DIGIT);
    // Checked before the power of ten is built, since its length would follow a foreign score.
    if (exponent > HighestExponent) return 0;
    // For 6000.123456 the remainder 0.123456 yields 1234, and 1234 * 10^6 / 1000 is 1,234,000.
    // Multiplying before dividing matters for exponents below 3: 0.7 yields 7000 * 1 / 1000 = 7,
    // where dividing the power first would leave 0.
    const BigInt firstFour = BigInt::FromDouble(RoundEven(std::fmod(score, DIGIT) * 10'000, 5));
    return firstFour * BigInt::PowerOfTen(exponent) / 1000;
}

std::string ConvertInDate(std::string_view inDate) {
    constexpr std::size_t FullSize = 24;
    if (inDate.size() >= FullSize) return std::string(inDate);
    std::string text(inDate);
    const std::size_t point = text.rfind('.');
    if (point == std::string::npos) return ReplaceAll(text, "Z", ".000Z");
    const std::size_t after = text.size() - point - 1;  // the digits and the "Z"
    // The zeros go in before the "Z": ".5Z" has 2 characters after the point, gains two zeros and
    // becomes ".500Z"; ".25Z" gains one and becomes ".250Z".
    if (after == 2 || after == 3) text.insert(text.size() - 1, 4 - after, '0');
    return text;
}

}  // namespace game::Utils
