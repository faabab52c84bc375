#include "guild/dungeon/StarInfo.h"

#include <utility>

#include "core/clock/KxTimer.h"
#include "guild/client/MyGuild.h"
#include "modes/ranking/RankParts.h"
#include "playerdata/GuildUserData.h"
#include "tables/modes/DungeonTables.h"

namespace game {

COMPONENT(GuildDungeonStarInfoUI);
COMPONENT(RootGuildDungeonStarInfo);

void GuildDungeonStarInfoUI::RefreshUI(const GuildGoods& stars) {
    const GuildDungeonData& week = KxUserData::Mine().Guild().GetCurrentDungeonData();
    _txtMyStar->Value = Format("{0}/{1}", week._clearStageNum,
                               KxSpecData::GetDungeonMaxLevel(week.GetDungeonType()));
    _txtTotalStar->Value = Format("{0:N0}", stars.Total);
    // The page lies closed during a fight, and opens with the star that was won.
    if (week._clearStageNum > std::exchange(_shownStars, week._clearStageNum)) {
        constexpr double OnceThePageStands = 0.5;
        Tween::Start(this).RealTime().Wait(OnceThePageStands).Call([this] {
            GameObject& count = _txtMyStar->GetGameObject();
            Celebrate({.Sparks = &count, .Pop = &count, .Sound = "eqLevelUp"});
        });
    }
    const double percent = KxSpecData::GetGuildDungeonStarBonusRewardPer(stars.Total);
    _txtBonusRate->GetGameObject().SetActive(percent > 0);
    _txtBonusRate->Value = Format("+{0}%", percent);
}

struct StarStep {
    GuildDungeonStarBonusInfo Bonus;
    bool IsInForce = false;
};

class CellGuildDungeonStarBonusInfo : public ListCell<StarStep> {
public:
    DESCRIBE(CellGuildDungeonStarBonusInfo);

    void Show(const StarStep& step) override {
        const auto times = [](double factor) { return ToLocalizedStringFormat("times", factor); };
        _txtStarCount->Value = ToText(step.Bonus._needStarCount);
        _txtBonusRate->Value = Format("+{0}%", step.Bonus._addRewardPer);
        _txtWeakBonusMul->Value = times(step.Bonus._addWeakDamageMul);
        _txtAtkDownMul->Value = Format("÷{0}", step.Bonus._addBossAtkDownMul);
        _imgRow->Skin = step.IsInForce ? "row-own" : "row";
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtStarCount);
    FIELD(Ref<Text>, _txtBonusRate);
    FIELD(Ref<Text>, _txtWeakBonusMul);
    FIELD(Ref<Text>, _txtAtkDownMul);
};
COMPONENT(CellGuildDungeonStarBonusInfo);

struct StarMember {
    GuildGoods::Member Who;
    int Rank = 0;
};

class CellGuildDungeonMemberStarRank : public ListCell<StarMember> {
public:
    DESCRIBE(CellGuildDungeonMemberStarRank);

    void Show(const StarMember& member) override {
        const bool isMine = Backend::IsMe(member.Who.inDate, member.Who.nickname);
        _imgRow->Skin = isMine ? "row-own" : PVPRankIconPanel::RowSkin(member.Rank);
        _rankIconPanel->Refresh(member.Rank);
        _txtUserNickname->Value = member.Who.nickname;
        _txtStarCount->Value = ToText(member.Who.totalAmount);
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<PVPRankIconPanel>, _rankIconPanel);
    FIELD(Ref<Text>, _txtUserNickname);
    FIELD(Ref<Text>, _txtStarCount);
};
COMPONENT(CellGuildDungeonMemberStarRank);

void RootGuildDungeonStarInfo::Open(eTab tab) {
    GetGameObject().SetActive(true);
    _tab->Select(tab);
}

void RootGuildDungeonStarInfo::OnEnable() {
    KxEventHandler::CallGuildUIRefresh.Add(this, &RootGuildDungeonStarInfo::Fill, eSpan::Enabled);
    Fill();
}

void RootGuildDungeonStarInfo::OnclickTab(int tab) {
    const std::string topic =
        tab == Bonus ? "popup_guild_dungeon_star_bonus" : "popup_guild_dungeon_star_ranking";
    _txtTitle->Key = topic + "_title";
    _txtDesc->Key = topic + "_desc";
    _goBonuses->SetActive(tab == Bonus);
    _members->GetGameObject().SetActive(tab != Bonus);
    if (tab == Bonus) _bonuses->ScrollTo(std::max(_stepInForce - 1, 0));
}

void RootGuildDungeonStarInfo::Fill() {
    const GuildGoodsData* goods = MyGuild::Get().Goods();
    const GuildGoods stars = goods ? goods->Stars : GuildGoods();
    std::vector<StarStep> steps;
    _stepInForce = -1;
    for (const GuildDungeonStarBonusInfo& bonus : KxSpecData::GetGuildDungeonStarBonusPerList()) {
        if (bonus._needStarCount <= stars.Total) _stepInForce = static_cast<int>(steps.size());
        steps.push_back({bonus});
    }
    if (_stepInForce >= 0) steps[_stepInForce].IsInForce = true;
    _bonuses->Show(std::move(steps));

    std::vector<StarMember> members;
    for (const GuildGoods::Member& member : stars.Members)
        members.push_back({member, static_cast<int>(members.size()) + 1});
    _members->Show(std::move(members));
}

}  // namespace game
