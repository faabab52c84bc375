/*
 * Checks the rules of a pet match: choice of targets, blows and mana, bonuses, buffs, the end of a
 * match and the states of the animator. Each test lines up a bout whose pets are paused, sets
 * health, places or stats by hand and lets time pass only through Play. Options and user data are
 * set before the pets or the match take them in. Lining up the next bout ends the one before, so
 * references are used only within their own bout.
 */
#include "battle/pets/PetAnimator.h"
#include "battle/pets/PetTest.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/PlayerRecords.h"

namespace game {
namespace {

TEST_F(PetTest, EachKindOfTargetPicksItsPet) {
    using enum ePetTarget;
    // Of these only the bee and the goblin are weak against fire.
    PetBout& bout = BeginStill({"fox", "bear"}, {"crab", "bee", "goblin", "frog", "bat"});
    PetEntity& fox = bout.Left();
    fox.SetPosition({0, 0});
    // Place and health of each opponent, in the order of the team. Frog and bat are both 5 away,
    // so the frog wins as the farthest by coming first.
    const std::pair<float, int> opponents[] = {{2, 50}, {3, 40}, {4, 30}, {5, 10}, {-5, 60}};
    for (int slot = 0; slot < 5; ++slot) {
        bout.Right(slot).SetPosition({opponents[slot].first, 0});
        bout.Right(slot).SetHp(opponents[slot].second);
    }
    const auto pick = [&](ePetTarget aim) {
        fox.Stats.SkillTarget = aim;
        return bout.Match().OnSerachTargetSingle(fox, eAttackType::EnhanceAttack)->GetKey();
    };
    const std::pair<ePetTarget, const char*> cases[] = {
        {near, "crab"},     {far, "frog"},        {many_hp, "bat"},      {low_hp, "frog"},
        {weak_near, "bee"}, {weak_far, "goblin"}, {weak_many_hp, "bee"}, {weak_low_hp, "goblin"},
        {self, "fox"},      {none, "crab"}};
    for (const auto& [aim, key] : cases) EXPECT_EQ(pick(aim), key) << ToName(aim);
    // Asking for a target must not make the fox keep it.
    EXPECT_EQ(fox.GetTarget(), nullptr);

    // With both weak ones dead, the search falls back to all opponents but keeps its measure:
    // lowest health gives the frog with 10, where the nearest would be the crab.
    bout.Right(1).SetHp(0);
    bout.Right(2).SetHp(0);
    EXPECT_EQ(pick(weak_low_hp), "frog");
    // With false the search stays in the crab's own team and leaves out the crab itself. The fox
    // is only 2 away and is ignored; the frog, 3 away, is the nearest comrade alive.
    EXPECT_EQ(bout.Match().OnSearchNearTarget(bout.Right(0), false)->GetKey(), "frog");
}

TEST_F(PetTest, APetWalksUpStrikesAndCastsWhenItsManaIsFull) {
    for (const char* key : {"wolf", "bee"}) {
        PetBout& bout = BeginStill({key}, {key});
        PetEntity& pet = bout.Left();
        pet.Stats.Atk = 1000;
        pet.Stats.SkillValue2 = 200;
        std::vector<BigInt> hits;
        pet.CallDamageDealt.Add(&pet, [&](int, const BigInt& damage) { hits.push_back(damage); });
        pet.SetPause(false);
        // Each blow brings one mana, so NeedMp blows of 1000 come first and the next hit is the
        // skill, whose 200 % tells it apart. The loop also ends with the match, so a pet that
        // never strikes cannot hang the test.
        const auto blows = static_cast<std::size_t>(pet.Stats.NeedMp);
        while (hits.size() <= blows && bout.Match().IsRunning()) Play(0.02);

        ASSERT_EQ(hits.size(), blows + 1) << key;
        EXPECT_EQ(std::ranges::count(hits, BigInt(1000)), pet.Stats.NeedMp) << key;
        EXPECT_NEAR(Distance(pet.GetPosition(), bout.Right().GetPosition()),
                    pet.Stats.AttackDistance, 0.25);
    }
}

TEST_F(PetTest, ElementLeaderAndItemsStrengthenAPet) {
    // Against the weak bee 100 becomes 130. Later one item doubles these 30 to 60 and another the
    // leader's 20 to 40, which gives 160 and a factor of 1.4. The 99 is taken from the mana
    // needed, which stops at 1.
    SetOptions({{"pvp_pet_weak_target_add_per", 30},
                {"pvp_pet_leader_add_skill_per", 20},
                {"pvp_pet_item_effect_2", 99},
                {"pvp_pet_item_effect_3", 2},
                {"pvp_pet_item_effect_4", 2}});
    PetBout& bout = BeginStill({"wolf"}, {"bee", "crab"});
    PetEntity& wolf = bout.Left();
    const auto damageTo = [&](const PetEntity& target) {
        const BigInt before = target.GetHp();
        PetHitInfo hit(wolf, &target, PetHitInfo::eSkill::Normal);
        hit.Damage = 100;
        hit.BeHit();
        Play(0.04);
        return before - target.GetHp();
    };
    EXPECT_EQ(damageTo(bout.Right(0)), 130);
    EXPECT_EQ(damageTo(bout.Right(1)), 100);

    KxUserData::Mine().Pets().AddPet(wolf.GetPetId(), 1);
    KxUserData::Mine().Arena()._pvpPet.GetPresetData()._leaderId = wolf.GetPetId();
    for (const int item : {2, 3, 4})
        KxUserData::SetKeyValue("is_use_pvp_pet_item_" + ToText(item), 1);
    // The stats take in the leader and the items only when the data is set again.
    wolf.SetData(KxUserData::Mine(), wolf.GetSpec());
    EXPECT_EQ(damageTo(bout.Right(0)), 160);
    EXPECT_EQ(wolf.Stats.NeedMp, 1);
    EXPECT_DOUBLE_EQ(wolf.Stats.SkillValue2, wolf.GetSpec().skill_value2 * 1.4);
}

TEST_F(PetTest, BuffsOfSeveralCastersAddUpAndSlowsHaveAFloor) {
    PetEntity& pet = BeginStill({"wolf"}, {"wolf"}).Left();
    const BigInt attack = pet.Stats.Atk;
    // Casters 1 and 2 add 8 % each, while the second buff of caster 2 does not stack: 116 %, not
    // 124 %.
    for (const int caster : {1, 2, 2}) pet.AddBuffPet({._petId = caster}, ePetBuff::Atk, 8, 1, 1);
    pet.AddBuffPet({._petId = 1}, ePetBuff::AtkSpeed, -99, 1, 1);
    EXPECT_EQ(pet.Stats.Atk, attack * 116 / 100);
    EXPECT_EQ(pet.Stats.AtkSpeed, 0.1);
}

TEST_F(PetTest, AMatchEndsOnceByTheClockOrWithATeam) {
    SetOptions({{"pvp_pet_play_time", 1}});
    PetBout& even = BeginStill({"wolf"}, {"wolf"});
    Play(0.9);
    EXPECT_TRUE(even.Match().IsRunning());
    Play(0.2);
    EXPECT_FALSE(even.Match().IsRunning());
    // A draw on time counts as a win for the left.
    EXPECT_TRUE(even.Match().HasLeftWon());

    EXPECT_TRUE(BeginStill({"wolf"}, {}).Match().HasLeftWon());
    // An empty left team loses at once, even though the right has done nothing.
    PetBout& nobody = BeginStill({}, {"wolf"});
    EXPECT_FALSE(nobody.Match().IsRunning() || nobody.Match().HasLeftWon());
    EXPECT_TRUE(gameState.IsAllEntityStop);

    // Its end takes away the module that has dealt the hit.
    PetBout& bout = BeginStill({"wolf"}, {"bee"});
    // One point of health lets the first hit of the bee's skill end the match. The callback then
    // resets the match in the midst of that hit, and the rest of the skill must neither log a
    // second end nor hurt the restored wolf.
    bout.Left().SetHp(1);
    bout.Match().CallEnded.Add(&bout.Match(), [&] {
        Log.push_back(bout.Match().HasLeftWon() ? "won" : "lost");
        bout.Match().Reset();
    });
    CastSkill(bout.Right());
    Play(3);
    EXPECT_EQ(Log, Lines{"lost"});
    EXPECT_EQ(bout.Left().GetHp(), bout.Left().GetMaxHp());
}

TEST_F(PetTest, AStateCallsBackInEachPassAndLeadsToTheNext) {
    const PetAnimData data{
        "bear", {{"idle", "idle", 0, 0, -1}, {"skill", "attack", 4, 0.1F, 3, "idle", 0.2F, 0.2F}}};
    PetAnimator& animator = BeginStill({"wolf"}, {"wolf"}).Left().GetAnimator();
    animator.SetAnimData(data);
    int calls = 0;
    animator.ChangeState("skill", 2, 2, [&] { ++calls; });
    // An unknown state is ignored: the running one goes on, and so do its calls.
    animator.ChangeState("unknown");
    Play(0.18);
    EXPECT_EQ(calls, 0);
    // After 0.76 seconds in all, each of the three passes has called once, but the state lasts a
    // little longer before it gives way to idle.
    Play(0.58);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(animator.GetState(), "skill");
    Play(0.08);
    EXPECT_EQ(animator.GetState(), "idle");
    // The wolf gets its own data back before the local data goes out of scope.
    animator.SetAnimData(PetAnimData::Of("wolf"));
}

}  // namespace
}  // namespace game
