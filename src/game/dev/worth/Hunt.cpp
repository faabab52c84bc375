/*
 * Plays 100 seconds of the running game with one skill made ready at intervals, and counts what it
 * does to the monsters that come. Hunt drives the frames and hands each enemy to a callback before
 * each one, which sets the enemy's health. MeasureHunt counts blows through Blows, and
 * MeasureMercy counts deaths through HushCount.
 */
#include "game/dev/worth/Hunt.h"

#include <cmath>
#include <functional>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/time/Time.h"
#include "game/dev/worth/Blows.h"
#include "shell/KxUi.h"
#include "skills/HeroSkillEntity.h"

namespace game {
namespace {

// With its weapon in his hand. 0 is none of them.
void ReadyOnly(HeroEntity& hero, int wanted) {
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        for (SkillData* skill : hero.GetSkillEntity()->GetSkillList(weapon)) {
            const bool isWanted = skill->_skillIdx == wanted;
            // A full _curCool means ready, so the others are held at 0 in every frame.
            skill->_curCool = isWanted ? skill->GetMaxCoolTime() : 0;
            if (isWanted && hero.GetWeaponType() != weapon)
                hero.SetWeapon(static_cast<int>(weapon), true);
        }
    }
    hero.GetSkillEntity()->ResetSwapCool();
}

struct HushCount : Object {
    double Sum = 0;

    HushCount() {
        KxEventHandler::CallEnemyDeath.Add(
            this, [this](Enemy*, bool isForced) { Sum += isForced ? 0 : 1; });
    }
};

void Hunt(int skill, int seed, const std::function<void(Enemy&)>& meet) {
    constexpr double Seconds = 100, Pause = 2, ReadyTime = 0.3;
    HeroEntity& hero = *KxEntity::GetHeroEntity();
    Random::SetSeed(seed);
    const double end = Time::RealNow() + Seconds;
    while (Time::RealNow() < end) {
        // Ready for the last 0.3 of every 2 seconds: with 98.2 seconds left the remainder is 0.2
        // and the skill is ready, with 99 left it is 1 and it is not.
        const bool isReady = std::fmod(end - Time::RealNow(), Pause) < ReadyTime;
        ReadyOnly(hero, isReady ? skill : 0);
        hero.SetHp(hero.GetMaxHp());
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
            if (auto* monster = dynamic_cast<Enemy*>(enemy.Get())) meet(*monster);
        }
        if (Time::IsPaused()) KxUi::AllClosePopup();  // somebody offers him something
        Script::RunFrame();
    }
}

}  // namespace

Yields MeasureHunt(int skill, int seed) {
    Blows blows;
    Hunt(skill, seed, [&](Enemy& enemy) {
        enemy.SetHp(BigInt(1));
        blows.Follow(enemy);
    });
    return {{"monsters struck in a hunt", blows.CountOf(skill)}};
}

Yields MeasureMercy(int skill, int seed, bool isAtHalf) {
    static const BigInt endless = BigInt::PowerOfTen(200);
    const Stat& stats = KxEntity::GetHero()->GetStats();
    const double percent =
        isAtHalf ? 40 : 4 + stats.kill_monster_hp_per + stats.kill_monster_hp_per_and_boss_cri_dmg;
    const HushCount hushed;
    Hunt(skill, seed, [&](Enemy& enemy) {
        if (enemy.GetMaxHp() < endless) enemy.SetStatHp(endless);
        // Set back before each frame, so that blows do not add up to a kill.
        enemy.SetHp(ScaledByPercent(enemy.GetMaxHp(), percent));
    });
    return {{"monsters hushed at once", hushed.Sum}};
}

}  // namespace game
