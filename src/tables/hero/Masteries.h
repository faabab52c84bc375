#pragma once

// The nodes of the table "HeroMastery" that are no plain stats, by what they do.
namespace game::Masteries {

constexpr int BuffSkillRecovery = 4;
constexpr int Desperation = 21;  // normal attacks of who is stunned or the like
constexpr int ActiveSkillRecovery = 26;
constexpr int FocusRecovery = 29;
constexpr int AttackSpeedWhileCooling = 32;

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

constexpr int FreshSkills = 90;  // a chance that all skills are ready after a resurrection

constexpr int Endurance = 92;  // a buff that grows with the length of a fight
constexpr int SoonerEndurance = 93;
constexpr int EnduranceAgainstBosses = 94;  // once it is full
constexpr int EnduranceAgainstMonsters = 95;

}  // namespace game::Masteries
