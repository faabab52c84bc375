#include "game/Map.h"

#include "core/KxEventHandler.h"
#include "engine/base/Random.h"

namespace game {

COMPONENT(Map);

void Map::OnCreate() { KxEventHandler::CallStageChange.Add(this, &Map::CallBackStageChange); }

Vector3 Map::GetHeroPos() const { return _tsHeroPos->WorldPosition(); }

const std::string& Map::GetEnemyName() const { return Random::Pick(_enemyNames); }

const std::string& Map::GetEnemyName(int chapter) const {
    if (std::ssize(_enemyNames) < chapter) return GetEnemyName();
    return _enemyNames[Random::Range(0, chapter)];
}

const std::string& Map::GetBossName() const { return Random::Pick(_bossNames); }

void Map::OpenMap() { GetGameObject().SetActive(true); }

void Map::CloseMap() { GetGameObject().SetActive(false); }

}  // namespace game
