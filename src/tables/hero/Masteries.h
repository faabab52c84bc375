#pragma once

// The nodes of the table "HeroMastery" that are no plain stats, by what they do.
namespace game::Masteries {

constexpr int BuffSkillRecovery = 4;
constexpr int SecondBlow = 6;
constexpr int MoreSecondBlows = 7;

constexpr int Anger = 11;  // a buff for normal attacks
constexpr int AngerChance = 12;
constexpr int AngerSpeed = 13;
constexpr int AngerStacksAndHealing = 17;

constexpr int CriticalCooling = 15;
constexpr int Weakening = 16;  // of who is hit by normal attacks
constexpr int WeakeningChance = 18;
constexpr int Desperation = 21;  // normal attacks of who is stunned or the like
constexpr int SkillMana = 24;
constexpr int ActiveSkillRecovery = 26;

constexpr int Focus = 28;  // a buff for active skills
constexpr int FocusRecovery = 29;
constexpr int FocusChance = 30;
constexpr int MoreFocus = 31;

constexpr int AttackSpeedWhileCooling = 32;

constexpr int Burn = 33;  // damage over time by active skills
constexpr int BurnChance = 34;
constexpr int MoreBurn = 35;
constexpr int BurnAtOnce = 43;

constexpr int Boom = 38;  // of who dies of an active skill
constexpr int BoomBurns = 39;
constexpr int BossBoom = 40;

constexpr int CriticalSpeed = 42;
constexpr int EnhancedHealing = 48;
constexpr int Meteors = 55;

constexpr int StunChance = 70;
constexpr int MoreStunChance = 71;
constexpr int StunTime = 72;
constexpr int StunnedTarget = 73;  // a buff for power attacks

constexpr int Streak = 74;  // a buff for many kills in a short time
constexpr int QuickerStreak = 75;
constexpr int StrongerStreak = 76;
constexpr int LongerStreak = 77;

inline constexpr int LongerBuffSkills[] = {79, 80};
constexpr int MonsterGuard = 81;  // while a buff skill lasts
constexpr int Guard = 82;

constexpr int Rhythm = 83;  // heals at every so many uses of active skills
constexpr int RhythmHealing = 84;
constexpr int RhythmRecovery = 85;
constexpr int RhythmDamage = 86;

constexpr int Resurrection = 88;  // a chance to stand up again
constexpr int MoreResurrections = 89;
constexpr int FreshSkills = 90;  // a chance that all skills are ready after a resurrection
constexpr int ResurrectionGuard = 91;

constexpr int Endurance = 92;  // a buff that grows with the length of a fight
constexpr int SoonerEndurance = 93;
constexpr int EnduranceAgainstBosses = 94;  // once it is full
constexpr int EnduranceAgainstMonsters = 95;

}  // namespace game::Masteries
