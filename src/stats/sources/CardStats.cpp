/*
 * Turns the equipped cards of a hero into stats: the lines of each card, the extra lines of
 * leaders and the synergies of cards that share a type. Compute first stores the grade counts, the
 * card master's bonus and the synergy sets, because the synergy values are worked out from them.
 * The combat handlers read the same stored state later, to raise buffs for those tiers of six that
 * have no stat in the block. Test mode swaps the counted sets for chosen ones.
 */
#include "stats/sources/CardStats.h"

#include <algorithm>

#include "battle/Entity.h"
#include "core/KxEventHandler.h"
#include "core/enums/Grade.h"
#include "core/rewards/Rewards.h"
#include "engine/app/Build.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "skills/SkillData.h"
#include "tables/collection/CardTables.h"

namespace game {
namespace {

STAT_SOURCE(Card, CardStats);

// Slots count from 0, so 0 to 2 are ordinary and those from 3 on hold leaders.
constexpr std::size_t FirstLeaderSlot = 3;

// What the tier of four cards is multiplied by. With `Grades` that of six is multiplied too.
enum class eSynergyScale { One, Grades, DaggerLevel, BowLevel };

struct SynergyStats {
    eSynergyScale Scale;
    eStat Two;
    eStat Four;
    std::optional<eStat> Six{};  // none: it is a buff
};

// By type, from 1.
constexpr auto Synergies = [] {
    using enum eStat;
    using enum eSynergyScale;
    // The position of a row is its type less one: type 7 is at index 6. A row put in between would
    // shift the types after it, and with them the numbers used in SynergyBuffs, SwiftSynergy and
    // the combat handlers.
    return std::to_array<SynergyStats>({
        {Grades, attack_damage_per, attack_damage_per, attack_damage_per},
        {Grades, hp_per, hp_per, hp_per},
        {Grades, buff_skill_damage_per, buff_skill_damage_per, buff_skill_damage_per},
        {Grades, active_skill_damage_per, active_skill_damage_per, active_skill_damage_per},
        {Grades, enhance_attack_damage_per, enhance_attack_damage_per, enhance_attack_damage_per},
        {DaggerLevel, buff_skill_damage_per, buff_skill_damage_per},
        {DaggerLevel, dagger_buff_skill_cooltime_speed, dagger_normal_attack_critical},
        {DaggerLevel, dagger_active_skill_damage_per, dagger_active_skill_damage_per},
        {DaggerLevel, dagger_skill_critical_rate, dagger_skill_critical_rate,
         dagger_active_skill_level},
        {DaggerLevel, dagger_enhance_damage_per, dagger_enhance_damage_per},
        {BowLevel, buff_skill_damage_per, buff_skill_damage_per},
        {BowLevel, bow_buff_skill_cooltime_speed, bow_normal_attack_critical},
        {BowLevel, bow_active_skill_damage_per, bow_active_skill_damage_per},
        {BowLevel, bow_skill_critical_rate, bow_skill_critical_rate, bow_active_skill_level},
        {BowLevel, bow_enhance_damage_per, bow_enhance_damage_per},
        {One, normal_attack_critical_power, normal_attack_critical_rate},
        {One, cc_enhance_damage_per, enhance_attack_critical_rate},
        {One, cc_active_skill_damage_per, skill_critical_rate},
        {One, hp_per, damage_reduction, attack_damage_per},
        {One, monster_damage_per, boss_damage_per, cc_damage_per},
    });
}();

struct SynergyBuff {
    int Type;
    const char* Id;
    const char* StatKey;
    float Seconds;
    int MaxStacks;
};

// Holds the types whose row in Synergies has no stat for six cards. The strength of the buff is
// not here: Fire takes it from the tier's value.
constexpr SynergyBuff SynergyBuffs[] = {
    {6, "cardSynergy6_6", "buff_skill_damage_per", 3, 10},
    {7, "cardSynergy7_6", "dagger_normal_attack_critical_power", 5, 10},
    {8, "cardSynergy8_6", "dagger_active_skill_damage_per", 5, 1},
    {10, "cardSynergy10_6", "dagger_enhance_damage_per", 3, 10},
    {11, "cardSynergy11_6", "buff_skill_damage_per", 3, 10},
    {12, "cardSynergy12_6", "bow_normal_attack_critical_power", 5, 10},
    {13, "cardSynergy13_6", "bow_active_skill_damage_per", 5, 1},
    {15, "cardSynergy15_6", "bow_enhance_damage_per", 3, 10},
    {16, "cardSynergy16_6", "buff_skill_damage_per", 10, 1},
    {17, "cardSynergy17_6", "enhance_attack_damage_per", 10, 1},
    {18, "cardSynergy18_6", "active_skill_damage_per", 10, 1}};

// 0 is no synergy.
int SynergyOfWeapon(eWeaponType weapon, int dagger, int bow) {
    // For another weapon the 0 can go straight to Fire, as no buff has that type.
    return weapon == eWeaponType::dagger ? dagger : weapon == eWeaponType::bow ? bow : 0;
}

}  // namespace

// A card counts once for each type it lists, so one card can feed several sets. Empty slots are
// skipped.
std::map<int, SynergySet> CountSynergies(const UserDataEntity& owner) {
    std::map<int, SynergySet> sets;
    for (const CardUserData* card : owner.GetEquipCards()) {
        if (!card) continue;
        for (const int type : card->_synergy)
            ++sets.try_emplace(type, SynergySet{type}).first->second._cnt;
    }
    return sets;
}

double RaiseSynergy(double value, double masterPer, const Stat& hero) {
    // The two bonuses multiply: a value of 10 with 20 and 50 percent gives 10 * 1.2 * 1.5 = 18.
    return value * (1 + masterPer / 100) * (1 + hero.add_card_master_effect_per / 100);
}

bool CardStats::GivesSkillLevels(int synergyType, int setCnt) {
    // The range is checked before the type is used as an index. With six cards, types 9 and 14
    // pass the test below.
    if (setCnt != 6 || synergyType < 1 || synergyType > std::ssize(Synergies)) return false;
    const std::optional<eStat> stat = Synergies[synergyType - 1].Six;
    return stat == eStat::dagger_active_skill_level || stat == eStat::bow_active_skill_level;
}

// Gives the value of one tier, or 0 if the set is missing or too small, so callers need not check
// the count. Grades and weapon levels are not in it; SetSynergyStatValue multiplies by them.
double CardStats::GetSynergyValue0(int synergyType, int setCnt) const {
    const auto set = _synergyDic.find(synergyType);
    if (set == _synergyDic.end() || set->second._cnt < setCnt) return 0;
    if (setCnt != 2 && setCnt != 4 && setCnt != 6) return 0;
    const auto& tiers = KxSpecData::GetCardSynergysType(synergyType);
    // 2, 4 and 6 cards become tiers 0, 1 and 2. The table may have fewer tiers for a type, which
    // then give 0.
    const int tier = setCnt / 2 - 1;
    if (tier >= std::ssize(tiers)) return 0;
    // The master's bonus is the stored one, while the hero's part comes from the totals at the
    // time of the call.
    return RaiseSynergy(tiers[tier]->value_0, _masterPer, Totals());
}

void CardStats::FollowCombat() {
    Follow(KxEventHandler::CallHeroAttack, &CardStats::CallHeroAttack);
    Follow(KxEventHandler::CallHeroCriticalHit, &CardStats::CallHeroCriticalHit);
    Follow(KxEventHandler::CallUseSkill, &CardStats::CallUseSkill);
    Follow(KxEventHandler::CallWeaponSwap, &CardStats::CallWeaponSwap);
    Follow(KxEventHandler::CallHeroEnhanceAttack, &CardStats::CallHeroEnhanceAttack);
    Follow(KxEventHandler::CallAddCard, &CardStats::Refresh);  // the card master counts them all
}

StatReads CardStats::Reads() const {
    // AddCard reads the first total and GetSynergyValue0 the second; costumes raise card lines and
    // leaders, and equipment gives the weapon levels. Whatever else Compute comes to read belongs
    // here too, or the block goes stale when it changes.
    return {.Totals = {eStat::add_card_equip_effect_per, eStat::add_card_master_effect_per},
            .Sources = {eStatSource::Costume, eStatSource::Equipment}};
}

void CardStats::Compute() {
    const std::vector<CardUserData*> cards = Record().GetEquipCards();
    for (std::size_t slot = 0; slot < cards.size(); ++slot) {
        if (cards[slot]) AddCard(*cards[slot], slot >= FirstLeaderSlot);
    }
    CountGrades();
    ReadMasterBonus();
    // Going on would overwrite the sets chosen by hand.
    if (_isTest) return;
    _synergyDic = CountSynergies(Record());
    for (const auto& [type, set] : _synergyDic) SetSynergyStatValue(set);
}

void CardStats::AddCard(CardUserData& card, bool isLeader) {
    const CardSpecData* row = card.GetCardSpecData();
    if (!row) return;
    if (isLeader && row->leader_value != 0) {
        // The percent starts from the block that is being filled, so it holds what the cards in
        // earlier slots have added. The order of the slots therefore matters.
        const double percent =
            CostumeBonus(Record(), eCostumeBonus::CardLeaders, _stat.add_card_main_effect_per);
        _stat.SetAddValueByKey(row->leader_stat, (1 + percent / 100) * row->leader_value);
    }

    const double equipped = 1 + Totals().add_card_equip_effect_per / 100;
    const double transcended = 1 + card.GetTranscendInfo().StatPer / 100;
    // By the costume of our own player, also for an opponent.
    const double perUpgrade =
        std::max(1.0, CostumeBonus(KxUserData::Mine(), eCostumeBonus::CardOptionFactor));
    for (int line = 0; const auto& [key, value] : row->GetStatLines()) {
        // The upgrade belongs to the line and not to the card, so the index moves on with each
        // line. A value of 10 with factors of 1.2 for equipping, 1.5 for transcending and 1.2 for
        // the upgrade gives 21.6.
        const double upgraded = 1 + perUpgrade * card.GetTranscendUpgradeStatPer(line++) / 100;
        _stat.SetAddValueByKey(key, equipped * (transcended * value) * upgraded);
    }
}

void CardStats::CountGrades() {
    // Starts from 0 each time, since both Compute and RefreshTest call it. A card of grade ss is
    // in both counts: one a and one ss give 2 and 1.
    _equipGradeA = _equipGradeSS = 0;
    for (CardUserData* card : Record().GetEquipCards()) {
        const CardSpecData* row = card ? card->GetCardSpecData() : nullptr;
        if (!row) continue;
        const eGrade grade{Utils::GetGradeToIdx(row->grade)};
        _equipGradeA += grade >= eGrade::a;
        _equipGradeSS += grade >= eGrade::ss;
    }
}

// It goes through all cards, which is too much for every hit.
void CardStats::ReadMasterBonus() {
    _masterPer = KxSpecData::GetCardMasterInfo(Record().Data()).Value;
}

void CardStats::SetSynergyStatValue(const SynergySet& set) {
    const int type = set._synergyType;
    // A type without a row in Synergies adds nothing.
    if (type < 1 || type > std::ssize(Synergies)) return;
    const SynergyStats& stats = Synergies[type - 1];
    const auto levelOf = [&](eWeaponType kind) {
        const EquipmentUserData* weapon = Record().GetEquippedWeapon(kind);
        // Without a weapon of that kind the level is 0, and so is the tier of four that it scales.
        return weapon ? weapon->_level : 0;
    };

    using enum eSynergyScale;
    // A tier of four worth 5 gives 20 with four cards of grade a or higher, or 150 on a dagger of
    // level 30.
    const int timesFour = stats.Scale == Grades        ? _equipGradeA
                          : stats.Scale == DaggerLevel ? levelOf(eWeaponType::dagger)
                          : stats.Scale == BowLevel    ? levelOf(eWeaponType::bow)
                                                       : 1;
    const int timesSix = stats.Scale == Grades ? _equipGradeSS : 1;
    // Tiers add up instead of replacing each other. Six cards of type 1 with values 5, 2 and 3,
    // all of grade a or higher and four of them at least ss, give 5 + 2 * 6 + 3 * 4 = 29.
    _stat.Add(stats.Two, GetSynergyValue0(type, 2));
    _stat.Add(stats.Four, GetSynergyValue0(type, 4) * timesFour);
    if (stats.Six) _stat.Add(*stats.Six, GetSynergyValue0(type, 6) * timesSix);
}

void CardStats::Fire(int synergyType) const {
    const double value = GetSynergyValue0(synergyType, 6);
    // Here most calls end, since the handlers fire without checking whether six cards are
    // equipped.
    if (value == 0) return;
    for (const SynergyBuff& buff : SynergyBuffs) {
        if (buff.Type == synergyType)
            AddBuff(buff.Id, buff.StatKey, value, buff.Seconds, buff.MaxStacks);
    }
}

void CardStats::CallHeroAttack(Entity* owner, Entity* target, eWeaponType weapon) {
    if (!IsMyHero(owner)) return;
    // Needs two attacks in a row on one target: on targets A, A, B, B the second and the fourth
    // fire.
    if (target == _lastTarget.Get()) Fire(SynergyOfWeapon(weapon, 6, 11));
    // Stored after the comparison, and also when nothing fired, so that a new target starts over.
    _lastTarget = target;
}

void CardStats::CallHeroCriticalHit(Entity* owner, const HitInfo* hit, Entity*) {
    // Takes the weapon from the hit itself. Critical hits of skills and enhanced attacks do not
    // count.
    if (IsMyHero(owner) && hit->_attackType == eAttackType::NormalAttack)
        Fire(SynergyOfWeapon(hit->_weaponType, 7, 12));
}

void CardStats::CallHeroEnhanceAttack(Entity* owner, Entity*, eWeaponType weapon) {
    if (IsMyHero(owner)) Fire(SynergyOfWeapon(weapon, 10, 15));
}

void CardStats::CallUseSkill(Entity* owner, SkillData* skill) {
    if (!IsMyHero(owner) || !skill->IsActive()) return;
    // Two separate tests, so a skill meant for both weapons can fire both synergies.
    if (skill->IsFor(eWeaponType::dagger)) Fire(8);
    if (skill->IsFor(eWeaponType::bow)) Fire(13);
}

void CardStats::CallWeaponSwap(Entity* owner) {
    if (!IsMyHero(owner)) return;
    for (const int type : {16, 17, 18}) Fire(type);
}

void CardStats::TestStart() {
    // Nothing sets the flag back, so a second call must not clear what has been chosen since.
    if (_isTest || !Build::IsDeveloper) return;
    _isTest = true;
    _synergyDic.clear();
    KxEventHandler::CallProfileUiRefresh();
}

void CardStats::AddTestSynergy(int synergyType, int count) {
    if (!_isTest) return;
    // Replaces an earlier choice of the type. A count of 4 turns on the tiers of two and four.
    _synergyDic[synergyType] = {synergyType, count};
    RefreshTest();
}

void CardStats::ClearCardTest(int synergyType) {
    if (!_isTest) return;
    // Erasing a type that was not chosen does nothing.
    _synergyDic.erase(synergyType);
    RefreshTest();
}

void CardStats::RefreshTest() {
    // Refills the block from the chosen synergies alone, without the lines of the cards. The
    // grades are still those of the cards really equipped, and the master's bonus is the one last
    // stored by Compute. ChangeStat marks the block for the next refresh of the totals.
    ChangeStat().ResetValue();
    CountGrades();
    for (const auto& [type, set] : _synergyDic) SetSynergyStatValue(set);
    KxEventHandler::CallProfileUiRefresh();
}

}  // namespace game
