#include "growth/skills/SkillMasterUI.h"

#include "core/text/Extensions.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionLists.h"
#include "tables/collection/TitleTable.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(SkillMasterUI);

void SkillMasterUI::RefreshUI() {
    const int total = KxUserData::Mine().Skills().GetSSSTotalLevel();
    const MasterInfo info = KxSpecData::GetSkillMasterSSSInfo(KxUserData::Mine().Data());
    const double factor = 1 + HeroView::GetStats().add_skill_master_effect_per / 100;
    const std::string bonus =
        Format(info.NextValue == 0 ? "+{0}%" : "+{0}% {1} +{2}%", info.Value * factor,
               ToLocalizedString("skill_master_next_desc"), info.NextValue * factor);
    _txtTitle->Value = ToLocalizedStringFormat("skill_master_sss_title", info.Step);
    _txtDesc->Value = ToLocalizedStringFormat("skill_master_sss_desc", bonus);
    _txtGauge->Value = Format("{0:N0}/{1:N0}", total, info.NextThreshold);
    _sldGauge->Value = info.NextThreshold == 0
                           ? 0
                           : static_cast<float>(total) / static_cast<float>(info.NextThreshold);
    TitleUserData::SetValueProgress(eTitleCondiType::SkillMaster_SSS, info.Step);
}

}  // namespace game
