/*
 * Draws the pieces that ranking screens share: a medal or words for a place, a podium of three and
 * a season countdown. The podium sorts the rows it gets and hands them to its steps; a step hides
 * itself, asks for the player's looks and appears when they arrive. The timer compares its end
 * with the clock on each CallOneSecend event while it is enabled.
 */
#include "modes/ranking/RankParts.h"

#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/online/UserRuntimeData.h"
#include "core/text/Names.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(PVPRankIconPanel);
COMPONENT(PVPRankingBannerItem);
COMPONENT(PVPRankingBanner);
COMPONENT(SeasonTimer);

// Also guards the index into the three row skins, so -1 and 0 have to fail here.
static bool WinsMedal(int rank) { return rank >= 1 && rank <= 3; }

static std::string MedalOf(int rank) { return WinsMedal(rank) ? "marks/rank_" + ToText(rank) : ""; }

std::string PVPRankIconPanel::RowSkin(int rank) {
    constexpr const char* Skins[] = {"row-first", "row-second", "row-third"};
    return WinsMedal(rank) ? Skins[rank - 1] : "row";
}

void PVPRankIconPanel::Refresh(int startRank, int endRank) {
    const bool hasMedal = WinsMedal(startRank) && (endRank == -1 || endRank == startRank);
    _imgMedal->Sprite = hasMedal ? MedalOf(startRank) : "";
    _imgMedal->GetGameObject().SetActive(hasMedal);
    _txtRank->GetGameObject().SetActive(!hasMedal);
    // Goes first because endRank is -1 by default: Refresh(-1) would otherwise reach the rank_desc
    // branch and print -1 as a place.
    if (startRank == -1) {
        _txtRank->Value = ToLocalizedString("no_ranking");
    } else if (startRank == 0 && endRank == 0) {
        _txtRank->Value = ToLocalizedString("rank_0_to_0_desc");
    } else if (endRank == -1) {
        _txtRank->Value = ToLocalizedStringFormat("rank_desc", startRank);
    } else {
        _txtRank->Value = ToLocalizedStringFormat("rank_btween_desc", startRank, endRank);
    }
}

void PVPRankingBannerItem::SetData(const PVPRankData& row) {
    GetGameObject().SetActive(false);
    // Changes even for an empty row, so that a late answer for the former player no longer matches
    // and cannot bring him back after Clear.
    _awaited = row.gamerInDate;
    if (row.nickName.empty()) return;
    const auto show = [item = Ref(this), place = row.rank](const OtherUserServerData* user) {
        if (item && user && user->_inDate == item->_awaited)
            item->Refresh(place, user->_nickName, user->_titleRno, user->_equipCostumeId);
    };
    UserRuntimeData::GetOtherUserData(row.nickName, row.gamerInDate, show);
}

void PVPRankingBannerItem::Refresh(int /*place*/, const std::string& nickname, int titleRno,
                                   int profileIcon) {
    const CostumeSpecData* costume = KxSpecData::GetCostume(profileIcon);
    const auto look = KxRes::GetUICostumeData(costume ? costume->costume_id : 0);
    if (look) _figure->ModelName = look->Figure;
    _txtNickname->Value = nickname;
    _txtTitle->Value = Utils::GetTitleName(titleRno, true, false);
    GetGameObject().SetActive(true);
}

void RankBanner::ShowRankItems(std::vector<PVPRankData> rows) {
    std::erase_if(rows, [](const PVPRankData& row) { return !WinsMedal(row.rank); });
    // Steps go by order and not by rank, and ties keep the order they came in: ranks 3, 1, 1 and 8
    // end as 1, 1, 3 on steps 0 to 2.
    std::ranges::stable_sort(rows, {}, &PVPRankData::rank);
    for (int step = 0; step < std::min<int>(std::ssize(rows), Steps); ++step)
        ShowItem(step, rows[step]);
}

void RankBanner::Clear() {
    for (int step = 0; step < Steps; ++step) ShowItem(step, {});
}

DateTime SeasonTimer::GetSeasonEnd() {
    return Utils::GetNext5HourWeek() - std::chrono::minutes(65);
}

void SeasonTimer::Follow(std::function<DateTime()> end) {
    _end = std::move(end);
    Refresh();
}

void SeasonTimer::OnEnable() {
    KxEventHandler::CallOneSecend.Add(this, &SeasonTimer::Refresh, eSpan::Enabled);
    Refresh();
}

void SeasonTimer::Refresh() {
    // Asked anew each time, so the countdown runs again once the source gives a later end. An end
    // equal to now still counts as running.
    const DateTime end = _end();
    const bool isOver = end < KxTimer::GetTime();
    _goCounting->SetActive(isOver);
    isOver ? _countdown->Clear() : _countdown->Until(end);
}

}  // namespace game
