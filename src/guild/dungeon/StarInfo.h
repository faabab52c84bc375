#pragma once

#include <limits>

#include "core/online/MyGuildData.h"
#include "shell/Screen.h"

namespace game {

// What the guild's stars do, and who has won them. It lies over the page that has it.
class RootGuildDungeonStarInfo : public Component {
public:
    DESCRIBE(RootGuildDungeonStarInfo);

    enum eTab { Bonus, Members };
    void Open(eTab tab);

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goBonuses);
    FIELD(Ref<ItemList>, _bonuses);
    FIELD(Ref<ItemList>, _members);

    HANDLER(OnclickTab, int tab);
    HANDLER(OnClose) { GetGameObject().SetActive(false); }

    void OnEnable() override;
    void OnDisable() override { OnClose(); }
    void Fill();

    int _stepInForce = -1;
};

// The week's stars: the player's, the guild's and what these add.
class GuildDungeonStarInfoUI : public Component {
public:
    DESCRIBE(GuildDungeonStarInfoUI);

    void RefreshUI(const GuildGoods& stars);

private:
    FIELD(Ref<Text>, _txtMyStar);
    FIELD(Ref<Text>, _txtTotalStar);
    FIELD(Ref<Text>, _txtBonusRate);
    FIELD(Ref<RootGuildDungeonStarInfo>, _rootStarInfo);

    int _shownStars = std::numeric_limits<int>::max();  // none before the first showing

    HANDLER(OnclickShowBonusPer) { _rootStarInfo->Open(RootGuildDungeonStarInfo::Bonus); }
    HANDLER(OnclickShowMemberRanking) { _rootStarInfo->Open(RootGuildDungeonStarInfo::Members); }
    HANDLER(OnclickGuildDungeonRank) { KxUi::OpenPopup(ePopup::RootGuildDungeonRankUI); }
};

}  // namespace game
