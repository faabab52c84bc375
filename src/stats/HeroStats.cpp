#include "stats/HeroStats.h"

#include <algorithm>

#include "battle/hero/HeroEntity.h"
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "game/GameState.h"
#include "playerdata/growth/SkillUserData.h"
#include "stats/sources/CardStats.h"
#include "stats/sources/SkillStats.h"
#include "tables/hero/SkillTables.h"

namespace game {

using enum eStatSource;

namespace {

// A family whose last stat raises all of its others by so many percent.
struct Tier {
    eStat First;
    eStat AllStat;
};

constexpr Tier Tiers[] = {{eStat::hyper_attack_damage_per, eStat::hyper_all_stat_per},
                          {eStat::ultra_attack_damage_per, eStat::ultra_all_stat_per},
                          {eStat::ultimate_attack_damage_per, eStat::ultimate_all_stat_per}};

// Sources read the totals as they were last summed, so these orders are part of the rules.
constexpr eStatSource StartOrder[] = {
    Equipment, Awakening, Training, Card,      Collection,      Mastery,
    Skill,     Clover,    Altar,    Wing,      Costume,         Pvp,
    RuneBuff,  Title,     Pet,      EventBuff, TranscendDungeon};
constexpr eStatSource PresetOrder[] = {Mastery, Equipment, Card,      Skill,
                                       Altar,   Wing,      Costume,   Pvp,
                                       Title,   Pet,       EventBuff, TranscendDungeon};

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
    _cardStats = &dynamic_cast<const CardStats&>(GetSource(Card));
    _skillStats = &dynamic_cast<const SkillStats&>(GetSource(Skill));
}

void HeroStats::Init(HeroEntity& hero) {
    _heroEntity = &hero;
    KxEventHandler::CallChangePreset.Add(&hero, [this] { RefreshPresetStats(); });
    KxEventHandler::CallHeroTotalStatsRefresh.Add(&hero, [this] { UpdateTotals(); });
    GetSource(Buff).ChangeStat().ResetValue();
    for (const eStatSource place : StartOrder) GetSource(place).Init(place, hero);
}

void HeroStats::RemoveEvent() {
    for (const auto& source : _sources) source->RemoveEvent();
}

void HeroStats::UpdateTotals() {
    bool hasChanged = false;
    for (int i = 0; i < static_cast<int>(eStatSource::Count); ++i) {
        if (!_sources[i]->TakeChange()) continue;
        _shares[i].CopyFrom(_sources[i]->GetStat());
        hasChanged = true;
    }
    if (hasChanged) {
        BuildTotal(_totalStat, {});
        _isBaseStale = _isWolfStale = true;
    }
    KxEventHandler::CallRefreshHeroStatsUI(&_totalStat);
}

const Stat& HeroStats::GetBaseStat() const {
    if (std::exchange(_isBaseStale, false)) BuildTotal(_baseStat, {Buff, Clover});
    return _baseStat;
}

const Stat& HeroStats::GetWolfStat() const {
    if (std::exchange(_isWolfStale, false)) BuildTotal(_wolfStat, {TranscendDungeon});
    return _wolfStat;
}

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

    for (const eStatSource place : PresetOrder) GetSource(place).UpdateStats();
    KxEventHandler::CallRuneBuffStatsRefresh();

    _heroEntity->RefreshWeapon();
    KxEventHandler::CallEquipSkillRefresh();
    KxEventHandler::CallEquipStatsRefresh(true);
    _heroEntity->RefreshWing();
    _heroEntity->RefreshPet();
    _heroEntity->RefreshHpBar();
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
    const std::size_t step = std::min<std::size_t>(set->_setCnt - 2, factors.size() - 1);
    return factors[step] * (1 + GetSSRuneEffectAddPer(skill.skill_type) / 100);
}

double SkillStatData::GetValue0() const {
    return _heroStats->GetSSRuneFactor(*_spec) * _spec->GetSkillDamage(_userData->_level);
}

}  // namespace game
