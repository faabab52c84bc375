/*
 * Turns counts, times, stats and players into the words and pictures of their widgets. Most of
 * them draw only when Show is called; Countdown also runs by itself, checking the clock in each
 * update, rewriting its text when the whole second differs and calling Done at the end. StatText
 * does the splitting of a stat's sentence, and StatLine merely displays the parts.
 */
#include "shell/kinds/Readouts.h"

#include "backend/Backend.h"
#include "core/clock/KxTimer.h"
#include "core/looks/KxRes.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "core/text/TimeText.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/Stat.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/TitleTable.h"

namespace game {

COMPONENT(ProgressBar);
COMPONENT(Countdown);
COMPONENT(StatLine);
COMPONENT(PlayerBadge);

void ProgressBar::Show(double count, double target) {
    // With a target of 10, a count of 12 is written as "10/10", or "12/10" if Overflows is set,
    // and -3 as "0/10".
    const double written = std::max(Overflows ? count : std::min(count, target), 0.0);
    // A target of zero counts as reached, which also avoids the division.
    ShowShare(target > 0 ? count / target : 1, Utils::GetThousandCommaText(std::floor(written)) +
                                                   "/" + Utils::GetThousandCommaText(target));
}

void ProgressBar::ShowShare(double share, const std::string& text) {
    _gauge->Value = share > 0 ? static_cast<float>(std::min(share, 1.0)) : 0;
    _gauge->Skin = share >= 1 ? "fill-gold" : "fill-blue";
    _txtCount->Value = text;
}

void Countdown::Until(DateTime end) {
    _end = end;
    // While the server's clock is unknown the end is only stored and the text hidden. OnUpdate
    // calls this again once the clock is known and the second differs from the last one written.
    _goShown->SetActive(KxTimer::IsKnown());
    if (KxTimer::IsKnown()) Write(end - KxTimer::GetTime());
}

void Countdown::Clear() {
    _end.reset();
    _goShown->SetActive(false);
}

static std::int64_t WholeSeconds(TimeSpan span) {
    // Rounds down below zero too: half a second left is second 0, half a second past is second -1.
    // A plain cast would make both 0.
    return std::chrono::floor<std::chrono::seconds>(span).count();
}

void Countdown::OnUpdate() {
    if (!_end || !KxTimer::IsKnown()) return;
    const TimeSpan left = *_end - KxTimer::GetTime();
    if (WholeSeconds(left) != _shownSeconds) Until(*_end);
    if (left > TimeSpan(0)) return;
    // Cleared before the call, so Done comes once and its handler can set a new end with Until
    // without losing it.
    _end.reset();
    Done();
}

void Countdown::Write(TimeSpan left) {
    _shownSeconds = WholeSeconds(left);
    // The second is stored before this clamp, so OnUpdate compares like with like, while a late
    // frame still writes zero and no negative time.
    left = std::max(left, TimeSpan(0));
    const std::string time =
        Digits ? Utils::ReplaceTimeLocalizedType2(left) : Utils::ReplaceTimeLocalizedType1(left);
    const std::string words = Words.empty() ? "{0}" : ToLocalizedString(Words);
    _txtTime->Value = Contains(words, "{0}") ? Format(words, time)
                                             : ToLocalizedStringFormat("label_value", words, time);
}

StatText StatText::Of(std::string_view statKey, double value) {
    return Of(statKey, Utils::GetNumberByKMBT(value));
}

StatText StatText::Of(std::string_view statKey, double value, double next) {
    const auto [now, then] = Utils::GetStepByKMBT(value, next);
    return Of(statKey, now, then);
}

// Splits the sentence at its last blank if the number comes after it: "Attack +{0}%" with 12 gives
// the name "Attack" and the value "+12%". In "Deals {0} damage" the last blank follows the number,
// so the filled sentence becomes the name, Value stays empty and Next is passed on bare. A
// sentence without a number is returned as the name alone.
StatText StatText::Of(std::string_view statKey, const std::string& value, const std::string& next) {
    const std::string line = Stat::GetStatName(statKey, "{0}", false);
    const std::size_t number = line.find("{0}");
    const std::size_t blank = line.rfind(' ');
    if (number == line.npos) return {line};
    const bool endsWithNumber = blank != line.npos && blank < number;
    if (!endsWithNumber) return {Stat::GetStatName(statKey, value, true), "", next};
    const std::string amount = line.substr(blank + 1);
    return {line.substr(0, blank), Format(amount, value), next.empty() ? "" : Format(amount, next)};
}

void StatLine::Show(const StatText& stat) {
    _txtName->Value = stat.Name;
    _txtValue->Value = stat.Value;
    if (_txtNext) _txtNext->Value = stat.Next;
    if (_goNext) _goNext->SetActive(!stat.Next.empty());
}

PlayerLook PlayerLook::Mine() {
    return {Backend::Nickname(), KxUserData::GetHeroLevel(), KxUserData::GetProfileIcon(),
            KxUserData::Mine().Title()._equipTitleRno};
}

void PlayerBadge::Show(const PlayerLook& player) {
    const CostumeSpecData* costume = KxSpecData::GetCostume(player.ProfileIcon);
    // An unknown icon clears the face, whereas one that has no costume in the table gets the
    // picture for id 0.
    _imgFace->Sprite = player.ProfileIcon == PlayerLook::UnknownIcon
                           ? ""
                           : KxRes::GetProfileIcon(costume ? costume->costume_id : 0);
    _imgFrame->Sprite = player.Frame;
    _txtName->Value = player.Name;
    _txtLevel->Value = "Lv." + ToText(player.Level);
    _txtLevel->GetGameObject().SetActive(player.Level > 0);
    const TitleSpecData* title = KxSpecData::GetTitle(player.TitleRno);
    // Set both ways, because a badge may be shown again for a player with a title after one
    // without.
    _txtTitle->GetGameObject().SetActive(title != nullptr);
    if (!title) return;
    _txtTitle->Key = title->title_key;
    _txtTitle->Tint = KxRes::GetGradeColor(title->grade);
}

}  // namespace game
