/*
 * Shows how a board of leaves ended: its rewards, the bonus reached and the buttons that lead on.
 * ShowPopup reads the board once and derives all texts and visibility from whether it is cleared,
 * blown or merely stopped. It hands the bonus to LeafBonusBar, while the cost of going on is drawn
 * separately by RefreshPrice.
 */
#include "events/leaves/PopupMapleReward.h"

namespace game {

COMPONENT(LeafBonusBar);

void LeafBonusBar::Show(const LeafBoard& board, double seconds) {
    const LeafBonus bonus = board.Bonus();
    _txtCurPer->Value = Format(ToLocalizedString("maple_bonus"), bonus.Percent);
    _txtNextPer->Value = Format("{0}%", bonus.NextPercent);
    _txtOpenCnt->Value = Format("{0}/{1}", board.OpenRewards(), bonus.NextCount);
    Fill(bonus.Share, seconds);
}

void LeafBonusBar::Fill(double share, double seconds) {
    Tween::Kill("", this);
    // Each step is kept in _share, so a fill that starts before the last one has ended goes on
    // from where the gauge stands instead of jumping.
    const auto set = [this](double value) {
        _share = value;
        _sldPer->Value = static_cast<float>(value);
    };
    if (seconds == 0) return set(share);
    Tween::Start(this).RealTime().Animate(_share, share, seconds, set);
}

void LeafBonusBar::Cheer() {
    Celebrate({.Sparks = &_txtCurPer->GetGameObject(),
               .Flash = &GetGameObject(),
               .Pop = &_txtCurPer->GetGameObject(),
               .Sound = "collect_levelup"});
}

COMPONENT(PopupMapleReward);

void PopupMapleReward::ShowPopup(const EventSpecData& event) {
    const LeafBoard board(event);
    const bool isCleared = board.IsCleared(), isBlown = board.IsBlown();
    const std::vector<RewardData> rewards = board.Rewards();
    GetGameObject().SetActive(true);
    _txtTitle->Key = isCleared ? "maple_reward_title2" : "maple_reward_title";
    _txtWords->Key = isCleared ? "maple_cleared_desc"
                     : isBlown ? "maple_blown_desc"
                               : "maple_stop_desc";
    _goClock->SetActive(isBlown);
    _goSun->SetActive(!isBlown);
    _bonus->Show(board);
    _cells->GetGameObject().SetActive(!rewards.empty());
    _cells->Show(rewards);
    _goCloseBtn->SetActive(!isCleared);
    // Cancel belongs to a board the player stopped himself. A blown one offers the paid continue
    // instead, and a cleared one leaves nothing to go back to.
    _goCancel->SetActive(!isCleared && !isBlown);
    _btnContinue->GetGameObject().SetActive(isBlown);
    // The list is empty when, for instance, the first leaf was a clock; the same button then
    // promises a new board, not a reward.
    _txtTake->Key = rewards.empty() ? "maple_new_board" : "receive";
    _imgTake->Skin = isCleared ? "button-green" : "button-blue";
    Sound::Play(isCleared ? "dungeon_clear" : "openPopup");
    _goSheet->Scale = {0.8F, 0.8F, 1};
    Tween::Start(this).RealTime().To(_goSheet, &Transform::Scale, {1, 1, 1}, 0.2, eEase::OutBack);
}

void PopupMapleReward::RefreshPrice(const EventSpecData& event) {
    _btnContinue->Show(ContinueLeaves(event));
}

}  // namespace game
