// The long ways from a screen into the fight: by taps alone, and through a restart.

#include "battle/hero/HeroEntity.h"
#include "collection/summon/Summon.h"
#include "game/dev/Days.h"
#include "growth/GrowthTest.h"
#include "growth/altar/AltarRules.h"
#include "growth/equipment/EquipCell.h"
#include "growth/essences/EssenceActions.h"
#include "growth/skills/SkillMerge.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/cells/CellSkill.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillData.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

class FromScreenToFightTest : public GrowthTest {
protected:
    static HeroSkillEntity& Skills() { return *dynamic_cast<HeroEntity&>(Hero()).GetSkillEntity(); }
};

TEST_F(FromScreenToFightTest, TheNewOptionOfAnEssence) {
    Days::Adopt(30);
    KxUserData::RemoveEssenceList(KxUserData::GetInvenEssenceList(true));
    KxUserData::AddWing(1);
    KxUserData::SetWingEquip(1);
    EssenceUserData& essence = *KxUserData::CreateEssence(105);
    AppraiseEssence(essence);
    KxUserData::EquipEssence(1, essence._rNo);
    Give(eItemType::essence_piece, 1e6);
    Give(eItemType::dice, 1e6);
    StartGame();
    ExpectGrowth([&] {
        Finger::Go(ePopup::PopupTraining);
        Finger::Tap("tabWing");
        Finger::Tap("tabEssences");
        Finger::Tap("_btnOptionChange");
        Finger::Tap("EssenceChoice[0]");
        Finger::Tap("_btnRoll");
        return essence._optionList.front()._statName;
    });
}

TEST_F(FromScreenToFightTest, AMergedSkillStrikesHarder) {
    Days::Adopt(30);
    const SkillSpecData& skill = *KxSpecData::GetSkill(38);
    GiveAllFor({skill, 5});
    KxUserData::AddSkill(skill.rNo, 1);
    KxUserData::SetEquipSkills("dagger", 1, skill.rNo);
    StartGame();
    const auto damage = [&] { return Skills().GetSkillData(skill.rNo)->GetSkillValue(); };
    const double before = damage();
    Finger::Go(ePopup::PopupSkill);
    Finger::Tap("tab_dagger");
    Finger::Tap(Finger::Find<CellSkill>([&](auto& it) { return it.Row() == &skill; }));
    Finger::Tap("_btnSkillMerge");
    Finger::Tap("btnMax");
    Finger::Tap("_btnMerge");
    while (Finger::TopPopup() != ePopup::PopupSkill) Finger::Back();
    Finger::Tap("_btnLevelUp");
    Finger::BackToField();
    const double after = damage();
    EXPECT_GT(after, before);
    Restart();
    EXPECT_EQ(damage(), after);
}

TEST_F(FromScreenToFightTest, ASingleLevelOfAPassiveSkill) {
    Days::Adopt(30);
    const SkillSpecData& skill = *KxSpecData::GetSkill(33);
    KxUserData::AddSkill(skill.rNo, 500);
    KxUserData::SetEquipSkills("passive", 1, skill.rNo);
    StartGame();
    ExpectGrowth([&] {
        Finger::Go(ePopup::PopupSkill);
        Finger::Tap("tab_passive");
        Finger::Tap(Finger::Find<CellSkill>([&](auto& it) { return it.Row() == &skill; }));
        Finger::Tap("_btnLevelUp");
        return "monster_damage_per";
    });
}

TEST_F(FromScreenToFightTest, AnUnlockedPowerAttackIsTheNextOneThatStrikes) {
    KxUserData::GetMission()._missionLv = 15;
    KxUserData::AddEquipment(25, 1);
    KxUserData::SetEquipmentUserData(eEquipmentType::dagger, 25);
    Give(eItemType::gem, KxSpecData::GetOptionValue("enhance_skill_change_price"));
    StartGame();
    const auto attack = [] { return Skills().GetEnhanceSkill(eWeaponType::dagger)->rNo; };
    const int before = attack();
    Finger::Go(ePopup::PopupEquipment);
    Finger::Tap("_btnEnhance");
    Finger::Tap("_btnUnlock");
    Finger::Tap("_btnUnlock");
    Finger::TapAll("_btnEquip", 1);
    Finger::BackToField();
    const int after = attack();
    EXPECT_NE(after, before);
    Restart();
    EXPECT_EQ(attack(), after);
}

TEST_F(FromScreenToFightTest, TheCandlesOfASummonRaiseAnAltar) {
    Days::Adopt(120);
    KxUserData::AddEquipment(25, 1);  // which opens the altars
    using enum eItemType;
    for (const eItemType candle :
         {altar_eqMat_dagger, altar_eqMat_bow, altar_eqMat_armor, altar_eqMat_boots})
        Give(candle, -Wallet::Count(candle));
    Give(gem, 1e6);
    StartGame();
    ExpectGrowth([] {
        Finger::Go(ePopup::PopupEquipment);
        Finger::Tap("_btnAltar");
        EXPECT_FALSE(Finger::CanTap("btnRaiseAltar"));
        for (int summons = 0; summons < 20 && !Finger::CanTap("btnRaiseAltar"); ++summons) {
            Finger::Tap("tabSummon");
            Finger::Tap("btnSummon2");
            Finger::Back();
            Finger::Tap("tabAltars");
        }
        Finger::Tap("btnRaiseAltar");
        return KxSpecData::GetAltar("dagger_altar", 1)->stat_type_01;
    });
}

}  // namespace
}  // namespace game
