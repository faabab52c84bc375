/*
 * Casts the skill of each pet in a still bout and checks whom it reaches, how strongly, when and
 * for how long. A test overrides the stats it depends on, triggers the skill with CastSkill and
 * then plays on, since the effects come only after the cast. Hits are gathered through the match's
 * callback for changed health; buffs and healing are read from stats and health at chosen moments.
 */
#include "battle/pets/PetTest.h"

namespace game {
namespace {

// With an attack of 1000, a skill of 100 % and 3 as its first value. A stands before the caster, B
// beside A, and C far behind A.
TEST_F(PetTest, EachSkillThatHurtsHitsWhomItShouldWhenItShould) {
    struct Case {
        const char* Key;
        const char* Hits;
        double First, Last;  // seconds after the cast
    };
    // Each entry in Hits is a target and its loss of health, in the order of landing. The frog
    // alone reaches C: it strikes along the line through A, and B stands beside that line.
    const Case cases[] = {
        {"bear", "A500 B500 A500 B500", 0.42, 0.57},
        {"dinofire", "A1000 B1000", 0.66, 0.66},
        {"dinowater", "A1000 B1000", 0.66, 0.66},
        {"dragon", "A1000 B1000", 0.57, 0.57},
        {"goblin", "A1000 B1000", 0.34, 0.34},
        {"slime", "A1000 B1000", 1.42, 1.42},
        {"slimeking", "A1000 B1000", 1.42, 1.42},
        {"mushroom", "A1000 B1000 A1000 B1000 A1000 B1000", 1.52, 3.52},
        {"uparupa", "A1000 B1000 A1000 B1000 A1000 B1000", 1.52, 3.52},
        {"bat", "A1000 B1000 A1000", 0.46, 0.86},
        {"bee", "A300 A700", 0.92, 1.62},
        {"frog", "A1000 C1000", 0.64, 0.94},
        {"skeleton", "A1000 A1000 A1000", 0.46, 0.46},
        {"wolf", "A1000", 0.6, 0.6},
        {"rudolph", "A1000", 0.08, 0.08},
    };
    for (const Case& skill : cases) {
        SCOPED_TRACE(skill.Key);
        PetBout& bout = BeginStill({skill.Key}, {skill.Key, skill.Key, skill.Key});
        PetEntity& caster = bout.Left();
        caster.SetPosition({-1, 0});
        const Vector3 places[] = {{0, 0}, {0.6F, 1.2F}, {4, 0}};
        for (int slot = 0; slot < 3; ++slot) bout.Right(slot).SetPosition(places[slot]);
        caster.Stats.Atk = 1000;
        caster.Stats.SkillTarget = ePetTarget::near;
        // The fractions check that both values are cut to whole numbers: 3.7 gives the skeleton
        // three hits, and 100.9 % of 1000 is still 1000. The bat's 2.5 means two leaps after the
        // first hit, so A, B and A again.
        caster.Stats.SkillValue1 = skill.Key == std::string("bat") ? 2.5 : 3.7;
        caster.Stats.SkillValue2 = 100.9;

        std::string hits;
        std::vector<double> times;
        const double start = Time::Now();
        BigInt hp[] = {bout.Right(0).GetHp(), bout.Right(1).GetHp(), bout.Right(2).GetHp()};
        // The callback does not say who was hurt, so the health of all three is compared with what
        // was last seen.
        bout.Match().CallHpChanged.Add(&caster, [&] {
            for (int slot = 0; slot < 3; ++slot) {
                const BigInt lost = std::exchange(hp[slot], bout.Right(slot).GetHp()) - hp[slot];
                if (lost != 0)
                    hits += Format(" {0}{1}", std::string(1, "ABC"[slot]), lost.ToText());
            }
            times.push_back(Time::Now() - start);
        });
        CastSkill(caster);
        // This is longer than the latest hit at 3.52 seconds, so that a surplus hit would show up
        // too.
        Play(4.6);

        EXPECT_EQ(hits, std::string(" ") + skill.Hits);
        // The cast has used up the mana, and being hit or hitting with a skill has not refilled
        // it.
        EXPECT_EQ(caster.GetMpBar().GetMpCnt(), 0);
        // Without any hit the check above has failed already, and front() of an empty vector must
        // not be called.
        if (times.empty()) continue;
        EXPECT_NEAR(times.front(), skill.First, 0.1);
        EXPECT_NEAR(times.back(), skill.Last, 0.1);
    }
}

TEST_F(PetTest, EachBuffReachesItsWholeTeamDoesNotStackAndEnds) {
    struct Case {
        const char* Key;
        int OwnSpeed, OwnAttack, OtherSpeed;  // in times of the skill's value
    };
    for (const Case skill : {Case{"crab", 1, 0, 0}, Case{"fox", 1, 0, 0}, Case{"zombies", 1, 0, 0},
                             Case{"pumpkin", 0, 1, 0}, Case{"turtle", 0, 0, -1}}) {
        SCOPED_TRACE(skill.Key);
        PetBout& bout = BeginStill({skill.Key, "wolf"}, {"wolf", "wolf"});
        // These are copies from before the first cast. The wolf's also serve for the right team,
        // whose wolves have the same key and grade.
        const PetEntityStats caster = bout.Left().Stats, wolf = bout.Left(1).Stats;
        const double value = caster.SkillValue2 / 100;
        for (int cast = 0; cast < 2; ++cast) {
            CastSkill(bout.Left());
            Play(1.1);
        }
        // The second cast came about 1.1 seconds after the first, so its buff is now just short of
        // its end while the first would be over. The value must still be there, which shows that
        // the second cast renewed it, and must be there once: 20 % would give 1.2, not 1.4.
        Play(caster.SkillValue1 - 1.2);
        EXPECT_NEAR(bout.Left().Stats.AtkSpeed / caster.AtkSpeed, 1 + skill.OwnSpeed * value, 1e-6);
        EXPECT_NEAR(bout.Left(1).Stats.AtkSpeed / wolf.AtkSpeed, 1 + skill.OwnSpeed * value, 1e-6);
        EXPECT_NEAR(bout.Left(1).Stats.Atk.ToDouble() / wolf.Atk.ToDouble(),
                    1 + skill.OwnAttack * value, 0.01);
        EXPECT_NEAR(bout.Right(1).Stats.AtkSpeed / wolf.AtkSpeed, 1 + skill.OtherSpeed * value,
                    1e-6);

        // Now the renewed buff has run out as well, and the stats must be back exactly, without a
        // remainder from adding and taking away.
        Play(0.8);
        EXPECT_EQ(bout.Left(1).Stats.Atk, wolf.Atk);
        EXPECT_EQ(bout.Left(1).Stats.AtkSpeed, wolf.AtkSpeed);
        EXPECT_EQ(bout.Right(1).Stats.AtkSpeed, wolf.AtkSpeed);
    }
}

TEST_F(PetTest, TheHedgehogHealsItsTeamAlsoBeyondFull) {
    PetBout& bout = BeginStill({"hedgehog", "wolf"}, {"wolf"});
    bout.Left().Stats.SkillValue2 = 7;
    const BigInt full = bout.Left(1).GetMaxHp();
    CastSkill(bout.Left());
    // The healing comes between 0.8 and 1 second after the cast. As the wolf is unhurt, the full 7
    // % goes on top of its maximum.
    Play(0.8);
    EXPECT_EQ(bout.Left(1).GetHp(), full);
    Play(0.2);
    EXPECT_EQ(bout.Left(1).GetHp(), full + full * 7 / 100);
    EXPECT_GT(bout.Left().GetHp(), bout.Left().GetMaxHp());
    EXPECT_EQ(bout.Right().GetHp(), full);
}

TEST_F(PetTest, AnAreaKeepsItsSizeHoweverOftenItIsUsed) {
    PetBout& bout = BeginStill({"dragon"}, {"dragon", "dragon"});
    // So weak an attack leaves the first opponent alive through all casts, so that it stays the
    // nearest target. The second stands just outside the area and would be hurt if the area grew
    // with each use.
    bout.Left().Stats.Atk = 1;
    bout.Left().Stats.SkillTarget = ePetTarget::near;
    for (int cast = 0; cast < 5; ++cast) {
        CastSkill(bout.Left());
        Play(1.5);
    }
    EXPECT_LT(bout.Right(0).GetHp(), bout.Right(0).GetMaxHp());
    EXPECT_EQ(bout.Right(1).GetHp(), bout.Right(1).GetMaxHp());
}

TEST_F(PetTest, NoSkillMindsWhenCasterOrTargetIsGoneMidway) {
    for (const PetSpecData* row : KxSpecData::GetPets(eGrade::a)) {
        for (const bool isCasterGone : {true, false}) {
            PetBout& bout = BeginStill({row->pet_key, "wolf"}, {"wolf"});
            CastSkill(bout.Left());
            // The caster goes when its skill is well under way, the target soon after the cast.
            // There is nothing to compare: the test passes if the remaining time plays without a
            // failure.
            Play(isCasterGone ? 0.6 : 0.1);
            (isCasterGone ? bout.Left() : bout.Right()).GetGameObject().Destroy();
            Play(1.6);
        }
    }
}

}  // namespace
}  // namespace game
