/*
 * Checks the single sources of a hero's stats, among them wings, cards, pets, clovers and guild
 * runes, and how a change in one is passed on to others that read it. The helpers for wings and
 * cards load small tables, mark the things as owned or equipped in the record and raise the
 * refresh event last, so that the rebuild sees the finished state. The tests then read a single
 * block or the hero's totals, where bonuses have been applied. FindStale serves as a cross-check
 * that no block has fallen behind the record. Buffs that answer a swap, a blow or a skill are
 * followed until they run out.
 */
#include "core/enums/Grade.h"
#include "core/text/SaveText.h"
#include "engine/data/Json.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/UserData.h"
#include "skills/SkillTest.h"
#include "stats/sources/CardStats.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

using enum eStat;
using Hub = KxEventHandler;

class StatSourcesTest : public SkillTest {
protected:
    const Stat& Block(eStatSource place) { return Hero->_heroStats.GetSource(place).GetStat(); }
    const Stat& Buffs() { return Hero->GetBuffStats(); }

    // Type is also used as the number of the wing, so one call can hold each type once. Chance
    // goes into value2, which stays 0 for options without one.
    struct WingOption {
        int Type;
        double Value;
        double Chance = 0;
    };

    // Each on an owned wing of its own number.
    static void OwnWings(const std::vector<WingOption>& options) {
        std::vector<Lines> wings{{"wing_id", "option_type"}};
        std::vector<Lines> levels{{"wing_id", "level", "value1", "value2"}};
        for (const auto& [type, value, chance] : options) {
            wings.push_back({ToText(type), ToText(type)});
            levels.push_back({ToText(type), "1", ToText(value), ToText(chance)});
        }
        LoadTable<WingSpecData>("Wing", wings);
        LoadTable<WingLevelSpecData>("WingLevel", levels);
        for (const WingOption& option : options) KxUserData::GetWing(option.Type)._have = 1;
        Hub::CallWingStatsRefresh(true);
    }

    // Six cards that give nothing: two each of the grades b, a and ss. The tiers of every synergy
    // give 1, 10 and 100.
    static void EquipSynergy(int type, int count) {
        std::vector<Lines> cards{{"rNo", "card_type", "grade", "star"}};
        for (const char* grade : {"b", "b", "a", "a", "ss", "ss"}) {
            // The header is the first line, so the size before each push gives the numbers 1 to 6.
            cards.push_back({ToText(cards.size()), ToText(cards.size()), grade, "1"});
        }
        LoadTable<CardSpecData>("Card", cards);
        const std::string key = ToText(type);
        // Each repeated key is one tier. Synergy 99 has a single row, for asking after a tier that
        // does not exist.
        LoadTable<CardSynergySpecData>(
            "CardSynergy",
            {{"synergy_type", "value_0"}, {key, "1"}, {key, "10"}, {key, "100"}, {"99", "1"}});
        for (int id = 1; id <= 6; ++id) {
            CardUserData& card = Record().Card()._list.Get(id);
            // The comparison is used as a length: cards up to count get the synergy once, the rest
            // get an empty list and still count as equipped.
            card._synergy.assign(id <= count, type);
            Record().Card().EquipCard(id, 0, id);
        }
        Hub::CallCardStatsRefresh();
    }

    // The hero has a dagger from the start, while the bow has to be given to him first. No event
    // is raised here, so a refresh must follow before the levels show in the stats.
    void HoldWeapons(int daggerLevel, int bowLevel) {
        const auto* bow = KxSpecData::GetEquipments(eEquipmentType::bow).front();
        KxUserData::AddEquipment(bow->rNo, 1);
        KxUserData::SetEquipmentUserData(eEquipmentType::bow, bow->rNo);
        Record().GetEquippedWeapon(eWeaponType::dagger)->_level = daggerLevel;
        Record().GetEquippedWeapon(eWeaponType::bow)->_level = bowLevel;
    }
};

