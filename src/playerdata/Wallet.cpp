/*
 * Keeps a table row, a Pocket, for each kind of amount and answers wallet calls through the
 * function pointers in that row. The kind is first folded by KeptAs, then looked up among the
 * currencies and, except in Receive, among the spare copies. Paying and receiving both build a
 * Change and hand it to Write, a payment with a negative amount. The amounts live in the player's
 * records; the only state held here is the map of events in Changed.
 */
#include "playerdata/Wallet.h"

#include <cmath>
#include <map>

#include "core/KxEventHandler.h"
#include "engine/base/Numbers.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/common/Counters.h"
#include "playerdata/growth/EquipMaterials.h"

namespace game::Wallet {
namespace {

using namespace KxUserData;
using Hub = KxEventHandler;

// What a counter makes of a reward's count. One that is too large for it becomes 0.
enum class eForm { Raw, Whole, Long, Truncated };

double InForm(eForm form, double count) {
    if (form == eForm::Whole) return RoundToInt(count);
    if (form == eForm::Truncated) return Truncate<int>(count);
    // 2^63 is the first value past a signed 64-bit integer, and NaN fails the comparison too, so
    // both give 0. By default nearbyint takes halves to the even neighbour: 2.5 becomes 2, 3.5
    // becomes 4.
    if (form == eForm::Long) return std::abs(count) < 0x1p63 ? std::nearbyint(count) : 0;
    return count;
}

// One write to a pocket. Id matters only to spare copies, LogTag and IsUiRefresh only to gems. The
// tag is a view, so a writer that keeps it beyond the call has to copy it.
struct Change {
    double Amount;
    int Id;
    std::string_view LogTag;
    bool IsUiRefresh;
};

// Where the record keeps one kind.
struct Pocket {
    eItemType Kind;
    eForm Form;
    // Plain function pointers let the tables be constexpr, so the lambdas put here can capture
    // nothing; what they need comes as template arguments or in the call.
    double (*Read)(int id);
    void (*Write)(const Change& change);
    Event<>* Changed = nullptr;  // without one the wallet has an event for the kind
};

template <auto Getter, auto... Keys>
double Get(int) {
    return static_cast<double>(Getter(Keys...));
}

// Amount converts to whatever the adder takes. An int parameter would drop a fraction, so the
// row's Form has to shape the amount before it gets here.
template <auto Adder, auto... Keys>
void Add(const Change& change) {
    Adder(Keys..., change.Amount);
}

// A counter of the currencies' record that belongs to no feature.
template <eItemType Kind, auto Field>
constexpr Pocket Plain(eForm form = std::is_same_v<decltype(Field), int CurrencyUserData::*>
                                        ? eForm::Whole
                                        : eForm::Raw,
                       Event<>* changed = nullptr) {
    const auto read = [](int) -> double { return Mine().Currency().*Field; };
    const auto write = [](const Change& change) {
        AddTo(Mine().Currency().*Field, change.Amount);
        // The count changes before the event is raised, so a listener that calls Count sees the
        // new amount. Changed looks the row up again by Kind and finds either the event given here
        // or the wallet's own.
        Changed(Kind)();
    };
    return {Kind, form, read, write, changed};
}

template <class Record, class Counter>
double CountIn(const Record* record, Counter counter) {
    return record ? record->*counter : 0;
}

template <int Number>
constexpr Pocket SssMaterial(eItemType kind) {
    const auto read = [](int) {
        return CountIn(Mine().Currency()._eqMatSSS.Find(Number), &EquipMaterialSSSUserData::_cnt);
    };
    return {kind, eForm::Whole, read, Add<AddEquipMaterialSSS, Number>};
}

template <eItemType Kind>
constexpr Pocket AltarMaterial() {
    const auto read = [](int) {
        return CountIn(Mine().Currency()._altarEssenceList.Find(Kind), &AltarEssenceUserData::_cnt);
    };
    return {Kind, eForm::Whole, read, Add<AddAltarEssence, Kind>};
}

template <eStageType Mode>
constexpr Pocket Tickets(eItemType kind) {
    // A negative stored count reads as 0. With -1 stored, Count shows 0 and a price of 1 is
    // refused.
    const auto read = [](int) -> double { return std::max(GetTicketCnt(Mode), 0); };
    return {kind, eForm::Whole, read, Add<AddTicketCnt, Mode>, &Hub::CallDungeonTicketRefresh};
}

using enum eForm;
using enum eItemType;

// clang-format off
constexpr Pocket Currencies[] = {
    {gold, Raw, Get<GetGold>, Add<AddGold>, &Hub::CallGoldCntRefresh},
    {gem, Whole, Get<GetGem>, [](const Change& c) { AddGem(c.Amount, c.LogTag, c.IsUiRefresh); },
     &Hub::CallGemCntRefresh},
    Plain<crystal, &CurrencyUserData::_crystal>(Raw, &Hub::CallCrystalCntRefresh),
    {masteryPoint, Whole, Get<GetMasteryPoint>, [](const Change& c) { AddMasteryPoint(c.Amount); },
     &Hub::CallMasteryPointRefresh},
    Plain<ticketSpin, &CurrencyUserData::_spinTicket>(),
    Plain<nick_change, &CurrencyUserData::_nick_change_ticket>(Truncated),

    Plain<dice, &CurrencyUserData::_dice>(Raw, &Hub::CallDiceCntRefresh),
    Plain<eqStone, &CurrencyUserData::_equipStone>(Raw, &Hub::CallEquipStoneRefresh),
    Plain<eqOverStone, &CurrencyUserData::_equipOverStone>(Long),
    Plain<equipChangeCurrency, &CurrencyUserData::_equipChangeCurrency>(Truncated),
    Plain<equipment_disassemble_ticket, &CurrencyUserData::_equipmentDisassembleTicket>(),
    SssMaterial<1>(eqMatSSS_1), SssMaterial<2>(eqMatSSS_2),
    SssMaterial<3>(eqMatSSS_3), SssMaterial<4>(eqMatSSS_4),
    AltarMaterial<altar_eqMat_dagger>(), AltarMaterial<altar_eqMat_bow>(),
    AltarMaterial<altar_eqMat_armor>(), AltarMaterial<altar_eqMat_boots>(),

    Plain<sss_skill_merge_mat, &CurrencyUserData::_sssSkillMergeMatCnt>(),
    Plain<cardVoucherSS, &CurrencyUserData::_cardVoucherSS>(),
    Plain<cardVoucherSSS, &CurrencyUserData::_cardVoucherSSS>(),
    {card_upgrade_mat, Whole, Get<GetCardUpgradeMat>, Add<AddCardUpgradeMat>},
    {essence_piece, Raw, Get<GetEssencePiece>, Add<AddEssencePiece>,
     &Hub::CallEssencePieceCurrencyRefresh},
    Plain<costume_dagger_level_up_mat, &CurrencyUserData::_costumeDaggerLevelUpMat>(
        Raw, &Hub::CallCostumeLevelUpMatRefresh),
    Plain<costume_bow_level_up_mat, &CurrencyUserData::_costumeBowLevelUpMat>(
        Raw, &Hub::CallCostumeLevelUpMatRefresh),
    Plain<costume_transcend_mat, &CurrencyUserData::_costumeTranscendMatCount>(
        Whole, &Hub::CallCostumeLevelUpMatRefresh),

    Plain<pet_levelup_mat_fire, &CurrencyUserData::_petLevelUpMatFire>(),
    Plain<pet_levelup_mat_water, &CurrencyUserData::_petLevelUpMatWater>(),
    Plain<pet_levelup_mat_grass, &CurrencyUserData::_petLevelUpMatGrass>(),
    Plain<pet_summon_ticket, &CurrencyUserData::_petSummonTicket>(
        Whole, &Hub::CallSummonTicketCntRefresh),
    Plain<boost_ticket_1, &CurrencyUserData::_boostTicket1Cnt>(),
    Plain<boost_ticket_2, &CurrencyUserData::_boostTicket2Cnt>(),
    Plain<boost_ticket_3, &CurrencyUserData::_boostTicket3Cnt>(),

    Tickets<eStageType::DungeonCrystal>(ticket_crystal),
    Tickets<eStageType::DungeonGold>(ticket_gold),
    Tickets<eStageType::DungeonEq>(ticket_eq),
    Tickets<eStageType::DungeonCard>(ticket_card),
    Tickets<eStageType::DungeonSkill>(ticket_skill),
    Tickets<eStageType::DungeonTranscend>(ticket_trans),
    Tickets<eStageType::Pvp>(ticket_pvp),
    Tickets<eStageType::PvpPet>(ticket_pvp_pet),
    {trans_exchange, Whole, Get<GetTransExchangeCurrency>, Add<AddTransExchangeCurrency>,
     &Hub::CallRefreshTranscendCurrency},
    {trans_upgrade_mat, Whole, Get<GetTransUpgradeMat>, Add<AddTransUpgradeMat>,
     &Hub::CallRefreshTranscendCurrency},
    {pvp_exchange, Whole, Get<GetPVPExchangeCurrencyCnt>, Add<AddPVPExchangeCurrencyCnt>,
     &Hub::CallPvpExchangeCurrencyRefresh},
    {pvp_pet_exchange, Whole, Get<GetPvpPetExchangeCurrencyCnt>, Add<AddPvpPetExchangeCurrencyCnt>,
     &Hub::CallPvpExchangeCurrencyRefresh},

    {guild_dungeon_exchange, Raw, Get<GetGuildExchangeCurrencyCnt>,
     Add<AddGuildExchangeCurrencyCnt>, &Hub::CallGuildCurrencyRefresh},
    {guild_buff_rune_piece, Raw, Get<GetGuildRunePieceCnt>, Add<AddGuildRunePieceCnt>,
     &Hub::CallGuildCurrencyRefresh},
    {guild_buff_core_rune_piece, Raw, Get<GetGuildCoreRunePieceCnt>, Add<AddGuildCoreRunePieceCnt>,
     &Hub::CallGuildCurrencyRefresh},

    {event_draw, Whole, Get<GetEventDrawCurrencyCnt>, Add<AddEventDrawCurrency>,
     &Hub::CallEventDrawCurrencyRefresh},
    {event_exchange, Whole, Get<GetEventExchangeCnt>, Add<AddEventExchangeCurrency>,
     &Hub::CallEventExchangeCurrencyRefresh},
    {event_special_exchange, Truncated, Get<GetEventSpecialExchangeCnt>,
     Add<AddEventSpecialExchangeCurrency>, &Hub::CallEventExchangeCurrencyRefresh},
    {special_draw, Whole, Get<GetEventDrawCurrencyCnt>, Add<AddSpecialEventDrawCurrency>,
     &Hub::CallEventExchangeCurrencyRefresh},
    {special_exchange, Whole, Get<GetSpecialEventExchangeCnt>, Add<AddSpecialEventExchangeCurrency>,
     &Hub::CallEventExchangeCurrencyRefresh},
    {special_ticket, Whole, Get<GetSpecialEventExchangeTicketCnt>,
     Add<AddSpecialEventExchangeTicketCurrency>, &Hub::CallEventExchangeCurrencyRefresh},
};

// These come by `AddItem`, which knows what a first copy brings with it.
constexpr Pocket SpareCopies[] = {
    {equipment, Whole,
     [](int id) { return CountIn(GetEquipmentUserDatas().Find(id), &EquipmentUserData::_cnt); },
     [](const Change& c) { AddEquipment(c.Id, c.Amount, false); }},
    {skill, Whole,
     [](int id) { return CountIn(Mine().Skills()._list.Find(id), &SkillUserData::_cnt); },
     [](const Change& c) { AddSkill(c.Id, c.Amount); }},
    {card, Whole, [](int id) { return CountIn(GetCardList().Find(id), &CardUserData::_cnt); },
     [](const Change& c) { AddCard(c.Id, c.Amount); }},
    {pet_char, Whole, [](int id) { return CountIn(Mine().Pets().FindPet(id), &PetInfo::_count); },
     [](const Change& c) { Mine().Pets().AddPet(c.Id, c.Amount); }},
};

// The currencies of past events are kept with those of the running one.
eItemType KeptAs(eItemType kind) {
    // Each old kind must lead to one that has a row in Currencies, for example event_300_draw to
    // event_draw. Prices of different events can thus draw on one counter.
    switch (kind) {
        case event_200_draw: case event_300_draw: case event_400_draw: case event_500_draw:
        case event_600_draw:
            return event_draw;
        case event_200_exchange: case event_300_exchange: case event_400_exchange:
        case event_500_exchange: case event_600_exchange:
            return event_exchange;
        case event_500_special_card: case event_600_special_exchange:
            return event_special_exchange;
        default:
            return kind;
    }
}
// clang-format on

const Pocket* FindIn(std::span<const Pocket> pockets, eItemType kind) {
    // Only the wanted kind is translated, not the rows, so a row under an old event kind would not
    // be found. The pointer leads into a constexpr table and stays valid.
    const auto found = std::ranges::find(pockets, KeptAs(kind), &Pocket::Kind);
    return found == pockets.end() ? nullptr : &*found;
}

const Pocket* PocketOf(eItemType kind) {
    const Pocket* currency = FindIn(Currencies, kind);
    return currency ? currency : FindIn(SpareCopies, kind);
}

}  // namespace

bool IsCounted(eItemType kind) { return PocketOf(kind) != nullptr; }

double Count(eItemType kind, int id) {
    const Pocket* pocket = PocketOf(kind);
    return pocket ? pocket->Read(id) : 0;
}

bool Has(const Price& price) { return Has({&price, 1}); }

bool Has(std::span<const Price> prices) {
    // An empty list is met. Fractions count here, so on a counter of whole things a price of 2.5
    // needs 3, although Pay then takes 2.
    return std::ranges::all_of(prices, [&](const Price& price) {
        double sum = 0;
        for (const Price& other : prices) {
            // Each price is tested against the total for its kind and Id. With 100 gems, prices of
            // 60 and 50 fit alone, but their sum of 110 is refused.
            if (KeptAs(other.Kind) == KeptAs(price.Kind) && other.Id == price.Id)
                sum += other.Amount;
        }
        // A zero amount passes before its kind is looked up. NaN is neither 0 nor above 0 and
        // fails, as does a positive amount of an uncounted kind, whose Count is 0.
        return price.Amount == 0 || (price.Amount > 0 && sum <= Count(price.Kind, price.Id));
    });
}

bool Pay(const Price& price, std::string_view logTag) { return Pay({&price, 1}, logTag); }

bool Pay(std::span<const Price> prices, std::string_view logTag) {
    // All prices are checked before the first write, because a write is not undone when a later
    // price fails.
    if (!Has(prices)) return false;
    for (const Price& price : prices) {
        // A free price may name an uncounted kind, for which PocketOf gives null. Past this line
        // the amount is positive and Has found enough of it, so the pocket exists.
        if (price.Amount == 0) continue;
        const Pocket& pocket = *PocketOf(price.Kind);
        // On a counter that is not Raw, 2.9 is cut to 2, so rounding cannot take more than the
        // price says.
        const double amount = pocket.Form == Raw ? price.Amount : std::trunc(price.Amount);
        // Plain rows raise their event inside Write, so in a longer list a listener may run while
        // later prices are still unpaid.
        pocket.Write({-amount, price.Id, logTag, true});
    }
    return true;
}

Event<>& Changed(eItemType kind) {
    // A std::map keeps its elements in place when others are added, so a reference handed out
    // earlier stays usable. Uncounted kinds get an entry on request as well.
    static std::map<eItemType, Event<>> events;
    const Pocket* pocket = PocketOf(kind);
    return pocket && pocket->Changed ? *pocket->Changed : events[kind];
}

bool Receive(eItemType kind, double count, std::string_view logTag, bool isUiRefresh) {
    // PocketOf would also find equipment, skills, cards and pets. Searching Currencies alone makes
    // those answer false, which leaves them to AddItem.
    const Pocket* pocket = FindIn(Currencies, kind);
    // The form decides what is written: 2.7 of eqOverStone, which is Long, goes in as 3, while 2.7
    // of dice, which is Raw, stays 2.7.
    if (pocket) pocket->Write({InForm(pocket->Form, count), 0, logTag, isUiRefresh});
    return pocket != nullptr;
}

}  // namespace game::Wallet
