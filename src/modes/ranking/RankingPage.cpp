/*
 * Shows one ranking at a time: up to a hundred rows, the podium, and our own row or a notice that
 * we have none. Show stores the ranking and Load blanks the page, then fills the list and our row
 * independently, from a cache while it is fresh and by a request otherwise. The caches do not
 * record which ranking they came from, so a caller that switches to another must expire them
 * before Show.
 */
#include "modes/ranking/RankingPage.h"

#include "backend/Backend.h"
#include "game/dev/Finger.h"

namespace game {

COMPONENT(CellRank);
COMPONENT(RankingPage);

static constexpr int RowsOfARanking = 100;
static constexpr std::string_view VillagerMark = "·NPC";  // no player can wear it

int Ranking::UsualCacheSeconds() {
    return KxSpecData::GetOptionInt("pvp_pet_ui_ranking_update_time", 360);
}

void CellRank::Show(const RankRow& row) {
    // Our own row keeps its skin even in the first three places; the medal and the tint of the
    // name still go by rank.
    _imgRow->Skin = IsMine(row.Data) ? "row-own" : PVPRankIconPanel::RowSkin(row.Data.rank);
    _rankIconPanel->Refresh(row.Data.rank);
    _txtName->Value = row.Data.nickName;
    constexpr eGrade MedalGrades[] = {eGrade::sss, eGrade::ss, eGrade::s};
    const int rank = row.Data.rank;
    constexpr float Paleness = 0.5F;  // the rows are coloured, too
    _txtName->Tint = rank >= 1 && rank <= 3
                         ? Mix(KxRes::GetGradeColor(MedalGrades[rank - 1]), White, Paleness)
                         : White;
    _txtPoint->Value = row.Score;
}

void RankingPage::OnCreate() {
    KxEventHandler::CallWeek5HourdPass.Add(this, [this] {
        // Both caches go before Load, which would otherwise show last week's rows while they still
        // count as fresh. The podium is cleared by hand because Load does not touch it and a step
        // without a new row keeps its player.
        ExpireList();
        ExpireMyRow();
        _banner->Clear();
        // A page that has not been given a ranking has no id, and Load would raise an alert for
        // it.
        if (_ranking.Id) Load();
    });
}

void RankingPage::Show(Ranking ranking) {
    _ranking = std::move(ranking);
    Load();
}

// A popup that plays its closing tween can still be active, so it is ruled out separately. A page
// without a popup around it needs only to be active.
bool RankingPage::IsInView() const {
    const Popup* host = GetGameObject().GetComponentInParent<Popup>();
    return IsActiveAndEnabled() && !(host && host->IsPlayingCloseTween());
}

void RankingPage::Load() {
    if (!IsInView()) return;
    // Stops a LoadList that still waits, so that its reply cannot fill the page after the ranking
    // has changed.
    StopAllRoutines();
    _scrollView->GetGameObject().SetActive(false);
    _myRow->GetGameObject().SetActive(false);
    _goUnranked->SetActive(false);
    if (!_ranking.Id) return Fail("not_finding_user_data");
    if (_best && !_best->IsRefresh()) {
        ShowRows(_best->List);
    } else {
        StartRoutine(LoadList());
    }
    // Does not wait for the list: our row can appear while the list is loading or after it has
    // failed.
    LoadMyRow();
}

Routine RankingPage::LoadList() {
    Token block = CvsLoading::Block(_ranking.LoadingKey);
    const BackendReply reply = co_await Backend::GetRankList(*_ranking.Id, RowsOfARanking);
    // Let go before the reply is handled, so that the block does not outlast the wait; the token
    // would otherwise hold it to the end of the routine.
    block.Release();
    // The page may have closed during the wait. Nothing is stored or announced then, and the next
    // showing asks again.
    if (!IsInView()) co_return;
    if (!reply.IsSuccess()) {
        Fail("rank_checking_desc");
        co_return;
    }
    _best = OtherUserRankData{BaseServerData(_ranking.CacheSeconds), {}};
    for (const JsonValue& row : reply.Body["rows"].Elements())
        _best->List.push_back(PVPRankData::Read(row));
    ShowRows(_best->List);
}

void RankingPage::LoadMyRow() {
    if (_mine && !_mine->IsRefresh()) return ShowMyRow(&_mine->Data);
    // Without AskMine neither our row nor the unranked notice appears, as Load has hidden both.
    if (!_ranking.AskMine) return;
    _ranking.AskMine([page = Ref(this)](const PVPRankData* row) {
        if (!page) return;
        const Ranking& ranking = page->_ranking;
        // Only a found row is cached. A player without one is asked about again at the next Load,
        // by which time OnUnranked may have given him a row.
        if (row) page->_mine = MyRankData{BaseServerData(ranking.CacheSeconds), *row};
        page->ShowMyRow(row);
        if (!row && ranking.OnUnranked) ranking.OnUnranked();
    });
}

void RankingPage::Fail(std::string_view key) {
    KxUi::ShowAlert(ToLocalizedString(key), 2.5);
    if (_ranking.OnFailure) _ranking.OnFailure();
}

RankRow RankingPage::ToRow(const PVPRankData& data) const {
    return {data,
            _ranking.Describe ? _ranking.Describe(data) : Utils::GetThousandCommaText(data.point)};
}

void RankingPage::ShowRows(const std::vector<PVPRankData>& rows) {
    std::vector<RankRow> shown;
    for (const PVPRankData& row : rows) shown.push_back(ToRow(row));
    _scrollView->GetGameObject().SetActive(true);
    _scrollView->Show(std::move(shown));
    // The banner takes its own copy, so its filtering and sorting leave the cached list as it was.
    _banner->ShowRankItems(rows);
    _goVillagers->SetActive(std::ranges::any_of(
        rows, [](const PVPRankData& row) { return row.nickName.ends_with(VillagerMark); }));
}

void RankingPage::ShowMyRow(const PVPRankData* row) {
    _myRow->GetGameObject().SetActive(row != nullptr);
    _goUnranked->SetActive(!row);
    if (row) _myRow->Show(std::vector{ToRow(*row)});
}

void ShowSampleRanking(RankingPage& page, double bestScore, int myRank) {
    Finger::Wait(0.5);
    constexpr const char* Names[] = {"Marigold", "WWWWWWWWWWWW", "あさひのパン屋さん", "<b>Crumbs",
                                     "아침이"};
    const auto rowOf = [&](int rank) {
        // Falls off slowly with rank: the first has bestScore * 50 / 50, the whole of it, rank 51
        // has half and rank 100 about a third.
        const double share = bestScore * 50 / (49 + rank);
        // A damage in its short form is thousands and a fraction.
        const double fraction = std::fmod(bestScore, 1);
        // Keeps the fraction of the best score on every row: from 12345.5, rank 51 has a share of
        // 6172.75, which becomes 6000 + 0.5.
        const double score =
            fraction == 0 ? std::floor(share) : std::floor(share / 1000) * 1000 + fraction;
        const bool isMine = rank == myRank;
        return PVPRankData{isMine ? Backend::UserInDate() : "",
                           rank - 1,
                           rank,
                           isMine ? Backend::Nickname() : Names[(rank - 1) % std::size(Names)],
                           static_cast<int>(score),
                           score};
    };
    std::vector<PVPRankData> rows;
    for (int rank = 1; rank <= RowsOfARanking; ++rank) rows.push_back(rowOf(rank));
    page.ShowRows(rows);
    const PVPRankData mine = rowOf(myRank);
    page.ShowMyRow(&mine);
    // Needs a page whose banner is the podium. Calling Refresh on its items goes past the request
    // in SetData, so they appear without an answer.
    const Ref<PVPRankingBanner> podium = dynamic_cast<PVPRankingBanner*>(page._banner.Get());
    for (int i = 0; i < 3; ++i)
        podium->_items[i]->Refresh(i + 1, rows[i].nickName, 8 * i + 1, 5 * i + 3);
}

}  // namespace game
