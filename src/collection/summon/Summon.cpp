/*
 * Holds the rules of summoning: how many draws a button gives, what it costs, what stands in its
 * way and what happens when it runs. Obstacle and Prices describe a summon without drawing; Do
 * then draws through SummonDraws, stores each item in the player's records and counts the
 * progress. Do unwraps results without checks and relies on Obstacle having passed.
 * SummonLevelReward follows the same pattern for the gifts of summon levels, and two notice rules
 * light the shop's dots for adverts and tickets.
 */
#include "collection/summon/Summon.h"

#include "core/enums/ShopEnums.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Numbers.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/growth/EquipMaterials.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/SummonTables.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/VipTables.h"

namespace game {

namespace {

// Also the most items that FirstItems takes from its list; if the list is shorter, Do draws the
// rest at random.
constexpr int FirstSummonDraws = 5;
// However far the discounts add up, a tenth of the listed price remains: a draw listed at 50 gems
// costs at least 5.
constexpr float LeastPriceFactor = 0.1F;

// In the order of `eSummonType`; pets have none of this.
struct SummonKind {
    // Names the option whose desc2 holds the item ids of the first summon, separated by commas.
    const char* FirstList;
    // Percent taken off the gem price.
    eVipBuffType Discount;
    // Number of draws added to an advert summon.
    eVipBuffType AdvertBonus;
    eMissionCondition Mission;
    eQuestCondiType Quest;
};
// Indexed by the value of eSummonType, so a new or moved kind in that enum needs the same change
// here.
constexpr SummonKind SummonKinds[] = {
    {"first_summon_eq_list", eVipBuffType::summon_price_eq, eVipBuffType::ads_eq_summon_add_cnt,
     eMissionCondition::summon_equip, eQuestCondiType::SummonEq},
    {"first_summon_skill_list", eVipBuffType::summon_price_skill,
     eVipBuffType::ads_skill_summon_add_cnt, eMissionCondition::summon_skill,
     eQuestCondiType::SummonSkill},
    {"first_summon_card_list", eVipBuffType::summon_price_card,
     eVipBuffType::ads_card_summon_add_cnt, eMissionCondition::summon_card,
     eQuestCondiType::SummonCard},
    {"", eVipBuffType::summon_price_altar, eVipBuffType::ads_altar_summon_add_cnt,
     eMissionCondition::summon_altar, eQuestCondiType::SummonAltar}};

// Null for pets, which therefore get no VIP discount, no extra advert draws and no mission or
// quest count.
const SummonKind* KindOfSummon(eSummonType type) {
    return type == eSummonType::pet_char ? nullptr : &SummonKinds[static_cast<int>(type)];
}

// In this option value_0 is the gem price of one draw and value_1 the number of tickets for one
// draw.
const OptionSpecData* PriceOption(eSummonType type) {
    return KxSpecData::GetOption(Format("summon_need_price_{0}", ToName(type)));
}

int DrawsOf(eSummonType type, Summon::eWay way) {
    if (way == Summon::First) return FirstSummonDraws;
    const char* button = way == Summon::Advert ? "ads" : way == Summon::Button1 ? "1" : "2";
    const int draws = KxSpecData::GetOptionInt(Format("summon_cnt_{0}_{1}", ToName(type), button));
    const SummonKind* kind = KindOfSummon(type);
    if (way != Summon::Advert || !kind) return draws;
    // The bonus counts in whole draws: 10 from the table and a bonus of 2.7 give 12. The paid
    // buttons get none.
    return draws + Truncate<int>(KxSpecData::GetVipBonus(kind->AdvertBonus));
}

// Only pets have tickets; 0 where they do not pay.
int TicketsFor(eSummonType type, int draws) {
    const OptionSpecData* price = PriceOption(type);
    if (type != eSummonType::pet_char || !price) return 0;
    // Tickets pay for the whole summon or not at all. At 2 tickets a draw, 10 draws need 20; with
    // 19 in the wallet the result is 0 and Prices asks for gems.
    const int need = Truncate<int>(price->value_1) * draws;
    return Wallet::Count(eItemType::pet_summon_ticket) >= need ? need : 0;
}

bool IsOwnedAlready(const RewardData& item) {
    const UserDataEntity& player = KxUserData::Mine();
    if (item._eItemType == eItemType::equipment) {
        const EquipmentUserData* record = player.Equipments()._list.Find(item._id);
        // A record alone does not prove ownership, as it can exist at level 0.
        return record && record->_level > 0;
    }
    if (item._eItemType == eItemType::skill) {
        const SkillUserData* record = player.Skills()._list.Find(item._id);
        return record && record->_level > 0;
    }
    if (item._eItemType == eItemType::pet_char) {
        const PetInfo* record = player.Pets().FindPet(item._id);
        return record && record->_isHave;
    }
    // Anything that is not one of the four kinds, such as an altar material, counts as owned and
    // so is never marked as new.
    return item._eItemType != eItemType::card || KxUserData::GetCard(item._id).IsHave();
}

void CheckShopFreeNoti(int) {
    using enum eButtonUnlockType;
    const auto check = [](eSummonType type, std::initializer_list<eButtonUnlockType> locks) {
        // Set is called with false as well, so a dot goes out once the adverts are used up. The
        // number in the name is the value of the kind.
        KxNoti::Set(Format("tab_shop/subtab_shop/btn_ads{0}", static_cast<int>(type)),
                    std::ranges::none_of(locks, &Utils::IsContentLock) &&
                        KxUserData::GetSummonAdsCnt(type) != 0);
    };
    check(eSummonType::equipment, {btn_ads_equip_summon});
    check(eSummonType::skill, {content_skill_summon, btn_ads_skill_summon});
    check(eSummonType::card, {content_card_summon, btn_ads_card_summon});
    check(eSummonType::pet_char, {btn_pet, btn_shop_currency, mastery_battle_tab});
}

void CheckSummonTicketNoti(int) {
    constexpr eSummonType Pets = eSummonType::pet_char;
    // While pets are locked, the dots are left as they are.
    if (Utils::IsContentLock(eButtonUnlockType::btn_pet)) return;
    // The counter gives the names their endings 1 and 2, in step with the two ways.
    for (int button = 1; const Summon::eWay way : {Summon::Button1, Summon::Button2}) {
        KxNoti::Set(Format("tab_shop/subtab_shop/btn_{0}{1}", ToName(Pets), button++),
                    TicketsFor(Pets, DrawsOf(Pets, way)) > 0);
    }
}

const bool hasSummonRules = KxNoti::AddRule(eNoti::CheckShopFreeNoti, &CheckShopFreeNoti) &&
                            KxNoti::AddRule(eNoti::CheckSummonTicketNoti, &CheckSummonTicketNoti,
                                            {.Currencies = {eItemType::pet_summon_ticket}});

}  // namespace

std::vector<eSummonType> OpenSummons() {
    using enum eButtonUnlockType;
    // Equipment has no lock, so the list is never empty. NextSummonWish tries the kinds in this
    // order.
    std::vector<eSummonType> types{eSummonType::equipment};
    if (!Utils::IsContentLock(content_skill_summon)) types.push_back(eSummonType::skill);
    if (!Utils::IsContentLock(content_card_summon)) types.push_back(eSummonType::card);
    if (!Utils::IsContentLock(content_pet_char_summon)) types.push_back(eSummonType::pet_char);
    return types;
}

// Price and draws of one object use the same count, even if a VIP bonus changes before it runs.
Summon::Summon(eSummonType type, eWay way) : _type(type), _way(way), _count(DrawsOf(type, way)) {}

// The altar stays at level 1, in keeping with CountProgress, which gives it no experience.
int Summon::Level() const {
    return _type == eSummonType::altar ? 1 : KxUserData::GetSummonLevel(_type);
}

int Summon::GemsOfDraw(eSummonType type) {
    // Discounts are added, not multiplied: 20 percent from VIP and 10 from a costume leave a
    // factor of 0.7 at the altar.
    float factor = 1;
    if (const SummonKind* kind = KindOfSummon(type)) {
        factor -= KxSpecData::GetVipBonus(kind->Discount) / 100;
    }
    if (type == eSummonType::altar) {
        const double percent = CostumeBonus(KxUserData::Mine(), eCostumeBonus::AltarSummonDiscount);
        if (percent > 0) factor -= static_cast<float>(percent) / 100;
    }
    const OptionSpecData* price = PriceOption(type);
    // A missing option gives 0 here, but Obstacle refuses the paid ways without that option, so it
    // makes no summon free.
    const double listed = price ? price->value_0 : 0;
    // Rounding has to come before the cut to an integer. As a float, 0.7 is slightly too small, so
    // 150 times it is just under 105 and would be cut to 104.
    return Truncate<int>(RoundEven(listed * std::max(LeastPriceFactor, factor), 1));
}

std::vector<Price> Summon::Prices() const {
    if (_way == First || _way == Advert) return {};
    if (const int tickets = TicketsFor(_type, _count)) {
        return {{eItemType::pet_summon_ticket, static_cast<double>(tickets)}};
    }
    // This bonus is the part of the price that remains, unlike the altar's discount: 80 turns 300
    // gems into 240. A value of 0 means there is no bonus.
    const double percent = _type == eSummonType::pet_char
                               ? CostumeBonus(KxUserData::Mine(), eCostumeBonus::PetSummonPrice)
                               : 0;
    return {{eItemType::gem, (percent == 0 ? 1 : percent / 100) * (GemsOfDraw(_type) * _count)}};
}

std::string_view Summon::Obstacle() const {
    // The test for a paid way depends on the order of eWay, where both buttons come after First
    // and Advert.
    const bool isFirstDue = !KxUserData::GetFirstSummon(_type), isPaid = _way >= Button1;
    // The free summon has to be used first; until then the advert and both buttons are refused.
    // Afterwards First is refused without a message.
    if (isFirstDue && _way != First) return "first_free_desc";
    if (!isFirstDue && _way == First) return Silent;
    if (!isPaid && KxUserData::GetSummonAdsCnt(_type) <= 0) return "summon_max_cnt_desc";
    // Covers what Do takes for granted. FirstItems() passes here if it holds a list, even an empty
    // one, as it does for the ways other than First.
    const bool canDraw = _count > 0 && (!isPaid || PriceOption(_type)) && FirstItems() &&
                         SummonDraws::CanDraw(_type, Level());
    return canDraw ? "" : "summon_closed_desc";
}

std::optional<std::vector<RewardData>> Summon::FirstItems() const {
    std::vector<RewardData> items;
    // An empty list means that each draw is random, while no list at all means that the option is
    // unusable.
    if (_way != First) return items;
    const OptionSpecData* list = KxSpecData::GetOption(KindOfSummon(_type)->FirstList);
    if (!list) return {};
    for (const std::string_view id : Split(list->desc2, ',')) {
        // Blank entries and those beyond the count are passed over: "12, 15,,18" gives three
        // items, and Do draws two more.
        if (Trim(id).empty() || std::ssize(items) == _count) continue;
        const auto item = SummonDraws::ItemOf(_type, ParseInt(Trim(id)).value_or(-1));
        // One unknown id rejects the whole list, which closes the summon through Obstacle.
        if (!item) return {};
        items.push_back(*item);
    }
    return items;
}

std::string Summon::LogTag() const {
    // First, Advert and Button1 share the ending 1.
    return Format("{0}_{1}", ToName(_type), _way == Button2 ? 2 : 1);
}

// Every draw is stored, but _finds merges equal ids for the display: drawing 7, 3, 7 stores three
// items and leaves two finds, the first with a count of 2.
void Summon::Do() {
    _finds.clear();
    if (_way == Advert) KxUserData::AddSummonAdsCnt(_type, -1);
    const std::vector<RewardData> fixed = FirstItems().value();
    for (int draw = 0; draw < _count; ++draw) {
        const RewardData item =
            draw < std::ssize(fixed) ? fixed[draw] : SummonDraws::Draw(_type, Level());
        const auto same =
            std::ranges::find(_finds, item._id, [](const auto& find) { return find.Reward._id; });
        if (same == _finds.end()) {
            // Whether the item is new has to be asked before Keep stores it, or nothing would be
            // new. Later copies leave the mark as it is.
            _finds.push_back({item, !IsOwnedAlready(item)});
        } else {
            ++same->Reward._cnt;
        }
        Keep(item);
    }
    for (RevealGrid::Find& find : _finds) {
        RewardData& item = find.Reward;
        // Taken after the last Keep, so that no AddCard comes between fetching the record and
        // handing out the finds.
        if (_type == eSummonType::card) item._cardUserData = &KxUserData::GetCard(item._id);
    }
    // Comes last because it adds summon experience: a level gained by this summon must not change
    // the odds halfway through its draws.
    CountProgress();
}

void Summon::Keep(const RewardData& item) {
    switch (_type) {
        case eSummonType::equipment:
            return KxUserData::AddEquipment(item._id, 1);
        case eSummonType::skill:
            return KxUserData::AddSkill(item._id, 1);
        case eSummonType::card:
            KxUserData::AddCard(item._id, 1);
            return;
        case eSummonType::altar:
            // Altar materials are stored by their kind, which is also their id.
            return KxUserData::AddAltarEssence(item._eItemType, 1);
        case eSummonType::pet_char:
            return KxUserData::Mine().Pets().AddPet(item._id, 1);
    }
}

void Summon::CountProgress() const {
    // Set after any way of summoning; after the free one this opens the advert and the buttons.
    KxUserData::SetFirstSummon(_type);
    if (_type != eSummonType::altar) KxUserData::AddSummonExp(_type, _count);
    // Progress is counted in draws, not in presses, so a summon of 10 adds 10.
    KxUserData::AddSummonCount(_count);
    if (const SummonKind* kind = KindOfSummon(_type)) {
        KxUserData::AddMission(kind->Mission, _count);
        KxUserData::AddQuestValue(kind->Quest, _count);
    }
}

SummonLevelReward::SummonLevelReward(eSummonType type) : _type(type) {
    if (type == eSummonType::altar) return;
    // Goes up from level 1 and stops at the first gift still to be claimed. At level 5, with the
    // gifts of levels 2 and 4 open, it takes level 2. The row is chosen once, so the next gift
    // needs a new object.
    for (int level = 1; level <= KxUserData::GetSummonLevel(type) && !_row; ++level) {
        const SummonRewardSpecData* row = KxSpecData::GetSummonReward(level, type);
        if (row && row->bonus != "none" && KxUserData::GetSummonRewardedCnt(type, row->rNo) > 0) {
            _row = row;
        }
    }
}

std::optional<RewardData> SummonLevelReward::Of(const SummonRewardSpecData& row) {
    if (row.bonus == "none") return {};
    // A count below 1 is treated as 1, here and in Do.
    return Utils::ReplaceRewardData(row.bonus, std::max(row.reward_count1, 1));
}

std::optional<RewardData> SummonLevelReward::Shown() const {
    return _row ? Of(*_row) : std::nullopt;
}

// Each piece is drawn by itself.
void SummonLevelReward::Do() {
    // A count of 3 makes three separate requests for one piece, so a random bonus can bring
    // different items. Obstacle ensures that _row is set.
    for (int piece = 0; piece < std::max(_row->reward_count1, 1); ++piece) {
        std::optional<RewardData> reward = Utils::ReplaceRewardData(_row->bonus, 1);
        // A piece that yields nothing is passed over, and the others are still given.
        if (!reward) continue;
        if (reward->_eItemType != eItemType::pet_char) reward->_isRandom = 0;
        Give(*reward);
    }
    KxUserData::SetSummonReward(_type, _row->rNo);
}

}  // namespace game
