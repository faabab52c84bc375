/*
 * Builds a hit from the attacker's current stats, works out the bonus against a weak element, and
 * hands the hit on to its target. The damage is fixed when the hit is made, while the elemental
 * bonus is asked for by the target's routine and needs both pets to exist still.
 */
#include "battle/pets/PetHitInfo.h"

#include "battle/pets/PetEntity.h"
#include "playerdata/UserDataEntity.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"

namespace game {

constexpr Color OwnNumber{1, 235 / 255.0F, 4 / 255.0F, 1};
constexpr int WeaknessItem = 4;

PetHitInfo::PetHitInfo(const PetEntity& attacker, const PetEntity* hitter, eSkill skillType)
    : Attacker(&attacker), Hitter(hitter), SkillType(skillType) {
    IsDamageTextBgShow = attacker.GetTeamType() == eTeamType::My;
    if (IsDamageTextBgShow) DamageFontColor = OwnNumber;
    if (skillType == eSkill::Normal) {
        Damage = attacker.Stats.Atk;
        DamageTextBgColor = HexToColor("#FF222288");
    } else if (skillType == eSkill::Skill1) {
        // `SkillValue2` is in percent: an attack of 200 with 150 deals 300.
        Damage = ScaledByPercent(attacker.Stats.Atk, attacker.Stats.SkillValue2);
        DamageTextBgColor = HexToColor("#D60DFFFF");
    }
}

bool PetHitInfo::IsTargetRight() const {
    return Attacker && Hitter && Attacker->GetPosition().X < Hitter->GetCenterPos().X;
}

bool PetHitInfo::IsWeakTarget() const {
    return Attacker && Hitter && Attacker->GetSpec().IsWeakElemental(Hitter->GetSpec().elemental);
}

double PetHitInfo::GetElementalDamagePer() const {
    if (!IsWeakTarget()) return 0;
    const UserDataEntity* owner = Attacker->GetOwner();
    const double item = owner ? owner->GetPvpPetItemValue(WeaknessItem) : 0;
    // Percent to add to the usual 100. An option of 20 with an item value of 1.5 gives 30, and
    // without an item it stays 20.
    return KxSpecData::GetOptionValue("pvp_pet_weak_target_add_per") * (item > 0 ? item : 1);
}

void PetHitInfo::BeHit(const PetSteps& steps) const {
    if (Hitter) Hitter->BeHit(*this, steps);
}

void PetHitInfo::BeHeal(const PetSteps& steps) const {
    if (Hitter) Hitter->BeHeal(*this, steps);
}

}  // namespace game
