#include "playerdata/Wallet.h"

#include <array>
#include <cmath>

#include "core/KxEventHandler.h"
#include "core/enums/PetEnums.h"
#include "core/enums/SummonType.h"
#include "engine/base/Numbers.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/growth/EquipMaterials.h"

namespace game::Wallet {
namespace {

using namespace KxUserData;
using Hub = KxEventHandler;

constexpr std::size_t KindCount = static_cast<std::size_t>(eItemType::costume_transcend_mat) + 1;

// What a counter makes of a reward's count. One that is too large for it becomes 0.
enum class eForm { Raw, Whole, Long, Truncated };

double InForm(eForm form, double count) {
    if (form == eForm::Whole) return RoundToInt(count);
    if (form == eForm::Truncated) return Truncate<int>(count);
    if (form == eForm::Long) return std::abs(count) < 0x1p63 ? std::nearbyint(count) : 0;
    return count;
}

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
    double (*Read)(int id);
    void (*Write)(const Change& change);
    Event<>* Changed = nullptr;  // without one the wallet has an event for the kind
};

template <auto Getter, auto... Keys>
double Get(int) {
    return static_cast<double>(Getter(Keys...));
}

template <auto Adder, auto... Keys>
void Add(const Change& change) {
    Adder(Keys..., change.Amount);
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
    const auto read = [](int) -> double { return std::max(GetTicketCnt(Mode), 0); };
    return {kind, eForm::Whole, read, Add<AddTicketCnt, Mode>, &Hub::CallDungeonTicketRefresh};
}

template <eElemental Element>
constexpr Pocket PetMaterial(eItemType kind) {
    return {kind, eForm::Raw, Get<GetPetLevelUpMat, Element>, Add<AddPetLevelUpMat, Element>};
}

template <eItemType Kind>
constexpr Pocket BoostTickets() {
    return {Kind, eForm::Whole, Get<GetBoostTicket, Kind>, Add<AddBoostTicket, Kind>};
}

using enum eForm;
using enum eItemType;

// clang-format off
constexpr Pocket Currencies[] = {
    {gold, Raw, Get<GetGold>, Add<AddGold>, &Hub::CallGoldCntRefresh},
    {gem, Whole, Get<GetGem>, [](const Change& c) { AddGem(c.Amount, c.LogTag, c.IsUiRefresh); },
     &Hub::CallGemCntRefresh},
    {crystal, Raw, Get<GetCrystal>, Add<AddCrystal>, &Hub::CallCrystalCntRefresh},
    {masteryPoint, Whole, Get<GetMasteryPoint>, [](const Change& c) { AddMasteryPoint(c.Amount); },
     &Hub::CallMasteryPointRefresh},
    {ticketSpin, Whole, Get<GetSpinCnt>, Add<AddSpinCnt>},
    {nick_change, Truncated, Get<GetNickTicket>, Add<AddNickTicket>},

    {dice, Raw, Get<GetDiceCnt>, Add<AddDice>, &Hub::CallDiceCntRefresh},
    {eqStone, Raw, Get<GetEquipStone>, Add<AddEquipStone>, &Hub::CallEquipStoneRefresh},
    {eqOverStone, Long, Get<GetOverEquipStone>, Add<AddOverEquipStone>},
    {equipChangeCurrency, Truncated, Get<GetEquipChangeCurrency>, Add<AddEquipChangeCurrency>},
    {equipment_disassemble_ticket, Whole, Get<GetEquipmentDisassembleTicket>,
     Add<AddEquipmentDisassembleTicket>},
    SssMaterial<1>(eqMatSSS_1), SssMaterial<2>(eqMatSSS_2),
    SssMaterial<3>(eqMatSSS_3), SssMaterial<4>(eqMatSSS_4),
    AltarMaterial<altar_eqMat_dagger>(), AltarMaterial<altar_eqMat_bow>(),
    AltarMaterial<altar_eqMat_armor>(), AltarMaterial<altar_eqMat_boots>(),

    {sss_skill_merge_mat, Whole, Get<GetsssSkillMergeMatAmount>, Add<AddsssSkillMergeMat>},
    {cardVoucherSS, Whole, [](int) -> double { return GetCardVoucher("ss"); },
     [](const Change& c) { AddCardVoucher("ss", c.Amount); }},
    {cardVoucherSSS, Whole, [](int) -> double { return GetCardVoucher("sss"); },
     [](const Change& c) { AddCardVoucher("sss", c.Amount); }},
    {card_upgrade_mat, Whole, Get<GetCardUpgradeMat>, Add<AddCardUpgradeMat>},
    {essence_piece, Raw, Get<GetEssencePiece>, Add<AddEssencePiece>,
     &Hub::CallEssencePieceCurrencyRefresh},
    {costume_dagger_level_up_mat, Raw, Get<GetCostumeDaggerLevelUpMat>,
     Add<AddCostumeDaggerLevelUpMat>, &Hub::CallCostumeLevelUpMatRefresh},
    {costume_bow_level_up_mat, Raw, Get<GetCostumeBowLevelUpmat>, Add<AddCostumeBowLevelUpMat>,
     &Hub::CallCostumeLevelUpMatRefresh},
    {costume_transcend_mat, Whole, Get<GetCostumeTranscendMat>, Add<AddCostumeTranscendMat>,
     &Hub::CallCostumeLevelUpMatRefresh},

    PetMaterial<eElemental::fire>(pet_levelup_mat_fire),
    PetMaterial<eElemental::water>(pet_levelup_mat_water),
    PetMaterial<eElemental::grass>(pet_levelup_mat_grass),
    {pet_summon_ticket, Whole, Get<GetSummonTicketCount, eSummonType::pet_char>,
     Add<AddSummonTicketCount, eSummonType::pet_char>, &Hub::CallSummonTicketCntRefresh},
    BoostTickets<boost_ticket_1>(), BoostTickets<boost_ticket_2>(), BoostTickets<boost_ticket_3>(),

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
    return std::ranges::all_of(prices, [&](const Price& price) {
        double sum = 0;
        for (const Price& other : prices) {
            if (KeptAs(other.Kind) == KeptAs(price.Kind) && other.Id == price.Id)
                sum += other.Amount;
        }
        return price.Amount == 0 || (price.Amount > 0 && sum <= Count(price.Kind, price.Id));
    });
}

bool Pay(const Price& price, std::string_view logTag) { return Pay({&price, 1}, logTag); }

bool Pay(std::span<const Price> prices, std::string_view logTag) {
    if (!Has(prices)) return false;
    for (const Price& price : prices) {
        if (price.Amount == 0) continue;
        const Pocket& pocket = *PocketOf(price.Kind);
        const double amount = pocket.Form == Raw ? price.Amount : std::trunc(price.Amount);
        pocket.Write({-amount, price.Id, logTag, true});
    }
    return true;
}

Event<>& Changed(eItemType kind) {
    static std::array<Event<>, KindCount> events;
    const Pocket* pocket = PocketOf(kind);
    return pocket && pocket->Changed ? *pocket->Changed : events.at(static_cast<std::size_t>(kind));
}

bool Receive(eItemType kind, double count, std::string_view logTag, bool isUiRefresh) {
    const Pocket* pocket = FindIn(Currencies, kind);
    if (pocket) pocket->Write({InForm(pocket->Form, count), 0, logTag, isUiRefresh});
    return pocket != nullptr;
}

}  // namespace game::Wallet
