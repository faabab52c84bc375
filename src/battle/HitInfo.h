#pragma once

#include <string_view>

#include "Prelude.h"
#include "core/enums/BattleEnums.h"
#include "core/enums/GearEnums.h"
#include "engine/base/BigInt.h"
#include "engine/base/Color.h"

namespace game {

class Entity;
class HeroEntity;
class SkillData;
struct SkillSpecData;

// Of a hit that no weapon deals; where a weapon is chosen it stands for "no choice".
constexpr eWeaponType NoWeapon{-1};

ENUM(eSubAttackType, None, Dot, DeathBoom);

// `value` x `percent` / 100. The fraction of the percent and the remainder are dropped.
BigInt ScaledByPercent(const BigInt& value, double percent);

// One hit: who deals it, what it carries and how its number is shown. It is a plain value, and the
// target works on a copy of its own.
struct HitInfo {
    // A skill's hit has the number of the skill.
    static constexpr int NormalAttackIdx = 1000;  // of the dagger and of monsters
    static constexpr int BowAttackIdx = 1001;
    static constexpr int ReflectIdx = 1037;

    int _idx = 0;
    eSubAttackType _subAttackType = eSubAttackType::None;
    eWeaponType _weaponType = NoWeapon;
    eAttackType _attackType = eAttackType::None;
    BigInt _damage;

    Ref<Entity> _entity;              // the attacker
    Ref<HeroEntity> _heroEntity;      // the hero behind the attacker; none for monsters
    Ref<Entity> _target;              // set on the target's copy
    SkillData* _skillData = nullptr;  // lives as long as the hero

    double _criticalPer = 0;  // percent, fixed when the hit is built
    bool _isCritical = false;
    bool _isReflect = false;
    bool _isChain = false;

    float _knockBackValue = 0;  // a distance
    Vector3 _knockBackRoot;     // zero: away from the attacker
    int _stunPer = 0;
    float _stunDuration = 0;
    double _summonDaggerPer = 0;
    bool _isForceDaggerSummon = false;
    int _shadowAddMpPer = 0;
    float _splashScale = 0;
    double _etcValue = 0;  // the demon mark bursts twice this often, and once more

    // Extra damage, as fractions.
    double _monsterDmgPer = 0;
    double _bossDmgPer = 0;
    double _ccDamagePer = 0;

    // A plain monster with no more than this fraction of its hp dies outright.
    double _monsterKillHpPer = 0;
    double _transcendMonsterKillHpPer = 0;
    double _monsterKillBelow50HpProb = 0;  // a chance in percent

    double _damageIncrease = 0;         // percent
    double _attackDamagePerEnd = 0;     // percent
    double _addDamageMultiply = 0;      // the last factor; 0 is none
    double _soloAddDamageMultiply = 0;  // joins it when there is a single target

    int _fontSize = 0;  // 0 is the usual one
    Vector3 _damageTextLocalPos;
    bool _isDamageTextBgShow = false;
    Color _damageTextBgColor = Red;
    Color _damageFontColor = White;

    // Literals or settings of a template: the texts must outlive the hit.
    std::string_view _hitFx;
    std::string_view _hitSound;  // empty: that of the weapon

    // (hero, hit, target) for the first target that survives this very record, which spends it.
    mutable Event<Entity*, const HitInfo*, Entity*> HitCallBack;

    void SetDamagePer(double factor);  // counts to whole hundredths

    // Sends the whole percents of the damage back from the target to the attacker.
    void SetReflect(double percent);

    SkillData* GetSkillData() const;  // null for an empty slot, too
    const SkillSpecData* GetSkillSpecData() const;
    bool IsActiveSkill() const;
    bool IsBuffSkill() const;
};

}  // namespace game
