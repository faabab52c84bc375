#pragma once

#include <vector>

#include "Prelude.h"
#include "core/enums/PetEnums.h"
#include "engine/base/BigInt.h"

namespace game {

class UserDataEntity;
struct PetInfo;

ENUM(ePetBuff, AtkSpeed, Atk);

// The timed buffs on one pet. Those of different casters or kinds all count.
class PetBuff {
public:
    explicit PetBuff(Function<void()> onUpdateBuffStats)
        : _onUpdateBuffStats(std::move(onUpdateBuffStats)) {}

    // In percent. With `maxCount` of this caster and kind on already, the one that lasts longest
    // begins anew instead, and keeps its value.
    void AddBuff(int casterId, ePetBuff type, double value, float duration, int maxCount);
    void UpdateTime(float seconds);
    double GetTotalValue(ePetBuff type) const;  // 0.2 for 20 %

private:
    struct PetBuffData {
        int CasterId;
        ePetBuff BuffType;
        double Value;
        float Duration;
    };

    Recycled::Vector<PetBuffData> _stacks;
    Function<void()> _onUpdateBuffStats;
};

// What a pet fights with.
struct PetEntityStats {
    // From the beginning each time, so that buffs never compound. Owner and buffs may be null.
    void RefreshStats(const PetInfo& pet, const UserDataEntity* owner, bool isLeader,
                      const PetBuff* buff);

    BigInt Hp;
    BigInt Atk;
    double AtkSpeed = 1;
    ePetTarget AtkTarget{};
    ePetTarget SkillTarget{};
    bool IsChangeTarget = false;  // it looks for a target before each attack
    ePetSkill SkillType{};
    double SkillValue1 = 0;
    double SkillValue2 = 0;
    int StartMp = 0;
    int NeedMp = 1;
    float AttackDistance = 0;
    float SkillDistance = 0;
    float SkillRange = 0;  // how far straight shots fly
    float SkillSize = 0;
};

}  // namespace game
