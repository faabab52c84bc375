/*
 * Turns the figures of a pet into text for the player. Most functions read the pet's table row
 * unchecked, so they must be given a pet that has one. Where a bonus applies, the text gives the
 * total followed by its breakdown.
 */
#include "pets/common/PetTexts.h"

#include <cmath>

#include "pets/common/PetPage.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/EquipmentTables.h"

namespace game::PetTexts {

static std::string Joined(const Utils::EffectText& text) { return text.Total + text.Breakdown; }

// Rounds to two decimals, so 1.236 becomes 1.24.
static std::string SkillNumber(double value) { return ToText(std::nearbyint(value * 100) / 100); }

std::string GetAtkToString(const PetInfo& pet) { return Utils::GetNumberByKMBTBig(pet.GetAtk()); }

std::string GetMaxHpToString(const PetInfo& pet) {
    return Utils::GetNumberByKMBTBig(pet.GetMaxHp());
}

std::string GetAtkSpeedToString(const PetInfo& pet) {
    return Utils::GetNumberByKMBT(pet.GetSpecData()->atk_speed);
}

std::string GetNeedMpToString(const PetInfo& pet, const UserDataEntity* owner) {
    constexpr int CheeringFlag = 2;
    const int need = pet.GetSpecData()->need_mp;
    // Without an owner nothing is taken off. The fraction is dropped first, so 3.7 counts as 3,
    // and 0.8 as no bonus, which gives the plain number.
    const double less = owner ? std::trunc(owner->GetPvpPetItemValue(CheeringFlag)) : 0;
    if (less == 0) return Utils::GetThousandCommaText(need);
    return Joined(Utils::GetMinusEffectValueToString(need, less, true));
}

std::string GetAtkTargetToString(const PetInfo& pet) {
    const ePetTarget target = pet.GetSpecData()->atk_target;
    // A pet without a target gets an empty text instead of a lookup for a key that ends in none.
    return target == ePetTarget::none ? ""
                                      : ToLocalizedString(Format("pet_target_{0}", ToName(target)));
}

std::string GetSkillName(const PetInfo& pet) {
    return ToLocalizedString("skill_name_" + pet.GetSpecData()->pet_key);
}

std::string GetSkillDesc(const PetInfo& pet, const UserDataEntity* owner, double addPer,
                         bool isShowAddPer) {
    const PetSpecData& row = *pet.GetSpecData();
    // Gives the text for one share of the skill's strength, which is worked out once, when the
    // lambda is made. With a strength of 200, bee shows 60 and 140, bear 100, and the others 200.
    const auto blow = [&, whole = pet.GetSkillValue2(false, owner)](double share) {
        if (!isShowAddPer) return SkillNumber(whole * share);
        return Joined(
            Utils::GetAddPerEffectValueToThousandCommaString(whole * share, addPer, true, 0));
    };
    const std::string key = "skill_desc_" + row.pet_key;
    const std::string first = SkillNumber(row.skill_value1);
    // These two share their strength out over two blows.
    if (row.pet_key == "bee") return ToLocalizedStringFormat(key, first, blow(0.3), blow(0.7));
    return ToLocalizedStringFormat(key, first, blow(row.pet_key == "bear" ? 0.5 : 1));
}

std::string GetAdventureEffectToString(const PetInfo& pet) {
    return pet.GetSpecData()->adventureStat.ToString();
}

StatText PetDiceStatText(const PetInfo& pet, int line) {
    const auto [stat, value] = pet.GetDiceStatValue(line);
    // A line without a stat gets a text that says so, and no value.
    if (stat.empty()) return {ToLocalizedString("empty_dice_stats_pet")};
    const double bonus = HeroView::GetStats().add_pet_equipment_effect_per;
    if (bonus <= 0) return StatText::Of(stat, value);
    const Utils::EffectText effect = Utils::GetAddPerEffectValueToString(value, bonus, true);
    StatText text = StatText::Of(stat, effect.Total);
    // Added after StatText::Of, so that it formats the total alone and the breakdown stands
    // smaller behind it.
    text.Value += "<size=18>" + effect.Breakdown + "</size>";
    return text;
}

// The line must be within the pet's dice stats, as `at` throws otherwise. An id without an option
// in the tables gives an empty grade.
std::string GetDiceGrade(const PetInfo& pet, int line) {
    const DiceOptionSpecData* row = KxSpecData::GetDiceOption(pet.GetDiceStats().at(line)._id);
    return row ? row->grade : "";
}

}  // namespace game::PetTexts
