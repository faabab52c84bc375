// What is seen over a match of heroes: who is who, the countdown and the race of damage.

#include "backend/Backend.h"
#include "core/text/Names.h"
#include "engine/text/Markup.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"
#include "modes/arenas/ArenaGauge.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/lobby/HeroArenaPages.h"
#include "modes/heroarena/match/MapPvp.h"
#include "modes/heroarena/match/PopupPvpResult.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/hud/CvsInGame.h"

namespace game {

// One fighter: his name, and what he takes into the match.
class PvpSide : public Component {
public:
    DESCRIBE(PvpSide);

    void Show(const UserDataEntity& owner, const std::string& name) {
        GetGameObject().SetActive(true);
        _txtNick->Value = name;
        _txtTitle->Value = Utils::GetTitleName(owner.Title()._equipTitleRno, true, false);

        const std::vector<int>& skills = owner.GetPvpSkillPresetData()._specialStatTypeList;
        // No more icons light up than there are chosen skills or open slots: 5 skills with 3 open
        // slots show icons 0 to 2. The same bound keeps skills[slot] inside the list.
        const std::size_t shown = std::min(skills.size(), OpenArenaSlots(owner));
        for (std::size_t slot = 0; slot < _skillIcons.size(); ++slot) {
            _skillIcons[slot]->GetGameObject().SetActive(slot < shown);
            if (slot < shown) _skillIcons[slot]->Sprite = KxRes::GetPVPSkillIcon(skills[slot]);
        }
        int item = 0;
        // Items are numbered from 1, hence the increment before the call; the order of _itemIcons
        // must match that numbering.
        for (const Ref<GameObject>& icon : _itemIcons) icon->SetActive(owner.IsOnPVPItem(++item));
    }

private:
    FIELD(Ref<Text>, _txtNick);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(std::vector<Ref<Image>>, _skillIcons);
    FIELD(std::vector<Ref<GameObject>>, _itemIcons);
};
COMPONENT(PvpSide);

// Nobody loses hp. Who has dealt more when the time is up wins, and a tie is the player's.
class PvpGauge : public ArenaGauge {
public:
    DESCRIBE(PvpGauge, ArenaGauge);

    // Uses a copy of the player himself as the opponent instead of searching for one. The target
    // is set only after the wait.
    Routine Arrange(int) override {
        const ArenaOpponent copy = PvpHero::MakeOwnCopy();
        co_await RealSeconds(0.1);  // a search, too, takes its time
        PvpHero::Get().SetTarget(copy);
    }

private:
    static constexpr double ZoomSeconds = 0.4;
    static constexpr Color Leading{1, 0.88F, 0.42F, 1};

    // Fills only the player's side; the opponent and the clock stay hidden until StartGame. The
    // nickname is escaped because the line is markup, and tags in a name would otherwise act as
    // formatting.
    void OnOpen() override {
        const UserDataEntity& mine = KxUserData::Mine();
        _left->Show(mine, Format("<color=#00D1E5>Lv.{0}</color> {1}", mine.GetHeroLevel(),
                                 EscapeTags(Backend::Nickname())));
        _right->GetGameObject().SetActive(false);
        _goClock->SetActive(false);
        _checkAutoChallengePVP->SetCheckBox(PvpHero::Get()._autoChallengeNextPVP);
        ResetDamage();
    }

    void OnBegin() override {
        KxNoti::Check(eNoti::CheckPvpTicket);
        // Without a target the match ends as Left, and StartGame is not started.
        if (!Ring().GetTarget()) return Finish(eOutcome::Left);
        StartRoutine(StartGame());
    }

    // The order matters: the opponent's card comes up before the countdown, and the damage is
    // zeroed after it but before Ring().Begin(), so that the reset precedes the blows of this
    // fight.
    Routine StartGame() {
        const PvpHero& arena = PvpHero::Get();
        _right->Show(*arena.Target,
                     Format("{0} <color=#FFDD00>Lv.{1} ", EscapeTags(arena.TargetRow.nickname),
                            arena.Target->GetHeroLevel()));
        co_await CountIn();
        _goClock->SetActive(true);
        ShowSkills();
        Tween::Start(this).To(Camera::ins, &Camera::Size, _fightSize, ZoomSeconds);
        ResetDamage();  // of blows that were still in the air at the change of mode
        StartClock();
        Ring().Begin();
    }

    void OnTick() override {
        // Copies the shared totals only when one of them has changed, which spares a redraw on
        // quiet ticks.
        if (gameState.PvpDmg1 != _myDamage || gameState.PvpDmg2 != _hisDamage) TakeDamage();
        if (SecondsLeft() >= 1)
            KxEventHandler::CallPVPStatsUpdate(static_cast<float>(SecondsLeft()));
    }

