#pragma once

#include "engine/figure/Figure.h"
#include "playerdata/arena/MyRank.h"
#include "shell/Screen.h"

namespace game {

// `rank-icon`: a medal for the best three, else the place or the places in words.
class PVPRankIconPanel : public Component {
public:
    DESCRIBE(PVPRankIconPanel);

    // A start of -1 has no rank; 0 to 0 stands for all who take part.
    void Refresh(int startRank, int endRank = -1);

    static std::string RowSkin(int rank);

private:
    FIELD(Ref<Text>, _txtRank);
    FIELD(Ref<Image>, _imgMedal);
};

// One of the three on the podium.
class PVPRankingBannerItem : public Component {
public:
    DESCRIBE(PVPRankingBannerItem);

    void SetData(const PVPRankData& row);  // he appears when his looks are known
    void Refresh(int place, const std::string& nickname, int titleRno, int profileIcon);

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtNickname);
    FIELD(Ref<Figure>, _figure);

    std::string _awaited;  // his in-date
};

// The best three of a ranking.
class RankBanner : public Component {
public:
    // Takes them out of any rows. A step for which there is no row stays as it is.
    void ShowRankItems(std::vector<PVPRankData> rows);
    void Clear();

private:
    static constexpr int Steps = 3;
    virtual void ShowItem(int step, const PVPRankData& row) = 0;  // an empty row clears the step
};

// `podium`: players, as they look.
class PVPRankingBanner : public RankBanner {
public:
    DESCRIBE(PVPRankingBanner);

    FIELD(std::vector<Ref<PVPRankingBannerItem>>, _items);

private:
    void ShowItem(int step, const PVPRankData& row) override { _items.at(step)->SetData(row); }
};

// `season-timer "key"`: the time until scores stop counting, and then that they are being counted.
class SeasonTimer : public Component {
public:
    DESCRIBE(SeasonTimer);

    static DateTime GetSeasonEnd();  // 65 minutes before the weekly reset

    void Follow(std::function<DateTime()> end);  // in place of that

private:
    FIELD(Ref<Countdown>, _countdown);
    FIELD(Ref<GameObject>, _goCounting);

    void OnEnable() override;
    void Refresh();

    std::function<DateTime()> _end = &GetSeasonEnd;
};

}  // namespace game