TEST_F(StatSourcesTest, TheTotalsHoldTheBlocksOfTheLastRefreshWheneverTheyAreRead) {
    Stat& wings = Hero->_heroStats.GetSource(eStatSource::Wing).ChangeStat();
    wings.evasion = 5;
    wings.transcend_dungeon_critical_rate_lock = 30;
    Hero->SetAddValueByKey("transcend_dungeon_critical_rate_lock", 20);
    // The added value did not bring in the edited block; only the refresh below does. The wolf's
    // stats then hold the 30 of the wing without the 20 added to the hero.
    EXPECT_EQ(Hero->GetBaseStats().evasion, 0);
    Hub::CallHeroTotalStatsRefresh();
    EXPECT_EQ(Hero->GetBaseStats().evasion, 5);
    EXPECT_EQ(Hero->_heroStats.GetWolfStat().transcend_dungeon_critical_rate_lock, 30);
}

TEST_F(StatSourcesTest, AChangeGoesOnToAllThatReadIt) {
    Record().Title()._haveTitleList = {1};
    Hub::CallTitleStatsRefresh();
    const double ofTitle = Hero->GetStats().title_attack_damage_per;
    OwnWings({{58, 100}, {53, 100}, {55, 3}});
    EXPECT_EQ(Hero->GetStats().title_attack_damage_per, 2 * ofTitle);
    EquipSynergy(1, 2);
    EXPECT_EQ(Hero->_heroStats.FindStale(), Lines());

    for (int id = 1; id <= 6; ++id) KxUserData::AddCard(id, 500);
    KxUserData::AddSkill(1, 1);
    Hub::CallSkillStatsRefresh();
    EXPECT_EQ(Hero->_heroStats.FindStale(), Lines());
}

TEST_F(StatSourcesTest, ABlockThatWasLeftBehindIsNamedAndMended) {
    KxUserData::AddTrainingLevel(1, 10);
    // The levels were added without their event, so the block still holds 0. FindStale rebuilds
    // what it reports, which is why the second call finds nothing.
    EXPECT_EQ(Hero->_heroStats.FindStale(), Lines{"Training held attack_damage 0 instead of 1000"});
    EXPECT_EQ(Hero->_heroStats.FindStale(), Lines());
}

TEST_F(StatSourcesTest, WingsAddCountAndScale) {
    for (const int costume : {1, 2, 1001}) KxUserData::AddCostume(costume);
    KxUserData::AddSkill(1, 1);
    Record().GetSkill(1)._level = 7;
    Hero->_heroStats.GetSource(eStatSource::Altar).ChangeStat().add_weapon_attack_damage = 400;
    const auto costumes = std::ranges::count_if(Record().Costume()._costumeList, [](auto& one) {
        return one._isHave && one._costumeId < 1000;
    });
    KxUserData::GetWing(77)._essenceList.Entries.push_back(
        std::make_shared<EssenceUserData>(EssenceUserData{
            ._essenceId = 101, ._optionList = {{._statName = "hyper_hp_per", ._unitStep = 5}}}));
    OwnWings({{4, 100}, {7, 50}, {8, 1000}, {20, 3}, {31, 2}, {47, 10}, {49, 50}, {55, 3}});

    const Stat& wings = Block(eStatSource::Wing);
    // 100 percent times the single-precision 0.01, which is 0.009999999776482582 and so falls just
    // short of one.
    constexpr double Whole = 0.9999999776482582;
    const auto& grade = *KxSpecData::GetAwakening(Record().GetAwakeningGradeId());
    EXPECT_DOUBLE_EQ(wings.damage_multiply, grade.atk_increase * Whole);
    // Ten times the weapon's value falls just short for the same reason and is cut to the whole
    // number below, hence the 1 taken off.
    EXPECT_EQ(wings.attack_damage.ToDouble(),
              KxSpecData::GetEquipmentStat(1)->equip_stat_value_01 * 10 - 1);
    EXPECT_DOUBLE_EQ(wings.add_weapon_attack_damage, 40 * Whole);
    EXPECT_EQ(wings.hp, 0);  // no ring is worn
    EXPECT_EQ(wings.all_monster_damage_down_per, 3);
    EXPECT_EQ(wings.super_monster_damage_per, 2 * costumes);
    EXPECT_EQ(wings.super_boss_damage_per, 80);
    EXPECT_EQ(wings.super_active_skill_damage, 21);
    // The essence lies in a wing that is not owned.
    EXPECT_NEAR(Hero->GetStats().hyper_attack_damage_per, 4 * 1.5, 1e-6);
    // The essence has five steps of 0.04, which come on top of 0.4.
    EXPECT_DOUBLE_EQ(Hero->GetStats().hyper_hp_per, 0.4 + 5 * 0.04);
}

