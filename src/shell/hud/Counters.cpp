// Texts that show an amount which the player owns, and follow it while they are shown.

#include "core/KxEventHandler.h"
#include "core/rules/DungeonRules.h"
#include "core/text/NumberText.h"
#include "engine/ui/Widgets.h"
#include "playerdata/CurrencyUserData.h"

namespace game {

// Gold comes coin by coin, so the text waits for a lull, but not for ever.
class TextGold : public Component {
public:
    DESCRIBE(TextGold);

private:
    static constexpr double LullSeconds = 0.2;
    static constexpr int MostPostponements = 21;

    FIELD(Ref<Text>, _txtCnt);

    void OnEnable() override {
        KxEventHandler::CallGoldCntRefresh.Add(this, &TextGold::RedrawSoon, eSpan::Enabled);
        Redraw();
    }

    void RedrawSoon() {
        if (Tween::IsRunning("", this)) {
            Tween::Kill("", this);
            if (++_tweenKillCnt >= MostPostponements) {
                Redraw();
                return;
            }
        }
        Tween::After(LullSeconds, this, [this] { Redraw(); }).RealTime();
    }

    void Redraw() {
        _txtCnt->Value =
            Utils::GetNumberByKMBT(std::floor(KxUserData::GetGold()));  // bonuses leave fractions
        _tweenKillCnt = 0;
    }

    int _tweenKillCnt = 0;
};
COMPONENT(TextGold);

// The tickets of a dungeon, and when they are gone the entries that adverts still give today.
class TextDungeonToken : public Component {
public:
    DESCRIBE(TextDungeonToken);

private:
    FIELD(eStageType, _stageType) = eStageType::None;
    FIELD(Ref<GameObject>, _goToken);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<GameObject>, _goAds);
    FIELD(Ref<Text>, _txtAdsCnt);

    void OnEnable() override {
        KxEventHandler::CallDungeonTicketRefresh.Add(this, &TextDungeonToken::Redraw,
                                                     eSpan::Enabled);
        Redraw();
    }

    void Redraw() {
        const int tickets = KxUserData::GetTicketCnt(_stageType);
        const int adverts = KxUserData::GetAdsTicketCnt(_stageType);
        _goToken->SetActive(tickets > 0);
        _goAds->SetActive(tickets == 0);
        _txtCnt->Value = ToText(tickets);
        _txtAdsCnt->Value = Format(adverts > 0 ? "{0}/{1}" : "<color=red>{0}</color>/{1}", adverts,
                                   Utils::GetDungeonAdsMaxCnt(_stageType));
    }
};
COMPONENT(TextDungeonToken);

}  // namespace game
