/*
 * Draws a reward from the cell's own copy of it and can uncover it with sound and effect. Init
 * stores the copy and puts the cell back to rest, then Refresh draws tile, captions and count and
 * may start ShowFx. The count goes through the virtual RefreshCnt, which CellRewardNew replaces,
 * adding a count that runs from the old number to the new. The cover and the count are tweens with
 * separate ids, so one can be stopped without the other.
 */
#include "shell/cells/CellReward.h"

#include "core/enums/Grade.h"
#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Translation.h"
#include "shell/cells/RewardLook.h"
#include "shell/widgets/TooltipPanel.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(CellReward);
COMPONENT(CellRewardNew);

constexpr TweenId Revealing = "Reward_fx";
constexpr TweenId Counting = "changeAnim";
constexpr Color Cover{0.1F, 0.07F, 0.16F, 1};
constexpr float TooltipWidth = 350;
constexpr int GradeA = static_cast<int>(eGrade::a);

constexpr float NarrowCell = 100;
constexpr float TinyCell = 80;  // a word above the picture would break in two

// It would bury the picture of a narrow cell, whose tooltip says the same.
static bool IsLongCaption(std::string_view words) {
    constexpr std::size_t MostBytes = 12;  // four characters of kr, jp and tw
    // The size is in bytes, so twelve Latin letters still pass. A space or line break makes even a
    // short caption long, since it could wrap.
    return words.size() > MostBytes || words.find_first_of(" \n") != words.npos;
}

// The name by which the texts explain it, or "".
static std::string TopicOf(const RewardData& reward) {
    // The reward's own type name is tried first, then the name of its kind, so a special text wins
    // over the general one.
    for (const std::string& name : {reward._itemType, std::string(ToName(reward._eItemType))}) {
        if (Translation::Has(name + "_tooltip_title")) return name;
    }
    return "";
}

void CellReward::Init(const RewardData& reward, eReveal fx) {
    _rewardData = reward;
    Tween::Kill("", this);
    // A reused cell may have been left in mid-flash or under its cover. This has to happen before
    // Refresh, which may switch cover and effect on again.
    _txtCnt->Tint = White;
    _imgBlind->GetGameObject().SetActive(false);
    _fx->GetGameObject().SetActive(false);
    Refresh(fx);
}

void CellReward::Refresh(eReveal fx) {
    GetGameObject().SetActive(_rewardData._eItemType != eItemType::none);
    Button* button = GetGameObject().GetComponent<Button>();
    // The same topic test guards Explain, so the button can be pressed only when there is
    // something to tell.
    if (button) button->Interactable = !TopicOf(_rewardData).empty();
    const RewardLook look = RewardLook::Of(_rewardData);
    _tile->Show(look.Item);
    // At a width of 90 a short word stays and a long one goes; at 70 the upper text is dropped
    // whatever its length.
    const auto fitting = [this](const std::string& words) {
        return IsNarrowerThan(NarrowCell) && IsLongCaption(words) ? "" : words;
    };
    _txtUpper->Value = IsNarrowerThan(TinyCell) ? "" : fitting(look.Upper);
    // Where grade and stars take the upper edge, it stands above the cell.
    const std::optional<float> height = GetGameObject().GetComponent<Rect>()->H;
    const bool isAbove = !look.Item.Grade.empty();
    // Just one edge is set and the other cleared, because a reused cell may still hold the edge of
    // the reward before. A bottom offset of the full height lifts the text over the cell.
    _txtUpper->GetRect().Top = isAbove ? std::nullopt : std::optional(4.0F);
    _txtUpper->GetRect().Bottom = isAbove ? height : std::nullopt;
    _txtSub->Value = fitting(look.Caption);
    RefreshCnt();
    // Only equipment, skills, cards and pets are revealed; other rewards appear plainly even if
    // the caller asks for an effect.
    const bool isFind = _rewardData._eqSpecData || _rewardData._skillSpecData ||
                        _rewardData._cardUserData || _rewardData._eItemType == eItemType::pet_char;
    if (fx != eReveal::None && isFind) ShowFx(look.Item.Grade, fx, false);
}

