/*
 * Plays the equipment, dice, altar and skill screens with a simulated finger and checks what
 * reaches the player's records and his fight. A test gives pieces and goods straight to KxUserData
 * and the Wallet, calls StartGame and then taps its way through the popups by the names of their
 * buttons. Where a stat has to grow, the taps go to ExpectGrowth as a function that returns the
 * name of that stat. Where goods must change once and as a whole, ExpectOnce gets the taps
 * together with a function that reads those goods.
 */
#include "collection/summon/Summon.h"
#include "engine/ui/input/Reach.h"
#include "game/dev/Days.h"
#include "game/dev/Errands.h"
#include "growth/GrowthTest.h"
#include "growth/altar/AltarRules.h"
#include "growth/equipment/EquipCell.h"
#include "growth/equipment/EquipmentPopups.h"
#include "growth/equipment/dice/PopupDiceOption.h"
#include "growth/equipment/sss/PopupEquipExchange.h"
#include "growth/runes/RuneDice.h"
#include "growth/skills/PopupSkillSelectExchange.h"
#include "growth/skills/SkillMerge.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/cells/CellSkill.h"
#include "shell/guide/GuidHands.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

class EquipmentScreensTest : public GrowthTest {
protected:
    EquipmentScreensTest() { KxUserData::GetMission()._missionLv = 15; }

    static const EquipmentSpecData& Piece(int id) { return *KxSpecData::GetEquipment(id); }
    // Looks for the cell by the id of its piece and not by its place, so the order of the list
    // does not matter.
    static void Choose(int id) {
        Finger::Tap(Finger::Find<EquipCell>([=](auto& cell) { return cell.Id() == id; }));
    }
};

TEST_F(EquipmentScreensTest, MergingWearingAndLevelsUpToTheCapReachTheFight) {
    // One copy is the piece itself, and the others are just enough for the single merge that
    // yields piece 2.
    KxUserData::AddEquipment(1, 1 + Piece(1).need_upgrade_count);
    Give(eItemType::eqStone, 1e9);
    Give(eItemType::eqOverStone, 1e3);
    StartGame();
    ExpectGrowth([] {
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_allMergeBtn");
        Choose(2);
        Finger::Tap("_btnEquip");
        return "attack_damage";
    });
    ExpectGrowth([] {
        const int cap = GetNextLevelCap(Piece(2));
        // Three levels below the cap, with far more stones than those cost, so the hold must be
        // ended by the cap. Only after the breakthrough can one more tap reach cap + 1.
        RecordOf(Piece(2))._level = cap - 3;
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_btnLevelUp");
        Hold("PopupEquipmentLevelUp/_btnLevelUp", 1.5);
        EXPECT_EQ(RecordOf(Piece(2))._level, cap);
        Finger::Tap("_btnOverLevel");
        Finger::Tap("PopupEquipmentLevelUp/_btnLevelUp");
        EXPECT_EQ(RecordOf(Piece(2))._level, cap + 1);
        return "attack_damage";
    });
}

// Even when he wears his best already, and the dagger waits for a breakthrough.
TEST_F(EquipmentScreensTest, TheHandLeadsThroughWearingAndLevelling) {
    constexpr int Dagger = 2, Ring = 73;
    for (const int id : {Dagger - 1, Dagger, Ring}) KxUserData::AddEquipment(id, 1);
    // At its cap and with no breakthrough stones given, the dagger cannot take the five levels
    // asked for below, so the hand has to lead to another piece.
    RecordOf(Piece(Dagger))._level = GetNextLevelCap(Piece(Dagger));
    WearBestEquipment().Run();
    Give(eItemType::eqStone, 1000);
    using enum eMissionCondition;
    // The mission level is raised until its condition is the one asked for, so a later mission
    // with that condition has to exist or the inner loop does not end.
    for (const auto& [asked, need] : {std::pair{eq_equip, 1}, {eq_level_up, 5}}) {
        while (KxUserData::GetMissionCondition() != asked) ++KxUserData::GetMission()._missionLv;
        StartGame();
        Finger::Tap("btnMission");
        // Ten taps are the limit for a hand that leads nowhere; the loop ends sooner once the
        // mission's count is reached.
        for (int taps = 0; taps < 10 && KxUserData::GetMissionCnt(asked, 0) < need; ++taps)
            Finger::Tap(GuidHands::Target());
        EXPECT_EQ(KxUserData::GetMissionCnt(asked, 0), need);
        EXPECT_TRUE(IsWorn(Piece(Dagger)));
    }
}

