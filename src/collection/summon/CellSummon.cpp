/*
 * Drives a panel for one kind of summon: the free first draw, the draw for an advert, the paid
 * draws, and the level with its reward. Draws go through Press, which deals with a missing network
 * and the advert, and then RunSummon, which makes the draw and shows the finds. A success raises
 * callSummoned, and the enabled panels answer it with RefreshUI. _shownLevel holds the level shown
 * last, so that RefreshReward can celebrate a rise.
 */
#include "collection/summon/CellSummon.h"

#include "core/rules/PlayRules.h"
#include "engine/device/Device.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "shell/ads/KxAds.h"
#include "shell/guide/GuidContent.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

COMPONENT(CellSummon);

namespace {

Event<> callSummoned;  // all panels follow, since several may show one kind

// Takes the summon by value, so the finds are read from the very object that KxUi::Try has run and
// not from the const copy in the lambda of Press.
void RunSummon(Summon summon, eSummonType type) {
    if (!KxUi::Try(summon)) return;
    if (auto* results = KxUi::GetOpenPopup<PopupSummonReward>()) {
        results->Init(summon.Finds(), type);  // opening it anew would fade it in again
    } else {
        KxUi::Open<PopupSummonReward>(summon.Finds(), type);
    }
    callSummoned();
}

bool HasAdvertButton(eSummonType type) {
    using enum eButtonUnlockType;
    if (type == eSummonType::altar || type == eSummonType::pet_char) {
        // The altar has no advert button and pet_char has one without an unlock; the other kinds
        // wait for theirs.
        return type == eSummonType::pet_char;
    }
    return !Utils::IsContentLock(type == eSummonType::equipment ? btn_ads_equip_summon
                                 : type == eSummonType::skill   ? btn_ads_skill_summon
                                                                : btn_ads_card_summon);
}

std::string DrawsText(const Summon& summon) {
    return ToLocalizedStringFormat("summon_cnt", summon.Count());
}

}  // namespace

std::string SummonTitle(eSummonType type) {
    const std::string_view drawn = type == eSummonType::altar ? "altar_candle" : ToName(type);
    return ToLocalizedStringFormat("summon_title", ToLocalizedString(drawn));
}

void CellSummon::SetType(eSummonType type) {
    // The last level belongs to the old kind. Without the reset, a change from a kind at level 3
    // to one at level 5 would be celebrated as a rise.
    if (std::exchange(_summonType, type) != type) _shownLevel = 0;
    RefreshUI();
}

void CellSummon::OnEnable() {
    for (Event<>* change :
         {&callSummoned, &KxEventHandler::CallDayPass, &KxEventHandler::CallHeroLevelUp,
          &KxEventHandler::CallMissionClear, &KxEventHandler::CallVipLevelRefresh}) {
        change->Add(this, &CellSummon::RefreshUI, eSpan::Enabled);
    }
    Wallet::Changed(eItemType::pet_summon_ticket)
        .Add(this, &CellSummon::RefreshCurrencyText, eSpan::Enabled);
    // A rise that came while the panel was disabled is not celebrated when it opens.
    _shownLevel = 0;
    RefreshUI();
}

void CellSummon::RefreshUI() {
    const bool isFirstDue = !KxUserData::GetFirstSummon(_summonType);
    _goFreeBtn->GetGameObject().SetActive(isFirstDue);
    _goFreeBtn->Value =
        ToLocalizedStringFormat("summon_free", Summon(_summonType, Summon::First).Count());
    for (const Ref<GameObject>& lock : _goFreeLocks) lock->SetActive(isFirstDue);

    // A count below 0 is shown as 0.
    const int adverts = std::max(KxUserData::GetSummonAdsCnt(_summonType), 0);
    _goAdsBtn->SetActive(!isFirstDue && HasAdvertButton(_summonType));
    _btnAds->LooksEnabled = adverts > 0;
    _txtCntAds->Value = DrawsText(Summon(_summonType, Summon::Advert));
    _txtRewardAdsCnt->Value = Format(adverts > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}",
                                     adverts, ProfileUserData::DailyAdsSummons);
    for (const Ref<UIRedDot>& dot : _adsRedDots) {
        dot->SetPath(Format("tab_shop/subtab_shop/btn_ads{0}", static_cast<int>(_summonType)));
    }

    const std::string guidePath =
        Format("tab_shop/subtab_summon/summon_{0}",
               _summonType == eSummonType::equipment ? "equip" : ToName(_summonType));
    // Guide 0 gets the path while the first draw is due, and the others get it afterwards. When it
    // is due, i = 0 compares true with true, and i = 1 compares false with true.
    for (std::size_t i = 0; i < _guides.size(); ++i) {
        _guides[i]->SetPath((i == 0) == isFirstDue ? guidePath : "");
    }
    RefreshCurrencyText();
    RefreshReward();
}

