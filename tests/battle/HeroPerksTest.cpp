/*
 * Exercises what a hero's skills, masteries, costumes and wings do to his blows, stats and buffs.
 * Most tests put sleeping monsters from Dummy in front of a paused hero, strike them with a
 * prepared Blow, and read the outcome from the recorded hits, the hero's stats or his buffs. Time
 * moves only through Run, so timed effects are checked shortly before and after they are due.
 */
#include "battle/HeroTest.h"
#include "battle/monsters/EnemySummonGroup.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "stats/SkillStatData.h"
#include "tables/collection/WingTables.h"

namespace game {
namespace {

class HeroPerksTest : public HeroTest {
protected:
    // The hero stays where he is and strikes only when a test says so.
    HeroPerksTest() {
        // The hero gets to run once before the pause is set.
        Run();
        Hero->SetPause(true);
    }

    HitInfo Blow(int damage) {
        HitInfo hit = Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack);
        hit._damage = damage;
        // With no critical chance, the damage a test sets is not blurred by a roll.
        hit._criticalPer = 0;
        return hit;
    }
};

TEST_F(HeroPerksTest, TwoPassivesDependOnTheHpThatIsLeft) {
    EquipPassives({28, 29});
    Entity& monster = Dummy({5, 0, 0});
    monster.BeHit(Blow(1000));
    // 100000 is a tenth of the monster's 1000000 hp. The first blow, near full hp, stays at 1000;
    // the second gains the value of passive 28 as a percentage, and one percent of 1000 is 10.
    monster.SetHp(100000);
    monster.BeHit(Blow(1000));
    EXPECT_EQ(Hits.at(0)._damage.ToInt(), 1000);
    EXPECT_NEAR(Hits.at(1)._damage.ToInt(),
                1000 + 10 * Hero->_heroStats.GetSkillStatData(28)->GetValue0(), 10);

    // Only the hero's own hp changes between the two readings, so the difference is what passive
    // 29 gives. Its table value is a percentage, hence the division by 100.
    const double healthy = Hero->GetCriticalDamagePer(Blow(1));
    Hero->SetHp(1);
    EXPECT_NEAR(healthy - Hero->GetCriticalDamagePer(Blow(1)),
                Hero->_heroStats.GetSkillStatData(29)->GetValue0() / 100, 1e-9);
}

TEST_F(HeroPerksTest, AStreakOfKillsAndAStunnedTargetEarnBuffs) {
    Record().GetMastery(73)._level = Record().GetMastery(74)._level = 1;
    // The buff is looked for before each kill, so it must not come until the configured number is
    // reached. 2000000 damage against 1000000 hp makes every blow a kill.
    for (int kill = 0; kill < KxSpecData::GetOptionInt("mastery_74_option"); ++kill) {
        EXPECT_EQ(Hero->FindBuff("mastery_74"), nullptr);
        Dummy({5, 0, 0}).BeHit(Blow(2000000));
    }
    EXPECT_GT(Hero->GetStats().mastery74_end_damage, 0);
    // The count starts again at 0 once the streak has paid out.
    EXPECT_EQ(Hero->GetNormalMonsterKillCnt(), 0);

    EXPECT_EQ(Hero->FindBuff("mastery_73"), nullptr);
    HitInfo stunning = Blow(1);
    stunning._stunPer = 100;
    stunning._stunDuration = 1;
    Dummy({5, 0, 0}).BeHit(stunning);
    EXPECT_NE(Hero->FindBuff("mastery_73"), nullptr);
}

TEST_F(HeroPerksTest, AChainThatKillsItsFirstTargetKillsItOnce) {
    KxEventHandler::CallEnemyDeath.Add(nullptr, [&](Enemy*, bool) { Log.push_back("dead"); });
    HitInfo hit = Blow(2000000);
    hit._isChain = true;
    // BeHit answers false although the target dies, so the death is counted through the event
    // instead.
    EXPECT_FALSE(Dummy({5, 0, 0}).BeHit(hit));
    EXPECT_EQ(Log, Lines{"dead"});
}

TEST_F(HeroPerksTest, ADemonMarkBurstsAtItsFirstTimeWithItsNewestHit) {
    Entity& monster = Dummy({5, 0, 0});
    monster.SetDemon(1, {});
    EXPECT_FALSE(monster.IsDemon()) << "no hero is behind it";

    HitInfo hit = Blow(10);
    monster.SetDemon(1, hit);
    Run(0.75);
    hit._etcValue = 1;
    // The second mark asks for 9 seconds but does not postpone the burst: 2.75 seconds after the
    // first mark it is over. The changed _etcValue tells the newer hit from the older one.
    monster.SetDemon(9, hit);
    EXPECT_TRUE(monster.IsDemon());
    Run(2);
    EXPECT_FALSE(monster.IsDemon());
    EXPECT_EQ(Hits.size(), 3U);

    monster.SetDemon(1, hit);
    // The stage changes while the mark is running. It still ends, but adds no hit to the three
    // already recorded.
    gameState.StageType = eStageType::StageBoss;
    Run(3);
    EXPECT_FALSE(monster.IsDemon());
    EXPECT_EQ(Hits.size(), 3U);
}

TEST_F(HeroPerksTest, ADemonMarkBurstsWhereItsBearerFellAndSparesTheNextLife) {
    Entity& bearer = Dummy({5, 0, 0});
    const Entity& neighbour = Dummy({6, 0, 0});
    bearer.SetDemon(2, Blow(10));
    bearer.Death(false);
    Run(1.5);
    ASSERT_FALSE(bearer.GetGameObject().IsActive());
    // This spawn comes at 1.5 seconds, before the mark's 2 seconds are up. If the bearer's object
    // is used again, it now stands far off at -5, and the burst must still strike only the
    // neighbour at 6.
    Dummy({-5, 0, 0});
    Run(1);
    ASSERT_EQ(Hits.size(), 1U);
    EXPECT_EQ(Hits[0]._target.Get(), &neighbour);
}

TEST_F(HeroPerksTest, ACampWakesForAHeroWhoseBodyIsSwitchedOff) {
    // Created inactive, so that the area and the member are in place before the camp starts.
    GameObject& camp = GameObject::Create("Camp", nullptr, false);
    Collider& area = camp.AddComponent<Collider>();
    area.IsArea = true;
    area.Radius = 2;
    camp.AddComponent<EnemySummonGroup>();
    Entity& member = *Templates::Create("EnemyDewSlime", &camp).GetComponent<Entity>();
    Hero->GetCircleColl()->SetEnabled(false);
    // At distance 3 he is outside the radius of 2, and at 1.5 he is inside. Only his position
    // decides, since his collider is off.
    Hero->SetPosition({3, 0, 0});
    camp.SetActive(true);
    Run(0.25);
    EXPECT_TRUE(member.IsSleep()) << "his reach does not count";
    Hero->SetPosition({1.5F, 0, 0});
    Run(0.25);
    EXPECT_FALSE(member.IsSleep());
}

TEST_F(HeroPerksTest, LayersAreReckonedInHundredths) {
    Buff("hp_per", 100);
    Buff("hyper_hp_per", 164);
    // Compared exactly, so that a rounding slip in either percentage shows up.
    EXPECT_EQ(Hero->GetMaxHp().ToInt(), 18200);
}

TEST_F(HeroPerksTest, CostumesStrengthenTheStartAndTheEndOfADungeon) {
    Record().Costume()._newStatDic = {{10, {2.9, 30}}, {116, {5, 40}}};
    Hero->StartDungeonEnterBuff();
    // 5.1 seconds lie just above the 5 stored for entry 116, so its 40 is not granted yet; at
    // exactly 5.0 it is.
    Hero->ApplyNormalDungeonRamainTimeBuff(5.1F);
    EXPECT_EQ(Hero->GetStats().costume_special_10_value, 30);
    EXPECT_EQ(Hero->GetStats().costume_buff_attack_damage_per, 0);
    for (const float remaining : {5.0F, 3.0F, 1.0F}) {
        Hero->ApplyNormalDungeonRamainTimeBuff(remaining);
        EXPECT_EQ(Hero->GetStats().costume_buff_attack_damage_per, 40);
        // The bonus is gone 1.75 seconds after the last call, so each call in the loop has to
        // grant it afresh. The three waits, 5.25 seconds together, also outlast the starting
        // bonus.
        Run(1.75);
    }
    EXPECT_EQ(Hero->GetStats().costume_special_10_value, 0);
    EXPECT_EQ(Hero->GetStats().costume_buff_attack_damage_per, 0);
}

TEST_F(HeroPerksTest, AWingMultipliesTheBonusAgainstItsKindOfTarget) {
    // Stands in for a hero with one wing option: Row answers for the number in Option, and any
    // other number gets null.
    struct WingedHero : HeroEntity {
        const WingLevelSpecData* GetWingLevelSpecData(int option) const override {
            return option == Option ? &Row : nullptr;
        }
        WingLevelSpecData Row{.value1 = 3, .value2 = 100};
        int Option = 0;
    };
    auto& winged = GameObject::Create("Winged", nullptr, false).AddComponent<WingedHero>();
    winged.SetUserData(&Record());
    HitInfo hit = Blow(1000);
    hit._heroEntity = &winged;
    hit._monsterDmgPer = hit._bossDmgPer = 0.5;
    const auto damageTo = [&](eUnitType unit) {
        // BeHitDamage writes the result into the hit it is given, so each call works on its own
        // copy.
        HitInfo landed = hit;
        AddEnemy({5, 0}, unit).BeHitDamage(landed);
        return landed._damage.ToInt();
    };
    winged.Option = 5;
    // The wing triples the bonus, not the whole damage: 1000 * (1 + 0.5 * 3) = 2500. Without it,
    // 1000 * 1.5 = 1500.
    EXPECT_EQ(damageTo(eUnitType::Boss), 2500);
    EXPECT_EQ(damageTo(eUnitType::None), 1500);
    winged.Option = 6;
    EXPECT_EQ(damageTo(eUnitType::None), 2500);
    // A row whose value2 is 0 changes nothing, even when the option matches.
    winged.Row.value2 = 0;
    EXPECT_EQ(damageTo(eUnitType::None), 1500);
}

TEST_F(HeroPerksTest, TheHerosMarkComesAndGoesWithTheAilment) {
    const GameObject& head = Hero->GetDamageTextTransform();
    KxEventHandler::CallAddBuffNesting(Hero, "stun", "stun", 1, 0.5, 1, nullptr);
    EXPECT_NE(head.Find("FX_Stun"), nullptr);
    // The stun was given 0.5 seconds, so 0.75 is past its end.
    Run(0.75);
    EXPECT_EQ(head.Find("FX_Stun"), nullptr);
}

}  // namespace
}  // namespace game
