// What a VIP level gives from then on. What it gives once or opens has no measure.

#include <map>

#include "collection/summon/Summon.h"
#include "core/rules/DungeonRules.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "game/dev/worth/Purchase.h"
#include "game/offline/OfflineReward.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/OfflineUserData.h"
#include "shop/quests/QuestClaim.h"
#include "tables/live/VipTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using Figure = std::function<double()>;

// Returns a function and not a number, so that the count is read anew after the VIP level has
// changed.
Figure EntriesOf(eStageType dungeon) {
    return [=] { return Utils::GetDungeonAdsMaxCnt(dungeon); };
}

Figure DrawsForGems(eSummonType type) {
    // Draws per gem, so that a lower price shows as a gain: at 50 gems a draw it is 0.02, at 40 it
    // is 0.025. The price must not be 0.
    return [=] { return 1.0 / Summon::GemsOfDraw(type); };
}

Figure DrawsOfAdvert(eSummonType type) {
    // A new Summon is made on each call, so the count follows the VIP level of that time.
    return [=] { return Summon(type, Summon::Advert).Count(); };
}

double GoldOfMonster() {
    std::vector<StageDropSpecData> drops;
    std::vector<int> weights;
    KxSpecData::GetRandomDropItemData(drops, weights, KxUserData::GetBestStage());
    // Only the first drop of his best stage is counted, so that stage must have at least one.
    return drops.front().GetCnt();
}

double RewardOfQuest(eQuestType type) {
    // Stands for all quests of the type by the first reward of the first one. Neither list may be
    // empty.
    return QuestClaim(*KxSpecData::GetQuests(type).front()).Offer().front()._cnt;
}

const std::map<eVipBuffType, Figure>& Figures() {
    using enum eVipBuffType;
    // Built once, on the first call, but it holds functions, so the values stay live. Prices and
    // times are inverted to make more mean better: a training discount of 0.2 gives 1 / 0.8 =
    // 1.25, which is how much more the same gold buys.
    static const std::map<eVipBuffType, Figure> figures{
        {training_need_price, [] { return 1 / (1 - Utils::GetTrainingDiscountPer()); }},
        {add_exp_per, [] { return KxSpecData::GetStageMonster()->GetExp(); }},
        {add_gold_per, &GoldOfMonster},
        {add_item_per, [] { return Utils::GetItemDropPer(false); }},
        {offline_kill_time, [] { return 1.0 / OfflineReward::BatchSeconds(); }},
        {offline_ads_reward_per, [] { return OfflineUserData::BonusOf(1000); }},
        {add_quest_daily_reward, [] { return RewardOfQuest(eQuestType::daily); }},
        {add_quest_week_reward, [] { return RewardOfQuest(eQuestType::weekly); }},
        {add_crystal_dungeon_reward, [] { return 1 + Utils::GetCrystalDungeonRewardAddPer(); }},
        {crystal_add_key, EntriesOf(eStageType::DungeonCrystal)},
        {gold_add_key, EntriesOf(eStageType::DungeonGold)},
        {eq_add_key, EntriesOf(eStageType::DungeonEq)},
        {card_add_key, EntriesOf(eStageType::DungeonCard)},
        {summon_price_eq, DrawsForGems(eSummonType::equipment)},
        {summon_price_skill, DrawsForGems(eSummonType::skill)},
        {summon_price_card, DrawsForGems(eSummonType::card)},
        {summon_price_altar, DrawsForGems(eSummonType::altar)},
        {add_game_speed, [] { return Utils::GetAddGameSpeed(); }},
        {ads_eq_summon_add_cnt, DrawsOfAdvert(eSummonType::equipment)},
        {ads_skill_summon_add_cnt, DrawsOfAdvert(eSummonType::skill)},
        {ads_card_summon_add_cnt, DrawsOfAdvert(eSummonType::card)},
        {ads_altar_summon_add_cnt, DrawsOfAdvert(eSummonType::altar)}};
    return figures;
}

std::vector<Purchase> ListVipLevels() {
    std::vector<Purchase> levels;
    // Only the level is written, with no refresh, since the figures are worked out when Show asks
    // for them.
    const auto reach = [](int level) { KxUserData::Mine().Profile()._vipLv = level; };
    for (const VipSpecData& row : KxSpecData::GetVips()) {
        // A level carries two buffs, and each is sold on its own under the level and its name.
        for (const auto& [type, value] : {std::pair{row.buff_type_01, row.buff_value_01},
                                          std::pair{row.buff_type_02, row.buff_value_02}}) {
            const auto figure = Figures().find(type);
            // A buff without a figure cannot be measured and is left out.
            if (figure == Figures().end()) continue;
            const std::string name(ToName(type));
            // Each level is set against the one just below it, so level 5 is measured from 4
            // whatever he has now. Levels that he has reached are listed but not on sale.
            levels.push_back(
                {.Name = ToText(row.level) + "/" + name,
                 .Said = Promise::OfTexts("", ToLocalizedStringFormat("vip_" + name, value)),
                 .Give = [=, level = row.level] { reach(level); },
                 .Prepare = [=, level = row.level] { reach(level - 1); },
                 .Level = KxUserData::GetVipLevel() >= row.level,
                 .IsOnSale = KxUserData::GetVipLevel() < row.level,
                 .Show =
                     [=, show = figure->second](int) {
                         // The single yield bears the buff's name, so the runs before and after
                         // can be matched by it.
                         return Yields{{name, show()}};
                     }});
        }
    }
    return levels;
}

// Enters the list by its address alone, so his VIP level is not read until the list is built.
const bool areVipLevelsSold = Purchases::Add("vip", &ListVipLevels);

}  // namespace
}  // namespace game
