#include "backend/Backend.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/text/Extensions.h"
#include "core/text/SaveText.h"
#include "engine/device/Device.h"
#include "engine/object/Scene.h"
#include "engine/ui/input/Reach.h"
#include "game/PlayTest.h"
#include "game/dev/Errands.h"
#include "game/dev/Shortcuts.h"
#include "growth/presets/CellPreset.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/lobby/HeroArenaPages.h"
#include "playerdata/PlayerRecords.h"
#include "shell/guide/GuidHands.h"
#include "shell/guide/UIMission.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

// Two real accounts on one service, and matches of three seconds.
class HeroArenaTest : public PlayTest {
protected:
    void SetUp() override {
        Join("rival");
        KxUserData::SaveAllServerData();
        Run(1);
        Join("tester");
        SetOptions({{"pvp_play_time", 3},
                    {"pvp_default_score_point", 2},
                    {"pvp_win_score_point", 10},
                    {"pvp_default_exchange_point", 10},
                    {"pvp_win_exchange_point", 20},
                    {"pvp_item_effect_1", 10},
                    {"pvp_item_gem_price_1", 50}});
        Shortcuts::SkipTutorials();
        Shortcuts::SkipOffers();
        StartGame();
        SetTickets(3);
    }

    static void Join(const std::string& name) {
        ASSERT_TRUE(SignInAndLoad(name));
        Await(Backend::ChangeNickname(name));
        KxUserData::SetCountryCode("KR");
        KxUserData::Mine().Profile()._level = 500;
        PvpHero::Rules().PushScore();
        Run(1);
    }

    static int Tickets() { return KxUserData::GetTicketCnt(eStageType::Pvp); }
    static void SetTickets(int count) {
        KxUserData::AddTicketCnt(eStageType::Pvp, count - Tickets());
    }
    static const PvpHistory& History() { return KxUserData::GetPVPResultDatas(); }
    static bool IsOpen(ePopup popup) { return KxUi::IsPopupActive(popup); }
    static void AwaitResult() {
        ASSERT_TRUE(RunUntil([] { return IsOpen(ePopup::PopupPvpResult); }));
    }

    static void OpenSettings() {
        ASSERT_TRUE(Finger::Go(ePopup::PopupPvpEnter));
        for (const char* name : {"btnPvpHero", "btnHeroMatch"}) Finger::Tap(name);
    }

    static void AwaitCountdown() {
        ASSERT_TRUE(RunUntil([] {
            return gameState.StageType == eStageType::Pvp && !KxGame::ins->IsLoadingStage();
        }));
    }

    static void Enter() {
        OpenSettings();
        Finger::Tap("btnHeroEnter");
        AwaitCountdown();
    }

    static void ExpectStage() {
        AwaitMode(eStageType::Stage);
        EXPECT_TRUE(RunUntil([] { return Hero().GetState() == eState::Attack; }));
        EXPECT_TRUE(KxEntity::ins->GetPvpList().empty());
        EXPECT_EQ(Scene::Root().GetComponentsInChildren<HeroEntity>().size(), 1U);
    }
};

TEST_F(HeroArenaTest, TapsLeadFromTheHudToAWinThatIsPaidOnce) {
    KxUserData::AddGem(60 - static_cast<int>(KxUserData::Mine().Currency()._gem), "test");
    KxUserData::AddTrainingLevel(1, 5);
    OpenSettings();
    for (const char* name : {"btnSwitch", "btnArenaBow", "btnHeroEnter"}) Finger::Tap(name);
    AwaitMode(eStageType::Pvp);
    EXPECT_EQ(PvpHero::Get().TargetRow.nickname, "rival");
    EXPECT_EQ(KxEntity::GetHeroEntity()->GetWeaponType(), eWeaponType::bow);
    EXPECT_FALSE(Finger::CanTap("btnPreset2"));
    ASSERT_TRUE(RunUntil([] { return gameState.PvpDmg1 > 0 && gameState.PvpDmg2 > 0; }, 3));
    gameState.PvpDmg1 += BigInt(1'000'000);
    AwaitResult();

    EXPECT_EQ(Tickets(), 2);
    EXPECT_EQ(Wallet::Count(eItemType::gem), 10);
    EXPECT_EQ(KxUserData::GetPVPScore(), 12);
    EXPECT_EQ(KxUserData::GetPVPExchangeCurrencyCnt(), 33);
    ASSERT_EQ(History().size(), 1U);
    EXPECT_EQ(History()[0]._myWin, 1);
    EXPECT_EQ(History()[0]._strExchange, "30 +3");

    ExpectStage();
    EXPECT_TRUE(Finger::CanTap("btnHeroEnter"));
    const BackendReply best = Await(Backend::GetRankList(*PvpHero::Rules().RankingId(), 1));
    EXPECT_EQ(best.Body["rows"].Elements().at(0)["score"].ToText(), "12");
}

