/*
 * Checks what happens between a blow being dealt and hp being lost: whether it lands, how bonuses
 * and reductions change it, and who is told of the hit and the death. Two bare puppets, Ally and
 * Foe, replace real characters, so each stat a test sets is the only influence on the result.
 * Later tests ask the attacker for a HitInfo instead and check the damage it starts with. Expected
 * numbers are exact except where chance or movement is involved.
 */
#include "battle/BattleTest.h"
#include "core/enums/StageType.h"

namespace game {
namespace {

class HitTest : public BattleTest {
protected:
    // What a blow of 1000 takes from a target with plenty of hp.
    BigInt Loss(Puppet& target, HitInfo hit) {
        // Both the maximum and the current hp are set, because callers may have reset the stats. A
        // million leaves room for every bonus tested here, so death never cuts the loss short.
        target.Stats.hp = 1000000;
        target.SetHp(1000000);
        // Attacker and damage are overwritten here, so a caller can only shape the other fields of
        // the hit. The hit is a copy and the caller's stays as it was.
        hit._entity = &Ally;
        hit._damage = 1000;
        target.BeHit(hit);
        return 1000000 - target.GetHp();
    }

    Puppet& Ally = Add(eTeamType::My);
    Puppet& Foe = AddEnemy();
};

TEST_F(HitTest, KillsOnceAndTellsWhoDidIt) {
    Foe.CallBackBeHit.Add(
        nullptr, [&](Entity*, const HitInfo* hit) { Log.push_back(hit->_damage.ToText()); });
    Foe.CallBackDeath.Add(nullptr, [&](Entity*) { Log.push_back("dead"); });
    // Damage below 1 is raised to 1, so -5 takes one hp. 999 of 1000 hp reads as a rate of 0.99,
    // cut down to hundredths and not rounded to 1.
    EXPECT_FALSE(Foe.BeHit(Blow(Ally, -5)));
    EXPECT_EQ(Foe.GetHpRate(), 0.99F);
    EXPECT_TRUE(Foe.BeHit(Blow(Ally, 2000)));
    // A blow on the dead returns false and reaches neither callback, as the log shows. The logged
    // 2000 is the full damage, not the 999 hp that were left.
    EXPECT_FALSE(Foe.BeHit(Blow(Ally, 1)));
    EXPECT_EQ(Log, (Lines{"1", "2000", "dead"}));
    EXPECT_EQ(Foe.GetHp(), 0);
    EXPECT_EQ(Foe.GetFinishTarget(), &Ally);
    EXPECT_TRUE(KxEntity::ins->IsEnemyEmpty());
}

TEST_F(HitTest, AHitInsideAHitKillsOnlyOnce) {
    Foe.CallBackDeath.Add(nullptr, [&](Entity*) { Log.push_back("dead"); });
    // The critical event is raised while the outer blow is still being worked out. The handler's
    // 1000 kills Foe first, so the outer BeHit returns false and no second death is reported.
    KxEventHandler::CallHeroCriticalHit.Add(
        nullptr, [&](Entity*, HitInfo*, Entity* target) { target->BeHit(Blow(Ally, 1000)); });
    HitInfo hit = Blow(Ally, 5000);
    hit._criticalPer = 101;
    EXPECT_FALSE(Foe.BeHit(hit));
    EXPECT_EQ(Log, Lines{"dead"});
}

TEST_F(HitTest, SomeHitsDoNotLand) {
    // BeHit returns true only for a kill, so landing is judged by the change in hp.
    const auto lands = [&](const HitInfo& hit) {
        const BigInt before = Foe.GetHp();
        Foe.BeHit(hit);
        return Foe.GetHp() != before;
    };
    const auto landsWith = [&](auto& setting, auto value) {
        // Each obstacle is put in place for one blow and then taken away again, so that the checks
        // do not influence each other.
        const auto kept = std::exchange(setting, value);
        const bool hasLanded = lands(Blow(Ally, 1));
        setting = kept;
        return hasLanded;
    };
    EXPECT_FALSE(landsWith(gameState.IsAllEntityStop, true));
    EXPECT_FALSE(landsWith(Foe.Stats.invincible, 1));
    EXPECT_FALSE(landsWith(Ally.Stats.blind, 100));

    Puppet& gone = Add(eTeamType::My);
    // Made while its attacker is alive and used again after he is destroyed; the first use shows
    // that the hit itself is able to land.
    const HitInfo late = Blow(gone, 1);
    Foe.SetTarget(&gone);
    EXPECT_TRUE(lands(late));
    gone.ForceDeath();
    EXPECT_FALSE(lands(Blow(Ally, 1))) << "its target is dead";
    gone.GetGameObject().Destroy();
    EXPECT_FALSE(lands(late));

    Ally.Become(eUnitType::Hero);
    Foe.Become(eUnitType::Hero);
    EXPECT_FALSE(lands(Blow(Ally, 1)));
}

TEST_F(HitTest, EvasionIsWeighedAgainstHit) {
    // Evasion beyond the attacker's hit lowers the chance to 300 / (300 + excess). Hit 100 raised
    // by 100 percent is 200, so evasion 250 gives 300 / 350, about 430 of 500 blows; 500 gives a
    // half, and 2900 gives a tenth.
    SetOptions({{"const_hit", 300}});
    int advice = 0;
    gameState.NeedHit.Add(nullptr, [&] { ++advice; });
    const auto landed = [&](double evasion) {
        Foe.Stats.evasion = evasion;
        // 500 blows of 1 damage cannot kill a target with 1000 hp, so the hp lost is the number of
        // blows that landed.
        Foe.SetHp(1000);
        for (int i = 0; i < 500; ++i) Foe.BeHit(Blow(Ally, 1));
        return 1000 - Foe.GetHp().ToInt();
    };
    Ally.Stats.hit = 100;
    Ally.Stats.hit_per = 100;
    EXPECT_EQ(landed(200), 500);
    EXPECT_NEAR(landed(250), 430, 40);
    EXPECT_EQ(advice, 0);
    EXPECT_NEAR(landed(500), 250, 40);
    // The advice is raised for every blow at this chance, including those that land; at evasion
    // 250 it was not raised at all.
    EXPECT_EQ(advice, 500);
    EXPECT_NEAR(landed(2900), 50, 25);
}

TEST_F(HitTest, TheArenaAddsUpDamageInPlaceOfHp) {
    gameState.StageType = eStageType::Pvp;
    Puppet& rival = Add(eTeamType::Pvp1, {}, eUnitType::Hero);
    // Invincibility does not keep the damage from being counted in the arena.
    rival.Stats.invincible = 1;
    rival.Stats.pvp_damage_reflect_per = 7.9;
    Ally.Stats.pvp_damage_reflect_per = 50;
    EXPECT_FALSE(rival.BeHit(Blow(Ally, 5000)));
    EXPECT_EQ(gameState.PvpDmg1, 5000);
    // 7.9 percent counts as 7, and 7 percent of 5000 is 350. Ally's own 50 percent does not send
    // that back again, as PvpDmg1 stays at 5000.
    EXPECT_EQ(gameState.PvpDmg2, 350);
    EXPECT_EQ(rival.GetHp(), 1000);
}

TEST_F(HitTest, TheCrystalNeverWearsDown) {
    gameState.StageType = eStageType::DungeonCrystal;
    EXPECT_FALSE(Foe.BeHit(Blow(Ally, 5000)));
    // The hp still reads exactly 10^600 after a blow of 5000.
    EXPECT_EQ(Foe.GetHp(), BigInt::PowerOfTen(600));
}

TEST_F(HitTest, OnlyPlainMonstersDieOutright) {
    Ally.Stats.kill_blood_per = 10.9;
    Ally.SetHp(500);
    // 991 leaves 9 of 1000 hp, yet the monster dies. Ally gains nothing, because the damage alone
    // would not have killed it.
    EXPECT_TRUE(Foe.BeHit(Blow(Ally, 991)));
    EXPECT_EQ(Ally.GetHp(), 500) << "only the damage itself feeds him";
    EXPECT_TRUE(AddEnemy().BeHit(Blow(Ally, 1000)));
    // 10.9 percent counts as 10, which is 100 of Ally's 1000 hp.
    EXPECT_EQ(Ally.GetHp(), 600);
    HitInfo hit = Blow(Ally, 700);
    // 700 leaves 30 percent, below the 35 set here, so a plain monster dies at once, again without
    // healing Ally. The boss needs a second blow, and that real kill brings him from 600 to 700.
    hit._monsterKillHpPer = 0.35;
    EXPECT_TRUE(AddEnemy().BeHit(hit));
    Puppet& boss = AddEnemy({}, eUnitType::Boss);
    EXPECT_FALSE(boss.BeHit(hit));
    EXPECT_TRUE(boss.BeHit(hit));
    EXPECT_EQ(Ally.GetHp(), 700);
}

TEST_F(HitTest, TheFirstSurvivorSpendsTheCallback) {
    HitInfo hit = Blow(Ally, 100);
    std::vector<Entity*> called;
    hit.HitCallBack.Add(nullptr,
                        [&](Entity*, const HitInfo*, Entity* target) { called.push_back(target); });
    Foe.SetHp(50);
    Puppet& second = AddEnemy();
    // All three targets get the same HitInfo. Foe dies of it and leaves the callback unused, the
    // second target survives and uses it up, and nothing remains for the third.
    for (Puppet* target : {&Foe, &second, &AddEnemy()}) target->BeHit(hit);
    EXPECT_EQ(called, std::vector<Entity*>{&second});
}

TEST_F(HitTest, StunsAndPushesUnlessProtected) {
    HitInfo hit = Blow(Ally, 1);
    hit._stunPer = 100;
    hit._stunDuration = 1;
    hit._knockBackValue = 2;
    // Placed at height 1, so its unchanged Y shows that the push did not move it.
    Puppet& sturdy = AddEnemy({0, 1});
    sturdy.SetProtected(true);
    Foe.BeHit(hit);
    sturdy.BeHit(hit);
    Step(6);
    EXPECT_TRUE(Foe.IsStun());
    EXPECT_NEAR(Foe.GetPosition().X, 3, 1e-4);
    EXPECT_FALSE(sturdy.IsStun());
    EXPECT_EQ(sturdy.GetPosition().Y, 1);
}

TEST_F(HitTest, BonusesAndReductionsChangeTheDamageAtImpact) {
    // Prepare fills in the stats and the hit; Loss is the hp that a blow of 1000 must then take.
    struct Case {
        const char* What;
        std::function<void(Stat& attacker, Stat& target, HitInfo&)> Prepare;
        int Loss;
    };
    // Percentages in stats are whole numbers, while those in a hit are mostly fractions: 25 in
    // cc_damage_per and 0.25 in _ccDamagePer add up to 50 percent. Weakening of 30.9 counts as 30,
    // and a reduction of 120 is held at 90, so 100 still gets through.
    const Case cases[] = {
        {"against monsters",
         [](Stat& a, Stat&, HitInfo& h) {
             // The card doubles the bonus and not the damage: 1 + 0.505 * 2 = 2.01. The boss bonus
             // must not count against a plain monster.
             h._monsterDmgPer = 0.505, h._bossDmgPer = 9, a.card_monster_damage_per = 100;
         },
         2010},
        {"ailment",
         [](Stat& a, Stat& t, HitInfo& h) {
             // The slow is what makes the target ailing; the next case has the same stat without
             // an ailment and gains nothing.
             t.slow = 1, a.cc_damage_per = 25, h._ccDamagePer = 0.25;
         },
         1500},
        {"no ailment", [](Stat& a, Stat&, HitInfo&) { a.cc_damage_per = 25; }, 1000},
        {"weakened", [](Stat&, Stat& t, HitInfo&) { t.weakening = 30.9; }, 1300},
        {"reduction is capped", [](Stat&, Stat& t, HitInfo&) { t.damage_reduction = 120; }, 100},
        {"three last factors",
         [](Stat& a, Stat&, HitInfo& h) {
             // The factors multiply each other: 1.1 * (1 + 0.6 + 0.4) * 1.5 = 3.3.
             h._damageIncrease = 10, a.attack_damage_per_end = 60, h._attackDamagePerEnd = 40;
             h._addDamageMultiply = 1.5;
         },
         3300},
        {"critical beyond 100",
         [](Stat& a, Stat&, HitInfo& h) {
             // The 30 points above 100 are worth 2 power each, so 140 + 60 = 200 percent.
             h._criticalPer = 130, a.critical_power = 140, a.over_critical_rate_to_power = 2;
         },
         2000},
        {"critical enhanced attack",
         [](Stat& a, Stat&, HitInfo& h) {
             // The enhanced attack's 50 percent multiplies the critical power: 2 * 1.5 = 3.
             h._criticalPer = 101, h._attackType = eAttackType::EnhanceAttack;
             a.critical_power = 200, a.enhance_attack_critical_power = 50;
         },
         3000},
    };
    for (const Case& one : cases) {
        // Both sets of stats start afresh, or one case would carry its bonuses into the next.
        Ally.Stats = Foe.Stats = {};
        HitInfo hit;
        one.Prepare(Ally.Stats, Foe.Stats, hit);
        EXPECT_EQ(Loss(Foe, hit), one.Loss) << one.What;
    }
}

TEST_F(HitTest, TheTranscendDungeonLocksWhatItCaps) {
    gameState.StageType = eStageType::DungeonTranscend;
    Ally.Stats.critical_rate = Ally.Stats.attack_speed = 80;
    EXPECT_EQ(Ally.GetCriticalPer({}), 0);
    EXPECT_EQ(Ally.GetAttackSpeed(), 0);
    Foe.Stats.transcend_dungeon_damage_reduction = 50;
    // The dungeon's own reduction takes nothing off by itself; it needs the values set below
    // before the loss changes.
    EXPECT_EQ(Loss(Foe, {}), 1000);
    Foe.Stats.damage_reduction = 80;
    Foe.Stats.transcend_dungeon_damage_reduction_lock = 20;
    EXPECT_EQ(Loss(Foe, {}), 400);
}

TEST_F(HitTest, MonsterAttacksAreDividedByTheHerosDefence) {
    const auto damage = [&] {
        return Foe.GetHitInfo(0, NoWeapon, eAttackType::NormalAttack)._damage;
    };
    KxEntity::ins->SetHero(&Ally);
    Foe.Stats.attack_damage = 10000;
    EXPECT_EQ(damage(), 100);
    // 100 percent doubles the divisor, so 100 becomes 50.
    Ally.Stats.monster_damage_down_per = 100;
    EXPECT_EQ(damage(), 50);
    Foe.Become(eUnitType::Boss);
    EXPECT_EQ(damage(), 1);
    Foe.Become(eUnitType::None);
    // -100 percent would bring the factor 1 + (-1) to 0. The attack then comes through undivided.
    Ally.Stats.monster_damage_down_per = -100;
    Ally.Stats.transcend_dungeon_buff_monster_damage_down_mul = -0.5;
    EXPECT_EQ(damage(), 10000) << "no divisor is 0";
    // The stats are cleared first, so the undivided 10000 that follows is due to the stage alone.
    Ally.Stats = {};
    gameState.StageType = eStageType::DungeonCard;
    EXPECT_EQ(damage(), 10000);
}

TEST_F(HitTest, LayersMultiplyTheirBasePercent) {
    Stat& stats = Ally.Stats;
    const auto damage = [&](eAttackType kind, int idx = 0) {
        return Ally.GetHitInfo(idx, eWeaponType::dagger, kind)._damage;
    };
    stats.attack_damage = 900;
    stats.add_weapon_attack_damage = 100.9;
    // These layers only scale the plain percentages, which are still 0. So hp stays at 1000 and
    // attack is 900 + 100, with the fraction of 100.9 dropped.
    stats.hyper_attack_damage_per = stats.hyper_hp_per = 100;
    stats.hp_multiply = 3;
    EXPECT_EQ(damage(eAttackType::None), 1000);
    EXPECT_EQ(Ally.GetMaxHp(), 1000);

    // Now the layers have something to multiply. Hp is 1000 * (1 + 0.25 * 2 * 3) = 2500. Attack is
    // 1000 * (1 + 0.25 * 2 + 0.5) = 2000, where the dagger's 50 percent is added unscaled and the
    // bow's is ignored.
    stats.attack_damage_per = stats.hp_per = 25;
    stats.dagger_attack_damage_per = 50;
    stats.bow_attack_damage_per = 999;
    EXPECT_EQ(damage(eAttackType::None), 2000);
    EXPECT_EQ(Ally.GetMaxHp(), 2500);

    stats.normal_attack_damage_per = 10;
    stats.skill_damage = 20;
    stats.active_skill_damage_per = 30;
    stats.buff_skill_damage_per = 999;
    stats.enhance_attack_damage_per = 40;
    stats.all_monster_enhance_attack_damage_per = 10;
    EXPECT_EQ(damage(eAttackType::NormalAttack), 2200);
    // Skill damage and active skill damage are added together: 2000 * (1 + 0.2 + 0.3) = 3000. The
    // 999 for buff skills must stay out.
    EXPECT_EQ(damage(eAttackType::Skill, 1), 3000);
    EXPECT_EQ(damage(eAttackType::EnhanceAttack), 3600);

    // Attack speed stops at 2.5, and what exceeds it is turned into attack damage, which rises
    // from 2000 to 3000.
    stats.attack_speed = 300;
    stats.over_attack_speed_to_attack_damage_per = 1;
    EXPECT_EQ(Ally.GetAttackSpeed(), 2.5);
    EXPECT_EQ(damage(eAttackType::None), 3000);
}

}  // namespace
}  // namespace game
