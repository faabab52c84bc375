// What the hero gains from outside himself: pets, clovers and packages, his guild's runes, and the
// transcend dungeon.

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/hits/Percent.h"
#include "core/enums/PetEnums.h"
#include "core/rewards/RewardData.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CloverUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/modes/TranscendDungeonUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "stats/HeroView.h"
#include "stats/StatSource.h"
#include "tables/OptionLists.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/live/ShopTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

// A family of stats ends with the one that says by how much.
void ScaleFamily(Stat& stat, eStat first, eStat allStat, double factor) {
    for (int i = static_cast<int>(first); eStat{i} != allStat; ++i) {
        stat.Set(eStat{i}, stat.Get(eStat{i}) * factor);
    }
}

// The preset, the boost of the dice and the bonus for levels are those of our own player, also for
// an opponent.
class PetStats : public StatSource {
    StatReads Reads() const override {
        return {.Totals = {eStat::add_pet_equipment_effect_per, eStat::add_pet_effect_per}};
    }

    void Compute() override {
        const PetUserData& pets = Record().Pets();
        const double diceFactor = Factor(HeroView::GetStats().add_pet_equipment_effect_per);
        for (const int id : pets.GetPetEquipData()._petIds) {
            const PetInfo* pet = id ? pets.FindPet(id) : nullptr;
            for (int slot = 0; pet && slot < std::ssize(pet->GetDiceStats()); ++slot) {
                const auto [key, value] = pet->GetDiceStatValue(slot);
                _stat.SetAddValueByKey(key, diceFactor * value);
            }
        }

        const double bonus = KxUserData::Mine().Pets().GetTotalBonus();
        const double factor = bonus * 0.01 * Factor(Totals().add_pet_effect_per) + 1;
        for (const eElemental element : {eElemental::fire, eElemental::water, eElemental::grass}) {
            const PetSynergyData team = pets.GetSynergyData(element);
            for (const PetSynergySpecData* row : KxSpecData::GetPetSynergy(element, team.Grade)) {
                if (row->need_cnt > team.Count || row->synergy_type != ePetSynergy::stat) continue;
                _stat.SetAddValueByKey(row->synergy_sub_type, factor * row->synergy_value1);
            }
        }
        ScaleFamily(_stat, eStat::fighting_attack_damage_per, eStat::fighting_all_stat_per,
                    Factor(_stat.fighting_all_stat_per));
    }
};
STAT_SOURCE(Pet, PetStats);

class CloverStats : public StatSource {
    StatReads Reads() const override { return {.Totals = {eStat::add_clover_effect_per}}; }

    static constexpr std::pair<eItemType, eStat> LastingRewards[] = {
        {eItemType::add_exp_buff, eStat::exp_add_per},
        {eItemType::add_gold_buff, eStat::gold_drop_per},
        {eItemType::add_essence_drop_buff, eStat::essence_drop_per},
        {eItemType::pack_eqMatSSS_drop_buff, eStat::eq_mat_sss_drop_per}};

    void Compute() override {
        const double factor = Factor(HeroView::GetStats().add_clover_effect_per);
        const bool areEndless = Record().IsAdsRemove();
        for (int id = 1; id <= CloverUserData::CloverCount; ++id) {
            const CloverData& clover = Record().GetCloverData(id);
            if (!areEndless && clover._endTime < 1) continue;
            const OptionSpecData* row = KxSpecData::GetOption("clover_" + ToText(id));
            if (!row) continue;
            _stat.SetAddValueByKey(row->desc2,
                                   (row->value_1 + row->value_2 * (clover._lv - 1)) * factor);
        }
        for (const ProductUserData& product : Record().Profile()._productDats) {
            if (const ShopSpecData* row = KxSpecData::GetShop(product.product_key))
                AddRewards(row->GetRewardDatas());
        }
    }

    void AddRewards(const std::vector<RewardData>& rewards) {
        for (const auto& [kind, stat] : LastingRewards) {
            const auto reward = std::ranges::find(rewards, kind, &RewardData::_eItemType);
            if (reward != rewards.end()) _stat.Add(stat, reward->_cnt);
        }
        constexpr eItemType GuildPack = eItemType::pack_guild_dungeon_reward_add_per;
        if (std::ranges::count(rewards, GuildPack, &RewardData::_eItemType) == 0) return;
        for (const auto* row : KxSpecData::GetOptionFamily("pack_guild_dungeon_reward_add_per_")) {
            _stat.SetAddValueByKey(row->desc2, row->value_0);
        }
    }
};
STAT_SOURCE(Clover, CloverStats);

class RuneBuffStats : public StatSource {
    StatReads Reads() const override { return {.Sources = {eStatSource::Costume}}; }

    // The core rune says how much of the others counts: without it, nothing.
    void Compute() override {
        if (!Record().Guild().NamesGuild()) return;
        for (const RuneBuffUserData& rune : Record().Guild()._runeBuffData) {
            const RuneBuffSpecData* row = rune._runeLevel ? rune.GetSpecData() : nullptr;
            if (row) _stat.SetAddValueByKey(row->stat_type, row->stat_value);
        }
        const double costumes = CostumeBonus(Record(), eCostumeBonus::CoreRune);
        ScaleFamily(_stat, eStat::core_attack_damage_per, eStat::core_all_stat_per,
                    Factor(costumes) * _stat.core_all_stat_per * 0.01);
    }
};
STAT_SOURCE(RuneBuff, RuneBuffStats);

class TranscendDungeonStats : public StatSource {
    static constexpr int BuffLines = 3;

    void Compute() override {
        if (!IsMode(eStageType::DungeonTranscend)) return;
        for (const TranscendDungeonDebuff& debuff : KxSpecData::GetTranscendDungeonDebuffList()) {
            _stat.SetAddValueByKey(debuff.Stat, debuff.Value);
        }
        for (int line = 0; line < BuffLines; ++line) {
            const auto buff = KxUserData::Mine().Transcend().GetBuffInfo(line).GetBuffInfo();
            _stat.SetAddValueByKey(buff.Stat, buff.Value0);
        }
        for (const int id : gameState._transcendDungeonAugmentation._augmentationIds) {
            const auto* row = KxSpecData::GetAugmentation(id);
            if (row && row->skill_type == "passive")
                _stat.SetAddValueByKey(row->option_name, row->option_value0);
        }
    }
};
STAT_SOURCE(TranscendDungeon, TranscendDungeonStats);

}  // namespace
}  // namespace game