TEST_F(HeroArenaTest, ALossKeepsWhatTheEntryGaveAndTheBackKeyLeadsOut) {
    Enter();
    AwaitMode(eStageType::Pvp);
    gameState.PvpDmg2 += BigInt(1'000'000);
    AwaitResult();
    Finger::Back();
    ExpectStage();
    EXPECT_EQ(KxUserData::GetPVPScore(), 2);
    EXPECT_EQ(KxUserData::GetPVPExchangeCurrencyCnt(), 10);
    ASSERT_EQ(History().size(), 1U);
    EXPECT_EQ(History()[0]._myWin, 0);
    EXPECT_GT(History()[0]._targetDmg, History()[0]._myDmg);
}

TEST_F(HeroArenaTest, LeavingOrTheEndOfTheProcessKeepsTheLossOfTheEntry) {
    const auto leave = [] { Tap("OnClickExit"), Tap("OnClickExit"); };
    const std::function<void()> moments[] = {leave,  // in the countdown
                                             [&] { AwaitMode(eStageType::Pvp), leave(); },
                                             [] { Restart(); }};
    int matches = 0;
    for (const auto& moment : moments) {
        Enter();
        moment();
        ExpectStage();
        Run(7);
        EXPECT_FALSE(IsOpen(ePopup::PopupPvpResult) || gameState.IsAllEntityStop);
        EXPECT_EQ(Tickets(), 3 - ++matches);
        EXPECT_EQ(KxUserData::GetPVPScore(), 2 * matches);
        EXPECT_EQ(std::ranges::count(History(), 0, &PvpResultData::_myWin), matches);
    }
}

TEST_F(HeroArenaTest, AutomaticMatchesGoOnWhileTicketsLastAndATieIsAWin) {
    constexpr int Points = 1000;
    SetOptions({{"pvp_play_time", 0.01}, {"pvp_win_score_point", Points}});
    Enter();
    Tap("btnAutoMatch");
    ASSERT_TRUE(RunUntil([] { return IsOpen(ePopup::PopupPVP); }, 120));
    ExpectStage();
    EXPECT_EQ(Tickets(), 0);
    EXPECT_EQ(std::ranges::count(History(), 1, &PvpResultData::_myWin), 3);
    const Arena rules = PvpHero::Rules();
    EXPECT_EQ(PvpHero::Get().MyBeforeTier, rules.TierOf(rules.Score() - Points));
}

TEST_F(HeroArenaTest, WithoutTheServiceTheNextMatchCostsNothingAndEndsOnTheStage) {
    Enter();
    Tap("btnAutoMatch");
    AwaitResult();
    Device::SetNetworkReachable(false);
    ExpectStage();
    Device::SetNetworkReachable(true);
    EXPECT_FALSE(IsOpen(ePopup::PopupPVP));
    EXPECT_EQ(Tickets(), 2);
    EXPECT_EQ(History().size(), 1U);
}

TEST_F(HeroArenaTest, AnAdvertGivesTheTicket) {
    SetTickets(0);
    Enter();
    EXPECT_EQ(Tickets(), 0);
    EXPECT_EQ(KxUserData::GetAdsTicketCnt(eStageType::Pvp), 1);
}

TEST_F(HeroArenaTest, AnOpponentsRecordFightsOrIsRefused) {
    PvpHero& arena = PvpHero::Get();
    KxGame::ins->SetStageType(eStageType::Pvp);  // with nobody
    ExpectStage();
    EXPECT_FALSE(arena.SetTarget({{}, "no save", ""}));

    const std::pair<const char*, const char*> records[] = {
        {"{}", "no record"},
        {R"({"_pvpPresetIdx":99,"_weaponType":-4})", R"({"_pvp":{"_lastWeaponType":7}})"},
        {R"({"_pvpPresetIdx":-3})", R"({"_pvpExchangeCurrency":NaN})"},
        {"{}", R"({"_pvp":{"_pvpSkillPresets":[{"_equipList":[-1,5,5,99999,6,7]}]}})"}};
    for (const auto& [save, record] : records) {
        ASSERT_TRUE(arena.SetTarget({{}, Utils::CompressString(save), record})) << save;
        KxGame::ins->SetStageType(eStageType::Pvp);
        AwaitResult();
        ExpectStage();
        KxUi::AllClosePopup();
    }
}

