#include "backend/Backend.h"
#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "guild/client/MyGuild.h"
#include "modes/guild/BossGuildEntity.h"
#include "modes/guild/DelayAttack.h"
#include "modes/runs/RunTest.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/ProfileUserData.h"
#include "shell/KxUi.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using enum eStageType;

// Counts stars as the service does.
struct StarGuild : MyGuild {
    static inline int stars = 0;
    static inline bool counts = true;

    StarGuild() { Position = GuildPosition::member; }

    static void Join() {
        KxUserData::SetCountryCode("US");
        Set(std::make_unique<StarGuild>());
        stars = 0;
        counts = true;
    }

    void LoadGoodsContribute(std::string_view, eGuildGoods, int amount,
                             std::function<void(bool)> onResult) override {
        if (counts) stars += amount;
        onResult(counts);
    }
    void GetGoodsData(bool, std::function<void(const GuildGoodsData*)> onResult) override {
        GuildGoodsData goods;
        goods.Stars = {stars, {{Backend::UserInDate(), Backend::Nickname(), stars}}};
        onResult(&goods);
    }
};

ModeCase CaseOf(eStageType mode) {
    return {.Mode = mode,
            .AtExitAfterWin = eOutcome::Left,
            .TicketsOfAWin = 0,
            .CountPayments = [] { return StarGuild::stars; },
            .Prepare = &StarGuild::Join};
}

INSTANTIATE_TEST_SUITE_P(Guild, EveryRunTest,
                         testing::Values(CaseOf(GuildDungeonEnhance), CaseOf(GuildDungeonActive),
                                         CaseOf(GuildDungeonBuff)));

class GuildFightTest : public RunTest {
protected:
    void SetUp() override {
        RunTest::SetUp();
        StarGuild::Join();
    }

    static int Level() { return KxUserData::Mine().Guild().GetCurrentDungeonData()._clearStageNum; }

    static BossGuildEntity& Boss() {
        return dynamic_cast<BossGuildEntity&>(*KxEntity::GetEnemyList().front());
    }

    // He can be hit again, and survives it.
    static void MakeHeroTough() {
        Hero().SetAddValueByKey("invincible", -1);
        Hero().SetAddValueByKey("add_armor_hp", 1e30);
        KxEventHandler::CallHeroTotalStatsRefresh();
    }

    static int CountOnField(std::string_view name) {
        return static_cast<int>(std::ranges::count_if(
            KxEntity::GetEnemyList(),
            [&](const Ref<Entity>& enemy) { return enemy->GetGameObject().Name == name; }));
    }
};

TEST_F(GuildFightTest, WinsLeadOnAndAnUncountedOneOrANewWeekEndsThem) {
    Begin(GuildDungeonActive);
    // They would change the stage's preset, not that of the guild's fights.
    EXPECT_FALSE(Find<Rect>(Hud(), "_goPresets").GetGameObject().IsActiveSelf());
    Tap("btnAutoNext");
    for (int level = 1; level <= 2; ++level) {
        ASSERT_TRUE(RunUntil([] { return RunOf(GuildDungeonActive).IsClockRunning(); }));
        KillUntilDecided();
        Run(2);
        EXPECT_EQ(Level(), level);
    }
    ASSERT_TRUE(RunUntil([] { return RunOf(GuildDungeonActive).IsClockRunning(); }));
    StarGuild::counts = false;
    KillUntilDecided();
    AwaitStage();
    EXPECT_EQ(Level(), 2);

    StarGuild::counts = true;
    Begin(GuildDungeonActive);
    SetNow("2027-01-11 05:00:01");
    KillUntilDecided();
    AwaitStage();
    EXPECT_EQ(StarGuild::stars, 2);
    EXPECT_EQ(KxUserData::Mine().Guild().GetPreviousDungeonData()._clearStageNum, 2);
}

TEST_F(GuildFightTest, WithoutALevelLeftItLeadsBackToTheGuild) {
    KxUserData::Mine().Guild().GetCurrentDungeonData()._clearStageNum =
        KxSpecData::GetDungeonMaxLevel(GuildDungeonBuff);
    Request(GuildDungeonBuff);
    AwaitStage();
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupGuild));
    EXPECT_EQ(StarGuild::stars, 0);
}

TEST_F(GuildFightTest, EachBossIsWeakToOneKindOfHit) {
    HitInfo power = Hero().GetHitInfo(1, eWeaponType::dagger, eAttackType::EnhanceAttack);
    HitInfo plain = Hero().GetHitInfo(1, eWeaponType::dagger, eAttackType::NormalAttack);
    power._damage = plain._damage = 1000;
    for (const eStageType mode : {GuildDungeonEnhance, GuildDungeonBuff}) {
        Begin(mode, 20);
        const auto lifeLostTo = [](const HitInfo& hit) {
            const BigInt before = Boss().GetHp();
            while (Boss().GetHp() == before) Boss().BeHit(hit);  // he may evade it
            return (before - Boss().GetHp()).ToInt();
        };
        const int lost = lifeLostTo(plain);
        EXPECT_NEAR(lifeLostTo(power), mode == GuildDungeonEnhance ? lost * 2 : lost, 1);
        Leave();
        AwaitStage();
        KxUi::AllClosePopup();  // that of the guild
    }
}

