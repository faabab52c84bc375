/*
 * Turns the type of a guild dungeon into a number, by which both its den and its boss model are
 * chosen.
 */
#include "guild/dungeon/BossDens.h"

namespace game {

COMPONENT(BossDens);

int GetGuildBossNumber(eStageType dungeon) {
    if (dungeon == eStageType::GuildDungeonEnhance) return 3;
    return dungeon == eStageType::GuildDungeonActive ? 2 : 1;
}

void BossDens::Show(eStageType dungeon) {
    const int number = GetGuildBossNumber(dungeon);
    // Index 0 is den 1.
    for (int i = 0; i < std::ssize(_dens); ++i) _dens[i]->SetActive(i + 1 == number);
    _boss->ModelName = "BossGuild" + ToText(number);
}

}  // namespace game
