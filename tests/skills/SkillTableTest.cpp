// Every skill against numbers worked out by hand, and against being cut short.

#include "Allocations.h"
#include "battle/summons/SkillDagger.h"
#include "skills/SkillCast.h"
#include "skills/SkillTest.h"

namespace game {
namespace {

// Every skill's value is 200 %, and the hero strikes for 1000 without critical hits.
struct SkillCase {
    int Id;
    // Handed to Design as they stand. For a buff with a proc they are its seconds and its chance:
    // 60 and a rune of 41 make 101, which cannot miss.
    float Value1, Value2;
    // With it a hit does 1000 x 2 x 1.5 = 3000, without it 2000. Rows with 0 here may hold a rune
    // that multiplies, as 388 with 5 does: 2000 x 5 = 10000.
    int DamageRune;           // worth 50; 0 is none
    float Distance;           // of the one target
    int Damage;               // of its first hit
    // A window and not a moment, since the hit is seen in steps of 0.02.
    double Earliest, Latest;  // of that hit, in seconds
    // Equal where the number is fixed. They differ where chance or movement decides how many hits
    // land.
    int LeastHits, MostHits;
    // How long IsPlaying stays true: a buff of 3 seconds with a rune of 1 gives 4. With -1 the
    // time is not checked.
    double Playing;  // seconds, or -1
    std::vector<std::pair<int, float>> Runes{};
};

// A buff skill is followed by one normal attack.
const SkillCase SkillCases[] = {
    {1, 0, 0, 6, 1, 3000, 0.04, 0.2, 1, 1, -1},  // its clip says when it dashes
    {2, 0, 0, 17, 2, 3000, 0.04, 0.12, 5, 5, 1.3},
    {3, 40, 0, 26, 2, 3000, 0.04, 0.3, 6, 6, 0.6},
    {13, 5, 0, 126, 5, 3000, 0.26, 0.46, 5, 5, 0},
    {14, 0.25F, 0, 136, 5, 3000, 0, 0.06, 8, 9, 0},
    {15, 5, 0, 146, 3, 3000, 0, 0.1, 5, 5, 0},
    {16, 0.25F, 2, 156, 5, 3000, 0.12, 0.55, 7, 7, 0},
    {17, 5, 0, 165, 3, 3000, 0.22, 0.34, 3, 5, 0.22},
    {18, 3, 0, 175, 5, 3000, 0.04, 0.12, 3, 3, 0.5},
    {4, 40, 0, 37, 2, 3000, 0.1, 0.16, 6, 6, 0.25},  // three stabs, each with its lightning
    {4, 40, 0, 0, 2, 2000, 0.1, 0.16, 12, 12, 0.25, {{32, 101}, {33, 101}}},
    {5, 1, 0, 41, 1, 3000, 0, 0.1, 1, 12, 0, {{50, 1}}},
    {6, 0.3F, 2, 55, 2, 3000, 0, 0.06, 7, 7, 2},
    {6, 0.3F, 2, 0, 2, 2000, 0, 0.06, 13, 13, 2.5, {{56, 0.5F}, {57, 0.1F}}},
    {6, 0.3F, 1, 0, 2, 2000, 0, 0.06, 48, 51, 1, {{57, 1.3F}}},  // once in each step
    {7, 3, 0, 65, 1, 3000, 0.14, 0.18, 1, 1, 4, {{64, 1}}},
    {8, 3, 60, 74, 2, 3000, 0.04, 0.1, 1, 1, 4, {{75, 1}, {80, 41}}},
    {9, 3, 60, 89, 2, 3000, 0.04, 0.12, 2, 2, 4, {{83, 1}, {84, 41}}},
    {12, 3, 60, 112, 2, 3000, 0, 0.08, 4, 6, 4, {{120, 1}, {114, 41}}},
    {19, 3, 60, 185, 2, 3000, 0, 0.08, 3, 3, 4, {{181, 1}, {188, 41}}},
    {20, 3, 60, 198, 5, 3000, 0.26, 0.46, 3, 3, 4, {{194, 1}, {196, 41}, {193, 101}}},
    {21, 3, 60, 208, 8.5F, 3000, 0.04, 0.12, 3, 3, 4, {{204, 1}, {206, 41}, {203, 101}}},
    {24, 3, 60, 237, 5, 3000, 0.28, 0.44, 4, 4, 4, {{232, 1}, {233, 41}}},
    {37, 0.25F, 2, 365, 2, 3000, 0.24, 0.28, 7, 7, 0},
    {37,
     0.25F,
     2,
     0,
     2,
     6000,
     0.1,
     0.14,
     48,
     60,
     0,
     {{366, 1}, {367, 0.15F}, {369, 101}, {370, 3}}},
    {37, 0.25F, 1, 0, 2, 2000, 0, 0.06, 48, 51, 0, {{367, 1.25F}}},  // once in each frame
    {38, 3, 60, 378, 1, 3000, 0.4, 0.94, 1, 1, 4, {{373, 1}, {374, 41}}},
    {38, 3, 101, 0, 1, 8000, 0.4, 0.94, 3, 3, 3, {{379, 2}, {380, 4}}},
    {39, 0, 0, 386, 9, 3000, 0.4, 0.44, 1, 1, 0},
    {39, 0, 0, 0, 9, 10000, 0.4, 0.44, 2, 2, 0, {{382, 101}, {388, 5}}},
    {42, 8, 0, 422, 3.9F, 3000, 0.3, 0.34, 1, 1, 0},
    {42, 1, 0, 0, 2, 4000, 0.3, 0.34, 1, 1, 0, {{425, 2}}},
    // Two doubles, then three, who walk up and slash once a second.
    {43, 2, 2, 431, 1, 3000, 0, 0.9, 2, 6, 2},
    {43, 2, 2, 0, 1, 4000, 0, 0.9, 6, 12, 3, {{426, 100}, {430, 1}, {435, 2}}},
    // Two volleys of three arrows, or of four. The weathercock has moved on when the later ones
    // fly.
    {44, 1, 0.4F, 0, 3, 2000, 0.4, 0.54, 2, 6, 0},
    {44,
     0.5F,
     0.5F,
     0,
     3,
     4000,
     0.4,
     0.54,
     4,
     16,
     0,
     {{436, 0.5F}, {437, 101}, {438, 100}, {443, 0.1F}, {445, 2}}},
    {45, 3, 60, 449, 5, 3000, 0.3, 0.58, 2, 2, 4, {{446, 1}, {447, 41}}},
    // Two wolves, whose first hit is a dash: 1000 x 2 x 3 x 1.1.
    {23, 1, 200, 222, 1, 6600, 0, 0.12, 2, 4, 0, {{225, 10}}},
};

// Gives the tests below a hero of known strength, a way to use any skill and a way to start afresh
// between skills.
class SkillTable : public SkillTest {
protected:
    SkillTable() {
        // Tops up to exactly 1000 whatever the hero starts with, and the next line takes away his
        // 10 percent of critical hits. The damages in the table rest on both.
        Buff("attack_damage", 1000 - Hero->GetStats().attack_damage.ToDouble());
        Buff("critical_rate", -10);
    }

