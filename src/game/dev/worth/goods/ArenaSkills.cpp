#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Random.h"
#include "engine/dev/Script.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "game/KxGame.h"
#include "game/dev/worth/Blows.h"
#include "game/dev/worth/Purchase.h"
#include "modes/heroarena/PvpHero.h"
#include "playerdata/KxUserData.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

// Both soon stand close, so blows do not tell.
float ReachOf(const HeroEntity& hero) {
    return hero.GetGameObject().GetComponentInChildren<AtkColl>()->GetCollSize();
}

// A whole match, which who deals more damage wins.
Yields FightMatch(int seed) {
    constexpr double MostSeconds = 90;
    Random::SetSeed(seed);
    KxGame::ins->SetStageType(eStageType::Pvp);
    Blows blows;
    BigInt suffered = 1;
    double frames = 0, paces = 0, daggerReach = 0;
    const double end = Time::RealNow() + MostSeconds;
    while (Time::RealNow() < end) {
        Script::RunFrame();
        if (gameState.StageType != eStageType::Pvp) continue;
        suffered = std::max(suffered, gameState.PvpDmg2);
        Entity* opponent = KxEntity::GetHero()->GetTarget();
        if (!opponent) continue;
        blows.Follow(*opponent);
        ++frames;
        paces += opponent->GetMoveSpeed();
        const HeroEntity& hero = *KxEntity::GetHeroEntity();
        if (hero.GetWeaponType() == eWeaponType::dagger) daggerReach = ReachOf(hero);
    }
    Yields yields = blows.Tell();
    yields["weakness of the opponent"] = 1 / suffered.ToDouble();
    yields["slowness of the opponent"] = frames / std::max(paces, 1.0);
    yields["reach of the dagger"] = daggerReach;
    return yields;
}

// He meets himself, as he is without arena skills.
void ChallengeOwnCopy() {
    PvpSkillPresetData& skills = KxUserData::Mine().GetPvpSkillPresetData();
    skills._equipList.clear();
    skills.RefreshSpecialStats();
    PvpHero::Get().SetTarget(PvpHero::MakeOwnCopy());
}

std::vector<Purchase> ListArenaSkills() {
    std::vector<Purchase> skills;
    const bool isOpen = !Utils::IsContentLock(eButtonUnlockType::btn_pvp);
    for (const CostumeSpecData& row : KxSpecData::GetCostumeList()) {
        if (row.special_stat_type == 0) continue;
        CostumeUserData& mine = *KxUserData::Mine().Costume().GetCostumeUserData(row.costume_id);
        const int level = std::max(mine._level, 1);
        const auto equip = [&mine, level, id = row.costume_id] {
            mine._isHave = true;
            mine._level = level;
            KxUserData::Mine().GetPvpSkillPresetData().Equip(id);
        };
        skills.push_back(
            {.Name = ToText(row.special_stat_type),
             .Said = Promise::OfTexts(
                 "",
                 KxSpecData::GetCostumeLevelInfo(row.costume_id, level)->GetSkillOptionToString()),
             .Give = equip,
             .Prepare = &ChallengeOwnCopy,
             .Start = "arena",
             .Level = mine._isHave,
             .IsOnSale = isOpen && mine._isHave,
             .IsOneBlow = true,
             .Show = &FightMatch});
    }
    return skills;
}

const bool areSkillsTaught = Purchases::Add("arena-skill", &ListArenaSkills);

}  // namespace
}  // namespace game
