// What the game's lists name must also exist: a screen, a rule, a source of stats, a skill, a mode.

#include <algorithm>

#include "Prelude.h"
#include "core/enums/ItemType.h"
#include "core/enums/StageType.h"
#include "engine/dev/Checks.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Translation.h"
#include "playerdata/Wallet.h"
#include "shell/KxNoti.h"
#include "shell/ePopup.h"
#include "skills/HeroSkillEntity.h"
#include "stats/StatSource.h"
#include "tables/hero/SkillTables.h"
#include "tables/live/EventTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

// Pages of other popups, or kinds that nothing opens.
constexpr ePopup WithoutTemplate[] = {
    ePopup::None,         ePopup::PopupSummon,         ePopup::PopupEquipCollection,
    ePopup::PopupLevelUp, ePopup::PopupCardCollection, ePopup::PopupLoginReferral};

// Each of these has a name of its own.
constexpr eItemType NamedByCopy[] = {eItemType::equipment, eItemType::skill, eItemType::card,
                                     eItemType::pet_char};

template <class E>
void Demand(const char* fault, bool (*exists)(E member), Checks::Faults& faults) {
    for (const EnumNames::Member& member : NamesOf<E>().Members()) {
        if (!exists(E{member.Value})) faults.push_back(Format(fault, member.Name));
    }
}

bool HasTemplate(ePopup popup) {
    return std::ranges::count(WithoutTemplate, popup) > 0 || Templates::Has(ToName(popup));
}

// Nothing is won by sharing the game on this device.
bool HasRule(eNoti rule) { return rule == eNoti::CheckAppShareNoti || KxNoti::HasRule(rule); }

bool HasStats(eStatSource source) {
    return source == eStatSource::Buff || source == eStatSource::Count ||
           StatSource::IsKnown(source);
}

bool HasMap(const StageGroup& region) {
    return Templates::Has(Format("MapStage_{0}", region.Stages.front()->bg_idx));
}

// The boss is fought on the map of his stage.
bool HasMapAndGauge(eStageType mode) {
    using enum eStageType;
    const std::string name(ToName(mode));
    const bool hasMap = mode == Stage || mode == StageBoss
                            ? std::ranges::all_of(KxSpecData::GetStageDic(), &HasMap)
                            : Templates::Has("Map" + name);
    return mode == None || (hasMap && Templates::Has(name + "Gauge"));
}

// A currency has a name, and tells at a tap what it is for.
bool IsExplained(eItemType kind) {
    const std::string name(ToName(kind));
    const auto isThere = [&](const char* ending) { return Translation::Has(name + ending); };
    return !Atlas::FindPicture("money/" + name) || !Wallet::IsCounted(kind) ||
           std::ranges::count(NamedByCopy, kind) > 0 ||
           std::ranges::all_of(std::array{"", "_tooltip_title", "_tooltip_desc"}, isThere);
}

void CheckParts(Checks::Faults& faults) {
    Demand("the popup {0} has no template", &HasTemplate, faults);
    Demand("the dot rule {0} is missing", &HasRule, faults);
    Demand("the texts {0}, {0}_tooltip_title and {0}_tooltip_desc are not all there", &IsExplained,
           faults);
    Demand("the source of stats {0} has no class", &HasStats, faults);
    Demand("the mode {0} lacks its map or its gauge", &HasMapAndGauge, faults);
    for (const SkillSpecData& row : KxSpecData::GetSkills()) {
        if (row.skill_type != "passive" && !HasBehaviour(row.rNo))
            faults.push_back(Format("skill {0} has no behaviour", row.rNo));
    }
    for (const EventSpecData& event : KxSpecData::GetEvents()) {
        if (event.IsRegular() && !Templates::Has("Game_" + event.event_key))
            faults.push_back(Format("the event {0} has no game", event.event_key));
    }
}

const bool arePartsChecked = Checks::Add(eCheck::Templates, &CheckParts);

}  // namespace
}  // namespace game
