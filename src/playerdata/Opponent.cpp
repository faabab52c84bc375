// An opponent may play a later version, or have written his rows himself. His records are checked
// here, once, and do not change afterwards.

#include <algorithm>

#include "core/Constants.h"
#include "core/enums/GearEnums.h"
#include "engine/base/Codecs.h"
#include "playerdata/PlayerRecords.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

// All far beyond what play reaches.
constexpr std::size_t LongestText = 512;
constexpr std::size_t LongestList = 2000;
constexpr int LargestWhole = 1'000'000'000;  // two of them still add up
constexpr float LargestFloat = 1e30F;
constexpr std::size_t MostSkillSlots = 16;

// Visits a value and then all that is saved within it.
template <class Value, class Visitor>
void Walk(Value& value, Visitor visit) {
    visit(value);
    if constexpr (requires { value.UnknownMembers; }) {
        ForEachMember<Value>([&](const auto& field) { Walk(value.*field.Pointer, visit); });
    } else if constexpr (!std::is_same_v<Value, std::string> && requires { value.begin(); }) {
        for (auto& element : value) Walk(element, visit);
    }
}

template <class Visitor>
void WalkAll(UserDataEntity& player, Visitor visit) {
    Walk(player.Data(), visit);
    Walk(player.Arena(), visit);
    Walk(player.Guild(), visit);
}

template <class List>
void Shorten(List& list, std::size_t longest) {
    if (list.size() <= longest) return;
    if constexpr (requires { list.resize(longest); }) {
        list.resize(longest);
    } else {
        list.RemoveIf([&, seen = std::size_t{0}](const auto&) mutable { return ++seen > longest; });
    }
}

constexpr auto Bound = []<class Value>(Value& value) {
    if constexpr (std::is_same_v<Value, int>) {
        value = std::clamp(value, -LargestWhole, LargestWhole);
    } else if constexpr (std::is_same_v<Value, float>) {
        value = std::clamp(value, -LargestFloat, LargestFloat);
    } else if constexpr (std::is_same_v<Value, std::string>) {
        Shorten(value, LongestText);
        while (!IsUtf8(value)) value.pop_back();
    } else if constexpr (requires { value.clear(); }) {
        Shorten(value, LongestList);
    } else if constexpr (requires { value.UnknownMembers; }) {
        value.UnknownMembers.clear();
    }
};

constexpr auto Seal = [](auto& value) {
    if constexpr (requires { value.Seal(); }) value.Seal();
};

// Our own record keeps what the tables lack, since it may be known again one day.
void CheckEquipment(EquipmentUserDatas& equipment) {
    equipment._list.RemoveIf([](const auto& item) { return !item.GetEquipmentSpecData(); });
    for (EquipmentEquipData& worn : equipment._equipList) {
        for (int* id : {&worn._eqDaggerId, &worn._eqBowId, &worn._eqRingId, &worn._eqNeckId}) {
            if (!KxSpecData::GetEquipment(*id)) *id = 0;
        }
    }
}

void CheckSkills(SkillUserDatas& skills) {
    const auto isUnknown = [](int id) { return !KxSpecData::GetSkill(id); };
    skills._list.RemoveIf([&](const SkillUserData& skill) { return isUnknown(skill._skillId); });
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        for (SkillEquipList& slots : skills.GetSkillEquipLists(preset)) {
            Shorten(slots._slot, MostSkillSlots);
            std::ranges::replace_if(slots._slot, isUnknown, 0);
        }
    }
}

void CheckCards(CardUserDatas& cards) {
    // Asking for the row also settles the star of a new SSS card.
    cards._list.RemoveIf([](CardUserData& card) { return !card.GetCardSpecData(); });
    for (CardUserData& card : cards._list) card._upgradeInfo.resize(CardUserData::LineCount);
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        std::ranges::replace_if(
            cards.GetEqIdxList(preset)._list, [&](int id) { return !cards._list.Find(id); }, 0);
    }
}

void CheckWings(WingUserDatas& wings) {
    wings._wingList.RemoveIf([](const WingUserData& wing) { return !wing.GetWingSpec(); });
    for (WingUserData& wing : wings._wingList) {
        wing._essenceList.RemoveIf([](const auto& set) { return !set.GetWingEssenceSpecData(); });
        Shorten(wing._essenceList, Utils::WING_ESSENCE_MAX_SLOT_CNT);
    }
}

void CheckCostumes(CostumeUserDatas& costumes) {
    for (PresetList<CostumePresetData>* worn : {&costumes._daggerPreset, &costumes._bowPreset}) {
        for (CostumePresetData& preset : *worn) {
            if (!KxSpecData::GetCostume(preset._equipId)) preset._equipId = 0;  // the first outfit
        }
    }
}

void CheckPets(PetUserData& pets) {
    pets._inventory.remove_if([](const PetInfo& pet) { return !pet.GetSpecData(); });
    for (PetInfo& pet : pets._inventory)
        pet._level = std::max(std::min(pet._level, pet.GetSpecData()->max_level), 0);
}

void Check(UserDataEntity& opponent) {
    // What an old save holds without presets moves into the first one when that is asked for.
    opponent.Equipments().GetEquipPresetData(0);
    opponent.Mastery().GetMasteryPresetData(0);

    CheckEquipment(opponent.Equipments());
    CheckSkills(opponent.Skills());
    CheckCards(opponent.Card());
    CheckWings(opponent.Wing());
    CheckCostumes(opponent.Costume());
    CheckPets(opponent.Pets());
    for (PvpSkillPresetData& preset : opponent.Arena()._pvp._pvpSkillPresets) {
        Shorten(preset._equipList, Utils::MAX_PVP_SKILL_SLOT);
        preset.RefreshSpecialStats();
    }
}

}  // namespace

std::unique_ptr<UserDataEntity> UserDataEntity::OfOpponent(std::string_view saveText,
                                                           std::string_view arenaJson,
                                                           std::string_view guildText) {
    auto opponent = std::make_unique<UserDataEntity>();
    PlayerRecords& records = *opponent->_records;
    records.Save = DecodeSave(saveText);
    if (!records.Save) return nullptr;
    if (auto arena = DecodeArena(arenaJson)) {
        records.Arena = std::move(arena);
    } else {
        records.Arena->_pvp = records.Save->_pvp;
        records.Arena->_pvpPet = records.Save->_pvpPet;
    }
    if (auto guild = DecodeGuild(guildText)) records.Guild = std::move(guild);

    WalkAll(*opponent, Bound);
    opponent->Init(std::move(opponent->_records));
    Check(*opponent);
    WalkAll(*opponent, Seal);
    return opponent;
}

}  // namespace game
