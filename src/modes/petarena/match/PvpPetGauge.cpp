// What is seen over a match of pets, and the way from its countdown to the next match.

#include "backend/Backend.h"
#include "battle/pets/PetAnimator.h"
#include "core/Constants.h"
#include "engine/text/Markup.h"
#include "game/KxGame.h"
#include "game/dev/Showcase.h"
#include "modes/arenas/ArenaGauge.h"
#include "modes/petarena/PvpPet.h"
#include "modes/petarena/TeamMarks.h"
#include "modes/petarena/match/MapPvpPet.h"
#include "modes/petarena/match/PopupPvpPetResult.h"
#include "pets/common/PetTexts.h"
#include "playerdata/KeyValueUserData.h"
#include "tables/collection/PetTables.h"

namespace game {

// One owner and the hp of his team.
class PvpPetSide : public Component {
public:
    DESCRIBE(PvpPetSide);

    // A null owner stands for an opponent not known yet: the name is set, the title emptied and
    // the marks hidden, and nothing is read from the owner.
    void Show(const UserDataEntity* owner, const std::string& name) {
        _txtNick->Value = name;
        _txtTitle->Value = owner ? TitleOf(*owner) : "";
        _goMarks->SetActive(owner != nullptr);
        if (!owner) return;
        _petSynergy->Setting(*owner);
        _petItemGroup->Init(*owner);
    }

    // Both sides have one scale, so the weaker team begins with the shorter bar.
    void ShowHp(const BigInt& hp, const BigInt& scale) {
        // The share is cut to whole percents: 300 hp on a scale of 400 gives 75 and a bar of 0.75.
        // A scale of 0, as before the match, gives a full bar and no number.
        _sld->Value =
            scale > 0 ? std::min(static_cast<float>((hp * 100 / scale).ToInt()) / 100, 1.0F) : 1;
        _txtTotalHp->Value = scale > 0 ? Utils::GetNumberByKMBTBig(hp) : "";
    }

    // For a moment; the next one takes its place.
    void ShowSkill(const PetEntity& caster) {
        constexpr double Stay = 1.4;
        _caster->SetAnimData(caster.GetSpec().GetAnimData());
        _txtSkill->Value = PetTexts::GetSkillName(caster.GetPetUserData());
        _cgSkill->Alpha = 1;
        GameObject& chip = _cgSkill->GetGameObject();
        chip.Scale = Vector3{0.8F, 0.8F, 1};
        // The tween of the previous skill has to go first, or its fade would also act on the chip
        // now being shown.
        Tween::Kill("", this);
        Tween::Start(this)
            .To(&chip, &Transform::Scale, {1, 1, 1}, 0.15, eEase::OutBack)
            .Wait(Stay)
            .To(_cgSkill, &Group::Alpha, 0, 0.25);
    }

private:
    FIELD(Ref<PetAnimator>, _caster);
    FIELD(Ref<Group>, _cgSkill);
    FIELD(Ref<Text>, _txtSkill);
    FIELD(Ref<Text>, _txtNick);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Gauge>, _sld);
    FIELD(Ref<Text>, _txtTotalHp);
    FIELD(Ref<GameObject>, _goMarks);
    FIELD(Ref<PvpPetSynergySlot>, _petSynergy);
    FIELD(Ref<PvpPetItemGroup>, _petItemGroup);
};
COMPONENT(PvpPetSide);

// The match decides; the clock of the run only shows its time.
class PvpPetGauge : public ArenaGauge {
public:
    DESCRIBE(PvpPetGauge, ArenaGauge);

    Routine Arrange(int) override {
        const ArenaOpponent partner = MakeSparringPartner();
        co_await RealSeconds(0.1);  // a search, too, takes its time
        PvpPet::Get().TargetData.Set(partner);
        PvpTargetData::Clear();
    }

private:
    static constexpr double SecondsBeforeResult = 2;

    double Duration() const override { return PetMatch::PlayTime(); }

    void OnOpen() override {
        // Dropping the last match makes ShowProgress() below draw both bars full and without
        // numbers until OnBegin() fetches the new one.
        _match = {};
        TotalDamageUI->ResetMeter();
        TotalDamageUI->GetGameObject().SetActive(false);  // until there are pets to list
        _left->Show(&KxUserData::Mine(),
                    Format("<color=#00D1E5>Lv.{0}</color> {1}", KxUserData::Mine().GetHeroLevel(),
                           EscapeTags(Backend::Nickname())));
        _right->Show(nullptr, "");
        _goClock->SetActive(false);
        _checkAutoChallengePvpPet->SetCheckBox(PvpPet::Get()._autoChallengeNextPvpPet);
        ShowProgress();
    }

