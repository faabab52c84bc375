#pragma once

#include <array>
#include <optional>
#include <string>

#include "battle/paths/WendixAgent.h"
#include "battle/pets/PetEntityStats.h"
#include "battle/pets/PetHitInfo.h"
#include "playerdata/pets/PetUserData.h"

namespace game {

class BasePetSkillModule;
class MpBar;
class PetAnimator;
class PetMatch;

using PetTeam = std::array<Ref<PetEntity>, 6>;  // by slot, with gaps

// An equipped pet. It follows its hero and keeps out of his fights; in a `PetMatch` it fights.
class PetEntity : public WendixAgent {
public:
    DESCRIBE(PetEntity, WendixAgent);
    static constexpr std::string_view IDLE = "idle", WALK = "walk", SKILL1 = "skill",
                                      HAPPY = "happy", DEATH = "death";

    static PetEntity& Create();  // hidden. Give it its team, then `Init` and `SetData`

    Ref<Entity> Master;
    PetEntityStats Stats;
    FIELD(float, FollowDistance) = 3;    // it stays while its place is no farther than this
    Event<int, BigInt> CallDamageDealt;  // with its id; `EndPvp` drops the handlers

    void Init() override;
    void SetOffset(Vector3 offset);
    void SetData(const UserDataEntity& owner, const PetSpecData& row);
    void SetPosition(Vector3 position);  // also forgets its path
    void PositionReset() override;
    void ClearPath() override;
    void PlayPetIdle();
    void SetSpriteFlipX(bool isFlipped) { SetDirection(isFlipped ? -1 : 1); }

    int GetPetId() const;
    const std::string& GetKey() const;
    const PetSpecData& GetSpec() const { return *_spec; }
    const PetInfo& GetPetUserData() const { return _petUserInfo; }
    const UserDataEntity* GetOwner() const;  // null when his record is gone
    bool IsLeader() const;
    BigInt GetMaxHp() const override { return std::max(Stats.Hp, BigInt(1)); }
    PetAnimator& GetAnimator() const;
    MpBar& GetMpBar() const;

    void EntityUpdate() override;
    void UpdateMove() override;
    using WendixAgent::UpdateTargetLook;
    void UpdateTargetLook(const Entity* target = nullptr) override;
    void SetAnimation(eState state, bool) override { _state = state; }

    // The fight. It looks for targets in the match that it listens to, and waits without one.
    void InitPvp();
    void ShowStatBar();
    void HideStatBar() { SetHideHpBar(true); }
    void SetListener(const PetMatch& match);
    void ClearListener() { _match = {}; }
    PetEntity* GetSearchNearTarget(bool isLeftTeam) const;  // other than itself
    void EndPvp();

    using WendixAgent::BeHit;
    void BeHit(const PetHitInfo& hit, const PetSteps& steps);
    void BeHeal(const PetHitInfo& hit, const PetSteps& steps);  // also beyond its full hp
    void AddBuffPet(const PetInfo& caster, ePetBuff type, double value, float duration,
                    int maxCount);

private:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

    void ReadInventory();
    void SetSize(float size);
    void SetFighting(bool isFighting);
    void UpdateTargetMaster();
    void PlanPathTo(Vector3 goal);

    void UpdateTargetPvpPet1vs1();
    bool TrySkill();
    void BeginSkill();
    void BeginAttack(const PetEntity& target);
    void DestroyModules();
    void OnUpdateBuffStats();

    Routine BeHitAsync(PetHitInfo hit, PetSteps steps);
    Routine BeHealAsync(PetHitInfo hit, PetSteps steps);
    void ShowHitText(const PetHitInfo& hit, const BigInt& amount) const;
    void ShowSide(bool isInMatch);
    void Blush(Color color);
    void Fall(const PetEntity* attacker);
    void ResetLooks();

    FIELD(float, _moveSpeed) = 5;
    FIELD(float, _pvpMoveSpeed) = 2;
    FIELD(float, _size) = 1;  // of its figure
    FIELD(float, _pvpSize) = 1;
    FIELD(Ref<MpBar>, _mpbar);
    FIELD(Ref<PetAnimator>, _animator);

    Ref<UserDataEntity> _masterUserData;
    const PetSpecData* _spec = nullptr;
    PetInfo _petUserInfo;  // a copy: a record may be loaded anew under it
    Vector3 _offset;
    bool isMoving = false;
    std::pair<const Tarvil_TileData*, const Tarvil_TileData*> _plannedTiles;

    Ref<PetMatch> _match;
    Ref<PetEntity> _struck;  // by the attack under way
    std::optional<PetBuff> _buff;
    Ref<BasePetSkillModule> _normalAttackModule;
    Ref<BasePetSkillModule> _skill1Module;
};

}  // namespace game
