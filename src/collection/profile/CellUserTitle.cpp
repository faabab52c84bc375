/*
 * Shows one title with its progress and its buttons to acquire, equip or remove it, and keeps the
 * notice of titles that can be acquired. Show fills the cell for a title and ends in
 * RefreshProgressValue, which later runs alone when the title's progress moves. The buttons change
 * the player's data and then ask for the whole list to be refreshed, because equipping one title
 * also changes how another looks. A rule at the end counts the ready titles and lights the dot.
 */
#include "collection/profile/CellUserTitle.h"

#include "playerdata/progress/TitleUserData.h"
#include "shell/cells/ItemTile.h"
#include "shell/widgets/TextGrade.h"

namespace game {

COMPONENT(CellUserTitle);

// What the title is won for, by the beginning of its condition's name.
static std::string PictureOf(const TitleSpecData& title) {
    // The first match wins, so a longer beginning must stand before a shorter one that it
    // contains: with PVPTier ahead of PVPTier_Pet, the pet titles would get the other picture. A
    // condition that matches none gets the plain title icon.
    static constexpr std::pair<std::string_view, std::string_view> Pictures[] = {
        {"MonsterKill", "icon/offline_reward_title"},
        {"MaxStageNum", "icon/stage_info"},
        {"TotalCostumeCount", "icon/costume"},
        {"TotalWingCount", "icon/wing"},
        {"AwakeningCrystalCount", "icon/awakening"},
        {"SummonLevel", "icon/summon"},
        {"DungeonRecordNum_Gold", "icon/DungeonGold"},
        {"DungeonRecordNum_Awaken", "icon/DungeonCrystal"},
        {"DungeonRecordNum_Equipment", "icon/DungeonEq"},
        {"DungeonRecordNum_Card", "icon/DungeonCard"},
        {"DungeonRecordNum_Tower", "icon/DungeonTower"},
        {"DailyCount", "icon/attendance"},
        {"SelfGoodsExp", "icon/guild"},
        {"GuildDungeon", "icon/guild_dungeon"},
        {"GuildRuneLevel", "icon/rune_buff"},
        {"PVPTier_Pet", "icon/PvpPet"},
        {"PVPTier", "icon/Pvp"},
        {"VIPLevel", "icon/vip"},
        {"CompleteMissionMarathon", "icon/new_user_mission"},
        {"HaveCard", "icon/card"},
        {"HaveEquipment", "icon/equipment"},
        {"HaveSkill", "icon/skill"},
        {"SkillMaster", "icon/skill"},
        {"HavePet", "icon/pet_char"},
        {"PetAdventure", "icon/pet_adventure"},
        {"GetWingEssence", "icon/essence"},
        {"AltarLevel", "icon/altar"},
        {"CollectLevel", "icon/collection"},
        {"EventFree", "icon/event"},
        {"AdsView", "icon/ads_remove"},
    };
    const std::string_view condition = ToName(title.title_condition_type);
    const auto* found = std::ranges::find_if(
        Pictures, [=](const auto& row) { return condition.starts_with(row.first); });
    return std::string(found == std::end(Pictures) ? "icon/title" : found->second);
}

void CellUserTitle::OnCreate() {
    // Added once per cell, not per title, so it looks at whatever title the cell holds now. A cell
    // that has none yet or is hidden does nothing, and one whose share has not moved is spared the
    // redraw.
    KxEventHandler::CallRefreshTitleCondition.Add(this, [this] {
        const bool isShown = _data && IsActiveAndEnabled();
        if (isShown && _data->GetConditionValueToRate() != _shownRate) RefreshProgressValue();
    });
}

void CellUserTitle::Show(const Title& title) {
    const bool isOwned = title->IsHaveTitle();
    const std::string grade(ToName(title->grade));
    _data = title;
    // Only the part before the first underscore names the skin, so grades that differ after it
    // share one. Without an underscore the whole name is used.
    _imgGradeBG->Skin = "cell-" + grade.substr(0, grade.find('_'));
    _imgGradeBG->Tint = isOwned ? White : ItemTile::Unowned;
    _imgPicture->Sprite = PictureOf(*title);
    _imgPicture->Tint = isOwned ? White : Color{1, 1, 1, 0.6F};
    _imgWash->Tint = KxRes::GetGradeColor(title->grade);
    _imgWash->GetGameObject().SetActive(isOwned);
    _txtGrade->Init(grade);
    _txtTitleName->Key = title->title_key;
    _txtTitleName->Tint = Mix(KxRes::GetGradeColor(title->grade), White, 0.3F);
    _txtStat->Value = ToLocalizedStringFormat("label_value", ToLocalizedString("stay_stat_desc"),
                                              title->GetOptionToString());
    _txtCondition->Value = title->GetConditionToString();
    _txtUserHaveRate->GetGameObject().SetActive(title->have_user_cnt > 0);
    // The rate is asked for only when somebody has the title.
    if (title->have_user_cnt > 0) _txtUserHaveRate->Value = title->GetHaveUserRateToString();
    _goIsLock->SetActive(!isOwned);
    _goEquiped->SetActive(title->IsEquiped());
    RefreshProgressValue();
}

// Draws what can change while the title stays the same. The share is kept for the listener in
// OnCreate to compare with. The gauge gives way once the title is ready or owned, as there is
// nothing left to fill.
void CellUserTitle::RefreshProgressValue() {
    const bool isReady = IsReadyToAcquire(*_data);
    _shownRate = _data->GetConditionValueToRate();
    _gaugeUI->ShowShare(_shownRate, _data->GetConditionValueToString());
    _gaugeUI->GetGameObject().SetActive(!isReady && !_data->IsHaveTitle());
    _btnAcquisition->SetActive(isReady);
    _imgFrame->Skin = isReady ? "row-ready" : _data->IsHaveTitle() ? "row" : "row-done";
}

void CellUserTitle::SetSelected(bool isSelected) {
    // An unselected cell does not touch the title here, so it can be deselected before it has one.
    // Of the two buttons at most one shows, and neither for a title he lacks.
    const bool isAtHand = isSelected && _data->IsHaveTitle();
    _goSelect->SetActive(isSelected);
    _btnEquip->SetActive(isAtHand && !_data->IsEquiped());
    _btnUnEquip->SetActive(isAtHand && _data->IsEquiped());
}

void CellUserTitle::OnClickEquip() {
    KxUserData::EquipTitle(_data->rNo);
    // Celebrated before the list is refreshed, since the refresh can hide the very button that
    // sparks.
    Celebrate({.Sparks = _btnEquip.Get(), .Sound = "eq"});
    KxEventHandler::CallRefreshTitleList();
}

void CellUserTitle::OnClickUnequip() {
    KxUserData::UnequipTitle();
    KxEventHandler::CallRefreshTitleList();
}

void CellUserTitle::OnClickAcquisition() {
    // A refusal leaves before anything is saved or celebrated.
    if (!KxUserData::AcquisitionTitle(_data->rNo))
        return KxUi::ShowAlert(ToLocalizedString("title_acquisition_error"));
    KxUserData::SaveData();
    Celebrate({.Sparks = _btnAcquisition.Get(),
               .Flash = &GetGameObject(),
               .Pop = &_imgGradeBG->GetGameObject(),
               .Sound = "collect_levelup"});
    KxEventHandler::CallRefreshTitleList();
}

// It runs at every kill. The list is told only of a title that has just come into reach.
static void CheckTitleDot(int) {
    static std::ptrdiff_t announced = 0;
    // The parameter is not needed: the count is taken over all titles each time.
    const std::ptrdiff_t ready = std::ranges::count_if(KxSpecData::GetTitleAll(), IsReadyToAcquire);
    KxNoti::Set("btn_profile/tab_obtainable", ready > 0);
    // The new count is stored whether it rose or fell. From 2 to 3 the list is told; when one is
    // acquired and it falls back to 2, it is not, but the next rise to 3 counts again.
    if (std::exchange(announced, ready) < ready) KxEventHandler::CallRefreshTitleList();
}

static const bool hasTitleRule = KxNoti::AddRule(eNoti::CheckTitleNoti, &CheckTitleDot);

}  // namespace game
