/*
 * Turns the model's save into that of one villager, together with his arena record. Vary takes a
 * save from the model and passes it through the helpers, which change it in place: levels are
 * scaled by his strength, while looks, pets and arena skills are drawn from his own chances, so
 * that the same villager makes the same choices again. The order of the calls counts, since later
 * steps read what earlier ones wrote or must still find the model's values.
 */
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

// In the late game the altars are worth more than all gear. Each level multiplies, so they get a
// few more or less, not a share.
constexpr double AltarLevels = 15;

// What is owned stays owned, and what is not stays so.
int ScaledLevel(int level, double factor, int highest) {
    // A level of 0 or less means not owned and stays 0. Otherwise the result lies between 1 and
    // the highest: level 1 at factor 0.4 rounds to 0 and is lifted to 1, and level 100 at 1.5 with
    // a highest of 120 gives 120. The bounds are applied before the cast, while the value is still
    // a double.
    if (level <= 0) return 0;
    return static_cast<int>(std::max(std::min<double>(std::round(level * factor), highest), 1.0));
}

void ScaleAltars(const Call& call, const Villager& villager, AltarOfDeityUserDatas& altars) {
    const Chart chart(call, "tables/AltarOfDeity");
    // Taken from the last row, so the table must list its levels in rising order.
    const int highest = chart.Whole(chart.Rows().back(), "level");
    // At strength 0.4 this is 15 * -0.6, so nine levels fewer; at 1.2 it is three more.
    const int more = static_cast<int>(std::round(AltarLevels * (villager.Strength - 1)));
    for (AltarOfDeityUserData& altar : altars._list) {
        if (altar._level > 0) altar._level = std::clamp(altar._level + more, 1, highest);
    }
}

void ScaleGear(const Call& call, const Villager& villager, UserData& save) {
    const Chart equipment(call, "tables/Equipment");
    for (EquipmentUserData& item : save._equipments._list) {
        const int highest = equipment.WholeOf("rNo", std::to_string(item._equipId), "max_level");
        item._level = ScaledLevel(item._level, villager.Strength, highest);
    }
    // This table has a row for each level, so the number of rows is the highest level.
    const int highest = static_cast<int>(Chart(call, "tables/AwakeningCrystalLevel").Rows().size());
    for (AwakeningCrystalUserData& crystal : save._crystal._crystals)
        crystal._level = ScaledLevel(crystal._level, villager.Strength, highest);
}

// He only wears his costumes, wings and title: owning them would add to the model's stats.
void Dress(const Profiles& profiles, const Villager& villager, UserData& save) {
    save._profile._level = profiles.Level(villager);
    save._profile._offlineTime = profiles.LastSeen(villager);
    save._weaponType = profiles.Weapon(villager);
    save._profileIcon = profiles.Costume(villager, save._weaponType);
    save._titleUserData._equipTitleRno = profiles.Title(villager);
    // Each preset gets the same look, so it makes no difference which of them is shown.
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        CostumeUserDatas& worn = save._costume;
        worn._daggerPreset.Get(preset)._equipId = profiles.Costume(villager, eWeaponType::dagger);
        worn._bowPreset.Get(preset)._equipId = profiles.Costume(villager, eWeaponType::bow);
        save._wing._equipWingPreset.Get(preset)._equipWingId = profiles.Wing(villager);
    }
}

// The pet is a copy, so it outlives the removal of its entry from the inventory. The row points
// into the chart, which must live as long as this does.
struct OwnedPet {
    PetInfo Pet;
    const Chart::Row* Row;
};

std::vector<OwnedPet> OwnedPets(const Chart& chart, const PetUserData& pets) {
    std::vector<OwnedPet> owned;
    for (const PetInfo& pet : pets._inventory) {
        const Chart::Row* row = chart.Find("pet_id", std::to_string(pet._petId));
        // Pets that the table does not know are left out, as are entries that are not marked as
        // had.
        if (row && pet._isHave) owned.push_back({pet, row});
    }
    return owned;
}

