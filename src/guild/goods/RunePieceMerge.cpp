/*
 * Shows the odds and the price of making core rune pieces, and runs the merge. Chances, price and
 * obstacles come from MergeCorePieces in the rune rules; this view turns them into text. It tells
 * the page around it through two events: Merged after each run and Close when it should give way
 * to the chosen rune.
 */
#include "guild/goods/RunePieceMerge.h"

#include "guild/goods/RuneRules.h"
#include "guild/goods/RuneStone.h"
#include "playerdata/GuildUserData.h"

namespace game {

COMPONENT(RootGuildRunePieceMerge);

void RootGuildRunePieceMerge::RefreshUI() {
    const int need = MergeCorePieces::NeedOfCore();
    // A need of 0 means that the core is at its top level, where pieces have no use.
    if (need == 0) return Close();
    const auto usual = MergeCorePieces::Usual();
    const auto great = MergeCorePieces::Great();
    const auto percentText = [](std::string_view key, double percent) {
        // Bonuses can lift a chance above 100, so 104.5 is shown as 100. The cap is for the text
        // alone; the roll uses the full value.
        return ToLocalizedStringFormat(key, Format("{0:0.##}", std::min(percent, 100.0)));
    };
    const int level = LevelOfRune(eRuneBuffType::core);
    const bool mustWait = !KxUserData::Mine().Guild().IsConditionCoreRuneSumLevel();
    _txtContentInfo->Value =
        mustWait ? ToLocalizedStringFormat("popup_guild_rune_buff_need_sum_level",
                                           KxSpecData::GetNextCoreRuneMergeInfo(level).NeedLevelSum)
                 : ToLocalizedStringFormat("popup_guild_rune_buff_piece_merge_desc", usual.Pieces,
                                           great.Pieces);
    _txtContentInfo->Tint = mustWait ? RuneWaits : RuneText;
    _txtSuccessProb->Value = percentText("popupequiplevelup_over_per", usual.Percent);
    _txtSuccessCnt->Value = Format("+{0}", usual.Pieces);
    _txtGreateSuccessProb->Value = percentText("popupequiplevelup_over_per_2", great.Percent);
    _txtGreateSuccessCnt->Value = Format("+{0}", great.Pieces);
    _coreRunes->Show(KxUserData::GetGuildCoreRunePieceCnt(), need);
    _btnMerge->Show(MergeCorePieces());
}

void RootGuildRunePieceMerge::OnclickMerge() {
    MergeCorePieces merge;
    if (!KxUi::Try(merge)) return;
    const MergeCorePieces::eOutcome outcome = merge.Outcome();
    RefreshUI();
    // Raised after a run that won nothing, too, because the page marks itself for saving in its
    // handler.
    Merged(outcome != MergeCorePieces::Nothing);
    if (outcome == MergeCorePieces::Nothing) {
        Sound::Play("eq");
        return KxUi::ShowAlert(ToLocalizedString("popup_guild_rune_buff_merge_failed_2"));
    }
    const bool isGreat = outcome == MergeCorePieces::GreatSuccess;
    GameObject& outcomeBox = isGreat ? *_goGreateSuccess : *_goSuccess;
    // The amount is asked from the same rules that Do gave by, so the bonus pieces of a great
    // success are counted in.
    KxUi::ShowAlert(ToLocalizedStringFormat(
        "popup_guild_rune_buff_merge_success",
        (isGreat ? MergeCorePieces::Great() : MergeCorePieces::Usual()).Pieces));
    Celebrate({.Sparks = &outcomeBox,
               .Flash = &outcomeBox,
               .Pop = &_coreRunes->GetGameObject(),
               .Sound = isGreat ? "eqOver1" : "eqLevelUp"});
}

}  // namespace game
