// The sources that turn one list of the record and its table into stats.

#include <algorithm>

#include "core/KxEventHandler.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/StatSource.h"
#include "tables/collection/CollectionTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/GrowthTables.h"

namespace game {
namespace {

class AltarStats : public StatSource {
    StatReads Reads() const override { return {.Sources = {eStatSource::Costume}}; }

    void Compute() override {
        const double factor = 1 + CostumeBonus(Record(), eCostumeBonus::Altars) * 0.01;
        for (const AltarOfDeityUserData& altar : Record().Altars()._list) {
            const AltarOfDeitySpecData* row = altar._level ? altar.GetCurSpecData() : nullptr;
            if (row) _stat.SetAddValueByKey(row->stat_type_01, factor * row->stat_value_01);
        }
    }
};
STAT_SOURCE(Altar, AltarStats);

class AwakeningStats : public StatSource {
    StatReads Reads() const override { return {.Totals = {eStat::add_awakening_option_add_per}}; }

    void Compute() override {
        if (const auto* grade = KxSpecData::GetAwakening(Record().GetAwakeningGradeId())) {
            _stat.damage_multiply += grade->atk_increase;
            _stat.hp_multiply += grade->hp_increase;
        }
        const double factor = 1 + Totals().add_awakening_option_add_per * 0.01;
        for (const AwakeningCrystalUserData& crystal : Record().Crystal()._crystals) {
            const auto* row = KxSpecData::GetAwakeningCrystal(crystal._id);
            if (!row || crystal._level == 0) continue;
            _stat.SetAddValueByKey(row->crystal_stat_type,
                                   factor * row->GetStatValue(crystal._level));
        }
    }
};
STAT_SOURCE(Awakening, AwakeningStats);

class CollectionStats : public StatSource {
    StatReads Reads() const override { return {.Sources = {eStatSource::Costume}}; }

    void Compute() override {
        for (const CollectionUserData& collection : Record().Collection()._list) {
            const auto& rows = KxSpecData::GetCollectionStats(collection._id);
            if (collection._level <= 0 || rows.empty()) continue;
            const auto& row = *rows[std::min<std::size_t>(collection._level, rows.size() - 1)];
            _stat.SetAddValueByKey(row.stat_type,
                                   KxUserData::GetCollectionFactor(row) * row.stat_value);
        }
    }
};
STAT_SOURCE(Collection, CollectionStats);

class CostumeStats : public StatSource {
    StatReads Reads() const override {
        return {.Totals = {eStat::add_dagger_costume_have_effect_per,
                           eStat::add_bow_costume_have_effect_per}};
    }

    static constexpr std::pair<eCostumeBonus, eStat> Bonuses[] = {
        {eCostumeBonus::PetTraits, eStat::add_pet_effect_per},
        {eCostumeBonus::Gold, eStat::gold_drop_per},
        {eCostumeBonus::Exp, eStat::exp_add_per}};

    void Compute() override {
        for (const CostumeUserData& costume : Record().Costume()._costumeList) {
            const CostumeLevelSpecData* row = costume._isHave ? costume.GetLevelInfo() : nullptr;
            if (!row || row->basic_stat_value <= 0) continue;
            const double percent = costume._costumeId < CostumeSpecData::FirstBowId
                                       ? Totals().add_dagger_costume_have_effect_per
                                       : Totals().add_bow_costume_have_effect_per;
            _stat.SetAddValueByKey(row->basic_stat_type,
                                   row->basic_stat_value * (1 + percent * 0.01));
        }
        for (const auto& [bonus, stat] : Bonuses)
            _stat.Add(stat, std::max(0.0, CostumeBonus(Record(), bonus)));
    }
};
STAT_SOURCE(Costume, CostumeStats);

class TitleStats : public StatSource {
    StatReads Reads() const override {
        return {.Totals = {eStat::add_title_have_effect_per}, .Sources = {eStatSource::Costume}};
    }

    void Compute() override { _stat = Record().Title().GetAllStats(Record(), Totals()); }
};
STAT_SOURCE(Title, TitleStats);

// The trainings are those of our own player, also for an opponent.
class TrainingStats : public StatSource {
    StatReads Reads() const override { return {.Totals = {eStat::add_training_effect_per}}; }

    void Compute() override {
        const double factor = 1 + Totals().add_training_effect_per * 0.01;
        for (const TrainingUserData& training : KxUserData::Mine().Training()._list) {
            const TrainingSpecData* row = KxSpecData::GetTraining(training._rNo);
            if (!row || training._level == 0) continue;
            _stat.SetAddValueByKey(row->stat, factor * row->GetStatValue(training._level));
        }
    }
};
STAT_SOURCE(Training, TrainingStats);

class EventBuffStats : public StatSource {
    void Compute() override {
        if (!Record().Event().IsActiveSpecialBuff()) return;
        const SpecialBuffOptions buff = EventUserData::GetSpeicialBuffOptions();
        _stat.item_drop_per = buff.ItemDrop;
        _stat.gold_drop_per = buff.GoldDrop;
        _stat.exp_add_per = buff.Exp;
    }
};
STAT_SOURCE(EventBuff, EventBuffStats);

}  // namespace
}  // namespace game
