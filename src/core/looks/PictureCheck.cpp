/*
 * Walks the game's tables and reports each thing for which KxRes or the atlas has no picture.
 * CheckPictures is registered as a check of the tables and runs the four groups in turn; each of
 * them passes its lookups to Demand, which writes the faults into the list of the caller. A new
 * kind of picture needs its own loop here to be covered.
 */
#include "core/looks/KxRes.h"
#include "engine/base/Text.h"
#include "engine/dev/Checks.h"
#include "engine/draw/Atlas.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/live/EventData.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {

using namespace KxRes;
using namespace KxSpecData;

namespace {

// Finds the things of the game for which nothing was drawn.
class PictureCheck {
public:
    explicit PictureCheck(Checks::Faults& faults) : _faults(faults) {}

    void CheckItems();
    void CheckHero();
    void CheckCollections();
    void CheckOffers();

private:
    template <class Id>
    void Demand(bool isDrawn, std::string_view thing, const Id& id) {
        const std::string fault = Format("no picture for {0} {1}", thing, id);
        // Several rows may share one picture, so the same fault is listed only once.
        if (!isDrawn && std::ranges::count(_faults, fault) == 0) _faults.push_back(fault);
    }
    template <class Id>
    void Demand(PictureName picture, std::string_view thing, const Id& id) {
        // KxRes answers with an empty name when nothing was drawn.
        Demand(!picture.empty(), thing, id);
    }

    Checks::Faults& _faults;
};

void PictureCheck::CheckItems() {
    for (const auto& [name, value] : NamesOf<eItemType>().Members()) {
        const auto kind = static_cast<eItemType>(value);
        // The kind `none` stands for no item and needs no picture.
        if (kind != eItemType::none) Demand(GetEtcSprite(kind), "the item", name);
    }
}

void PictureCheck::CheckHero() {
    for (const EquipmentSpecData& row : GetEquipments())
        Demand(GetEqSprite(row.img_no), "Equipment with img_no", row.img_no);
    for (const TrainingSpecData& row : GetTrainings())
        Demand(GetTrainingIconSprite(row.type), "Training with stat", row.stat);
    for (const AwakeningCrystalSpecData& row : GetAwakeningCrystals())
        Demand(GetAwakenIconSprite(row.rNo), "AwakeningCrystal", row.rNo);
    // Ids are tried from 1 until one has no row, so they must run without gaps; rows after a gap
    // would not be checked. The next two loops work the same way.
    for (int id = 1; GetSkill(id); ++id) Demand(GetSkillSprite(id), "Skill", id);
    for (int id = 1; GetMastery(id); ++id) Demand(GetHeroMasteryIconSprite(id), "HeroMastery", id);
    for (int id = 1; const EnhanceSkillSpecData* row = GetEnhanceSkill(id); ++id) {
        Demand(GetEnhanceSkillIconSprite(row->ability_type), "EnhanceSkill with ability_type",
               row->ability_type);
    }
}

void PictureCheck::CheckCollections() {
    for (const CardSpecData& row : GetCards())
        Demand(GetCardIconSprite(row.card_type), "Card with card_title", row.card_title);
    // Slots, too, are counted from 1 up to the first empty one.
    for (int slot = 1; !GetCardSynergysSlot(slot).empty(); ++slot) {
        for (const CardSynergySpecData* row : GetCardSynergysSlot(slot)) {
            Demand(GetSynergyIconSprite(row->synergy_type), "CardSynergy with synergy_type",
                   row->synergy_type);
        }
    }
    for (const CostumeSpecData& row : GetCostumeList()) {
        Demand(GetProfileIcon(row.costume_id), "Costume with costume_id", row.costume_id);
        // A stat type of 0 means there is no skill icon to ask for.
        if (const int skill = row.special_stat_type)
            Demand(GetPVPSkillIcon(skill), "Costume with special_stat_type", skill);
    }
    for (const WingSpecData& row : GetWings())
        Demand(GetWingIconSprite(row.wing_id), "Wing with wing_id", row.wing_id);
    for (const WingEssenceSpecData& row : GetEssences()) {
        // The lookup falls back to the raw picture of type 1, so it can answer even when nothing
        // was drawn for this essence. The end of the name tells them apart:
        // "materials/essence_type_1_raw" does not end with "type_2".
        const bool isOwn =
            GetWingEssenceIconSprite(row.essence_type, true).ends_with(row.essence_type);
        Demand(isOwn, "WingEssence with essence_type", row.essence_type);
    }
    for (const PetSpecData& row : GetPets())
        Demand(GetPortrait(row.pet_key), "Pet with pet_key", row.pet_key);
}

void PictureCheck::CheckOffers() {
    for (const TranscendenceDungeonAugmentationSpecData& row : GetAugmentations()) {
        Demand(GetAugmentationSprite(row.sprite_name), "the augmentation with sprite_name",
               row.sprite_name);
        Demand(GetAugmentationLevelSprite(row.level), "the augmentation with level", row.level);
    }
    for (const ShopSpecData& row : GetShops()) {
        // A shop row without a key asks for no backdrop; any other key must lead to one.
        Demand(row.ui_bg_key.empty() || GetPackageBG(row.ui_bg_key), "Shop with ui_bg_key",
               row.ui_bg_key);
    }
    for (const EventSpecData& row : GetEvents()) {
        if (!row.IsRegular()) continue;
        const EventData* event = EventData::Find(row.event_key);
        // The icon column is a whole picture name, so the atlas is asked directly. Missing event
        // data counts as a missing picture.
        Demand(event && Atlas::FindPicture(event->EventIcon), "Event with event_key",
               row.event_key);
    }
}

void CheckPictures(Checks::Faults& faults) {
    PictureCheck check(faults);
    check.CheckItems();
    check.CheckHero();
    check.CheckCollections();
    check.CheckOffers();
}

// Initialising this constant is what registers the check; nothing here calls CheckPictures
// directly.
const bool isChecked = Checks::Add(eCheck::Tables, &CheckPictures);

}  // namespace
}  // namespace game