void CellSummon::RefreshCurrencyText() {
    // One index serves both lists, so _paidDots needs as many entries as _btnsPaid. Index 0 goes
    // with Button1 and a path that ends in 1, index 1 with Button2 and a path that ends in 2.
    for (int i = 0; i < std::ssize(_btnsPaid); ++i) {
        const Summon summon(_summonType, i == 0 ? Summon::Button1 : Summon::Button2);
        _btnsPaid[i]->Show(summon);
        _btnsPaid[i]->GetGameObject().GetComponentInChildren<Text>()->Value = DrawsText(summon);
        _paidDots[i]->SetPath(
            Format("tab_shop/subtab_shop/btn_{0}{1}", ToName(_summonType), i + 1));
    }
}

void CellSummon::RefreshReward() {
    const bool hasLevels = _summonType != eSummonType::altar;
    const int level = KxUserData::GetSummonLevel(_summonType);
    const std::string levelText = hasLevels ? Format(" <color=orange>Lv.{0}</color>", level) : "";
    // A panel may lack the title or the level text, so each is tested before use.
    if (_txtTitle) _txtTitle->Value = SummonTitle(_summonType) + levelText;
    if (_txtLevel) _txtLevel->Value = Format("Lv.{0}", level);
    _goLevel->SetActive(hasLevels);
    _gauge->ShowShare(KxUserData::GetSummonExpPer(_summonType),
                      KxUserData::GetSummonExpText(_summonType));
    const std::optional<RewardData> reward = SummonLevelReward(_summonType).Shown();
    _goRewardRoot->SetActive(reward.has_value());
    if (reward) _cellReward->Init(*reward);

    // The level is stored on each call, even without a level text. The first showing finds 0 and
    // stays quiet; 4 and then 5 celebrates, 5 and then 5 does not.
    const int before = std::exchange(_shownLevel, level);
    if (_txtLevel && before != 0 && level > before) {
        Celebrate({.Sparks = &_gauge->GetGameObject(),
                   .Pop = &_txtLevel->GetGameObject(),
                   .Sound = "collect_levelup"});
    }
}

void CellSummon::Press(Summon::eWay way) {
    if (!Device::IsNetworkReachable()) {
        return KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
    }
    if (IsTouchLocked) return;
    _autoSummonType = way;
    const Summon summon(_summonType, way);
    // Holds copies and not the panel, so the draw still matches the press if the panel changes its
    // kind while an advert plays.
    const auto run = [summon, type = _summonType] { RunSummon(summon, type); };
    // An advert draw that is not allowed goes straight to KxUi::Try, so no advert is played for
    // it.
    if (way != Summon::Advert || !summon.IsAllowed()) return run();
    KxAds::ShowRewardedAd(run, Format("{0}_summon", ToName(_summonType)));
}

void CellSummon::OnClickBtnAds() {
    // Until the first draw has been taken, this button gives that draw and no advert.
    Press(KxUserData::GetFirstSummon(_summonType) ? Summon::Advert : Summon::First);
}

void CellSummon::SummonAgain() {
    // Depends on the order of Summon::eWay: Button1 and the ways after it can be repeated, those
    // before it cannot.
    if (_autoSummonType >= Summon::Button1) Press(_autoSummonType);
}

void CellSummon::OnClickReward() {
    if (!KxUi::Try(SummonLevelReward(_summonType), 2)) return;
    Celebrate({.Sparks = _goRewardRoot.Get(), .Sound = ""});
    // Other panels may show the same reward, so they are told as after a draw.
    callSummoned();
}

void CellSummon::OnClickSummonPercent() {
    KxUi::ShowSummonOdds(_summonType, KxUserData::GetSummonLevel(_summonType));
}

}  // namespace game
