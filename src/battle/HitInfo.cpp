#include "battle/HitInfo.h"

#include <cmath>
#include <utility>

#include "battle/Entity.h"
#include "skills/SkillData.h"
#include "tables/hero/SkillTables.h"

namespace game {

// Single precision leaves many a whole percent a little short.
BigInt ScaledByPercent(const BigInt& value, double percent) {
    constexpr double Shortfall = 1e-4;
    if (percent == 100) return value;
    return value * BigInt::FromDouble(percent + std::copysign(Shortfall, percent)) / 100;
}

void HitInfo::SetDamagePer(double factor) { _damage = ScaledByPercent(_damage, factor * 100); }

void HitInfo::SetReflect(double percent) {
    std::swap(_entity, _target);
    _isReflect = true;
    _idx = ReflectIdx;
    _damage = ScaledByPercent(_damage, percent);
    if (_target) _target->BeHitTrueDamage(*this);
}

SkillData* HitInfo::GetSkillData() const {
    return _skillData && _skillData->_skillIdx != 0 ? _skillData : nullptr;
}

const SkillSpecData* HitInfo::GetSkillSpecData() const {
    const SkillData* skill = GetSkillData();
    return skill ? skill->_skillSpecData : nullptr;
}

bool HitInfo::IsActiveSkill() const {
    const SkillData* skill = GetSkillData();
    return skill && skill->IsActive();
}

bool HitInfo::IsBuffSkill() const {
    const SkillData* skill = GetSkillData();
    return skill && skill->IsBuff();
}

}  // namespace game
