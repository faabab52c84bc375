#pragma once

#include <map>
#include <vector>

#include "stats/SkillStatData.h"
#include "stats/StatSource.h"

namespace game {

class Enemy;
struct HitInfo;

// What the equipped passive skills give, and the sets of ss runes of all equipped skills.
class SkillStats : public StatSource {
public:
    const SkillStatData* GetSkillStatData(int skillRno) const;
    const SkillRuneSetData* GetSSRuneSet(int skillRno) const;

private:
    void FollowCombat() override;
    StatReads Reads() const override {
        return {.Totals = {eStat::add_passive_skill_ss_set_effect_per}};
    }
    void Compute() override;
    void OnRefreshed() override;

    void AddPassive(const SkillSpecData& spec);
    void NoteRuneSet(int skillRno);
    void CallBackSwap(Entity* owner);
    void CallHitEnemy(Entity* owner, const HitInfo* hit, Entity* target);
    void CallBackEnemyKill(Enemy* enemy, bool force);

    std::map<int, SkillStatData> _records;  // of all that were ever equipped; actors point to them
    std::vector<const SkillStatData*> _equipped;
    std::vector<SkillRuneSetData> _ssRuneSetList;
};

}  // namespace game
