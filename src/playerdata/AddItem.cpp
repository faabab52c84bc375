/*
 * Grants a reward to the player's record, whatever its kind. AddAndSettle first turns a random
 * reward into a definite one, then handles offline hours and essences itself and passes the rest
 * to Keep, which asks the Wallet before it goes through the other kinds. The reward is changed on
 * the way to say what was really given, and lines that do not fit into it are collected in
 * `further`. AddItems answers those lines too, while AddItem drops them after they have been
 * granted.
 */
#include "playerdata/AddItem.h"

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/enums/Grade.h"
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
#include "playerdata/Wallet.h"
#include "playerdata/common/Search.h"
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
    // A count of -0.5 is cut to 0 here, and RemovePostItem raises that to one mail.
    if (reward._cnt < 0) return RemovePostItem(reward._itemType, Truncate<int>(-reward._cnt));
    const bool isForGear = kind == eItemType::equipment_sss_exchange;
    const char* title = isForGear ? "popup_equip_exchange" : "PopupSkillSelectExchange_title";
    if (isForGear) {
        // Each gear voucher is a mail of its own with a count of 1, up to the limit. A fraction
        // counts as one more: 2.5 makes three mails.
        for (int made = 0; made < reward._cnt && made < MostVoucherMails; ++made) {
            MailVoucher(title, "popup_equip_exchange_desc", SssVoucher, 1);
        }
    } else {
        // A skill voucher is one single mail that carries the whole count.
        MailVoucher(title, "PopupSkillSelectExchange_desc1", reward._itemType, reward._cnt);
    }
    KxUi::ShowAlert(ToLocalizedStringFormat("post_reward_desc", ToLocalizedString(title)));
}

// How many have found room.
int AddEssences(eItemType kind, const WingEssenceSpecData& row, double count) {
    int made = 0;
    // Stops at the first essence that cannot be made, so the result may be less than `count`. A
    // count of 0 or less makes none and gives 0.
    for (; made < count; ++made) {
        const bool isRandom = row.essence_type == "random";
        if (!(isRandom ? CreateEssence(kind, row.grade) : CreateEssence(row.essence_id))) break;
    }
    return made;
}

// What a reward turned out to be may be several lines: the first takes its place.
void Unfold(RewardData& reward, std::vector<RewardData> lines, std::vector<RewardData>& further) {
    // With no lines the reward stays as it was, and the call to `front` below would have nothing
    // to read.
    if (lines.empty()) return;
    reward = std::move(lines.front());
    std::move(lines.begin() + 1, lines.end(), std::back_inserter(further));
}

void AddPets(RewardData& reward, int count, std::vector<RewardData>& further) {
    PetUserData& pets = Mine().Pets();
    // Without a sub text the id names the pet. Otherwise the text must be the name of a grade,
    // from which pets are drawn; a text that names no grade grants nothing.
    if (reward._subText.empty()) {
        pets.AddPet(reward._id, count);
    } else if (const auto grade = NamesOf<eGrade>().Find(reward._subText)) {
        std::vector<RewardData> drawn = pets.AddPet(static_cast<eGrade>(*grade), count);
        // The drawn lines replace the reward, so they take over its log text first.
        for (RewardData& line : drawn) line._log = reward._log;
        Unfold(reward, std::move(drawn), further);
    }
}

void AddGuildExp(int count) {
    MyGuildData& guild = MyGuildData::Get();
    // Without a guild the experience is dropped. The outcome of the contribution is ignored.
    if (guild.HaveGuild() || Mine().Guild().NamesGuild())
        guild.LoadGoodsContribute("", eGuildGoods::goods1, count, [](bool) {});
}

bool IsEssence(eItemType kind) {
    using enum eItemType;
    return kind == essence || kind == light_essence || kind == colorful_essence;
}

// Must be asked before the reward is granted: Keep and AddAndSettle follow these pointers without
// a further look.
bool LacksItem(eItemType kind, const RewardData& reward) {
    using enum eItemType;
    return kind == none || (IsEssence(kind) && !reward._wingEssenceSpecData) ||
           (kind == skill && !reward._skillSpecData) || (kind == card && !reward._cardUserData);
}

