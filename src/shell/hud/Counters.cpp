// Texts that show an amount which the player owns, and follow it while they are shown.

#include <algorithm>

#include "core/KxEventHandler.h"
#include "core/rules/DungeonRules.h"
#include "core/text/NumberText.h"
#include "engine/ui/Widgets.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/EquipMaterials.h"
#include "playerdata/growth/EssenceUserData.h"
#include "playerdata/growth/MasteryUserData.h"

namespace game {

ENUM(eCurrencyUI, Gem, PVPTicket, PVPPoint, PVPExchangeCurrency, RunePiece, CoreRunePiece,
     GuildDungeonExchangeCurrency, PvpPetPoint, PvpPetTicket, PvpPetExchange, CostumeDaggerMat,
     CostumeBowMat, CostumeTranscendMat, Crystal, EquipStone, MasteryPoint, EssenceDice,
     EssencePiece, DrawCurrency, Exchange, SpecialExchange, SpecialEventExchange,
     SpecialEventExchangeTicket);

namespace {

using namespace KxUserData;
using enum eCurrencyUI;
using Hub = KxEventHandler;

template <auto Amount, auto... Arguments>
std::string WithLetters() {
    return Utils::GetNumberByKMBT(Amount(Arguments...));
}

template <auto Amount, auto... Arguments>
std::string WithCommas() {
    return Utils::GetThousandCommaText(static_cast<double>(Amount(Arguments...)));
}

struct Currency {
    eCurrencyUI Kind;
    std::string (*Text)();
    Event<>* Changed;
};

// The points of the two arenas are not among them: their screens write those.
constexpr Currency Currencies[] = {
    {Gem, WithCommas<GetGem>, &Hub::CallGemCntRefresh},
    {PVPTicket, WithCommas<GetTicketCnt, eStageType::Pvp>, &Hub::CallDungeonTicketRefresh},
    {PvpPetTicket, WithCommas<GetTicketCnt, eStageType::PvpPet>, &Hub::CallDungeonTicketRefresh},
    {PVPExchangeCurrency, WithCommas<GetPVPExchangeCurrencyCnt>,
     &Hub::CallPvpExchangeCurrencyRefresh},
    {PvpPetExchange, WithCommas<GetPvpPetExchangeCurrencyCnt>,
     &Hub::CallPvpExchangeCurrencyRefresh},
    {RunePiece, WithLetters<GetGuildRunePieceCnt>, &Hub::CallGuildCurrencyRefresh},
    {CoreRunePiece, WithLetters<GetGuildCoreRunePieceCnt>, &Hub::CallGuildCurrencyRefresh},
    {GuildDungeonExchangeCurrency, WithCommas<GetGuildExchangeCurrencyCnt>,
     &Hub::CallGuildCurrencyRefresh},
    {CostumeDaggerMat, WithLetters<GetCostumeDaggerLevelUpMat>, &Hub::CallCostumeLevelUpMatRefresh},
    {CostumeBowMat, WithLetters<GetCostumeBowLevelUpmat>, &Hub::CallCostumeLevelUpMatRefresh},
    {CostumeTranscendMat, WithLetters<GetCostumeTranscendMat>, &Hub::CallCostumeLevelUpMatRefresh},
    {Crystal, WithLetters<GetCrystal>, &Hub::CallCrystalCntRefresh},
    {EquipStone, WithLetters<GetEquipStone>, &Hub::CallEquipStoneRefresh},
    {MasteryPoint, WithCommas<GetMasteryPoint>, &Hub::CallMasteryPointRefresh},
    {EssenceDice, WithLetters<GetEssenceDice>, &Hub::CallEssenceDiceCurrencyRefresh},
    {EssencePiece, WithLetters<GetEssencePiece>, &Hub::CallEssencePieceCurrencyRefresh},
    {DrawCurrency, WithCommas<GetEventDrawCurrencyCnt>, &Hub::CallEventDrawCurrencyRefresh},
    {Exchange, WithCommas<GetEventExchangeCnt>, &Hub::CallEventExchangeCurrencyRefresh},
    {SpecialExchange, WithCommas<GetEventSpecialExchangeCnt>,
     &Hub::CallEventExchangeCurrencyRefresh},
    {SpecialEventExchange, WithCommas<GetSpecialEventExchangeCnt>,
     &Hub::CallEventExchangeCurrencyRefresh},
    {SpecialEventExchangeTicket, WithCommas<GetSpecialEventExchangeTicketCnt>,
     &Hub::CallEventExchangeCurrencyRefresh},
};

}  // namespace

// Any currency but gold.
class CurrencyItem : public Component {
public:
    DESCRIBE(CurrencyItem);

private:
    FIELD(eCurrencyUI, _currencyType) = Gem;
    FIELD(Ref<Text>, _txtCnt);

    void OnEnable() override {
        const Currency* currency = std::ranges::find(Currencies, _currencyType, &Currency::Kind);
        if (currency == std::end(Currencies)) return;
        const auto redraw = [this, currency] { _txtCnt->Value = currency->Text(); };
        currency->Changed->Add(this, redraw, eSpan::Enabled);
        redraw();
    }
};
COMPONENT(CurrencyItem);

// Gold comes coin by coin, so the text waits for a lull, but not for ever.
class TextGold : public Component {
public:
    DESCRIBE(TextGold);

private:
    static constexpr double LullSeconds = 0.2;
    static constexpr int MostPostponements = 21;

    FIELD(Ref<Text>, _txtCnt);

    void OnEnable() override {
        Hub::CallGoldCntRefresh.Add(this, &TextGold::RedrawSoon, eSpan::Enabled);
        Redraw();
    }

    void RedrawSoon() {
        if (Tween::IsRunning("", this)) {
            Tween::Kill("", this);
            if (++_tweenKillCnt >= MostPostponements) {
                Redraw();
                return;
            }
        }
        Tween::After(LullSeconds, this, [this] { Redraw(); }).RealTime();
    }

    void Redraw() {
        _txtCnt->Value = Utils::GetNumberByKMBT(std::floor(GetGold()));  // bonuses leave fractions
        _tweenKillCnt = 0;
    }

    int _tweenKillCnt = 0;
};
COMPONENT(TextGold);

// The tickets of a dungeon, and when they are gone the entries that adverts still give today.
class TextDungeonToken : public Component {
public:
    DESCRIBE(TextDungeonToken);

private:
    FIELD(eStageType, _stageType) = eStageType::None;
    FIELD(Ref<GameObject>, _goToken);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<GameObject>, _goAds);
    FIELD(Ref<Text>, _txtAdsCnt);

    void OnEnable() override {
        Hub::CallDungeonTicketRefresh.Add(this, &TextDungeonToken::Redraw, eSpan::Enabled);
        Redraw();
    }

    void Redraw() {
        const int tickets = GetTicketCnt(_stageType);
        const int adverts = GetAdsTicketCnt(_stageType);
        _goToken->SetActive(tickets > 0);
        _goAds->SetActive(tickets == 0);
        _txtCnt->Value = ToText(tickets);
        _txtAdsCnt->Value = Format(adverts > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}", adverts,
                                   Utils::GetDungeonAdsMaxCnt(_stageType));
    }
};
COMPONENT(TextDungeonToken);

}  // namespace game
