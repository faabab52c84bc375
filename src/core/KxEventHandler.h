#pragma once

#include "Prelude.h"
#include "core/enums/GearEnums.h"
#include "core/enums/StageType.h"
#include "engine/object/Manager.h"

namespace game {

class Enemy;
class Entity;
class SkillData;
struct HitInfo;
struct Stat;

// The global events, by which the parts of the game tell each other what has changed. Those made
// with `_sceneEvents` lose all handlers when the game scene ends; the others keep theirs.
class KxEventHandler : public Manager<KxEventHandler> {
    static inline std::vector<EventBase*> _sceneEvents;

public:
    DESCRIBE(KxEventHandler);

    // Stage and battle.
    static inline Event<Entity*> CallHeroDeath{_sceneEvents};
    // (enemy, force)
    static inline Event<Enemy*, bool> CallEnemyDeath{_sceneEvents};
    static inline Event<bool> CallStopEnemySummon{_sceneEvents};  // the value says nothing
    // (summonDelay)
    static inline Event<float> CallRestartEnemySummon{_sceneEvents};
    static inline Event<eStageType> CallStageChange{_sceneEvents};
    static inline Event<> CallStageClear;
    static inline Event<> CallPVPStart;
    // (remainingTime)
    static inline Event<float> CallPVPStatsUpdate;
    // (target, key, value)
    static inline Event<Entity*, std::string_view, double> CallBuffStatsRefresh{_sceneEvents};
    static inline Event<const Stat*> CallRefreshHeroStatsUI{_sceneEvents};
    // (target, id, statKey, statValue, duration, maxCnt, the hit of damage over time or null)
    static inline Event<Entity*, std::string_view, std::string_view, double, float, int,
                        const HitInfo*>
        CallAddBuffNesting{_sceneEvents};
    // (target, id)
    static inline Event<Entity*, std::string_view> CallRemoveBuffNesting{_sceneEvents};
    // (owner)
    static inline Event<Entity*> CallWeaponSwap{_sceneEvents};
    // (owner, skillData)
    static inline Event<Entity*, SkillData*> CallUseSkill{_sceneEvents};
    // (owner, hitInfo, target)
    static inline Event<Entity*, const HitInfo*, Entity*> CallHitEnemy{_sceneEvents};
    // (owner, hitInfo, target)
    static inline Event<Entity*, const HitInfo*, Entity*> CallKillActiveSkill{_sceneEvents};
    // (owner, target, weaponType)
    static inline Event<Entity*, Entity*, eWeaponType> CallHeroAttack{_sceneEvents};
    // (owner, target, weaponType)
    static inline Event<Entity*, Entity*, eWeaponType> CallHeroEnhanceAttack{_sceneEvents};
    // (owner, hitInfo, target)
    static inline Event<Entity*, HitInfo*, Entity*> CallHeroCriticalHit{_sceneEvents};
    static inline Event<> RefreshPvpPetTopHpUI{_sceneEvents};
    static inline Event<> CallKillAllSkill;

    // One for each source of hero stats, which then raises CallHeroTotalStatsRefresh.
    static inline Event<> CallCardStatsRefresh{_sceneEvents};
    // (isCallAnotherRefreshFun)
    static inline Event<bool> CallEquipStatsRefresh{_sceneEvents};
    static inline Event<> CallAwakeningStatsRefresh{_sceneEvents};
    static inline Event<> CallTrainingStatsRefresh{_sceneEvents};
    static inline Event<> CallCollectionStatsRefresh{_sceneEvents};
    static inline Event<> CallMasteryStatsRefresh{_sceneEvents};
    static inline Event<> CallSkillStatsRefresh{_sceneEvents};
    static inline Event<> CallCloverStatsRefresh{_sceneEvents};
    // (isCallAnotherRefreshFun)
    static inline Event<bool> CallWingStatsRefresh{_sceneEvents};
    static inline Event<> CallAltarStatsRefresh{_sceneEvents};
    static inline Event<> CallCostumeStatsRefresh;
    static inline Event<> CallRuneBuffStatsRefresh;
    static inline Event<> CallPetBuffStatsRefresh{_sceneEvents};
    static inline Event<> CallPVPStatsRefresh;
    static inline Event<> CallTitleStatsRefresh;
    static inline Event<> CallEventBuffStatsRefresh;
    static inline Event<> CallDungeonTranscendStatsRefresh;
    static inline Event<> CallHeroTotalStatsRefresh{_sceneEvents};
    static inline Event<> CallChangePreset{_sceneEvents};
    static inline Event<> CallEquipSkillRefresh{_sceneEvents};

    // A currency or counter has changed.
    static inline Event<> CallCloverRefresh{_sceneEvents};
    static inline Event<> CallDungeonTicketRefresh{_sceneEvents};
    static inline Event<> CallGemCntRefresh{_sceneEvents};
    static inline Event<> CallGoldCntRefresh{_sceneEvents};
    static inline Event<> CallVipLevelRefresh{_sceneEvents};
    static inline Event<> CallHeroLevelUp{_sceneEvents};
    static inline Event<> CallDiceCntRefresh{_sceneEvents};
    static inline Event<> CallCrystalCntRefresh{_sceneEvents};
    static inline Event<> CallEquipStoneRefresh{_sceneEvents};
    static inline Event<> CallMasteryPointRefresh{_sceneEvents};
    // (nick)
    static inline Event<std::string> CallNickNameRefresh{_sceneEvents};
    static inline Event<> CallEventDrawCurrencyRefresh{_sceneEvents};
    static inline Event<> CallEventExchangeCurrencyRefresh{_sceneEvents};
    static inline Event<> CallPvpExchangeCurrencyRefresh{_sceneEvents};
    static inline Event<> CallGuildCurrencyRefresh;
    static inline Event<> CallEssenceDiceCurrencyRefresh{_sceneEvents};
    static inline Event<> CallEssencePieceCurrencyRefresh{_sceneEvents};
    static inline Event<> CallSummonTicketCntRefresh;
    static inline Event<> CallCostumeLevelUpMatRefresh;
    static inline Event<> CallRefreshTranscendCurrency;

    // A screen is out of date.
    static inline Event<> CallEquipRefresh{_sceneEvents};
    static inline Event<> CallNotiRefresh{_sceneEvents};
    static inline Event<> CallMissionGuid{_sceneEvents};
    static inline Event<> CallQuestRefresh{_sceneEvents};
    static inline Event<> CallAddCard{_sceneEvents};
    static inline Event<> CallPopupCardRefresh{_sceneEvents};
    static inline Event<> CallProfileUiRefresh{_sceneEvents};
    static inline Event<> CallProfileIconRefresh{_sceneEvents};
    static inline Event<> CallMissionUiRefresh{_sceneEvents};
    static inline Event<> CallRefreshHotTimeEvent{_sceneEvents};
    static inline Event<> CallRefreshTitleList;
    static inline Event<> CallRefreshPetAdventureUI;
    static inline Event<> CallChangeEvent;
    static inline Event<> CallMissionClear{_sceneEvents};
    static inline Event<> CallGuildUIRefresh;
    static inline Event<> CallGuildChangePreset;
    static inline Event<> CallRefreshTitleCondition;

    // Clock and resets.
    static inline Event<> CallDayPass{_sceneEvents};
    static inline Event<> CallDay5HourPass;
    static inline Event<> CallWeekPass{_sceneEvents};
    static inline Event<> CallWeek5HourdPass;
    static inline Event<> CallOneSecend;
    static inline Event<> CallOneHour{_sceneEvents};

    static void ClearEvent();

private:
    void OnPublished() override;
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace game
