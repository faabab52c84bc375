/*
 * Keeps a camp of sleeping monsters filled. OnStart turns each child that is an enemy into a slot
 * with its pool name and place, and Adopt ties whoever fills a slot to it. A death empties the
 * slot, queues its index and starts the clock that OnUpdate runs. When the clock reaches
 * _summonCoolTime, SummonEnemy fills the queued slots from the pool.
 */
#include "battle/monsters/EnemySummonGroup.h"

#include <utility>

#include "battle/AtkColl.h"
#include "battle/monsters/Enemy.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "tables/modes/StageTables.h"

namespace game {

COMPONENT(EnemySummonGroup);

void EnemySummonGroup::OnStart() {
    if (Collider* area = GetGameObject().GetComponent<Collider>()) {
        // It watches for where the hero is hit: his body is off while he finds his own way.
        GetGameObject().Layer = AtkColl::LayerOf(eTeamType::Enemy);
        area->CallStay.Add(this, [this](Ref<Collider> visitor) {
            if (visitor->GetGameObject().Parent()->Name == "Hero") WakeUp();
        });
    }
    // The children are set up only once the stage's row exists, because SetStat reads it.
    const auto hasRow = [] { return KxSpecData::GetStageMonster() != nullptr; };
    WhenReady(hasRow, [this] {
        for (GameObject* child : GetGameObject().Children()) {
            Enemy* member = child->GetComponent<Enemy>();
            if (!member) continue;
            _slots.push_back({child->Name, child->WorldPosition(), {}});
            member->SetStat(*KxSpecData::GetStageMonster());
            member->Init();
            Adopt(*member, static_cast<int>(_slots.size()) - 1);
        }
    });
}

void EnemySummonGroup::Adopt(Enemy& member, int slot) {
    _slots[slot].Member = &member;
    member.SetSleep(true);
    // The callback keeps the slot's index and no reference, since _slots still grows while OnStart
    // adopts the children.
    member.CallBackDeath.Add(this, [this, slot](Entity*) {
        _slots[slot].Member = {};
        _deadMonsterIndex.push_back(slot);
        // Only a death in an idle group starts the clock. Later deaths join the same round, and a
        // stopped group merely collects the index.
        if (_summonCool == Idle) _summonCool = 0;
    });
    if (_isHitWakeUp) {
        member.CallBackBeHit.Add(this, [](Entity* hit, const HitInfo*) { hit->SetSleep(false); });
    }
}

void EnemySummonGroup::OnUpdate() {
    // Idle and Stopped are both negative, so neither counts. With a cool time of 7,
    // RestartSummon(2) sets the clock to 5 and the round comes 2 seconds later.
    if (_summonCool < 0) return;
    _summonCool += static_cast<float>(Time::Delta());
    if (_summonCool >= _summonCoolTime) SummonEnemy();
}

// A slot for which the pool has nobody waits for the next round.
void EnemySummonGroup::SummonEnemy() {
    const StageMonsterSpecData* row = KxSpecData::GetStageMonster();
    // The list is emptied before the loop, so that a slot can be queued again inside it without
    // disturbing the iteration.
    for (const int index : std::exchange(_deadMonsterIndex, {})) {
        const Slot& slot = _slots[index];
        if (Enemy* member =
                row ? Enemy::Spawn(slot.Name, *row, slot.Position, &GetGameObject()) : nullptr) {
            Adopt(*member, index);
        } else {
            _deadMonsterIndex.push_back(index);
        }
    }
    _summonCool = _deadMonsterIndex.empty() ? Idle : 0;
}

void EnemySummonGroup::WakeUp() {
    for (const Slot& slot : _slots) {
        if (slot.Member) slot.Member->SetSleep(false);
    }
}

}  // namespace game