TEST_F(GuildFightTest, TheStarsOfTheGuildMakeItsBossMilderByAsMuchAsThePageSays) {
    Begin(GuildDungeonActive, 20);
    const DungeonRewardSpecData& level =
        *KxSpecData::GetDungeonRewardList(GuildDungeonActive)[Level()];
    const auto attackWith = [&](int stars) {
        MyGuildData::Get().TotalStarCount = stars;
        Boss().SetStat(*KxSpecData::GetStageMonster(level.balance_stage_id));
        Boss().SetLevel(level);
        return Boss().GetStats().attack_damage.ToDouble();
    };
    const double factor = KxSpecData::GetGuildDungeonStarBonusAtkDownMul(400);
    EXPECT_GT(factor, 2);
    EXPECT_NEAR(attackWith(0) / attackWith(400), factor, 0.001);
}

TEST_F(GuildFightTest, AStrikeHitsWhoeverStaysInItsRingWhileItsOwnerLives) {
    SetOptions({{"guild_boss_time", 60}});
    Begin(GuildDungeonActive);
    BossGuildEntity& ram = Boss();
    ram.SetUpdateLock(true);
    int hits = 0;
    MakeHeroTough();
    Hero().CallBackBeHit.Add(&ram, [&](Entity*, const HitInfo*) { ++hits; });
    Hero().SetHp(Hero().GetMaxHp());
    Hero().SetPosition({-3, 0, 0});
    DelayAttack::Strike("BossGuild2_Skill1", ram, {});
    Run(1.8);
    EXPECT_EQ(hits, 0);
    Hero().SetPosition({});
    Run(0.2);
    EXPECT_EQ(hits, 1) << "he runs into the lightning";
    Run(0.5);

    const struct {
        const char* What;
        Vector3 Step;
        bool Burns;
        bool OwnerDies;
        int Least;
        int Most;
    } cases[] = {
        {"he stays", {}, false, false, 1, 1},
        {"he steps out", {-1.8F, 0, 0}, false, false, 0, 0},
        {"he steps back", {0, -1.3F, 0}, false, false, 0, 0},
        {"he stays in the fire", {}, true, false, 6, 9},
        {"its owner falls", {}, false, true, 0, 0},
    };
    for (const auto& moment : cases) {
        SCOPED_TRACE(moment.What);
        hits = 0;
        Hero().SetHp(Hero().GetMaxHp());
        Hero().SetPosition({});
        moment.Burns ? DelayAttack::Burn("BossGuild3_Skill1", ram, {}, 0.25F, 2)
                     : DelayAttack::Strike("BossGuild2_Skill1", ram, {});
        Run(0.5);
        EXPECT_EQ(hits, 0);
        Hero().SetPosition(moment.Step);
        if (moment.OwnerDies) ram.ForceDeath();
        Run(3);
        EXPECT_GE(hits, moment.Least);
        EXPECT_LE(hits, moment.Most);
    }
}

TEST_F(GuildFightTest, TheDragonAimsWhenHeSpits) {
    SetOptions({{"guild_boss_time", 60}});
    Begin(GuildDungeonEnhance);
    MakeHeroTough();
    int hits = 0;
    Hero().CallBackBeHit.Add(&Boss(), [&](Entity*, const HitInfo*) { ++hits; });
    Hero().SetPosition({-4, 0, 0});
    ASSERT_TRUE(RunUntil([] { return Boss().GetState() == eState::Attack; }, 5));
    Run(0.3);
    Hero().SetPosition({-4, 2, 0});
    Run(0.7);
    EXPECT_EQ(hits, 1);
}

TEST_F(GuildFightTest, TheHenStaysOnTheFieldAndHerEggsHatchUnlessTheyAreHushed) {
    SetOptions({{"guild_boss_time", 100}});
    Begin(GuildDungeonBuff);
    int eggs = 0, most = 0;
    bool hasHatched = false;
    RunUntil(
        [&] {
            const Vector3 place = Boss().GetPosition();
            EXPECT_LT(std::abs(place.X), 12.5F);
            EXPECT_LT(std::abs(place.Y), 5.5F);
            eggs = CountOnField("GuildEgg");
            most = std::max(most, eggs);
            hasHatched |= CountOnField("GuildBaby1") > 0;
            return hasHatched;
        },
        40);
    EXPECT_TRUE(hasHatched);
    EXPECT_GT(most, 1);

    while (KxEntity::GetEnemyList().size() > 1) Kill(*KxEntity::GetEnemyList().back());
    Run(1);
    EXPECT_EQ(CountOnField("GuildBaby1"), 0);
}

TEST_F(GuildFightTest, TheHensFirstRollStrikesInEveryFight) {
    SetOptions({{"guild_boss_time", 100}});
    bool isHit = false;
    for (int fight = 1; fight <= 2; ++fight) {
        SCOPED_TRACE(fight);
        Begin(GuildDungeonBuff);
        MakeHeroTough();
        Hero().SetHp(Hero().GetMaxHp());
        isHit = false;
        Hero().CallBackBeHit.Add(&Boss(), [&](Entity*, const HitInfo*) { isHit = true; });
        RunUntil([&] { return isHit || CountOnField("GuildEgg") > 0; }, 10);
        EXPECT_TRUE(isHit);
        Leave();
        AwaitStage();
        KxUi::AllClosePopup();  // that of the guild
    }
}

}  // namespace
}  // namespace game
