/*
 * Sets up the ring, builds the opponent and clears both away. OpenMap() readies our hero,
 * StartStage() halts everyone and creates the copy, Begin() lets both go and StopPvp() halts them
 * again. Begin() and StopPvp() use GetTarget() without a test, so they need an opponent to have
 * been created.
 */
#include "modes/heroarena/match/MapPvp.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "game/KxGame.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/match/Duel.h"
#include "skills/HeroSkillEntity.h"

namespace game {

COMPONENT(MapPvp);

void MapPvp::OpenMap() {
    Map::OpenMap();
    HeroEntity& hero = *KxEntity::GetHeroEntity();
    KxEntity::ins->PopEntity(&hero);
    KxEntity::ins->PushPvpList(&hero);
    hero.GetSkillEntity()->ResetSwapCool();
    hero.GetSkillEntity()->InitPvpSkill();
    hero.SetDirection(1);
}

void MapPvp::StartStage() {
    KxEntity::GetHeroEntity()->GetSkillEntity()->ResetSwapCool();
    KxGame::SetEntityAllStop(true);
    if (const auto& record = PvpHero::Get().Target) Guard([&] { CreateTarget(record); });
}

void MapPvp::CreateTarget(std::shared_ptr<UserDataEntity> record) {
    _record = std::move(record);
    HeroEntity& copy = _temp.Create<HeroEntity>(nullptr, false);
    _pvpEntity1 = &copy;
    copy._isRealHero = false;
    copy.SetTeamType(eTeamType::Pvp1);
    // The copy gets a bare pointer, so _record keeps the data alive. It is set before he is
    // activated and his skills are prepared.
    copy.SetUserData(_record.get());
    copy.GetGameObject().SetActive(true);
    copy.GetSkillEntity()->InitPvpSkill();
    copy.SetPosition(_tsBossPos->WorldPosition());
    copy.SetDirection(-1);
    copy.SetHidePet(false);
    // Comes last, because FaceOff() measures from where both heroes stand.
    _duel->FaceOff(*KxEntity::GetHeroEntity(), copy);
}

void MapPvp::Begin() {
    KxGame::SetEntityAllStop(false);
    _duel->Begin();
    HeroEntity* const both[] = {GetTarget(), KxEntity::GetHeroEntity()};
    // Two loops, so that the first check is done for both heroes before the next step begins for
    // either.
    for (HeroEntity* hero : both) hero->PvpSkill13Check();
    for (HeroEntity* hero : both) hero->GetSkillEntity()->PvpSkill40();
    KxEventHandler::CallPVPStart();
}

void MapPvp::StopPvp() {
    KxGame::SetEntityAllStop(true);
    for (HeroEntity* hero : {KxEntity::GetHeroEntity(), GetTarget()}) {
        hero->GetSkillEntity()->AllSkillCoolReset();
        hero->SetAnimation(eState::Idle, true);
    }
}

// What he has summoned or cast must not last into the next mode.
void MapPvp::Stop() {
    if (_pvpEntity1) _pvpEntity1->GetSkillEntity()->AllSkillCoolReset();
}

void MapPvp::CloseMap() {
    Map::CloseMap();
    KxEntity::ins->PvpListClear();
    _duel->End();
    if (!_pvpEntity1) return;
    // The reference is cleared first, so GetTarget() gives null from here on. Pooled objects below
    // him go back before Destroy(), which would otherwise take them along. The duel has ended by
    // then and no longer moves him.
    GameObject& copy = std::exchange(_pvpEntity1, {})->GetGameObject();
    Pooled::ReturnAllBelow(copy);
    copy.Destroy();
}

}  // namespace game
