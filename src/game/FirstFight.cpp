#include "game/FirstFight.h"

#include "Prelude.h"
#include "engine/ui/Preload.h"
#include "engine/ui/templates/Library.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "tables/modes/StageTables.h"

namespace game {

static bool IsMapOf(const std::string& map, const StageSpecData& stage) {
    return std::ranges::any_of(Library::PlanOf(map)->Settings, [&](const Plan::Setting& setting) {
        return setting.Field.Entry->Name == "_idx" && setting.Text == ToText(stage.bg_idx);
    });
}

void PreloadFirstFight(Preload& preload) {
    preload.AddTemplate("Game");
    const UserDataEntity& player = KxUserData::Mine();
    preload.AddArt("costume_" + ToText(player.GetEquipCostumeId(player.GetWeaponType())));
    const StageSpecData* stage = KxSpecData::GetStage();
    for (const std::string& map : Templates::NamesWith("MapStage2")) {
        if (stage && IsMapOf(map, *stage)) preload.AddTemplate(map);
    }
}

}  // namespace game
