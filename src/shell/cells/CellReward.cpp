#include "shell/cells/CellReward.h"

#include "core/enums/Grade.h"
#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Translation.h"
#include "shell/cells/RewardLook.h"
#include "shell/widgets/TooltipPanel.h"

namespace game {

COMPONENT(CellReward);
COMPONENT(CellRewardNew);

constexpr TweenId Revealing = "Reward_fx";
constexpr TweenId Counting = "changeAnim";
constexpr Color Cover{0.1F, 0.07F, 0.16F, 1};
constexpr float TooltipWidth = 350;
constexpr int GradeA = static_cast<int>(eGrade::a);

void CellReward::Init(const RewardData& reward, eReveal fx) {
    _rewardData = reward;
    Tween::Kill("", this);
    _txtCnt->Tint = White;
    _imgBlind->GetGameObject().SetActive(false);
    _fx->GetGameObject().SetActive(false);
    Refresh(fx);
}

void CellReward::Refresh(eReveal fx) {
    GetGameObject().SetActive(_rewardData._eItemType != eItemType::none);
    const RewardLook look = RewardLook::Of(_rewardData);
    _tile->Show(look.Item);
    _txtUpper->Value = look.Upper;
    _txtSub->Value = look.Caption;
    RefreshCnt();
    const bool isFind = _rewardData._eqSpecData || _rewardData._skillSpecData ||
                        _rewardData._cardUserData || _rewardData._eItemType == eItemType::pet_char;
    if (fx != eReveal::None && isFind) ShowFx(look.Item.Grade, fx, false);
}

void CellReward::Explain() {
    for (const std::string& name :
         {_rewardData._itemType, std::string(ToName(_rewardData._eItemType))}) {
        if (!Translation::Has(name + "_tooltip_title")) continue;
        Sound::Play("click");
        return KxUi::ShowTooltip(*GetGameObject().GetComponent<Rect>(), TooltipWidth,
                                 name + "_tooltip_title", name + "_tooltip_desc");
    }
}

void CellReward::RefreshCnt() {
    const bool isNone = _rewardData._cnt == 0 && _rewardData._eItemType != eItemType::shop;
    _txtCnt->Value = isNone ? "" : RewardLook::CountOf(_rewardData);
}

// The better the find, the larger its light and the longer the wait.
void CellReward::ShowFx(std::string_view grade, eReveal fx, bool isGradeConditionIgnore) {
    static constexpr std::pair<const char*, float> Suspense[] = {
        {"summon3", 0.6F}, {"summon2", 0.75F}, {"summon1", 1}};
    Tween::Kill(Revealing, this);
    const int rank = Utils::GetGradeToInt(grade);
    if (rank < GradeA && !isGradeConditionIgnore) return Sound::Play("eq");
    const int aboveA = std::max(rank - GradeA, 0);
    const auto [sound, size] = Suspense[std::min(aboveA, 2)];
    Sound::Play(sound);

    _imgBlind->Tint = Cover;
    _imgBlind->GetGameObject().SetActive(true);
    _fx->ModelName = Format("SummonFlash_{0}", ToName(eGrade{GradeA + aboveA}));
    _fx->GetGameObject().Scale = {size, size, 1};
    _fx->GetGameObject().SetActive(true);
    _fx->Play("loop");
    const double wait = fx == eReveal::AtOnce ? 0 : RewardLook::SuspenseOf(grade);
    const auto fade = [this](double alpha) {
        _imgBlind->Tint = Faded(Cover, static_cast<float>(alpha));
    };
    Tween::After(wait, this, [this] { Reveal(); })
        .Animate(1, 0, 0.35, fade)
        .RealTime()
        .Id(Revealing);
}

void CellReward::Reveal() {
    Sound::Play("levelUp");
    _fx->Play("play");
}

void CellRewardNew::InitAds() {
    _tile->Show({KxRes::GetAdsIcon()});
    _txtCnt->Value = _txtUpper->Value = _txtSub->Value = "";
    GetGameObject().SetActive(true);
}

void CellRewardNew::RefreshCnt() { _txtCnt->Value = RewardLook::CountOf(_rewardData); }

void CellRewardNew::ChangeCount(int count, bool isPlayAnim) {
    const double old = std::exchange(_rewardData._cnt, count);
    Tween::Kill(Counting, this);
    _txtCnt->Tint = White;
    if (!isPlayAnim || count == old) return RefreshCnt();
    const Color flash = count < old ? Red : Color{0, 1, 0, 1};
    const auto show = [=, this](double share) {
        RewardData shown = _rewardData;
        shown._cnt = std::trunc(std::lerp(old, count, share));
        _txtCnt->Value = RewardLook::CountOf(shown);
        _txtCnt->Tint = Mix(flash, White, static_cast<float>(std::abs(share * 2 - 1)));
    };
    Tween::Start(this).Animate(0, 1, 1, show, eEase::Linear).RealTime().Id(Counting);
}

}  // namespace game
