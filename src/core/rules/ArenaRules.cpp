/*
 * Ranks arena scores into tiers and picks opponents by weight, with the numbers taken from option
 * rows. The templates serve both arenas: the tier type selects the OptionKey overload, and with it
 * the rows for needed scores and rewards. A score is compared with the tiers from the highest
 * down, while GetNeedTierScore reads the same rows the other way, from tier to score. For
 * opponents, GetPvpLevelPoint turns a level difference into a weight, and GetPvpLevelPointToTarget
 * draws by the weights found in the candidates.
 */
#include "core/rules/ArenaRules.h"

#include "core/online/GameLogs.h"
#include "core/online/RankItemData.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/data/Table.h"
#include "tables/OptionLists.h"

namespace game::Utils {
namespace {

constexpr int MissingTierBug = 26;
// The highest row number that GetPvpLevelPoint looks at; rows beyond it have no effect.
constexpr int LevelMatchRows = 30;

// The two arenas differ only in how their option keys begin.
std::string OptionKey(eTier tier, std::string_view topic) {
    // The topic comes before the tier, as in "pvp_tier_need_score_challenger1".
    return Format("pvp_tier_{0}_{1}", topic, ToName(tier));
}

std::string OptionKey(ePvpPetTier tier, std::string_view topic) {
    return Format("pvp_pet_tier_{0}_{1}", topic, ToName(tier));
}

// The rows that hold the lowest scores, from the first tier on; null where one is missing.
template <class Tier>
RowList<OptionSpecData> ListNeeds() {
    // A missing row is kept as null so that the later ones stay at the position of their tier
    // number. Number 0 is Tier::none and has no row.
    RowList<OptionSpecData> needs;
    for (int number = 1; number <= static_cast<int>(Tier::challenger1); ++number)
        needs.push_back(KxSpecData::GetOption(OptionKey(Tier{number}, "need_score")));
    return needs;
}

template <class Tier>
const OptionSpecData* FindNeed(Tier tier) {
    // The template gives each tier type its own static list, so the two arenas do not mix.
    static const Derived needs(&ListNeeds<Tier>);
    return NthRow(*needs, static_cast<int>(tier));
}

// Going down from the highest tier, the first need that the score meets wins. With needs of 0, 100
// and 200 for the lowest three tiers, a score of 150 fails at 200 and gets the second tier.
template <class Tier>
Tier TierOf(double score) {
    for (int number = static_cast<int>(Tier::challenger1); number > 0; --number) {
        const Tier tier{number};
        const OptionSpecData* need = FindNeed(tier);
        if (!need) {
            BugLog("option을 찾을 수 없습니다. >> " + OptionKey(tier, "need_score"),
                   MissingTierBug);
            // A gap ends the search with none, even if a lower tier would have fitted.
            break;
        }
        if (need->value_0 <= score) return tier;
    }
    return Tier::none;
}

template <class Tier>
double NeedScore(Tier tier) {
    const OptionSpecData* need = FindNeed(tier);
    return need ? need->value_0 : 0;
}

RowList<OptionSpecData> ListLevelMatches() {
    return KxSpecData::GetOptionFamily("pvp_level_match_");
}

}  // namespace

eTier GetPVPTier(double score) { return TierOf<eTier>(score); }
ePvpPetTier GetPvpPetTier(double score) { return TierOf<ePvpPetTier>(score); }

double GetNeedTierScore(eTier tier) { return NeedScore(tier); }
double GetNeedTierScore(ePvpPetTier tier) { return NeedScore(tier); }

std::vector<RewardData> GetPVPTierRewards(eTier tier) {
    return KxSpecData::GetRewardsList(OptionKey(tier, "reward"));
}

std::vector<RewardData> GetPvpPetTierRewards(ePvpPetTier tier) {
    return KxSpecData::GetRewardsList(OptionKey(tier, "reward"));
}

std::string GetPVPTierName(eTier tier) {
    return ToLocalizedString(Format("tier_{0}", ToName(tier)));
}

std::string GetPvpPetTierName(ePvpPetTier tier) {
    return ToLocalizedString(Format("pvp_pet_tier_{0}", ToName(tier)));
}

// A row gives its lowest difference, its highest and the weight, both ends included: a row of 0, 5
// and 10 turns a difference of 5 into 10. Where rows overlap, the lower number wins. If the scan
// gets through its rows without a match, the weight is 0.
int GetPvpLevelPoint(int levelDifference) {
    static const Derived matches(&ListLevelMatches);
    for (int number = 1; number <= LevelMatchRows; ++number) {
        const OptionSpecData* row = NthRow(*matches, number);
        if (!row) return -1;
        if (Truncate<int>(row->value_0) <= levelDifference &&
            levelDifference <= Truncate<int>(row->value_1)) {
            return Truncate<int>(row->value_2);
        }
    }
    return 0;
}

// A draw of 0 belongs to nobody, so that those without weight keep a small chance.
const RankItemData* GetPvpLevelPointToTarget(std::span<const RankItemData> candidates) {
    // The result points into the caller's candidates and is valid only as long as they are.
    if (candidates.empty()) return nullptr;
    std::int64_t end = 1;
    for (const RankItemData& candidate : candidates) end += candidate.levelPoint;

    // The upper end is left out, so the draw runs from 0 to the sum. Weights 3 and 1 give 0 to 4:
    // 1 to 3 take the first candidate, 4 the second, and 0 falls through to the even pick at the
    // end.
    std::int64_t left = Random::Range(0, Saturate<int>(end));
    for (const RankItemData& candidate : candidates) {
        // Once the rest is 0 or less it can match no further candidate, which is what lets a draw
        // of 0 reach the last line.
        if (0 < left && left <= candidate.levelPoint) return &candidate;
        left -= candidate.levelPoint;
    }
    return &Random::Pick(candidates);
}

}  // namespace game::Utils
