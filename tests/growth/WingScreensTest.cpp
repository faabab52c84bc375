// Wings and their essences.

#include "battle/Entity.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "game/dev/Finger.h"
#include "growth/essences/EssenceActions.h"
#include "growth/essences/EssenceEquipping.h"
#include "growth/essences/EssencePopups.h"
#include "growth/essences/EssenceStats.h"
#include "growth/wings/BuyWing.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/EquipMaterials.h"
#include "playerdata/growth/WingUserData.h"
#include "shell/flows/EventLink.h"
#include "stats/Stat.h"
#include "tables/live/EventTables.h"

namespace game {
namespace {

using WingRulesTest = GameTest;
using WingScreensTest = PlayTest;
using WingPowerCutTest = PowerCutTest;

// Of the type that fits the first wing; ids 101 to 107 are its grades.
EssenceUserData& Appraised(int essenceId) {
    EssenceUserData& essence = *KxUserData::CreateEssence(essenceId);
    AppraiseEssence(essence);
    return essence;
}

void SetCostumeStat(int id, double percent) {
    KxUserData::Mine().Costume()._newStatDic[id] = {percent, 0};
}

TEST_F(WingRulesTest, AWingCostsItsGemsOnceAndWaitsForItsStage) {
    const WingSpecData& first = *KxSpecData::GetWing(1);
    KxUserData::AddGem(first.need_item_amount - KxUserData::GetGem(), "", false);
    EXPECT_EQ(BuyWing(*KxSpecData::GetWing(2)).Refusal(), "purchase_unlock_stage_desc");
    EXPECT_TRUE(BuyWing(first).Run());
    EXPECT_EQ(KxUserData::GetGem(), 0);
    KxUserData::AddGem(first.need_item_amount, "", false);
    EXPECT_FALSE(BuyWing(first).Run());
}

TEST_F(WingRulesTest, BothDiscountsLowerALevelButNotAGrade) {
    EssenceUserData& essence = Appraised(102);
    const auto listed = [&] {
        return KxSpecData::GetEssenceLevel(eItemType::essence, essence._essenceLv)
            ->need_essence_piece;
    };
    const auto price = [&] { return LevelUpEssence(essence._rNo).Prices().at(0).Amount; };
    SetCostumeStat(34, 10);
    SetCostumeStat(1011, 40);
    EXPECT_DOUBLE_EQ(price(), listed() / 2);
    KxUserData::AddEssencePiece(price());
    EXPECT_TRUE(LevelUpEssence(essence._rNo).Run());
    EXPECT_EQ(KxUserData::GetEssencePiece(), 0);
    SetCostumeStat(1011, 95);
    EXPECT_DOUBLE_EQ(price(), listed() / 10);

    essence._essenceLv = essence.GetWingEssenceSpecData()->max_level;
    EXPECT_EQ(price(), listed());
    KxUserData::AddEssencePiece(1e12);
    while (LevelUpEssence(essence._rNo).Run()) continue;
    EXPECT_EQ(essence.GetWingEssenceSpecData()->grade, "SSS");
    EXPECT_EQ(essence._optionList.size(), essence.GetWingEssenceSpecData()->sub_option_slot_count);
}

TEST_F(WingRulesTest, TwoLinesMayChangeEachAtItsOwnPriceAndNeverToAStatThatIsThere) {
    EssenceUserData& essence = Appraised(105);
    const auto change = [&](int line) { return ChangeEssenceOption(essence._rNo, line); };
    EXPECT_EQ(change(0).Refusal(), "PopupEssenceOptionChange_desc2");
    EXPECT_EQ(change(1).Refusal(), "need_currency_desc");
    KxUserData::AddEssencePiece(1e9);
    Wallet::Receive(eItemType::dice, 1e9);
    ASSERT_TRUE(change(3).Run());
    ASSERT_TRUE(change(1).Run());
    EXPECT_EQ(change(3).PriceRow(), KxSpecData::GetOption("essence_change_price_S"));
    EXPECT_EQ(change(1).PriceRow(), KxSpecData::GetOption("essence_change_price_2_S"));
    EXPECT_EQ(change(2).Refusal(), "essence_change_max_desc");
    for (int roll = 0; roll < 100; ++roll) {
        std::set<std::string> had;
        for (const auto& line : essence._optionList) had.insert(line._statName);
        ASSERT_TRUE(change(1).Run());
        ASSERT_FALSE(had.contains(essence._optionList[0]._statName));
    }
}

TEST_F(WingRulesTest, OnlySpareEssencesComeApart) {
    KxUserData::AddWing(1);
    EssenceUserData& spare = Appraised(101);
    EssenceUserData& locked = Appraised(101);
    EssenceUserData& set = Appraised(101);
    locked._isLock = 1;
    KxUserData::EquipEssence(1, set._rNo);
    for (const int kept : {locked._rNo, set._rNo, KxUserData::CreateEssence(101)->_rNo})
        EXPECT_FALSE(DisassembleEssences({spare._rNo, kept}).Run());

    SetCostumeStat(2, 50);
    EXPECT_TRUE(DisassembleEssences({spare._rNo}).Run());
    EXPECT_EQ(KxUserData::GetInvenEssenceList(true).size(), 3U);
    EXPECT_DOUBLE_EQ(
        KxUserData::GetEssencePiece(),
        1.5 * KxSpecData::GetEssenceLevel(eItemType::essence, 1)->disassemble_essence_piece);
}

TEST_F(WingRulesTest, ALineToComeNamesTheGradeThatOpensIt) {
    EssenceUserData& essence = Appraised(101);
    const std::vector<CellStatKeyValueData> lines = GetEssenceLines(essence, true);
    while (essence._optionList.size() < lines.size() && essence._essenceId < 107)
        KxUserData::UpgradeEssenceUserData(essence);
    EXPECT_EQ(essence._optionList.size(), lines.size());
    EXPECT_TRUE(
        Contains(lines.back().NeedGrade, ">" + essence.GetWingEssenceSpecData()->grade + "<"));
}

TEST_F(WingScreensTest, AWingIsBoughtWornAndFilledAndStaysSo) {
    Days::Adopt(30);
    KxUserData::RemoveEssenceList(KxUserData::GetInvenEssenceList(true));
    KxUserData::Mine().Wing()._wingList.clear();
    KxUserData::SetWingEquip(0);
    StartGame();
    KxUserData::AddGem(10'000, "", false);
    KxUserData::AddEssencePiece(1e6);
    const EssenceUserData& essence = *KxUserData::CreateEssence(107);
    const int level = essence._essenceLv;
    const double bonus = Hero().GetStats().hyper_attack_damage_per;

    ASSERT_TRUE(Finger::Go(ePopup::PopupTraining));
    Finger::Tap("tabWing");
    Finger::Tap("_btnPurchase");
    Finger::Tap("_btnEquip");
    Finger::Tap("tabEssences");
    Finger::Tap("_btnAppraise");
    EXPECT_FALSE(KxNoti::IsShow(
        Format("tab_training/subtab_wing/essence_inven/appraise_{0}", essence._rNo)));
    Finger::Tap("_btnEquip");
    Finger::Tap("_btnPlace");
    EXPECT_TRUE(Finger::CanTap("_btnUnequip"));
    Finger::Tap("_btnLevel");
    Finger::Tap("_btnLevelUp");
    Finger::BackToField();
    const double raised = Hero().GetStats().hyper_attack_damage_per;
    EXPECT_GT(raised, bonus);

    Restart();
    EXPECT_EQ(KxUserData::Mine().GetWingEquipId(), 1);
    EXPECT_EQ(GetWingEssenceLevel(1), level + 1);
    EXPECT_EQ(Hero().GetStats().hyper_attack_damage_per, raised);
}

TEST_F(WingScreensTest, AFullWingAsksWhichEssenceGivesWay) {
    StartGame();
    KxUserData::AddWing(1);
    const int first = Appraised(103)._rNo;
    const int second = Appraised(102)._rNo;
    const int third = Appraised(101)._rNo;
    Appraised(201);
    PlaceEssence(1, first);
    PlaceEssence(1, second);
    ChooseEssenceForWing(1);
    Run(0.5);
    EXPECT_FALSE(Finger::CanTap("SpareEssence[3]"));
    Finger::Tap("SpareEssence[2]");
    Finger::Tap("_btnEquip");
    Finger::Tap("btnSlot2");
    EXPECT_EQ(GetEssenceInSlot(1, 1)->_rNo, first);
    EXPECT_EQ(GetEssenceInSlot(1, 2)->_rNo, third);
    EXPECT_EQ(KxUserData::GetInvenEssence(second)->_equipWingId, 0);
}

TEST_F(WingScreensTest, SelectAllSparesTheBestGradesAndWhatTheFilterKeeps) {
    StartGame();
    const int plain = Appraised(101)._rNo;
    const int kept = Appraised(105)._rNo;
    const int best = Appraised(106)._rNo;
    OpenEssenceDisassembleMany();
    Finger::Tap("_checkAll");  // marks that the filter then hides must not count
    Finger::Tap("btnFilter");
    Finger::Tap("btnConfirm");
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupWingEssenceOptionFilter);
    Finger::Tap("_checkHyper");
    Finger::Tap("btnMore");
    Finger::Tap("_checkGrades[5]");
    Finger::Tap("btnConfirm");
    Finger::Tap("_checkAll");
    Finger::Tap("_btnDisassemble");
    Finger::Tap("_checkAll");
    Finger::Tap("_btnDisassemble");
    EXPECT_FALSE(KxUserData::GetInvenEssence(plain));
    EXPECT_TRUE(KxUserData::GetInvenEssence(kept));
    EXPECT_TRUE(KxUserData::GetInvenEssence(best));
    EXPECT_EQ(EssenceFilter::Load().OptionCount, 2);
}

TEST_F(WingScreensTest, SelectAllHoldsWhileTheListStillMakesItsRows) {
    StartGame();
    for (int count = 0; count < 100; ++count) Appraised(101);
    OpenEssenceDisassembleMany();
    const GameObject& popup = KxUi::GetOpenPopup(ePopup::PopupEssenceDisassemble)->GetGameObject();
    popup.GetComponentInChildren<CheckBox>()->GetGameObject().GetComponent<Button>()->Click();
    Finger::Wait(1);
    Finger::Tap("_btnDisassemble");
    EXPECT_TRUE(KxUserData::GetInvenEssenceList(true).empty());
}

TEST_F(WingScreensTest, TheLinkOfAWingLeavesTheScreenOnlyWhileItsEventRuns) {
    StartGame();
    const int running = KxSpecData::GetEvent()->rNo;
    KxUi::OpenPopup(ePopup::PopupTraining);
    EXPECT_FALSE(FollowEventLink(running + 1, "event_popup_shop"));
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupTraining);
    EXPECT_TRUE(FollowEventLink(running, "event_popup_shop"));
    EXPECT_EQ(Finger::TopPopup(), ePopup::PopupEvent);
}

TEST_F(WingPowerCutTest, AnEssenceComesApartWholeOrNotAtAll) {
    StartGame();
    const int rNo = Appraised(104)._rNo;
    OpenEssenceDisassemble(rNo);
    Run(0.5);
    ExpectOnce([] { Finger::Tap("btnDisassemble"); },
               [=] {
                   return Goods{KxUserData::GetEssencePiece(),
                                KxUserData::GetInvenEssence(rNo) ? 1.0 : 0.0};
               });
}

}  // namespace
}  // namespace game
