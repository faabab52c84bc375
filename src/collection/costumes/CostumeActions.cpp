/*
 * Holds the rules for owning, sorting, buying, wearing and improving costumes. RecordOf gives a
 * view of the player's record that also works for costumes not owned, and the obstacles and prices
 * of the actions are worked out from it. Changes go to the player's data itself, never to that
 * view. A costume is sold either for gems through BuyCostume or by an event, to which
 * GoToCostumeEvent leads, and IsSoldByEvent keeps the two apart.
 */
#include "collection/costumes/CostumeActions.h"

#include "core/clock/KxTimer.h"
#include "playerdata/events/EventUserData.h"
#include "shell/Screen.h"
#include "shell/flows/EventLink.h"
#include "stats/HeroView.h"
#include "tables/live/EventTables.h"

namespace game {

CostumeUserData RecordOf(const CostumeSpecData& row) {
    const CostumeUserData* owned = KxUserData::Mine().Costume()._costumeList.Find(row.costume_id);
    // Returned by value: changing the result does not change the player's record.
    if (owned) return *owned;
    CostumeUserData blank;
    blank._costumeId = row.costume_id;
    // The two default costumes count as owned at level 1 even without a record; others start at
    // level 0 and not owned.
    blank._isHave = IsDefaultCostume(row);
    blank._level = blank._isHave ? 1 : 0;
    return blank;
}

bool IsDefaultCostume(const CostumeSpecData& row) {
    return row.costume_id == CostumeUserData::DefaultDaggerId ||
           row.costume_id == CostumeUserData::DefaultBowId;
}

bool IsWorn(const CostumeSpecData& row) {
    return KxUserData::Mine().GetEquipCostumeId(row.weapon_type) == row.costume_id;
}

// At end_new_date itself the costume is no longer new.
bool IsNewCostume(const CostumeSpecData& row) { return KxTimer::GetTime() < row.end_new_date; }

bool IsSoldByEvent(const CostumeSpecData& row) {
    const EventSpecData* festival = KxSpecData::GetSpecialEvent();
    // The special event is compared separately, and an event_id of 0 does not match it.
    return IsRunningEvent(row.event_id) ||
           (row.event_id != 0 && festival && festival->rNo == row.event_id);
}

std::vector<Costume> GetWardrobe(eWeaponType weapon) {
    std::vector<Costume> costumes = KxSpecData::GetCostumeList(weapon);
    // False sorts before true, hence the negations: default costumes come first, then new ones,
    // then the rest, each group by sorting_idx. The time is taken once, so that a costume cannot
    // change groups in the middle of the sort. Ties keep the order of the table.
    std::ranges::stable_sort(costumes, {}, [now = KxTimer::GetTime()](Costume row) {
        return std::tuple(!IsDefaultCostume(*row), !(now < row->end_new_date), row->sorting_idx);
    });
    return costumes;
}

void GoToCostumeEvent(const CostumeSpecData& row) {
    const std::string& key = row.event_guide_key;
    if (!IsSoldByEvent(row)) return KxUi::ShowAlert(ToLocalizedString("impossible_purchase_item"));
    if (key == "event_popup_shop" || key == "event_popup_exchange") {
        FollowEventLink(row.event_id, key);
        return;
    }
    // An unknown key ends here without a word.
    if (key != "special_event_popup" && key != "special_event_shop") return;
    if (!KxUserData::Mine().Event().IsWarmingupAllClear())
        return KxUi::ShowAlert(ToLocalizedString("btn_get_special_event_costume_fail_toast"));
    const ePopup page =
        key == "special_event_shop" ? ePopup::PopupTicketHeroShop : ePopup::PopupTicketHero;
    Popup* training = KxUi::GetOpenPopup(ePopup::PopupTraining);
    if (!training) return;
    // The training page is closed before the event page opens from the HUD; if it is not open,
    // nothing happens.
    training->ClosePopup();
    KxUi::OpenFromHud(page);
}

std::string_view BuyCostume::Obstacle() const {
    if (RecordOf(_row)._isHave) return Silent;
    // All three must hold. A costume that an event sells is refused here even if it has a gem
    // price.
    const bool isOffered = _row.purchase_type == "gem" && _row.IsShow() && !IsSoldByEvent(_row);
    return isOffered ? "" : "impossible_purchase_item";
}

std::string BuyCostume::LogTag() const { return Format("Purchase CostumeId:{0}", _row.costume_id); }

std::string_view WearCostume::Obstacle() const {
    if (!RecordOf(_row)._isHave) return Silent;
    return IsWorn(_row) ? "costume_equipped_alert" : "";
}

void WearCostume::Do() {
    // The record changes first, then the hero's weapon is refreshed.
    KxUserData::EquipCostume(_row.weapon_type, _row.costume_id);
    HeroView::RefreshWeapon();
}

std::string_view LevelUpCostume::Obstacle() const {
    const CostumeUserData costume = RecordOf(_row);
    if (!costume._isHave) return Silent;
    const bool isAtTop = IsDefaultCostume(_row) || costume.IsMaxLevel() ||
                         costume._level >= KxSpecData::GetCostumeLevelSpecCount(_row.costume_id);
    return isAtTop ? "popupequip_desc4" : "";
}

std::vector<Price> LevelUpCostume::Prices() const {
    // The price stands in the row of the level to be reached: a costume at level 4 pays by row 5.
    // Without such a row the list is empty, so it is Obstacle that has to stop a costume at the
    // top.
    const CostumeLevelSpecData* next =
        KxSpecData::GetCostumeLevelInfo(_row.costume_id, RecordOf(_row)._level + 1);
    if (!next) return {};
    const bool takesCloth = _row.level_item_type == eItemType::costume_dagger_level_up_mat ||
                            _row.level_item_type == eItemType::costume_bow_level_up_mat;
    // An item type other than the two cloths is asked for in the amount 0, which leaves the
    // transcend material as the price.
    return {{_row.level_item_type, takesCloth ? next->GetNeedMatCountForSale() : 0},
            {eItemType::costume_transcend_mat, next->need_transcend_amount}};
}

// Works on the record itself, as a raised level in RecordOf's copy would be lost.
void LevelUpCostume::Do() { ++KxUserData::Mine().GetCostume(_row.costume_id)->_level; }

bool TranscendCostume::IsDue() const {
    const CostumeUserData costume = RecordOf(_row);
    return costume._isHave && !IsDefaultCostume(_row) && costume.IsCanTranscend();
}

std::string_view TranscendCostume::Obstacle() const {
    if (!IsDue()) return Silent;
    // The costume is due, yet a need of 0 means that no further step exists.
    return RecordOf(_row).GetTranscendPriceInfo().NeedMat == 0 ? "costume_transcend_max" : "";
}

std::vector<Price> TranscendCostume::Prices() const {
    const CostumeTranscendPrice price = RecordOf(_row).GetTranscendPriceInfo();
    // Any weapon but the dagger pays with the bow's cloth.
    const eItemType cloth = _row.weapon_type == eWeaponType::dagger
                                ? eItemType::costume_dagger_level_up_mat
                                : eItemType::costume_bow_level_up_mat;
    return {{cloth, price.NeedLevelMat}, {eItemType::costume_transcend_mat, price.NeedMat}};
}

ChanceAction::Words TranscendCostume::Wording() const {
    return {"costume_transcend_upgrade_desc1", "costume_transcend_upgrade_desc2"};
}

void TranscendCostume::OnSuccess() { KxUserData::Mine().GetCostume(_row.costume_id)->Transcend(); }

}  // namespace game
