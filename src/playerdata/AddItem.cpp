#include "playerdata/AddItem.h"

#include <cmath>

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/enums/Grade.h"
#include "core/enums/PetEnums.h"
#include "core/enums/StageType.h"
#include "core/enums/SummonType.h"
#include "core/online/GameLogs.h"
#include "core/online/MyGuildData.h"
#include "core/online/Rankings.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/GameState.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/common/Search.h"
#include "playerdata/growth/EquipMaterials.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/shop/Vip.h"
#include "shell/Alerts.h"
#include "tables/collection/EssenceTables.h"
#include "tables/hero/SkillTables.h"

namespace game::KxUserData {
namespace {

constexpr int VoucherDays = 999;
// Of one reward, whose count may come from outside.
constexpr int MostVoucherMails = 1000;
constexpr double MostOfflineHours = 1000;
constexpr double ScorePushDelay = 2;
constexpr int BadRewardLog = 106;
constexpr int LostRewardLog = 107;
constexpr char SssVoucher[] = "equipment_sss_exchange";

// The forms in which the adders take a count.
struct Count {
    explicit Count(double count)
        : Raw(count), Whole(RoundToInt(count)), Truncated(Truncate<int>(count)) {}

    double Long() const { return std::abs(Raw) < 0x1p63 ? std::nearbyint(Raw) : 0; }

