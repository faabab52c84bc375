#include "game/runs/Spawner.h"

#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "engine/base/Random.h"
#include "engine/dev/Checks.h"
#include "game/Map.h"

namespace game {

COMPONENT(Spawner);

void Spawner::OnCreate() {
    KxEventHandler::CallStageChange.Add(this, [this](eStageType) { _owed = _alive = 0; });
}

void Spawner::Order(int count, Summon summon) {
    _owed = count;
    _summon = std::move(summon);
    SummonOwed();
}

bool Spawner::IsFull() const { return std::ssize(KxEntity::GetEnemyList()) >= _maxMonsterCnt; }

Vector3 Spawner::PickPoint() const { return WithZ(Random::Pick(_tsMonsterPos)); }

void Spawner::SummonOwed() {
    for (int made = 0; made < _perStep && _owed > 0 && !IsFull(); ++made) {
        Enemy* enemy = _summon();
        if (!enemy) return;
        --_owed;
        ++_alive;
        enemy->CallBackDeath.Add(this, [this](Entity* dead) {
            --_alive;
            CallDeath(dead);
        });
    }
}

void Spawner::Stock(std::string_view name, int count) {
    std::vector<GameObject*> copies;
    while (std::ssize(copies) < count) {
        GameObject* copy = KxMonsterPool::instance->PopFromPool(name);
        if (!copy) break;
        copies.push_back(copy);
    }
    for (GameObject* copy : copies) KxMonsterPool::instance->PushToPool(name, *copy);
}

// A bomber's own blast is no kill, so a wave with one of them would never be cleared.
static void CheckSpawners(Checks::Faults& faults) {
    const std::vector<std::string> bombers = Templates::NamesWith("EnemyBomber");
    for (const std::string& name : Templates::NamesWith("Spawner")) {
        Map& map = TemplateName{name}.Create<Map>(nullptr, false);
        for (const TemplateName& enemy : map._enemyNames) {
            if (std::ranges::count(bombers, enemy.Name) > 0)
                faults.push_back(name + ": the bomber " + enemy.Name + " never counts as a kill");
        }
        map.GetGameObject().Destroy();
    }
}

static const bool areSpawnersChecked = Checks::Add(eCheck::Templates, &CheckSpawners);

}  // namespace game
