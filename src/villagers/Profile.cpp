/*
 * Derives a villager's looks, level and last visit from the model and the villager's own chances.
 * The constructor reads the charts once into plain lists, and the other methods only pick from
 * these.
 */
#include "villagers/Profile.h"

#include <algorithm>
#include <cmath>

#include "backend/service/Rankings.h"
#include "engine/base/DateTime.h"
#include "villagers/Chart.h"

namespace game::villagers {

// Strength 1 is the model's own level; each 0.1 more or less moves a villager by 5 levels.
static constexpr double LevelsForStrength = 50;

// The upper end of Range is exclusive, so the size itself is never drawn. An empty list gives 0.
static int PickFrom(const std::vector<int>& list, Generator chances) {
    return list.empty() ? 0 : list[chances.Range(0, static_cast<int>(list.size()))];
}

Profiles::Profiles(const Call& call, const Model& model)
    : _now(call.Now),
      _modelLevel(model.Level),
      _lowestLevel(Chart(call, "tables/ContentsUnlock")
                       .WholeOf("button", "btn_pvp_enter", "unlock_codition_cnt")),
      _highestLevel(static_cast<int>(Chart(call, "tables/HeroLevel").Rows().size())) {
    const Chart costumes(call, "tables/Costume"), wings(call, "tables/Wing"),
        titles(call, "tables/Title");
    for (const Chart::Row& row : costumes.Rows()) {
        // The flag serves as the index: 1 holds the costumes of the bow, 0 those of any other
        // weapon. Costume() indexes the same way.
        const bool isOfBow = costumes.Text(row, "weapon_type") == "bow";
        _costumes[isOfBow].push_back(costumes.Whole(row, "costume_id"));
    }
    // The first of each is what every newcomer wears.
    for (std::vector<int>& list : _costumes) {
        // A list with a single costume keeps it, since there would be nothing left to pick.
        if (list.size() > 1) list.erase(list.begin());
    }
    for (const Chart::Row& row : wings.Rows()) _wings.push_back(wings.Whole(row, "wing_id"));
    for (const Chart::Row& row : titles.Rows()) _titles.push_back(titles.Whole(row, "rNo"));
}

int Profiles::Level(const Villager& villager) const {
    // With a model of level 100, strength 1.2 gives 110. Rounding matters, as 50 * (1.2 - 1) can
    // fall just short of 10 and the cast below would cut it to 9.
    const double level = _modelLevel + std::round(LevelsForStrength * (villager.Strength - 1));
    // The highest level is applied last and so wins over the lowest. std::clamp would need the two
    // bounds in order, and they come from separate charts.
    return static_cast<int>(std::min<double>(std::max<double>(level, _lowestLevel), _highestLevel));
}

eWeaponType Profiles::Weapon(const Villager& villager) const {
    const bool hasBow = villager.Chances(eChance::Weapon).Range(0, 2) == 1;
    return hasBow ? eWeaponType::bow : eWeaponType::dagger;
}

int Profiles::Costume(const Villager& villager, eWeaponType weapon) const {
    const bool isBow = weapon == eWeaponType::bow;
    return PickFrom(_costumes[isBow], villager.Chances(eChance::Costumes, isBow));
}

int Profiles::Wing(const Villager& villager) const {
    return PickFrom(_wings, villager.Chances(eChance::Wings));
}

int Profiles::Title(const Villager& villager) const {
    return PickFrom(_titles, villager.Chances(eChance::Title));
}

std::string Profiles::LastSeen(const Villager& villager) const {
    // Bounds the search: a villager without a visit in these two weeks is shown as last seen
    // exactly two weeks ago.
    const Moment longAgo = _now - std::chrono::weeks(2);
    const std::vector<Moment> visits = villager.Visits(longAgo, _now);
    const Moment last = visits.empty() ? longAgo : visits.back();
    return engine::ToText(std::chrono::floor<std::chrono::seconds>(last + service::ServerZone));
}

JsonValue Profiles::PublicColumns(const Villager& villager) const {
    return JsonValue::Object({{"heroLv", Level(villager)},
                              {"offlineTime", LastSeen(villager)},
                              {"equipCostumeId", Costume(villager, Weapon(villager))},
                              {"TitleRno", Title(villager)}});
}

}  // namespace game::villagers
