#pragma once

#include "battle/HitInfo.h"

namespace game {

struct SkillStatData;
struct Stat;

// What the wings, cards, passive skills and masteries of the hero behind a hit add to it. For a hit
// without a hero they add nothing.
namespace HeroPerks {

Entity* HeroOf(const HitInfo& hit);
double Mastery(const HitInfo& hit, int id);
double ValueOf(const SkillStatData& skill);

// What the stats of a hero, or of his wolf, add to a hit beside its damage.
void AddStats(HitInfo& hit, const Stat& stats, double increaseFactor = 1);

double RollWingFactor(const HitInfo& hit, int optionType);
double CardCriticalRate(const HitInfo& hit);                  // of a normal attack, in percent
double LowHpBonus(const HitInfo& hit, const Entity& target);  // a fraction
double HighHpCriticalPower(const HitInfo& hit);               // percent

// Starts what striking a stunned target earns, and returns the factor on the end damage.
double StrikeStunned(const HitInfo& hit);

// Enough plain monsters within a time earn a buff.
void CountKill(const HitInfo& hit, const Entity& target);

void StartChain(const HitInfo& hit, Entity& first);
void BurstDemon(const HitInfo& hit, Vector3 place, Vector3 shownPlace);

}  // namespace HeroPerks
}  // namespace game
