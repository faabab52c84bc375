/*
 * Fills the popup of a guild's level: emblem, name and experience gauge at the top, a list of what
 * each level gives, and a list of the members who brought experience. The popup and both lists
 * read the shared MyGuild data and don't pass it to one another. Each draws itself when enabled
 * and again on CallGuildUIRefresh, so they stay in step without knowing of each other.
 */
#include "guild/cells/GuildEmblemUI.h"
#include "guild/cells/GuildPlayerUI.h"
#include "guild/client/GuildLevelData.h"
#include "guild/client/MyGuild.h"
#include "guild/goods/GuildExpGauge.h"
#include "modes/ranking/RankParts.h"

namespace game {

using MemberInfo = GuildMembers::MemberInfo;

// The guild's level, and above its pages the way to the next.
class RootGuildExpInfo : public Popup {
public:
    DESCRIBE(RootGuildExpInfo, Popup);

private:
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<Text>, _txtGuildName);
    FIELD(Ref<GuildExpGauge>, _gaugeUI);
    FIELD(Ref<CommonTab>, _tab);

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &RootGuildExpInfo::RefreshUI, eSpan::Enabled);
        RefreshUI();
        _tab->Select(0);
    }

    // Without a guild there is nothing to show, so the popup closes, also when a refresh finds the
    // guild gone while it is open. Goods may be missing while the guild is there; the gauge then
    // starts from 0.
    void RefreshUI() {
        const GuildInfo* guild = MyGuild::Get().Info();
        if (!guild) return ClosePopup();
        _emblemUI->SetEmblem(guild->_emblemId);
        _txtGuildName->Value = guild->_guildName;
        const GuildGoodsData* goods = MyGuild::Get().Goods();
        const int exp = goods ? guild->GetCurrentExp(goods->Experience.Total) : 0;
        _gaugeUI->RefreshGauge(guild->_level, exp, guild->GetNextExp());
    }
};
COMPONENT(RootGuildExpInfo);

// Carries the guild's level along with the table's row, so that a cell can judge itself without
// asking MyGuild.
struct LevelStep {
    GuildLevelData Level;
    int GuildLevel = 0;
};

// What a level gives, and whether the guild has it.
class CellGuildLevelInfo : public ListCell<LevelStep> {
public:
    DESCRIBE(CellGuildLevelInfo);

    void Show(const LevelStep& step) override {
        const bool isReached = step.GuildLevel >= step.Level._level;
        _txtLevel->Value = "Lv." + ToText(step.Level._level);
        _txtInfo->Value = step.Level.OptionToString();
        _txtInfo->Tint = isReached ? White : Color{0.7F, 0.71F, 0.85F, 1};
        // The highlight marks the guild's present level alone: at level 5, rows 1 to 5 are reached
        // but only row 5 gets `row-ready`.
        _imgRow->Skin = step.GuildLevel == step.Level._level ? "row-ready" : "inset";
        _goReached->SetActive(isReached);
        _goLock->SetActive(!isReached);
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtInfo);
    FIELD(Ref<GameObject>, _goReached);
    FIELD(Ref<GameObject>, _goLock);
};
COMPONENT(CellGuildLevelInfo);

class GuildLevelInfo : public Component {
public:
    DESCRIBE(GuildLevelInfo);

private:
    FIELD(Ref<ItemList>, _scrollView);

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildLevelInfo::Refresh, eSpan::Enabled);
        Refresh();
        constexpr int RowsAbove = 2;
        const GuildInfo* guild = MyGuild::Get().Info();
        // Row 0 is taken for level 1. At level 10 the list opens at row 7, with levels 8 and 9
        // above the present one; at level 2 the result would be -1 and is held at 0.
        if (guild) _scrollView->ScrollTo(std::max(guild->_level - 1 - RowsAbove, 0));
    }

    void Refresh() {
        const GuildInfo* guild = MyGuild::Get().Info();
        std::vector<LevelStep> steps;
        // Without a guild each row is compared with its own level, so all of them show as reached.
        for (const GuildLevelData& level : GuildLevelData::GetList())
            steps.push_back({level, guild ? guild->_level : level._level});
        _scrollView->Show(std::move(steps));
    }
};
COMPONENT(GuildLevelInfo);

// A member and how much of the guild's experience came from him.
class CellGuildUserGoodsInfo : public ListCell<MemberInfo> {
public:
    DESCRIBE(CellGuildUserGoodsInfo);

    void Show(const MemberInfo& member) override {
        // The rank is just the place in the list, so it is right only as long as the list arrives
        // sorted, as GuildUserGoodsInfo hands it over.
        _rankPanel->Refresh(Index() + 1);
        _player->Show(member);
        _txtGoodsAmount->Value = Utils::GetThousandCommaText(member._experience);
    }

private:
    FIELD(Ref<PVPRankIconPanel>, _rankPanel);
    FIELD(Ref<GuildPlayerUI>, _player);
    FIELD(Ref<Text>, _txtGoodsAmount);
};
COMPONENT(CellGuildUserGoodsInfo);

class GuildUserGoodsInfo : public Component {
public:
    DESCRIBE(GuildUserGoodsInfo);

private:
    FIELD(Ref<ItemList>, _scrollView);

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildUserGoodsInfo::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        std::vector<MemberInfo> givers;
        if (const GuildMembers* members = MyGuild::Get().Members()) {
            std::ranges::copy_if(members->_memberList, std::back_inserter(givers),
                                 [](const MemberInfo& member) { return member._experience > 0; });
        }
        // Largest first. Being stable, the sort leaves members with equal experience in the order
        // of the member list, so they don't change places between refreshes.
        std::ranges::stable_sort(givers, std::greater(), &MemberInfo::_experience);
        _scrollView->Show(std::move(givers));
    }
};
COMPONENT(GuildUserGoodsInfo);

}  // namespace game
