/*
 * Shows how a hero match ended, and one row for each past match in the history. Init() fills
 * names, damage and heroes when there is a result, then leaves the common part to ShowResult().
 * The popup and the history row share DamageText(), so the same damage reads alike in both. The
 * samples at the end feed both with made-up matches.
 */
#include "modes/heroarena/match/PopupPvpResult.h"

#include "backend/Backend.h"
#include "engine/text/Markup.h"
#include "game/dev/Showcase.h"
#include "growth/wings/WingedHero.h"
#include "modes/heroarena/PvpHero.h"
#include "playerdata/arena/PvpUserDatas.h"

namespace game {

COMPONENT(PopupPvpResult);

static std::string DamageText(double shortForm) {
    return Utils::GetNumberByKMBTBig(Utils::ScoreToDamage(shortForm));
}

void PopupPvpResult::Init(const std::optional<PvpResultData>& result,
                          std::function<void()> onClose) {
    constexpr double AutoCloseSeconds = 4;
    // Bound to this popup, and started whether or not there is a result.
    Tween::After(AutoCloseSeconds, this, [this] { ClosePopup(); }).Id("AutoClose");
    if (result) {
        // Nicknames are free text and would otherwise be read as markup by the label.
        _txtMyName->Value = EscapeTags(Backend::Nickname());
        _txtHisName->Value = EscapeTags(result->_targetNick);
        _txtMyDamage->Value = DamageText(result->_myDmg);
        _txtHisDamage->Value = DamageText(result->_targetDmg);
        ShowHeroes(result->_myWin == 1);
    }
    ShowResult(PvpHero::Rules(), result, PvpHero::Get().MyBeforeTier, std::move(onClose));
}

// The opponent comes from PvpHero's current target, not from the result, so the target must still
// be set. Without one his figure is hidden.
void PopupPvpResult::ShowHeroes(bool hasWon) {
    const auto& opponent = PvpHero::Get().Target;
    _myHero->ShowInArena(KxUserData::Mine());
    _hisHero->GetGameObject().SetActive(opponent != nullptr);
    if (opponent) _hisHero->ShowInArena(*opponent);
    (hasWon ? _myHero : _hisHero)->Cheer();
}

// A row of the history.
class CellPvpResult : public CellArenaResult {
public:
    DESCRIBE(CellPvpResult, CellArenaResult);

    void Show(const PvpResultData& result) override {
        CellArenaResult::Show(result);
        const std::string name = "<color=white>" + EscapeTags(result._targetNick) + "\n";
        // A loss in which neither side did damage counts as a match left unfinished; a win with
        // the same zeros does not.
        const bool wasLeft = !result._myWin && result._myDmg == 0 && result._targetDmg == 0;
        if (wasLeft) {
            _txtDesc->Value = name + ToLocalizedString("arena_unfinished") + "</color>";
            return;
        }
        // The colour tags cross the pieces: white opens before the name and closes after the
        // bracket, so the opponent's damage has the label's own colour. The second argument opens
        // white again for our damage and the closing bracket.
        _txtDesc->Value = ToLocalizedStringFormat(
            "pvp_result_item_desc",
            name + ToLocalizedString("total_damage") + " (</color>" +
                ToLocalizedString("arena_opponent") + " " + DamageText(result._targetDmg),
            "<color=white>" + DamageText(result._myDmg) + ")</color>");
    }
};
COMPONENT(CellPvpResult);

namespace {

// Numbers divisible by 3 are losses, so a bool works as well: true is 1, a win, and false is 0, a
// loss. Even numbers give a wide name, odd ones a name with a tag that must appear as text. The
// number is also the last digit of the minute, so it should stay below 10.
PvpResultData SampleHeroResult(int number) {
    const bool isWin = number % 3 != 0;
    return {._myWin = isWin,
            ._targetNick = number % 2 == 0 ? "WWWWWWWWWWWW" : "<b>Marmalade",
            ._myDmg = Utils::ToShortDouble(BigInt(isWin ? 999'990'000 : 7)),
            ._targetDmg = Utils::ToShortDouble(BigInt(888'880'000)),
            ._score = isWin ? 30.0 : 10.0,
            ._strExchange = "20 +10",
            ._endTime = Format("2027-01-04 09:0{0}:00", number)};
}

void ShowSampleHeroResult(bool isWin) {
    KxUserData::AddPVPScore(isWin ? 700 : 0);
    // Set before the popup opens, since ShowHeroes() reads the target from there.
    PvpHero::Get().SetTarget(PvpHero::MakeOwnCopy());
    KxUi::Open<PopupPvpResult>(SampleHeroResult(isWin), [] {});
}

const bool areHeroResultsShown =
    Showcase::Add("PopupPvpResult/win", [] { ShowSampleHeroResult(true); }) &&
    Showcase::Add("PopupPvpResult/loss", [] { ShowSampleHeroResult(false); }) &&
    Showcase::Add("PopupPvpResultList/empty") && Showcase::Add("PopupPvpResultList/full", [] {
        // Matches 0, 3 and 6 are losses and the other six are wins.
        for (int match = 0; match < 9; ++match)
            KxUserData::PushPvpResultData(SampleHeroResult(match), false);
        Showcase::Open(ePopup::PopupPvpResultList);
    });

}  // namespace
}  // namespace game
