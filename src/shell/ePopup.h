#pragma once

#include "engine/data/Enum.h"

namespace game {

// A member has the name of its template.
ENUM(ePopup, PopupSummon, PopupSummonReward, PopupEquipment, PopupEquipmentLevelUp,
     PopupEquipmentMerge, PopupDiceOption, PopupSkill, PopupSkillEquip, PopupTraining, PopupReward,
     PopupAwakening, PopupLevelUp, PopupCard, PopupCardEquip, PopupCardMerge,
     PopupCardSynergyChange, PopupSummonPer, PopupEquipCollection, PopupSkillCollection,
     PopupCardCollection, PopupSkillRune, PopupEnhanceSkillChange, PopupQuest, PopupClover,
     PopupDungeon, PopupNotice, PopupPost, None, PopupVip, PopupCollect, PopupOfflineReward,
     PopupOfflineBonus, PopupStageRewards, PopupSettings, PopupContact, PopupPass, PopupShop,
     PopupStageInfo, PopupSkillRunePer, PopupDicePer, PopupVipPackage, PopupReview, PopupFail,
     PopupStatInfo, PopupSpin, PopupLoginReferral, PopupExit, PopupEvent, PopupCrystalRank,
     PopupRankLoginReferral, PopupEssenceDisassemble, PopupWingPreview, PopupWingLevelInfo,
     PopupEssenceLevelUp, PopupEssenceDisassembleMini, PopupEssenceOptionChange,
     PopupWingEssenceEquipSelect, PopupWingEssenceEquipFromWing,
     PopupWingEssenceEquipFromWingEssence, PopupLimitShopPackage, PopupLimitShopPackageGroup,
     PopupAltarOfDeity, PopupAltarLevelInfo, PopupEquipExchange, PopupPreset, PopupEquipChange,
     PopupDiceOptionAuto, PopupAttendanceCheck, PopupPVP, PopupPvpResult, PopupPvpResultList,
     PopupCostumeLevelUp, PopupPvpSkillEquip, PopupGuild, PopupNewUserMission, PopupMessage,
     PopupProfileSelect, PopupSkillSelectExchange, PopupADRemovePackage, PopupNickChange,
     PopupSkillOptionInfo, PopupGuildPlusPackage, PopupEquipDisassemble, PopupProfile, PopupPet,
     PopupStageClearAD, PopupUseBoostTicket, PopupPvpEnter, PopupPvpPet, PopupPvpPetResultList,
     PopupPvpPetResult, PopupWingEssenceOptionFilter, PopupSkillMerge, RootGuildChatNotice,
     RootGuildManage, RootGuildExpInfo, RootGuildEmblemSelect, RootGuildDungeonRankUI,
     RootGuildInfo, PopupTicketHeroShop, PopupTicketHeroAttendanceCheck, PopupTicketHeroBuff,
     PopupTicketHero, PopupCardTranscend, PopupCardTranscendUpgrade, Popup2DayPackage,
     PopupCardTranscendDisassemble, PopupTranscendDungeonUpgrade, PopupTranscendDungeonSelect,
     PopupTranscendDungeonRanking, PopupTranscendDungeonQuest, PopupTranscendDungeonPackage);

}  // namespace game
