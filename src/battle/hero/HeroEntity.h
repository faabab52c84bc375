#pragma once

#include <array>
#include <optional>

#include "battle/paths/WendixAgent.h"
#include "stats/HeroStats.h"
#include "stats/HeroView.h"

namespace engine {
class Joystick;
}

namespace game {

class HeroSkillEntity;
class MpBar;
class PetEntity;

// A hero on the field: the player's own, or a copy that fights with an opponent's record. A copy
// gets its team and its record before it is first shown, and the record must outlive it.
class HeroEntity : public WendixAgent, public HeroView::Source {
public:
    DESCRIBE(HeroEntity, WendixAgent);
    FIELD(bool, _isRealHero) = false;
    FIELD(Ref<MpBar>, _mpBar);
    FIELD(Ref<GameObject>, _tsAttackPos);  // where arrows start

    HeroStats _heroStats;
    bool _isActiveSkillFree = false;  // every active skill is ready again after a second

    void Init() override;
    void EntityUpdate() override;
    void UpdateMove() override;
    void SetAnimation(eState state, bool isForce = false) override;
    bool BeHit(const HitInfo& hit) override;
    void OnAtkCollTriggerEnter(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }
    void OnAtkCollTriggerExit(Entity*) override { _atkCollTarget = GetTargetAtkColl(); }

    HeroSkillEntity* GetSkillEntity() const;
    Vector3 GetInputDirection() const;  // of length 1, or zero
    Vector3 GetAttackPos() const { return _tsAttackPos->WorldPosition(); }

    const Stat& GetStats() const override { return _heroStats.GetStat(); }
    const Stat& GetBaseStats() const { return _heroStats.GetBaseStat(); }
    const Stat& GetBuffStats() const override { return _heroStats.GetBuffStats(); }
    void SetAddValueByKey(std::string_view key, double value) override;
    double GetMasteryValue(int masteryId) const;  // 0 unless it is learnt
    const WingLevelSpecData* GetWingLevelSpecData(int optionType) const override;

    // Weapons and mana.
    static constexpr int OtherWeapon = -1;
    eWeaponType GetWeaponType() const override { return _weaponType; }
    void SetWeapon(int weaponType, bool sendCallBack);
    void RefreshWeapon() override;
    void RefreshWing() override;
    void RefreshMaxMp();
    void AddMp(int count);

    // The pets of a preset (-1: the present one), in the pet arena those of a deck.
    using Pets = std::array<Ref<PetEntity>, 6>;
    void RefreshPet(bool isResetPos = false, int presetIdx = -1) override;
    void SetHidePet(bool isHide);
    const Pets& GetPets() const { return _pets; }  // by slot; none where it is empty

    // Attacks. The clip of the weapon calls `Attack`.
    void Attack() override { NormalAttack(true); }
    void NormalAttack(bool isEventSend);
    HitInfo GetHitInfo(int idx, eWeaponType weapon, eAttackType attack, double damagePer = -1,
                       SkillData* skill = nullptr) override;
    void SetBowDirection(const Entity* target) { SetBowDirection(target->GetCenterPos()); }
    void SetBowDirection(Vector3 point);

    // What buff skills make of the normal attacks, with the hit to deal; none switches it off.
    void SetSplashAttack(std::optional<HitInfo> hit) { _splashHitInfo = std::move(hit); }
    void SetEnhanceArrow(std::optional<HitInfo> hit, double percentOfShots = 0);
    void SetActiveShadow(std::optional<HitInfo> hit, eWeaponType forceWeapon = NoWeapon);
    void SetFxSkill10(bool isShown) { _goFx10->SetActive(isShown); }
    void SetFxSkill11(bool isShown) { _goFx11->SetActive(isShown); }
    void SetBowFxSkill10(bool isShown) { _goBowFx10->SetActive(isShown); }  // arrows pierce

    bool IsResurrection() override;
    void Resurrection(float hpRate);  // 1 is full

    // What costumes give in dungeons: at the start, and for the last seconds.
    void StartDungeonEnterBuff();
    void ApplyNormalDungeonRamainTimeBuff(float remainTime);

    // Kills within a window of time. The count of a window that ran out goes on in the next.
    void AddNormalMonsterKillCnt(int killCnt, float limitSec);
    int GetNormalMonsterKillCnt() const { return _killWindowSec > 0 ? _killCount : 0; }
    void ResetNormalMonsterKillCnt();

    const CostumeLevelSpecData* FindPvpSkill(int type) const;  // null unless it is equipped
    void PvpSkill13Check();                                    // an arena match begins

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void LoadStats();
    PetEntity& MakePet(std::size_t slot);
    void DestroyPets();

    void UpdateTarget();
    eState ChooseAction();
    bool CanShootAt(const Entity& target);
    bool HasJustAppeared(const Entity& target) const;
    void MoveByHand(Vector3 direction);
    void MoveWings();

    void UseEnhanceAttack();
    void AttackWithDagger();
    void AttackSlash(Entity& target, bool isShadow);
    bool RollSplash() const;
    void Splash(const Entity& target, const HitInfo& hit, float scale);
    void AttackArrow(const Entity& target);
    void CreateArrows(const Entity& target);
    int RollManaGain() const;
    void AddDaggerSummon(HitInfo& hit) const;

    double GetMasteryBuffInterval() const;
    void GrowWithBattle();

    void ReadArenaSkills();
    void PvpSkill8();
    void PvpSkill9();

    FIELD(Ref<GameObject>, _goHeadArrow);
    FIELD(Ref<Figure>, _wings);
    FIELD(Ref<Figure>, _shadowClone);
    FIELD(Ref<GameObject>, _goFx10);
    FIELD(Ref<GameObject>, _goFx11);
    FIELD(Ref<GameObject>, _goBowFx10);
    Ref<Joystick> _moveJoystick;
    Ref<HeroSkillEntity> _skillEntity;
    bool _areStatsLoaded = false;

    Pets _goPets;  // made when a slot is first used, and kept when it is emptied
    Pets _pets;
    bool _isVisiblePet = false;

    eWeaponType _weaponType = eWeaponType::dagger;
    Ref<Entity> _atkTarget;
    bool _isTargetNew = false;  // since this step
    bool _isTouchJoystick = false;
    bool _wallStateArrow = false;  // the target stands close behind a wall

    std::optional<HitInfo> _shadowHitInfo;
    std::optional<HitInfo> _splashHitInfo;
    std::optional<HitInfo> _enhanceArrowHitInfo;
    double _enhanceArrowPer = 0;

    int _remainResurrectionCount = 0;
    int _killCount = 0;
    float _killWindowSec = 0;
    double _battleDuration = 0;
    double _nextMasteryBattleBuffSec = 0;

    const CostumeLevelSpecData* _pvpSkill8 = nullptr;
    const CostumeLevelSpecData* _pvpSkill9 = nullptr;
    const CostumeLevelSpecData* _pvpSkill10 = nullptr;
    float _pvpSkill8Cool = 0;
};

}  // namespace game
