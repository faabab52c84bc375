#pragma once

#include <array>
#include <bitset>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stats/SkillStatData.h"
#include "stats/StatShare.h"
#include "stats/StatSource.h"

namespace game {

class CardStats;
class SkillStats;

// The stats of one hero: his starting values, the blocks of all sources, and the totals of them.
// A refresh of one source goes on to all that read what it has changed, until nothing moves. The
// full total is rebuilt by it and at each `CallHeroTotalStatsRefresh`, if a block has changed,
// since formulas keep it while they raise buffs; the other two are rebuilt when they are read.
class HeroStats : public Object {
public:
    HeroStats();

    // Once, when the event hub exists. All that it follows ends with the hero.
    void Init(HeroEntity& hero);
    void RemoveEvent();  // the sources stop following the game

    void Refresh(eStatSource changed);  // its part of the record
    // Refreshes all, and tells of each block that had been left behind by then.
    std::vector<std::string> FindStale();

    const Stat& GetStat() const { return _totalStat; }
    const Stat& GetBaseStat() const;  // without buffs and clovers
    const Stat& GetWolfStat() const;  // without the transcend dungeon
    const Stat& GetBuffStats() const { return GetSource(eStatSource::Buff).GetStat(); }
    StatSource& GetSource(eStatSource place) const { return *_sources[static_cast<int>(place)]; }

    // What so many equipped cards of a synergy give; 0 with fewer.
    double GetCardSynergyValue0(int synergyType, int setCnt) const;

    // Null unless that passive skill is equipped. A record lives as long as the hero.
    const SkillStatData* GetSkillStatData(int skillRno) const;
    const SkillRuneSetData* GetSSRuneSet(int skillRno) const;
    double GetSSRuneEffectAddPer(std::string_view skillType) const;
    // What a set of ss runes multiplies the skill's value by; 1 without one.
    double GetSSRuneFactor(const SkillSpecData& skill) const;

private:
    static constexpr int SourceCount = static_cast<int>(eStatSource::Count);
    using Places = std::bitset<SourceCount>;

    struct TotalRead {
        eStatSource By;
        eStat Stat;
        double Value;  // that he has computed with
    };

    void NoteReads(eStatSource place);
    void RefreshAll();
    void Settle();  // until no block is stale
    void SumUp();   // the blocks that have changed
    void UpdateTotals();
    static void Announce();
    void BuildTotal(Stat& total, std::initializer_list<eStatSource> without) const;
    void RefreshPresetStats();

    Stat _stat;
    Stat _totalStat;
    mutable Stat _baseStat;
    mutable Stat _wolfStat;
    mutable bool _isBaseStale = false;
    mutable bool _isWolfStale = false;
    std::array<StatShare, SourceCount> _shares;
    std::array<std::unique_ptr<StatSource>, SourceCount> _sources;
    std::vector<eStatSource> _order;             // each after the sources that it reads
    std::array<Places, SourceCount> _readers{};  // of a source, itself among them
    std::vector<TotalRead> _totalReads;
    Places _stale;
    const CardStats* _cardStats = nullptr;
    const SkillStats* _skillStats = nullptr;
    HeroEntity* _heroEntity = nullptr;
};

}  // namespace game
