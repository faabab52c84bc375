/*
 * Shows the crystal ranking and loads it again whenever the popup is enabled. Load() asks for the
 * list of rankings, shows the time left if the current one is among them, sends the player's own
 * score and then hands the page its callbacks. Answers can come after the popup has closed, so it
 * is tested again before they are acted on.
 */
#include "backend/Backend.h"
#include "backend/Operator.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/online/Rankings.h"
#include "game/dev/Showcase.h"
#include "modes/dungeons/ScoreRun.h"
#include "modes/ranking/RankingPage.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/store/AutoSave.h"

namespace game {

// The best damage dealt to the crystal this week. Nothing is kept between two openings.
class PopupCrystalRank : public Popup {
public:
    DESCRIBE(PopupCrystalRank, Popup);

    FIELD(Ref<RankingPage>, _page);

private:
    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        // The timer stays hidden unless Load() finds the current ranking in the list.
        _page->_timer->GetGameObject().SetActive(false);
        StartRoutine(Load());
    }

    Routine Load() {
        const std::optional<std::string> id = Utils::GetBackEndCrystalUUID();
        const Token block = CvsLoading::Block("GetRankings");
        const BackendReply tables = co_await Backend::GetRankings();
        if (!IsActive()) co_return;
        if (!tables.IsSuccess()) {
            GiveUp();
            co_return;
        }
        for (const JsonValue& table : tables.Body["rows"].Elements()) {
            // An id that is missing equals no text, so without one the timer stays hidden.
            if (table["uuid"].ToText() == id) ShowTimeLeft();
        }
        KxUserData::UpdateCrystalRank();  // first, so that the lists include it
        _page->Show({.Id = id,
                     .Describe = &Describe,
                     .AskMine =
                         [popup = Ref(this)](auto onResult) {
                             // The callback holds a Ref instead of a bare this, and tests it,
                             // because the popup may be gone or inactive by the time it is called.
                             KxUserData::GetMyCrystalRankData(onResult, [popup] {
                                 if (popup && popup->IsActive()) popup->GiveUp();
                             });
                         },
                     .OnFailure = [this] { ClosePopup(); }});
    }

    void ShowTimeLeft() {
        _page->_timer->GetGameObject().SetActive(true);
        // The function returns an end time, worked out as the present plus what remains: at 10:00
        // with two hours left it gives 12:00.
        _page->_timer->Follow(
            [] { return KxTimer::GetTime() + Utils::GetCristalRankRemainTime(); });
    }

    void GiveUp() {
        // The popup is closed before the alert is shown, so the message does not depend on it.
        ClosePopup();
        KxUi::ShowAlert(ToLocalizedString("rank_checking_desc"), 2.5);
    }

    static std::string Describe(const PVPRankData& row) {
        // The ranking holds scores, so the damage is worked out from the score before both texts
        // are made from it.
        const BigInt damage = Utils::ScoreToDamage(row.score);
        return ScoreRun::GetBestText(eStageType::DungeonCrystal, damage) + " · " +
               ToLocalizedStringFormat("label_value", ToLocalizedString("total_damage"),
                                       Utils::GetNumberByKMBTBig(damage));
    }
};
COMPONENT(PopupCrystalRank);

static PopupCrystalRank& OpenCrystalRank() {
    KxUserData::SetCountryCode("KR");
    Showcase::Open(ePopup::PopupCrystalRank);
    return *KxUi::GetOpenPopup<PopupCrystalRank>();
}

static const bool isCrystalRankShown =
    Showcase::Add("PopupCrystalRank/empty", [] { OpenCrystalRank(); }) &&
    Showcase::Add("PopupCrystalRank/villagers", {.Day = 30},
                  [] {
                      Operator::SetVillagers(true);
                      // The villagers are switched on before the save, and the popup opens only
                      // after half a second's wait, so that they can be in the list.
                      KxUserData::SaveAllServerData();
                      Finger::Wait(0.5);
                      OpenCrystalRank();
                  }) &&
    Showcase::Add("PopupCrystalRank/full",
                  [] { ShowSampleRanking(*OpenCrystalRank()._page, 51'000.51, 1234); });

}  // namespace game
