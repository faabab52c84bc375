#include "game/offline/PopupOfflineReward.h"

#include "core/KxEventHandler.h"
#include "core/PlayerAction.h"
#include "core/enums/GearEnums.h"
#include "core/online/GameLogs.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "core/text/TimeText.h"
#include "engine/figure/Figure.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Flow.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "game/offline/OfflineReward.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shell/KxUi.h"
#include "shell/ads/KxAds.h"
#include "shell/kinds/ItemList.h"
#include "tables/OptionSpecData.h"

namespace game {
namespace {

std::string ToDuration(int seconds) { return Utils::ReplaceTimeLocalizedType1(TimeSpan(seconds)); }

// Two rows, if need be of smaller cells.
void ShowInTwoRows(ItemList& cells, const std::vector<RewardData>& rewards) {
    const bool isMany = rewards.size() > 8;
    cells.GetGameObject().GetComponent<Grid>()->Columns = isMany ? 5 : 4;
    cells.CellSize = isMany ? 112 : 136;
    cells.Show(rewards);
}

// The share that an advert adds, once.
class TakeOfflineBonus : public PlayerAction {
public:
    explicit TakeOfflineBonus(OfflineClaim& claim) : _claim(claim) {}

    std::string_view Obstacle() const override { return _claim.IsBonusPaid ? Silent : ""; }

private:
    std::string LogTag() const override { return "offline_bonus"; }

    void Do() override {
        _claim.IsBonusPaid = true;
        Give(_claim.Bonus);
        for (RewardData& reward : _claim.Paid) reward._cnt += OfflineReward::BonusOf(reward._cnt);
    }

    OfflineClaim& _claim;
};

// The advert may end when its popups show something else, or nothing.
void PayBonus(OfflineClaim& claim) {
    if (!TakeOfflineBonus(claim).Run()) return;
    if (auto* popup = KxUi::GetPopup<PopupOfflineReward>()) popup->Finish(claim);
    shellState.ClosePopup(ePopup::PopupOfflineBonus);
}

}  // namespace

// Shows what an advert would add to the reward for the time away.
class PopupOfflineBonus : public Popup {
public:
    DESCRIBE(PopupOfflineBonus, Popup);

    void Init(std::shared_ptr<OfflineClaim> claim) {
        _claim = std::move(claim);
        const bool isForAdvert = !KxUserData::Mine().IsAdsRemove();
        _closePanel->SetActive(isForAdvert);
        _txtDesc->Key = isForAdvert ? "offline_reward_bonus_desc" : "offline_reward_extra_desc";
        _txtTitle->Key = isForAdvert ? "watch_ad" : "offline_reward_title";
        ShowInTwoRows(*_cells, _claim->Bonus);
    }

private:
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _closePanel);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);

    HANDLER(OnClickAdReward) {
        if (!_claim || _claim->IsBonusPaid) return;
        KxAds::ShowRewardedAd([claim = _claim] { PayBonus(*claim); }, "offline_bonus");
    }

    std::shared_ptr<OfflineClaim> _claim;
};

COMPONENT(PopupOfflineBonus);
COMPONENT(PopupOfflineReward);

void PopupOfflineReward::Init(const OfflineReward& earned, Token counters) {
    _counters = std::move(counters);
    _levelGifts = KxUi::HoldLaterRewards();
    _claim = std::make_shared<OfflineClaim>();
    _claim->Paid = earned.Rewards;
    for (RewardData reward : earned.Rewards) {
        reward._cnt = OfflineReward::BonusOf(reward._cnt);
        if (reward._cnt > 0) _claim->Bonus.push_back(std::move(reward));
    }

    const int costume = KxUserData::Mine().GetEquipCostumeId(eWeaponType::dagger);
    _sleeper->ModelName = "costume_" + ToText(costume);
    _txtKillTimeInfo->Value =
        Format("{0}{1}/{2}{3}", earned.BatchKills, ToLocalizedString("monster_cnt"),
               earned.BatchSeconds, ToLocalizedString("sec"));
    std::string kills = Utils::GetThousandCommaText(earned.Kills);
    if (earned.PackageKills != 0)
        kills += " <size=20><color=#3f9a3c>+" + ToText(earned.PackageKills);
    _txtTotalKillCnt->Value = kills;
    _txtTime->Value = ToDuration(earned.Seconds);
    _txtMaxTime->Value = ToLocalizedString("max") + " " + ToDuration(earned.MaxSeconds);
    _txtBonus->Value = Format("+{0:0.#}%", OfflineReward::BonusFactor() * 100);
    _rtGauge->Value = static_cast<float>(earned.Seconds) / std::max(earned.MaxSeconds, 1);
    _goAdvertOffer->SetActive(!KxUserData::Mine().IsAdsRemove());  // he gets it anyway
    ShowInTwoRows(*_cells, earned.Rewards);
}

void PopupOfflineReward::OnClickReward() {
    if (KxUserData::Mine().IsAdsRemove()) return OnCliclAdsReward();
    if (IsActive()) Finish(*_claim);
}

void PopupOfflineReward::OnCliclAdsReward() {
    if (IsActive()) KxUi::Open<PopupOfflineBonus>(_claim);
}

void PopupOfflineReward::Finish(const OfflineClaim& claim) {
    if (&claim == _claim.get()) ClosePopup();
    std::vector<RewardData> rewards = claim.Paid;
    for (RewardData& reward : rewards) reward._isRandom = 0;
    _levelGifts.Release();
    KxUi::ShowRewards(rewards, KxUi::RewardSeconds, "offline_reward_title");
}

// Operators may ask every player for a number of diagnostic logs.
void PopupOfflineReward::OnClosed() {
    _counters.Release();
    _levelGifts.Release();
    KxEventHandler::CallGoldCntRefresh();
    KxEventHandler::CallProfileUiRefresh();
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