    // With what it needs to strike.
    void Use(int id, const Entity& target) {
        SkillData& skill = Ready(id);
        // This skill needs daggers on the ground. Four drops at most, so a skill that never
        // becomes available fails the assertion below and does not hang the test.
        if (id == SkillDagger::Skill) {
            for (int i = 0; i < 4 && !skill.IsAvailable(); ++i) SkillDagger::Drop(*Hero, target);
        }
        // A failed ASSERT leaves only this function; the calling test goes on.
        ASSERT_TRUE(Skills.UseSkill(&skill, false));
        if (!skill.IsBuff()) return;
        // A buff does its damage through attacks, so one follows at once, with the mana restored
        // first.
        Skills.ResetMp();
        Hero->NormalAttack(true);
    }

    // Ends a fight and readies the hero for the next. Entities stand still throughout, so nobody
    // strikes while things are cleared away, and Play lets the endings run before they are
    // released.
    void NextFight() {
        gameState.IsAllEntityStop = true;
        // First of all, because it completes timers that still wait, and these may take back stats
        // or locks.
        Skills.AllSkillCoolReset();
        KxEventHandler::CallStageChange(eStageType::Stage);
        Hero->Init();
        // Lying daggers outlast even their caster by many seconds and would make the dagger skill
        // available in the next fight.
        KxEntity::ins->RemoveAllDagger();
        KxEntity::ins->EnemyAllKill();
        Play(0.1);
        gameState.IsAllEntityStop = false;
    }

