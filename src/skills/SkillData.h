#pragma once

#include "Prelude.h"
#include "core/enums/GearEnums.h"

namespace game {

class HeroEntity;
class HeroSkillEntity;
struct SkillSpecData;
struct SkillUserData;
struct Stat;

// The levels that a hero's stats add to a skill anywhere.
int BonusLevelsOf(const SkillSpecData& row, const Stat& hero);

// One owned skill of a hero at run time: ready, then playing, then cooling. It lives as long as the
// hero's `HeroSkillEntity`; whoever may outlast that keeps a `Ref`.
class SkillData : public Object {
public:
    int _skillIdx = 0;
    double _maxCool = 5;  // before stats and runes
    double _curCool = 0;  // counts up from 0; below 0 it stands still
    bool _isPlaying = false;
    SkillUserData* _skillUserData = nullptr;
    const SkillSpecData* _skillSpecData = nullptr;
    HeroEntity* _heroEntity = nullptr;
    HeroSkillEntity* _heroSkillEntity = nullptr;  // once the skill has been equipped

    // What a skill button raises. Only heroes of our own team answer it.
    Event<SkillData*> CallBackUseSkill;

    void InitData(const SkillSpecData& row, SkillUserData& owned, HeroEntity& hero);

    // The words of the design row, read once.
    bool IsActive() const { return _isActive; }
    bool IsBuff() const { return _isBuff; }
    bool IsFor(eWeaponType weapon) const;

    bool IsPlaying() const { return _isPlaying; }
    bool IsCoolMax() const { return _curCool >= GetMaxCoolTime(); }
    bool IsAvailable();              // a use would succeed now
    double GetSkillCoolPer() const;  // 0 to 1
    double GetMaxCoolTime() const;

    double GetSkillRuneValue(int runeId) const;       // 0 when the rune is not owned
    double GetSkillValue(double extraPer = 0) const;  // the damage in percent
    double GetSkillDamagePer(double extraPer = 0) const { return GetSkillValue(extraPer) / 100; }

private:
    int GetBonusLevels() const;

    bool _isActive = false;
    bool _isBuff = false;
    bool _isDagger = false;
    bool _isBow = false;
};

}  // namespace game
