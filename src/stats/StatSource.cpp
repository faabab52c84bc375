/*
 * Keeps one factory for each place, builds sources from them and ties each source to its hero and
 * to the refresh event of its place. Init has to come first, since the other methods reach the
 * hero through the pointer it sets. A refresh event only passes the place on to the hero's stats;
 * the block is computed in UpdateStats.
 */
#include "stats/StatSource.h"

#include <array>

#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"

namespace game {

// Sources register while static objects are being initialized, in no fixed order across source
// files. Constant initialization has the table ready, all null, before the first of them.
static constinit std::array<StatSource::Factory, static_cast<int>(eStatSource::Count)> factories{};

bool StatSource::Register(eStatSource place, Factory factory) {
    factories[static_cast<int>(place)] = factory;
    return true;
}

bool StatSource::IsKnown(eStatSource place) { return factories[static_cast<int>(place)]; }

std::unique_ptr<StatSource> StatSource::Create(eStatSource place) {
    const Factory factory = factories[static_cast<int>(place)];
    // A place without a factory gets the base class, whose block holds just what is written
    // through ChangeStat.
    return factory ? factory() : std::make_unique<StatSource>();
}

static void FollowRefresh(eStatSource place, StatSource* source) {
    const auto follow = [&](auto& event) {
        // The source is captured by value, because the handler outlives this call.
        event.Add(
            source, [source](auto...) { source->Refresh(); }, eSpan::Life);
    };
    using enum eStatSource;
    using Hub = KxEventHandler;
    // clang-format off
    switch (place) {
        case Equipment: return follow(Hub::CallEquipStatsRefresh);
        case Training: return follow(Hub::CallTrainingStatsRefresh);
        case Awakening: return follow(Hub::CallAwakeningStatsRefresh);
        case Card: return follow(Hub::CallCardStatsRefresh);
        case Collection: return follow(Hub::CallCollectionStatsRefresh);
        case Mastery: return follow(Hub::CallMasteryStatsRefresh);
        case Skill: return follow(Hub::CallSkillStatsRefresh);
        case Clover: return follow(Hub::CallCloverStatsRefresh);
        case Wing: return follow(Hub::CallWingStatsRefresh);
        case Altar: return follow(Hub::CallAltarStatsRefresh);
        case Costume: return follow(Hub::CallCostumeStatsRefresh);
        case Pvp: return follow(Hub::CallPVPStatsRefresh);
        case RuneBuff: return follow(Hub::CallRuneBuffStatsRefresh);
        case Title: return follow(Hub::CallTitleStatsRefresh);
        case Pet: return follow(Hub::CallPetBuffStatsRefresh);
        case EventBuff: return follow(Hub::CallEventBuffStatsRefresh);
        case TranscendDungeon: return follow(Hub::CallDungeonTranscendStatsRefresh);
        // Buffs are written straight into their block, so no event is followed for them.
        case Buff: case Count: return;
    }
    // clang-format on
}

void StatSource::Init(eStatSource place, HeroEntity& hero) {
    _place = place;
    _hero = &hero;
    // Place and hero are set before this, as the handlers use both.
    FollowRefresh(place, this);
    FollowCombat();
}

void StatSource::Refresh() { _hero->_heroStats.Refresh(_place); }

void StatSource::UpdateStats() {
    // Going through ChangeStat marks the block as changed even if Compute then adds nothing, so
    // stats that fell away also reach the totals.
    ChangeStat().ResetValue();
    Compute();
}

bool StatSource::IsMyHero(const Entity* actor) const { return actor == _hero; }

const UserDataEntity& StatSource::Record() const { return *_hero->GetUserData(); }

const Stat& StatSource::Totals() const { return _hero->GetStats(); }

void StatSource::AddBuff(const char* id, const char* statKey, double value, float seconds,
                         int maxStacks) const {
    KxEventHandler::CallAddBuffNesting(_hero, id, statKey, value, seconds, maxStacks, nullptr);
}

}  // namespace game
