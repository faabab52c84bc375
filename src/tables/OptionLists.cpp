/*
 * Turns numbered or graded families of option rows into typed lists. MakeLists fills them topic by
 * topic, mostly through Family, which converts each row with a small function, and GetOptionLists
 * hands out the result. Until the options are complete the lists stay empty, so callers have to
 * cope with that. Reward lists are not kept there but read from the options at each call.
 */
#include "tables/OptionLists.h"

#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"

namespace game {

namespace {

using Option = OptionSpecData;
using KxSpecData::GetOption;

// Option values are doubles, while counts and thresholds are whole numbers: 2.9 becomes 2.
int Cut(double value) { return Truncate<int>(value); }

// What a function makes of each row of a numbered family.
template <class Make>
auto Family(std::string_view prefix, int first, Make make) {
    // The element type is whatever the function returns, which is why the lambdas name their
    // struct in the return. Entries keep the order in which the family is delivered.
    std::vector<std::invoke_result_t<Make, const Option&>> entries;
    for (const Option* option : KxSpecData::GetOptionFamily(prefix, first)) {
        entries.push_back(make(*option));
    }
    return entries;
}

// The grade's name completes the key: card_upgrade_info_ and grade c give card_upgrade_info_c.
// Callers test for null, as a grade may have no row.
const Option* OptionOf(std::string_view prefix, eGrade grade) {
    return GetOption(std::string(prefix).append(ToName(grade)));
}

std::vector<MasterStep> MasterSteps(std::string_view prefix) {
    return Family(prefix, 1, [](const Option& o) { return MasterStep{Cut(o.value_0), o.value_1}; });
}

void AddEventLists(OptionLists& lists) {
    auto& warmingUp = lists._specialEventWarmingUpInfoList;
    warmingUp = KxSpecData::GetOptionFamily(KxSpecData::WarmingUpPrefix);
    // The size is set before sorting, so a row beyond the count can't get in by having a small
    // value_0.
    warmingUp.resize(KxSpecData::WarmingUpCount);
    std::ranges::stable_sort(warmingUp, {}, &Option::value_0);
}

void AddGuildLists(OptionLists& lists) {
    auto& stars = lists._guildStarBonusList;
    stars = Family("guild_dungeon_star_multiply_", 1, [](const Option& o) {
        return GuildDungeonStarBonusInfo{Cut(o.value_0), o.value_1, o.value_2, o.value_3};
    });
    // Sorted by the whole number made by Cut: thresholds 3.2 and 3.7 both count as 3 and keep
    // their order in the family.
    std::ranges::stable_sort(stars, {}, &GuildDungeonStarBonusInfo::_needStarCount);

    auto& merges = lists._guildBuffMergeNeedRunePieceList;
    merges = Family("guild_rune_buff_merge_need_piece_", 1, [](const Option& o) {
        return CoreRuneMergeInfo{Cut(o.value_0), Cut(o.value_1)};
    });
    std::ranges::stable_sort(merges, {}, &CoreRuneMergeInfo::NeedLevelSum);
}

void AddPetLists(OptionLists& lists) {
    for (const EnumNames::Member& member : NamesOf<eGrade>().Members()) {
        const auto grade = static_cast<eGrade>(member.Value);
        // The skip is needed because a missing row ends the loop: without it, an absent sss row
        // would keep sss_1 and later grades out of the list.
        if (grade == eGrade::sss) continue;  // pets go from ss straight to sss_1
        const Option* option = OptionOf("pet_adventure_time_down_per_", grade);
        if (!option) break;
        lists._petAdventureTimeDownBonusList.push_back(
            {grade, static_cast<float>(option->value_0)});
    }
    for (const Option* option : KxSpecData::GetOptionFamily("boost_ticket_")) {
        // A data_type that names no item type is passed over, so the list can be shorter than the
        // family.
        if (const auto item = NamesOf<eItemType>().Find(option->data_type, false)) {
            lists._boostTicketInfoList.push_back(
                {static_cast<eItemType>(*item), Cut(option->value_0)});
        }
    }
}

void AddCardLists(OptionLists& lists) {
    lists._cardMasterInfoList = MasterSteps("card_master_");
    // Only these five grades are looked up. One without a row gets no entry, so readers of the map
    // can't count on all five.
    for (const eGrade grade : {eGrade::c, eGrade::b, eGrade::a, eGrade::s, eGrade::ss}) {
        if (const Option* o = OptionOf("card_upgrade_info_", grade)) {
            lists._cardUpgradeInfoDic[grade] = {o->value_0, o->value_1, Cut(o->value_2),
                                                Cut(o->value_3)};
        }
    }
    // This family is numbered from 0, while the card master steps start at 1.
    lists._cardTranscendInfoList = Family("card_transcend_info_", 0, [](const Option& o) {
        return CardTranscendStep{o.value_0, Cut(o.value_1), Cut(o.value_2)};
    });
}

void AddTranscendLists(OptionLists& lists) {
    int group = 0;
    // The container already has its slots and the loop only fills them, so its size sets how many
    // groups are read. The third slot takes group 2, whose rows begin with
    // transcendence_dungeon_buff_2_ and are numbered from 0.
    for (auto& buffs : lists._transcendDungeonBuffDic) {
        buffs = Family(Format("transcendence_dungeon_buff_{0}_", group++), 0, [](const Option& o) {
            return TranscendDungeonBuff{o.desc2, o.value_0, o.value_1};
        });
    }
    lists._transcendDungeonDebuffList =
        Family("transcendence_dungeon_debuff_", 1, [](const Option& o) {
            return TranscendDungeonDebuff{o.desc2, o.value_0};
        });
    // Unlike the other prefixes this one has no closing underscore, as the number follows the word
    // wave directly.
    lists._transcendDungeonAugmentationDrawWaveList =
        Family("transcendence_dungeon_augmentation_draw_wave", 1,
               [](const Option& o) { return Cut(o.value_0); });
    lists._transcendCostumePriceInfoList =
        Family("transcend_costume_price_", 1, [](const Option& o) {
            // Prices are held as doubles but stay whole: 99.9 becomes 99.
            return CostumeTranscendPrice{Cut(o.value_0), static_cast<double>(Cut(o.value_1)),
                                         static_cast<double>(Cut(o.value_2))};
        });
}

OptionLists MakeLists() {
    OptionLists lists;
    // Checked before any family is read, so lists are never built from a part of the options.
    if (!KxSpecData::AreOptionsComplete()) return lists;
    AddEventLists(lists);
    AddGuildLists(lists);
    AddPetLists(lists);
    AddCardLists(lists);
    AddTranscendLists(lists);
    lists._skillMasterSSSList = MasterSteps("skill_master_sss_");
    return lists;
}

const Derived optionLists(&MakeLists);

}  // namespace

// Should the thresholds be out of order, the last one that is reached counts.
MasterInfo MasterInfo::Of(const std::vector<MasterStep>& steps, int total) {
    // Starts behind the last step and walks back while the threshold is too high. With thresholds
    // 10, 30 and 50 and a total of 35, it passes 50 and stops at 30, giving 2 steps reached, the
    // value of the second and the third as the next.
    std::size_t reached = steps.size();
    while (reached > 0 && steps[reached - 1].Threshold > total) --reached;
    // A default step stands in at either end: as the current one when nothing is reached yet, and
    // as the next one when the last step is reached.
    const MasterStep current = reached > 0 ? steps[reached - 1] : MasterStep();
    const MasterStep next = reached < steps.size() ? steps[reached] : MasterStep();
    return {static_cast<int>(reached), current.Value, next.Value, next.Threshold};
}

const OptionLists& KxSpecData::GetOptionLists() { return *optionLists; }

std::vector<RewardData> KxSpecData::GetRewardsList(std::string_view key, int startIdx) {
    std::vector<RewardData> rewards;
    for (const Option* option : GetOptionFamily(std::string(key) + "_", startIdx)) {
        // A row that yields no reward is left out, so a position in the result need not match the
        // row's number.
        if (auto reward = Utils::ReplaceRewardData(option->desc2, option->value_0)) {
            rewards.push_back(std::move(*reward));
        }
    }
    return rewards;
}

std::vector<RewardData> KxSpecData::GetD2Rewards(std::string_view key) {
    constexpr std::string_view Days[] = {"day_pack1_d1_rewards", "day_pack1_d2_rewards",
                                         "day_pack2_d1_rewards", "day_pack2_d2_rewards"};
    // Any key other than the four above gives an empty list, as do incomplete options.
    if (!AreOptionsComplete() || std::ranges::count(Days, key) == 0) return {};
    return GetRewardsList(key);
}

}  // namespace game
