#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/arena/PvpPetUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/collection/CloverUserData.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "playerdata/daily/OfflineUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/daily/PostData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/modes/TranscendDungeonUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/ProductUserData.h"

namespace game {

enum class ePush { NeverSet, On, Off };

// The root of the player's record. Names and order of the fields are the format of the save; what
// an older save lacks keeps its default. This header knows every part, so include it only for the
// root's own fields.
struct UserData {
    static constexpr int NotLookedUp = -1;

    SAVED(UserData);
    FIELD(std::vector<int>, _vipBuffReceived);
    FIELD(std::string, _isoCurrencyCodeNew2);
    FIELD(std::string, _lastNotiVersion);  // the time of the newest notice seen
    FIELD(int, _isAutoSkill) = 0;
    FIELD(int, _isAutoSwap) = 0;  // 0 is on
    FIELD(ePush, _isPush) = ePush::NeverSet;
    FIELD(float, _lastVersion) = 0;
    FIELD(int, _speedMode) = 0;
    FIELD(std::string, _vipGemEndTime);
    FIELD(int, _payCnt) = 0;
    FIELD(float, _payPrice) = 0;
    FIELD(int, _playTime) = 0;  // seconds
    FIELD(int, _dieCnt) = 0;
    FIELD(int, _freeSpinCoolTime) = 0;
    FIELD(int, _freeSpinMaxCnt) = 5;
    FIELD(eWeaponType, _weaponType){};
    FIELD(double, _monsterKillCnt) = 0;  // since the stage rewards were last reset
    // Nothing counts these five any more.
    FIELD(double, _monsterKillCntPassEvent200) = 0;
    FIELD(double, _monsterKillCntPassEvent300) = 0;
    FIELD(double, _monsterKillCntPassEvent400) = 0;
    FIELD(double, _monsterKillCntPassEvent500) = 0;
    FIELD(double, _monsterKillCntPassEvent600) = 0;
    FIELD(std::string, _doneLimitPackageKeys);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _pvpPresetIdx) = 0;
    FIELD(int, _guildDungeonPresetIdx) = 0;
    FIELD(int, _pvpPetPresetIdx) = 0;
    FIELD(std::string, _lastBackendResetDate);  // of the last 05:00 reset
    FIELD(int, _appshareRewarded2) = 0;
    FIELD(int, _appshareCnt) = 0;
    FIELD(bool, _attendanceGuild) = false;
    FIELD(int, _profileIcon) = 0;  // the id of a costume
    FIELD(ProductList, _showVipPack);
    FIELD(ProductList, _progressLimitPackage);
    FIELD(PostList, _localPost);
    FIELD(ProfileUserData, _profile);
    FIELD(TrainingUserDatas, _training);
    FIELD(AwakeningCrystalUserDatas, _crystal);
    FIELD(CurrencyUserData, _currency);
    FIELD(EquipmentUserDatas, _equipments);
    FIELD(SkillUserDatas, _skills);
    FIELD(MasteryUserDatas, _mastery);
    FIELD(CardUserDatas, _card);
    FIELD(CollectionUserDatas, _collection);
    FIELD(QuestUserData, _quest);
    FIELD(CloverUserData, _clover);
    FIELD(DungeonUserData, _dungeon);
    FIELD(MissionUserData, _mission);
    FIELD(PassUserData, _pass);
    FIELD(KeyValueUserDatas, _keyValue);
    FIELD(EventUserData, _event);
    FIELD(WingUserDatas, _wing);
    FIELD(AltarOfDeityUserDatas, _altars);
    FIELD(AttendanceList, _attendanceCheckList);
    FIELD(CostumeUserDatas, _costume);
    FIELD(PVPUserData, _pvp);  // of old saves, like `_pvpPet`
    FIELD(TitleUserData, _titleUserData);
    FIELD(PetUserData, _petUserData);
    FIELD(PvpPetUserData, _pvpPet);
    FIELD(EventMonsterKillList, _eventMonsterKillPassCntData);
    FIELD(TranscendDungeonUserData, _transcendDungeonUserData);
    FIELD(int, _adsRemove) = NotLookedUp;          // how often the removal of adverts was bought
    FIELD(std::vector<std::string>, _takenMails);  // in-dates, oldest first
    FIELD(OfflineUserData, _offline);

    int GetProductBuyCnt(std::string_view productKey);
};

}  // namespace game
