#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "stats/SkillStatData.h"
#include "stats/StatSource.h"

namespace game {

class SkillStats;

// The stats of one hero: his starting values, the blocks of all sources, and the totals of them.
// The totals keep their addresses, and are rebuilt at once by `CallHeroTotalStatsRefresh`.
class HeroStats : public Object {
public:
    HeroStats();

    // Once, when the event hub exists. All that it follows ends with the hero.
    void Init(HeroEntity& hero);
    void RemoveEvent();  // the sources stop following the game

    Stat& GetStat() { return _totalStat; }
    const Stat& GetStat() const { return _totalStat; }
    const Stat& GetBaseStat() const { return _baseStat; }  // without buffs and clovers
    Stat& GetWolfStat() { return _wolfStat; }              // without the transcend dungeon
    Stat& GetBuffStats() const { return GetSource(eStatSource::Buff).GetStat(); }
    StatSource& GetSource(eStatSource place) const { return *_sources[static_cast<int>(place)]; }

    // Null unless that passive skill is equipped. A record lives as long as the hero.
    const SkillStatData* GetSkillStatData(int skillRno) const;
    const SkillRuneSetData* GetSSRuneSet(int skillRno) const;
    double GetSSRuneEffectAddPer(std::string_view skillType) const;
    // What a set of ss runes multiplies the skill's value by; 1 without one.
    double GetSSRuneFactor(const SkillSpecData& skill) const;

private:
    void UpdateTotals();
    void BuildTotal(Stat& total, std::initializer_list<eStatSource> without) const;
    void RefreshPresetStats();

    Stat _stat;
    Stat _totalStat;
    Stat _baseStat;
    Stat _wolfStat;
    std::array<std::unique_ptr<StatSource>, static_cast<int>(eStatSource::Count)> _sources;
    const SkillStats* _skillStats = nullptr;
    HeroEntity* _heroEntity = nullptr;
};

}  // namespace game