void CellReward::Explain() {
    const std::string topic = TopicOf(_rewardData);
    if (topic.empty()) return;
    const CostumeSpecData* costume = _rewardData._eItemType == eItemType::costume
                                         ? KxSpecData::GetCostume(_rewardData._id)
                                         : nullptr;
    Sound::Play("click");
    // A costume that is found in its table puts its own name in the title, while the description
    // stays that of the topic.
    KxUi::ShowTooltip(*GetGameObject().GetComponent<Rect>(), TooltipWidth,
                      costume ? costume->name_key : topic + "_tooltip_title",
                      topic + "_tooltip_desc");
}

bool CellReward::IsNarrowerThan(float width) const {
    const float own = GetGameObject().GetComponent<Rect>()->W;
    // A width of 0 counts as not narrow, so no text is cut on the strength of it.
    return own > 0 && own < width;
}

void CellReward::RefreshCnt() {
    // A count of 0 is hidden, except for shop rewards, whose text is left to CountOf.
    const bool isNone = _rewardData._cnt == 0 && _rewardData._eItemType != eItemType::shop;
    _txtCnt->GetGameObject().SetActive(!isNone);
    _txtCnt->Value = isNone ? "" : RewardLook::CountOf(_rewardData, IsNarrowerThan(NarrowCell));
}

void CellReward::ShowFx(std::string_view grade, eReveal fx, bool isGradeConditionIgnore) {
    // This runs even for a low grade that then only makes a sound, so no earlier reveal goes on
    // beneath it.
    Tween::Kill(Revealing, this);
    if (Utils::GetGradeToInt(grade) < GradeA && !isGradeConditionIgnore) return Sound::Play("eq");
    const Suspense suspense = Suspense::Of(grade);
    Sound::Play(suspense.Sound);

    _imgBlind->Tint = Cover;
    _imgBlind->GetGameObject().SetActive(true);
    _fx->ModelName = suspense.Flash;
    _fx->GetGameObject().Scale = {suspense.FlashSize, suspense.FlashSize, 1};
    _fx->GetGameObject().SetActive(true);
    _fx->Play("loop");
    // The cover is opaque during the wait; then Reveal plays the effect and the cover's alpha runs
    // from 1 to 0. Only AtOnce skips the wait: None passed straight to this method waits as Slow
    // does.
    const double wait = fx == eReveal::AtOnce ? 0 : suspense.Seconds;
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
    // The stored reward is not touched, so GetRewardData still returns the one before.
    _tile->Show({KxRes::GetAdsIcon()});
    _txtCnt->Value = _txtUpper->Value = _txtSub->Value = "";
    GetGameObject().SetActive(true);
}

// Unlike the base method this does not hide a count of 0, so a number that runs down to 0 stays
// readable.
void CellRewardNew::RefreshCnt() { _txtCnt->Value = RewardLook::CountOf(_rewardData); }

void CellRewardNew::ChangeCount(int count, bool isPlayAnim) {
    // The target is stored at once, so GetRewardData is ahead of the number on screen. A second
    // call during the run starts from that target, not from the number shown.
    const double old = std::exchange(_rewardData._cnt, count);
    Tween::Kill(Counting, this);
    _txtCnt->Tint = White;
    if (!isPlayAnim || count == old) return RefreshCnt();
    const Color flash = count < old ? Red : Color{0, 1, 0, 1};
    const auto show = [=, this](double share) {
        // The running number goes into a copy, so the stored count keeps its final value.
        RewardData shown = _rewardData;
        // From 10 to 20, a share of 0.55 gives 15.5 and shows 15; a share of 1 gives exactly 20.
        shown._cnt = std::trunc(std::lerp(old, count, share));
        _txtCnt->Value = RewardLook::CountOf(shown);
        // The weight of white goes 1, 0, 1 at shares 0, 0.5 and 1, so the colour is strongest
        // halfway and gone at the end.
        _txtCnt->Tint = Mix(flash, White, static_cast<float>(std::abs(share * 2 - 1)));
    };
    Tween::Start(this).Animate(0, 1, 1, show, eEase::Linear).RealTime().Id(Counting);
}

}  // namespace game
