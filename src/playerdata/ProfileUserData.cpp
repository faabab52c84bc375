#include "playerdata/ProfileUserData.h"

#include "core/KxEventHandler.h"
#include "core/enums/SummonType.h"
#include "core/online/KxIap.h"
#include "core/text/Extensions.h"
#include "engine/app/Build.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "shell/Alerts.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/SummonTables.h"
#include "tables/live/ShopTables.h"

namespace game {

RECORD(ProfileUserData);

void ProfileUserData::Init() {
    if (std::max(_bestStage, 1) < _stage) _bestStage = _stage;
    const auto pad = [](BySummonType& list, int value) {
        if (list.size() < SummonTypes) list.resize(SummonTypes, value);
    };
    pad(_firstSummon, 0);
    pad(_summonFreeAdsCnt, DailyAdsSummons);
    pad(_summonLv, 1);
    pad(_summonExp, 0);
    pad(_maxLvSummonRewardCnt, 0);
    pad(_maxLvSummonCnt, 0);
}

ProductUserData* ProfileUserData::GetProduct(std::string_view productKey) {
    if (productKey.empty() || _productDats.empty()) return nullptr;
    return FindBy(_productDats, &ProductUserData::product_key,
                  KxIap::ReplaceProductToEventId(productKey));
}

ProductUserData& ProfileUserData::BuyProduct(std::string_view productKey) {
    const std::string key = KxIap::ReplaceProductToEventId(productKey);
    const bool isNew = !FindBy(_productDats, &ProductUserData::product_key, key);
    ProductUserData& product = FindOrAdd(_productDats, &ProductUserData::product_key, key);
    const OptionSpecData* renewal = KxSpecData::GetOption("firstpayment_reset_date");
    if (isNew && renewal) product.lastFirstPaymentResetTime = renewal->desc2;
    AddTo(product.buy_cnt, 1);
    AddTo(product.total_buy_cnt, 1);
    const ShopSpecData* row = KxSpecData::GetShop(productKey);
    if (row && row->first_payment_mul != 0) product.isFirstPayment = 1;
    return product;
}

bool ProfileUserData::IsFirstBuyProduct(std::string_view productKey) {
    ProductUserData* product = GetProduct(productKey);
    if (!product) return true;
    const OptionSpecData* renewal = KxSpecData::GetOption("firstpayment_reset_date");
    if (!renewal || renewal->desc2.empty()) return product->isFirstPayment == 0;

    if (!product->lastFirstPaymentResetTime.empty()) {
        const auto last = ParseAnyDateTime(product->lastFirstPaymentResetTime);
        const auto due = ParseAnyDateTime(renewal->desc2);
        if (!last || !due) return false;
        if (*last >= *due) return product->isFirstPayment == 0;
    }
    product->isFirstPayment = 0;
    product->lastFirstPaymentResetTime = renewal->desc2;
    return true;
}

static std::size_t Slot(eSummonType type) { return static_cast<std::size_t>(type); }

static int NeedExp(int level, eSummonType type) {
    const SummonRewardSpecData* row = KxSpecData::GetSummonReward(level, type);
    return row ? row->need_exp : 0;
}

// The last level pays again with each lap; all others pay once.
static bool IsOfLastLevel(eSummonType type, int summonRewardId) {
    const SummonRewardSpecData* row = KxSpecData::GetSummonReward(summonRewardId);
    return row && row->level >= KxSpecData::GetSummonMaxLevel(type);
}

int ProfileUserData::GetSummonLevel(eSummonType type) const { return _summonLv.at(Slot(type)); }

std::string ProfileUserData::GetSummonExpText(eSummonType type) const {
    return Format("{0:N0}/{1:N0}", _summonExp.at(Slot(type)), NeedExp(GetSummonLevel(type), type));
}

float ProfileUserData::GetSummonExpPer(eSummonType type) const {
    const int need = NeedExp(GetSummonLevel(type), type);
    if (need <= 0) return 1;
    return std::clamp(static_cast<float>(_summonExp.at(Slot(type))) / static_cast<float>(need),
                      0.0F, 1.0F);
}

void ProfileUserData::AddSuumonExp(eSummonType type, int exp) {
    int& level = _summonLv.at(Slot(type));
    int& have = _summonExp.at(Slot(type));
    const int lastLevel = KxSpecData::GetSummonMaxLevel(type);
    AddTo(have, exp);
    for (int need = NeedExp(level, type); need > 0 && have >= need; need = NeedExp(level, type)) {
        have -= need;
        if (level < lastLevel) ++level;
        if (level == lastLevel) AddTo(_maxLvSummonCnt.at(Slot(type)), 1);
    }
    if (type == eSummonType::equipment) TitleUserData::RegisterSummonLevelEquipment();
    if (type == eSummonType::skill) TitleUserData::RegisterSummonLevelSkill();
    if (type == eSummonType::card) TitleUserData::RegisterSummonLevelCard();
}

int ProfileUserData::GetSummonRewardedCnt(eSummonType type, int summonRewardId) const {
    if (!IsOfLastLevel(type, summonRewardId)) return Holds(_summonRewarded, summonRewardId) ? 0 : 1;
    return _maxLvSummonCnt.at(Slot(type)) - _maxLvSummonRewardCnt.at(Slot(type));
}

void ProfileUserData::SetSummonReward(eSummonType type, int summonRewardId) {
    if (IsOfLastLevel(type, summonRewardId)) {
        AddTo(_maxLvSummonRewardCnt.at(Slot(type)), 1);
    } else {
        _summonRewarded.push_back(summonRewardId);
    }
}

namespace KxUserData {

static UserData& Root() { return Mine().Data(); }

int GetHeroLevel() { return Mine().GetHeroLevel(); }
int GetStage() { return std::max(Mine().Profile()._stage, 1); }
int GetBestStage() { return std::max(Mine().Profile()._bestStage, 1); }
int GetVipLevel() { return Mine().Profile()._vipLv; }
int GetDailyCount() { return IsLoaded() ? Mine().Profile()._dailyCount : -1; }
const std::string& GetOfflineLastTime() { return Mine().Profile()._offlineTime; }
MissionUserData& GetMission() { return Mine().Mission(); }
int GetEquipTitleRno() { return Mine().Title()._equipTitleRno; }

int GetProfileIcon() { return Root()._profileIcon; }

void SetProfileIcon(int costumeId) {
    Root()._profileIcon = costumeId;
    KxEventHandler::CallProfileIconRefresh();
}

int GetPayCnt() { return Root()._payCnt; }
float GetTotalPayPrice() { return Root()._payPrice; }
int GetPlayTime() { return Root()._playTime; }
void AddPlayTime(int seconds) { AddTo(Root()._playTime, seconds); }
void AddHeroDieCnt() { AddTo(Root()._dieCnt, 1); }

float GetLastVersion() { return Root()._lastVersion; }
void SetLastVersion() { Root()._lastVersion = ToFloat(Build::Version); }

int GetGameSpeedMode() { return Root()._speedMode; }
void SetGameSpeedMode(int speedMode) { Root()._speedMode = speedMode; }

void SetAutoSwap(bool isAuto) {
    Root()._isAutoSwap = isAuto ? 0 : 1;
    KxUi::ShowAlert(ToLocalizedString(isAuto ? "auto_swap_on" : "auto_swap_off"));
}

void SetAutoSkill(bool isAuto) { Root()._isAutoSkill = isAuto ? 1 : 0; }

DateTime GetNotiVersion() { return ToDateTime(Root()._lastNotiVersion); }
void SetNotiVersion(DateTime newestSeen) { Root()._lastNotiVersion = ToDateString(newestSeen); }

const std::string& GetIsoCurrencyCode() { return Root()._isoCurrencyCodeNew2; }
void SetIsoCurrencyCode(std::string code) { Root()._isoCurrencyCodeNew2 = std::move(code); }

void SetCountryCode(std::string code) {
    if (!Mine().CountryCode().empty()) return;
    Mine().CountryCode() = std::move(code);
    SaveGuildUserData();
}

int GetAppShareRewarded() { return Root()._appshareRewarded2; }
void SetAppShareRewarded(int rewarded) { Root()._appshareRewarded2 = rewarded; }
int GetAppShareCnt() { return Root()._appshareCnt; }
void AddAppShare() { AddTo(Root()._appshareCnt, 1); }

}  // namespace KxUserData
}  // namespace game
