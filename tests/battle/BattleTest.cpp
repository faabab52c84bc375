/*
 * Sets up the field for battle tests and the puppets that act on it. The constructor loads the
 * templates and sets the stage mode before it creates the field; Add then puts puppets in, and
 * Step moves them on by whole physics steps.
 */
#include "battle/BattleTest.h"

#include "core/enums/StageType.h"
#include "core/pools/KxPool.h"

namespace game {

COMPONENT(Puppet);

void Puppet::EntityUpdate() {
    // The base goes first, so the hook sees the puppet as this update leaves it.
    Entity::EntityUpdate();
    if (OnStep) OnStep();
}

void Puppet::Attack() {
    if (OnAttack) OnAttack();
}

// Puppets have no girth, so that they stay where they are put.
BattleTest::BattleTest() {
    Templates::Load("BattleTest.ui", R"(
actor #Puppet model=EnemyDewSlime radius=0 center=0,0 hitRadius=0.1 reach=2 Puppet
  + Pooled pool=monsters
object #PuppetField KxEventHandler KxObjectPool KxMonsterPool KxEntity KxBuff
)");
    gameState.StageType = eStageType::Stage;
    Templates::Create("PuppetField");
}

Puppet& BattleTest::Add(eTeamType team, Vector2 place, eUnitType unit) {
    // Created inactive, so that team, kind, hp and place are set before it wakes. Init comes last
    // because it fills the hp from the stats.
    GameObject& object = Templates::Create("Puppet", nullptr, false);
    Puppet& puppet = *object.GetComponent<Puppet>();
    puppet.SetTeamType(team);
    puppet.Become(unit);
    puppet.Stats.hp = 1000;
    object.Position = WithZ(place);
    object.SetActive(true);
    puppet.Init();
    return puppet;
}

HitInfo BattleTest::Blow(const Entity& attacker, int damage) {
    HitInfo hit;
    hit._entity = &attacker;
    hit._damage = damage;
    return hit;
}

void BattleTest::Step(int count) {
    for (int step = 0; step < count; ++step) Scene::RunFrame(Time::FixedDelta);
}

int BattleTest::CountShown(std::string_view name) {
    // Copies that are switched off do not count, nor do objects without a Pooled component.
    return std::ranges::count_if(
        Scene::Root().GetComponentsInChildren<Pooled>(), [=](const Pooled* copy) {
            return copy->GetGameObject().Name == name && copy->GetGameObject().IsActive();
        });
}

}  // namespace game
