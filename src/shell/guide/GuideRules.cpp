#include "shell/guide/GuideRules.h"

#include <algorithm>

#include "core/looks/GradeText.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "engine/base/Text.h"
#include "playerdata/progress/MissionUserData.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"

namespace game::GuideRules {

namespace {

using enum eMissionCondition;

constexpr int MostSummonsShown = 9999;

// How the player gets to what a condition asks for.
struct Way {
    eMissionCondition Condition;
    std::string_view Path;  // "{0}" is the mission's subject
    ePopup Opens = ePopup::None;
};

constexpr Way Ways[] = {
    {bossGo, "btn_boss"},
    {swap_cnt, "btn_swap"},
    {skill_use, "btn_skill_1"},
    {auto_btn_click, "btn_auto"},
    {skill_equip, "tab_skill/btn_skill_equip"},
    {training, "tab_training/subtab_training/btn_training{0}", ePopup::PopupTraining},
    {masteryPointUse, "tab_training/subtab_mastery/cell_mastery1/btn_levelup"},
    {crystal_level, "tab_training/subtab_awakening/btn_crystal{0}"},
    {buy_wing, "tab_training/subtab_wing/tab_wing/btn_buy_1"},
    {eq_equip, "tab_equip/btn_equip"},
    {eq_level_up, "tab_equip/btn_eq_level_up"},
    {card_equip, "tab_card/cell_card/btn_card_equip/btn_card_slot"},
    {pvp_open, "btn_pvp/pvp_bnt_enter"},
    {shop_package_free, "tab_shop/subtab_package/pack_{0}"},
    {summon_equip, "tab_shop/subtab_summon/summon_equip", ePopup::PopupShop},
    {summon_card, "tab_shop/subtab_summon/summon_card", ePopup::PopupShop},
    {summon_skill, "tab_shop/subtab_summon/summon_skill", ePopup::PopupShop},
    {dungeon_clear_1, "tab_dungeon/tab_1/subtab_dungeon_clear_1/btn_enter", ePopup::PopupDungeon},
    {dungeon_clear_2, "tab_dungeon/tab_1/subtab_dungeon_clear_2/btn_enter", ePopup::PopupDungeon},
    {dungeon_clear_3, "tab_dungeon/tab_1/subtab_dungeon_clear_3/btn_enter", ePopup::PopupDungeon},
    {dungeon_clear_4, "tab_dungeon/tab_1/subtab_dungeon_clear_4/btn_enter", ePopup::PopupDungeon},
    {dungeon_clear_5, "tab_dungeon/tab_3/subtab_dungeon_clear_5/btn_enter", ePopup::PopupDungeon},
    {dungeon_tower_clear, "tab_dungeon/tab_3/subtab_dungeon_clear_5/btn_enter",
     ePopup::PopupDungeon},
    {dungeon_equip_clear, "tab_dungeon/tab_1/subtab_dungeon_clear_3/btn_enter",
     ePopup::PopupDungeon},
};

Way WayTo(const GuideMissionSpecData& mission) {
    for (const Way& way : Ways) {
        if (way.Condition == mission.condition_id) return way;
    }
    return {mission.condition_id, ""};
}

template <class Value>
std::string InGreen(const Value& value) {
    return Format("<color=green>{0:N0}</color>", value);
}

std::string DescribeTraining(const std::string& key, const GuideMissionSpecData& mission) {
    const TrainingSpecData* row = KxSpecData::GetTraining(mission.condition_sub);
    if (!row) return "";
    return ToLocalizedStringFormat(key, InGreen(mission.mission_condition_cnt),
                                   Utils::GetColoredGrade(row->grade),
                                   InGreen(ToLocalizedString("name_" + row->stat)));
}

}  // namespace

bool IsSummon(const GuideMissionSpecData& mission) {
    const eMissionCondition condition = mission.condition_id;
    return condition == summon_equip || condition == summon_card || condition == summon_skill ||
           condition == summon_altar;
}

int GetProgress(const GuideMissionSpecData& mission) {
    return std::min(KxUserData::GetMissionCnt(mission.condition_id, mission.condition_sub),
                    IsSummon(mission) ? MostSummonsShown : mission.mission_condition_cnt);
}

std::string GetDesc(const GuideMissionSpecData& mission) {
    const std::string key = "mission_" + std::string(ToName(mission.condition_id));
    const int need = mission.mission_condition_cnt;
    switch (mission.condition_id) {
        case dungeon_tower_clear:
        case dungeon_equip_clear:
            return ToLocalizedStringFormat(key, InGreen(mission.condition_sub));
        case stage_clear:
            return ToLocalizedStringFormat(key, InGreen(Utils::GetStageName(need)));
        case crystal_level:
            return ToLocalizedStringFormat(
                key, InGreen(need),
                InGreen(ToLocalizedString(Format("crystal_name_{0}", mission.condition_sub))));
        case training:
            return DescribeTraining(key, mission);
        default:
            return ToLocalizedStringFormat(key, InGreen(need));
    }
}

std::string GetHint(const GuideMissionSpecData& mission) {
    switch (mission.condition_id) {
        case stage_clear:
            return ToLocalizedString("mission_how_stage");
        case hero_level:
            return ToLocalizedString("mission_how_level");
        case monster_kill:
        case normalAttack:
        case enhanceAttack:
            return ToLocalizedString("mission_how_fight");
        default:
            return GetDesc(mission);
    }
}

std::string GetGuidPath(const GuideMissionSpecData& mission) {
    int subject = mission.condition_sub;
    if (mission.condition_id == training) {
        if (const TrainingSpecData* row = KxSpecData::GetTraining(subject)) subject = row->type;
    }
    return Format(WayTo(mission).Path, subject);
}

ePopup GetScreenToOpen(const GuideMissionSpecData& mission) {
    return mission.show_hands == 1 ? ePopup::None : WayTo(mission).Opens;
}

std::string MissionFunnelName(int level) {
    const int step = level <= 50 ? 5 : level <= 100 ? 10 : 50;
    return level % step == 0 ? Format("{0:00000}", level) : "";
}

}  // namespace game::GuideRules
