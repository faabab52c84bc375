#pragma once

#include <array>
#include <string>

#include "core/ChanceAction.h"
#include "tables/collection/RuneBuffTable.h"

namespace game {

inline constexpr std::array GuildRunes{eRuneBuffType::rune1, eRuneBuffType::rune2,
                                       eRuneBuffType::rune3, eRuneBuffType::rune4,
                                       eRuneBuffType::rune5, eRuneBuffType::core};

int LevelOfRune(eRuneBuffType rune);
std::string RuneDotPath(eRuneBuffType rune);  // what the rune offers lies below it

// What a level of a rune gives. The core rune says how much of the others counts, in percent; while
// it sleeps, nothing does.
struct RuneGain {
    double Listed = 0;
    double Applied = 0;

    static RuneGain Of(const RuneBuffSpecData& row);
};
double CoreRunePercent();

class UpgradeRune : public ChanceAction {
public:
    explicit UpgradeRune(eRuneBuffType rune) : _rune(rune) {}

    const RuneBuffSpecData* Next() const;  // null at the top level

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "EquipSSSMerge_desc1"; }
    double Percent() const override;
    Words Wording() const override;

private:
    int Roll() const override;
    void OnSuccess() override;

    eRuneBuffType _rune;
};

// Makes pieces of the core rune from those of the others. A great success gives more.
class MergeCorePieces : public PlayerAction {
public:
    enum eOutcome { Nothing, Success, GreatSuccess };
    struct Chance {
        double Percent = 0;
        int Pieces = 0;
    };

    static Chance Usual();
    static Chance Great();
    static int NeedOfCore();  // pieces for its next level; 0 at the top

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "popup_guild_rune_buff_merge_failed_0"; }
    eOutcome Outcome() const { return _outcome; }  // of the last run

private:
    void Do() override;

    eOutcome _outcome = Nothing;
};

}  // namespace game