void Keep(eItemType kind, RewardData& reward, std::vector<RewardData>& further, bool isUiRefresh) {
    using enum eItemType;
    // The Wallet takes the kinds it knows with their full count, fractions included. What follows
    // sees only the others.
    if (Wallet::Receive(kind, reward._cnt, reward._log, isUiRefresh)) return;
    // The two differ for fractions: 2.7 is 3 when rounded and 2 when truncated.
    const int whole = RoundToInt(reward._cnt);  // 0 when it does not fit
    const int truncated = Truncate<int>(reward._cnt);
    // clang-format off
    switch (kind) {
        case exp: return AddHeroExp(reward._cnt);
        case vipPoint: return AddVipExp(whole);
        case guild_exp: return AddGuildExp(whole);
        case ads_remove: return KxEventHandler::CallCloverStatsRefresh();
        case shop: return Unfold(reward, Utils::ProductReward(reward._productKey, true), further);

        case equipment: return AddEquipment(reward._id, whole, true, reward._etc);
        // Here the id of the piece lies in `_etc`, and the count is turned round: -2 takes two
        // away, as AddEquipment is told by its `false`.
        case equip_remove: return AddEquipment(reward._etc, Truncate<int>(-reward._cnt), false);
        case skill: return AddSkill(reward._skillSpecData->rNo, whole);
        case card: AddCard(reward._cardUserData->_id, whole); return;
        case wing: return AddWing(reward._id);
        case costume: return AddCostume(reward._id);
        case pet_char: return AddPets(reward, whole, further);

        case equipment_sss_exchange: case skill_exchange_b: case skill_exchange_a:
        case skill_exchange_s: case skill_exchange_ss:
            return AddVouchers(kind, reward);
        case equip_exchange_remove: return RemovePostItem(SssVoucher, truncated);

        case pvp_score:
            // Scheduled before the score is added but run after the delay, so the push finds the
            // new score.
            Tween::After(ScorePushDelay, nullptr, [] { Utils::UpdateUserScore(); });
            return AddPVPScore(truncated);
        case pvp_pet_score:
            Tween::After(ScorePushDelay, nullptr, [] { Utils::UpdatePvpPetUserScore(); });
            return AddPvpPetScore(truncated);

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

bool AddAndSettle(RewardData& reward, std::vector<RewardData>& further, bool isUiRefresh) {
    using enum eItemType;
    // Comes first, since the draw may change the kind, the count and the item that the checks
    // below read.
    if (reward._isRandom != 0) reward = Utils::RandomRewardDataConvert(reward);
    if (reward._eItemType == offline_reward_1_hour) {
        // At most 1000 hours count. With 0 or fewer nothing happens, yet the reward is still taken
        // as settled.
        if (reward._cnt > 0) gameState.OfflineRewardInPost(std::min(reward._cnt, MostOfflineHours));
        return true;
    }
    const eItemType kind =
        reward._eItemType == none ? Utils::ReplaceItemType(reward._itemType) : reward._eItemType;
    // A product that may not be granted is refused before any part of it is unfolded.
    if (kind == shop && !Utils::CanGrantProduct(reward._productKey)) return false;
    // A reward without its item is logged and gives nothing, but the answer is still true.
    if (LacksItem(kind, reward)) {
        Utils::BugLog("a reward names no item: " + reward._itemType, BadRewardLog);
    } else if (IsEssence(kind)) {
        const int made = AddEssences(kind, *reward._wingEssenceSpecData, reward._cnt);
        // None made is a failure only if some were asked for. If 5 were asked for and 3 found
        // room, the count becomes 3 and the answer is true.
        if (made == 0) return reward._cnt <= 0;
        reward._cnt = made;
    } else {
        Keep(kind, reward, further, isUiRefresh);
    }
    return true;
}

}  // namespace

std::vector<RewardData> AddItems(RewardData reward) {
    std::vector<RewardData> further;
    if (!AddAndSettle(reward, further, true)) return {};
    // Puts the reward itself in front, so the answer starts with the line that took its place.
    further.insert(further.begin(), std::move(reward));
    return further;
}

bool AddItem(RewardData& reward, bool isUiRefresh) {
    std::vector<RewardData> further;
    return AddAndSettle(reward, further, isUiRefresh);
}

// Inside, the named reward is an lvalue, so this calls the overload above and not itself.
bool AddItem(RewardData&& reward, bool isUiRefresh) { return AddItem(reward, isUiRefresh); }

void RemovePostItem(std::string_view itemType, int count) {
    int left = std::max(count, 1);
    GetLocalPosts().remove_if([&](const PostData& post) {
        // The count goes down only for mails that carry the item, because && skips the second half
        // for the rest. With a count of 2 and three such mails, the first two go and the third
        // stays.
        return FindBy(post.items, &PostItemData::itemType, itemType) && left-- > 0;
    });
}

}  // namespace game::KxUserData
