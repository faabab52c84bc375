/*
 * Answers questions about unlocks, passes, bonuses and presets from the player's data and the
 * tables. Unlock rows go through IsUnlocked, which buttons and skill slots share but treat
 * differently when a row is missing. The bonus functions add up percents from VIP, packages,
 * costumes or stats and return them as fractions. Changing a preset is the one sequence with
 * state: a named tween counts the cool-down in Shared().PRESET_DURATION, and TryChangePreset makes
 * its other checks before starting it.
 */
#include "core/rules/PlayRules.h"

#include <cmath>

#include "core/Constants.h"
#include "core/enums/StageType.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "game/GameState.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Alerts.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"
#include "tables/modes/TranscendTables.h"

namespace game::Utils {
namespace {

// The id under which IsCanPresetChange finds its own running tween again.
constexpr auto PresetTimer = "PRESET_DELAY";
// In seconds.
constexpr double PresetCoolDown = 4.5;

double VipBonus(eVipBuffType buff) { return KxSpecData::GetVipBonus(buff); }

// The percent that a package adds once it is bought.
double PackageBonus(std::string_view productKey) {
    // The purchase is checked first, so an unbought package adds 0 even though the shop has a row
    // for it.
    const ShopSpecData* row =
        KxUserData::GetProduct(productKey) ? KxSpecData::GetShop(productKey) : nullptr;
    return row ? row->reward_count_01 : 0;
}

bool IsUnlocked(const ContentsUnlockSpecData& row) {
    const int count = row.unlock_codition_cnt;
    switch (row.unlock_codition) {
        using enum eButtonUnlockCondition;
        case hero_level:
            return KxUserData::GetHeroLevel() >= count;
        case mission:
            // Strictly greater, because the player has to be past the mission, while a hero level
            // counts as soon as it is reached. With a count of 10, hero level 10 is enough but the
            // mission level must be 11.
            return KxUserData::GetMission()._missionLv > count;
        case have_equipment_sss_star:
            return KxUserData::HaveEquipmentSSSStar(count);
        case have_equipment_ss_4:
            // This condition takes no count, so the row's number is ignored.
            return KxUserData::HaveEquipmentSS4Star();
        case skill_max_level:
            return KxUserData::HaveSssSkillLevel(count);
        default:
            // A condition not handled above leaves the content open.
            return true;
    }
}

// Unlike a button, a slot opens only by a level or a mission.
bool IsSlotOpen(eButtonUnlockType slot) {
    using enum eButtonUnlockCondition;
    const ContentsUnlockSpecData* row = KxSpecData::GetContentsUnlock(slot);
    // A slot without a row stays closed, the opposite of a button in IsContentLock.
    return row && (row->unlock_codition == hero_level || row->unlock_codition == mission) &&
           IsUnlocked(*row);
}

}  // namespace

bool IsContentLock(eButtonUnlockType button) {
    const ContentsUnlockSpecData* row = KxSpecData::GetContentsUnlock(button);
    return row && !IsUnlocked(*row);
}

int GetMaxSkillSlot() {
    using enum eButtonUnlockType;
    const auto slots = {slot_skill_1, slot_skill_2, slot_skill_3,
                        slot_skill_4, slot_skill_5, slot_skill_6};
    // Counts the open slots and does not look for the highest one: if 1 and 3 are open and 2 is
    // closed, the result is 2.
    return static_cast<int>(std::ranges::count_if(slots, IsSlotOpen));
}

// Stops at the first row that has the buff in either column, so the answer is the lowest level
// only while the rows run upwards by level.
int GetVipUnlockLevel(eVipBuffType buff) {
    for (const VipSpecData& row : KxSpecData::GetVips()) {
        if (row.buff_type_01 == buff || row.buff_type_02 == buff) return row.level;
    }
    return 0;
}

double GetPassMyCnt(ePassType pass) {
    switch (pass) {
        case ePassType::stage:
            return KxUserData::GetBestStage();
        case ePassType::level:
            return KxUserData::GetHeroLevel();
        case ePassType::summon:
            return KxUserData::GetSummonCount();
        case ePassType::attendance:
            return KxUserData::GetDailyCount();
        default:
            // Event passes are recognised by their name, so a new one needs "event_" in it to
            // count monster kills; otherwise its progress stays 0.
            return Contains(ToName(pass), "event_") ? std::floor(KxUserData::GetMonsterKill()) : 0;
    }
}

float GetAddGameSpeed() {
    // The bonus is a percent: 50 gives a factor of 1.5.
    return 1 + KxSpecData::GetVipBonus(eVipBuffType::add_game_speed) * 0.01f;
}

double GetItemDropPer(bool isOnlyAddPer) {
    // With isOnlyAddPer the basic chance is left out and only the player's additions remain. The
    // percents are summed before the division: 5, 3 and 2 make 0.1.
    const double base = isOnlyAddPer ? 0 : KxSpecData::GetOptionValue("hero_item_drop_per");
    return (base + HeroView::GetStats().item_drop_per + VipBonus(eVipBuffType::add_item_per)) *
           0.01;
}

double GetOfflineRewardAddPer() { return PackageBonus(PRODUCT_OFFLINE_REWARD_ADD_PER) * 0.01; }

double GetCrystalDungeonRewardAddPer() {
    return (VipBonus(eVipBuffType::add_crystal_dungeon_reward) +
            PackageBonus(PRODUCT_CRYSTAL_DUNGEON_ADD_PER)) *
           0.01;
}

double GetTrainingDiscountPer() {
    // The three discounts add up and do not compound: 10, 5 and 5 percent give 0.2.
    return (PackageBonus(PRODUCT_TRAINING_DISCOUNT) + VipBonus(eVipBuffType::training_need_price) +
            CostumeBonus(KxUserData::Mine(), eCostumeBonus::TrainingDiscount)) *
           0.01;
}

// Asking has an effect: a yes starts the cool-down even if the caller then changes nothing, so it
// should be the last check before the change.
bool IsCanPresetChange() {
    if (Tween::IsRunning(PresetTimer)) {
        // PRESET_DURATION holds the seconds already passed, so 1.5 leaves 3.0.
        const double left = PresetCoolDown - Shared().PRESET_DURATION;
        KxUi::ShowAlert(ToLocalizedStringFormat("preset_cool_desc", FormatNumber(left, "F1")));
        return false;
    }
    const auto setPassed = [](double seconds) { Shared().PRESET_DURATION = seconds; };
    // Clears the value left by the last run at once, without waiting for the tween's first step.
    setPassed(0);
    Tween::Start(nullptr)
        .Animate(0, PresetCoolDown, PresetCoolDown, setPassed, eEase::Linear)
        .Id(PresetTimer);
    return true;
}

bool TryChangePreset(int preset) {
    // Choosing the current preset again is no change; it brings no alert and costs no cool-down.
    if (preset == KxUserData::Mine().GetPresetIdx()) return false;
    // The week's ban is checked at the entry, and no preset may bring such a skill in later.
    if (gameState.IsOnOrComes(eStageType::DungeonTranscend) &&
        KxSpecData::HoldsTranscendDungeonBanSkill(KxUserData::GetEquipSkills(preset))) {
        KxUi::ShowAlert(ToLocalizedString("popup_transcend_dungeon_enter_error"));
        return false;
    }
    // Comes after the ban, since a refused preset must not start the cool-down.
    if (!IsCanPresetChange()) return false;
    KxUserData::SetPresetIdx(preset);
    WarnOfEmptyPreset(preset);
    return true;
}

bool IsEmptyPreset(int preset) { return KxUserData::Mine().Skills().IsEmptyPreset(preset); }

void WarnOfEmptyPreset(int preset) {
    // Presets count from 0 in the data but from 1 for the player, so preset 0 is announced as 1.
    if (IsEmptyPreset(preset))
        KxUi::ShowAlert(ToLocalizedStringFormat("preset_empty_desc", preset + 1),
                        KxUi::UntilTouched);
}

// Level 3 gives 1800. Beginning with 200.0 makes the whole product a double, so level times level
// is never computed as an int.
int GetCloverExp(int level) { return Truncate<int>(200.0 * level * level); }

int GetWingEssenceInventorySize() {
    return Truncate<int>(
        CostumeBonus(KxUserData::Mine(), eCostumeBonus::EssenceSlots, ESSENCE_INVEN_MAX_CNT));
}

bool IsPvpUserData(eItemType type) {
    using enum eItemType;
    // A kind that joins the arena record has to be added here as well, or callers that ask will
    // not know to save that record.
    const auto kept = {shop,
                       costume_dagger_level_up_mat,
                       costume_bow_level_up_mat,
                       pvp_exchange,
                       ticket_pvp,
                       pvp_score,
                       pvp_pet_exchange,
                       ticket_pvp_pet,
                       pvp_pet_score};
    return std::ranges::count(kept, type) > 0;
}

// The frame rate is halved while the camera is switched off.
int GetGameFrame() { return shellState.IsCameraOff ? 30 : 60; }

}  // namespace game::Utils
