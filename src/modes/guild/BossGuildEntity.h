#pragma once

#include "battle/monsters/BossEntity.h"

namespace game {

struct DungeonRewardSpecData;

// A boss of the guild dungeon. It walks and strikes like any monster, and now and then plays a
// pattern instead, which the events of its clips lead on. Nothing makes it sleep or stuns it, and
// it takes more of the kind of hit that its level names.
class BossGuildEntity : public BossEntity {
public:
    DESCRIBE(BossGuildEntity, BossEntity);

    void SetLevel(const DungeonRewardSpecData& level);  // after it was spawned with the level's row

    void EntityUpdate() override;
    bool BeHit(const HitInfo& hit) override;
    void Death(bool isForce) override;
    void AttackEnd() override { SetAnimation(eState::Idle, true); }

    HitInfo GetPatternHit(int idx = HitInfo::NormalAttackIdx);

protected:
    void OnCreate() override;
    Routine Enter() override;

    // One physics step; true while a pattern keeps it from walking and striking.
    virtual bool UpdatePattern(float seconds) = 0;
    virtual void BossGuildPattern(int /*step*/) {}
    virtual void BossGuildPatternEnd(int /*step*/) {}

    void Play(std::string_view state);
    void KeepPlace(bool keeps);  // however crowded it is: for who must be seen where he is
    // A place on the field that lies off this one by the same chance to the side and up.
    Vector3 PlaceNear(Vector3 centre, float range) const;

private:
    bool IsWeakTo(const HitInfo& hit) const;

    const DungeonRewardSpecData* _dungeonRewardSpecData = nullptr;
};

}  // namespace game