TEST_F(StatSourcesTest, ASwapBoostsByTheWingsWithoutBuildingOnItself) {
    // The last number of the first two is the chance: at 100 the boost of wing 1 is given, at 0
    // that of wing 2 is not.
    OwnWings({{1, 30, 100}, {2, 30, 0}, {33, 1.5}});
    Buff("hyper_attack_damage_per", 40);
    for (int swap = 0; swap < 2; ++swap) Hub::CallWeaponSwap(Hero);
    EXPECT_EQ(Hero->GetStats().active_damage_per_end, 30);
    EXPECT_EQ(Hero->GetStats().buff_damage_per_end, 0);
    // 40 times 1.5. Building on the boosted value would make it 90 at the second swap.
    EXPECT_EQ(Hero->GetStats().hyper_attack_damage_per, 60);
    Play(10.1);
    EXPECT_EQ(Hero->GetStats().hyper_attack_damage_per, 40);
}

TEST_F(StatSourcesTest, ACardGivesItsLeaderStatOnlyInTheLastThreeSlots) {
    CardUserData& card = KxUserData::AddCard(6, 1);  // card attack 640, and attack 32 as a leader
    card._synergy.clear();
    card._transcendStar = 2;  // 20 percent
    card._upgradeInfo[0] = {._grade = eGrade::a, ._level = 1};
    Buff("add_card_equip_effect_per", 50);
    for (const auto& [slot, leader] : {std::pair{3, 0}, {4, 32}}) {
        KxUserData::SetEquipCard(6, 0, slot);
        Hub::CallCardStatsRefresh();
        EXPECT_EQ(Hero->GetStats().attack_damage_per, leader);
    }
    // 640 raised by 20 percent for the star is 768, and by 50 percent for the equip bonus 1152.
    // The bonus does not touch the leader's 32, and the upgrade in slot 0 raises the attack alone.
    EXPECT_DOUBLE_EQ(Hero->GetStats().card_hp_per, 1152);
    EXPECT_DOUBLE_EQ(Hero->GetStats().card_attack_damage_per,
                     1152 * (1 + KxSpecData::GetCardUpgradeStatPer(eGrade::a, 1) / 100));
}

TEST_F(StatSourcesTest, ASynergyHasTiersAtTwoFourAndSix) {
    // Two cards bring the first tier, 1. Four add 10 for each of the four equipped cards of grade
    // a or ss, which makes 41, and six add 100 for each of the two ss, 241.
    for (const auto& [count, value] : {std::pair{1, 0}, {3, 1}, {5, 41}, {6, 241}}) {
        EquipSynergy(1, count);
        EXPECT_EQ(Hero->GetStats().attack_damage_per, value) << count;
    }
    Buff("add_card_master_effect_per", 50);
    EXPECT_EQ(Hero->_heroStats.GetCardSynergyValue0(1, 4), 15);
    EquipSynergy(7, 6);
    for (CardUserData* card : Record().GetEquipCards()) card->_synergy = {99};
    Hub::CallCardStatsRefresh();
    EXPECT_EQ(Hero->_heroStats.GetCardSynergyValue0(99, 4), 0);  // it has one row only
}

