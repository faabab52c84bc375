#include "game/dev/StrikingPower.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "stats/HeroPower.h"

namespace game {

double GetStrikingPower() {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) return 0;
    Stat stats = hero->GetBaseStats();
    stats.hp = 0;
    stats.add_armor_hp = 0;
    return Utils::GetHeroPower(stats).ToDouble();
}

}  // namespace game
