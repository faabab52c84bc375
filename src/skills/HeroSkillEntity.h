#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "skills/SkillData.h"

namespace game {

class Entity;
class HeroEntity;
class SpeechSkill;
struct CostumeLevelSpecData;
struct EnhanceSkillSpecData;

// Whether the skill does anything when it is used. One that does not is never cast.
bool HasBehaviour(int skillId);

// The skills of the hero on the same object: which are equipped, their cooldowns, the weapon swap,
// automatic use and enhanced attacks. It reads the hero's own data, so it serves opponents too.
class HeroSkillEntity : public Component {
public:
    using SkillList = std::vector<SkillData*>;

    DESCRIBE(HeroSkillEntity);
    FIELD(bool, _noSpeech) = false;

    Event<> CallBackSwap;
    Event<> CallBackSkillButtons;  // the buttons show an old list; only for heroes of our own team

    bool _isCreateDagger = false;  // the skill that leaves daggers on the field is equipped

    // In percent: the chances that running buff skills leave for the normal attacks.
    double _skill9Per = 0;
    double _skill12Per = 0;
    double _skill38Per = 0;
    double _skill40Per = 0;
    double _skill45Per = 0;
    double _bowSkill8Per = 0;
    double _bowSkill9Per = 0;
    double _bowSkill12Per = 0;
    bool _skillBuff11 = false;  // the hero is in a dash of that skill

    // Shown while the skills 20 and 21 run; their shots start here.
    FIELD(Ref<GameObject>, _goBowSkill8);
    FIELD(Ref<GameObject>, _goBowSkill9);

    bool IsInitialized() const { return _heroEntity != nullptr; }
    HeroEntity& GetHero() const { return *_heroEntity; }

    // The equipped skills.
    void RefreshEquipmentSkill();
    void RefreshEquip();                          // the enhanced attacks of the two weapons
    SkillData* GetSkillData(int skillIdx) const;  // null unless it is equipped
    const SkillList& GetSkillList(eWeaponType weapon) const;
    const SkillList& GetCurrentSkillList() const;

    // Cooldowns.
    bool IsAllCoolDown() const;
    void AddAllCoolTime(float seconds);
    void CoolTimeReset(SkillData* skill);  // its cooldown begins anew
    void AllSkillCoolReset();              // ends what lingers and makes every skill ready
    void MakeSkillsReady();

    // The weapon swap.
    static constexpr int OtherWeapon = -1;
    void SetWeapon(int weaponType = OtherWeapon);  // if its cooldown is over
    float GetSwapCoolMax() const;
    float GetSwapCoolPer() const;  // 0 to 1
    void ResetSwapCool() { _swapCool = 0; }
    void SetFullSwapCool();

    // Using a skill. With `isAvailable` nothing happens, and the answer is whether it would.
    bool UseSkill(SkillData* skill, bool isAvailable);
    void UseSkill(SkillData* skill);  // by its button
    void UpdateAutoSkill();
    void UseActiveSkill(int skillId = 0);  // counts the use
    void EndSkill(SkillData* skill = nullptr);
    void ResetProperty();

    // Events of the hero's clips.
    void DashAttack();
    void Skill3Fx1();
    void Skill3Fx2(bool isRuneSkill = false);

    // The hero calls one of the first two for every attack, and one of the others when its mana is
    // full.
    void OnDaggerAttack();
    void OnBowAttack();
    void OnDaggerEnhanceSkill();
    void OnBowEnhanceSkill();
    bool IsMaxMp(bool resetsIfFull = false);
    void ResetMp();
    const EnhanceSkillSpecData* GetEnhanceSkill(eWeaponType weapon) const;  // may be null

    // A bubble over the hero; it sends the one before it away.
    void SpeechSkill(std::string_view key, float seconds);
    void SpeechSkillCheck();

    void ApplyMastery82(float duration);  // a buff skill begins

    // Arena skills. The last two are what the next hit of their kind gains.
    void InitPvpSkill();
    void PvpSkill7(float duration);  // a buff skill begins
    void PvpSkill38();               // the hero has taken the bow
    void PvpSkill39();               // the hero has hit somebody who is stunned
    void PvpSkill40();               // the match begins
    double GetPvpSkill33Mul() const;
    double GetPvpSkill35Mul() const;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

    Routine SetUp();
    void ReadSwapCoolTime();
    void AddOwnedSkills();
    void SplitByWeapon();

    Routine WatchAllCooling();
    Routine UseSkillsByItself();
    void UpdateCool();
    void UpdateSwapCool();
    struct MasterySpeeds {
        double InBattle;
        double OfActives;
        double OfBuffs;
    };
    double GetCoolSpeedPer(const SkillData& skill, const MasterySpeeds& masteries) const;

    bool CanAct() const;
    void UseNormalAttack();
    void UseEnhanceAttack();
    void ApplyMastery83();
    void RollSkill42(int usedSkill);  // by a rune it may strike along with another skill
    void PvpSkill37();

    HeroEntity* _heroEntity = nullptr;
    Ref<game::SpeechSkill> _speechSkill;

    // Never shrinks, so that cooldowns outlast a change of the equipped skills.
    std::vector<std::unique_ptr<SkillData>> _allSkillList;
    SkillList _mySkillList;
    SkillList _daggerEquipmentSkillList;
    SkillList _bowEquipmentSkillList;

    const EnhanceSkillSpecData* _daggerEnhanceSkill = nullptr;
    const EnhanceSkillSpecData* _bowEnhanceSkill = nullptr;
    const CostumeLevelSpecData* _pvpSkill11 = nullptr;

    float _swapCoolTime = 8;
    float _swapCool = 0;

    std::uint32_t _normalAtkUseCount = 0;
    std::uint32_t _activeSkillUseCount = 0;
    std::uint32_t _enhanceAttackUseCount = 0;
};

}  // namespace game
