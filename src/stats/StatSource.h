#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "Prelude.h"
#include "stats/Stat.h"

namespace game {

class Entity;
class HeroEntity;
class UserDataEntity;
struct WingLevelSpecData;

// In the order in which the blocks are summed.
ENUM(eStatSource, Equipment, Training, Awakening, Card, Collection, Buff, Mastery, Skill, Clover,
     Wing, Altar, Costume, Pvp, RuneBuff, Title, Pet, EventBuff, TranscendDungeon, Count);

// What a source reads besides its own part of the record. Whenever that changes, it is computed
// anew, and after it those that read it in turn.
struct StatReads {
    std::vector<eStat> Totals{};         // of the hero
    std::vector<eStatSource> Sources{};  // their parts of the record, or their blocks
};

// Turns one way of growing into a block of stats for one hero, anew whenever its refresh event is
// raised. This base computes nothing: it holds the block into which buffs are written. A source is
// one class in stats/sources:
//   class AltarStats : public StatSource { void Compute() override; };
//   STAT_SOURCE(Altar, AltarStats);
class StatSource : public Object {
public:
    using Factory = std::unique_ptr<StatSource> (*)();
    static bool Register(eStatSource place, Factory factory);
    static bool IsKnown(eStatSource place);
    static std::unique_ptr<StatSource> Create(eStatSource place);

    void Init(eStatSource place, HeroEntity& hero);  // follows the events from now on
    void RemoveEvent() { EndSpan(eSpan::Life); }

    void Refresh();  // its part of the record has changed

    // For `HeroStats`.
    virtual StatReads Reads() const { return {}; }
    void UpdateStats();            // computes the block
    virtual void OnRefreshed() {}  // the totals hold the new block

    const Stat& GetStat() const { return _stat; }
    Stat& ChangeStat() {  // for the next refresh of the totals
        _hasChanged = true;
        return _stat;
    }
    bool TakeChange() { return std::exchange(_hasChanged, false); }

    // Only the source of the wings knows it; null without such a wing.
    virtual const WingLevelSpecData* GetWingLevelSpecData(int /*optionType*/) const {
        return nullptr;
    }

protected:
    virtual void FollowCombat() {}  // with `Follow`
    virtual void Compute() {}       // into the emptied `_stat`

    template <class Self, class... Args, class... Parameters>
    void Follow(Event<Args...>& event, void (Self::*handler)(Parameters...)) {
        event.Add(static_cast<Self*>(this), handler, eSpan::Life);
    }

    HeroEntity& Hero() const { return *_hero; }
    bool IsMyHero(const Entity* actor) const;
    const UserDataEntity& Record() const;  // of the hero, who may be an opponent
    const Stat& Totals() const;            // as they were last summed

    void AddBuff(const char* id, const char* statKey, double value, float seconds,
                 int maxStacks) const;

    Stat _stat;

private:
    eStatSource _place{};
    HeroEntity* _hero = nullptr;
    bool _hasChanged = false;
};

#define STAT_SOURCE(place, Type)                       \
    const bool is##Type##Known = StatSource::Register( \
        eStatSource::place,                            \
        []() -> std::unique_ptr<StatSource> { return std::make_unique<Type>(); })

}  // namespace game