    void ExpectNothingLingers() {
        EXPECT_FALSE(Hero->IsUpdateLock() || Skills._skillBuff11);
        // Procs add their chance when a buff starts and must take it back at its end, so all of
        // them should be at zero together.
        EXPECT_EQ(Skills._skill9Per + Skills._skill12Per + Skills._skill38Per + Skills._skill40Per +
                      Skills._skill45Per + Skills._bowSkill8Per + Skills._bowSkill9Per +
                      Skills._bowSkill12Per,
                  0);
        // Goes through the stats one by one and reports each that is left over by name, without
        // stopping at the first.
        for (int i = 0; i < static_cast<int>(eStat::Count); ++i) {
            const double rest = Hero->GetBuffStats().Get(eStat{i});
            if (rest != 0) ADD_FAILURE() << Stat::NameOf(eStat{i}) << " " << rest;
        }
        EXPECT_EQ(CountOut("DoppelgangerDagger") + CountWolves(), 0);
    }
};

TEST_F(SkillTable, EachSkillHitsAsHardAsOftenAndAsSoonAsItShould) {
    for (const SkillCase& row : SkillCases) {
        SCOPED_TRACE(row.Id);
        Hits.clear();
        Design(row.Id, 200, row.Value1, row.Value2);
        // A skill may have several rows, as 4, 6 and 37 do, and the runes of the row before would
        // change the numbers of the next.
        Record().GetSkill(row.Id).GetSkillRuneList().clear();
        if (row.DamageRune != 0) Rune(row.DamageRune, 50);
        for (const auto& [rune, value] : row.Runes) Rune(rune, value);
        // A dash from the row before could still be carrying the hero. It is ended first, or he
        // would not stay at the origin from which Distance is measured.
        Hero->ForceMoveEnd(false);
        Hero->SetPosition({});
        const Entity& target = Target({row.Distance, 0});
        Play(0.04);
        Use(row.Id, target);

        double firstHit = 0, playing = 0;
        // 250 frames of 0.02 are five seconds. Both clocks grow before the frame runs, so a hit
        // during Use itself counts as 0, one in the first frame as 0.02, and a skill that never
        // hits ends at 5, past any Latest in the table.
        for (int frame = 0; frame < 250; ++frame) {
            if (CountHits(row.Id) == 0) firstHit += 0.02;
            if (Skills.GetSkillData(row.Id)->IsPlaying()) playing += 0.02;
            Scene::RunFrame(0.02);
        }
        EXPECT_GE(CountHits(row.Id), row.LeastHits);
        EXPECT_LE(CountHits(row.Id), row.MostHits);
        // Hits also holds the normal attack after a buff, hence the search by id. Only the first
        // hit is compared, because later ones may differ; a missing one has already failed the
        // check of LeastHits.
        if (const auto hit = std::ranges::find(Hits, row.Id, &HitInfo::_idx); hit != Hits.end()) {
            EXPECT_EQ(hit->_damage, row.Damage);
        }
        // The margin absorbs the rounding that piles up when 0.02 is added many times.
        EXPECT_GE(firstHit, row.Earliest - 1e-6);
        EXPECT_LE(firstHit, row.Latest + 1e-6);
        if (row.Playing >= 0) {
            // A little more than two frames either way.
            EXPECT_NEAR(playing, row.Playing, 0.045);
        }
        KxEntity::ins->EnemyAllKill();
        Record().GetSkill(row.Id)._level = 0;  // top-grade skills together strengthen all
    }
}

// Chance may ask for one more copy or a longer list in any round, but not in all of them.
TEST_F(SkillTable, NoCastAllocatesOnceThePoolsAreWarm) {
    // Takes the skills that have a behaviour with all their runes and repeats the same short fight
    // until one round allocates nothing.
    for (const SkillSpecData& row : KxSpecData::GetSkills()) {
        if (!HasBehaviour(row.rNo)) continue;
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(row.rNo)) {
            Rune(rune->rNo, rune->grade_c);
        }
        // One second long and with a chance of 101, so the proc is part of the measured fight.
        if (row.skill_type == "buff") Design(row.rNo, 100, 1, 101);
        NextFight();
        SkillData& skill = Ready(row.rNo);
        const Entity* targets[] = {&Target({2, 0}), &Target({2, 1}), &Target({3, 0})};
        // Room enough that recording hits does not count as an allocation; clear keeps the
        // capacity from round to round.
        Hits.reserve(4096);
        const auto fight = [&] {
            Hero->SetPosition({});
            Skills.AllSkillCoolReset();
            // Part of the measured fight too, so dropping daggers has to do without allocations as
            // well.
            for (int i = 0; i < 4 && !skill.IsAvailable(); ++i)
                SkillDagger::Drop(*Hero, *targets[0]);
            EXPECT_TRUE(Skills.UseSkill(&skill, false));
            if (skill.IsBuff()) Hero->NormalAttack(true);
            for (int step = 0; step < 30; ++step) Scene::RunFrame(0.1);
            Hits.clear();
        };
        // Starts at 1 only to let the loop begin. It ends with the first round that counts 0, and
        // the test fails if a hundred rounds bring none.
        std::size_t allocations = 1;
        for (int round = 0; round < 100 && allocations > 0; ++round)
            allocations = AllocationsOf(fight);
        EXPECT_EQ(allocations, 0U) << "skill " << row.rNo;
    }
}

// The ways to interrupt a skill: the hero dies, he changes his weapon, or the mode changes under
// him.
enum class eCut { Death, Swap, Mode };

class SkillCutShort : public SkillTable, public testing::WithParamInterface<eCut> {};

// With all its runes, and at moments that fall between the steps of any skill.
TEST_P(SkillCutShort, LeavesNothingBehindAndTheHeroFightsOn) {
    NextFight();
    for (const SkillSpecData& row : KxSpecData::GetSkills()) {
        if (!HasBehaviour(row.rNo)) continue;
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(row.rNo)) {
            Rune(rune->rNo, rune->grade_c);
        }
        if (row.skill_type == "buff") Design(row.rNo, 100, 1, 101);
        // The buffs here last one second, so the early moments cut into them and the late ones
        // come after their end.
        for (const double moment :
             {0.0, 0.06, 0.12, 0.2, 0.3, 0.4, 0.5, 0.75, 1.0, 1.5, 2.5, 4.0}) {
            SCOPED_TRACE(testing::Message() << row.rNo << " at " << moment);
            Hero->SetPosition({});
            Use(row.rNo, Target({2, 0}));
            Play(moment);
            if (GetParam() == eCut::Swap) {
                // A swap is no fresh start: nothing is reset, and what the skill began has to end
                // by itself. 20 steps of 0.1 and 80 of 0.25 give it 22 seconds.
                Hero->SetWeapon(HeroEntity::OtherWeapon, true);
                KxEntity::ins->EnemyAllKill();
                for (int step = 0; step < 100; ++step) Scene::RunFrame(step < 20 ? 0.1 : 0.25);
            } else {
                // Death comes first and has 0.2 seconds to take effect; a change of mode goes
                // straight to the reset.
                if (GetParam() == eCut::Death) Hero->Death(false), Play(0.2);
                NextFight();
                const SkillData& skill = *Skills.GetSkillData(row.rNo);
                EXPECT_FALSE(skill.IsPlaying());
                Play(1);
                // A second later the skill is still ready, so no late timer has put it back into
                // its cooldown.
                EXPECT_TRUE(skill.IsCoolMax());
            }
            ExpectNothingLingers();
        }
        Hits.clear();
        // Placed relative to the hero, since a dash may have carried him anywhere. He has four
        // seconds to land a hit, which he could not do if a lock or pause had stayed behind.
        Target(Hero->GetPosition() + Vector3{1, 0});
        for (int step = 0; step < 40 && Hits.empty(); ++step) Play(0.1);
        EXPECT_FALSE(Hits.empty()) << row.rNo;
        NextFight();
    }
}

INSTANTIATE_TEST_SUITE_P(By, SkillCutShort, testing::Values(eCut::Death, eCut::Swap, eCut::Mode));

}  // namespace
}  // namespace game
