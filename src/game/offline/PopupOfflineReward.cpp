#include "game/offline/PopupOfflineReward.h"

#include "core/PlayerAction.h"
#include "core/enums/GearEnums.h"
#include "core/online/GameLogs.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "core/text/TimeText.h"
#include "engine/figure/Figure.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Flow.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "game/offline/OfflineReward.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shell/KxUi.h"
#include "shell/ads/KxAds.h"
#include "shell/kinds/ItemList.h"
#include "tables/OptionSpecData.h"

namespace game {
namespace {

std::string ToDuration(int seconds) { return Utils::ReplaceTimeLocalizedType1(TimeSpan(seconds)); }

// Two rows, if need be of smaller cells.
void ShowInTwoRows(ItemList& cells, const std::vector<PostItemData>& items) {
    std::vector<RewardData> rewards = RewardsOf(items);
    for (RewardData& reward : rewards) reward._isRandom = 0;  // chosen when it was granted
    const bool isMany = rewards.size() > 8;
    cells.GetGameObject().GetComponent<Grid>()->Columns = isMany ? 5 : 4;
    cells.CellSize = isMany ? 112 : 136;
    cells.Show(rewards);
}

OfflineUserData& Unanswered() { return KxUserData::Mine().Data()._offline; }

// The popups give way to the list of all that the time away has brought.
void Finish() {
    const std::vector<RewardData> paid = std::exchange(Unanswered(), {}).Paid();
    KxUserData::SaveData();
    shellState.ClosePopup(ePopup::PopupOfflineReward);
    shellState.ClosePopup(ePopup::PopupOfflineBonus);
    KxUi::ShowRewards(paid, KxUi::RewardSeconds, "offline_reward_title");
}

// The advert may end when its popups show something else, or nothing. The word of its end may also
// come when the player has just answered.
void TakeBonus(const OfflineUserData& offered) {
    if (Unanswered().IsAnswered()) Unanswered() = offered;
    Unanswered().PayBonus();
    Finish();
}

}  // namespace

// Shows what an advert would add to the reward for the time away, or what was added without one.
class PopupOfflineBonus : public Popup {
public:
    DESCRIBE(PopupOfflineBonus, Popup);

    void Init() {
        const bool isForAdvert = !Unanswered()._isBonusPaid;
        _closePanel->SetActive(isForAdvert);
        _txtDesc->Key = isForAdvert ? "offline_reward_bonus_desc" : "offline_reward_extra_desc";
        _txtTitle->Key = isForAdvert ? "watch_ad" : "offline_reward_title";
        ShowInTwoRows(*_cells, Unanswered()._bonus);
    }

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _closePanel);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);

    // Counts as an advert for those, too, who need not watch it.
    HANDLER(OnClickAdReward) {
        if (Unanswered().IsAnswered()) return;
        KxAds::ShowRewardedAd([offered = Unanswered()] { TakeBonus(offered); }, "offline_bonus");
    }
};

COMPONENT(PopupOfflineBonus);
COMPONENT(PopupOfflineReward);

void PopupOfflineReward::ShowLater() {
    if (Unanswered().IsAnswered()) return;
    KxUi::ReservePopup(ePopup::PopupOfflineReward, [] {
        if (!Unanswered().IsAnswered()) KxUi::Open<PopupOfflineReward>();
    });
}

void PopupOfflineReward::Init() {
    _levelGifts = KxUi::HoldLaterRewards();
    shellState.ClosePopup(ePopup::PopupOfflineBonus);  // of an offer that may be gone

    const OfflineUserData& away = Unanswered();
    const int costume = KxUserData::Mine().GetEquipCostumeId(eWeaponType::dagger);
    _sleeper->ModelName = "costume_" + ToText(costume);
    _txtKillTimeInfo->Value = Format(
        "{0}{1}/{2}{3}", KxSpecData::GetOptionInt("off_reward_kill_cnt"),
        ToLocalizedString("monster_cnt"), OfflineReward::BatchSeconds(), ToLocalizedString("sec"));
    std::string kills = Utils::GetThousandCommaText(away._killCnt);
    if (away._packageKillCnt != 0)
        kills += " <size=20><color=#3f9a3c>+" + ToText(away._packageKillCnt);
    _txtTotalKillCnt->Value = kills;
    const int most = OfflineReward::MaxSeconds();
    _txtTime->Value = ToDuration(away._seconds);
    _txtMaxTime->Value = ToLocalizedString("max") + " " + ToDuration(most);
    _txtBonus->Value = Format("+{0:0.#}%", OfflineUserData::BonusFactor() * 100);
    _rtGauge->Value = static_cast<float>(away._seconds) / std::max(most, 1);
    _goAdvertOffer->SetActive(!away._isBonusPaid);
    ShowInTwoRows(*_cells, away._rewards);
}

void PopupOfflineReward::OnClickReward() {
    if (!IsActive()) return;
    Unanswered()._isBonusPaid ? OnCliclAdsReward() : Finish();
}

void PopupOfflineReward::OnCliclAdsReward() {
    if (IsActive()) KxUi::Open<PopupOfflineBonus>();
}

// A match that begins by itself closes all popups, and is no answer.
void PopupOfflineReward::ClosePopup() {
    if (IsActive() && Touches::IsBackPressed()) Unanswered() = {};
    Popup::ClosePopup();
}

// Operators may ask every player for a number of diagnostic logs.
void PopupOfflineReward::OnClosed() {
    _levelGifts.Release();
    ShowLater();
    int& logsSent = KxUserData::GetKeyValue("is_force_log").valueInt;
    if (KxSpecData::GetOptionValue("force_log") > logsSent) {
        ++logsSent;
        Utils::BackendLog_ForceLog();
    }
    KxUserData::SaveData();
}

static const bool isRestRewardTaken =
    Errands::Answer(ePopup::PopupOfflineReward, [] { Finger::TryTap("OnClickReward"); }) &&
    Errands::Answer(ePopup::PopupOfflineBonus, [] {
        if (KxUserData::Mine().IsAdsRemove()) Finger::TryTap("OnClickAdReward");
    });

static void ComeBackFromNight() { Finger::Sleep(8 * 3600); }

static const bool areRestRewardsShown =
    Showcase::Add("PopupOfflineReward/new", &ComeBackFromNight) &&
    Showcase::Add("PopupOfflineReward/day365", {.Day = 365}, &ComeBackFromNight) &&
    Showcase::Add("PopupOfflineBonus/advert", {.Day = 365},
                  [] {
                      ComeBackFromNight();
                      Finger::Tap("btnWatchAd");
                  }) &&
    Showcase::Add("PopupOfflineBonus/free", {.Day = 365}, [] {
        KxUserData::BuyProduct("pack_ads_remove");
        ComeBackFromNight();
        Finger::Tap("OnClickReward");
    });

}  // namespace game
