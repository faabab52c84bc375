#include "villagers/Variation.h"

#include <algorithm>
#include <cmath>

#include "core/Constants.h"
#include "core/enums/Grade.h"
#include "core/text/SaveText.h"
#include "engine/data/Json.h"
#include "playerdata/PlayerRecords.h"
#include "villagers/Chart.h"
#include "villagers/Profile.h"

namespace game::villagers {
namespace {

// The player meets mostly the stronger villagers, whose pets would else win most matches.
constexpr double PetLevelShare = 0.85;

// What is owned stays owned, and what is not stays so.
int ScaledLevel(int level, double factor, int highest) {
    if (level <= 0) return 0;
    return static_cast<int>(std::max(std::min<double>(std::round(level * factor), highest), 1.0));
}

void ScaleGear(const Call& call, const Villager& villager, UserData& save) {
    const Chart equipment(call, "tables/Equipment");
    for (EquipmentUserData& item : save._equipments._list) {
        const int highest = equipment.WholeOf("rNo", std::to_string(item._equipId), "max_level");
        item._level = ScaledLevel(item._level, villager.Strength, highest);
    }
    const int highest = static_cast<int>(Chart(call, "tables/AwakeningCrystalLevel").Rows().size());
    for (AwakeningCrystalUserData& crystal : save._crystal._crystals)
        crystal._level = ScaledLevel(crystal._level, villager.Strength, highest);
}

// He only wears his costumes and his title: owning them would add to the model's stats.
void Dress(const Profiles& profiles, const Villager& villager, UserData& save) {
    save._profile._level = profiles.Level(villager);
    save._profile._offlineTime = profiles.LastSeen(villager);
    save._weaponType = profiles.Weapon(villager);
    save._profileIcon = profiles.Costume(villager, save._weaponType);
    save._titleUserData._equipTitleRno = profiles.Title(villager);
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        CostumeUserDatas& worn = save._costume;
        worn._daggerPreset.Get(preset)._equipId = profiles.Costume(villager, eWeaponType::dagger);
        worn._bowPreset.Get(preset)._equipId = profiles.Costume(villager, eWeaponType::bow);
    }
}

struct OwnedPet {
    PetInfo Pet;
    const Chart::Row* Row;
};

// The best of each kind, best first, as many as a team holds.
std::vector<OwnedPet> BestPets(const Chart& chart, const PetUserData& pets) {
    std::vector<OwnedPet> owned, best;
    for (const PetInfo& pet : pets._inventory) {
        const Chart::Row* row = chart.Find("pet_id", std::to_string(pet._petId));
        if (row && pet._isHave) owned.push_back({pet, row});
    }
    std::ranges::stable_sort(owned, std::greater(), [&](const OwnedPet& one) {
        return std::tuple(NamesOf<eGrade>().Find(chart.Text(*one.Row, "grade")),
                          chart.Whole(*one.Row, "star"), one.Pet._level);
    });
    const auto kindOf = [&](const OwnedPet& one) { return chart.Text(*one.Row, "pet_key"); };
    for (const OwnedPet& one : owned) {
        const bool hasRoom = std::ssize(best) < PvpPetPresetData::SlotCount;
        if (hasRoom && std::ranges::count(best, kindOf(one), kindOf) == 0) best.push_back(one);
    }
    return best;
}

std::vector<std::string> KindsInHisOrder(const Chart& chart, const Villager& villager) {
    std::vector<std::string> kinds;
    for (const Chart::Row& row : chart.Rows()) {
        const std::string& kind = chart.Text(row, "pet_key");
        if (std::ranges::count(kinds, kind) == 0) kinds.push_back(kind);
    }
    Shuffle(kinds, villager.Chances(eChance::Pets));
    return kinds;
}

// The model's other pets stay in the inventory, since they count for the hero.
PvpPetPresetData FormTeam(const Call& call, const Villager& villager, PetUserData& pets) {
    const Chart chart(call, "tables/Pet");
    const std::vector<std::string> kinds = KindsInHisOrder(chart, villager);
    PvpPetPresetData team;
    int slot = 0;
    for (OwnedPet& best : BestPets(chart, pets)) {
        const Chart::Row* form = nullptr;
        for (const Chart::Row& row : chart.Rows()) {
            const auto isAlike = [&](const char* column) {
                return chart.Text(row, column) == chart.Text(*best.Row, column);
            };
            if (chart.Text(row, "pet_key") != kinds[slot] || !isAlike("grade")) continue;
            // All stars of one kind and grade share an entry.
            pets._inventory.remove_if(
                [&](const PetInfo& pet) { return pet._petId == chart.Whole(row, "pet_id"); });
            if (isAlike("star")) form = &row;
        }
        if (!form) continue;
        best.Pet._petId = chart.Whole(*form, "pet_id");
        best.Pet._level = ScaledLevel(best.Pet._level, villager.Strength * PetLevelShare,
                                      chart.Whole(*form, "max_level"));
        pets._inventory.push_back(best.Pet);
        team._petIds[slot++] = best.Pet._petId;
    }
    team._leaderId = team._petIds[0];
    return team;
}

// He fights with the model's stage preset, and takes the model's arena skills into it.
void TakeStagePreset(const Model& model, UserData& save, PVPUserData& arena) {
    const std::unique_ptr<PvpUserDatas> models = model.Arena();
    if (const PvpSkillPresetData* skills = models->_pvp._pvpSkillPresets.Find(save._pvpPresetIdx)) {
        for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
            PvpSkillPresetData& own = arena._pvpSkillPresets.Get(preset);
            own._equipList = skills->_equipList;
            own._specialStatTypeList = skills->_specialStatTypeList;
        }
    }
    save._pvpPresetIdx = save._presetIdx;
    arena._lastWeaponType = save._weaponType;
}

}  // namespace

Variation Vary(const Call& call, const Model& model, const Villager& villager) {
    const std::unique_ptr<UserData> save = model.Save();
    save->_currency = {};
    save->_localPost = {};
    save->_takenMails.clear();
    ScaleGear(call, villager, *save);
    Dress(Profiles(call, model), villager, *save);

    PvpUserDatas arena;
    arena._convertData = 1;
    arena._offlineTime = save->_profile._offlineTime;
    TakeStagePreset(model, *save, arena._pvp);
    arena._pvpPet._presetData.fill(FormTeam(call, villager, save->_petUserData));
    return {Utils::CompressString(ToJson(*save)), ToJson(arena)};
}

}  // namespace game::villagers
