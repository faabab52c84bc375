/*
 * Works out the numbers that a pet fights with. `RefreshStats` copies them from the pet and its
 * table row, then applies the owner's bonuses and lastly the buffs. `PetBuff` holds the timed
 * stacks and calls back when one is added or runs out, so that the stats can be computed again
 * with the new totals.
 */
#include "battle/pets/PetEntityStats.h"

#include "battle/HitInfo.h"
#include "battle/pets/PetHitInfo.h"
#include "engine/base/Numbers.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/collection/PetTables.h"

namespace game {

constexpr int ManaItem = 2;
constexpr double SlowestAttack = 0.1;

// With a `maxCount` of 2 and stacks with 3 s and 1 s left, a new one of 5 s turns the 3 into 5.
// The totals do not change then, so nothing is called back.
void PetBuff::AddBuff(int casterId, ePetBuff type, double value, float duration, int maxCount) {
    PetBuffData* longest = nullptr;
    int count = 0;
    for (PetBuffData& stack : _stacks) {
        if (stack.CasterId != casterId || stack.BuffType != type) continue;
        ++count;
        if (!longest || stack.Duration > longest->Duration) longest = &stack;
    }
    if (longest && count >= maxCount) {
        longest->Duration = duration;
        return;
    }
    _stacks.push_back({casterId, type, value, duration});
    _onUpdateBuffStats();
}

void PetBuff::UpdateTime(float seconds) {
    for (PetBuffData& stack : _stacks) stack.Duration -= seconds;
    if (std::erase_if(_stacks, [](const PetBuffData& stack) { return stack.Duration <= 0; }) > 0) {
        _onUpdateBuffStats();
    }
}

double PetBuff::GetTotalValue(ePetBuff type) const {
    double percent = 0;
    for (const PetBuffData& stack : _stacks) percent += stack.BuffType == type ? stack.Value : 0;
    return percent * 0.01;
}

void PetEntityStats::RefreshStats(const PetInfo& pet, const UserDataEntity* owner, bool isLeader,
                                  const PetBuff* buff) {
    const PetSpecData* row = pet.GetSpecData();
    if (!row) return;
    Hp = pet.GetMaxHp();
    Atk = pet.GetAtk();
    AtkSpeed = row->atk_speed;
    AtkTarget = row->atk_target;
    SkillTarget = row->skill_target;
    IsChangeTarget = row->IsChangeTarget();
    SkillType = row->skill_type;
    SkillValue1 = row->skill_value1;
    SkillValue2 = pet.GetSkillValue2(isLeader, owner);
    StartMp = row->start_mp;
    NeedMp = row->need_mp;
    AttackDistance = pet.GetAttackDistance();
    SkillDistance = pet.GetSkillDistance();
    SkillRange = row->skill_range;
    SkillSize = row->skill_size;

    if (owner) {
        Atk = ScaledByPercent(Atk, CostumeBonus(*owner, eCostumeBonus::PetAttack, 100));
        // A need of 5 less an item value of 7 gives 1, so a skill still costs something.
        NeedMp = std::max(NeedMp - Truncate<int>(owner->GetPvpPetItemValue(ManaItem)), 1);
    }
    if (buff) {
        // A total of 0.2 becomes 120 %, taken of the attack that already has the owner's bonus.
        Atk = std::max(ScaledByPercent(Atk, 100 + buff->GetTotalValue(ePetBuff::Atk) * 100),
                       BigInt(1));
        // A total of -0.95 on a speed of 1 would give 0.05 and is held at 0.1, so the speed stays
        // above zero.
        AtkSpeed =
            std::max(AtkSpeed * (1 + buff->GetTotalValue(ePetBuff::AtkSpeed)), SlowestAttack);
    }
}

}  // namespace game
