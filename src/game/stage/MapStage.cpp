#include "game/stage/MapStage.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/monsters/EnemySummonGroup.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"

namespace game {

COMPONENT(MapStage);

void MapStage::OnCreate() {
    for (EnemySummonGroup* group : GetGameObject().GetComponentsInChildren<EnemySummonGroup>()) {
        _enemyGroupList.push_back(group);
    }
    for (const GameObject* child : GetGameObject().Children()) {
        if (child->Name == "SummonPos") _tsSummonPos.push_back(child->WorldPosition());
    }
}

void MapStage::OnEnable() {
    KxEventHandler::CallStopEnemySummon.Add(this, &MapStage::StopSummon, eSpan::Enabled);
    KxEventHandler::CallRestartEnemySummon.Add(this, &MapStage::RestartSummon, eSpan::Enabled);
}

void MapStage::StopSummon(bool) {
    for (const Ref<EnemySummonGroup>& group : _enemyGroupList) group->StopSummon();
}

void MapStage::RestartSummon(float delay) {
    for (const Ref<EnemySummonGroup>& group : _enemyGroupList) group->RestartSummon(delay);
}

Vector3 MapStage::GetRandomSummonPos() const { return Random::Pick(_tsSummonPos); }

Vector3 MapStage::GetBossPos(Vector3 hero) const {
    const auto nearest = std::ranges::min_element(
        _tsSummonPos, {}, [&](Vector3 place) { return Distance(Flat(place), Flat(hero)); });
    return nearest == _tsSummonPos.end() ? Vector3() : *nearest;
}

static void ShowCamps() {
    Ref<Map>& map = KxGame::ins->_curMap;
    map->Stop();
    map->CloseMap();
    KxEntity::ins->EnemyAllKill();
    map = &TemplateName{"MapStage"}.Create<Map>();
    map->OpenMap();
    KxEntity::GetHero()->SetPosition(map->GetHeroPos());
    Camera::ins->Background = map->_camColor;
}

static const bool areCampsShown = Showcase::Add("MapStage", &ShowCamps);

}  // namespace game
