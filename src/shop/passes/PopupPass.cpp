#include "engine/dev/Checks.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/daily/PassUserData.h"
#include "shell/kinds/ListTab.h"
#include "shop/passes/PassBoard.h"
#include "tables/Localized.h"

namespace game {

// The table also holds calendars and the first missions.
static bool IsLadder(std::string_view type) {
    return !Contains(type, "new_user_mission") && !Contains(type, "attendance_check");
}

class PopupPass : public Popup {
public:
    DESCRIBE(PopupPass, Popup);

private:
    FIELD(Ref<PassBoard>, _board);
    FIELD(Ref<ItemList>, _typeTabs);

    void OnEnable() override {
        std::vector<TabItem> tabs;
        _passType.clear();
        for (const PassFamily& family : KxSpecData::GetPassDic()) {
            const std::string name(ToName(family.Type));
            if (!IsLadder(name) || Contains(name, "event")) continue;
            _passType.push_back(family.Type);
            tabs.push_back({ToLocalizedString("pass_title_" + name), "btn_pass/subtab_" + name});
        }
        _typeTabs->Show(std::move(tabs));
        _typeTabs->Select(
            static_cast<int>(std::ranges::find(_passType, _curType) - _passType.begin()));
        _board->Show(_curType);
    }

    HANDLER(OnClickPassType, int index) { _board->Show(_curType = _passType[index]); }

    std::vector<ePassType> _passType;
    ePassType _curType = ePassType::attendance;
};
COMPONENT(PopupPass);

static void CheckPassTexts(Checks::Faults& faults) {
    for (const PassFamily& family : KxSpecData::GetPassDic()) {
        const std::string name(ToName(family.Type));
        for (const char* prefix : {"pass_title_", "pass_desc_", "pass_my_"}) {
            if (IsLadder(name) && !KxSpecData::HasLocalized(prefix + name)) {
                faults.push_back(Format("Pass: there is no text {0}{1}", prefix, name));
            }
        }
    }
}

static const bool arePassesChecked = Checks::Add(eCheck::Tables, &CheckPassTexts);

static void ShowUnclaimedPass(bool isBought) {
    PassUserData& passes = KxUserData::GetPassUserData() = {};
    for (int id = 1; isBought && id <= std::ssize(KxSpecData::GetPassList(ePassType::attendance));
         ++id) {
        passes.SetPaid(ePassType::attendance, id);
    }
    KxNoti::Check(eNoti::CheckPassAllNoti);
    Showcase::Open(ePopup::PopupPass);
}

static const bool arePassesShown =
    Showcase::Add("PopupPass/new") && Showcase::Add("PopupPass/taken", {.Day = 365}) &&
    Showcase::Add("PopupPass/waiting", {.Day = 7}, [] { ShowUnclaimedPass(false); }) &&
    Showcase::Add("PopupPass/bought", {.Day = 365}, [] { ShowUnclaimedPass(true); }) &&
    Showcase::Measure("pass_open_ms", "PopupPass") &&
    Showcase::Measure("pass_claim_all_ms", "PopupPass/bought", [] { Finger::Tap("btnClaimAll"); });

static void ClaimAllPasses() {
    const auto claim = [] { Finger::TryTap("btnClaimAll"); };
    claim();
    Finger::FollowDots(claim);
}

static const bool hasPassErrand = Errands::Add({.Name = "passes",
                                                .Screen = ePopup::PopupPass,
                                                .Rest = 1,
                                                .IsDue = [] { return KxNoti::IsShow("btn_pass"); },
                                                .Do = &ClaimAllPasses});

}  // namespace game