TEST_F(StatSourcesTest, EverySynergyGivesItsStats) {
    HoldWeapons(3, 5);
    // The first entry is synergy 1. From 6 to 15 the second tier is multiplied by the weapon's
    // level: 1 + 3 * 10 for the dagger, 1 + 5 * 10 for the bow.
    const std::vector<std::pair<eStat, double>> gains[] = {
        {{attack_damage_per, 241}},
        {{hp_per, 241}},
        {{buff_skill_damage_per, 241}},
        {{active_skill_damage_per, 241}},
        {{enhance_attack_damage_per, 241}},
        {{buff_skill_damage_per, 31}},
        {{dagger_buff_skill_cooltime_speed, 1}, {dagger_normal_attack_critical, 30}},
        {{dagger_active_skill_damage_per, 31}},
        {{dagger_skill_critical_rate, 31}, {dagger_active_skill_level, 100}},
        {{dagger_enhance_damage_per, 31}},
        {{buff_skill_damage_per, 51}},
        {{bow_buff_skill_cooltime_speed, 1}, {bow_normal_attack_critical, 50}},
        {{bow_active_skill_damage_per, 51}},
        {{bow_skill_critical_rate, 51}, {bow_active_skill_level, 100}},
        {{bow_enhance_damage_per, 51}},
        {{normal_attack_critical_power, 1}, {normal_attack_critical_rate, 10}},
        {{cc_enhance_damage_per, 1}, {enhance_attack_critical_rate, 10}},
        {{cc_active_skill_damage_per, 1}, {skill_critical_rate, 10}},
        {{hp_per, 1}, {damage_reduction, 10}, {attack_damage_per, 100}},
        {{monster_damage_per, 1}, {boss_damage_per, 10}, {cc_damage_per, 100}}};
    for (int type = 1; type <= 20; ++type) {
        EquipSynergy(type, 6);
        for (const auto& [stat, value] : gains[type - 1]) {
            EXPECT_EQ(Hero->GetStats().Get(stat), value) << type << Stat::NameOf(stat);
        }
    }
}

TEST_F(StatSourcesTest, SixCardsOfASynergyAnswerTheFight) {
    HoldWeapons(1, 1);
    Entity& dummy = Target({1, 0});
    Buff("critical_rate", 999);
    const auto attack = [&] {
        Hero->GetSkillEntity()->ResetMp();
        Hero->NormalAttack(true);
        Play(0.2);
    };
    const auto enhanced = [&] { Hub::CallHeroEnhanceAttack(Hero, &dummy, Hero->GetWeaponType()); };
    // Cast takes the skill's weapon in hand, so the skill is chosen by the weapon the case began
    // with.
    const auto skill = [&] { Cast(Hero->GetWeaponType() == eWeaponType::bow ? 13 : 2), Play(1); };
    const auto swap = [&] { Hub::CallWeaponSwap(Hero); };
    const struct {
        int Type;
        bool IsBow;
        std::function<void()> Deed;
        eStat Stat;
        // What the third tier's 100 has come to after two deeds: 200 where both count, 100 where
        // one does, 0 where the weapon is the wrong one.
        double AfterTwo;
    } cases[] = {{6, false, attack, buff_skill_damage_per, 100},  // the first blow is not a repeat
                 {11, true, attack, buff_skill_damage_per, 200},
                 {7, false, attack, dagger_normal_attack_critical_power, 200},
                 {12, true, attack, bow_normal_attack_critical_power, 200},
                 {7, true, attack, dagger_normal_attack_critical_power, 0},
                 {10, false, enhanced, dagger_enhance_damage_per, 200},
                 {15, true, enhanced, bow_enhance_damage_per, 200},
                 {8, false, skill, dagger_active_skill_damage_per, 100},
                 {13, true, skill, bow_active_skill_damage_per, 100},
                 {16, false, swap, buff_skill_damage_per, 100},
                 {17, false, swap, enhance_attack_damage_per, 100},
                 {18, false, swap, active_skill_damage_per, 100}};
    for (const auto& one : cases) {
        EquipSynergy(one.Type, 6);
        Hero->SetWeapon(one.IsBow, false);
        one.Deed(), one.Deed();
        EXPECT_EQ(Buffs().Get(one.Stat), one.AfterTwo) << one.Type;
        // Longer than the buffs last, so that no case starts with what the one before left.
        Play(10.1);
        EXPECT_EQ(Buffs().Get(one.Stat), 0) << one.Type;
    }
}

