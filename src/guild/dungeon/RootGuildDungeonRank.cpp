#include "core/clock/GameDay.h"
#include "core/looks/KxRes.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "guild/client/GuildRanking.h"
#include "guild/client/MyGuild.h"
#include "guild/lobby/RootGuildInfo.h"
#include "modes/ranking/RankingPage.h"

namespace game {

static PVPRankData ToRankData(const GuildRankItem& guild) {
    return {guild.guildInDate, guild.index, guild.rank,
            guild.guildName,   guild.score, static_cast<double>(guild.score)};
}

// A guild's emblem on its step.
class GuildDungeonRankingBannerItem : public Component {
public:
    DESCRIBE(GuildDungeonRankingBannerItem);

    // It appears when the guild is known.
    void SetData(const PVPRankData& row) {
        GetGameObject().SetActive(false);
        _awaited = row.gamerInDate;
        if (row.nickName.empty()) return;
        GuildInfoRuntimeData::GetGuildInfoByIndate(
            _awaited, [item = Ref(this)](const GuildInfo* guild) {
                if (item && guild && guild->_inDate == item->_awaited) item->Show(*guild);
            });
    }

private:
    FIELD(Ref<Text>, _txtGuildName);
    FIELD(Ref<Image>, _imgEmblem);

    void Show(const GuildInfo& guild) {
        _txtGuildName->Value = guild._guildName;
        _imgEmblem->Sprite = KxRes::GetGuildEmblem(guild._emblemId);
        GetGameObject().SetActive(true);
    }

    std::string _awaited;  // the guild's in-date
};
COMPONENT(GuildDungeonRankingBannerItem);

class GuildDungeonRankingBanner : public RankBanner {
public:
    DESCRIBE(GuildDungeonRankingBanner);

private:
    FIELD(std::vector<Ref<GuildDungeonRankingBannerItem>>, _items);

    void ShowItem(int step, const PVPRankData& row) override { _items.at(step)->SetData(row); }
};
COMPONENT(GuildDungeonRankingBanner);

class CellGuildDungeonRank : public CellRank {
public:
    DESCRIBE(CellGuildDungeonRank, CellRank);

    void Show(const RankRow& row) override {
        _guildInDate = row.Data.gamerInDate;
        CellRank::Show(row);
    }

private:
    HANDLER(OnClickSelf) { KxUi::Open<RootGuildInfo>(_guildInDate); }

    bool IsMine(const PVPRankData&) const override {
        const GuildInfo* mine = MyGuild::Get().Info();
        return mine && mine->_inDate == _guildInDate;
    }

    std::string _guildInDate;
};
COMPONENT(CellGuildDungeonRank);

// The guilds of the country group by the stars of this week.
class RootGuildDungeonRank : public Popup {
public:
    DESCRIBE(RootGuildDungeonRank, Popup);
    static constexpr ePopup OwnKind = ePopup::RootGuildDungeonRankUI;

private:
    FIELD(Ref<RankingPage>, _page);

    HANDLER(OnMore) { _ranks.LoadNextRankData(); }

    void OnCreate() override {
        Popup::OnCreate();
        _page->_timer->Follow(&Utils::GetNext5HourWeek);
        _ranks._onResult = [this](const GuildDungeonRankDataHandle::List& guilds) {
            std::vector<PVPRankData> rows;
            for (const GuildRankItem& guild : guilds) rows.push_back(ToRankData(guild));
            _page->ShowRows(rows);
        };
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        KxEventHandler::CallWeek5HourdPass.Add(
            this, [this] { ClosePopup(); }, eSpan::Enabled);
        _ranks.LoadRankData();
        GuildFunc::LoadMyGuildDungeonRanking(
            [popup = Ref(this)](const std::optional<GuildRankItem>& row) {
                if (popup) popup->ShowMine(row);
            });
    }

    void ShowMine(const std::optional<GuildRankItem>& row) {
        const GuildInfo* mine = MyGuild::Get().Info();
        if (!mine) return _page->ShowMyRow(nullptr);
        constexpr int Unranked = -1;
        const PVPRankData data =
            row ? ToRankData(*row)
                : PVPRankData{
                      .gamerInDate = mine->_inDate, .rank = Unranked, .nickName = mine->_guildName};
        _page->ShowMyRow(&data);
    }

    GuildDungeonRankDataHandle _ranks;
};
COMPONENT(RootGuildDungeonRank);

}  // namespace game
