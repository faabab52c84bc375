#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/object/Object.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eEquipmentType : int;
enum class eSkillType : int;
enum class eWeaponType : int;

struct AltarOfDeityUserDatas;
struct AwakeningCrystalUserDatas;
struct CardUserData;
struct CardUserDatas;
struct CloverData;
struct CloverUserData;
struct CollectionUserDatas;
struct CostumeSpecData;
struct CostumeUserData;
struct CostumeUserDatas;
struct CurrencyUserData;
struct DungeonUserData;
struct EquipmentUserData;
struct EquipmentUserDatas;
struct EventUserData;
struct GuildUserData;
struct KeyValueUserData;
struct KeyValueUserDatas;
struct MasteryUserData;
struct MasteryUserDatas;
struct MissionUserData;
struct PassUserData;
struct PetUserData;
struct PlayerRecords;
struct ProfileUserData;
struct PvpSkillPresetData;
struct PvpUserDatas;
struct QuestUserData;
struct SkillUserData;
struct SkillUserDatas;
struct TitleUserData;
struct TrainingUserDatas;
struct TranscendDungeonUserData;
struct UserData;
struct WingUserDatas;

// The saved data of one player: ours, or that of an opponent whose hero stands in the arena. Stats,
// actors and skills read either of them. What they get from it lasts until the next load.
class UserDataEntity : public engine::Object {
public:
    UserDataEntity();  // with the record of somebody who has never played
    ~UserDataEntity() override;

    // Takes the records and brings them into shape.
    void Init(std::unique_ptr<PlayerRecords> records);

    // From the columns of another player's rows; the last two may be empty. Null when the save
    // text cannot be read. Needs the tables. No look-up changes his records; pets are found with
    // `FindPet`.
    static std::unique_ptr<UserDataEntity> OfOpponent(std::string_view saveText,
                                                      std::string_view arenaJson,
                                                      std::string_view guildText = {});

    bool IsMine() const;

    // The parts of the record, with their lists. Include the header of the one that you use.
    UserData& Data() const;
    ProfileUserData& Profile() const;
    CurrencyUserData& Currency() const;
    TrainingUserDatas& Training() const;
    AwakeningCrystalUserDatas& Crystal() const;
    EquipmentUserDatas& Equipments() const;
    SkillUserDatas& Skills() const;
    MasteryUserDatas& Mastery() const;
    CardUserDatas& Card() const;
    CollectionUserDatas& Collection() const;
    QuestUserData& Quest() const;
    CloverUserData& Clover() const;
    DungeonUserData& Dungeon() const;
    MissionUserData& Mission() const;
    PassUserData& Pass() const;
    KeyValueUserDatas& KeyValues() const;
    EventUserData& Event() const;
    WingUserDatas& Wing() const;
    AltarOfDeityUserDatas& Altars() const;
    CostumeUserDatas& Costume() const;
    TitleUserData& Title() const;
    PetUserData& Pets() const;
    TranscendDungeonUserData& Transcend() const;
    GuildUserData& Guild() const;
    PvpUserDatas& Arena() const;
    std::string& CountryCode() const;  // the group of the rankings; "" until the shop has told it

    int GetHeroLevel() const;
    int GetAwakeningGradeId() const;
    bool IsAutoSwap() const;
    bool IsAutoSkill() const;
    eWeaponType GetWeaponType() const;
    void SetWeaponType(eWeaponType type);

    // Our own record gains the entry, with the default; that of an opponent stays as it is.
    const KeyValueUserData& GetKeyValue(std::string_view key, int defaultValueInt = -1) const;

    // The preset of the mode that is running.
    int GetPresetIdx() const;
    int GetPVPPresetIdx() const;
    int GetGuildDungeonPresetIdx() const;

    int GetEquippedID(eEquipmentType type, int presetIdx = ActivePreset) const;
    // These are null for the id 0. The check leads from an SSS item to its best owned star.
    EquipmentUserData* GetEquipmentUserData(int equipId, bool isSssBestStarCheck = false) const;
    EquipmentUserData* GetEquippedWeapon(eWeaponType type, int presetIdx = ActivePreset) const;
    EquipmentUserData& GetEquipmentSssBestStar(int equipId) const;

    SkillUserData& GetSkill(int skillId) const;
    int GetSkillMaxLevel() const;
    std::vector<int>& GetEquipSkills(eSkillType type, int presetIdx = ActivePreset) const;
    std::vector<int>& GetEquipSkills(std::string_view type, int presetIdx = ActivePreset) const;

    MasteryUserData& GetMastery(int id) const;
    float GetBuffSkillAddDurationPer() const;
    std::vector<CardUserData*> GetEquipCards(int presetIdx = ActivePreset) const;  // null: empty
    CloverData& GetCloverData(int id) const;
    int GetWingEquipId(int presetIdx = ActivePreset) const;

    CostumeUserData* GetCostume(int costumeId) const;
    int GetEquipCostumeId(eWeaponType type, int presetIdx = ActivePreset) const;
    const CostumeSpecData* GetMyCostumeSpecData(eWeaponType type) const;
    std::pair<double, double> GetCostumeNewSpecialStat(int newStatId) const;  // zeros without it
    int GetMythCostumeCnt() const;

    int GetProductBuyCnt(std::string_view productKey) const;
    bool IsAdsRemove() const;
    bool IsBuyTranscendDungeonPackage() const;

    // The items that can be switched on for a battle in either arena.
    bool IsPVPItemInfinity() const;
    bool IsOnPVPItem(int idx) const;
    bool IsPvpPetItemInfinity() const;
    bool IsOnPvpPetItem(int idx) const;
    double GetPvpPetItemValue(int idx) const;  // 0 while it is off

    PvpSkillPresetData& GetPvpSkillPresetData(int presetIdx = ActivePreset) const;
    eWeaponType GetPvpWeaponType() const;
    void SetPvpWeaponType(eWeaponType type);

private:
    std::unique_ptr<PlayerRecords> _records;
};

}  // namespace game
