#include "game/Map.h"

#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "tables/modes/StageTables.h"

namespace game {

COMPONENT(Map);

void Map::OnCreate() { KxEventHandler::CallStageChange.Add(this, &Map::CallBackStageChange); }

std::string Map::NameOf(eStageType type) {
    const StageSpecData* stage = KxSpecData::GetStage();
    const std::string region =
        type == eStageType::Stage ? "_" + ToText(stage ? stage->bg_idx : 0) : "";
    return "Map" + std::string(ToName(type)) + region;
}

Vector3 Map::GetHeroPos() const { return _tsHeroPos->WorldPosition(); }

const std::string& Map::GetEnemyName() const { return Random::Pick(_enemyNames).Name; }

const std::string& Map::GetEnemyName(int chapter) const {
    if (std::ssize(_enemyNames) < chapter) return GetEnemyName();
    return _enemyNames[Random::Range(0, chapter)].Name;
}

const std::string& Map::GetBossName() const { return Random::Pick(_bossNames).Name; }

void Map::OpenMap() { GetGameObject().SetActive(true); }

void Map::CloseMap() { GetGameObject().SetActive(false); }

}  // namespace game