    // Clears the shared totals as well as the copies; if only the copies were cleared, the next
    // OnTick would bring the old numbers back.
    void ResetDamage() {
        gameState.PvpDmg1 = gameState.PvpDmg2 = BigInt();
        TakeDamage();
    }

    void TakeDamage() {
        _myDamage = gameState.PvpDmg1;
        _hisDamage = gameState.PvpDmg2;
        Redraw();
    }

    void ShowProgress() override {
        _txtDamage1->Value = Utils::GetNumberByKMBTBig(_myDamage);
        _txtDamage2->Value = Utils::GetNumberByKMBTBig(_hisDamage);
        // With 300 against 100 the share is 0.75: the left number takes the leading colour and the
        // swords move a quarter of _swordsWay to the right. Before the first blow the total is 0,
        // so the share is set to 0.5 without dividing, both numbers stay white and the swords
        // stand in the middle.
        const BigInt total = _myDamage + _hisDamage;
        const float share = total > 0 ? Utils::GetBigIntToRate(_myDamage, total) : 0.5F;
        _sld->Value = share;
        _txtDamage1->Tint = share > 0.5F ? Leading : White;
        _txtDamage2->Tint = share < 0.5F ? Leading : White;
        _rtSwords->At = Vector2{(share - 0.5F) * _swordsWay, 0};
    }

    void OnTimeOut() override {
        Guard([] { Ring().StopPvp(); });
        // Because of the >=, 500 against 500 is Won, and so is 0 against 0.
        Finish(_myDamage >= _hisDamage ? eOutcome::Won : eOutcome::Failed);
    }

    // The countdown has the whole screen.
    void ShowSkills() {
        _hidesSkills = false;
        CvsInGame::ins->HidUI(_hidesButtons);
        CvsInGame::ins->BackBottomRootHidUI(false);
    }

    void OnEnd() override { _hidesSkills = true; }
    void Win() override { Settle(true); }
    void Fail() override { Settle(false); }

    // The rules settle the match inside the step given to ShowResult, and their answer goes
    // straight into the popup. goOn becomes the popup's onClose, so the flow continues from there.
    void Settle(bool isWin) {
        ShowResult(ePopup::PopupPvpResult, [=, this](Step goOn) {
            const auto result =
                PvpHero::Rules().Settle(isWin, PvpHero::Get().TargetRow, _myDamage, _hisDamage);
            KxUi::Open<PopupPvpResult>(result, goOn);
        });
    }

    // The checkbox keeps this flag on PvpHero, not in the gauge, and OnOpen reads it back, so a
    // newly opened gauge starts with the same choice.
    bool WantsNextMatch() const override { return PvpHero::Get()._autoChallengeNextPVP; }

    void EnterNextMatch(std::function<void(bool)> onResult) override {
        PvpHero::Get().OnClickEnterPVP(std::move(onResult));
    }

    void OpenLobby() override {
        if (PopupPVP* lobby = KxUi::Open<PopupPVP>()) lobby->OnClick1vs1();
    }

    // The cast is to a reference, so a call while another kind of map is current throws
    // std::bad_cast instead of giving null.
    static MapPvp& Ring() { return dynamic_cast<MapPvp&>(*KxGame::ins->_curMap); }

    HANDLER(OnCheckAuto, bool isOn) { PvpHero::Get()._autoChallengeNextPVP = isOn; }

    FIELD(Ref<PvpSide>, _left);
    FIELD(Ref<PvpSide>, _right);
    FIELD(Ref<Gauge>, _sld);
    FIELD(Ref<Rect>, _rtSwords);
    FIELD(float, _fightSize) = 0;  // of the camera, after the countdown
    FIELD(float, _swordsWay) = 0;  // from one end of the bar to the other
    FIELD(Ref<Text>, _txtDamage1);
    FIELD(Ref<Text>, _txtDamage2);
    FIELD(Ref<GameObject>, _goClock);
    FIELD(Ref<CheckBox>, _checkAutoChallengePVP);

    // As at the last tick of the clock: what lands later does not count.
    BigInt _myDamage;
    BigInt _hisDamage;
};
COMPONENT(PvpGauge);

// Both states are registered during static initialisation, the second only if the first call
// returns true.
static const bool isHeroMatchShown =
    Showcase::Add("Pvp/countdown", {.Day = 120},
                  [] {
                      EquipSampleArenaSkills();
                      PvpHero::Get().SetTarget(PvpHero::MakeOwnCopy());
                      KxGame::ins->SetStageType(eStageType::Pvp);
                      Finger::Wait(2.2);
                  }) &&
    Showcase::Add("Pvp/match", {.Day = 120}, [] {
        EquipSampleArenaSkills();
        Showcase::StartMode(eStageType::Pvp);
        Finger::Wait(5);
    });

}  // namespace game
