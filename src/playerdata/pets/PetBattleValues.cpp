// What a pet of the inventory brings to a fight.

#include "playerdata/UserDataEntity.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"

namespace game {

// The level counts in full on top of the base: 100 hp with a unit of 12.5 make 150 at level 4.
static BigInt PetHpAt(const PetSpecData* row, int level) {
    return row ? row->hp + BigInt::FromDouble(row->hp_unit * level) : BigInt();
}

static BigInt PetAtkAt(const PetSpecData* row, int level) {
    return row ? row->atk + BigInt::FromDouble(row->atk_unit * level) : BigInt();
}

BigInt PetInfo::GetMaxHp() const { return PetHpAt(GetSpecData(), _level); }
BigInt PetInfo::GetNextMaxHp() const { return PetHpAt(GetSpecData(), _level + 1); }
BigInt PetInfo::GetAtk() const { return PetAtkAt(GetSpecData(), _level); }
BigInt PetInfo::GetNextAtk() const { return PetAtkAt(GetSpecData(), _level + 1); }

float PetInfo::GetAttackDistance() const {
    const PetSpecData* row = GetSpecData();
    return row ? std::max(row->atk_distance, 1.0F) : 0;
}

float PetInfo::GetSkillDistance() const {
    constexpr float Anywhere = 99999;
    const PetSpecData* row = GetSpecData();
    if (!row) return 0;
    // A distance of 0 or less in the table stands for no limit, not for no reach.
    return row->skill_distance > 0 ? row->skill_distance : Anywhere;
}

double PetInfo::GetSkillValue2(bool isLeader, const UserDataEntity* owner) const {
    const PetSpecData* row = GetSpecData();
    if (!row) return 0;
    // The bonus is in percent: a value of 40 with a bonus of 25 gives 50. Without an owner the
    // plain value remains.
    return row->skill_value2 * (1 + (owner ? GetSkillBonus(isLeader, *owner) : 0) / 100);
}

// A leader's option value is added to the costume bonus first, and the item multiplies the whole
// at the end. With 10 from costumes, 20 from the option, nothing from the leader costume and an
// item of 1.5 that is 45. An item value of 0 counts as 1, or it would wipe out the bonus.
double PetInfo::GetSkillBonus(bool isLeader, const UserDataEntity& owner) {
    constexpr int LeaderItem = 3;
    const double bonus = CostumeBonus(owner, eCostumeBonus::PetSkills);
    const OptionSpecData* leader = KxSpecData::GetOption("pvp_pet_leader_add_skill_per");
    if (!isLeader || !leader) return bonus;
    const double item = owner.GetPvpPetItemValue(LeaderItem);
    return CostumeBonus(owner, eCostumeBonus::LeaderPetSkill, bonus + leader->value_0) *
           (item > 0 ? item : 1);
}

}  // namespace game