TEST_F(EquipmentScreensTest, AHoldStopsAtItsGradeAndTheOptionReachesTheFight) {
    KxUserData::AddEquipment(1, 1);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, 1);
    Give(eItemType::dice, 1e6);
    StartGame();
    ExpectGrowth([] {
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_btnDice");
        // Two steps down set the grade at which rolling stops to a, which the last line of the
        // test confirms.
        Finger::Tap("btnLess");
        Finger::Tap("btnLess");
        // A million dice cannot run out in six seconds, so what ends the rolling is the grade
        // found in the first slot.
        Hold("btnRoll", 6);
        EXPECT_TRUE(EquipmentDice(Piece(1)).StopsAt(0));
        // The roll decides which stat it is, so it can be named only after the hold.
        return RecordOf(Piece(1)).GetDiceStat().at(0)._stat;
    });
    EXPECT_EQ(EquipmentDice(Piece(1)).StopGrade(), eGrade::a);
}

TEST_F(EquipmentScreensTest, AutomaticRollingEndsAtAWishAndWithItsPopup) {
    KxUserData::AddEquipment(24, 1);
    Give(eItemType::dice, 1e6);
    StartGame();
    // Used only while the popup is open. Once that is closed, the test watches the number of dice
    // instead.
    const auto* panel =
        KxUi::Open<PopupDiceOption>(Piece(24))->GetGameObject().GetComponentInChildren<DicePanel>();
    Finger::Tap("btnAuto");
    // No option is chosen yet, so the start is refused with an alert. The same button works after
    // a lower grade and a tick in _check.
    Finger::Tap("_btnStart");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("auto_dice_select_option"));
    Finger::Tap("_grade/btnLess");
    Finger::Tap("_grade/btnLess");
    Finger::Tap("_check");
    Finger::Tap("_btnStart");
    ASSERT_TRUE(RunUntil([&] { return !panel->IsAutoRolling(); }, 20));
    EXPECT_EQ(Alerts.back(), ToLocalizedString("auto_dice_appear_option"));

    Finger::Tap("btnAuto");
    Hold("_step/btnMore", 2);
    Finger::Tap("_btnStart");
    ASSERT_TRUE(panel->IsAutoRolling());
    EXPECT_FALSE(Finger::CanTap("btnLock"));
    KxUi::CloseTopPopup();
    // Counted after the popup has closed: if the rolling went on without it, the second that
    // follows would lower the number.
    const double dice = Wallet::Count(eItemType::dice);
    Run(1);
    EXPECT_EQ(Wallet::Count(eItemType::dice), dice);
}

TEST_F(EquipmentScreensTest, AnSssPieceIsChangedGainsAStarAndFeedsTheAltar) {
    // Adding this many copies leaves need - 1 spare, as the first is the piece itself. The change
    // has to supply the missing one from the spare copy of 29. With a need of 5, say, 4 + 1 = 5
    // spare copies are enough for the star.
    const int need = Piece(25).need_upgrade_count;
    for (const auto& [id, count] : {std::pair{25, need}, {29, 2}, {33, 1}})
        KxUserData::AddEquipment(id, count);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, 25);
    Give(eItemType::equipChangeCurrency, 1);
    Give(eItemType::eqMatSSS_1, 100);
    Give(eItemType::altar_eqMat_dagger, 100);
    StartGame();
    ExpectGrowth([] {
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_btnChange");
        Finger::Tap("_cells/GivenEquipment[1]");
        Finger::Tap("_changeCells/CellEquipment[0]");
        Finger::Tap("PopupEquipChange/_btnChange");
        Finger::Back();
        Finger::Tap("_btnMerge");
        Finger::Tap("PopupEquipmentMerge/_btnMerge");
        // The player wore 25 and never tapped to equip the new star, so the merge itself must put
        // 26 in its place.
        EXPECT_TRUE(IsWorn(Piece(26)));
        return "attack_damage";
    });
    ExpectGrowth([] {
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_btnAltar");
        Finger::Tap("btnRaiseAltar");
        return KxSpecData::GetAltar("dagger_altar", 1)->stat_type_01;
    });
}

