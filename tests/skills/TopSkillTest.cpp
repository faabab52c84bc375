// What the top-grade skills do beyond their first hit.

#include "skills/SkillTest.h"

namespace game {
namespace {

class TopSkills : public SkillTest {
protected:
    // Brings the attack damage to 1000, whatever the hero starts with, and takes 10 off the
    // critical rate, so that expected damage follows from percentages alone: a skill value of 200
    // deals 2000.
    TopSkills() {
        Buff("attack_damage", 1000 - Hero->GetStats().attack_damage.ToDouble());
        Buff("critical_rate", -10);
    }

    // A failed ASSERT_TRUE returns from this helper only, not from the calling test. The normal
    // attack comes after the cast because it sets off what the cast has prepared.
    void Proc(int id) {
        Play(0.04);
        ASSERT_TRUE(Cast(id));
        Hero->NormalAttack(true);
    }

    std::vector<double> DamageOf(int idx) const {
        std::vector<double> damage;
        for (const HitInfo& hit : Hits) {
            if (hit._idx == idx) damage.push_back(hit._damage.ToDouble());
        }
        return damage;
    }
};

TEST_F(TopSkills, TheBlanketDrawsInAllButTheProtectedAndFallsWithTheHero) {
    Target({2, 0});
    const Entity& firm = Target({5.5F, 0});
    const Entity& loose = Dummy({2, 4});
    ASSERT_TRUE(Cast(37));
    Play(0.6);
    EXPECT_EQ(firm.GetPosition(), (Vector3{5.5F, 0}));
    EXPECT_NEAR(loose.GetPosition().Y, 4 - 3 * 0.6, 0.2);
    EXPECT_EQ(CountHits(37, &firm), 0);

    Hero->Death(false);
    Hits.clear();
    Play(0.4);
    EXPECT_EQ(CountHits(37) + CountOut("FX_Skill37"), 0);
}

TEST_F(TopSkills, TheHushReachesEverybodyOnce) {
    Design(38, 200, 3, 101);
    Rune(379, 2);
    const Entity* targets[] = {&Target({30, 0}), &Target({-9, 2}), &Target({1, 0})};
    Proc(38);
    Play(1.5);
    for (const Entity* target : targets) EXPECT_EQ(CountHits(38, target), 1);
    EXPECT_EQ(CountOut("FX_Skill38"), 0);
}

TEST_F(TopSkills, TheStarCoolsItsSkillForEachKill) {
    Rune(390, 2);
    for (int i = 0; i < 3; ++i) Target({6, 0.01F * static_cast<float>(i)}).SetHp(1);
    ASSERT_TRUE(Cast(39));
    Play(0.5);
    // _curCool counts up: 0.5 seconds have passed and three kills add the rune's 2 seconds each,
    // 6.5 in all. The tolerance allows for one frame of 0.02.
    EXPECT_NEAR(Skills.GetSkillData(39)->_curCool, 0.5 + 3 * 2, 0.03);
}

TEST_F(TopSkills, ARocketHitsItsTargetAndThenAllAround) {
    Design(40, 200, 150, 101);
    Rune(398, 100);
    Rune(399, 2);
    Target({5, 0});
    Proc(40);
    Play(0.6);
    // 1000 at 200 percent is 2000 for the direct hit; the burst takes 150 percent of that, doubled
    // twice, which is 12000.
    EXPECT_EQ(DamageOf(40), (std::vector<double>{2000, 2000 * 1.5 * 2 * 2}));

    // The size counts for the burst that has it.
    Hits.clear();
    Rune(400, 50);
    Dummy({8.8F, 0});
    Hero->NormalAttack(true);
    Play(0.6);
    // The direct hit, then one burst hit each for the target and the dummy 3.8 away. 6000 is one
    // doubling less than before.
    EXPECT_EQ(DamageOf(40), (std::vector<double>{2000, 6000, 6000}));
    // 1.2 seconds have passed since the cast, so this ends 0.2 seconds beyond the duration.
    Play(KxSpecData::GetOptionValue("skill_40_duration") - 1);
    EXPECT_EQ(Skills._skill40Per, 0);
}

TEST_F(TopSkills, TheSunflowerNeedsSomebodyNearAndBloomsAlongWithOtherSkills) {
    Rune(417, 10);
    Rune(418, 100);
    Rune(424, 30);
    Entity& target = Dummy({5, 0});
    EXPECT_TRUE(Ready(42).IsAvailable());
    EXPECT_FALSE(Cast(42));

    target.SetPosition({3, 0});
    ASSERT_TRUE(Cast(42));
    EXPECT_EQ(CountOut("FX_Skill42"), 8);
    Play(0.5);
    EXPECT_EQ(target.GetStats().blind, 30);
    EXPECT_EQ(Hero->GetStats().end_skill_damage_per, 50);  // also from blades that hit nobody

    Equip({39, 42});
    // Only skill 39 is used, yet eight blades are out and skill 42 keeps its full cooldown.
    ASSERT_TRUE(Skills.UseSkill(Skills.GetSkillData(39), false));
    EXPECT_EQ(CountOut("FX_Skill42"), 8);
    EXPECT_TRUE(Skills.GetSkillData(42)->IsCoolMax());
}

TEST_F(TopSkills, AFireflyTurnsToAnotherTargetAndBurstsThere) {
    Design(45, 200, 3, 101);
    Rune(450, 100);
    // Target also aims the hero, so the last call decides: he attacks first, and other is left as
    // the one to turn to.
    const Entity& other = Target({0, 9});
    Entity& first = Target({8, 0});
    Proc(45);
    Play(0.1);
    first.ForceDeath();
    Play(1);
    const double burst = 4000 * KxSpecData::GetSkill(45)->value_3 / 100;
    EXPECT_EQ(DamageOf(45), (std::vector<double>{2000, burst}));
    EXPECT_EQ(CountHits(45, &other), 2);
}

// As an opponent is when his match ends.
TEST_F(TopSkills, AllEffectsEndWithoutAHitWhenTheirHeroIsDestroyed) {
    Equip({37, 38, 42, 43}, {39, 40, 44, 45});
    Target({3, 0});
    for (const int id : {37, 39, 42, 43, 44})
        ASSERT_TRUE(Skills.UseSkill(Skills.GetSkillData(id), false));
    Skills._skill38Per = Skills._skill40Per = Skills._skill45Per = 101;
    Skills.OnDaggerAttack();
    Skills.OnBowAttack();
    // No frame runs between the skills and this, so each effect is cut off before it can land a
    // hit.
    Hero->GetGameObject().Destroy();
    Play(4);
    EXPECT_TRUE(Hits.empty());
    for (const char* name : {"FX_Skill37", "FX_Skill38", "FX_Skill39", "FX_Skill40", "FX_Skill42",
                             "DoppelgangerDagger", "FX_Skill44", "FX_Skill45"}) {
        EXPECT_EQ(CountOut(name), 0) << name;
    }
}

}  // namespace
}  // namespace game