    double Raw;
    int Whole;  // 0 when it does not fit
    int Truncated;
};

void MailVoucher(const char* titleKey, const char* contentKey, const std::string& item,
                 double count) {
    PostData post;
    post._type = PostData::Voucher;
    post.title = ToLocalizedString(titleKey);
    post.content = ToLocalizedString(contentKey);
    post.strExpirationDate = ToDateString(AddDays(KxTimer::GetTime(), VoucherDays));
    PostItemData& voucher = post.items.emplace_back();
    voucher.itemType = item;
    voucher.itemCount = count;
    AddLocalPost(std::move(post));
}

// Vouchers are mails, which a negative count takes away.
void AddVouchers(eItemType kind, const RewardData& reward) {
    if (reward._cnt < 0) return RemovePostItem(reward._itemType, Truncate<int>(-reward._cnt));
    if (kind == eItemType::equipment_sss_exchange) {
        for (int made = 0; made < reward._cnt && made < MostVoucherMails; ++made) {
            MailVoucher("popup_equip_exchange", "popup_equip_exchange_desc", SssVoucher, 1);
        }
    } else {
        MailVoucher("PopupSkillSelectExchange_title", "PopupSkillSelectExchange_desc1",
                    reward._itemType, reward._cnt);
    }
    KxUi::ShowAlert(ToLocalizedString("post_reward_desc"));
}

bool AddEssences(eItemType kind, const WingEssenceSpecData& row, double count) {
    for (int made = 0; made < count; ++made) {
        const bool isRandom = row.essence_type == "random";
        if (!(isRandom ? CreateEssence(kind, row.grade) : CreateEssence(row.essence_id)))
            return false;
    }
    return true;
}

void AddPets(RewardData& reward, int count) {
    PetUserData& pets = Mine().Pets();
    if (reward._subText.empty()) {
        pets.AddPet(reward._id, count);
    } else if (const auto grade = NamesOf<eGrade>().Find(reward._subText)) {
        const std::vector<RewardData> drawn = pets.AddPet(static_cast<eGrade>(*grade), count);
        if (!drawn.empty()) {
            reward._id = drawn.front()._id;
            reward._subText.clear();
        }
    }
    pets.CanMergeAndNoti();
}

void AddGuildExp(int count) {
    MyGuildData& guild = MyGuildData::Get();
    if (guild.HaveGuild()) guild.LoadGoodsContribute("", eGuildGoods::goods1, count, [](bool) {});
}

bool IsEssence(eItemType kind) {
    using enum eItemType;
    return kind == essence || kind == light_essence || kind == colorful_essence;
}

bool LacksItem(eItemType kind, const RewardData& reward) {
    using enum eItemType;
    return kind == none || (IsEssence(kind) && !reward._wingEssenceSpecData) ||
           (kind == skill && !reward._skillSpecData) || (kind == card && !reward._cardUserData);
}

void Grant(eItemType kind, RewardData& reward, bool isUiRefresh) {
    using enum eItemType;
    const Count count(reward._cnt);
    // clang-format off
    switch (kind) {
        case gold: return AddGold(count.Raw);
        case gem: return AddGem(count.Whole, reward._log, isUiRefresh);
        case exp: return AddHeroExp(count.Raw);
        case vipPoint: return AddVipExp(count.Whole);
        case crystal: return AddCrystal(count.Raw);
        case masteryPoint: return AddMasteryPoint(count.Whole);
        case ticketSpin: return AddSpinCnt(count.Whole);
        case nick_change: return AddNickTicket(count.Truncated);
        case ads_remove: return KxEventHandler::CallCloverStatsRefresh();
        case shop: Utils::ProductReward(reward._productKey, true); return;

        case equipment: return AddEquipment(reward._id, count.Whole, true, reward._etc);
        case equip_remove: return AddEquipment(reward._etc, Truncate<int>(-count.Raw), false);
        case dice: return AddDice(count.Raw);
        case eqStone: return AddEquipStone(count.Raw);
        case eqOverStone: return AddOverEquipStone(count.Long());
        case equipChangeCurrency: return AddEquipChangeCurrency(count.Truncated);
        case equipment_disassemble_ticket: return AddEquipmentDisassembleTicket(count.Whole);
        case eqMatSSS_1: case eqMatSSS_2: case eqMatSSS_3: case eqMatSSS_4:
            return AddEquipMaterialSSS(Utils::GetSSSIdx(kind) + 1, count.Whole);
        case altar_eqMat_dagger: case altar_eqMat_bow: case altar_eqMat_armor:
        case altar_eqMat_boots:
            return AddAltarEssence(kind, count.Whole);

        case equipment_sss_exchange: case skill_exchange_b: case skill_exchange_a:
        case skill_exchange_s: case skill_exchange_ss:
            return AddVouchers(kind, reward);
        case equip_exchange_remove: return RemovePostItem(SssVoucher, count.Truncated);

        case skill: return AddSkill(reward._skillSpecData->rNo, count.Whole);
        case sss_skill_merge_mat: return AddsssSkillMergeMat(count.Whole);
        case card: AddCard(reward._cardUserData->_id, count.Whole); return;
        case cardVoucherSS: return AddCardVoucher("ss", count.Whole);
        case cardVoucherSSS: return AddCardVoucher("sss", count.Whole);
        case card_upgrade_mat: return AddCardUpgradeMat(count.Whole);
        case wing: return AddWing(reward._id);
        case essence_piece: return AddEssencePiece(count.Raw);
        case costume: return AddCostume(reward._id);
        case costume_dagger_level_up_mat: return AddCostumeDaggerLevelUpMat(count.Raw);
        case costume_bow_level_up_mat: return AddCostumeBowLevelUpMat(count.Raw);
        case costume_transcend_mat: return AddCostumeTranscendMat(count.Whole);

        case pet_char: return AddPets(reward, count.Whole);
        case pet_levelup_mat_fire: return AddPetLevelUpMat(eElemental::fire, count.Raw);
        case pet_levelup_mat_water: return AddPetLevelUpMat(eElemental::water, count.Raw);
        case pet_levelup_mat_grass: return AddPetLevelUpMat(eElemental::grass, count.Raw);
        case pet_summon_ticket: return AddSummonTicketCount(eSummonType::pet_char, count.Whole);
        case boost_ticket_1: case boost_ticket_2: case boost_ticket_3:
            return AddBoostTicket(kind, count.Whole);

        case ticket_crystal: return AddTicketCnt(eStageType::DungeonCrystal, count.Whole);
        case ticket_gold: return AddTicketCnt(eStageType::DungeonGold, count.Whole);
        case ticket_eq: return AddTicketCnt(eStageType::DungeonEq, count.Whole);
        case ticket_card: return AddTicketCnt(eStageType::DungeonCard, count.Whole);
        case ticket_skill: return AddTicketCnt(eStageType::DungeonSkill, count.Whole);
        case ticket_trans: return AddTicketCnt(eStageType::DungeonTranscend, count.Whole);
        case ticket_pvp: return AddTicketCnt(eStageType::Pvp, count.Whole);
        case ticket_pvp_pet: return AddTicketCnt(eStageType::PvpPet, count.Whole);
        case trans_exchange: return AddTransExchangeCurrency(count.Whole);
        case trans_upgrade_mat: return AddTransUpgradeMat(count.Whole);

        case pvp_exchange: return AddPVPExchangeCurrencyCnt(count.Whole);
        case pvp_pet_exchange: return AddPvpPetExchangeCurrencyCnt(count.Whole);
        case pvp_score:
            Tween::After(ScorePushDelay, nullptr, [] { Utils::UpdateUserScore(); });
            return AddPVPScore(count.Truncated);
        case pvp_pet_score:
            Tween::After(ScorePushDelay, nullptr, [] { Utils::UpdatePvpPetUserScore(); });
            return AddPvpPetScore(count.Truncated);

        case guild_exp: return AddGuildExp(count.Whole);
        case guild_dungeon_exchange: return AddGuildExchangeCurrencyCnt(count.Raw);
        case guild_buff_rune_piece: return AddGuildRunePieceCnt(count.Raw);
        case guild_buff_core_rune_piece: return AddGuildCoreRunePieceCnt(count.Raw);

        case event_draw: case event_200_draw: case event_300_draw: case event_400_draw:
        case event_500_draw: case event_600_draw:
            return AddEventDrawCurrency(count.Whole);
        case event_exchange: case event_200_exchange: case event_300_exchange:
        case event_400_exchange: case event_500_exchange: case event_600_exchange:
            return AddEventExchangeCurrency(count.Whole);
        case event_special_exchange: case event_500_special_card: case event_600_special_exchange:
            return AddEventSpecialExchangeCurrency(count.Truncated);
        case special_draw: return AddSpecialEventDrawCurrency(count.Whole);
        case special_exchange: return AddSpecialEventExchangeCurrency(count.Whole);
        case special_ticket: return AddSpecialEventExchangeTicketCurrency(count.Whole);

        // These only show on a package what owning it does.
        case add_exp_buff: case add_gold_buff: case add_essence_drop_buff:
        case pack_eqMatSSS_drop_buff: case pack_training_discount_per:
        case pack_crystal_dungeon_add_per: case pack_offline_reward_add_per:
        case pack_guild_dungeon_reward_add_per: case pack_transcend_dungeon:
        case infinity_pvp_item: case infinity_pvp_pet_item:
            return;

        default: return Utils::BugLog(Format("nothing keeps a reward of {0}", ToName(kind)), LostRewardLog);
    }
    // clang-format on
}

}  // namespace

bool AddItem(RewardData& reward, bool isUiRefresh) {
    using enum eItemType;
    if (reward._isRandom != 0) reward = Utils::RandomRewardDataConvert(reward);
    if (reward._eItemType == offline_reward_1_hour) {
        if (reward._cnt > 0) gameState.OfflineRewardInPost(std::min(reward._cnt, MostOfflineHours));
        return true;
    }
    const eItemType kind =
        reward._eItemType == none ? Utils::ReplaceItemType(reward._itemType) : reward._eItemType;
    if (kind == shop && !Utils::CanGrantProduct(reward._productKey)) return false;
    if (LacksItem(kind, reward)) {
        Utils::BugLog("a reward names no item: " + reward._itemType, BadRewardLog);
    } else if (IsEssence(kind)) {
        return AddEssences(kind, *reward._wingEssenceSpecData, reward._cnt);
    } else {
        Grant(kind, reward, isUiRefresh);
    }
    return true;
}

bool AddItem(RewardData&& reward, bool isUiRefresh) { return AddItem(reward, isUiRefresh); }

void RemovePostItem(std::string_view itemType, int count) {
    int left = std::max(count, 1);
    GetLocalPosts().remove_if([&](const PostData& post) {
        return FindBy(post.items, &PostItemData::itemType, itemType) && left-- > 0;
    });
}

}  // namespace game::KxUserData