TEST_F(StatSourcesTest, TheSwiftSynergyCountsTwice) {
    HoldWeapons(3, 5);
    EquipSynergy(7, 4);
    // 10 of the hero and twice the 30 that dagger level 3 gives; the bow keeps the 10.
    EXPECT_EQ(Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack)._criticalPer, 70);
    EXPECT_EQ(Hero->GetHitInfo(0, eWeaponType::bow, eAttackType::NormalAttack)._criticalPer, 10);
    SkillData& skill = Ready(10);
    skill._curCool = 0;
    Scene::RunFrame(0.1);
    // One percent of speed counted twice makes 0.1 seconds into 0.102.
    EXPECT_NEAR(skill._curCool, 0.102, 1e-9);
}

TEST_F(StatSourcesTest, TestSynergiesTakeThePlaceOfTheCards) {
    EquipSynergy(19, 2);
    auto& cards = dynamic_cast<CardStats&>(Hero->_heroStats.GetSource(eStatSource::Card));
    cards.TestStart();
    cards.AddTestSynergy(19, 4);
    EXPECT_EQ(cards.GetStat().damage_reduction, 10);
    Hub::CallCardStatsRefresh();
    // The two worn cards would give 1 here, so the refresh has left them out.
    EXPECT_EQ(cards.GetStat().hp_per, 0);
}

TEST_F(StatSourcesTest, PetsGiveTheirDiceAndTheSynergyOfTheirLowestGrade) {
    PetUserData& pets = Record().Pets();
    // The 0 of an empty slot and the unknown 99999 are passed over, which leaves two pets.
    pets._equipPetData[0]._petIds = {103, 0, 102, 99999};  // fire, of the grades b and c
    pets.GetPet(102)->_level = 190;
    PetInfo& bear = *pets.GetPet(103);
    bear._level = 10;  // the dice row gives 2 + 0.2 for each
    bear._diceStats = {{._id = 1, ._stat = "fighting_all_stat_per"}, {}};
    Buff("add_pet_equipment_effect_per", 25);
    Buff("add_pet_effect_per", 50);
    Hub::CallPetBuffStatsRefresh();
    // Level 10 gives 2 + 10 * 0.2 = 4, and 25 percent more makes 5.
    EXPECT_NEAR(Hero->GetStats().fighting_all_stat_per, 5, 1e-5);
    // The levels of the pets come to 200, which give 2 percent raised by half, 1.03. Level 289 and
    // the new pet bring them to 300, 3 percent and so 1.045, without an event raised by the test.
    EXPECT_NEAR(Hero->GetStats().fighting_attack_damage_per, 5 * 1.03 * 1.05, 1e-5);
    EXPECT_EQ(Hero->GetStats().fighting_boss_damage_per, 0);

    pets.GetPet(102)->_level = 289;
    pets.AddPet(101, 1);  // its first level is the 300th of all
    EXPECT_NEAR(Hero->GetStats().fighting_attack_damage_per, 5 * 1.045 * 1.05, 1e-5);
}

TEST_F(StatSourcesTest, CloversCountWhileTheyRunAndPackagesForGood) {
    Record().GetCloverData(1)._lv = 3;
    Hub::CallCloverStatsRefresh();
    EXPECT_EQ(Hero->GetStats().attack_damage_per_end, 0);
    Record().GetCloverData(1)._endTime = 1;
    Buff("add_clover_effect_per", 50);
    for (const char* key : {"pack_exp_buff", "no_such_pack"}) {
        Record().Profile()._productDats.push_back({.product_key = key});
    }
    Hub::CallCloverStatsRefresh();
    EXPECT_EQ(Hero->GetStats().attack_damage_per_end, 36);
    EXPECT_EQ(Hero->GetStats().exp_add_per, 20);
    EXPECT_EQ(Hero->GetStats().gold_drop_per, 0);
    KxUserData::BuyProduct("pack_ads_remove");
    Hub::CallCloverStatsRefresh();
    EXPECT_EQ(Hero->GetStats().gold_drop_per, 45);
}

