/*
 * Shows what each preset holds and lets the player change the current one, either for battle or
 * for the guild dungeon. Opening sets the type, lists the open presets and ends in ShowContents,
 * as does each click on a slot. ShowContents asks CurrentPreset anew and fills all lists from it,
 * so nothing on the page is kept apart from the player's data. The functions before the popup turn
 * equipment, skills, cards and pets into one common form, which PresetThing draws.
 */
#include "growth/presets/PopupPreset.h"

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/mastery/MasteryTree.h"
#include "growth/presets/CellPreset.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellCard.h"
#include "shell/cells/CellEquipment.h"
#include "shell/cells/CellPet.h"
#include "shell/cells/CellSkill.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

namespace {

// What fills one slot of a preset.
struct Loaded {
    ItemLook Look;
    // 0 means that no level is shown, as with cards.
    int Level = 0;
    std::optional<int> Page{};  // of its dice or runes
};

std::vector<Loaded> EquipmentOf(int preset) {
    std::vector<Loaded> things;
    for (const int id : KxUserData::GetEquipPresetData(preset).GetEquipIdList()) {
        const EquipmentSpecData* row = KxSpecData::GetEquipment(id);
        EquipmentUserData* item = row ? KxUserData::Mine().GetEquipmentUserData(id) : nullptr;
        // An id without a row in the table or without an item of the player leaves no gap: the
        // list just gets shorter.
        if (!item) continue;
        // The page is that of the preset on show, not of the active one.
        things.push_back({CellEquipment::LookOf(*row, false), item->_level,
                          item->GetDicePreset(preset)._diceSlotIdx});
    }
    return things;
}

std::vector<Loaded> SkillsOf(int preset, eSkillType type) {
    std::vector<Loaded> things;
    for (const int id : KxUserData::Mine().GetEquipSkills(type, preset)) {
        const SkillSpecData* row = KxSpecData::GetSkill(id);
        if (!row) continue;
        SkillUserData& skill = KxUserData::Mine().GetSkill(id);
        things.push_back(
            {CellSkill::LookOf(*row, false), skill._level, skill.GetSkillRuneIdx(preset)});
    }
    return things;
}

std::vector<Loaded> CardsOf(int preset) {
    std::vector<Loaded> things;
    for (CardUserData* card : KxUserData::Mine().GetEquipCards(preset)) {
        // A missing card and a card without a look both end as nullopt and are skipped.
        if (const auto look = card ? CellCard::LookOf(*card, false) : std::nullopt)
            things.push_back({*look});
    }
    return things;
}

std::vector<Loaded> PetsOf(int preset) {
    const PetUserData& pets = KxUserData::Mine().Pets();
    std::vector<Loaded> things;
    for (const int id : pets.GetPetEquipData(preset)._petIds) {
        // An id of 0 is an empty slot and is not looked up.
        const PetInfo* pet = id == 0 ? nullptr : pets.FindPet(id);
        const PetSpecData* row = pet ? pet->GetSpecData() : nullptr;
        if (!row) continue;
        things.push_back({CellPet::LookOf(*row), pet->_level});
    }
    return things;
}

}  // namespace

// Only the face of a thing: copies, ticks and dots belong to its own screen.
class PresetThing : public ListCell<Loaded> {
public:
    DESCRIBE(PresetThing);

    void Show(const Loaded& thing) override {
        ItemLook look = thing.Look;
        // Changes the local copy, so the list keeps its own look. Things without a level, such as
        // cards, keep their stars.
        if (thing.Level > 0) look.Stars = 0;  // there is no room for both
        _tile->Show(look);
        if (thing.Level > 0) _tile->SetLevel(ToText(thing.Level));
        if (thing.Page) _tile->SetPreset(*thing.Page);
    }

private:
    FIELD(Ref<ItemTile>, _tile);
};
COMPONENT(PresetThing);

COMPONENT(PopupPreset);

void PopupPreset::OnEnablePopup() {
    Popup::OnEnablePopup();
    // Each opening starts with the battle presets; Open can then be called for the other type.
    Open(ePresetType::Battle);
}

void PopupPreset::Open(ePresetType type) {
    _presetType = type;
    // The list has to be filled first, because ShowContents looks up and marks the current preset
    // in it.
    _cellPresets->Show(CellPreset::OpenPresets());
    ShowContents();
}

int PopupPreset::CurrentPreset() const {
    const UserDataEntity& player = KxUserData::Mine();
    return _presetType == ePresetType::GuildDungeon ? player.GetGuildDungeonPresetIdx()
                                                    : player.GetPresetIdx();
}

void PopupPreset::OnClickSlot(int index) {
    // The index is a position in the list, which is not the preset itself once a locked one has
    // been left out.
    const int preset = _cellPresets->Items<int>().at(index);
    const bool isOfGuild = _presetType == ePresetType::GuildDungeon;
    // A click on the current preset changes nothing. For battle, TryChangePreset makes the change
    // and may refuse it; for the guild dungeon it is not asked, and the index is set below.
    if (preset != CurrentPreset() && (isOfGuild || Utils::TryChangePreset(preset))) {
        if (isOfGuild) KxUserData::SetGuildDungeonPresetIdx(preset);
        KxUserData::SaveData();
        Celebrate({.Flash = &*_goContents,
                   .Pop = &_cellPresets->Cells<CellPreset>().at(index)->GetGameObject(),
                   .Sound = "eq"});
    }
    // Also runs after a refusal, so that the mark stands on the preset that is really current.
    ShowContents();
}

void PopupPreset::ShowContents() {
    const int preset = CurrentPreset();
    _cellPresets->Select(_cellPresets->IndexOf(preset));
    _equips->Show(EquipmentOf(preset));
    for (int type = 0; type < std::ssize(_skills); ++type)
        _skills[type]->Show(SkillsOf(preset, eSkillType{type}));
    _cards->Show(CardsOf(preset));
    _pet->Show(PetsOf(preset));
    for (int type = 0; type < std::ssize(_txtMasterys); ++type)
        _txtMasterys[type]->Value = ToText(GetSpentMasteryPoints(eMasteryType{type}, preset));
}

// The stand-in looks over his presets, and fights with the one that has learned most.
static void ChooseBestTrainedPreset() {
    const auto trainingOf = [](int preset) {
        int points = 0;
        for (const auto type : {eMasteryType::attack, eMasteryType::skill, eMasteryType::battle})
            points += GetSpentMasteryPoints(type, preset);
        // Pairs compare by points first, and then true is above false, so that the current preset
        // wins a tie. If 0 and 1 both have 40 points and 1 is current, (40, true) beats (40,
        // false) and no change is made. Between two others with equal points the earlier one
        // stays.
        return std::pair(points, preset == KxUserData::Mine().GetPresetIdx());
    };
    const std::vector<int> presets = CellPreset::OpenPresets();
    const auto best = std::ranges::max_element(presets, {}, trainingOf);
    // Gives the position, as the cells are counted in the list. In 0, 1, 2, 4 preset 4 is the cell
    // with index 3. The list is never empty, since the first three are always in it, so best
    // points to an entry.
    Finger::Tap(Format("CellPreset[{0}]", best - presets.begin()));
}

static const bool hasPresetErrand = Errands::Add({.Name = "presets",
                                                  .Kind = eErrand::Spend,
                                                  .Screen = ePopup::PopupPreset,
                                                  .Rest = 3600,
                                                  .Do = &ChooseBestTrainedPreset});

static const bool arePresetsShown =
    Showcase::Add("PopupPreset/new") && Showcase::Add("PopupPreset/day365", {.Day = 365});

}  // namespace game
