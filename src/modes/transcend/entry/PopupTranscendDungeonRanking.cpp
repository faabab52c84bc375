/*
 * Feeds two tabs, the transcend ranking and its rewards, from the same ranking id. The popup
 * supplies only what is special to this mode, namely how a row is described and how the player's
 * own row is asked for; the shared ranking page does the rest.
 */
#include "core/Constants.h"
#include "core/online/Rankings.h"
#include "core/rules/DungeonRules.h"
#include "modes/ranking/RankRewards.h"
#include "modes/ranking/RankingPage.h"

namespace game {

class PopupTranscendDungeonRanking : public Popup {
public:
    DESCRIBE(PopupTranscendDungeonRanking, Popup);

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<RankingPage>, _rankingLayout);
    FIELD(Ref<RankRewardList>, _rewardLayout);

    HANDLER(OnclickTab, int index) {
        // The rewards tab returns before the refresh flag is read, so a pending refresh waits
        // until the ranking tab is chosen.
        if (index == 1) return _rewardLayout->Show(Utils::GetBackEndTransUUID());
        // The flag is used up here. List and own row must both expire before Show, or it could
        // still draw the kept ones.
        if (std::exchange(Utils::Shared().IsRefreshTranscendRankingList, false)) {
            _rankingLayout->ExpireList();
            _rankingLayout->ExpireMyRow();
        }
        _rankingLayout->Show({.Id = Utils::GetBackEndTransUUID(),
                              .LoadingKey = "GetPvpPetData",
                              .CacheSeconds = Ranking::UsualCacheSeconds(),
                              .Describe = &Describe,
                              .AskMine = [](KxUserData::RankCallback onResult) {
                                  KxUserData::GetMyTranscendRankData(std::move(onResult), false);
                              }});
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        _tab->Select(0);
    }

    static std::string Describe(const PVPRankData& row) {
        // The wave is not stored in the row but worked out from its points.
        const int wave = Utils::ToTranscendDungeonWave(row.point);
        return ToLocalizedStringFormat("trans_desc3", Utils::GetThousandCommaText(wave)) +
               ToLocalizedStringFormat("popup_transcend_dungeon_ranking_desc1",
                                       Utils::GetThousandCommaText(row.point));
    }
};
COMPONENT(PopupTranscendDungeonRanking);

}  // namespace game