    void OnBegin() override {
        // The cast is to a reference, so it throws if the current map is not a MapPvpPet.
        _match = dynamic_cast<MapPvpPet&>(*KxGame::ins->_curMap)._match;
        // The old handlers are removed before new ones are added; a gauge that begins twice on the
        // same match would otherwise be called twice for each event.
        _match->CallHpChanged.Remove(this);
        _match->CallEnded.Remove(this);
        _match->CallSkillUsed.Remove(this);
        _match->CallHpChanged.Add(this, [this] { Redraw(); });
        _match->CallEnded.Add(this, &PvpPetGauge::StopPvp);
        // The caster's team picks the side: the player's own pets show their skill on the left,
        // all others on the right.
        _match->CallSkillUsed.Add(this, [this](const PetEntity* caster) {
            (caster->GetTeamType() == eTeamType::My ? _left : _right)->ShowSkill(*caster);
        });
        TotalDamageUI->GetGameObject().SetActive(true);
        for (const Ref<PetEntity>& pet : _match->GetTeam(true)) {
            if (!pet) continue;
            // A damage of 0 enters the pet in the list without changing the total, so pets that
            // have not hit yet are listed too.
            TotalDamageUI->AddDamage(pet->GetPetId(), 0);
            pet->CallDamageDealt.Add(&*TotalDamageUI, &PvpPetTotalDamage::AddDamage);
        }
        const PvpTargetData& target = PvpPet::Get().TargetData;
        // The opponent is shown only now, after OnOpen() left this side blank.
        _right->Show(target.UserData.get(),
                     Format("{0} <color=#FFDD00>Lv.{1} ", EscapeTags(target.RankData.nickname),
                            target.RankData.heroLv));
        KxNoti::Check(eNoti::CheckPvpPetTicket);
        StartRoutine(StartGame());
    }

    // The clock and the match start together after the countdown, so the countdown costs no
    // playing time.
    Routine StartGame() {
        co_await CountIn();
        _goClock->SetActive(true);
        StartClock();
        _match->Begin();
    }

    void ShowProgress() override {
        // The larger of the two starting totals is the scale for both bars. Teams of 800 and 600
        // hp begin at 100 and 75 percent, and the scale stays the same as hp falls.
        const BigInt scale =
            _match ? std::max(_match->TotalHpLeft, _match->TotalHpRight) : BigInt();
        _left->ShowHp(_match ? _match->CurHpLeft : BigInt(), scale);
        _right->ShowHp(_match ? _match->CurHpRight : BigInt(), scale);
    }

    // Nothing happens here, because the end comes from the match's CallEnded, which calls
    // StopPvp().
    void OnTimeOut() override {}

    void StopPvp() {
        // The last time is written from the match itself, so the text agrees with the moment at
        // which the match stopped.
        _txtTime->Value = Format("{0:F2}", _match->SecondsLeft());
        // Raised after losses as well as wins; the ranking popup clears it when it next shows the
        // ranking.
        Utils::Shared().IsRefreshPvpPet = true;
        Finish(_match->HasLeftWon() ? eOutcome::Won : eOutcome::Failed);
    }

    // Both outcomes take the same way, since Settle() asks the match who has won.
    void Win() override { StartRoutine(Settle()); }
    void Fail() override { StartRoutine(Settle()); }

    // What has been won is kept, although it is shown later and the player may have left by then.
    Routine Settle() {
        std::optional<PvpResultData> result;
        // The match is settled before the wait, not after it. If settling does not get through,
        // result stays empty, which the popup's Init() accepts.
        Guard([&] {
            result = PvpPet::Rules().Settle(_match->HasLeftWon(), PvpPet::Get().TargetData.RankData,
                                            _match->CurHpLeft, _match->CurHpRight);
        });
        co_await RealSeconds(SecondsBeforeResult);
        ShowResult(ePopup::PopupPvpPetResult, [&](Step goOn) {
            KxUi::Open<PopupPvpPetResult>(result, TotalDamageUI->GetRanking(), goOn);
        });
    }

    bool WantsNextMatch() const override { return PvpPet::Get()._autoChallengeNextPvpPet; }

    void EnterNextMatch(std::function<void(bool)> onResult) override {
        // The search can outlast the gauge, so the Ref is tested when the answer comes. If no
        // opponent was found, or the gauge is gone or over, the caller is told false; otherwise
        // StartPvp() takes over the callback.
        PvpPet::Get().FindPvpTargets([onResult, gauge = Ref(this)](bool isFound) {
            if (!isFound || !gauge || gauge->IsOver()) return onResult(false);
            PvpPet::Get().StartPvp(onResult);
        });
    }

    void OpenLobby() override { KxUi::OpenFromHud(ePopup::PopupPvpPet); }

    // The choice is kept in PvpPet, not in this gauge, so the result popup reads the same flag and
    // the next OnOpen() restores the box from it.
    HANDLER(OnCheckAuto, bool isOn) { PvpPet::Get()._autoChallengeNextPvpPet = isOn; }

    FIELD(Ref<PvpPetSide>, _left);
    FIELD(Ref<PvpPetSide>, _right);
    FIELD(Ref<GameObject>, _goClock);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<CheckBox>, _checkAutoChallengePvpPet);
    FIELD(Ref<PvpPetTotalDamage>, TotalDamageUI);

    // Null from OnOpen() until OnBegin(), so ShowProgress() must test it.
    Ref<PetMatch> _match;
};
COMPONENT(PvpPetGauge);

static const bool isPetMatchShown = Showcase::Add("PvpPet", {.Day = 120}, [] {
    // The item's key is set before the mode starts, so that the match opens with it in place.
    KxUserData::SetKeyValue("is_use_pvp_pet_item_3", 1);
    Showcase::StartMode(eStageType::PvpPet);
    Finger::Wait(5);
});

}  // namespace game
