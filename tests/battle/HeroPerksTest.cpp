#include "battle/HeroTest.h"
#include "playerdata/growth/MasteryUserData.h"
#include "stats/SkillStatData.h"

namespace game {
namespace {

class HeroPerksTest : public HeroTest {
protected:
    // The hero stays where he is and strikes only when a test says so.
    HeroPerksTest() {
        Run();
        Hero->SetPause(true);
    }

    HitInfo Blow(int damage) {
        HitInfo hit = Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack);
        hit._damage = damage;
        hit._criticalPer = 0;
        return hit;
    }
};

TEST_F(HeroPerksTest, TwoPassivesDependOnTheHpThatIsLeft) {
    EquipPassives({28, 29});
    Entity& monster = Dummy({5, 0, 0});
    monster.BeHit(Blow(1000));
    monster.SetHp(100000);
    monster.BeHit(Blow(1000));
    EXPECT_EQ(Hits.at(0)._damage.ToInt(), 1000);
    EXPECT_NEAR(Hits.at(1)._damage.ToInt(),
                1000 + 10 * Hero->_heroStats.GetSkillStatData(28)->GetValue0(), 10);

    const double healthy = Hero->GetCriticalDamagePer(Blow(1));
    Hero->SetHp(1);
    EXPECT_NEAR(healthy - Hero->GetCriticalDamagePer(Blow(1)),
                Hero->_heroStats.GetSkillStatData(29)->GetValue0() / 100, 1e-9);
}

TEST_F(HeroPerksTest, AStreakOfKillsAndAStunnedTargetEarnBuffs) {
    Record().GetMastery(73)._level = Record().GetMastery(74)._level = 1;
    for (int kill = 0; kill < KxSpecData::GetOptionInt("mastery_74_option"); ++kill) {
        EXPECT_EQ(Hero->FindBuff("mastery_74"), nullptr);
        Dummy({5, 0, 0}).BeHit(Blow(2000000));
    }
    EXPECT_GT(Hero->GetStats().mastery74_end_damage, 0);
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
    monster.SetDemon(9, hit);
    EXPECT_TRUE(monster.IsDemon());
    Run(2);
    EXPECT_FALSE(monster.IsDemon());
    EXPECT_EQ(Hits.size(), 3U);

    monster.SetDemon(1, hit);
    gameState.StageType = eStageType::StageBoss;
    Run(3);
    EXPECT_FALSE(monster.IsDemon());
    EXPECT_EQ(Hits.size(), 3U);
}

TEST_F(HeroPerksTest, TheHerosMarkComesAndGoesWithTheAilment) {
    const GameObject& head = Hero->GetDamageTextTransform();
    KxEventHandler::CallAddBuffNesting(Hero, "stun", "stun", 1, 0.5, 1, nullptr);
    EXPECT_NE(head.Find("FX_Stun"), nullptr);
    Run(0.75);
    EXPECT_EQ(head.Find("FX_Stun"), nullptr);
}

}  // namespace
}  // namespace game
