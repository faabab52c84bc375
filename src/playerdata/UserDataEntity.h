#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "engine/object/Object.h"

namespace game {

enum class eEquipmentType : int;
enum class eWeaponType : int;

struct AltarOfDeityUserDatas;
struct AwakeningCrystalUserDatas;
struct CardUserDatas;
struct CloverUserData;
struct CollectionUserDatas;
struct CostumeUserDatas;
struct CurrencyUserData;
struct DungeonUserData;
struct EquipmentUserDatas;
struct EventUserData;
struct GuildUserData;
struct KeyValueUserData;
struct KeyValueUserDatas;
struct MasteryUserDatas;
struct MissionUserData;
struct PassUserData;
struct PetUserData;
struct ProfileUserData;
struct PvpUserDatas;
struct QuestUserData;
struct SkillUserDatas;
struct TitleUserData;
struct TrainingUserDatas;
struct TranscendDungeonUserData;
struct UserData;
struct WingUserDatas;

class UserDataEntity : public engine::Object {
public:
    UserDataEntity();
    bool IsMine() const;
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
};

}  // namespace game