// Those that follow the hero.
std::vector<OwnedPet> Followers(const Chart& chart, const UserData& save) {
    // The index comes from the save and goes straight into an array, so it is first held between 0
    // and PRESET_CNT - 1.
    const int preset = std::clamp(save._presetIdx, 0, Utils::PRESET_CNT - 1);
    const PetSlots& slots = save._petUserData._equipPetData[preset]._petIds;
    std::vector<OwnedPet> followers = OwnedPets(chart, save._petUserData);
    std::erase_if(followers, [&](const OwnedPet& one) {
        return std::ranges::count(slots, one.Pet._petId) == 0;
    });
    return followers;
}

// The best of each kind, best first, as many as a team holds.
std::vector<OwnedPet> BestPets(const Chart& chart, const PetUserData& pets) {
    std::vector<OwnedPet> owned = OwnedPets(chart, pets), best;
    // Grade counts first, then star, then level. Equals keep their order in the inventory, so that
    // the same save gives the same team.
    std::ranges::stable_sort(owned, std::greater(), [&](const OwnedPet& one) {
        return std::tuple(NamesOf<eGrade>().Find(chart.Text(*one.Row, "grade")),
                          chart.Whole(*one.Row, "star"), one.Pet._level);
    });
    const auto kindOf = [&](const OwnedPet& one) { return chart.Text(*one.Row, "pet_key"); };
    // The list is sorted by now, so the first pet of a kind is its best and later ones of that
    // kind can be passed over.
    for (const OwnedPet& one : owned) {
        const bool hasRoom = std::ssize(best) < PvpPetPresetData::SlotCount;
        if (hasRoom && std::ranges::count(best, kindOf(one), kindOf) == 0) best.push_back(one);
    }
    return best;
}

// Each kind once, in an order of his own. A new generator is drawn from at each call, so both
// calls of TakeFavourites see the same favourites.
std::vector<std::string> KindsInHisOrder(const Chart& chart, const Villager& villager) {
    std::vector<std::string> kinds;
    for (const Chart::Row& row : chart.Rows()) {
        const std::string& kind = chart.Text(row, "pet_key");
        if (std::ranges::count(kinds, kind) == 0) kinds.push_back(kind);
    }
    Shuffle(kinds, villager.Chances(eChance::Pets));
    return kinds;
}

// His favourites take the places of up to six of the model's pets, each in the grade and star of
// the pet that it replaces. All others stay in the inventory, since they count for the hero.
PetSlots TakeFavourites(const Chart& chart, const Villager& villager,
                        const std::vector<OwnedPet>& models, PetUserData& pets) {
    const std::vector<std::string> kinds = KindsInHisOrder(chart, villager);
    PetSlots taken{};
    std::size_t slot = 0;
    // A slot is used up only when a pet is found for it. If the kind in turn has no form in this
    // model's grade and star, the model is passed over and the same kind is tried against the next
    // one.
    for (const OwnedPet& model : models) {
        if (slot == taken.size()) break;
        const Chart::Row* form = nullptr;
        for (const Chart::Row& row : chart.Rows()) {
            const auto isAlike = [&](const char* column) {
                return chart.Text(row, column) == chart.Text(*model.Row, column);
            };
            if (chart.Text(row, "pet_key") != kinds[slot] || !isAlike("grade")) continue;
            // All stars of one kind and grade share an entry.
            pets._inventory.remove_if(
                [&](const PetInfo& pet) { return pet._petId == chart.Whole(row, "pet_id"); });
            // The search goes on after a match, since the rows of the other stars must still be
            // cleared from the inventory.
            if (isAlike("star")) form = &row;
        }
        if (!form) continue;
        // The new entry begins as a copy of the replaced pet, so all but its id and level carries
        // over. A level of 100 at strength 1 becomes 85, if the form allows that many.
        PetInfo& pet = pets._inventory.emplace_back(model.Pet);
        pet._petId = taken[slot++] = chart.Whole(*form, "pet_id");
        pet._level = ScaledLevel(pet._level, villager.Strength * PetLevelShare,
                                 chart.Whole(*form, "max_level"));
    }
    return taken;
}

