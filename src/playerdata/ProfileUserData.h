#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "playerdata/KxUserData.h"
#include "playerdata/daily/StageClearAdsUserData.h"
#include "playerdata/shop/ProductUserData.h"

namespace game {

enum class eSummonType : int;

// The hero's progress, the purchases and the summons.
struct ProfileUserData {
    static constexpr int SummonTypes = 5;
    static constexpr int DailyAdsSummons = 3;
    using BySummonType = std::vector<int>;

    SAVED(ProfileUserData);
    FIELD(ProductList, _productDats);
    FIELD(int, _level) = 1;
    FIELD(double, _exp) = 0;
    FIELD(int, _stage) = 1;
    FIELD(int, _bestStage) = 1;
    FIELD(int, _vipLv) = 1;
    FIELD(int, _vipExp) = 0;
    FIELD(std::string, _offlineTime);  // of the last local save
    FIELD(std::vector<int>, _vipRewarded);
    FIELD(std::vector<int>, _clearTuto);
    FIELD(BySummonType, _firstSummon) = BySummonType(SummonTypes, 0);
    FIELD(BySummonType, _summonFreeAdsCnt) = BySummonType(SummonTypes, DailyAdsSummons);
    FIELD(BySummonType, _summonLv) = BySummonType(SummonTypes, 1);
    FIELD(BySummonType, _summonExp) = BySummonType(SummonTypes, 0);
    FIELD(std::vector<int>, _summonRewarded);  // of the levels below the last
    FIELD(BySummonType, _maxLvSummonRewardCnt) = BySummonType(SummonTypes, 0);
    FIELD(BySummonType, _maxLvSummonCnt) = BySummonType(SummonTypes, 0);  // laps at the last level
    FIELD(int, _dailyCount) = 1;
    FIELD(int, _summonCount) = 0;
    FIELD(StageClearAdsUserData, _stageClearAdsData);

    void Init();  // mends what older saves lack

    // Products of events are recorded under a key with the event's number.
    ProductUserData* GetProduct(std::string_view productKey);
    ProductUserData& BuyProduct(std::string_view productKey);
    bool IsFirstBuyProduct(std::string_view productKey);  // an option may renew the bonus

    int GetSummonLevel(eSummonType type) const;
    std::string GetSummonExpText(eSummonType type) const;
    float GetSummonExpPer(eSummonType type) const;  // 0 to 1
    void AddSuumonExp(eSummonType type, int exp);
    int GetSummonRewardedCnt(eSummonType type, int summonRewardId) const;  // those still to take
    void SetSummonReward(eSummonType type, int summonRewardId);
};

namespace KxUserData {

int GetHeroLevel();
int GetStage();
int GetBestStage();
int GetVipLevel();
int GetDailyCount();  // -1 while nobody is loaded
const std::string& GetOfflineLastTime();
MissionUserData& GetMission();
int GetEquipTitleRno();

int GetProfileIcon();
void SetProfileIcon(int costumeId);

int GetPayCnt();
float GetTotalPayPrice();
int GetPlayTime();
void AddPlayTime(int seconds);
void AddHeroDieCnt();

float GetLastVersion();
void SetLastVersion();  // to that of this program

int GetGameSpeedMode();
void SetGameSpeedMode(int speedMode);
void SetAutoSwap(bool isAuto);  // and says so
void SetAutoSkill(bool isAuto);

DateTime GetNotiVersion();
void SetNotiVersion(DateTime newestSeen);

const std::string& GetIsoCurrencyCode();
void SetIsoCurrencyCode(std::string code);
void SetCountryCode(std::string code);  // only the first counts; it is uploaded at once

int GetAppShareRewarded();
void SetAppShareRewarded(int rewarded);
int GetAppShareCnt();
void AddAppShare();

}  // namespace KxUserData
}  // namespace game