TEST_F(EquipmentScreensTest, AnOpenAltarFollowsTheCandlesThatDrop) {
    KxUserData::AddEquipment(25, 1);  // which opens the altars
    StartGame();
    Finger::Go(ePopup::PopupEquipment);
    Finger::Tap("_btnAltar");
    EXPECT_FALSE(Finger::CanTap("btnRaiseAltar"));
    // Given while the popup is open, so the button has to come alive without the screen being
    // opened again.
    Give(eItemType::altar_eqMat_dagger, 100);
    Finger::Wait(0.1);
    EXPECT_TRUE(Finger::CanTap("btnRaiseAltar"));
}

TEST_F(EquipmentScreensTest, TheAltarsSummonGivesACandleForEachDraw) {
    Days::Adopt(120);
    KxUserData::AddEquipment(25, 1);  // which opens the altars
    StartGame();
    // A draw may give a candle for any of the four altars, so only their sum can be foreseen.
    const auto candles = [] {
        using enum eItemType;
        return Wallet::Count(altar_eqMat_dagger) + Wallet::Count(altar_eqMat_bow) +
               Wallet::Count(altar_eqMat_armor) + Wallet::Count(altar_eqMat_boots);
    };
    Give(eItemType::gem, 10'000);
    const double before = candles();
    const double gems = Wallet::Count(eItemType::gem);
    const Summon summon(eSummonType::altar, Summon::Button2);
    const double price = summon.Prices().at(0).Amount;
    Finger::Go(ePopup::PopupEquipment);
    Finger::Tap("_btnAltar");
    Finger::Tap("tabSummon");
    Finger::Tap("btnSummon2");
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupSummonReward);
    // Reading the counts after a restart shows that both the candles and the price have been
    // saved.
    Restart();
    EXPECT_EQ(candles(), before + 30);
    EXPECT_NEAR(Wallet::Count(eItemType::gem), gems - price, 50) << "the fight may drop a few";
}

TEST_F(EquipmentScreensTest, AnUnlockedPowerAttackServesOnlyThePresetThatChoseIt) {
    KxUserData::AddEquipment(25, 1);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, 25);
    StartGame();
    const double price = KxSpecData::GetOptionValue("enhance_skill_change_price");
    // Enough for a single unlock. The two taps on _btnUnlock therefore add one skill to the one
    // the piece starts with, which makes the size of 2 below.
    Give(eItemType::gem, price);
    const auto chosenIn = [](int preset) {
        return RecordOf(Piece(25)).GetEquipEnhancePreset(preset)._enhanceSkillId;
    };
    // Remembered before the unlock, to show that the choice made in preset 0 leaves preset 1 as it
    // was.
    const int ofOther = chosenIn(1);
    Finger::Go(ePopup::PopupEquipment);
    Finger::Tap("_btnEnhance");
    Finger::Tap("_btnUnlock");
    Finger::Tap("_btnUnlock");
    Finger::TapAll("_btnEquip", 1);
    Restart();
    ASSERT_EQ(RecordOf(Piece(25))._enhanceSkills.size(), 2);
    EXPECT_EQ(chosenIn(0), RecordOf(Piece(25))._enhanceSkills.back());
    EXPECT_EQ(chosenIn(1), ofOther);
    // Half the price is a loose bound that leaves room for gems dropped in the fight.
    EXPECT_LT(Wallet::Count(eItemType::gem), price / 2);
}

TEST_F(EquipmentScreensTest, AnSssSkillIsMergedWholeAndItsDotGoesOut) {
    Days::Adopt(30);
    const SkillSpecData& skill = *KxSpecData::GetSkill(38);
    GiveAllFor({skill, 5});
    StartGame();
    Finger::Go(ePopup::PopupSkill);
    Finger::Tap("tab_dagger");
    Finger::Tap(Finger::Find<CellSkill>([&](auto& it) { return it.Row() == &skill; }));
    ASSERT_TRUE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_merge38"));
    Finger::Tap("_btnSkillMerge");
    Finger::Tap("btnMax");
    // The goods cover the merged skill as well as a skill and the material it takes, so a merge
    // done by half or done twice shows in one of them.
    ExpectOnce([] { Finger::Tap("_btnMerge"); },
               [&] {
                   return Goods{Wallet::Count(eItemType::skill, skill.rNo),
                                Wallet::Count(eItemType::skill, skill.need_skill_rno.front()),
                                Wallet::Count(eItemType::sss_skill_merge_mat)};
               });
    EXPECT_GT(KxUserData::Mine().GetSkill(skill.rNo)._level, 0);
    EXPECT_FALSE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_merge38"));
}