void ChoosePets(const Call& call, const Villager& villager, UserData& save, PvpPetUserData& arena) {
    const Chart chart(call, "tables/Pet");
    // Both lists are made before the first call of TakeFavourites, which removes and adds pets:
    // the arena team would else be modelled on his new pets instead of the model's.
    const std::vector<OwnedPet> followers = Followers(chart, save);
    const std::vector<OwnedPet> best = BestPets(chart, save._petUserData);
    PetEquipData worn;
    worn._petIds = TakeFavourites(chart, villager, followers, save._petUserData);
    save._petUserData._equipPetData.fill(worn);
    PvpPetPresetData team;
    team._petIds = TakeFavourites(chart, villager, best, save._petUserData);
    // The models come best first, so the leader is the pet that replaced the best of them.
    team._leaderId = team._petIds[0];
    arena._presetData.fill(team);
}

// As many as the model has taken into the arena, at the levels of those.
void ChooseArenaSkills(const Call& call, const Model& model, const Villager& villager,
                       UserData& save, PVPUserData& arena) {
    // The preset found below belongs to this record, so it has to be held until the end of the
    // function.
    const std::unique_ptr<PvpUserDatas> models = model.Arena();
    // The index must still be the model's, so this runs before Vary overwrites it.
    const PvpSkillPresetData* taken = models->_pvp._pvpSkillPresets.Find(save._pvpPresetIdx);
    std::vector<int> favourites;
    const Chart chart(call, "tables/Costume");
    for (const Chart::Row& row : chart.Rows()) {
        if (chart.Whole(row, "special_stat_type") != 0)
            favourites.push_back(chart.Whole(row, "costume_id"));
    }
    Shuffle(favourites, villager.Chances(eChance::ArenaSkills));
    // After the shuffle, the first few are a random choice. Without a preset of the model the list
    // becomes empty, and the loop below never touches the null pointer.
    favourites.resize(taken ? std::min(taken->_equipList.size(), favourites.size()) : 0);

    CostumeUserDatas::List& costumes = save._costume._costumeList;
    for (std::size_t i = 0; i < favourites.size(); ++i) {
        const CostumeUserData* alike = costumes.Find(taken->_equipList[i]);
        // The costume takes the level of the one in the same place in the model's list, or 0 if
        // the model has no entry for that.
        const int level = alike ? alike->_level : 0;
        CostumeUserData& costume = costumes.Get(favourites[i]);
        // A costume that he already has keeps the level from the save.
        if (!costume._isHave) costume._level = level;
    }
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset)
        arena._pvpSkillPresets.Get(preset)._equipList = favourites;
}

}  // namespace

Variation Vary(const Call& call, const Model& model, const Villager& villager) {
    const std::unique_ptr<UserData> save = model.Save();
    // What belongs to the model's own account, its currency and its post, is not passed on.
    save->_currency = {};
    save->_localPost = {};
    save->_takenMails.clear();
    ScaleGear(call, villager, *save);
    ScaleAltars(call, villager, save->_altars);
    // Dress comes before the arena record is filled, which copies the time and the weapon that it
    // sets.
    Dress(Profiles(call, model), villager, *save);

    PvpUserDatas arena;
    arena._convertData = 1;
    arena._offlineTime = save->_profile._offlineTime;
    ChooseArenaSkills(call, model, villager, *save, arena._pvp);
    ChoosePets(call, villager, *save, arena._pvpPet);
    save->_pvpPresetIdx = save->_presetIdx;  // he fights as he walks
    arena._pvp._lastWeaponType = save->_weaponType;
    // The two columns differ in form: the save is compressed text, the arena record plain JSON.
    return {Utils::CompressString(ToJson(*save)), ToJson(arena)};
}

}  // namespace game::villagers
