#include "shell/guide/UiUnlockBtn.h"

#include <algorithm>

#include "core/KxEventHandler.h"
#include "core/enums/Grade.h"
#include "core/looks/GradeText.h"
#include "core/online/KxIap.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/Vip.h"
#include "playerdata/store/Loading.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/frames/Felt.h"
#include "tables/Localized.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/TitleTable.h"
#include "tables/live/EventTables.h"

namespace game {

COMPONENT(UiUnlockBtn);

// Calls its handlers whenever its object is shown.
class EnableEvent : public Component {
public:
    DESCRIBE(EnableEvent);

private:
    FIELD(Event<>, OnEnableEvt);

    void OnEnable() override { OnEnableEvt(); }
};
COMPONENT(EnableEvent);

namespace {

using enum eButtonUnlockType;
using Condition = eButtonUnlockCondition;

constexpr std::string_view DayPackKey = "day_pack_1_state";
enum DayPackState { DayPackPassedOver = -1, DayPackNotOffered, DayPackOffered };

// The red dots that may light when a button opens.
constexpr std::pair<eButtonUnlockType, eNoti> DotRules[] = {
    {btn_appshare, eNoti::CheckAppShareNoti},
    {btn_shop_package, eNoti::CheckShopPack},
    {btn_transcendence_dungeon, eNoti::CheckDungeonNoti},
    {btn_wing, eNoti::CheckEssenceNoti},
    {btn_special_event, eNoti::CheckSpecialAttendanceCheckNoti},
    {btn_special_event, eNoti::CheckSpecialEventBuff},
    {btn_special_event, eNoti::CheckSpecialEventDailyReward},
    {btn_special_event, eNoti::CheckSpecialEventWarmingup},
};

bool HoldsCardOfGrade(int least) {
    return std::ranges::any_of(KxUserData::GetCardList(), [=](CardUserData& card) {
        const CardSpecData* row = card.GetCardSpecData();
        return row && card.IsHave() && Utils::GetGradeToIdx(row->grade) >= least;
    });
}

bool IsLockedBy(const ContentsUnlockSpecData& row) {
    switch (row.unlock_codition) {
        case Condition::card:
            return !HoldsCardOfGrade(row.unlock_codition_cnt);
        case Condition::mission:
        case Condition::hero_level:
            return Utils::IsContentLock(row.button);
        case Condition::skill_max_level:
            return KxUserData::Mine().GetSkillMaxLevel() <= row.unlock_codition_cnt;
        default:
            return false;
    }
}

// None for a condition that leaves it to others.
std::optional<bool> IsVisibleBy(const ContentsUnlockSpecData& row) {
    switch (row.visible_condition) {
        case Condition::hero_level:
            return KxUserData::GetHeroLevel() >= row.visible_condition_cnt;
        case Condition::mission:
            return KxUserData::GetMission()._missionLv > row.visible_condition_cnt;
        case Condition::skill_max_level:
            return KxUserData::Mine().GetSkillMaxLevel() >= row.visible_condition_cnt;
        default:
            return {};
    }
}

std::string RequirementOf(const ContentsUnlockSpecData& row) {
    const std::string key = "mission_condi_desc_" + std::string(ToName(row.unlock_codition));
    if (row.unlock_codition != Condition::card)
        return ToLocalizedStringFormat(key, row.unlock_codition_cnt);
    return ToLocalizedStringFormat(
        key, Utils::GetColoredGrade(ToName(static_cast<eGrade>(row.unlock_codition_cnt))));
}

bool IsOutOfSeason(eButtonUnlockType button) {
    return (button == btn_event && !KxSpecData::GetEvent()) ||
           (button == btn_special_event && !KxSpecData::GetSpecialEvent());
}

}  // namespace

void UiUnlockBtn::OnCreate() {
    if (!_go) _go = &GetGameObject();
    _specData = KxSpecData::GetContentsUnlock(_btnType);
    if (_btnType == content_day_pack) shellState.RefreshDayPack.Add(this, &UiUnlockBtn::RefreshUI);
    if (_specData && _specData->unlock_codition == Condition::card) {
        _isTab = true;
        KxEventHandler::CallAddCard.Add(this, &UiUnlockBtn::RefreshUI);
    } else {
        KxEventHandler::CallHeroLevelUp.Add(this, &UiUnlockBtn::RefreshUI);
        KxEventHandler::CallMissionClear.Add(this, &UiUnlockBtn::RefreshUI);
    }
    KxEventHandler::CallDayPass.Add(this, &UiUnlockBtn::RefreshUI);
    if (_txtDesc) KxSpecData::TextsChanged().Add(this, [this] { _txtDesc->Value = GetReason(); });
    ApplyRow();
}

void UiUnlockBtn::RefreshUI() {
    const auto isOpen = [this] { return !_isLocked && _go->IsActive(); };
    const bool wasOpen = isOpen();
    ApplyRow();
    if (!wasOpen && isOpen() && KxUi::GetPopupCount() == 0)
        Celebrate({.Sparks = &*_go, .Pop = &*_go, .Sound = "eqLevelUp"});
}

void UiUnlockBtn::ApplyRow() {
    if (IsOutOfSeason(_btnType)) {
        GetGameObject().SetActive(false);
        return;
    }
    ShowLock(_specData && IsLockedBy(*_specData));
    if (!_specData) return;
    if (const std::optional<bool> isVisible = IsVisibleBy(*_specData); isVisible && !_isTab) {
        _go->SetActive(*isVisible);
    }
    RunExtras();
    KxUserData::ApplyFirstOpenContentsSetting();
}

void UiUnlockBtn::OnClickLock() {
    if (_isLocked) KxUi::ShowAlert(GetReason());
}

std::string UiUnlockBtn::ReasonOf(eButtonUnlockType type) {
    const ContentsUnlockSpecData* row = KxSpecData::GetContentsUnlock(type);
    return row ? RequirementOf(*row) : "";
}

std::string UiUnlockBtn::GetReason() const { return _specData ? RequirementOf(*_specData) : ""; }

void UiUnlockBtn::ShowLock(bool isLocked) {
    _isLocked = isLocked;
    if (_txtDesc) _txtDesc->Value = GetReason();
    for (const Ref<GameObject>& object : _goLocks) object->SetActive(!isLocked);
    if (!_goLock) return;
    _goLock->SetActive(isLocked);
    if (_goUnlock) _goUnlock->SetActive(!isLocked);
    if (_btn) _btn->Interactable = !isLocked;
}

void UiUnlockBtn::RunExtras() {
    for (const auto& [button, rule] : DotRules) {
        if (button == _btnType) KxNoti::Check(rule);
    }
    if (_btnType == btn_vip) KxUserData::VipBuffRewardCheck();
    if (_btnType == content_day_pack) RefreshDayPack();
    if (_btnType == btn_new_user_mission && KxUserData::IsNewUserMissionAllRewarded()) {
        _go->SetActive(false);
    }
}

// The offer comes once, and only to a player who has no SSS star yet.
void UiUnlockBtn::RefreshDayPack() {
    const auto state = [] { return KxUserData::GetKeyValue(DayPackKey).valueInt; };
    if (state() == DayPackNotOffered) {
        if (!Utils::IsContentLock(content_day_pack)) {
            const bool hasStar =
                KxUserData::GetTitleProgressData(eTitleCondiType::HaveEquipmentStar_SSS)._value > 0;
            KxUserData::SetKeyValue(DayPackKey, hasStar ? DayPackPassedOver : DayPackOffered);
            const auto show = [] {
                if (!KxIap::IsStoreClosed) KxUi::OpenFromHud(ePopup::Popup2DayPackage);
            };
            if (!hasStar) KxUi::ReservePopup(ePopup::Popup2DayPackage, show);
        }
        KxNoti::Check(eNoti::CheckDayPack);
    }
    const bool isOfUse = !KxIap::IsStoreClosed || KxUserData::Mine().GetProductBuyCnt("day_pack_1");
    GetGameObject().SetActive(state() == DayPackOffered && isOfUse);
}

}  // namespace game
