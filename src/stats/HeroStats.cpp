/*
 * Keeps the hero's totals in step with the blocks of stats that the sources compute. Init sorts
 * the sources by what they read; from then on a change sets bits in _stale, Settle recomputes the
 * marked sources in that order, and SumUp copies changed blocks into _shares and rebuilds
 * _totalStat. A source that reads a total is marked again when that total has moved, which starts
 * another round. The full, base and wolf totals are all built from _shares and not from the
 * sources, so they agree with each other.
 */
#include "stats/HeroStats.h"

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "engine/base/Text.h"
#include "game/GameState.h"
#include "playerdata/growth/SkillUserData.h"
#include "skills/HeroSkillEntity.h"
#include "stats/sources/CardStats.h"
#include "stats/sources/SkillStats.h"
#include "tables/hero/SkillTables.h"

namespace game {

using enum eStatSource;

namespace {

// A family whose last stat raises all of its others by so many percent.
struct Tier {
    // First and AllStat bound a run of eStat values. A stat put between them in the list is raised
    // too, and AllStat must come after First, or the loop would not meet it.
    eStat First;
    eStat AllStat;
};

constexpr Tier Tiers[] = {{eStat::hyper_attack_damage_per, eStat::hyper_all_stat_per},
                          {eStat::ultra_attack_damage_per, eStat::ultra_all_stat_per},
                          {eStat::ultimate_attack_damage_per, eStat::ultimate_all_stat_per}};

// What a preset or a battle mode may have of its own.
constexpr eStatSource PresetSources[] = {
    Mastery, Equipment, Card,     Skill,     Altar,           Wing, Costume, Pvp,
    Title,   Pet,       RuneBuff, EventBuff, TranscendDungeon};

constexpr std::size_t Bit(eStatSource place) { return static_cast<std::size_t>(place); }

// With hyper_all_stat_per at 20, a hyper_hp_per of 50 becomes 60. Call it once on a freshly built
// total, as a second call would raise the raised values again.
void StatApplyAllStat(Stat& stat) {
    for (const Tier& tier : Tiers) {
        const double share = stat.Get(tier.AllStat) * 0.01;
        if (share == 0) continue;
        for (int i = static_cast<int>(tier.First); eStat{i} != tier.AllStat; ++i) {
            stat.Add(eStat{i}, stat.Get(eStat{i}) * share);
        }
    }
}

}  // namespace

HeroStats::HeroStats() {
    _stat.hp = 5000;
    _stat.attack_damage = 25;
    _stat.move_speed = 10;
    _stat.critical_rate = 10;
    _stat.hit = 100;
    _stat.critical_power = 150;
    _stat.attack_speed = 50;

    for (int i = 0; i < static_cast<int>(eStatSource::Count); ++i)
        _sources[i] = StatSource::Create(eStatSource{i});
    // A cast to a reference throws if the slot holds another type, so a wrong source shows here
    // and not at the first lookup.
    _cardStats = &dynamic_cast<const CardStats&>(GetSource(Card));
    _skillStats = &dynamic_cast<const SkillStats&>(GetSource(Skill));
}

void HeroStats::Init(HeroEntity& hero) {
    _heroEntity = &hero;
    KxEventHandler::CallChangePreset.Add(&hero, [this] { RefreshPresetStats(); });
    KxEventHandler::CallHeroTotalStatsRefresh.Add(&hero, [this] { UpdateTotals(); });
    // Buff is only emptied, not initialised. NoteReads leaves it out of _order, so Settle never
    // recomputes it, and its changes come in through SumUp.
    GetSource(Buff).ChangeStat().ResetValue();
    for (int i = 0; i < SourceCount; ++i) {
        if (eStatSource{i} != Buff) GetSource(eStatSource{i}).Init(eStatSource{i}, hero);
        NoteReads(eStatSource{i});
    }
    RefreshAll();
}

// What a source reads comes before it, so that it is computed once for all of that.
void HeroStats::NoteReads(eStatSource place) {
    // A place joins _order only after its reads, so sources that read each other's blocks in a
    // circle would recurse without end. Circles through totals are allowed, since Settle limits
    // the rounds.
    if (place == Buff || std::ranges::count(_order, place) > 0) return;
    const StatReads reads = GetSource(place).Reads();
    _readers[Bit(place)].set(Bit(place));
    for (const eStatSource read : reads.Sources) {
        NoteReads(read);
        // Whoever is already followed by the source read is now followed by this place too. If B
        // reads A and C reads B, A ends with the readers A, B and C.
        for (Places& readers : _readers) {
            if (readers.test(Bit(read))) readers.set(Bit(place));
        }
    }
    for (const eStat stat : reads.Totals) _totalReads.push_back({place, stat, 0});
    _order.push_back(place);
}

void HeroStats::RemoveEvent() {
    for (const auto& source : _sources) source->RemoveEvent();
}

// The readers include indirect ones, so one step marks the whole chain. For Buff it marks nothing,
// and the announcement brings its change in through UpdateTotals.
void HeroStats::Refresh(eStatSource changed) {
    _stale |= _readers[Bit(changed)];
    Settle();
    Announce();
}

void HeroStats::RefreshAll() {
    for (const eStatSource place : _order) _stale.set(Bit(place));
    Settle();
}

void HeroStats::Settle() {
    constexpr int MostRounds = 8;  // stats that raise each other in a circle might never rest
    Places refreshed;
    for (int round = 0; _stale.any() && round < MostRounds; ++round) {
        for (const eStatSource place : _order) {
            if (!_stale.test(Bit(place))) continue;
            _stale.reset(Bit(place));
            refreshed.set(Bit(place));
            // Noted before the source computes, so that SumUp can compare the new total with the
            // one that was really used.
            for (TotalRead& read : _totalReads) {
                if (read.By == place) read.Value = _totalStat.Get(read.Stat);
            }
            GetSource(place).UpdateStats();
        }
        SumUp();
    }
    // Runs after the last round, so a source recomputed in several rounds is told once, with the
    // totals settled.
    for (const eStatSource place : _order) {
        if (refreshed.test(Bit(place))) GetSource(place).OnRefreshed();
    }
}

void HeroStats::SumUp() {
    bool hasChanged = false;
    for (int i = 0; i < SourceCount; ++i) {
        if (!_sources[i]->TakeChange()) continue;
        // The copy is what later totals are built from. A block changed since then stays out of
        // all three until the next SumUp.
        _shares[i].CopyFrom(_sources[i]->GetStat());
        hasChanged = true;
    }
    if (!hasChanged) return;
    BuildTotal(_totalStat, {});
    _isBaseStale = _isWolfStale = true;
    for (const TotalRead& read : _totalReads) {
        if (_totalStat.Get(read.Stat) != read.Value) _stale.set(Bit(read.By));
    }
}

void HeroStats::UpdateTotals() {
    SumUp();
    Settle();
    KxEventHandler::CallRefreshHeroStatsUI(&_totalStat);
}

void HeroStats::Announce() {
    KxEventHandler::CallProfileUiRefresh();
    KxEventHandler::CallHeroTotalStatsRefresh();
}

// Works by repair: the old blocks are copied first because RefreshAll overwrites them, and
// afterwards the sources hold the new values. Nothing is announced.
std::vector<std::string> HeroStats::FindStale() {
    std::array<Stat, SourceCount> held;
    for (int i = 0; i < SourceCount; ++i) held[i] = _sources[i]->GetStat();
    RefreshAll();
    std::vector<std::string> faults;
    for (int i = 0; i < SourceCount; ++i) {
        for (int name = 0; name < static_cast<int>(eStat::Count); ++name) {
            const double before = held[i].Get(eStat{name}),
                         now = _sources[i]->GetStat().Get(eStat{name});
            if (before == now) continue;
            faults.push_back(Format("{0} held {1} {2} instead of {3}", ToName(eStatSource{i}),
                                    Stat::NameOf(eStat{name}), before, now));
            break;  // one is enough to find the reason
        }
    }
    return faults;
}

// Clearing the flag while testing it makes further reads cheap until SumUp sets it again. The
// reference stays valid, but what it shows changes with a later rebuild.
const Stat& HeroStats::GetBaseStat() const {
    if (std::exchange(_isBaseStale, false)) BuildTotal(_baseStat, {Buff, Clover});
    return _baseStat;
}

const Stat& HeroStats::GetWolfStat() const {
    if (std::exchange(_isWolfStale, false)) BuildTotal(_wolfStat, {TranscendDungeon});
    return _wolfStat;
}

// Starts from the hero's own values each time, since the raise by the all-stat percents cannot be
// taken back. That raise comes last, so it sees the sum of the shares added.
void HeroStats::BuildTotal(Stat& total, std::initializer_list<eStatSource> without) const {
    total = _stat;
    for (int i = 0; i < static_cast<int>(eStatSource::Count); ++i) {
        if (std::ranges::find(without, eStatSource{i}) != without.end()) continue;
        _shares[i].AddTo(total);
    }
    StatApplyAllStat(total);
}

void HeroStats::RefreshPresetStats() {
    for (const char* id : {"_uniqueDic[3]", "_uniqueDic[4]", "_uniqueDic[5]"}) {
        KxEventHandler::CallRemoveBuffNesting(_heroEntity, id);
    }
    _heroEntity->RemoveBuffNesting();

    // Buff must stay out of PresetSources: it is not in _order, so its bit would never be cleared
    // and each Settle would use up all its rounds.
    for (const eStatSource place : PresetSources) _stale.set(Bit(place));
    Settle();

    _heroEntity->RefreshWeapon();
    KxEventHandler::CallEquipSkillRefresh();
    _heroEntity->GetSkillEntity()->RefreshEquip();
    _heroEntity->RefreshWing();
    _heroEntity->RefreshPet();
    _heroEntity->RefreshHpBar();
    Announce();
    gameState.RefreshNoti(true);
}

double HeroStats::GetCardSynergyValue0(int synergyType, int setCnt) const {
    return _cardStats->GetSynergyValue0(synergyType, setCnt);
}

const SkillStatData* HeroStats::GetSkillStatData(int skillRno) const {
    return _skillStats->GetSkillStatData(skillRno);
}

const SkillRuneSetData* HeroStats::GetSSRuneSet(int skillRno) const {
    return _skillStats->GetSSRuneSet(skillRno);
}

double HeroStats::GetSSRuneEffectAddPer(std::string_view skillType) const {
    if (skillType == Utils::SKILL_TYPE_ACTIVE) return _totalStat.add_active_skill_ss_set_effect_per;
    if (skillType == Utils::SKILL_TYPE_BUFF) return _totalStat.add_buff_skill_ss_set_effect_per;
    if (skillType == Utils::SKILL_TYPE_PASSIVE)
        return _totalStat.add_passive_skill_ss_set_effect_per;
    return 0;
}

double HeroStats::GetSSRuneFactor(const SkillSpecData& skill) const {
    const SkillRuneSetData* set = GetSSRuneSet(skill.rNo);
    const std::vector<double>& factors = skill.all_ss_stats_value;
    if (!set || factors.empty()) return 1;
    // The first factor is for two runes, and counts beyond the list take the last. With factors
    // 1.5 and 2, three runes and 20 added percent, the step is 1 and the result 2 * 1.2 = 2.4.
    const std::size_t step = std::min<std::size_t>(set->_setCnt - 2, factors.size() - 1);
    return factors[step] * (1 + GetSSRuneEffectAddPer(skill.skill_type) / 100);
}

// None of the three pointers is checked, so all must be set before this is called.
double SkillStatData::GetValue0() const {
    return _heroStats->GetSSRuneFactor(*_spec) * _spec->GetSkillDamage(_userData->_level);
}

}  // namespace game
