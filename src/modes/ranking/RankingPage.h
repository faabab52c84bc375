#pragma once

#include "core/online/BaseServerData.h"
#include "modes/ranking/RankParts.h"

namespace game {

// What tells one ranking of players from another.
struct Ranking {
    std::optional<std::string> Id;
    std::string LoadingKey = "GetPVPData";
    int CacheSeconds = 0;  // at 0 every showing asks
    // How a score is written; as a plain number without it.
    std::function<std::string(const PVPRankData&)> Describe{};
    // Asks for our own row, as `KxUserData::GetMyPvpRankData` does.
    std::function<void(KxUserData::RankCallback)> AskMine{};
    std::function<void()> OnUnranked{};  // pushes the score, so that there is a row next time
    std::function<void()> OnFailure{};   // the player has been told that there is no list

    static int UsualCacheSeconds();
};

struct RankRow {
    PVPRankData Data;
    std::string Score;
};

// `rank-row`
class CellRank : public ListCell<RankRow> {
public:
    DESCRIBE(CellRank);

    void Show(const RankRow& row) override;

protected:
    virtual bool IsMine(const PVPRankData& row) const { return row.IsMine(); }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<PVPRankIconPanel>, _rankIconPanel);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtPoint);
};

// `ranking-page`: the best three on their podium, the best hundred, our own row and the time left.
// It loads again at the weekly reset.
class RankingPage : public Component {
public:
    DESCRIBE(RankingPage);

    void Show(Ranking ranking);  // whenever it has come into view
    void ExpireList() { _best.reset(); }
    void ExpireMyRow() { _mine.reset(); }

    // For rows that come from elsewhere.
    void ShowRows(const std::vector<PVPRankData>& rows);
    void ShowMyRow(const PVPRankData* row);

    FIELD(Ref<RankBanner>, _banner);
    FIELD(Ref<SeasonTimer>, _timer);

private:
    struct OtherUserRankData : BaseServerData {
        std::vector<PVPRankData> List;
    };
    struct MyRankData : BaseServerData {
        PVPRankData Data;
    };

    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<ItemList>, _myRow);
    FIELD(Ref<GameObject>, _goUnranked);
    FIELD(Ref<GameObject>, _goVillagers);

    void OnCreate() override;
    void Load();
    Routine LoadList();
    void LoadMyRow();
    void Fail(std::string_view key);
    bool IsInView() const;
    RankRow ToRow(const PVPRankData& data) const;

    Ranking _ranking;
    std::optional<OtherUserRankData> _best;
    std::optional<MyRankData> _mine;
};

// For states: waits for the page's own answers, then fills it with a hundred made-up players.
void ShowSampleRanking(RankingPage& page, double bestScore, int myRank);

}  // namespace game