TEST_F(EquipmentScreensTest, TheStandInChangesACopyMergesASkillAndFindsHisBestPreset) {
    Days::Adopt(30);
    for (const int id : {25, 29, 29, 33}) KxUserData::AddEquipment(id, 1);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, 25, 0);
    Give(eItemType::equipChangeCurrency, 1);
    GiveAllFor({*KxSpecData::GetSkill(38), 1});
    // The dagger was put on in preset 0, so starting from 2 gives the first errand something to
    // change.
    KxUserData::SetPresetIdx(2);
    StartGame();
    const auto sssLevels = [] { return KxUserData::Mine().Skills().GetSSSTotalLevel(); };
    const int levels = sssLevels();
    const int copies = RecordOf(Piece(25))._cnt;
    for (const std::string_view name : {"presets", "equipment-change", "skill-merge"}) {
        const Errand& errand = *std::ranges::find(Errands::All(), name, &Errand::Name);
        // An errand without an IsDue function has no condition and counts as due.
        ASSERT_TRUE(!errand.IsDue || errand.IsDue()) << name;
        ASSERT_TRUE(Finger::Go(errand.Screen));
        errand.Do();
    }
    EXPECT_EQ(KxUserData::Mine().GetPresetIdx(), 0);
    EXPECT_EQ(RecordOf(Piece(25))._cnt, copies + 1);
    EXPECT_GT(sssLevels(), levels);
}

TEST_F(EquipmentScreensTest, ARuneOfAPassiveSkillReachesTheFight) {
    const SkillSpecData& skill = *KxSpecData::GetSkills(eSkillType::passive).front();
    KxUserData::Mine().Profile()._level = 50;
    KxUserData::AddSkill(skill.rNo, 1);
    // The level at which the first rune slot opens; without it there would be nothing to roll.
    KxUserData::Mine().GetSkill(skill.rNo)._level = LevelForRuneSlot(0);
    KxUserData::SetEquipSkills("passive", 1, skill.rNo);
    Give(eItemType::dice, 1000);
    StartGame();
    ExpectGrowth([&] {
        Finger::Go(ePopup::PopupSkill);
        Finger::Tap("tab_passive");
        Finger::Tap("btnRune");
        Finger::Tap("btnRoll");
        const auto& page = KxUserData::Mine().GetSkill(skill.rNo).GetSkillRuneList();
        return page.at(0).GetSkillRuneSpecData()->stat_name;
    });
}

TEST_F(EquipmentScreensTest, AVoucherGivesOnceAndIsTakenBeforeItsPopupCloses) {
    StartGame();
    int taken = 0;
    const auto exchangeTwice = [&](auto* popup) {
        // IsActive adds 1 or 0, so a reward handed over after its popup has closed would be
        // missing from the sum.
        popup->CallBackReward = [&, popup] { taken += popup->IsActive(); };
        Run(0.5);
        Button& button = *Reach::Find("btnExchange")->GetComponent<Button>();
        // Two clicks with no frame between them, as in a quick double tap. The second must neither
        // give nor take anything.
        button.Click();
        button.Click();
        Run(0.5);
    };
    exchangeTwice(KxUi::Open<PopupEquipExchange>());
    EXPECT_TRUE(IsOwned(Piece(25)));
    // The only copy became the piece itself; a second giving would leave a spare one here.
    EXPECT_EQ(RecordOf(Piece(25))._cnt, 0);
    exchangeTwice(KxUi::Open<PopupSkillSelectExchange>("skill_exchange_s", 3));
    // Of three copies one becomes the skill and 2 are left to count, where a second giving would
    // make it 5.
    EXPECT_EQ(Wallet::Count(eItemType::skill, KxSpecData::GetSkills("s").front()->rNo), 2);
    EXPECT_EQ(taken, 2);
}

TEST_F(EquipmentScreensTest, ADisassemblyComesWholeThroughAnEndOfTheProcess) {
    // Five copies are the piece and 4 spare ones, so the 3 tickets are scarcer than the copies.
    KxUserData::AddEquipment(24, 5);
    Give(eItemType::equipment_disassemble_ticket, 3);
    StartGame();
    OpenEquipDisassemble(Piece(24));
    Finger::Tap("btnMax");
    ExpectOnce([] { Finger::Tap("_btnDisassemble"); },
               [] {
                   return Goods{Wallet::Count(eItemType::equipment, 24),
                                Wallet::Count(eItemType::equipment_disassemble_ticket),
                                Wallet::Count(eItemType::eqMatSSS_1)};
               });
}

}  // namespace
}  // namespace game