TEST_F(HeroArenaTest, SkillsAreEquippedSwappedAndMoveUp) {
    EquipSampleArenaSkills();
    const std::vector<int>& slots = KxUserData::Mine().GetPvpSkillPresetData()._equipList;
    std::vector<int> expected = slots;
    const int spare = ArenaSkill::Owned().at(4).CostumeId;
    OpenSettings();
    Finger::Tap("btnArenaSkills");
    Finger::Tap(Finger::Find<CellPVPSkill>(&CellPVPSkill::IsSpare));
    Finger::Tap("btnSkillIn");
    Finger::Tap(Finger::Find<CellPVPSkill>([](CellPVPSkill& cell) { return cell.Index() == 2; }));
    expected[2] = spare;
    EXPECT_EQ(slots, expected);

    Finger::Tap("btnSkillOut");
    std::erase(expected, spare);
    EXPECT_EQ(slots, expected);
    Finger::Tap("btnSkillIn");
    expected.push_back(spare);
    EXPECT_EQ(slots, expected);

    PvpHero::Rules().SwitchItem(3, false);
    Finger::Tap("OnclickClose");
    Alerts.clear();
    Finger::Tap(Finger::Find<CellPVPSkill>([](CellPVPSkill& cell) { return cell.Index() == 3; }));
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("pvp_lock_slot_touch")});
}

TEST_F(HeroArenaTest, TheChosenPresetFightsAndTheStageKeepsItsOwn) {
    for (const auto& [preset, costume] : {std::pair{0, 3}, {1, 5}})
        KxUserData::Mine().Costume().GetEquipCostumeId(eWeaponType::dagger, preset)._equipId =
            costume;
    OpenSettings();
    Finger::Tap(Finger::Find<CellPreset>([](CellPreset& cell) { return cell.Index() == 1; }));
    Finger::Tap("btnHeroEnter");
    AwaitMode(eStageType::Pvp);
    const auto worn = [] {
        return KxEntity::GetHeroEntity()->GetUserData()->GetEquipCostumeId(eWeaponType::dagger);
    };
    EXPECT_EQ(worn(), 5);
    ExpectStage();
    EXPECT_EQ(worn(), 3);
}

TEST_F(HeroArenaTest, TheHandLeadsToTheMatch) {
    int& mission = KxUserData::GetMission()._missionLv;
    while (KxSpecData::GetMission(mission)->condition_id != eMissionCondition::pvp_open) ++mission;
    StartGame();
    Finger::Tap("btnMission");
    Lines way;
    for (int step = 0; GuidHands::Target() && step < 5; ++step) {
        way.push_back(GuidHands::Target()->Name);
        Reach::Tap(*GuidHands::Target());
        Finger::Settle();
    }
    EXPECT_EQ(way, (Lines{"btnArena", "btnPvpHero", "btnHeroMatch"}));
    EXPECT_TRUE(UIMission::ins->IsComplete());
}

TEST_F(HeroArenaTest, TheStandInTakesTheSkillOfHisLatestCostumeAndPlays) {
    EquipSampleArenaSkills();
    PvpSkillPresetData& preset = KxUserData::Mine().GetPvpSkillPresetData();
    preset = {};
    for (const int item : {1, 3}) PvpHero::Rules().SwitchItem(item, false);
    Finger::Go(ePopup::PopupPvpEnter);
    std::ranges::find(Errands::All(), "hero-arena", &Errand::Name)->Do();
    EXPECT_EQ(preset._equipList.size(), 4U);
    EXPECT_TRUE(preset.IsEquip(ArenaSkill::Owned().back().CostumeId));
    EXPECT_EQ(History().size(), 1U);
    EXPECT_EQ(gameState.StageType, eStageType::Stage);
}

}  // namespace
}  // namespace game
