#include "playerdata/UserDataEntity.h"

#include "core/Constants.h"
#include "core/enums/GearEnums.h"
#include "playerdata/PlayerRecords.h"

namespace game {

UserDataEntity::UserDataEntity() : _records(std::make_unique<PlayerRecords>()) {}
UserDataEntity::~UserDataEntity() = default;

// These choose from arrays, wherever the record came from.
static void BoundIndexes(UserData& save, PvpUserDatas& arena) {
    for (int* preset : {&save._presetIdx, &save._pvpPresetIdx, &save._guildDungeonPresetIdx,
                        &save._pvpPetPresetIdx, &arena._pvpPet._curPresetIdx}) {
        *preset = std::clamp(*preset, 0, Utils::PRESET_CNT - 1);
    }
    for (eWeaponType* weapon : {&save._weaponType, &arena._pvp._lastWeaponType}) {
        if (*weapon != eWeaponType::bow) *weapon = eWeaponType::dagger;
    }
}

void UserDataEntity::Init(std::unique_ptr<PlayerRecords> records) {
    _records = std::move(records);
    BoundIndexes(Data(), Arena());
    Profile().Init();
    Equipments().Init(*this);
    Skills().Init(*this);
    Mastery().Init(*this);
    Card().Init(*this);
    Quest().Init();
    Mission().Init();
    Wing().Init(*this);
    Currency().Init();
    Dungeon().Init();
    Costume().Init();
}

bool UserDataEntity::IsMine() const { return this == &KxUserData::Mine(); }

UserData& UserDataEntity::Data() const { return *_records->Save; }
GuildUserData& UserDataEntity::Guild() const { return *_records->Guild; }
PvpUserDatas& UserDataEntity::Arena() const { return *_records->Arena; }
std::string& UserDataEntity::CountryCode() const { return _records->CountryCode; }

// Only here is the whole record known, so that a change to one part does not compile all others.
ProfileUserData& UserDataEntity::Profile() const { return Data()._profile; }
CurrencyUserData& UserDataEntity::Currency() const { return Data()._currency; }
TrainingUserDatas& UserDataEntity::Training() const { return Data()._training; }
AwakeningCrystalUserDatas& UserDataEntity::Crystal() const { return Data()._crystal; }
EquipmentUserDatas& UserDataEntity::Equipments() const { return Data()._equipments; }
SkillUserDatas& UserDataEntity::Skills() const { return Data()._skills; }
MasteryUserDatas& UserDataEntity::Mastery() const { return Data()._mastery; }
CardUserDatas& UserDataEntity::Card() const { return Data()._card; }
CollectionUserDatas& UserDataEntity::Collection() const { return Data()._collection; }
QuestUserData& UserDataEntity::Quest() const { return Data()._quest; }
CloverUserData& UserDataEntity::Clover() const { return Data()._clover; }
DungeonUserData& UserDataEntity::Dungeon() const { return Data()._dungeon; }
MissionUserData& UserDataEntity::Mission() const { return Data()._mission; }
PassUserData& UserDataEntity::Pass() const { return Data()._pass; }
KeyValueUserDatas& UserDataEntity::KeyValues() const { return Data()._keyValue; }
EventUserData& UserDataEntity::Event() const { return Data()._event; }
WingUserDatas& UserDataEntity::Wing() const { return Data()._wing; }
AltarOfDeityUserDatas& UserDataEntity::Altars() const { return Data()._altars; }
CostumeUserDatas& UserDataEntity::Costume() const { return Data()._costume; }
TitleUserData& UserDataEntity::Title() const { return Data()._titleUserData; }
PetUserData& UserDataEntity::Pets() const { return Data()._petUserData; }
TranscendDungeonUserData& UserDataEntity::Transcend() const {
    return Data()._transcendDungeonUserData;
}

}  // namespace game