TEST_F(StatSourcesTest, GuildRunesNeedAGuildAndTheCoreRune) {
    LoadTable<RuneBuffSpecData>(
        "RuneBuff", {{"rune_type", "rune_level", "stat_type", "stat_value", "need_item_type"},
                     {"rune1", "1", "core_attack_damage_per", "10", "gem"},
                     {"core", "1", "core_all_stat_per", "150", "gem"}});
    GuildUserData& guild = Record().Guild();
    guild._guildIndate = "ours";
    guild.GetRuneUserData(eRuneBuffType::rune1)._runeLevel = 1;
    guild.GetRuneUserData(eRuneBuffType::rune2)._runeLevel = 9999;
    // Without the core rune the first rune gives nothing. With it, its 10 is taken at 150 percent.
    // The second rune's level has no row and is passed over.
    for (const auto& [core, value] : {std::pair{0, 0}, {1, 15}}) {
        guild.GetRuneUserData(eRuneBuffType::core)._runeLevel = core;
        Hub::CallRuneBuffStatsRefresh();
        EXPECT_EQ(Hero->GetStats().core_attack_damage_per, value);
    }
    guild._guildIndate = Utils::NO_GUILD;
    Hub::CallRuneBuffStatsRefresh();
    EXPECT_EQ(Hero->GetStats().core_attack_damage_per, 0);
}

TEST_F(StatSourcesTest, TheTranscendDungeonCountsOnlyWithin) {
    gameState._transcendDungeonAugmentation._augmentationIds = {101, 99999, 3001, 102};
    Record().Transcend().GetBuffInfo(0)._level = 2;
    gameState.StageType = eStageType::DungeonTranscend;
    Hub::CallChangePreset();
    EXPECT_EQ(Hero->GetStats().transcend_dungeon_attack_damage_per, 60);
    EXPECT_EQ(Hero->GetStats().transcend_dungeon_dagger_attack_damage_per, 40);
    EXPECT_EQ(Hero->GetStats().transcend_dungeon_critical_rate_lock, 60);
    gameState.StageType = eStageType::Stage;
    Hub::CallChangePreset();
    EXPECT_EQ(Hero->GetStats().transcend_dungeon_critical_rate_lock, 0);
    // gameState outlives the fixture, so the test puts back what it has set.
    gameState._transcendDungeonAugmentation = {};
}

TEST_F(StatSourcesTest, ACopyHasTheStatsOfItsOwnRecordAndLeavesOursAlone) {
    const auto opponent = UserDataEntity::OfOpponent(Utils::CompressString(R"({
        "_mastery":{"_list":[{"_id":61,"_level":2},{"_id":67,"_level":5}]},
        "_wing":{"_wingList":[{"_wingId":5,"_have":1}]}})"),
                                                     "");
    // Stops here on failure, since the raw pointer of the record is handed to the copy below.
    ASSERT_TRUE(opponent);
    const std::string ours = ToJson(Record().Data());
    // Created inactive, so that the team and the record are in place when the hero wakes up.
    HeroEntity& copy = *Templates::Create("Hero", nullptr, false).GetComponent<HeroEntity>();
    copy._isRealHero = false;
    copy.SetTeamType(eTeamType::Pvp1);
    copy.SetUserData(opponent.get());
    copy.GetGameObject().SetActive(true);
    // The event reaches both heroes, and each must build from his own record.
    Hub::CallChangePreset();

    EXPECT_EQ(copy.GetStats().mastery_attack_damage_per, 10);
    EXPECT_GT(copy.GetStats().add_card_equip_effect_per, 0);
    EXPECT_EQ(Hero->GetStats().mastery_attack_damage_per, 0);
    Hub::CallWeaponSwap(Hero);
    EXPECT_EQ(copy.GetStats().attack_damage_per, 0);
    Hub::CallWeaponSwap(&copy);
    EXPECT_EQ(copy.GetStats().attack_damage_per, 4);
    EXPECT_EQ(ToJson(Record().Data()), ours);
    // The copy holds a plain pointer to the record, so it has to go before opponent leaves the
    // scope.
    copy.GetGameObject().Destroy();
    Run();
}

}  // namespace
}  // namespace game
